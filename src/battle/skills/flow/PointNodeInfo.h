#pragma once

#include <string>

#include "battle/Names.h"
#include "engine_core/Vector.h"

/// Where a display command is to show something: at a unit, if there is one, at a point of its
/// figure. Beside `graphicObjParent` it stays attached, beside the virtual one it does not.
struct OnePointNodeInfo {
    BattleActorExport* actorExport = nullptr;
    std::string graphicObjParent;
    std::string graphicObjVirtualParent;
    std::string bindPointName;
    engine::Vec3 posOffset;
};

/// The second of two such points.
struct TwoPointNodeInfo {
    BattleActorExport* actorExport = nullptr;
    std::string graphicObjParentTo;
    std::string graphicObjVirtualParentTo;
    std::string bindPointNameTo;
    engine::Vec3 posOffset;
};
