/*
 * Sends a chain of lightning from a start point to a first unit and on from unit to unit.
 * FlyToTarget launches a jump and reports the hit, StepJumps notices the arrival, and JumpToNext
 * searches from there and launches the next jump. Only one jump flies at a time, but earlier ones
 * stay in m_ChainInfo until their effects have run out. The node ends when that list is empty or
 * the timeout has passed.
 */
#include "battle/skills/nodes/ChainLightningNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"

void ChainLightningNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_LODVisiable = true;
    m_TimeCounter = m_HitCnt = 0;
    m_LastSrc = {};
    m_HitTargetList.Clear();
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("ChainLightningNode skillruntime 不存在!!");
    }
    BattleActor* first = FindActor(mTemplateData->mFirstName);
    if (!first) {
        SetFinished();
        return LogUtils::LogError("ChainLightningNode attacker is null!");
    }
    if (!ReadStart()) return SetFinished();
    // Needed before the first jump, which reads its effect and sound from here.
    m_AvatarCustomRes = &ResourcesFor(m_SkillRuntime->GetOwner()->GetModelSkinID());
    FlyToTarget(first);
}

bool ChainLightningNode::ReadStart() {
    const std::string& name = mTemplateData->mStartInputName;
    if (!ReadPosition(*this, name, m_StartPos)) return false;
    // With a unit as the start, the first effect is attached to it. With a plain position,
    // m_LastSrc stays empty and the effect begins at m_StartPos.
    if (const auto* actor = GetNodeVar<VarBattleActor>(name)) m_LastSrc = actor->value;
    return true;
}

// The hit is reported at launch. The flight time only delays the next jump and the removal of the
// effect.
void ChainLightningNode::FlyToTarget(BattleActor* target) {
    ChainInfo jump;
    jump.bFlying = true;
    jump.flyStartTime = m_TimeCounter;
    jump.flyTime =
        FlyTime((target->GetPosition() - m_StartPos).magnitudeD4(), mTemplateData->mEffectFlySpeed);
    // Must come before m_HitCnt and m_LastSrc change, since ShowJump takes the source and its
    // anchor from them.
    jump.effectInsId = ShowJump(target);
    if (const std::string& sound = m_AvatarCustomRes->mAudioPath; !sound.empty())
        m_AudioInsId.Add(Show(AudioAt(*target, sound)));
    m_ChainInfo.Add(jump);
    ++m_HitCnt;
    m_LastSrc = target;
    m_StartPos = target->GetPosition();
    m_Dir = target->GetFaceDir();
    m_HitTargetList.Add(target);
    if (!mTemplateData->mOutputHit.IsLinked()) return;
    m_VarContainer.SetVar(mTemplateData->mHitTargetName,
                          CreateHitTargetVar(*m_SkillRuntime, target));
    // Comes last, with the chain's state already updated, because the output can end the node.
    Fire(mTemplateData->mOutputHit);
}

int ChainLightningNode::ShowJump(BattleActor* target) {
    if (m_AvatarCustomRes->mEffectPath.empty()) return 0;
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, target);
    EffectChainOnActorArgs chain;
    chain.effectPath = m_AvatarCustomRes->mEffectPath;
    if (m_LastSrc.IsVaild()) {
        chain.startActor = m_LastSrc.ins->GetBattleActorExport();
    } else {
        chain.bSourcePos = true;
        chain.sourcePos = m_StartPos;
    }
    // The first jump leaves from the start's anchor, later ones from the anchor where the previous
    // jump ended.
    chain.startAnchor = m_HitCnt == 0 ? mTemplateData->mAnchor : mTemplateData->mEndAnchor;
    chain.endActor = target->GetBattleActorExport();
    chain.endAnchor = mTemplateData->mEndAnchor;
    chain.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    return Show(chain);
}

void ChainLightningNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    // Past the timeout the node finishes even if a jump is still flying. OnEnd then removes its
    // effect.
    if (m_TimeCounter <= mTemplateData->mTimeout) {
        StepJumps();
        if (IsEnded() || m_ChainInfo.Count() > 0) return;
    }
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void ChainLightningNode::StepJumps() {
    for (int i = 0; i < m_ChainInfo.Count();) {
        ChainInfo& jump = m_ChainInfo[i];
        const int flown = m_TimeCounter - jump.flyStartTime;
        if (jump.bFlying && flown >= jump.flyTime) {
            // Cleared before JumpToNext, which can add to the list or, through an output, end the
            // node and empty it. Neither the reference nor the index can be relied on afterwards,
            // hence the return. The other entries wait for the next frame.
            jump.bFlying = false;
            return JumpToNext();
        }
        // With a launch at 1000, a flight of 200 and an effect length of 300, the jump lands at
        // 1200 and its entry is removed from 1500 on.
        if (jump.bFlying || flown < jump.flyTime + mTemplateData->mEffectTimeLen) {
            ++i;
            continue;
        }
        StopShowing(jump.effectInsId);
        m_ChainInfo.RemoveAt(i);
    }
}

void ChainLightningNode::JumpToNext() {
    // The first target counts, too: with mDoTimes at 3, two more jumps follow. A skill aimed at an
    // area stops after the first target.
    if (m_HitCnt >= mTemplateData->mDoTimes || AimsAtArea(*m_SkillRuntime)) return;
    // The unit may have moved during the flight, so the search starts from where it is now. If it
    // is gone, the position and direction stored at launch are used.
    if (m_LastSrc.IsVaild()) {
        m_StartPos = m_LastSrc.ins->GetPosition();
        m_Dir = m_LastSrc.ins->GetFaceDir();
    }
    if (BattleActor* next = FindNearest()) FlyToTarget(next);
}

/// Of units at the same distance, returns the one that the search found first.
BattleActor* ChainLightningNode::FindNearest() {
    m_SkillRuntime->DoSearchTarget(
        m_TargetList, {.phaseIndex = mTemplateData->mPhase, .center = m_StartPos, .dir = m_Dir});
    const SkillDmgType damage = m_SkillRuntime->GeteSkillDataCopy()->GetSkillDamageType();
    BattleActor* nearest = nullptr;
    int64_t shortest = 0;
    for (BattleActor* actor : m_TargetList) {
        // Keeps the chain from returning to a unit it has already hit. The first target does not
        // pass through this test.
        if (IsImmune(*actor, damage) || m_HitTargetList.Contains(actor)) continue;
        const int64_t distance =
            BattleUtils::GetPositionDistanceSq(m_StartPos, actor->GetPosition());
        if (nearest && distance >= shortest) continue;
        nearest = actor;
        shortest = distance;
    }
    return nearest;
}

void ChainLightningNode::OnEnd() {
    for (ChainInfo& jump : m_ChainInfo) StopShowing(jump.effectInsId);
    m_ChainInfo.Clear();
    // Sounds are stopped only here, whereas effects also stop one by one in StepJumps.
    for (int& audio : m_AudioInsId) StopShowing(audio);
    m_AudioInsId.Clear();
    BaseNode::OnEnd();
}

void ChainLightningNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_HitCnt", m_HitCnt);
    visit("m_LastSrc", m_LastSrc);
    visit("m_StartPos", m_StartPos);
    visit("m_Dir", m_Dir);
    visit("m_ChainInfo", m_ChainInfo);
    visit("m_HitTargetList", m_HitTargetList);
}

// Leaves out effectInsId, which only identifies the shown effect and has no influence on the
// timing of the jumps.
void ChainLightningNode::ChainInfo::State(StateVisitor& visit) const {
    visit("bFlying", bFlying);
    visit("flyStartTime", flyStartTime);
    visit("flyTime", flyTime);
}
