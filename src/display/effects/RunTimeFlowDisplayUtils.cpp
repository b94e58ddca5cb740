#include "display/effects/RunTimeFlowDisplayUtils.h"

bool RunTimeFlowDisplayUtils::GetPosRot(
    BattleActorExport* /*actorExport*/, const std::string& /*graphicObjParent*/,
    const std::string& /*graphicObjVirtualParent*/, const std::string& /*bindPointName*/,
    engine::Vec3 /*posOffset*/, engine::Vec3& /*newPos*/, engine::Rotation& /*newRot*/,
    engine::Object*& /*outParent*/, ActorDisplayEffect*& /*actorDisplayEffect*/) {
    return {};
}
bool RunTimeFlowDisplayUtils::GetPosRot(ActorDisplay* /*actorDisplay*/, bool /*isAttach*/,
                                        const std::string& /*bindPointName*/,
                                        engine::Vec3& /*newPos*/, engine::Rotation& /*newRot*/,
                                        engine::Object*& /*outParent*/,
                                        ActorDisplayEffect*& /*actorDisplayEffect*/) {
    return {};
}
POS_ROT_INFO RunTimeFlowDisplayUtils::GetFirstPosRot(const OnePointNodeInfo& /*nodeInfo*/) {
    return {};
}
POS_ROT_INFO RunTimeFlowDisplayUtils::GetSecondPosRot(const TwoPointNodeInfo& /*nodeInfo*/) {
    return {};
}
bool RunTimeFlowDisplayUtils::GetNodeEffectInfo(const OnePointNodeInfo& /*nodeInfo*/,
                                                SkillNodeEffectInfo& /*effectInfo*/) {
    return {};
}
