#pragma once

#include <string>

#include "battle/skills/flow/PointNodeInfo.h"
#include "display/Fwd.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

/// Where to show something. Only valid with `queryResult`.
struct POS_ROT_INFO {
    engine::Vec3 pos;
    engine::Rotation rot;
    engine::Ref<engine::Object> parent;  // the object to follow; may be null
    ActorDisplayEffect* actorDisplayEffect = nullptr;
    bool queryResult = false;

    void Reset() {
        parent = nullptr;
        actorDisplayEffect = nullptr;
        queryResult = false;
    }
};

/// The anchor on a unit where an effect is played.
struct SkillNodeEffectInfo {
    bool queryResult = false;
    std::string anchor;
    engine::Vec3 effectPos;
    int actorDisplayId = -1;
    engine::Vec3 posOffset;
    bool bVirtualParent = false;
};

/// Finds the positions on units that skills refer to.
class RunTimeFlowDisplayUtils {
  public:
    /// Returns false when the unit is not displayed, or when neither parent is given.
    static bool GetPosRot(BattleActorExport* actorExport, const std::string& graphicObjParent,
                          const std::string& graphicObjVirtualParent,
                          const std::string& bindPointName, engine::Vec3 posOffset,
                          engine::Vec3& newPos, engine::Rotation& newRot,
                          engine::Object*& outParent, ActorDisplayEffect*& actorDisplayEffect);
    static bool GetPosRot(ActorDisplay* actorDisplay, bool isAttach,
                          const std::string& bindPointName, engine::Vec3& newPos,
                          engine::Rotation& newRot, engine::Object*& outParent,
                          ActorDisplayEffect*& actorDisplayEffect);
    static POS_ROT_INFO GetFirstPosRot(const OnePointNodeInfo& nodeInfo);
    static POS_ROT_INFO GetSecondPosRot(const TwoPointNodeInfo& nodeInfo);
    static bool GetNodeEffectInfo(const OnePointNodeInfo& nodeInfo,
                                  SkillNodeEffectInfo& effectInfo);
};
