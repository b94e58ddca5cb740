/*
 * Runs two kinds of ground areas, both on a clock that can follow the caster's attack speed. A
 * trap fixes its centre and path at the start, then in each tick moves, grows, searches when an
 * interval has passed and finally checks whether it is over. A magma pool stays in place and
 * searches in every tick, because the presence of one unit decides how long it lasts. Firing an
 * output can end the flow, and with it this node, so IsEnded() is checked before the work goes on.
 */
#include "battle/skills/nodes/AreaTrapNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillPhases.h"
#include "tables/lobby/LevelOfDetail.h"

void AreaTrapNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastHitTime = m_LastAddTime = 0;
    m_OffsetRadius = m_AllAddRatio = 0;
    m_LODVisiable = true;
    m_TargetHitInfo.Clean();
    // Stays empty for a trap laid at a position, so IsFollowing() is then false even if mbFollow
    // is set.
    m_TargetActor = {};
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("AreaTrapNode skillRuntime is null!");
    }
    m_CasterActor = m_SkillRuntime->GetOwner();
    if (!ReadCenter()) {
        SetFinished();
        return LogUtils::LogError("AreaTrapNodevarBaseisnull:{0}", mTemplateData->mVarName);
    }
    InitPath();
    // m_LastHitTime stays 0, so the next search is due after one full interval.
    if (mTemplateData->mImmedWork) OnSearchTarget();
    // The search may have ended the node. An effect shown after OnEnd() would not be stopped by
    // it.
    if (!IsEnded()) PlayEffect();
}

// Prefers a unit with the given name and falls back to a position. The offset is added along the
// map's axes and does not turn with the unit.
bool AreaTrapNode::ReadCenter() {
    const std::string& name = mTemplateData->mVarName;
    const LogicVector3 offset{mTemplateData->mCenterPosOffsetX, 0,
                              mTemplateData->mCenterPosOffsetZ};
    if (BattleActor* actor = FindActor(name)) {
        m_TargetActor = actor;
        m_TrapCenter = actor->GetPosition() + offset;
        m_TrapDir = actor->GetFaceDir();
        return true;
    }
    const auto* position = GetNodeVar<VarPosition>(name);
    if (!position) return false;
    constexpr int64_t kSamePositionSq = 999;  // squared
    m_TrapCenter = position->value + offset;
    // A trap at a position faces away from the caster. Closer than 32 units there is no useful
    // direction (31 squared is 961, 32 squared is 1024), so the direction of the skill is used.
    m_TrapDir = m_TrapCenter - m_CasterActor.ins->GetPosition();
    if (m_TrapDir.magnitudeSq() <= kSamePositionSq) m_TrapDir = m_SkillRuntime->GetSkillFaceDir();
    m_TrapDir.NormalizeD4();
    return true;
}

// Fixes the whole path in advance: at a speed of 500 and a timeout of 3000 ms, the end lies 1500
// ahead. The product is formed in 64 bits because it can exceed an int. Without speed, start and
// end are the same point.
void AreaTrapNode::InitPath() {
    m_MoveStartPos = m_MoveEndPos = m_TrapCenter;
    if (mTemplateData->mMoveSpeed > 0)
        m_MoveEndPos +=
            Along(m_TrapDir, int64_t{mTemplateData->mMoveSpeed} * mTemplateData->mTimeout / 1000);
}

void AreaTrapNode::OnFrameTick(int tick) {
    const AreaTrapNodeTemplate& t = *mTemplateData;
    m_TimeCounter += t.mbAttackInfluenceFrequency ? AttackSpeedTick(m_CasterActor, tick) : tick;
    // Moving and growing come before the search, so a search in the same tick uses the new centre
    // and radius.
    if (t.mMoveSpeed > 0) Glide();
    if (t.mbRangeAdd && m_TimeCounter - m_LastAddTime >= t.mAddTimeInterVal) Grow();
    if (m_TimeCounter - m_LastHitTime >= t.mHitInterVal) {
        // Advances by the interval and not to the current time, so no remainder is lost: with 500
        // ms and a search at 520, the next is due at 1000, not 1020. An interval of 0 searches in
        // every tick.
        m_LastHitTime += t.mHitInterVal;
        OnSearchTarget();
    }
    const bool isUnitGone = IsFollowing() && !m_TargetActor.IsALive();
    // A search due in the last tick has already taken place here. A timeout of 0 ends the trap in
    // its first tick.
    if (IsEnded() || (m_TimeCounter < t.mTimeout && !isUnitGone)) return;
    // Marked first, so that events sent by the nodes started next pass this one by.
    SetFinished();
    Fire(t.mOutputFinish);
}

void AreaTrapNode::Glide() {
    // Share of the path in 1/10000: 750 of 3000 ms gives 2500, a quarter. It follows the node's
    // own time, so a faster clock also moves the trap faster.
    const int64_t blend =
        mTemplateData->mTimeout < 1 ? 0 : int64_t{m_TimeCounter} * 10000 / mTemplateData->mTimeout;
    m_TrapCenter = LogicVector3::LerpD4(m_MoveStartPos, m_MoveEndPos, static_cast<int>(blend));
}

void AreaTrapNode::Grow() {
    m_LastAddTime += mTemplateData->mAddTimeInterVal;
    // Adds up shares of the initial radius, so growth is linear. With a radius of 300 and a ratio
    // of 1000, two intervals give 2000, which is 60 more.
    m_AllAddRatio += mTemplateData->mAddRatio;
    const auto* phase =
        m_SkillRuntime->GeteSkillDataCopy()->GetSkillPhaseDescByIndex(mTemplateData->mPhase);
    m_OffsetRadius = phase ? MathUtils::Mul(phase->GetAreaParam(0), m_AllAddRatio) : 0;
    // The effect gets its total scale, not the increase: 12000 after a growth of 2000.
    if (m_Effect > 0)
        BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_AreaTrapNode(
            m_Effect, 10000 + m_AllAddRatio);
}

void AreaTrapNode::OnSearchTarget() {
    if (IsFollowing() && m_TargetActor.IsVaild()) {
        m_TrapCenter = m_TargetActor.ins->GetPosition();
        m_TrapDir = m_TargetActor.ins->GetFaceDir();
        // The interval is used up all the same, but nothing is searched and no output fires.
        if (m_TargetActor.ins->GetBuffMgr()->IsInXSpace()) return;
    }
    m_SkillRuntime->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhase,
                                                  .center = m_TrapCenter,
                                                  .dir = m_TrapDir,
                                                  .offset_Radius = m_OffsetRadius});
    // Fires even if the search found nobody, and before the outputs for single units.
    Fire(mTemplateData->mOutputFinish3);
    // Returning here also skips the random choice, so no random numbers are drawn and no reports
    // are counted.
    if (IsEnded() || mTemplateData->mOutOneName.empty() ||
        !mTemplateData->mOutputFinish2.IsLinked())
        return;
    if (mTemplateData->mbRandom) ChooseTargets();
    FireEach(m_TargetList, mTemplateData->mOutOneName, mTemplateData->mOutputFinish2);
}

void AreaTrapNode::ChooseTargets() {
    const int times = mTemplateData->mRandomMaxTimes;
    // Drops units that have used up their reports before the draw, so they take no place in it.
    // With a maximum of 2, a unit with one report stays and one with two goes. A maximum of 0
    // drops everyone.
    m_TargetList.Retain([&](const BattleActor* actor) {
        return times > 0 && !m_TargetHitInfo.IsActorMoreThen(actor, times - 1);
    });
    ChooseRandom(m_TargetList, mTemplateData->mRandomMaxCnt,
                 *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger(), m_RandomTargetList);
    // Counts only the chosen units. Those that lost the draw keep their remaining reports.
    for (const BattleActor* actor : m_TargetList) m_TargetHitInfo.AddActorOneTimes(actor);
}

void AreaTrapNode::PlayEffect() {
    const AreaTrapNodeTemplate& t = *mTemplateData;
    const std::string& path = ResourcesFor(mRunFlow->GetCasterModelSkinID()).mEffectPath;
    if (path.empty()) return;
    // Three ways to show the trap: attached to the unit it follows, flying along the path from
    // InitPath(), or fixed at the centre. The handle is kept for Grow() and OnEnd().
    if (IsFollowing()) {
        EffectOnActorArgs effect;
        effect.actorExport = m_TargetActor.ins->GetBattleActorExport();
        effect.effectPath = path;
        effect.one_nodeInfo = t.GetOnePointNodeInfo(*this);
        effect.effectPlayLodType = t.mEffectPlayLodType;
        effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
        m_Effect = Show(effect);
    } else if (t.mMoveSpeed > 0) {
        FlyEffectArgs flight;
        flight.effectPath = path;
        flight.startPos = m_MoveStartPos.ToFloat();
        flight.endPos = m_MoveEndPos.ToFloat();
        flight.rot = m_TrapDir;
        flight.flyTime = static_cast<float>(t.mTimeout) / 1000;
        flight.effectPlayLodType = t.mEffectPlayLodType;
        m_Effect = Show(flight);
    } else {
        EffectOnPosArgs effect;
        effect.effectPath = path;
        effect.pos = m_TrapCenter.ToFloat();
        effect.rot = m_TrapDir;
        effect.scale = 10000;
        effect.effectPlayLodType = t.mEffectPlayLodType;
        effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
        m_Effect = Show(effect);
    }
}

void AreaTrapNode::OnEnd() {
    StopShowing(m_Effect);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// The lists are left out because they serve only within a search, and m_Effect because it belongs
// to the display.
void AreaTrapNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    visit("m_LastAddTime", m_LastAddTime);
    visit("m_CasterActor", m_CasterActor);
    visit("m_TargetActor", m_TargetActor);
    visit("m_TrapCenter", m_TrapCenter);
    visit("m_TrapDir", m_TrapDir);
    visit("m_MoveStartPos", m_MoveStartPos);
    visit("m_MoveEndPos", m_MoveEndPos);
    visit("m_OffsetRadius", m_OffsetRadius);
    visit("m_AllAddRatio", m_AllAddRatio);
    visit("m_TargetHitInfo", m_TargetHitInfo);
}

void AreaMagmaNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastHitTime = 0;
    m_LODVisiable = true;
    const std::string& name = mTemplateData->mVarName;
    BattleActor* target = FindActor(name);
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime || !target) {
        SetFinished();
        return LogUtils::LogError("AreaMagmaNodevarActrorisnullorInValid:{0}", name);
    }
    m_TargetActor = target;
    m_CasterActor = m_SkillRuntime->GetOwner();
    m_MagmaDir = m_CasterActor.ins->GetFaceDir();
    // With the centre mRadius ahead, the distance from caster to centre equals that radius. The
    // height is then read from the map, since the ground there may differ from the caster's.
    m_MagmaCenter = m_CasterActor.ins->GetPosition() + Along(m_MagmaDir, mTemplateData->mRadius);
    m_MagmaCenter.y = BattleMapUtils::GetMapPosY(m_MagmaCenter);
    if (mTemplateData->mImmedWork) {
        Search();
        FireNamed(m_TargetList, mTemplateData->mOutOneName, mTemplateData->mOutputFinish2);
    }
    if (!IsEnded()) PlayEffect();
}

void AreaMagmaNode::Search() {
    m_SkillRuntime->DoSearchTarget(
        m_TargetList, {.phaseIndex = mTemplateData->mPhase, .center = m_MagmaCenter, .dir = {}});
}

void AreaMagmaNode::OnFrameTick(int tick) {
    m_TimeCounter += AttackSpeedTick(m_CasterActor, tick);
    // Needed in every tick and not just at each interval, because the result also tells whether
    // the unit is still inside.
    Search();
    if (!m_TargetActor.IsVaild() || !m_TargetList.Contains(m_TargetActor.ins)) {
        SetFinished();
        Fire(mTemplateData->mOutputFinish);
    }
    if (IsEnded() || m_TimeCounter - m_LastHitTime < mTemplateData->mHitInterVal) return;
    // Keeps the remainder of the interval, as in the trap.
    m_LastHitTime += mTemplateData->mHitInterVal;
    FireNamed(m_TargetList, mTemplateData->mOutOneName, mTemplateData->mOutputFinish2);
}

// The centre does not change after OnStart(), so the effect is placed once and never updated.
void AreaMagmaNode::PlayEffect() {
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_SKILLFIELD, m_TargetActor.ins);
    EffectOnPosArgs effect;
    effect.effectPath = ResourcesFor(mRunFlow->GetCasterModelSkinID()).mEffectPath;
    if (effect.effectPath.empty()) return;
    effect.pos = m_MagmaCenter.ToFloat();
    effect.rot = m_MagmaDir;
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
    m_Effect = Show(effect);
}

void AreaMagmaNode::OnEnd() {
    StopShowing(m_Effect);
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void AreaMagmaNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    visit("m_CasterActor", m_CasterActor);
    visit("m_TargetActor", m_TargetActor);
    visit("m_MagmaCenter", m_MagmaCenter);
    visit("m_MagmaDir", m_MagmaDir);
}
