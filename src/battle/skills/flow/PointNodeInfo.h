#pragma once

#include <string>

#include "battle/Fwd.h"
#include "engine_core/Vector.h"

/// Where a display command shows something: at a unit, if there is one, and at which point of its
/// figure. With `graphicObjParent` the effect stays attached to the unit, with
/// `graphicObjVirtualParent` it does not.
struct OnePointNodeInfo {
    BattleActorExport* actorExport = nullptr;
    std::string graphicObjParent;
    std::string graphicObjVirtualParent;
    std::string bindPointName;
    engine::Vec3 posOffset;
};

/// The second point of a command that has two.
struct TwoPointNodeInfo {
    BattleActorExport* actorExport = nullptr;
    std::string graphicObjParentTo;
    std::string graphicObjVirtualParentTo;
    std::string bindPointNameTo;
    engine::Vec3 posOffset;
};
