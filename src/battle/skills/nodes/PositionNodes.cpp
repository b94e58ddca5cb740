/*
 * Computes positions for other nodes and passes them on through variables, all within OnStart(),
 * so the nodes are marked finished before they do any work. The random nodes share one OnStart(),
 * which draws a distance for each position and leaves the directions to Spread(). The seek node
 * takes a start and a direction from its variables and writes the point at a fixed distance.
 */
#include "battle/skills/nodes/PositionNodes.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "base/RandomMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"

using MOBA::QuaternionD4;

// --- random positions ---

void RandomPositions::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_PosList.Clear();
    SetFinished();
    const auto& t = static_cast<const RandomPositionsTemplate&>(*GetTemplateNode());
    LogicVector3 origin, facing;
    if (!FindOrigin(origin, facing)) return;
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) return;

    // All numbers are drawn before the output is checked, so the battle's generator advances
    // equally whether or not anything is linked.
    RandomMgr& random = *skill->GetOwner()->GetBattle()->GetRandomMger();
    const int count = std::max(t.mNumber, 1);
    const Fan fan = Spread(count, random);
    const QuaternionD4 ahead = QuaternionD4::DefaultDir.getRotationTo(facing);
    for (int i = 0; i < count; ++i) {
        QuaternionD4 turn;
        turn.FromAngleAxis(fan.first + i * fan.step, LogicVector3::up);
        // The turn about the vertical axis applies first, then the rotation to the facing.
        // Direction() drops any slope, so the distance is measured along the ground.
        const LogicVector3 dir = Direction({}, ahead * turn * QuaternionD4::DefaultDir);
        m_PosList.Add(origin + Along(dir, random.RandomInt(t.mMinRange, t.mRange)));
    }
    if (!t.mPosOutput.IsLinked()) return;
    // A node behind the output can end this one, which must stop the remaining positions.
    for (int i = 0; i < m_PosList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(t.mOutVarName, VarPosition::Create(m_PosList[i]));
        Fire(t.mPosOutput);
    }
}

bool RandomPositions::FindOrigin(LogicVector3& position, LogicVector3& facing) const {
    const auto& t = static_cast<const RandomPositionsTemplate&>(*GetTemplateNode());
    // A position has no facing of its own, so the fan is laid around the fixed forward direction.
    if (const auto* posVar = GetNodeVar<VarPosition>(t.mPosVarName)) {
        position = posVar->value;
        facing = LogicVector3::forward;
        return true;
    }
    const auto* actor = GetNodeVar<VarBattleActor>(t.mPosVarName);
    if (!actor) LogUtils::LogError("{0}.Start() 变量名错误!", t.mNodeName);
    if (!actor || !actor->value.IsVaild()) return false;
    position = actor->value.ins->GetPosition();
    facing = actor->value.ins->GetFaceDir();
    return true;
}

// Needs a count of at least 1, which OnStart() ensures. With an angle of 90, 3 positions and a
// drawn turn of 30, the fan starts at 30 - 45 = -15 degrees and steps by 30: -15, 15 and 45.
RandomPositions::Fan LogicRandomPosNode::Spread(int count, RandomMgr& random) const {
    const int angle = mTemplateData->mAngle;
    const int turn = random.RandomInt(0, angle);
    return {turn * 10000 - angle * 10000 / 2, angle * 10000 / count};
}

// Four positions lie at -180, -90, 0 and 90 degrees. Only their distances are random.
RandomPositions::Fan LogicRandomRadianPosNode::Spread(int count, RandomMgr&) const {
    return {-1800000, 3600000 / count};
}

// --- ActorFaceDirSeekPointNode ---

void ActorFaceDirSeekPointNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const ActorFaceDirSeekPointNodeTemplate& t = *mTemplateData;
    const VarBase* from = FindStart();
    if (!from) return LogUtils::LogError("ActorFaceDirSeekPointNode inPoint Param is null .");
    LogicVector3 start, dir;
    if (!FindDirection(*from, start, dir)) return;
    dir.NormalizeD4();

    // An output may have the same name as the start variable, so the start is copied before set()
    // can replace it. It is written last and wins if the names coincide.
    VarBase* const startCopy = t.m_OutLocalStartParamName.empty() ? nullptr : from->Clone();
    const auto set = [this](const std::string& name, const LogicVector3& value) {
        if (!name.empty()) m_VarContainer.SetVar(name, VarPosition::Create(value));
    };
    set(t.m_OutDirParamName, dir);
    set(t.m_OutPointParamName, start + Along(dir, t.m_SeekLength));
    if (startCopy) m_VarContainer.SetVar(t.m_OutLocalStartParamName, startCopy);
    Fire(t.mOutput);
}

const VarBase* ActorFaceDirSeekPointNode::FindStart() const {
    // With the index at 2, "point" becomes "point2". Outside a loop the plain name is used.
    const auto* round =
        mTemplateData->mbIndex ? GetNodeVar<VarInt>(VarName::loopIterIndex) : nullptr;
    return GetNodeVar(round ? mTemplateData->m_InParam + std::to_string(round->value)
                            : mTemplateData->m_InParam);
}

bool ActorFaceDirSeekPointNode::FindDirection(const VarBase& from, LogicVector3& start,
                                              LogicVector3& dir) const {
    const ActorFaceDirSeekPointNodeTemplate& t = *mTemplateData;
    const BattleActor* actor = nullptr;
    if (from.mVarType == VarDefine::VarBattleActor) {
        const auto& handle = static_cast<const VarBattleActor&>(from).value;
        if (!handle.IsVaild()) return false;
        actor = handle.ins;
        start = actor->GetPosition();
    }
    if (t.m_seekType == DirSeekType::PointToDirWithoutObs) {
        if (from.mVarType == VarDefine::VarVarPosition)
            start = static_cast<const VarPosition&>(from).value;
        else if (!actor)
            return false;
        const auto* inDir = GetNodeVar<VarPosition>(t.m_InDirParam);
        if (!inDir) {
            LogUtils::LogError("In Param Dir is null .");
            return false;
        }
        dir = inDir->value;
        return true;
    }
    // The remaining types need a unit, so a start that is a mere position fails here without a log
    // entry.
    if (!actor) return false;
    dir = actor->GetFaceDir();
    if (t.m_seekType != DirSeekType::TargetToDirWithoutObs) return true;
    const BattleActor* target = FindActor(
        t.m_InTargetParam.empty() ? VarName::target : std::string_view(t.m_InTargetParam));
    if (!target) return false;
    const LogicVector3 toTarget = target->GetPosition() - start;
    // A target at the very same place gives no direction, so the unit's facing stays in use.
    if (toTarget.magnitudeD4() != 0) dir = toTarget;
    return true;
}
