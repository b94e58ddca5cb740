/*
 * Runs channelled skills: a shared base keeps the clock, the display and the reports to the cast,
 * and three nodes add pulses, a range check or a moving wave. A node's OnStart() calls InitCast()
 * and then Begin(); each tick adds to the clock and calls StepCast() before the node's own work.
 * Calls into the cast and fired outputs can end the node at once, and OnEnd() clears the caster
 * and cast pointers, hence the many IsEnded() checks. The progress flags tell OnEnd() which
 * reports are still owed to the cast.
 */
#include "battle/skills/nodes/ChantNodes.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/battle/SkillPhases.h"
#include "tables/lobby/LevelOfDetail.h"

// --- common base ---

const ChantTemplate& Chant::GetTemplate() const {
    // The cast is unchecked: the template of every class derived from Chant must derive from
    // ChantTemplate.
    return static_cast<const ChantTemplate&>(*GetTemplateNode());
}

bool Chant::InitCast() {
    mTimeCount = m_SkillChatTime = m_LastmInterCnt = 0;
    m_bQianyaoFinished = m_AttackFinished = m_bBreakChat = m_bPlayEffect = m_bPlayAudio = false;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    mAttacker = m_SkillRuntime ? m_SkillRuntime->GetOwner() : nullptr;
    if (m_SkillRuntime) return true;
    SetFinished();
    LogUtils::LogError("{0} skillRuntime is null!", GetTemplate().mNodeName);
    return false;
}

void Chant::Begin(int time, int skillGroupID, bool bCloseUI) {
    m_SkillChatTime = time;
    m_SkillRuntime->OnSkillChatStart(time);
    // Once ended, mAttacker and m_SkillRuntime are null, and the code below uses both.
    if (IsEnded()) return;
    Fire(GetTemplate().mOutput);
    if (IsEnded()) return;
    if (!GetTemplate().mAnimName.empty()) {
        ActorAnimationArgs animation;
        animation.actorExport = mAttacker->GetBattleActorExport();
        animation.animName = GetTemplate().mAnimName;
        mAnimId = Show(animation);
    }
    UIProgressBarArgs bar;
    bar.iCasterObjectID = mAttacker->GetObjectID();
    bar.timeout = time;
    bar.skillGroupID = skillGroupID;
    bar.skillID = m_SkillRuntime->GeteSkillDataCopy()->GetSkillID();
    bar.bCloseUI = bCloseUI;
    mChantId = Show(bar);
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_NEAR, mRunFlow->GetCaster());
    // ShowEffects() and PlaySound() read this pointer, so Begin() has to run through before the
    // first StepCast().
    m_AvatarCustomRes = &GetTemplate().mAvatarCustomResTemplates.GetAvatarCustomRes(
        mRunFlow->GetCasterModelSkinID());
}

bool Chant::StepCast() {
    // While the node is not visible, the "played" flags stay unset, so an effect or sound that is
    // already due can still start on a later, visible tick.
    if (m_LODVisiable) {
        ShowEffects();
        PlaySound();
    }
    const SkillDataCopy& skill = *m_SkillRuntime->GeteSkillDataCopy();
    if (!m_bQianyaoFinished && mTimeCount >= skill.GetSkillBeforeRollTime()) {
        // Set before the call, because OnEnd() may run inside it and would otherwise report the
        // fore-swing as broken off. It is set even if the skill needs no report.
        m_bQianyaoFinished = true;
        if (skill.IsNeedQianyao()) m_SkillRuntime->OnFinishQianyao();
        if (IsEnded()) return false;
    }
    // A long tick can pass both points: with a fore-swing of 300 and an attack time of 800, a
    // first tick of 1000 reports both, the fore-swing first.
    if (!m_AttackFinished && mTimeCount >= skill.GetSkillAtkTime()) {
        m_AttackFinished = true;
        m_SkillRuntime->OnFinishAfterRollEnd(false);
    }
    return !IsEnded();
}

void Chant::ShowEffects() {
    ShowActorEffect(m_AvatarCustomRes->mMaterialPath);
}

void Chant::ShowActorEffect(const std::string& materialPath) {
    // Called on every visible tick, but starts the effect once. With a delay of 200 and ticks of
    // 66, that happens at 264.
    if (m_bPlayEffect || mTimeCount < m_AvatarCustomRes->mEffectDelay) return;
    m_bPlayEffect = true;
    EffectOnActorArgs effect;
    effect.actorExport = mAttacker->GetBattleActorExport();
    effect.effectPath = m_AvatarCustomRes->mEffectPath;
    effect.one_nodeInfo = GetTemplate().GetOnePointNodeInfo(*this);
    effect.materialPath = materialPath;
    effect.effectPlayLodType = GetTemplate().mEffectPlayLodType;
    effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
    m_EffectId = Show(effect);
}

void Chant::PlaySound() {
    if (m_bPlayAudio || mTimeCount < m_AvatarCustomRes->mAudioDelay) return;
    // Set before the path is checked, so that an empty path is not looked up again on each tick.
    m_bPlayAudio = true;
    const std::string& path = AudioPathOf(*this, *m_AvatarCustomRes);
    if (path.empty()) return;
    ActorAudioArgs audio = AudioAt(*mAttacker, path);
    audio.one_nodeInfo = GetTemplate().GetOnePointNodeInfo(*this);
    audio.isStopAudioOnEnd = m_AvatarCustomRes->mIsStopAudioOnEnd;
    m_AudioId = Show(audio);
}

void Chant::Complete() {
    // Finishes and removes the bar before firing, so whatever the output starts finds this node
    // already finished.
    SetNodeFinished();
    Fire(GetTemplate().mOutput2);
}

void Chant::SetNodeFinished() {
    SetFinished();
    StopShowing(mChantId);
}

void Chant::BreakChant() {
    // Set first, so that OnEnd() does not report a normal end of the chant as well.
    m_bBreakChat = true;
    m_SkillRuntime->OnSkillChatEnd(true);
}

void Chant::BreakCast() {
    if (IsEnded()) return;
    BreakChant();
    // The interruption may already have ended the node through the cast; the flow then gets no
    // second request to finish.
    if (IsEnded()) return;
    StopShowing(mChantId);
    mRunFlow->SendFlowEvent(FlowEventType::FLOWEVENT_FINISHFLOW);
}

void Chant::OnEnd() {
    // Clearing the member first keeps a nested OnEnd() from reporting twice. Each report covers a
    // stage that was not reached: a node that ends unbroken between fore-swing and attack time
    // sends the first and third, but not the second. Without a cast, none is sent.
    if (SkillRuntime* skill = std::exchange(m_SkillRuntime, nullptr)) {
        if (!m_bBreakChat) skill->OnSkillChatEnd(false);
        if (!m_bQianyaoFinished) skill->OnAttackBreakSkill(true);
        if (!m_AttackFinished) skill->OnFinishAfterRollEnd(true);
    }
    StopShowing(m_AudioId);
    StopShowing(m_EffectId);
    StopShowing(mAnimId);
    StopShowing(mChantId);
    mAttacker = nullptr;
    BaseNode::OnEnd();
}

void Chant::State(StateVisitor& visit) const {
    visit("mTimeCount", mTimeCount);
    visit("m_SkillChatTime", m_SkillChatTime);
    visit("m_bQianyaoFinished", m_bQianyaoFinished);
    visit("m_AttackFinished", m_AttackFinished);
    visit("m_bBreakChat", m_bBreakChat);
    visit("m_LastmInterCnt", m_LastmInterCnt);
}

// --- ChantNode ---

void ChantNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    if (!InitCast()) return;
    // Has to follow InitCast(), which sets 0. With -1, pulse 0 counts as new and fires as soon as
    // the fore-swing ends.
    m_LastmInterCnt = -1;
    Begin(CalcTime(), m_SkillRuntime->GeteSkillDataCopy()->GetSkillGroupID(),
          mTemplateData->mbAllowAutoStop);
}

int ChantNode::CalcTime() const {
    // Scales in 64 bits, then adds the rune's share in 1/10000. A time of 8000 at 50% gives 4000,
    // and a rune value of -1000 makes it 3600; a positive value lengthens the chant.
    const int64_t time = int64_t{m_SkillRuntime->GeteSkillDataCopy()->GetSkillChatTime()} *
                         mTemplateData->mChatTimeScale / 100;
    const int rune = mAttacker->GetBattleTeam()->GetTeamRuneMgr()->GetTeamRuneAttr(
        ResTeamRuneAttrType::TEAMRUNE_LOWERTPTIME);
    return static_cast<int>(time + rune * time / 10000);
}

void ChantNode::OnFrameTick(int tick) {
    mTimeCount += tick;
    if (!StepCast()) return;
    const int sinceSwing =
        mTimeCount - m_SkillRuntime->GeteSkillDataCopy()->GetSkillBeforeRollTime();
    const int interval = mTemplateData->mInterTime;
    // The check for negative values matters: -50 / 100 is 0 in C++, which would fire pulse 0
    // during the fore-swing. A tick that spans several intervals fires one pulse: with an interval
    // of 100, going from 110 to 320 moves the index from 1 to 3.
    if (sinceSwing >= 0 && interval > 0 && sinceSwing / interval != m_LastmInterCnt) {
        m_LastmInterCnt = sinceSwing / interval;
        Fire(mTemplateData->mOutput1);
        if (IsEnded()) return;
    }
    if (IsComplete()) Complete();
}

void ChantNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam&) {
    const bool isStop = type == FlowNodeEventType::FLOWNODEEVENT_AUTOSTOPCHAT;
    if (!isStop && type != FlowNodeEventType::FLOWNODEEVENT_CHATBREAK) return;
    // The output may move the caster, which interrupts the same chant again.
    if (std::exchange(m_IsBreaking, true)) return;
    // Has to fire before BreakCast(), which asks the whole flow to finish.
    Fire(isStop ? mTemplateData->mOutput3 : mTemplateData->mOutput4);
    BreakCast();
    // InitCast() does not reset this flag, so it must be cleared here for a later run to be
    // interruptible.
    m_IsBreaking = false;
}

// --- RangeChantNode ---

void RangeChantNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TargetActor = {};
    if (!InitCast()) return;
    BattleActor* target = FindActor(mTemplateData->mTargetName);
    if (!target) return SetFinished();
    m_TargetActor = target;
    const SkillDataCopy& skill = *m_SkillRuntime->GeteSkillDataCopy();
    // Squared in 64 bits, since a distance of 60000 already gives 3.6 billion. The range is fixed
    // here for the whole chant.
    m_SkillAtkRangeSqr = int64_t{skill.attackDistance} * skill.attackDistance;
    Begin(skill.GetSkillChatTime(), skill.GetSkillGroupID(), false);
}

void RangeChantNode::OnFrameTick(int tick) {
    mTimeCount += tick;
    if (!StepCast()) return;
    // Checked before completion, so losing the target on the last tick still interrupts the chant.
    if (IsTargetLost()) BreakCast();
    if (!IsEnded() && IsComplete()) Complete();
}

bool RangeChantNode::IsTargetLost() const {
    // The test for life comes first, so the distance is measured only to a living target. A target
    // exactly at the range is not lost.
    return !m_TargetActor.IsALive() ||
           BattleUtils::GetBattleActorDistanceSq(m_TargetActor.ins, mAttacker) > m_SkillAtkRangeSqr;
}

void RangeChantNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam&) {
    if (type == FlowNodeEventType::FLOWNODEEVENT_CHATBREAK) BreakCast();
}

void RangeChantNode::OnEnd() {
    Chant::OnEnd();
    m_TargetActor = {};
}

void RangeChantNode::State(StateVisitor& visit) const {
    Chant::State(visit);
    visit("m_TargetActor", m_TargetActor);
    visit("m_SkillAtkRangeSqr", m_SkillAtkRangeSqr);
}

// --- TechShockWaveChatNode ---

void TechShockWaveChatNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_bOtherPlayEffect = false;
    if (!InitCast()) return;
    const SkillDataCopy& skill = *m_SkillRuntime->GeteSkillDataCopy();
    const auto* phase = skill.GetSkillPhaseDescByIndex(mTemplateData->mPhaseId);
    if (!phase) {
        SetFinished();
        return LogUtils::LogError(
            "TechShockWaveChatNodeskillDamgePhasephaseisnull,index:{0},skillid:{1}",
            mTemplateData->mPhaseId, skill.GetSkillID());
    }
    // Direction and start are fixed here, so the wave keeps its course if the caster turns. This
    // comes before Begin(), which may end the node and clear mAttacker.
    m_CasterFaceDir = mAttacker->GetFaceDir();
    m_TargetPos = mAttacker->GetPosition() + Along(m_CasterFaceDir, phase->GetAreaParam(1));
    Begin(skill.GetSkillChatTime(), 0, false);
}

void TechShockWaveChatNode::ShowEffects() {
    // This effect ignores the delay and starts on the first visible tick; the one on the caster
    // still waits for it.
    if (!std::exchange(m_bOtherPlayEffect, true)) {
        EffectOnPosArgs effect;
        effect.effectPath = mTemplateData->mOtherEffectPath;
        effect.pos = mAttacker->GetPosition().ToFloat();
        effect.rot = mAttacker->GetFaceDir();
        effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
        effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
        m_OtherEffectId = Show(effect);
    }
    // The empty path leaves out the material that other chants take from the resources.
    ShowActorEffect({});
}

void TechShockWaveChatNode::OnFrameTick(int tick) {
    mTimeCount += tick;
    if (!StepCast()) return;
    const int interval = mTemplateData->mInterTime;
    // Steps count from the start of the chant, not from the end of the fore-swing, and step 0 does
    // not fire. With an interval of 100, the first move comes at 100; below 1, the wave stays put.
    const int step = interval >= 1 ? mTimeCount / interval : 0;
    if (step != m_LastmInterCnt) {
        m_LastmInterCnt = step;
        m_TargetPos = m_TargetPos + Along(m_CasterFaceDir, mTemplateData->mDistanceInter);
        Fire(mTemplateData->mOutput1);
        // The output may interrupt the chant, which finishes the node without ending it. Going on
        // could then fire mOutput2 after mOutput3.
        if (IsEnded() || IsFinished()) return;
    }
    if (IsComplete()) {
        // Does not use Complete(), because the wave's position must be stored before mOutput2
        // fires. Completion is tested first, so a caster who dies on the last tick still
        // completes.
        SetNodeFinished();
        FireAtWave(mTemplateData->mOutput2);
    } else if (!mAttacker->IsALive() || !mAttacker->GetBuffMgr()->IsCanCastSkill()) {
        OnBreakChant();
    }
}

void TechShockWaveChatNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam&) {
    if (type == FlowNodeEventType::FLOWNODEEVENT_CHATBREAK) OnBreakChant();
}

void TechShockWaveChatNode::OnBreakChant() {
    // Interruptions during the fore-swing are ignored. A caster who is dead or unable to cast is
    // tested again on each tick, so that break follows once the fore-swing is over.
    if (!m_bQianyaoFinished || IsFinished()) return;
    BreakChant();
    if (IsEnded()) return;
    SetNodeFinished();
    FireAtWave(mTemplateData->mOutput3);
}

void TechShockWaveChatNode::FireAtWave(const SocketOutput& output) {
    if (!output.IsLinked()) return;
    // Stored just before firing, so that the nodes behind the output read the wave's current
    // position.
    m_VarContainer.SetVar(mTemplateData->mTargetPosName, VarPosition::Create(m_TargetPos));
    Fire(output);
}

void TechShockWaveChatNode::OnEnd() {
    StopShowing(m_OtherEffectId);
    Chant::OnEnd();
}

void TechShockWaveChatNode::State(StateVisitor& visit) const {
    Chant::State(visit);
    visit("m_CasterFaceDir", m_CasterFaceDir);
    visit("m_TargetPos", m_TargetPos);
}
