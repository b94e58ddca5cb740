#pragma once

#include "battle/Fwd.h"

/// A cell in a path search.
struct AstarNode {
    int centerX = 0;
    int centerZ = 0;
    int64_t H = 0;     ///< estimate to the goal
    int64_t G = 0;     ///< cost from the start
    int parentX = -1;  ///< the cell it was reached from; -1 for the start
    int parentZ = -1;
    AstarNodeStatus status{};

    int64_t Priority() const { return H + G; }
    /// Resets all but the cell.
    void Clear() { *this = {.centerX = centerX, .centerZ = centerZ}; }
};
