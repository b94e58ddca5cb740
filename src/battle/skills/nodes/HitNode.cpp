/*
 * Applies one phase of a skill to the units or the position held in a flow variable, then fires
 * outputs and shows effects and blood numbers. OnStart() gathers the cast's data into a HitContext
 * and passes it to the virtual Hit(), where HitNode and KillNode collect their units and run them
 * through HitAll(). Apply() performs the skill effect and sums the drained health in the context
 * for one ShowBlood() at the end. A fired output may end the node, so IsEnded() is checked again
 * between steps. After that, ticks just use up the lifetime, and OnEnd() stops what was shown.
 */
#include "battle/skills/nodes/HitNode.h"

#include <algorithm>
#include <utility>

#include "base/PooledList.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/perks/BattleEffect.h"
#include "foundation/LogUtils.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/SkillTypes.h"
#include "tables/growth/Gems.h"
#include "tables/lobby/LevelOfDetail.h"

// --- common base ---

template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    SkillRuntime* skill = this->mRunFlow->GetSkillRuntime();
    BattleActor* attacker = this->FindActor(VarName::attacker);
    // Returning does not finish the node: it hits nothing and stays until OnFrameTick() has used
    // up its lifetime. The same holds for a missing target below.
    if (!skill || !attacker) return;
    const VarBase* target = this->GetNodeVar(this->mTemplateData->TargetName());
    if (!target) {
        // The flag sits on the template, not on the node, so a template logs its missing target
        // once, however many nodes run from it.
        if (!std::exchange(this->mTemplateData->isReported, true))
            LogUtils::Log("{0}.OnStart(). no target!!!", this->mTemplateData->mNodeName);
        return;
    }

    const auto* attPos = this->template GetNodeVar<VarPosition>(VarName::attPos);
    const auto* flowDamage = this->template GetNodeVar<VarInt>(VarName::skillflowdmg);
    HitContext context{skill, attacker, attPos ? attPos->value : attacker->GetPosition(),
                       flowDamage ? flowDamage->value : 0};
    Hit(context, *target);
}

// Reserves hit indices for the whole list before the first hit, so that hits of the same phase set
// off by an output get later ones. With a count of 3 and four units, the units get 3 to 6 and the
// next call starts at 7, even if this loop stops early.
template <class NodeTemplate>
template <class HitOne>
bool HitNodeBase<NodeTemplate>::HitAll(const HitContext& context, const TList<BattleActor*>& actors,
                                       HitOne hit) {
    const int phase = this->mTemplateData->mPhaseId;
    const int firstIndex = context.skill->GetSkillEffectHitCnt(phase);
    context.skill->AddSkillEffectHitCnt(phase, actors.Count());
    for (int i = 0; i < actors.Count(); ++i) {
        hit(actors[i], firstIndex + i);
        // Also checked after the last unit, so false can mean that every unit was hit but the last
        // hit ended the node. Callers then skip their closing steps.
        if (this->IsEnded()) return false;
    }
    return true;
}

// The totals in the context feed the final ShowBlood(); the returned result covers this one hit
// and decides which outputs fire for the unit.
template <class NodeTemplate>
SkillEffectOutParam HitNodeBase<NodeTemplate>::Apply(HitContext& context, BattleActor* target,
                                                     int hitIndex) {
    SkillEffectOutParam result;
    context.skill->DoSkillEffect(this->mTemplateData->mPhaseId, target, context.attackPos,
                                 target->GetPosition(), hitIndex, context.flowDamage, result);
    context.phyBlood += result.phyBlood;
    context.magicBlood += result.magicBlood;
    return result;
}

template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::ShowBlood(const BattleActor& attacker, int phyBlood,
                                          int magicBlood) {
    auto& display = BattleDisplayUtils::GetActorDispayEvent();
    BattleActorExport* actor = attacker.GetBattleActorExport();
    if (phyBlood > 0) display.OnBlood(actor, SkillDmgType::SKILLDMGTYPE_PHY, phyBlood);
    if (magicBlood > 0) display.OnBlood(actor, SkillDmgType::SKILLDMGTYPE_MGC, magicBlood);
}

template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::ShowHit(const BattleActor& target) {
    // Comes before the check of m_LODVisiable, so that the check applies to this target and not to
    // the one before.
    this->UpdateVisibility(LODEffectType::LODEFFECTTYPE_HITEFFECT, &target);
    if (!this->m_LODVisiable) return;
    const NodeTemplate& node = *this->mTemplateData;
    const AvatarCustomResNodeTemplate& resources =
        this->ResourcesFor(this->mRunFlow->GetCasterModelSkinID());
    if (!resources.mEffectPath.empty()) {
        EffectOnActorArgs effect;
        effect.actorExport = target.GetBattleActorExport();
        effect.effectPath = resources.mEffectPath;
        effect.one_nodeInfo = node.GetOnePointNodeInfo(*this);
        effect.effectPlayLodType = node.mEffectPlayLodType;
        effect.lodEffectType = LODEffectType::LODEFFECTTYPE_HITEFFECT;
        m_Shown.Add(this->Show(effect));
    }
    if (!resources.mAudioPath.empty()) {
        ActorAudioArgs audio;
        audio.actorExport = target.GetBattleActorExport();
        audio.audioPath = resources.mAudioPath;
        audio.one_nodeInfo = node.GetOnePointNodeInfo(*this);
        m_Shown.Add(this->Show(audio));
    }
}

// Finishes on the tick that carries the counter past the lifetime. With mFinishTime 0 and ticks of
// 100 ms, 101 ms are left at a counter of 900, so the node goes on; at 1000 only 1 ms is left, and
// the eleventh tick finishes it.
template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::OnFrameTick(int tick) {
    // Compared before the tick is added: GetIdleTime() already subtracts the counter, so adding
    // first would count this tick twice.
    if (tick >= GetIdleTime()) this->SetFinished();
    mTimeCounter += tick;
}

template <class NodeTemplate>
int HitNodeBase<NodeTemplate>::GetIdleTime() const {
    constexpr int kMinLifetime = 1000;  // ms
    return std::max(this->mTemplateData->mFinishTime, kMinLifetime) + 1 - mTimeCounter;
}

template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::OnEnd() {
    for (int& id : m_Shown) this->StopShowing(id);
    m_Shown.Clear();
    BaseNode::OnEnd();
}

template <class NodeTemplate>
void HitNodeBase<NodeTemplate>::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
}

// The member templates are defined in this .cpp, so a further node template needs its own line
// here, or its node will not link.
template class HitNodeBase<HitNodeTemplate>;
template class HitNodeBase<KillNodeTemplate>;

namespace {

/// Includes a single dead unit if `deadValid` is set; dead units in a list are always skipped.
void CollectTargets(TList<BattleActor*>& actors, const VarBase& var, bool deadValid) {
    // A variable of another type leaves the list empty, and the caller then hits nothing without
    // logging an error.
    if (var.mVarType == VarDefine::VarBattleActor) {
        const auto& actor = static_cast<const VarBattleActor&>(var).value;
        if (actor.IsVaild() && (deadValid || actor.ins->IsALive())) actors.Add(actor.ins);
    } else if (var.mVarType == VarDefine::VarBattleActorList) {
        for (const auto& actor : static_cast<const VarBattleActorList&>(var).value)
            if (actor.IsALive()) actors.Add(actor.ins);
    }
}

}  // namespace

// --- HitNode ---

void HitNode::Hit(HitContext& context, const VarBase& target) {
    // A position has no units to collect. It bypasses HitAll(), so this path does not advance the
    // phase's hit count.
    if (target.mVarType == VarDefine::VarVarPosition)
        return HitPosition(context, static_cast<const VarPosition&>(target).value);
    PooledList<BattleActor*> actors;
    CollectTargets(*actors, target, mTemplateData->mDeadValid);
    if (HitAll(context, *actors,
               [&](BattleActor* actor, int hitIndex) { HitActor(context, actor, hitIndex); }))
        ShowBlood(*context.attacker, context.phyBlood, context.magicBlood);
}

// Without a target unit, `position` serves as both the attack point and the target point, and the
// hit index is 0.
void HitNode::HitPosition(const HitContext& context, const LogicVector3& position) {
    SkillEffectOutParam result;
    context.skill->DoSkillEffect(mTemplateData->mPhaseId, nullptr, position, position, 0,
                                 context.flowDamage, result);
    ShowBlood(*context.attacker, result.phyBlood, result.magicBlood);
    if (result.phyBlood > 0 && !IsEnded()) Fire(mTemplateData->mPhyBloodOutput);
    if (result.magicBlood > 0 && !IsEnded()) Fire(mTemplateData->mMgicBloodOutput);
}

// The order is visible to the flow: perks, kill output, hit output, hit effect, then blood and
// shield outputs. Once a step ends the node, the rest is dropped, so a kill output that ends it
// also suppresses the hit effect.
void HitNode::HitActor(HitContext& context, BattleActor* target, int hitIndex) {
    const SkillEffectOutParam result = Apply(context, target, hitIndex);
    if (mTemplateData->mTriggerGemExtEffect && !IsEnded()) TriggerPerks(context, target, result);
    if (result.killTargetActor && !IsEnded()) FireKill(*target);
    if (IsEnded()) return;

    // An empty name switches mOutput off. Otherwise the unit is stored before Fire(), because
    // linked nodes read it from the variable, which the next unit overwrites.
    if (!mTemplateData->mOutHitName.empty()) {
        m_VarContainer.SetVar(mTemplateData->mOutHitName, VarBattleActor::Create(target));
        Fire(mTemplateData->mOutput);
        if (IsEnded()) return;
    }
    ShowHit(*target);
    const std::pair<bool, const SocketOutput&> outputs[] = {
        {result.phyBlood > 0, mTemplateData->mPhyBloodOutput},
        {result.magicBlood > 0, mTemplateData->mMgicBloodOutput},
        {result.bBehiterSpellSkillShield == PRDFlag::TRUE, mTemplateData->mSpellFieldOutput}};
    for (const auto& [isDue, output] : outputs)
        if (isDue && !IsEnded()) Fire(output);
}

// Triggers the hit perks, then the kill perks if the unit is dead afterwards. The test asks the
// unit itself instead of result.killTargetActor, so a death caused by the hit perks counts too.
void HitNode::TriggerPerks(const HitContext& context, BattleActor* target,
                           const SkillEffectOutParam& result) {
    BattleEffectInput input;
    input.attacker = context.attacker;
    input.hitActor = target;
    input.hitPos = target->GetPosition();
    input.damageVal = result.lastDmg;
    input.skillDataCopy = context.skill->GeteSkillDataCopy();
    input.isCri = result.bNormalAtkCri == PRDFlag::TRUE;
    input.skillDescType = input.skillDataCopy->GetSkillDescType();
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_HIT, input);
    if (IsEnded() || target->IsALive()) return;

    const auto* effectNodeId = m_VarContainer.GetVar<VarInt>(VarName::effectNodeId);
    // The input is reused for the kill: the critical flag is cleared, and the flow and effect node
    // id are added, with 0 when the variable is not set.
    input.isCri = false;
    input.runtimeFlow = static_cast<SkillRunTimeFlow*>(mRunFlow);
    input.effectNodeId = effectNodeId ? effectNodeId->value : 0;
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_HIT_NODE_TRIGGER_KILL, input);
}

// An unlinked output returns before the name is checked, so nodes that do not use it need no
// variable and log no error.
void HitNode::FireKill(const BattleActor& target) {
    if (!mTemplateData->mKillOutput.IsLinked()) return;
    if (mTemplateData->mOutHitDeadName.empty())
        return LogUtils::LogError("受击节点 单个击杀输出变量名 为空");
    m_VarContainer.SetVar(mTemplateData->mOutHitDeadName,
                          VarPosition::Create(target.GetPosition()));
    Fire(mTemplateData->mKillOutput);
}

// --- KillNode ---

void KillNode::Hit(HitContext& context, const VarBase& target) {
    PooledList<BattleActor*> actors;
    CollectTargets(*actors, target, false);
    int kills = 0;
    const bool isDone = HitAll(context, *actors, [&](BattleActor* actor, int hitIndex) {
        const SkillEffectOutParam result = Apply(context, actor, hitIndex);
        kills += result.killTargetActor;
        // The count includes the current unit, and it cuts off survivors too. With a maximum of 2,
        // the second kill still fires its outputs; from the third kill on, no further unit does,
        // whether it dies or not. Hits and their effects continue.
        if (kills <= mTemplateData->mOneKillMaxOutPutCnt) FireOutputs(actor, result);
        if (!IsEnded()) ShowHit(*actor);
    });
    if (!isDone) return;
    if (kills > 0) Fire(mTemplateData->mOutput3);
    ShowBlood(*context.attacker, context.phyBlood, context.magicBlood);
}

// Apply() may already have ended the node, hence the check up front. An empty mOutHitName skips
// mOutput but not the kill and shield outputs.
void KillNode::FireOutputs(BattleActor* target, const SkillEffectOutParam& result) {
    if (IsEnded()) return;
    if (!mTemplateData->mOutHitName.empty()) {
        m_VarContainer.SetVar(mTemplateData->mOutHitName, VarBattleActor::Create(target));
        Fire(mTemplateData->mOutput);
    }
    if (result.killTargetActor && !IsEnded()) Fire(mTemplateData->mOutput2);
    if (result.bBehiterSpellSkillShield == PRDFlag::TRUE && !IsEnded())
        Fire(mTemplateData->mSpellFieldOutput);
}
