#include "battle/skills/nodes/HitNode.h"

#include <algorithm>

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

namespace {

constexpr int kLeastLife = 1000;  // ms

void ShowBlood(const BattleActor& attacker, SkillDmgType type, int amount) {
    if (amount > 0)
        BattleDisplayUtils::GetActorDispayEvent().OnBlood(attacker.GetBattleActorExport(), type,
                                                          amount);
}

}  // namespace

void HitNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    mFinishTime = std::max(mTemplateData->mFinishTime, kLeastLife);
    m_TotalPhyBlood = m_TotalMagicBlood = 0;
    Hit();
}

void HitNode::Hit() {
    SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    const auto* attacker = GetNodeVar<VarBattleActor>(VarName::attacker);
    if (!skill || !attacker || !attacker->value.IsVaild()) return;
    const VarBase* target = GetNodeVar(mTemplateData->mHitName);
    if (!target) return LogUtils::Log("HitNode.OnStart(). no target!!!");

    const auto* attPos = GetNodeVar<VarPosition>(VarName::attPos);
    const auto* flowDamage = GetNodeVar<VarInt>(VarName::skillflowdmg);
    const Blow blow{
        skill, attacker->value.ins, attPos ? attPos->value : attacker->value.ins->GetPosition(),
        flowDamage ? flowDamage->value : 0, skill->GeteSkillDataCopy()->GetSkillDescType()};
    if (target->mVarType == VarDefine::VarVarPosition)
        return HitPlace(blow, static_cast<const VarPosition*>(target)->value);

    CollectTargets(*target);
    const int before = skill->GetSkillEffectHitCnt(mTemplateData->mPhaseId);
    skill->AddSkillEffectHitCnt(mTemplateData->mPhaseId, m_ActorList.Count());
    for (int i = 0; i < m_ActorList.Count(); ++i) {
        HitActor(blow, m_ActorList[i], before + i);
        if (IsEnded()) return;
    }
    ShowBlood(*blow.attacker, SkillDmgType::SKILLDMGTYPE_PHY, m_TotalPhyBlood);
    ShowBlood(*blow.attacker, SkillDmgType::SKILLDMGTYPE_MGC, m_TotalMagicBlood);
}

void HitNode::CollectTargets(const VarBase& var) {
    m_ActorList.Clear();
    if (var.mVarType == VarDefine::VarBattleActor) {
        const auto& actor = static_cast<const VarBattleActor&>(var).value;
        if (actor.IsVaild() && (mTemplateData->mDeadValid || actor.ins->IsALive()))
            m_ActorList.Add(actor.ins);
    } else if (var.mVarType == VarDefine::VarBattleActorList) {
        for (const auto& actor : static_cast<const VarBattleActorList&>(var).value)
            if (actor.IsVaild() && actor.ins->IsALive()) m_ActorList.Add(actor.ins);
    }
}

void HitNode::HitPlace(const Blow& blow, const LogicVector3& place) {
    SkillEffectOutParam result;
    blow.skill->DoSkillEffect(mTemplateData->mPhaseId, nullptr, place, place, 0, blow.flowDamage,
                              result);
    if (IsEnded()) return;
    ShowBlood(*blow.attacker, SkillDmgType::SKILLDMGTYPE_PHY, result.phyBlood);
    if (result.phyBlood > 0) Fire(mTemplateData->mPhyBloodOutput);
    if (IsEnded()) return;
    ShowBlood(*blow.attacker, SkillDmgType::SKILLDMGTYPE_MGC, result.magicBlood);
    if (result.magicBlood > 0) Fire(mTemplateData->mMgicBloodOutput);
}

void HitNode::HitActor(const Blow& blow, BattleActor* target, int hitIndex) {
    SkillEffectOutParam result;
    blow.skill->DoSkillEffect(mTemplateData->mPhaseId, target, blow.attackPos,
                              target->GetPosition(), hitIndex, blow.flowDamage, result);
    m_TotalPhyBlood += result.phyBlood;
    m_TotalMagicBlood += result.magicBlood;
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
    input.skillDescType = blow.kind;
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

void HitNode::ShowHit(const BattleActor& target) {
    AskVisible(LODEffectType::LODEFFECTTYPE_HITEFFECT, &target);
    if (!m_LODVisiable) return;
    const AvatarCustomResNodeTemplate& resources =
        mTemplateData->mAvatarCustomResTemplates.GetAvatarCustomRes(
            mRunFlow->GetCasterModelSkinID());
    if (!resources.mEffectPath.empty()) {
        EffectOnActorArgs effect;
        effect.actorExport = target.GetBattleActorExport();
        effect.effectPath = resources.mEffectPath;
        effect.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
        effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
        effect.lodEffectType = LODEffectType::LODEFFECTTYPE_HITEFFECT;
        m_Shown.Add(Show(effect));
    }
    if (!resources.mAudioPath.empty()) {
        ActorAudioArgs audio;
        audio.actorExport = target.GetBattleActorExport();
        audio.audioPath = resources.mAudioPath;
        audio.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
        m_Shown.Add(Show(audio));
    }
}

void HitNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (mTimeCounter > mFinishTime) SetFinished();
}

void HitNode::OnEnd() {
    for (int& id : m_Shown) StopShowing(id);
    m_Shown.Clear();
    m_ActorList.Clear();
    BaseNode::OnEnd();
}

void HitNode::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
    visit("mFinishTime", mFinishTime);
}
