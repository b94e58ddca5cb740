/*
 * Flies a shot along a line and reports the units it meets. Each tick moves the logical position,
 * searches the stretch just covered and fires the hit outputs for units not met before. The flight
 * ends when its time is up or its penetration is used up; after an optional delay, Finish then
 * fires mOutput. The effects run alongside on the same path and time and do not influence the
 * hits.
 */
#include "battle/skills/nodes/FlySearchNode.h"

#include <algorithm>

#include "base/MathUtils.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

// --- launch ---

void FlySearchNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_EffectID = m_TrailerEffectID = 0;
    m_bFlyFinished = m_bStopByNoPenetrate = m_BFirstHitOuput = false;
    m_HitTargetList.Clear();
    m_NodeUniqueTargetList.Clear();
    const auto* path = GetNodeVar<VarFlyInfo>(mTemplateData->mFlyInfoName);
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!path || !m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError(path ? "FlySearchNode skillRuntime 为空!"
                                       : "FlySearchNode 飞行信息变量找不到");
    }
    m_FlyInfo = path->value;
    m_LogicCurPos = m_FlyInfo.start;
    // The path variable supplies only the start and the direction; the length is mFlyMaxDistance.
    // This has to precede the flight time, the published end position and the effects, which rely
    // on it.
    m_FlyInfo.end = m_FlyInfo.start + Along(Direction(m_FlyInfo.start, m_FlyInfo.end),
                                            mTemplateData->mFlyMaxDistance);
    m_FlyTime = CalcFlyTime();
    ReadPenetration();
    ExcludeNamed();
    if (!mTemplateData->mFlyTargetPosName.empty())
        m_VarContainer.SetVar(mTemplateData->mFlyTargetPosName, VarPosition::Create(m_FlyInfo.end));
    ShowFlight();
}

int64_t FlySearchNode::CalcFlyTime() const {
    const FlySearchNodeTemplate& t = *mTemplateData;
    // Both bonuses are in ten-thousandths and multiply: a speed of 1000 with a skill bonus of 2000
    // becomes 1200, and an attribute of 5000 then makes it 1800.
    const int64_t faster =
        CasterSkillAttr(*mRunFlow, t.mSpeedSkillLabelType, t.mSpeedSkillAttrType);
    int64_t speed = t.mFlypeed + t.mFlypeed * faster / 10000;
    if (t.mFlySpeedExtAdd) {
        BattleActorAttrMgr& attributes = *m_SkillRuntime->GetOwner()->GetActorAttrMgr();
        speed = (attributes.GetAttr(ResAttrType::EN_ATTR_SKILLSPEED_ADD) + 10000) * speed / 10000;
    }
    return FlyTime(t.mFlyMaxDistance, speed);
}

void FlySearchNode::ReadPenetration() {
    const FlySearchNodeTemplate& t = *mTemplateData;
    if (!t.bPenetrate) return;
    BattleActorAttrMgr& attributes = *m_SkillRuntime->GetOwner()->GetActorAttrMgr();
    // The two bonuses are added before the division, so their fractions count together: 6000 +
    // 5000 gives one more, whereas each alone would give none.
    m_CurPenetrateCount =
        t.mBasePenetrationCount + (CasterSkillAttr(*mRunFlow, t.mSkillLabelType, t.mSkillAttrType) +
                                   attributes.GetAttr(ResAttrType::EN_ATTR_PIERCE_ADD)) /
                                      10000;
}

// Puts the unit in the named variable on the list of exceptions that each search receives. A unit
// that is no longer alive is left out without an error.
void FlySearchNode::ExcludeNamed() {
    const std::string& name = mTemplateData->mUniqueName;
    if (name.empty()) return;
    const auto* var = m_VarContainer.GetVar<VarBattleActor>(name);
    if (!var || !var->value.ins)
        LogUtils::LogError("FlySearchNode . actor is null.  mUniqueName = {0}", name);
    else if (var->value.IsALive())
        m_NodeUniqueTargetList.Add(var->value.ins);
}

// --- flight ---

void FlySearchNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    const int endDelay = mTemplateData->mEndDelayTime;
    if (m_bFlyFinished) {
        // The delay counts from the full flight time even if penetration stopped the shot early:
        // with a flight of 1000 and a delay of 300, a shot stopped at 400 finishes at 1300.
        if (m_TimeCounter >= m_FlyTime + endDelay) Finish();
        return;
    }
    // Searching comes before the time check, so the last stretch up to the end point is still
    // covered.
    FindTarget();
    if (IsEnded()) return;
    if (m_TimeCounter >= m_FlyTime) m_bFlyFinished = true;
    if (!m_bFlyFinished) return;
    ShowEnd();
    // Without a delay, StopByPenetration has already called Finish, and a second call would fire
    // mOutput twice.
    if (endDelay <= 0 && !m_bStopByNoPenetrate) Finish();
}

void FlySearchNode::FindTarget() {
    const FlySearchNodeTemplate& t = *mTemplateData;
    const LogicVector3 last = m_LogicCurPos;
    // Progress in ten-thousandths: 300 ms of 1200 gives 2500, a quarter of the way. The clamp
    // keeps a tick that overshoots the flight time at the end point.
    const auto blend =
        static_cast<int>(std::clamp<int64_t>(m_TimeCounter * 10000 / m_FlyTime, 0, 10000));
    m_LogicCurPos = LogicVector3::LerpD4(m_FlyInfo.start, m_FlyInfo.end, blend);

    // The search starts where the previous one ended, so a fast shot leaves no gap between ticks.
    PhaseSearch search = CreateLineSearch(t.mPhase, last, m_LogicCurPos);
    search.actorUnique = t.mActorUnique;
    search.exceptActors = &m_NodeUniqueTargetList.GetExisting();
    m_SkillRuntime->DoSearchTarget(m_TargetList, search);
    // Keeps the units not hit before on this flight and records them. The index advances only when
    // nothing is removed, since removal moves the next unit into its place. Units dropped here do
    // not reach the penetration count.
    for (int i = 0; i < m_TargetList.Count();) {
        BattleActor* actor = m_TargetList[i];
        if ((t.mOnlyHero && !actor->IsHero()) || m_HitTargetList.Contains(actor)) {
            m_TargetList.RemoveAt(i);
        } else {
            m_HitTargetList.Add(actor);
            ++i;
        }
    }
    if (m_TargetList.Count() > 0) OnSearchTarget();
}

// Reports new hits in a fixed order: the whole list, then the first hit of the flight, then each
// unit singly. Each Fire may end the node, so IsEnded is checked before the next output.
void FlySearchNode::OnSearchTarget() {
    const FlySearchNodeTemplate& t = *mTemplateData;
    if (t.bPenetrate) {
        ApplyPenetration(m_TargetList, m_CurPenetrateCount);
        if (m_CurPenetrateCount < 1) StopByPenetration();
    }
    if (IsEnded() || m_TargetList.Count() == 0) return;
    if (t.mHitActorName.empty()) {
        LogUtils::LogError("FlySearchNode ,没有输出变量名");
    } else if (t.mHitOutput.IsLinked()) {
        m_VarContainer.SetVar(t.mHitActorName, VarBattleActorList::Create(m_TargetList));
        Fire(t.mHitOutput);
    }
    if (!IsEnded() && !m_BFirstHitOuput && t.mFirstHitOutput.IsLinked()) FireFirstHit();
    if (t.mOutOneName.empty() || !t.mOutputOne.IsLinked()) return;
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(t.mOutOneName, VarBattleActor::Create(m_TargetList[i]));
        Fire(t.mOutputOne);
    }
}

/// Called before the last hits are reported, so mOutput may fire before them.
void FlySearchNode::StopByPenetration() {
    m_bFlyFinished = m_bStopByNoPenetrate = true;
    // Replaces the planned end point with the place where the shot stopped, before Finish lets the
    // following nodes read it.
    if (!mTemplateData->mFlyTargetPosName.empty())
        m_VarContainer.SetVar(mTemplateData->mFlyTargetPosName, VarPosition::Create(m_LogicCurPos));
    if (mTemplateData->mEndDelayTime < 1) Finish();
}

void FlySearchNode::FireFirstHit() {
    const std::string& name = mTemplateData->mFirstHitActorName;
    if (name.empty()) return LogUtils::LogError("第一次命中 ,没有输出变量名");
    if (mTemplateData->mNodeActorUnique) m_NodeUniqueTargetList.Add(m_TargetList[0]);
    // Set only once the name is known to be present, and before firing, so the output fires at
    // most once per flight. The list can't be empty here, because OnSearchTarget has returned in
    // that case.
    m_BFirstHitOuput = true;
    m_VarContainer.SetVar(name, VarBattleActor::Create(m_TargetList[0]));
    Fire(mTemplateData->mFirstHitOutput);
}

void FlySearchNode::Finish() {
    SetFinished();
    Fire(mTemplateData->mOutput);
}

// --- effects ---

void FlySearchNode::ShowFlight() {
    BattleActor* caster = m_SkillRuntime->GetOwner();
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, caster);
    // A hidden shot keeps both effect ids at 0 but still flies and hits as usual.
    if (!m_LODVisiable) return;
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(caster->GetModelSkinID());
    m_EffectID = ShowFlying(skin.mEffectPath);
    m_TrailerEffectID = ShowFlying(skin.mTrailerEffectPath);
}

int FlySearchNode::ShowFlying(const std::string& path) const {
    if (path.empty()) return 0;
    FlyEffectArgs flight;
    flight.effectPath = path;
    flight.startPos = m_FlyInfo.start.ToFloat();
    flight.endPos = m_FlyInfo.end.ToFloat();
    flight.rot = OnGround(m_FlyInfo.end - m_FlyInfo.start);
    // The display takes seconds: 1500 ms becomes 1.5.
    flight.flyTime = static_cast<float>(m_FlyTime) / 1000;
    flight.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    flight.bFlySnapGround = mTemplateData->mFlySnapGround;
    flight.bFlySnapMaxHeight = mTemplateData->mFlyMaxSnapHeight;
    return Show(flight);
}

/// The trail stays visible during mEndDelayTime, and reaches no further than the shot did.
void FlySearchNode::ShowEnd() {
    StopShowing(m_EffectID);
    if (m_TrailerEffectID > 0 && mTemplateData->mEndDelayTime > 0)
        BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_SpeedMoveNode(
            m_TrailerEffectID, m_FlyInfo.start, m_LogicCurPos);
}

void FlySearchNode::OnEnd() {
    // Also covers a node that ends in mid-flight, when ShowEnd has not run; the trail is stopped
    // only here.
    StopShowing(m_EffectID);
    StopShowing(m_TrailerEffectID);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// Visits what decides the flight and its hits; the effect ids, which matter only to the display,
// are left out.
void FlySearchNode::State(StateVisitor& visit) const {
    visit("m_FlyInfo", m_FlyInfo);
    visit("m_LogicCurPos", m_LogicCurPos);
    visit("m_FlyTime", m_FlyTime);
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_bFlyFinished", m_bFlyFinished);
    visit("m_bStopByNoPenetrate", m_bStopByNoPenetrate);
    visit("m_CurPenetrateCount", m_CurPenetrateCount);
    visit("m_BFirstHitOuput", m_BFirstHitOuput);
    visit("m_HitTargetList", m_HitTargetList);
    visit("m_NodeUniqueTargetList", m_NodeUniqueTargetList);
}
