/*
 * Fires outputs depending on chance or on a result the cast already holds. Each node does all its
 * work in OnStart(): it marks itself finished first, then picks an output, so a path that fires
 * nothing still leaves it finished. Two of the nodes share RollSkillChance() and differ only in
 * where the round comes from.
 */
#include "battle/skills/nodes/ChanceNodes.h"

#include <climits>

#include "base/RandomMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/CombatConstants.h"

bool RollSkillChance(const RuntimeFlowBase& flow, int round, SkillDescType kind,
                     ResSkillAttrType attribute) {
    constexpr int kAll = 10000;
    const SkillRuntime* cast = flow.GetSkillRuntime();
    const MobaSkill* skill = cast ? cast->GetRunMobaSkill() : nullptr;
    // Rounds above 214747 fail without a draw, because the upper bound below would overflow an
    // int.
    if (!skill || round > (INT_MAX - kAll) / kAll) return false;
    RandomMgr& random = *cast->GetOwner()->GetBattle()->GetRandomMger();
    // Each round draws from its own band of 10000. With attributes adding up to 25000, rounds 0
    // and 1 succeed, round 2 draws from 20000 up and succeeds about half the time, and round 3
    // starts at 30000 and fails.
    const int drawn = random.RandomInt(round * kAll, round * kAll + kAll);
    return drawn <
           skill->GetMobaSkillAttrByType(attribute) + CasterSkillAttr(flow, kind, attribute);
}

void ProbRandomNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const SkillRuntime* cast = mRunFlow->GetSkillRuntime();
    if (!cast) return;
    RandomMgr& random = *cast->GetOwner()->GetBattle()->GetRandomMger();
    const ProbRandomNodeTemplate& t = *mTemplateData;
    // The division drops the remainder: 2599 becomes 25, so draws above 25 miss. A miss skips the
    // second draw.
    if (random.RandomInt(0, 100) > t.mRandom / 100) return Fire(t.mNoHitOutput);
    const SocketOutput* outputs[] = {&t.mOutput0, &t.mOutput1, &t.mOutput2,
                                     &t.mOutput3, &t.mOutput4, &t.mOutput5};
    const auto drawn = static_cast<size_t>(random.RandomInt(0, t.mRandomMax));
    // An index past the sixth output fires nothing, as can happen when mRandomMax is above 5.
    if (drawn < std::size(outputs)) Fire(*outputs[drawn]);
}

void SingleAttrProbTriggerNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    if (RollSkillChance(*mRunFlow, 0, mTemplateData->mResSkillDescType,
                        mTemplateData->mResSkillAttrType))
        Fire(mTemplateData->mSuccessOutput);
}

void AttrProbTriggerEventNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const auto* index = GetNodeVar<VarInt>(VarName::loopIterIndex);
    if (!index) return LogUtils::LogError("AttrProbTriggerEventNode Error curIndex is null .");
    if (RollSkillChance(*mRunFlow, index->value, mTemplateData->mResSkillDescType,
                        mTemplateData->mResSkillAttrType))
        Fire(mTemplateData->mSuccessOutput);
}

void NormalAtkCritRandomNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const std::string& name = mTemplateData->mVarName;
    const VarBase* var = GetNodeVar(name);
    if (!var) return LogUtils::LogError("NormalAtkCritRandomNodemVarNameisnull:{0}", name);
    // Only checks that the actor exists; the branch below depends on the cast alone and draws
    // nothing.
    if (!FindActor(name))
        return LogUtils::LogError("NormalAtkCritRandomNodetargetObjectiserror:{0}", name);
    const SkillRuntime* cast = mRunFlow->GetSkillRuntime();
    if (!cast) return LogUtils::LogError("NormalAtkCritRandomNode skillRuntime is null");
    Fire(cast->GetNormalAtkCri() == PRDFlag::TRUE ? mTemplateData->mOutput
                                                  : mTemplateData->mOutput1);
}
