/*
 * Fires its output for one or more shots, passing their positions or targets through the variable
 * container. OnStart fixes the number of shots and picks the mode. The direct modes shoot
 * everything within OnStart, while the search mode stays alive and shoots from OnFrameTick, either
 * at a unit or in a sweep between directions. Every shot overwrites the variables of the one
 * before, so they are set right before the output fires. Angles are in 1/10000 of a degree.
 */
#include "battle/skills/nodes/ScatterAttackNode.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

namespace {

constexpr int kFullTurn = 3600000;
constexpr int kPathLength = 200000;

LogicVector3 Turned(const LogicVector3& dir, int64_t angle) {
    if (angle == 0) return dir;
    QuaternionD4 turn;
    // Reduced while still 64 bits wide, so that a large multiple of an angle fits into an int:
    // 5000000 becomes 1400000, or 140 degrees.
    turn.FromAngleAxis(static_cast<int>(angle % kFullTurn), LogicVector3::up);
    return QuaternionD4Extension::RotateVec(turn, dir);
}

}  // namespace

void ScatterAttackNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_Timer = m_LastSerachTimer = m_DurationAddition = m_PollingIdx = m_CurScatterNum = 0;
    m_Target = {};
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    // The attribute counts in 1/10000 of a shot: a base of 3 and an attribute of 20000 make 5
    // shots.
    m_ScatterNum = t.m_ScatterBaseNum +
                   CasterSkillAttr(*mRunFlow, t.mSkillLabelType, t.mSkillAttrType) / 10000;
    // The search mode may go on without a count, since its shots at a unit are counted by
    // mOnceFireCount.
    if (m_ScatterNum <= 0 && t.m_ScatterMode != EScatterAttackMode::Serch_Target) {
        SetFinished();
        return LogUtils::LogError("散射数量 <= 0");
    }
    // Lets a kill by one of the shots extend this node.
    m_VarContainer.SetVar(VarName::effectNodeId, VarInt::Create(GetNodeId()));
    if (t.m_ScatterMode == EScatterAttackMode::Serch_Target) {
        if (!BeginSequence()) SetFinished();
        return;
    }
    // The direct modes need no ticks, so the node is marked as finished before it shoots. Their
    // loops test IsEnded, so an output that ends the node also stops the remaining shots.
    SetFinished();
    switch (t.m_ScatterMode) {
        case EScatterAttackMode::FIXED_DIRECTIONAL:
            return ShootAround();
        case EScatterAttackMode::SPECIFIED_DIRECTIONAL:
            return ShootAtSides();
        case EScatterAttackMode::Modify_Pos:
            return ShootUpTheField();
        default:
            return ShootSideBySide();
    }
}

// --- all at once ---

void ScatterAttackNode::ShootAround() {
    if (!ReadStart()) return;
    // Eight shots are 450000 apart, or 45 degrees, and m_OffsetAngle turns the whole circle. The
    // end points lie one direction vector from the start; mFlyMaxDis plays no part here.
    const int step = kFullTurn / m_ScatterNum;
    for (int i = 0; i < m_ScatterNum && !IsEnded(); ++i)
        GoNext(m_InputStartPos +
               Turned(LogicVector3::forward, int64_t{i} * step + mTemplateData->m_OffsetAngle));
}

void ScatterAttackNode::ShootAtSides() {
    if (!ReadStart() || !ReadEnd()) return;
    const LogicVector3 dir = DirectionToEnd();
    for (int i = 0; i < m_ScatterNum && !IsEnded(); ++i) {
        // Shots alternate between the two sides, ever further out. With an offset of 150000 they
        // go to 0, -15, 15, -30 and 30 degrees, a negative angle being written as a full turn
        // minus the angle.
        const int64_t angle = int64_t{mTemplateData->m_OffsetAngle} * ((i + 1) / 2);
        GoNext(EndOf(dir, i % 2 == 0 ? angle : kFullTurn - angle));
    }
}

void ScatterAttackNode::ShootUpTheField() {
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    LogicVector3 position;
    if (!ReadPosition(*this, t.mModifyInputName, position))
        return LogUtils::LogError("未找到输入变量名：{0}", t.mModifyInputName);
    const LogicVector3 start(position.x, 0, t.mModifyPosZ);
    // The path leads from the line at mModifyPosZ towards the side that the position is on. A
    // position exactly on the line gives 0, and so a path without length.
    const int side = (position.z > start.z) - (position.z < start.z);
    FirePath(t.m_OutputStartName, t.m_OutputEndName, start,
             start + LogicVector3(0, 0, side * kPathLength));
}

void ScatterAttackNode::ShootSideBySide() {
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    const int width = t.mMultipleWidth, space = t.mMultipleSpace;
    // Centres the row on mMultiplePosX. Three lanes of width 2000 with gaps of 1000 around 0 give
    // a left edge of -1000 - 3000 = -4000, and the middles of the lanes are at -3000, 0 and 3000.
    const int left = t.mMultiplePosX - space * (m_ScatterNum - 1) / 2 - width * m_ScatterNum / 2;
    for (int i = 0; i < m_ScatterNum && !IsEnded(); ++i) {
        const LogicVector3 start(left + width * (2 * i + 1) / 2 + space * i, 0, t.mMultiplePosZ);
        FirePath(t.m_MultipleOutputStartName, t.m_MultipleOutputEndName, start,
                 start + LogicVector3(0, 0, kPathLength));
    }
}

// --- a sequence ---

bool ScatterAttackNode::BeginSequence() {
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    // Tested only here because the direct modes never use the runtime.
    if (!m_SkillRuntime) return false;
    if (t.mBStrafe) return ReadStart() && ReadEnd();
    m_Target = ReadActor(*this, t.mSName);
    if (!m_Target.ins) LogUtils::LogError("未找到起始目标变量名：{0}", t.mSName);
    return m_Target.ins;
}

void ScatterAttackNode::OnFrameTick(int tick) {
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    // Worked out anew at each tick, so an extension that arrives while the node runs still counts.
    const int duration =
        m_DurationAddition + StretchedDuration(*mRunFlow, t.mDuration, t.mSkillDurationLabelType,
                                               t.mSkillDurationAttrType);
    m_Timer += tick;
    if (m_Timer - m_LastSerachTimer < t.mInterVal) return;
    // Set to the present time, so a late shot delays those after it. With an interval of 300, a
    // duration of 1000 and ticks of 100, shots come at 300, 600, 900 and 1200, and the last one
    // finishes the node.
    m_LastSerachTimer = m_Timer;
    if (t.mBStrafe)
        Strafe();
    else
        ShootAtTarget();
    if (!IsEnded() && duration < m_Timer) SetFinished();  // only checked after a shot
}

void ScatterAttackNode::ShootAtTarget() {
    // A dead target is replaced only when a shot is due. If the search finds nobody, this round is
    // skipped and the next interval tries again.
    if (!m_Target.IsALive()) FindTarget();
    if (!m_Target.IsVaild()) return;
    for (int i = 0; i < mTemplateData->mOnceFireCount && !IsEnded(); ++i) {
        // The index runs on from round to round: with two shots a round it is 0 and 1, then 2 and
        // 3.
        m_VarContainer.SetVar("Polling_Idx", VarInt::Create(m_PollingIdx++));
        m_VarContainer.SetVar(mTemplateData->m_EndOutputName, VarBattleActor::Create(m_Target));
        Fire(mTemplateData->mOutput);
    }
}

/// Finds the target that is nearest along the field.
void ScatterAttackNode::FindTarget() {
    const LogicVector3 center = m_SkillRuntime->GetOwner()->GetPosition();
    m_SkillRuntime->DoSearchTarget(
        m_TargetList, {.phaseIndex = mTemplateData->mPhase, .center = center, .dir = {}});
    m_Target = {};
    int nearest = 0;
    for (BattleActor* actor : m_TargetList) {
        const int distance = BattleUtils::GetPositionDistance(actor->GetPosition(), center, true);
        // The first unit is taken whatever its distance, so the initial 0 is never compared. Of
        // two equally near units, the earlier one in the list stays.
        if (m_Target.ins && distance >= nearest) continue;
        m_Target = actor;
        nearest = distance;
    }
}

void ScatterAttackNode::Strafe() {
    const ScatterAttackNodeTemplate& t = *mTemplateData;
    const int shot = m_CurScatterNum;
    // Sweeps from one side to the other: five shots take the steps -2, -1, 0, 1 and 2, four take
    // -2 to 1. Beginning in the middle, the order is 0, -1, 1, -2 and 2 instead.
    int step = shot - m_ScatterNum / 2;
    if (t.mBBegainByMid) step = shot % 2 == 0 ? (shot + 1) / 2 : -(shot + 1) / 2;
    GoNext(EndOf(DirectionToEnd(), int64_t{t.mStrafeOffsetAngle} * step));
    // The last shot finishes the node even if there is time left.
    if (++m_CurScatterNum == m_ScatterNum) SetFinished();
}

void ScatterAttackNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param,
                                       FlowNodeEventOutParam& result) {
    if (type != FlowNodeEventType::FLOWNODEEVENT_CHANGE_SKILL_DURATION) return;
    m_DurationAddition += param.param1;
    // Extensions add up. The larger value is kept, so a result already filled in with a longer
    // extension is not lowered.
    result.param1 = std::max(result.param1, m_DurationAddition);
}

// --- helpers ---

bool ScatterAttackNode::ReadStart() {
    if (ReadPosition(*this, mTemplateData->m_StartInputName, m_InputStartPos)) return true;
    LogUtils::LogError("未找到起点输入变量：{0}", mTemplateData->m_StartInputName);
    return false;
}

bool ScatterAttackNode::ReadEnd() {
    if (ReadPosition(*this, mTemplateData->m_EndInputName, m_InputEndPos)) return true;
    LogUtils::LogError("未找到终点输入变量：{0}", mTemplateData->m_EndInputName);
    return false;
}

LogicVector3 ScatterAttackNode::DirectionToEnd() const {
    // Only the direction of the end input counts. Its distance is dropped, and EndOf sets the
    // length anew.
    LogicVector3 shotDir = m_InputEndPos - m_InputStartPos;
    shotDir.NormalizeD4();
    return shotDir;
}

LogicVector3 ScatterAttackNode::EndOf(const LogicVector3& dir, int64_t angle) const {
    const LogicVector3 shotDir = Turned(dir, angle);
    // Without mBAddDis the end is just one direction vector away, so it tells where to shoot but
    // not how far.
    return m_InputStartPos +
           (mTemplateData->mBAddDis ? Along(shotDir, mTemplateData->mFlyMaxDis) : shotDir);
}

void ScatterAttackNode::GoNext(const LogicVector3& end) {
    m_VarContainer.SetVar(mTemplateData->m_EndOutputName, VarPosition::Create(end));
    Fire(mTemplateData->mOutput);
}

void ScatterAttackNode::FirePath(const std::string& startName, const std::string& endName,
                                 const LogicVector3& start, const LogicVector3& end) {
    // Checked before the link, so empty names are logged even when nothing is connected to the
    // output.
    if (startName.empty() || endName.empty())
        return LogUtils::LogError("散射节点 输出起点变量 或者 输出终点变量名为空 ");
    if (!mTemplateData->mOutput.IsLinked()) return;
    m_VarContainer.SetVar(startName, VarPosition::Create(start));
    m_VarContainer.SetVar(endName, VarPosition::Create(end));
    Fire(mTemplateData->mOutput);
}

void ScatterAttackNode::OnEnd() {
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

// A sweep can go on from the two input positions and m_CurScatterNum alone, since Strafe derives
// each angle from the shot's number.
void ScatterAttackNode::State(StateVisitor& visit) const {
    visit("m_Timer", m_Timer);
    visit("m_LastSerachTimer", m_LastSerachTimer);
    visit("m_DurationAddition", m_DurationAddition);
    visit("m_PollingIdx", m_PollingIdx);
    visit("m_ScatterNum", m_ScatterNum);
    visit("m_CurScatterNum", m_CurScatterNum);
    visit("m_Target", m_Target);
    visit("m_InputStartPos", m_InputStartPos);
    visit("m_InputEndPos", m_InputEndPos);
}
