/*
 * Routes a skill flow by a test on a unit or on the caster, firing at most one output and
 * finishing within OnStart. The CompareNode kinds share one OnStart, which looks up the unit and
 * hands it, with the running flow, to the template's Choose(); the socket returned there is fired,
 * and null fires nothing. AvatarCompareNode and CasterHasTargetNode test the caster instead, so
 * they have OnStart methods of their own that read the flow directly.
 */
#include "battle/skills/nodes/CompareNodes.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

template <class NodeTemplate>
void CompareNode<NodeTemplate>::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Finishing comes first so that each return below, error or not, leaves the node finished.
    this->SetFinished();
    const NodeTemplate& t = *this->mTemplateData;
    // A missing variable and a variable that yields no unit are logged as different errors;
    // neither fires an output.
    if (!this->GetNodeVar(t.mVarName))
        return LogUtils::LogError("{0}mVarNameisnull:{1}", t.mNodeName, t.mVarName);
    const BattleActor* actor = this->FindActor(t.mVarName);
    if (!actor) return LogUtils::LogError("{0}targetObjectiserror:{1}", t.mNodeName, t.mVarName);
    if (const SocketOutput* chosen = t.Choose(*this->mRunFlow, *actor)) this->Fire(*chosen);
}

// The body of CompareNode::OnStart is in this .cpp, so each template kind needs an explicit
// instantiation here; a new kind without one fails to link.
template class CompareNode<HpCompareNodeTemplate>;
template class CompareNode<MpCompareNodeTemplate>;
template class CompareNode<BuffCompareNodeTemplate>;
template class CompareNode<BuffLayerCompareNodeTemplate>;
template class CompareNode<SkillEnergyCompareNodeTemplate>;
template class CompareNode<SkillPtCompareNodeTemplate>;
template class CompareNode<TargetTypeCompareNodeTemplate>;
template class CompareNode<ActorMoveTypeCompareNodeTemplate>;
template class CompareNode<SkillTargetCompareNodeTemplate>;
template class CompareNode<SkillTargetIFFCompareNodeTemplate>;

const SocketOutput* HpCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                  const BattleActor& actor) const {
    BattleActorAttrMgr& attributes = *actor.GetActorAttrMgr();
    int64_t health = attributes.GetHP();
    // The share is truncated to whole 1/10000: 2500 of 8000 gives 3125, so a limit of 3000 picks
    // mOutput. The 64-bit health keeps the product from overflowing, as 300000 * 10000 does not
    // fit a 32-bit int. A maximum below 1 counts as a share of 0, which avoids a division by zero.
    if (nHpType != 0)
        health = attributes.GetHPMax() < 1 ? 0 : health * 10000 / attributes.GetHPMax();
    return OutputFor(health, actor.IsHero() ? nHeroHp : nOtherHp);
}

const SocketOutput* MpCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                  const BattleActor& actor) const {
    // With 0 as the value, a limit of 0 picks mOutput1, a positive one mOutput2 and a negative one
    // mOutput. nHpType has no influence.
    return OutputFor(0, actor.IsHero() ? nHeroMp : nOtherMp);
}

const SocketOutput* BuffCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                    const BattleActor& actor) const {
    return OutputFor(actor.GetBuffMgr()->IsContainBuff(iBuffGroupID));
}

const SocketOutput* BuffLayerCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                         const BattleActor& actor) const {
    const Buff* buff = actor.GetBuffMgr()->GetBuffByGroupID(iBuffGroupID);
    // An absent buff has its own output and is not treated as 0 layers. With iBuffLayer = 2, a
    // stack of 3 picks mOutput and a stack of 1 picks mOutput2.
    return buff ? OutputFor(buff->GetStackAmount(), iBuffLayer) : &mOutput3;
}

const SocketOutput* SkillEnergyCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                           const BattleActor& actor) const {
    if (const BattleActorBlackboard* blackboard = actor.GetActorBlackboard())
        return OutputFor(blackboard->GetSkillEnergy(), nCompareVal);
    LogUtils::LogError("SkillEnergyCompareNodeactorBlackboardisnull:{0}", mVarName);
    return nullptr;
}

const SocketOutput* SkillPtCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                       const BattleActor& actor) const {
    // The skill is looked up on the unit that OnStart found, which need not be the caster.
    if (const MobaSkill* skill = actor.GetActorSkillMgr()->GetSkillByGroupID(nSkillGroupId))
        return OutputFor(skill->GetEnergySkillData().energyPoint, nCompareVal);
    LogUtils::LogError("SkillPtCompareNodemobaSkillisnull,skillId:{0}", nSkillGroupId);
    return nullptr;
}

const SocketOutput* TargetTypeCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                          const BattleActor& actor) const {
    // The first match wins, so the order decides for a unit that passes several tests. A unit that
    // passes none fires nothing, and no error is logged.
    if (actor.IsHero()) return &mOutput;
    if (actor.IsDogface() || actor.IsGoldMiner()) return &mOutput2;
    if (actor.IsBuilding()) return &mOutput3;
    return actor.IsMonster() ? &mOutput4 : nullptr;
}

const SocketOutput* ActorMoveTypeCompareNodeTemplate::Choose(const RuntimeFlowBase&,
                                                             const BattleActor& actor) const {
    return OutputFor(actor.GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_GROUND);
}

const SocketOutput* SkillTargetCompareNodeTemplate::Choose(const RuntimeFlowBase& flow,
                                                           const BattleActor& actor) const {
    // Compares addresses, so only the same actor object counts as the caster. Without a skill
    // runtime there is no answer: neither yes nor no fires.
    if (const SkillRuntime* cast = flow.GetSkillRuntime())
        return OutputFor(cast->GetOwner() == &actor);
    LogUtils::LogError("SkillTargetCompareNode.OnStart skillruntime 不存在!!");
    return nullptr;
}

const SocketOutput* SkillTargetIFFCompareNodeTemplate::Choose(const RuntimeFlowBase& flow,
                                                              const BattleActor& actor) const {
    // The caster shares its own legion, so testing the caster itself gives yes.
    if (const SkillRuntime* cast = flow.GetSkillRuntime())
        return OutputFor(cast->GetOwner()->GetLegionType() == actor.GetLegionType());
    LogUtils::LogError("SkillTargetIFFCompareNode.OnStart skillruntime 不存在!!");
    return nullptr;
}

void AvatarCompareNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    // Without a caster neither output fires, unlike a skin that does not match, which fires
    // mOutput1.
    if (!mRunFlow->GetCaster()) return;
    const AvatarCompareNodeTemplate& t = *mTemplateData;
    const int skin = mRunFlow->GetCasterModelSkinID();
    const bool matches = skin == t.mAvatarId1 || skin == t.mAvatarId2 || skin == t.mAvatarId3 ||
                         skin == t.mAvatarId4 || skin == t.mAvatarId5;
    Fire(matches ? t.mOutput : t.mOutput1);
}

void CasterHasTargetNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const SkillRuntime* cast = mRunFlow->GetSkillRuntime();
    // Each step passes null on, so a missing skill runtime, AI or vision ends as "no target" and
    // fires mOutput2 without an error. A non-null target therefore implies that cast and vision
    // are non-null, which the test below relies on.
    ActorAISystem* ai = cast ? cast->GetOwner()->GetAISystem() : nullptr;
    ActorAIVision* vision = ai ? ai->GetActorAIVision() : nullptr;
    BattleActor* target = vision ? vision->GetTarget() : nullptr;
    const bool hasTarget = target && target->GetLegionType() != cast->GetOwner()->GetLegionType() &&
                           vision->IsTargetValid(target);
    Fire(hasTarget ? mTemplateData->mOutput1 : mTemplateData->mOutput2);
}
