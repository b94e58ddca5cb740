#include "battle/skills/nodes/NodeUtils.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/skills/flow/RuntimeFlow.h"

int StretchedDuration(const RuntimeFlowBase& flow, int ms, SkillDescType kind,
                      ResSkillAttrType attribute) {
    if (!flow.GetCaster()) return ms;
    BattleActorAttrMgr& attributes = *flow.GetCaster()->GetActorAttrMgr();
    const int64_t share = attributes.GetAttr_UpMul(kind, attribute);
    return ms + attributes.GetAttr_UpAdd(kind, attribute) + static_cast<int>(ms * share / 10000);
}

const std::string& AudioPathOf(const BaseNode& node, const AvatarCustomResNodeTemplate& resources) {
    const std::string& forUnits = resources.mAudioPath;
    const std::string& forPlaces = resources.mPosAudioPath;
    if (forUnits.empty()) return forPlaces;
    if (forPlaces.empty()) return forUnits;
    return node.GetNodeVar<VarBattleActor>(VarName::target) ? forUnits : forPlaces;
}
