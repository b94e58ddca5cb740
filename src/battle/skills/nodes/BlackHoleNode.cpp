/*
 * Runs an area on the ground that hits and pulls the units inside it until its duration is over.
 * The start reads the centre and scales speed, radius and strength once; each frame tick then goes
 * through hits, pull, movement and position output in that order, all driven by one millisecond
 * counter. The three kinds of search share one target list, so each uses its result before the
 * next search. A moving hole chases one unit at a time, rests after reaching it and then picks
 * another. The end must release the units that are still marked as pulled.
 */
#include "battle/skills/nodes/BlackHoleNode.h"

#include <algorithm>

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

void BlackHoleNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    const BlackHoleNodeTemplate& t = *mTemplateData;
    mTimeCounter = m_CurMoveTime = m_DurationAddition = 0;
    m_PreHitTime = m_PreAttractionTime = m_PreOutputPosTime = 0;
    m_bArrived = mAudioed = false;
    m_LODVisiable = true;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) LogUtils::LogError("BlackHoleNode skillruntime 不存在!!");
    const bool canMove = !IsMoving() || t.mMoveSpeed > 0;
    if (!canMove) LogUtils::LogError("移动黑洞 速度必须大于0");
    // The position is read last, so a hole without a runtime or with a useless speed finishes
    // before it touches its input.
    if (!m_SkillRuntime || !canMove || !ReadPosition(*this, t.mInputName, m_CenterPos))
        return SetFinished();

    // Set before the first search, so flows fired by that search can already read which node they
    // came from.
    m_VarContainer.SetVar(VarName::effectNodeId, VarInt::Create(GetNodeId()));
    m_AvatarCustomRes = &ResourcesFor(mRunFlow->GetCasterModelSkinID());
    m_MoveSpeed = Scaled(t.mMoveSpeed, t.mSkillMoveSpeedLabelType, t.mSkillMoveSpeedAttrType);
    m_AttackRadius =
        Scaled(t.mAttackRadius, t.mSkillAttackRadiusLabelType, t.mSkillAttackRadiusAttrType);
    m_AttractionStrength =
        Scaled(t.mAttractionStrength, t.mSkillAttractionLabelType, t.mSkillAttractionAttrType);
    // The hit comes first, and its outputs may end this node, so the pull and everything after it
    // check IsEnded again.
    if (t.mImmedWork) {
        OnSearchTargetDoHit();
        if (!IsEnded()) OnSearchTargetAttraction();
    }
    if (IsEnded()) return;
    // A moving hole shows its effect from DoMove, so nothing is visible until it has found a unit
    // to travel to.
    if (IsMoving())
        OnSearchTargetDoMove();
    else
        PlayEffect();
}

// The attribute adds a share of the table value on top of it.
int BlackHoleNode::Scaled(int value, SkillDescType kind, ResSkillAttrType attribute) const {
    return value + MathUtils::Mul(value, CasterSkillAttr(*mRunFlow, kind, attribute));
}

void BlackHoleNode::OnFrameTick(int tick) {
    const BlackHoleNodeTemplate& t = *mTemplateData;
    mTimeCounter += tick;
    PlayAudio();
    // Worked out anew on every tick, unlike speed and radius, so an addition that arrives during
    // the run counts at once.
    const int duration =
        m_DurationAddition + StretchedDuration(*mRunFlow, t.mDuration, t.mSkillDurationLabelType,
                                               t.mSkillDurationAttrType);
    // The rest of the tick still runs after this: a hit or pull due on the last tick takes place,
    // and then the end output fires.
    if (mTimeCounter >= duration) SetFinished();

    // The next interval counts from the tick that fired, not from the exact due time. With an
    // interval of 100 and ticks of 33, it fires at 132 and then at 264. An interval of 0 fires on
    // every tick.
    const auto isDue = [this](int& last, int interval) {
        if (IsEnded() || mTimeCounter - last < interval) return false;
        last = mTimeCounter;
        return true;
    };
    if (isDue(m_PreHitTime, t.mHitInterVal)) OnSearchTargetDoHit();
    if (isDue(m_PreAttractionTime, t.mAttractionInterVal)) OnSearchTargetAttraction();
    // Hits and pull above used the old centre; the position output below reports the new one.
    if (IsMoving() && !IsEnded()) StepMove(tick);
    if (isDue(m_PreOutputPosTime, t.mOutputPosInterVal)) FireCenter(t.mCenterPosOutput);
    if (mTimeCounter >= duration) FireCenter(t.mEndOutput);
}

// The hit outputs write units to the same variable name, so the centre is stored again right
// before each firing.
void BlackHoleNode::FireCenter(const SocketOutput& output) {
    if (IsEnded() || mTemplateData->mOutName.empty() || !output.IsLinked()) return;
    m_VarContainer.SetVar(mTemplateData->mOutName, VarPosition::Create(m_CenterPos));
    Fire(output);
}

void BlackHoleNode::Search(int radius) {
    m_SkillRuntime->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhase,
                                                  .center = m_CenterPos,
                                                  .dir = {},
                                                  .offset_Radius = radius});
}

void BlackHoleNode::OnSearchTargetDoHit() {
    Search(m_AttackRadius);
    FireNamed(m_TargetList, mTemplateData->mOutName, mTemplateData->mInterValOutput);
    // 64 bits, because a radius of 50000 squared is 2,500,000,000 and exceeds an int. A unit in
    // the inner circle gets both outputs.
    const int64_t inner = mTemplateData->mInnerAttackRadius;
    for (BattleActor* actor : m_TargetList)
        if (BattleUtils::GetPositionDistanceSq(actor->GetPosition(), m_CenterPos) <= inner * inner)
            FireNamed(actor, mTemplateData->mOutName, mTemplateData->mInnerInterValOutput);
}

// --- pull ---

void BlackHoleNode::OnSearchTargetAttraction() {
    // Clears the marks of the last pull first, so a unit that has left the area does not stay
    // marked.
    ReleasePulled();
    Search(m_AttackRadius);
    for (BattleActor* actor : m_TargetList) Pull(actor);
}

/// Moves the unit as far as the hole pulls it in one frame. At the rim, the pull is half as strong.
/// The unit may pass the centre.
void BlackHoleNode::Pull(BattleActor* actor) {
    LogicVector3 offset = OnGround(m_CenterPos - actor->GetPosition());
    const int64_t radius = m_AttackRadius, distanceSq = offset.magnitudeSq();
    // The search may return units beyond the radius. They are neither moved nor marked.
    if (distanceSq > radius * radius) return;
    // The squared share of the radius, in ten-thousandths. With radius 5000 and distance 2500 it
    // is 2500, so a strength of 1000 without bonus gives 1000 * 10000 / 12500 = 800.
    const int64_t ratio = Div(Div(distanceSq, radius) * 10000, radius);
    const int64_t bonus =
        actor->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_ATTRACTION_EFFECT_ADD);
    const int64_t speed = m_AttractionStrength * (10000 + bonus) / 10000 * 10000 / (ratio + 10000);
    m_TargetEffectList.Add(actor);
    actor->SetBeAttractionImpact(true);
    offset.NormalizeD4();
    // One frame's share of the speed, however long mAttractionInterVal is, so a longer interval
    // makes the pull weaker on average.
    offset.ProductD4(static_cast<int>(speed * kFrame / 1000));
    actor->SetPosition(actor->GetPosition() + offset, BattleActorPosChangeReason::PASSIVEMOVE);
}

void BlackHoleNode::ReleasePulled() {
    for (BattleActor* actor : m_TargetEffectList.GetExisting()) actor->SetBeAttractionImpact(false);
    m_TargetEffectList.Clear();
}

// --- movement ---

void BlackHoleNode::StepMove(int tick) {
    // This time only matters after an arrival, where DoMove sets it back to zero. While resting,
    // the hole stays put even if its unit walks away.
    m_CurMoveTime += tick;
    if (m_bArrived) {
        if (m_CurMoveTime >= mTemplateData->mArriveStayTime) OnSearchTargetDoMove();
    } else if (m_TraceTarget.IsALive()) {
        DoMove();
    } else {
        OnSearchTargetDoMove();
    }
}

/// Picks a random unit to follow next.
void BlackHoleNode::OnSearchTargetDoMove() {
    constexpr int kNear = 3000;  // too close to move
    Search(mTemplateData->mSerchRadius);
    // Nothing has changed at this point, so StepMove searches again on the next tick.
    if (m_TargetList.Count() == 0) return;
    RandomMgr& random = *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger();
    BattleActor* next = m_TargetList[random.RandomInt(0, m_TargetList.Count() - 1)];
    // A pick that is too close is dropped without a second draw. This also covers the unit the
    // hole has just reached, if it is still there.
    if (BattleUtils::GetPositionDistance(m_CenterPos, next->GetPosition()) <= kNear) return;
    m_TraceTarget = next;
    m_bArrived = false;
    DoMove();
}

void BlackHoleNode::DoMove() {
    const int64_t step = int64_t{m_MoveSpeed} * kFrame / 1000;
    const LogicVector3 goal = m_TraceTarget.ins->GetPosition();
    // Compares squares to avoid a root. Within one step the hole lands exactly on the unit's spot
    // and the rest begins. The goal is read on each call, so a walking unit is followed.
    if (OnGround(goal - m_CenterPos).magnitudeSq() > step * step) {
        m_CenterPos += Along(Direction(m_CenterPos, goal), step);
    } else {
        m_CenterPos = OnGround(goal);
        m_bArrived = true;
        m_CurMoveTime = 0;
    }
    PlayEffect();
}

// --- effects and sounds ---

void BlackHoleNode::PlayEffect() {
    const int diameter = 2 * m_AttackRadius;
    FlyEffectArgs flight;
    flight.startPos = flight.endPos = m_CenterPos.ToFloat();
    flight.rot = LogicVector3::forward;
    flight.flyTime = static_cast<float>(kFrame) / 1000;
    flight.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    flight.scale = static_cast<float>(diameter) / 10000;
    // Once the effect exists, later calls only shift it to the new centre.
    if (m_EffectID > 0)
        return BattleDisplayUtils::GetBattleDispayEvent().DisplayFlowParam_Variation(m_EffectID,
                                                                                     flight);

    UpdateVisibility(LODEffectType::LODEFFECTTYPE_SKILLHITRING, m_SkillRuntime->GetOwner());
    if (m_AvatarCustomRes->mEffectPath.empty()) return;
    if (IsMoving()) {
        flight.effectPath = m_AvatarCustomRes->mEffectPath;
        m_EffectID = Show(flight);
        return;
    }
    EffectOnPosArgs effect;
    effect.effectPath = m_AvatarCustomRes->mEffectPath;
    effect.pos = m_CenterPos.ToFloat();
    effect.rot = LogicVector3::forward;
    // This command gets the plain diameter, 10000 for a radius of 5000, where the flying effect
    // gets 1.
    effect.scale = static_cast<float>(diameter);
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = LODEffectType::LODEFFECTTYPE_SKILLOTHER;
    m_EffectID = Show(effect);
}

// Tried on every tick until the delay has passed, then played once.
void BlackHoleNode::PlayAudio() {
    if (mAudioed || !m_LODVisiable || mTimeCounter < m_AvatarCustomRes->mAudioDelay) return;
    mAudioed = true;
    mAudio = ShowAudio(*m_AvatarCustomRes, {});
}

void BlackHoleNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param,
                                   FlowNodeEventOutParam& outParam) {
    if (type != FlowNodeEventType::FLOWNODEEVENT_CHANGE_SKILL_DURATION) return;
    // Additions add up here: 200 and then 300 lengthen the hole by 500. The reply keeps a larger
    // value that is already in outParam.
    m_DurationAddition += param.param1;
    outParam.param1 = std::max(outParam.param1, m_DurationAddition);
}

void BlackHoleNode::OnEnd() {
    StopShowing(m_EffectID);
    StopShowing(mAudio);
    ReleasePulled();
    // OnStart does not reset the followed unit, so it has to be dropped here.
    m_TraceTarget = {};
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// The target list is left out because each use fills it first; effect and sound ids are left out
// too.
void BlackHoleNode::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
    visit("m_CurMoveTime", m_CurMoveTime);
    visit("m_PreHitTime", m_PreHitTime);
    visit("m_PreAttractionTime", m_PreAttractionTime);
    visit("m_PreOutputPosTime", m_PreOutputPosTime);
    visit("m_DurationAddition", m_DurationAddition);
    visit("m_MoveSpeed", m_MoveSpeed);
    visit("m_AttackRadius", m_AttackRadius);
    visit("m_AttractionStrength", m_AttractionStrength);
    visit("m_bArrived", m_bArrived);
    visit("m_CenterPos", m_CenterPos);
    visit("m_TraceTarget", m_TraceTarget);
    visit("m_TargetEffectList", m_TargetEffectList);
}
