/*
 * Searches for units with a skill phase's area and hands them to the flow, as lists and one by
 * one. RangeSearchNode fixes centre, direction and range in OnStart and searches there once; if it
 * is repeated, OnFrameTick searches again at intervals until m_IntervalExecutionCount runs out.
 * Each search may split off the units near the centre into an inner ring with outputs of its own,
 * and lists fire before single units. OutRingRangeSearchNode searches just once and keeps only the
 * units beyond a radius. Since a fired output can end the node, IsEnded is checked between
 * outputs.
 */
#include "battle/skills/nodes/RangeSearchNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

namespace {

/// Returns the centre of a search from a variable, or from the attacker when `name` is empty. Empty
/// when there is no such variable.
std::optional<LogicVector3> ReadSearchCenter(const BaseNode& node, const std::string& name) {
    // Only a name that is given but unknown is an error. A missing attacker, a unit that is gone
    // or a variable of another type falls through to the map's origin.
    const VarBase* var = node.GetNodeVar(name.empty() ? VarName::attacker : std::string_view(name));
    if (!var && !name.empty()) return std::nullopt;
    if (var && var->mVarType == VarDefine::VarVarPosition)
        return static_cast<const VarPosition*>(var)->value;
    if (var && var->mVarType == VarDefine::VarBattleActor &&
        static_cast<const VarBattleActor*>(var)->value.ins)
        return static_cast<const VarBattleActor*>(var)->value.ins->GetPosition();
    return LogicVector3();
}

}  // namespace

void RangeSearchNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("RangeSearchNode skillRuntime is null!");
    }
    m_Dir = m_SkillRuntime->GetOwner()->GetFaceDir();
    if (const auto* dir = GetNamedVar<VarPosition>(mTemplateData->m_InDirParam)) m_Dir = dir->value;
    const auto position = ReadSearchCenter(*this, mTemplateData->mCenterPosName);
    m_CenterPos = position.value_or(LogicVector3());
    if (!position) {
        SetFinished();
        return LogUtils::LogError("RangeSearchNode.OnStart().varnameiserror!!!,{0}",
                                  mTemplateData->mCenterPosName);
    }
    ReadTarget();
    m_TimeCounter = m_PreHitTime = 0;
    // This number has two meanings: for a repeated node it is how many searches are left,
    // otherwise it limits how many units fire singly.
    m_IntervalExecutionCount = mTemplateData->mBaseCnt;
    if (mTemplateData->mBDynamicTrajectory) {
        // The attribute counts in 1/10000 and the division drops the rest: with mBaseCnt 1, a
        // value of 20000 gives 3, but 15000 gives 2.
        m_IntervalExecutionCount += CasterSkillAttr(*mRunFlow, mTemplateData->mSkillLabelType,
                                                    mTemplateData->mSkillAttrType) /
                                    10000;
        if (m_IntervalExecutionCount == 0) return SetFinished();
    }
    // Read once, so changes to the caster's attributes do not alter later searches of this node.
    rangeCoefficient = RangeCoefficient();
    m_UniqueList.Clear();
    const auto* center = GetNamedVar<VarBattleActor>(mTemplateData->mCenterPosName);
    // Putting the unit at the centre on the list of exceptions keeps it out of every search of
    // this node.
    if (!mTemplateData->mBContainInputTarget && center && center->value.ins)
        m_UniqueList.Add(center->value.ins);

    Search(true);
    // Must follow the search, which still needs the full number as its limit. A repeated node with
    // 3 searches does one here and two in OnFrameTick; one that isn't repeated finishes now.
    m_IntervalExecutionCount = IsRepeated() ? m_IntervalExecutionCount - 1 : 0;
    if (m_IntervalExecutionCount < 1) SetFinished();
}

void RangeSearchNode::ReadTarget() {
    m_Target = {};
    m_OffsetRadius = 0;
    // For other kinds of input m_Target stays empty until Retarget sets it.
    if (m_SkillRuntime->GetSkillInputTargetType() != SkillCastInputMode::EN_SKILLINPUT_ACTOR)
        return;
    const std::string& name = mTemplateData->mTargetName;
    m_Target = FindActor(name.empty() ? VarName::target : std::string_view(name));
    if (!m_Target.ins) return;
    if (mTemplateData->mTargetRadius && m_Target.ins != m_SkillRuntime->GetOwner())
        m_OffsetRadius = m_Target.ins->GetRadius();
}

int RangeSearchNode::RangeCoefficient() const {
    const ResSkillAttrType type = mTemplateData->mRangeSkillAttrType;
    const int coefficient = CasterSkillAttr(*mRunFlow, mTemplateData->mRangeSkillLabelType, type);
    // For these two explosion radii, the owner's general bonus to explosion range is added to the
    // skill's own value.
    const bool isExplosion =
        type == ResSkillAttrType::EN_SKILLATTR_SKILL_SCATTER_BULLET_EXPLOSION_RADIUS ||
        type == ResSkillAttrType::EN_SKILLATTR_SKILL_BULLET_EXPLOSION_RADIUS;
    return isExplosion ? coefficient + m_SkillRuntime->GetOwner()->GetActorAttrMgr()->GetAttr(
                                           ResAttrType::EN_ATTR_EXPLOSION_RANGE_ADD)
                       : coefficient;
}

void RangeSearchNode::OnFrameTick(int tick) {
    // The time is compared before the tick is added: with an interval of 200 and ticks of 100, the
    // first repeat comes on the third tick. Time beyond the interval is not carried over, so an
    // interval of 250 gives a search every 300 ms, and there is at most one per tick.
    if (m_TimeCounter - m_PreHitTime >= mTemplateData->mOutputOneInterval) {
        m_PreHitTime = m_TimeCounter;
        Search(false);
        if (--m_IntervalExecutionCount < 1) SetFinished();
    }
    m_TimeCounter += tick;
}

void RangeSearchNode::Search(bool withLists) {
    m_InnerRingTargetList.Clear();
    m_SkillRuntime->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhaseId,
                                                  .target = m_Target.Get(),
                                                  .center = m_CenterPos,
                                                  .dir = m_Dir,
                                                  .offset_Radius = m_OffsetRadius,
                                                  .exceptActors = &m_UniqueList.GetExisting(),
                                                  .rangeCoefficient = rangeCoefficient});
    // Has to come before any output, so that a unit is reported either as inside or as outside.
    if (mTemplateData->mBIncludeInnerRing) SeparateInnerRing();
    if (withLists) FireLists();
    if (!IsEnded() &&
        (mTemplateData->mOutputOne.IsLinked() || mTemplateData->mInnerRingOutputOne.IsLinked()))
        FireSingleTargets();
    // The lists hold plain pointers, so they are emptied instead of being kept until the next
    // tick, when a unit may be gone.
    m_TargetList.Clear();
    m_InnerRingTargetList.Clear();
}

void RangeSearchNode::SeparateInnerRing() {
    // Runs backwards because RemoveAt shifts the later entries. The inner list therefore ends up
    // in reverse order: from A, B, C with A and C inside, it becomes C, A. A unit exactly on the
    // radius is inside.
    for (int i = m_TargetList.Count() - 1; i >= 0; --i) {
        BattleActor* actor = m_TargetList[i];
        if (BattleUtils::GetPositionDistance(actor->GetPosition(), m_CenterPos) >
            mTemplateData->mInnerRingRadius)
            continue;
        m_InnerRingTargetList.Add(actor);
        m_TargetList.RemoveAt(i);
    }
}

void RangeSearchNode::FireLists() {
    const auto fire = [this](const TList<BattleActor*>& list, const std::string& name,
                             const SocketOutput& output) {
        // An empty list does not fire. The variable is set before the output, so the nodes behind
        // it can read it.
        if (IsEnded() || list.Count() == 0 || !output.IsLinked()) return;
        if (!name.empty()) m_VarContainer.SetVar(name, VarBattleActorList::Create(list));
        Fire(output);
    };
    fire(m_TargetList, mTemplateData->mOutListName, mTemplateData->mOutput);
    fire(m_InnerRingTargetList, mTemplateData->mInnerRingOutListName,
         mTemplateData->mInnerRingOutput);
}

void RangeSearchNode::FireSingleTargets() {
    const bool hasRing = mTemplateData->mBIncludeInnerRing;
    TList<BattleActor*>& inner = m_InnerRingTargetList;
    // A repeated node needs one unit per search, so only an empty list is short; otherwise a list
    // is also short when it holds fewer units than the limit.
    const auto isShort = [this](const TList<BattleActor*>& list) {
        return list.Count() == 0 || (!IsRepeated() && list.Count() < m_IntervalExecutionCount);
    };
    // With an inner ring the input target fills up that ring, not the units outside. This happens
    // before the counts are taken, so the added unit is included in them.
    TList<BattleActor*>& filled = hasRing ? inner : m_TargetList;
    if (mTemplateData->mBfallbackTarget && isShort(filled) && m_Target.IsVaild())
        filled.Add(m_Target.ins);

    int count = m_TargetList.Count(), innerCount = inner.Count();
    if (IsRepeated()) {
        count = std::min(count, 1);
        innerCount = std::min(innerCount, 1);
    } else if (mTemplateData->mBDynamicTrajectory && m_IntervalExecutionCount < count) {
        // With 5 units outside, 1 inside and a limit of 2, both counts become 2. The inner count
        // can thus exceed its list, which is why the second loop checks inner.Count() as well.
        count = innerCount = m_IntervalExecutionCount;
    }
    // The numbers come from the battle's shared generator, so adding, dropping or swapping these
    // draws can change later random results in the battle.
    RandomMgr& random = *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger();
    ChooseRandom(m_TargetList, count, random, m_RandList);
    if (hasRing) ChooseRandom(inner, innerCount, random, m_RandList);

    const std::string& oneName = mTemplateData->mOutOneName;
    const SocketOutput& combinedOutput = mTemplateData->mInnerAndOutOutputOne;
    // The combined output has no loop of its own: it fires for units outside only if mOutputOne is
    // linked, and for units inside only if mInnerRingOutputOne is. It uses mOutOneName in both
    // cases.
    for (int i = 0; i < count && mTemplateData->mOutputOne.IsLinked() && !IsEnded(); ++i) {
        BattleActor* actor = m_TargetList[i];
        Retarget(actor);
        FireNamed(actor, oneName, mTemplateData->mOutputOne);
        FireNamed(actor, oneName, combinedOutput);
    }
    if (!hasRing || !mTemplateData->mInnerRingOutputOne.IsLinked()) return;
    for (int i = 0; i < innerCount && i < inner.Count() && !IsEnded(); ++i) {
        BattleActor* actor = inner[i];
        Retarget(actor);
        FireNamed(actor, mTemplateData->mInnerRingOutOneName, mTemplateData->mInnerRingOutputOne);
        FireNamed(actor, oneName, combinedOutput);
    }
}

/// Makes the unit the target if the old one is gone. With mActorUnique, later searches skip it.
void RangeSearchNode::Retarget(BattleActor* actor) {
    // The new target is passed to later searches and serves as their fallback.
    if (!m_Target.IsALive()) m_Target = actor;
    // Units that were only reported in a list are not added, so they can be found again.
    if (mTemplateData->mActorUnique) m_UniqueList.Add(actor);
}

// The target lists are left out because they are empty between searches.
void RangeSearchNode::State(StateVisitor& visit) const {
    visit("m_UniqueList", m_UniqueList);
    visit("m_Target", m_Target);
    visit("m_CenterPos", m_CenterPos);
    visit("m_Dir", m_Dir);
    visit("m_OffsetRadius", m_OffsetRadius);
    visit("rangeCoefficient", rangeCoefficient);
    visit("m_IntervalExecutionCount", m_IntervalExecutionCount);
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_PreHitTime", m_PreHitTime);
}

void OutRingRangeSearchNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    // Everything happens in this call, so the node is finished whichever way it returns.
    SetFinished();
    SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) return LogUtils::LogError("OutRingRangeSearchNode skillRuntime is null!");
    const auto center = ReadSearchCenter(*this, mTemplateData->mCenterPosName);
    if (!center)
        return LogUtils::LogError("OutRingRangeSearchNode.OnStart().varnameiserror!!!,{0}",
                                  mTemplateData->mCenterPosName);
    skill->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhaseId,
                                         .center = *center,
                                         .dir = skill->GetOwner()->GetFaceDir(),
                                         .actorUnique = true});
    // 64 bits are needed for the square: a radius of 50000 gives 2.5 billion, more than an int
    // holds. Units exactly on the radius are dropped.
    const int64_t radius = mTemplateData->mInRingRadius;
    for (int i = m_TargetList.Count() - 1; i >= 0; --i)
        if (BattleUtils::GetPositionDistanceSq(m_TargetList[i]->GetPosition(), *center) <=
            radius * radius)
            m_TargetList.RemoveAt(i);

    // Unlike the lists of RangeSearchNode, this output fires even when no unit is left.
    if (mTemplateData->mOutput.IsLinked()) {
        if (!mTemplateData->mOutListName.empty())
            m_VarContainer.SetVar(mTemplateData->mOutListName,
                                  VarBattleActorList::Create(m_TargetList));
        Fire(mTemplateData->mOutput);
    }
    // Without a variable name, no unit is reported singly, even if mOutputOne is linked.
    if (mTemplateData->mOutOneName.empty()) return;
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(mTemplateData->mOutOneName, VarBattleActor::Create(m_TargetList[i]));
        Fire(mTemplateData->mOutputOne);
    }
}
