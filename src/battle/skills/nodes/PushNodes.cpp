/*
 * Skill flow nodes that change where a unit stands, or note where it is to go. The push node fixes
 * start, direction and end once in OnStart, then works out the position from the elapsed time on
 * each tick; the display gets the same values, so both follow one path. OnEnd lands the unit and
 * stops the display. The teleport and the recording node do all their work in OnStart and finish
 * there, the latter without moving anyone.
 */
#include "battle/skills/nodes/PushNodes.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/Landing.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

using enum BattleActorPosChangeReason;

// --- BeatBackAutoMoveNode ---

void BeatBackAutoMoveNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    m_IsMoving = false;
    m_CastActor = {};
    BattleActor* pushed = FindActor(mTemplateData->mActorName);
    if (!pushed) return SetFinished();
    m_CastActor = pushed;
    const BattleActor& actor = *m_CastActor.ins;
    m_MoveStartPos = actor.GetPosition();
    // The reversed facing is read once, so a unit that turns during the push still moves in a
    // straight line.
    m_MoveFaceDir = LogicVector3() - actor.GetFaceDir();
    m_MoveTargetPos =
        m_MoveStartPos + Along(m_MoveFaceDir, GetPushDistance(mTemplateData->mMoveTime));
    const BattleMap& map = *actor.GetBattle()->GetMapMgr()->GetCurrentMap();
    // An obstacle shortens the path but not the time: the unit waits at the nearer end until
    // mMoveTime is over, and mOutput fires no earlier.
    if (!map.IsPostionCanReach(m_MoveTargetPos))
        m_MoveTargetPos = map.GetCanReachPosition(m_MoveStartPos, m_MoveTargetPos);
    m_IsMoving = true;
    ShowPush(actor);
}

// Start speed times time plus half the acceleration times time squared, with ms scaled to seconds.
// With mSpeed 10000 and mAccSpeed -10000, 500 ms give 5000 - 1250 = 3750. The 64-bit parameter
// keeps the products from overflowing an int.
int BeatBackAutoMoveNode::GetPushDistance(int64_t ms) const {
    return static_cast<int>(ms * mTemplateData->mSpeed / 1000 +
                            ms * (mTemplateData->mAccSpeed * ms / 1000) / 2000);
}

void BeatBackAutoMoveNode::ShowPush(const BattleActor& actor) {
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, mRunFlow->GetCaster());
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(actor.GetModelSkinID());
    if (!mTemplateData->mAnimName.empty()) {
        ActorAnimationArgs animation;
        animation.actorExport = actor.GetBattleActorExport();
        animation.animName = mTemplateData->mAnimName;
        animation.bCrossFade = false;
        mAnimId = Show(animation);
    }
    BeatBackAutoMoveDisplayArgs push;
    push.actorExport = actor.GetBattleActorExport();
    push.effectPath = skin.mEffectPath;
    // The cast keeps the fraction: a delay of 250 becomes 0.25.
    push.effectDelay = static_cast<float>(skin.mEffectDelay) / 1000;
    push.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    push.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
    push.startPos = m_MoveStartPos;
    push.targetPos = m_MoveTargetPos;
    push.faceDir = m_MoveFaceDir;
    push.moveSpeed = mTemplateData->mSpeed;
    push.accSpeed = mTemplateData->mAccSpeed;
    m_CmdInstanceID = Show(push);
}

void BeatBackAutoMoveNode::OnFrameTick(int tick) {
    if (!m_CastActor.IsVaild()) return SetFinished();
    mTimeCounter += tick;
    const int64_t moveTime = mTemplateData->mMoveTime;
    // With mMoveTime 300, mAdditionalTime 200 and ticks of 100, mOutput fires on the third tick
    // and mTimeoutOutput on the fifth. With no additional time both fire on the same tick, in this
    // order. IsEnded is asked again after each step that runs other code, since that may have
    // ended the node.
    if (m_IsMoving) {
        Push(*m_CastActor.ins);
        if (IsEnded() || mTimeCounter < moveTime) return;
        m_IsMoving = false;
        Fire(mTemplateData->mOutput);
    }
    if (IsEnded() || mTimeCounter < moveTime + mTemplateData->mAdditionalTime) return;
    SetFinished();
    Fire(mTemplateData->mTimeoutOutput);
}

void BeatBackAutoMoveNode::Push(BattleActor& actor) {
    const int pushed = GetPushDistance(mTimeCounter);
    // The last tick can overshoot mMoveTime, and an obstacle can shorten the path, so the distance
    // is capped by placing the unit exactly on the end position.
    const bool hasArrived =
        pushed >= BattleUtils::GetPositionDistance(m_MoveStartPos, m_MoveTargetPos);
    actor.SetPosition(hasArrived ? m_MoveTargetPos : m_MoveStartPos + Along(m_MoveFaceDir, pushed),
                      SKILLMOVE);
}

void BeatBackAutoMoveNode::OnEnd() {
    // The handle is empty when OnStart found no unit, and invalid when the unit has gone since;
    // then there is nobody to land, but the display is still stopped.
    if (m_CastActor.IsVaild()) LandInPlace(*m_CastActor.ins, "BeatBackAutoMoveNodeOnEndCalCell");
    m_CastActor = {};
    StopShowing(m_CmdInstanceID);
    StopShowing(mAnimId);
    BaseNode::OnEnd();
}

void BeatBackAutoMoveNode::State(StateVisitor& visit) const {
    // The two display ids are left out, as the movement does not depend on them.
    visit("m_CastActor", m_CastActor);
    visit("mTimeCounter", mTimeCounter);
    visit("m_IsMoving", m_IsMoving);
    visit("m_MoveStartPos", m_MoveStartPos);
    visit("m_MoveTargetPos", m_MoveTargetPos);
    visit("m_MoveFaceDir", m_MoveFaceDir);
}

// --- FlashMoveNode ---

namespace {

/// Returns where a teleport ends: behind an obstacle near the start, but in front of a farther one.
LogicVector3 EndOfBlink(const BattleMap& map, const LogicVector3& start, const LogicVector3& end) {
    if (map.IsPostionCanReach(end)) return end;
    const LogicVector3 reached = map.GetCanReachPosition(start, end);
    LogicVector3 nearest = start;
    // The distances are squared, so the limit is about 71% of the way, not half. For an end 10000
    // away, a stop at 7000 counts as near (49 million < 50 million), one at 7100 does not. If no
    // reachable place is found around the end, the unit stops in front of the obstacle after all.
    const bool isNear = BattleUtils::GetPositionDistanceSq(start, reached) <
                        BattleUtils::GetPositionDistanceSq(start, end) / 2;
    return isNear && map.FindNearestCanReachPos(end, nearest) ? nearest : reached;
}

}  // namespace

void FlashMoveNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Marking the node finished first covers every return below. It does not yet count as ended,
    // so the output can still fire.
    SetFinished();
    BattleActor* mover = FindActor(mTemplateData->mActorName);
    if (!mover) return;
    BattleActor& actor = *mover;
    const LogicVector3 start = actor.GetPosition();
    const BattleMapMgr& ground = *actor.GetBattle()->GetMapMgr();
    LogicVector3 position =
        EndOfBlink(*ground.GetCurrentMap(), start,
                   FindPosition(*this, mTemplateData->mTargetName).value_or(start));
    // The height has to come from the map at the new place, because the end may lie higher or
    // lower than the start.
    position.y = ground.GetCurrentMap()->GetPosY(position);
    int x, z;
    if (ground.GetMapAstarFind()->GetCellIndexByPos(position, x, z)) {
        actor.SetPosition(position, SKILLMOVE);
        // Without this, the display would make the unit slide there.
        BattleDisplayUtils::GetActorDispayEvent().SetPosition(actor.GetBattleActorExport(),
                                                              position, BLINK);
    } else {
        LogUtils::LogError("FlashMoveNodemoveoutofmap:{0}", position);
    }
    // Fires even if the position was outside the map and the unit stayed put; only a missing unit
    // or an ended node prevents it.
    if (!IsEnded()) Fire(mTemplateData->mOutput);
}

// --- SyncTpPositionNode ---

void SyncTpPositionNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const auto position = FindPosition(*this, mTemplateData->mTargetName);
    if (!position)
        return LogUtils::LogError("SyncTpPositionNodevarisnull:{0}", mTemplateData->mTargetName);
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    // Flows without a cast have no owner to record for, so they stop here and mOutput does not
    // fire.
    if (!skill) return;
    skill->GetOwner()->GetActorBlackboard()->OnAddTpPosRecord(*position);
    Fire(mTemplateData->mOutput);
}
