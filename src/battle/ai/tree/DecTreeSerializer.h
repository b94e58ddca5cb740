#pragma once

#include <memory>

#include "battle/ai/tree/DecNode.h"

/// Builds decision trees from the assets "data/AI/Decision/<id>". Their format is that of behaviour
/// trees without conditions.
struct DecTreeSerializer {
    /// Null when the file cannot be read.
    static std::unique_ptr<DecNode> CreateBevNodeFromXml(int bevID);
};
