/*
 * Hides the caster and sends a displayed flight from it to a first target, then on from unit to
 * unit, with a strike on arrival. OnFrameTick() counts the time of the flight and calls Strike(),
 * which fires the hit output and lets FlyToNext() search around the last target. The set of struck
 * units belongs to the skill phase and keeps a unit from being chosen twice. OnEnd() places the
 * caster near the first target and shows it again, however the node ends.
 */
#include "battle/skills/nodes/OmnislashNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/Landing.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillPhases.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

// Keeps a chain from vanishing as soon as its target steps slightly out of the skill's range.
constexpr int kSlack = 5000;  // tolerance for the length of displayed chains

}  // namespace

void OmnislashNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_LODVisiable = true;
    m_HitTimeTick = m_TimeCounter = m_HitCnt = 0;
    m_FlyTime = 0;
    m_CasterActor = m_LastSrc = m_FristTargetActor = {};
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    BattleActor* first = FindActor(mTemplateData->mFirstName);
    // Returns before m_CasterActor is set, so OnEnd() does not land or show a caster that was
    // never hidden here.
    if (!m_SkillRuntime || !first) {
        SetFinished();
        return LogUtils::LogError("OmnislashNode has no cast or no target:{0}",
                                  mTemplateData->mFirstName);
    }
    m_FristTargetActor = first;
    m_FristTargetPos = m_FristTargetActor.ins->GetPosition();
    m_CasterActor = m_SkillRuntime->GetOwner();
    m_CasterActor.ins->ShowSkillStatusVisiable(false);

    const auto* phase =
        m_SkillRuntime->GeteSkillDataCopy()->GetSkillPhaseDescByIndex(mTemplateData->mPhase);
    m_MaxDistance = phase ? phase->GetAreaParam(0) + kSlack : 0;
    // Units left in the set from earlier use of the phase would be passed over, so it is emptied
    // first. If the phase has no set, no flight starts and the node waits for its timeout.
    ActorUnique* struck = m_SkillRuntime->GetActorUniqueMgr().GetPhaseUnique(mTemplateData->mPhase);
    if (struck) struck->Clean();
    if (struck && struck->IsActorUnique(m_FristTargetActor.ins, true))
        FlyToTarget(m_FristTargetActor.ins);
}

// m_HitCnt counts flights begun, not strikes made. The time is fixed at departure, wherever the
// target goes meanwhile: a distance of 400000 at 200000 per second takes 2000 ms.
void OmnislashNode::FlyToTarget(BattleActor* target) {
    const bool isFirst = m_HitCnt++ == 0;
    if (isFirst) m_LastPos = m_CasterActor.ins->GetPosition();
    m_FlyTime =
        FlyTime((target->GetPosition() - m_LastPos).magnitudeD4(), mTemplateData->mEffectFlySpeed);
    m_HitTimeTick = 0;
    // This may refer to m_LastSrc, so the flight must be shown before m_LastSrc changes. Otherwise
    // the chain would start and end at the same unit.
    const InstHandle<BattleActor>& source = isFirst ? m_CasterActor : m_LastSrc;
    ShowFlight(source.Get(), target, isFirst);
    m_LastSrc = target;
    m_LastPos = target->GetPosition();
    m_LastDir = target->GetFaceDir();
}

void OmnislashNode::ShowFlight(BattleActor* source, BattleActor* target, bool isFirst) {
    const BattleActor& caster = *m_CasterActor.ins;
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(caster.GetModelSkinID());
    if (source && !skin.mEffectPath.empty()) {
        UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, target);
        EffectChainOnActorArgs chain;
        chain.effectPath = skin.mEffectPath;
        chain.startActor = source->GetBattleActorExport();
        chain.startAnchor = isFirst ? mTemplateData->mAnchor : mTemplateData->mEndAnchor;
        chain.endActor = target->GetBattleActorExport();
        chain.endAnchor = mTemplateData->mEndAnchor;
        chain.effectPlayLodType = mTemplateData->mEffectPlayLodType;
        const int longest = m_SkillRuntime->GeteSkillDataCopy()->GetAttackDistance() + kSlack;
        m_ChainInfo.Add({source, target, Show(chain), isFirst ? longest : m_MaxDistance});
    }
    if (skin.mAudioPath.empty()) return;
    ActorAudioArgs audio;
    audio.actorExport = target->GetBattleActorExport();
    audio.audioPath = skin.mAudioPath;
    m_AudioInsId.Add(Show(audio));
}

void OmnislashNode::OnFrameTick(int tick) {
    // OnEnd() shows a caster again that has died while hidden.
    if (!m_CasterActor.IsALive()) return SetFinished();
    m_HitTimeTick += tick;
    m_TimeCounter += tick;
    // m_TimeCounter runs on through all flights. With a timeout of 3000 and a current flight of
    // 400 ms, the node gives up after 3400 ms, even if a strike is due in the same frame.
    if (m_TimeCounter > mTemplateData->mTimeout + m_FlyTime) {
        SetFinished();
        return Fire(mTemplateData->mOutputFinish);
    }
    if (m_FlyTime > 0 && m_HitTimeTick >= m_FlyTime) Strike();
    if (!IsEnded()) CheckAlive();
}

void OmnislashNode::Strike() {
    m_HitTimeTick = 0;
    m_FlyTime = 0;
    // The count includes the flight that just arrived: with mDoTimes 3 the third strike is the
    // last, and with 0 there is still one.
    if (m_HitCnt >= mTemplateData->mDoTimes) SetFinished();
    if (m_LastSrc.IsVaild()) {
        m_VarContainer.SetVar(mTemplateData->mHitTargetName, VarBattleActor::Create(m_LastSrc.ins));
        Fire(mTemplateData->mOutputHit);
    }
    // The output can end the node, and OnEnd() then clears the handles that another flight would
    // need.
    if (!IsFinished() && !IsEnded()) FlyToNext();
}

void OmnislashNode::FlyToNext() {
    if (m_LastSrc.IsVaild()) {  // the strike may have moved the unit
        m_LastPos = m_LastSrc.ins->GetPosition();
        m_LastDir = m_LastSrc.ins->GetFaceDir();
    }
    const int phase = mTemplateData->mPhase;
    m_SkillRuntime->DoSearchTarget(m_TargetList,
                                   {.phaseIndex = phase, .center = m_LastPos, .dir = m_LastDir});
    const SkillDmgType damage = m_SkillRuntime->GeteSkillDataCopy()->GetSkillDamageType();
    ActorUnique* struck = m_SkillRuntime->GetActorUniqueMgr().GetPhaseUnique(phase);
    // Takes the first suitable unit in the order of the list. Immunity is tested first, so an
    // immune unit is never checked against the set.
    for (BattleActor* actor : m_TargetList)
        if (!IsImmune(*actor, damage) && struck->IsActorUnique(actor, true))
            return FlyToTarget(actor);
    SetFinished();
}

/// Removes chains whose ends are dead or too far apart.
void OmnislashNode::CheckAlive() {
    for (int i = 0; i < m_ChainInfo.Count();) {
        ChainInfo& chain = m_ChainInfo[i];
        const bool holds =
            chain.source.IsALive() && chain.target.IsALive() &&
            (chain.maxDistance < 1 || BattleUtils::GetBattleActorDistance(
                                          chain.source.ins, chain.target.ins) <= chain.maxDistance);
        if (holds) {
            ++i;
            continue;
        }
        StopShowing(chain.effectInsId);
        m_ChainInfo.RemoveAt(i);
    }
}

void OmnislashNode::OnBackFristActor() {
    BattleActor& caster = *m_CasterActor.ins;
    LogicVector3 position = m_FristTargetPos;
    const BattleActor* first = m_FristTargetActor.Get();
    // Near its old place, the first target gets the caster at its back, touching it and facing the
    // same way: radii of 3000 and 5000 put it 8000 behind. Otherwise the caster lands on the old
    // place itself, as it also does whenever mStopRange is 0.
    if (first && BattleUtils::GetPositionDistance(first->GetPosition(), m_FristTargetPos) <
                     mTemplateData->mStopRange) {
        const int contactDistance = first->GetRadius() + caster.GetRadius();
        position = first->GetPosition() - Along(first->GetFaceDir(), contactDistance);
        caster.SetFaceDir(first->GetFaceDir(), BattleActorFaceChangeReason::SKILLMOVE);
    }
    Land(caster, position,
         {.sender = "OmnislashNode", .reason = BattleActorPosChangeReason::BLINK});
    caster.ShowSkillStatusVisiable(true);
}

void OmnislashNode::OnEnd() {
    // Needs the handles that are cleared below. A dead caster that still exists is landed and
    // shown as well.
    if (m_CasterActor.IsVaild()) OnBackFristActor();
    FlowNodeEventParam attack;
    attack.templateNodeName = "AttackNode";
    mRunFlow->SendFlowNodeEvent(FlowNodeEventType::FLOWNODEEVENT_FINISHNODE, attack, false);
    for (ChainInfo& chain : m_ChainInfo) StopShowing(chain.effectInsId);
    m_ChainInfo.Clear();
    for (int& audio : m_AudioInsId) StopShowing(audio);
    m_AudioInsId.Clear();
    m_TargetList.Clear();
    m_CasterActor = m_LastSrc = m_FristTargetActor = {};
    BaseNode::OnEnd();
}

void OmnislashNode::State(StateVisitor& visit) const {
    visit("m_CasterActor", m_CasterActor);
    visit("m_HitTimeTick", m_HitTimeTick);
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_FlyTime", m_FlyTime);
    visit("m_HitCnt", m_HitCnt);
    visit("m_LastSrc", m_LastSrc);
    visit("m_LastPos", m_LastPos);
    visit("m_LastDir", m_LastDir);
    visit("m_FristTargetActor", m_FristTargetActor);
    visit("m_FristTargetPos", m_FristTargetPos);
}
