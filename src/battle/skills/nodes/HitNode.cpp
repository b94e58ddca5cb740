#include "battle/skills/nodes/HitNode.h"

#include <algorithm>
#include <utility>

#include "base/BorrowedList.h"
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
void BlowNode<NodeTemplate>::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    SkillRuntime* skill = this->mRunFlow->GetSkillRuntime();
    const auto* attacker = this->template GetNodeVar<VarBattleActor>(VarName::attacker);
    if (!skill || !attacker || !attacker->value.IsVaild()) return;
    const VarBase* target = this->GetNodeVar(this->mTemplateData->TargetName());
    if (!target) {
        if (!std::exchange(this->mTemplateData->isReported, true))
            LogUtils::Log("{0}.OnStart(). no target!!!", this->mTemplateData->mNodeName);
        return;
    }

    const auto* attPos = this->template GetNodeVar<VarPosition>(VarName::attPos);
    const auto* flowDamage = this->template GetNodeVar<VarInt>(VarName::skillflowdmg);
    BattleActor* actor = attacker->value.ins;
    Blow blow{skill, actor, attPos ? attPos->value : actor->GetPosition(),
              flowDamage ? flowDamage->value : 0};
    Hit(blow, *target);
}

template <class NodeTemplate>
template <class HitOne>
bool BlowNode<NodeTemplate>::HitAll(const Blow& blow, const TList<BattleActor*>& actors,
                                    HitOne hit) {
    const int phase = this->mTemplateData->mPhaseId;
    const int before = blow.skill->GetSkillEffectHitCnt(phase);
    blow.skill->AddSkillEffectHitCnt(phase, actors.Count());
    for (int i = 0; i < actors.Count(); ++i) {
        hit(actors[i], before + i);
        if (this->IsEnded()) return false;
    }
    return true;
}

template <class NodeTemplate>
SkillEffectOutParam BlowNode<NodeTemplate>::Apply(Blow& blow, BattleActor* target, int hitIndex) {
    SkillEffectOutParam result;
    blow.skill->DoSkillEffect(this->mTemplateData->mPhaseId, target, blow.attackPos,
                              target->GetPosition(), hitIndex, blow.flowDamage, result);
    blow.phyBlood += result.phyBlood;
    blow.magicBlood += result.magicBlood;
    return result;
}

template <class NodeTemplate>
void BlowNode<NodeTemplate>::ShowBlood(const BattleActor& attacker, int phyBlood, int magicBlood) {
    auto& display = BattleDisplayUtils::GetActorDispayEvent();
    BattleActorExport* actor = attacker.GetBattleActorExport();
    if (phyBlood > 0) display.OnBlood(actor, SkillDmgType::SKILLDMGTYPE_PHY, phyBlood);
    if (magicBlood > 0) display.OnBlood(actor, SkillDmgType::SKILLDMGTYPE_MGC, magicBlood);
}

template <class NodeTemplate>
void BlowNode<NodeTemplate>::ShowHit(const BattleActor& target) {
    this->AskVisible(LODEffectType::LODEFFECTTYPE_HITEFFECT, &target);
    if (!this->m_LODVisiable) return;
    const NodeTemplate& node = *this->mTemplateData;
    const AvatarCustomResNodeTemplate& resources =
        node.mAvatarCustomResTemplates.GetAvatarCustomRes(this->mRunFlow->GetCasterModelSkinID());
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

template <class NodeTemplate>
void BlowNode<NodeTemplate>::OnFrameTick(int tick) {
    if (tick >= GetIdleTime()) this->SetFinished();
    mTimeCounter += tick;
}

template <class NodeTemplate>
int BlowNode<NodeTemplate>::GetIdleTime() const {
    constexpr int kLeastLife = 1000;  // ms
    return std::max(this->mTemplateData->mFinishTime, kLeastLife) + 1 - mTimeCounter;
}

template <class NodeTemplate>
void BlowNode<NodeTemplate>::OnEnd() {
    for (int& id : m_Shown) this->StopShowing(id);
    m_Shown.Clear();
    BaseNode::OnEnd();
}

template <class NodeTemplate>
void BlowNode<NodeTemplate>::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
}

template class BlowNode<HitNodeTemplate>;
template class BlowNode<KillNodeTemplate>;

namespace {

/// Includes a single dead unit if `deadValid` is set; dead units in a list are always skipped.
void CollectTargets(TList<BattleActor*>& actors, const VarBase& var, bool deadValid) {
    if (var.mVarType == VarDefine::VarBattleActor) {
        const auto& actor = static_cast<const VarBattleActor&>(var).value;
        if (actor.IsVaild() && (deadValid || actor.ins->IsALive())) actors.Add(actor.ins);
    } else if (var.mVarType == VarDefine::VarBattleActorList) {
        for (const auto& actor : static_cast<const VarBattleActorList&>(var).value)
            if (actor.IsVaild() && actor.ins->IsALive()) actors.Add(actor.ins);
    }
}

}  // namespace

// --- HitNode ---

void HitNode::Hit(Blow& blow, const VarBase& target) {
    if (target.mVarType == VarDefine::VarVarPosition)
        return HitPlace(blow, static_cast<const VarPosition&>(target).value);
    BorrowedList<BattleActor*> actors;
    CollectTargets(*actors, target, mTemplateData->mDeadValid);
    if (HitAll(blow, *actors,
               [&](BattleActor* actor, int hitIndex) { HitActor(blow, actor, hitIndex); }))
        ShowBlood(*blow.attacker, blow.phyBlood, blow.magicBlood);
}

void HitNode::HitPlace(const Blow& blow, const LogicVector3& place) {
    SkillEffectOutParam result;
    blow.skill->DoSkillEffect(mTemplateData->mPhaseId, nullptr, place, place, 0, blow.flowDamage,
                              result);
    ShowBlood(*blow.attacker, result.phyBlood, result.magicBlood);
    if (result.phyBlood > 0 && !IsEnded()) Fire(mTemplateData->mPhyBloodOutput);
    if (result.magicBlood > 0 && !IsEnded()) Fire(mTemplateData->mMgicBloodOutput);
}

void HitNode::HitActor(Blow& blow, BattleActor* target, int hitIndex) {
    const SkillEffectOutParam result = Apply(blow, target, hitIndex);
    if (mTemplateData->mTriggerGemExtEffect && !IsEnded()) TriggerPerks(blow, target, result);
    if (result.killTargetActor && !IsEnded()) FireKill(*target);
    if (IsEnded()) return;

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

void HitNode::TriggerPerks(const Blow& blow, BattleActor* target,
                           const SkillEffectOutParam& result) {
    BattleEffectInput input;
    input.attacker = blow.attacker;
    input.hitActor = target;
    input.hitPos = target->GetPosition();
    input.damageVal = result.lastDmg;
    input.skillDataCopy = blow.skill->GeteSkillDataCopy();
    input.isCri = result.bNormalAtkCri == PRDFlag::TRUE;
    input.skillDescType = input.skillDataCopy->GetSkillDescType();
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_HIT, input);
    if (IsEnded() || target->IsALive()) return;

    const auto* effectNodeId = m_VarContainer.GetVar<VarInt>(VarName::effectNodeId);
    input.isCri = false;
    input.runtimeFlow = static_cast<SkillRunTimeFlow*>(mRunFlow);
    input.effectNodeId = effectNodeId ? effectNodeId->value : 0;
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_HIT_NODE_TRIGGER_KILL, input);
}

void HitNode::FireKill(const BattleActor& target) {
    if (!mTemplateData->mKillOutput.IsLinked()) return;
    if (mTemplateData->mOutHitDeadName.empty())
        return LogUtils::LogError("受击节点 单个击杀输出变量名 为空");
    m_VarContainer.SetVar(mTemplateData->mOutHitDeadName,
                          VarPosition::Create(target.GetPosition()));
    Fire(mTemplateData->mKillOutput);
}

// --- KillNode ---

void KillNode::Hit(Blow& blow, const VarBase& target) {
    BorrowedList<BattleActor*> actors;
    CollectTargets(*actors, target, false);
    int kills = 0;
    const bool isDone = HitAll(blow, *actors, [&](BattleActor* actor, int hitIndex) {
        const SkillEffectOutParam result = Apply(blow, actor, hitIndex);
        kills += result.killTargetActor;
        if (kills <= mTemplateData->mOneKillMaxOutPutCnt) FireOutputs(actor, result);
        if (!IsEnded()) ShowHit(*actor);
    });
    if (!isDone) return;
    if (kills > 0) Fire(mTemplateData->mOutput3);
    ShowBlood(*blow.attacker, blow.phyBlood, blow.magicBlood);
}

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
