/*
 * Lays out flight paths from an attacker or a named start and hands each to the linked nodes
 * through a variable. The serial node makes its first path on start and the others as its interval
 * elapses, looking up both ends anew each time. The fan node makes all its paths in one call and
 * is finished from the outset. Both write the variable before they fire and reuse its name, so the
 * linked nodes have to read a path when they are fired.
 */
#include "battle/skills/nodes/FlyPathNodes.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"

namespace {

/// Returns the target's position. Logs an error when there is none.
std::optional<LogicVector3> FindTarget(const BaseNode& node, const std::string& name) {
    // The message tells a variable that exists but yields no position from one that is not found.
    const auto position = FindPosition(node, name);
    if (!position)
        LogUtils::LogError(node.GetNodeVar(name) ? "{0} 目标变量无效!" : "{0} 目标变量找不到!",
                           node.GetTemplateNode()->mNodeName);
    return position;
}

}  // namespace

// --- AllocSerialFlyNode ---

void AllocSerialFlyNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mNumCounter = mTimeCounter = 0;
    // The division comes before the addition and drops fractions: with mCount 1, an attribute of
    // 25000 gives 1 + 2 = 3 paths.
    m_MaxCount = mTemplateData->mCount + CasterSkillAttr(*mRunFlow, mTemplateData->mSkillLabelType,
                                                         mTemplateData->mSkillAttrType) /
                                             10000;
    if (!ReadDistance()) return SetFinished();
    GoNext();
}

bool AllocSerialFlyNode::ReadDistance() {
    const SkillRuntime* runtime = mRunFlow->GetSkillRuntime();
    if (!runtime) {
        LogUtils::LogError("AllocSerialFlyNode skillRuntime 为空!");
        return false;
    }
    // The skill's own range is the default; the phase's area parameter replaces it only with
    // mBUsePhaseLen. A missing phase returns false, and OnStart then finishes the node without
    // firing mOutput.
    const SkillDataCopy& skill = *runtime->GeteSkillDataCopy();
    mFlyDistance = skill.attackDistance;
    if (!mTemplateData->mBUsePhaseLen) return true;
    const auto* phase = skill.GetSkillPhaseDescByIndex(mTemplateData->mPhaseID);
    if (!phase) {
        LogUtils::LogError("AllocSerialFlyNodeskillDamgePhasephaseisnull,index:{0},skillid:{1}",
                           mTemplateData->mPhaseID, skill.GetSkillID());
        return false;
    }
    mFlyDistance = phase->GetAreaParam(1);
    return true;
}

void AllocSerialFlyNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (mTimeCounter < mTemplateData->mInterTime) return;
    // The remainder counts towards the next path: with an interval of 500 and ticks of 300, the
    // second tick reaches 600 and leaves 100.
    mTimeCounter -= mTemplateData->mInterTime;
    GoNext();
}

void AllocSerialFlyNode::GoNext() {
    ++mNumCounter;
    // The node is marked finished before its last path is fired. With a maximum of 3, the third
    // call does both; with 0, the first call finishes the node and creates nothing. Without a
    // linked output the calls are still counted, so the node ends at the same time.
    if (mNumCounter >= m_MaxCount) SetFinished();
    if (mNumCounter > m_MaxCount || !mTemplateData->mOutput.IsLinked()) return;
    const auto start = FindStart();
    const auto end = start ? FindEnd(*start) : std::nullopt;
    // A start or target that can't be found also cancels the paths still to come.
    if (!end) return SetFinished();
    FlyInfo path{*start, *end};
    if (path.end.z == path.start.z) {  // no distance, or straight to the side
        // The runtime needs no check here, since OnStart does not get this far without one.
        RandomMgr& random = *mRunFlow->GetSkillRuntime()->GetOwner()->GetBattle()->GetRandomMger();
        LogicVector3 ahead = LogicVector3::forward;
        ahead.Rotate(random.RandomInt(-60, 60) * 10);
        ahead.NormalizeD4();
        // The replacement end gives only a random direction roughly ahead; mFlyDistance is not
        // applied to it.
        path.end = path.start + ahead;
    }
    path.start.y = path.end.y = 0;

    const std::string& name = mTemplateData->mFlyInfoName;
    m_VarContainer.SetVar(name.empty() ? VarName::flyInfo : std::string_view(name),
                          VarFlyInfo::Create(path));
    if (!mTemplateData->mStartPosName.empty())
        m_VarContainer.SetVar(mTemplateData->mStartPosName, VarPosition::Create(path.start));
    if (!mTemplateData->mEndPosName.empty())
        m_VarContainer.SetVar(mTemplateData->mEndPosName, VarPosition::Create(path.end));
    Fire(mTemplateData->mOutput);
}

std::optional<LogicVector3> AllocSerialFlyNode::FindStart() const {
    const std::string& name = mTemplateData->mStartPos;
    if (!name.empty()) {
        const auto start = FindPosition(*this, name);
        if (!start) LogUtils::LogError("AllocSerialFlyNode 目标变量无效!");
        return start;
    }
    const BattleActor* attacker = FindActor(VarName::attacker);
    if (!attacker) return std::nullopt;
    return attacker->GetPosition();
}

std::optional<LogicVector3> AllocSerialFlyNode::FindEnd(const LogicVector3& start) const {
    const bool isExact = mTemplateData->mTarget.empty();
    const auto target =
        FindTarget(*this, isExact ? mTemplateData->mTargetPos : mTemplateData->mTarget);
    // mTarget wins when both names are set. A position from mTargetPos is returned as it is,
    // without regard to mFlyDistance.
    if (!target || isExact) return target;
    LogicVector3 dir = Direction(start, *target);
    // A target almost on top of the start gives no usable direction, so the path follows the
    // attacker's facing. The attacker exists in this case, because with an empty mStartPos
    // FindStart has just taken the start from it.
    if (dir.magnitudeSq() <= 999 && mTemplateData->mStartPos.empty())
        dir = Direction({}, FindActor(VarName::attacker)->GetFaceDir());
    return start + Along(dir, mFlyDistance);
}

void AllocSerialFlyNode::State(StateVisitor& visit) const {
    visit("mFlyDistance", mFlyDistance);
    visit("mNumCounter", mNumCounter);
    visit("mTimeCounter", mTimeCounter);
    visit("m_MaxCount", m_MaxCount);
}

// --- AllocFanParallelFlyNode ---

void AllocFanParallelFlyNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Done first, so that each early return below leaves the node finished.
    SetFinished();
    const AllocFanParallelFlyNodeTemplate& t = *mTemplateData;
    if (t.mFlyInfoName.empty()) return LogUtils::LogError("AllocFanParallelFlyNode 输出变量为空!");
    if (!t.mOutput.IsLinked()) return;
    const SkillRuntime* runtime = mRunFlow->GetSkillRuntime();
    if (!runtime) return LogUtils::LogError("AllocFanParallelFlyNode skillRuntime 为空!");
    const SkillDataCopy& skill = *runtime->GeteSkillDataCopy();
    if (skill.skillPointAreaType != SkillPointAreaType::SKILLPOINTAREA_CIRCULAR)
        return LogUtils::LogError("AllocFanParallelFlyNode 不是扇形!");
    const auto target = FindTarget(*this, t.mTarget);
    if (!target) return;
    const BattleActor* attacker = FindActor(VarName::attacker);
    if (!attacker) return;

    const LogicVector3 start = attacker->GetPosition();
    const int distance = skill.attackDistance;
    const auto turn = [](int angle) {
        QuaternionD4 rotation;
        rotation.FromAngleAxis(angle, LogicVector3::up);
        return rotation;
    };
    // At least two paths, because the step between them divides by count - 1.
    const int count = std::max(t.mNum, 2);
    const int fan = skill.GetSkillPointParam(0) * 1000;  // converts tenths of a degree
    // The target counts only for its direction on the ground; the length is the skill's range. The
    // first path is turned back by half the fan, so that the fan is centred on the target: 900
    // tenths of a degree with three paths gives -45, 0 and +45 degrees.
    const QuaternionD4 first =
        QuaternionD4::DefaultDir.getRotationTo(OnGround(*target - start)) * turn(-fan / 2);
    // Stops early if the nodes fired for one path have ended this one.
    for (int i = 0; i < count && !IsEnded(); ++i) {
        const LogicVector3 dir = turn(i * (fan / (count - 1))) * first * QuaternionD4::DefaultDir;
        FlyInfo path{start, start + Along(Direction({}, dir), distance)};
        path.start.y += t.mYOffset;
        path.end.y += t.mYOffset;
        m_VarContainer.SetVar(t.mFlyInfoName, VarFlyInfo::Create(path));
        Fire(t.mOutput);
    }
}
