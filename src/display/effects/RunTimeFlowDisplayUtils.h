#pragma once

#include <string>

#include "battle/skills/flow/PointNodeInfo.h"
#include "display/Names.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

/// Where something is to be shown. Without `queryResult` nowhere.
struct POS_ROT_INFO {
    engine::Vec3 pos;
    engine::Rotation rot;
    engine::Ref<engine::Object> parent;  // what it follows; may be none
    ActorDisplayEffect* actorDisplayEffect = nullptr;
    bool queryResult = false;

    void Reset() {
        parent = nullptr;
        actorDisplayEffect = nullptr;
        queryResult = false;
    }
};

/// At which place of which unit an effect is to be played.
struct SkillNodeEffectInfo {
    bool queryResult = false;
    std::string anchor;
    engine::Vec3 effectPos;
    int actorDisplayId = -1;
    engine::Vec3 posOffset;
    bool bVirtualParent = false;
};

/// Finds the places that skills name on units.
class RunTimeFlowDisplayUtils {
  public:
    /// False when the unit is not shown, or no parent is asked for.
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
