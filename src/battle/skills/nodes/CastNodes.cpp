/*
 * Holds two nodes that act on the timing of the running cast. One repeats its output after a delay
 * if a roll succeeds, and stays active only for that wait. The other closes the fore-swing and can
 * then ask the flow to finish, all within OnStart.
 */
#include "battle/skills/nodes/CastNodes.h"

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/perks/BattleEffect.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"

void ProbabilityExtCastSkillNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCount = 0;
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) {
        SetFinished();
        return LogUtils::LogError("ProbabilityExtCastSkillNode skillRuntime is null!");
    }
    Fire(mTemplateData->mOutput);
    // The roll follows the first output, so it sees what that output changed. On success the node
    // keeps running, and OnFrameTick fires the second time.
    if (!IsEnded() && !RollExtraCast(*skill->GetOwner())) SetFinished();
}

bool ProbabilityExtCastSkillNode::RollExtraCast(BattleActor& caster) const {
    if (!mTemplateData->mBCastByBuff)
        return BattleEffect::GetEffectAttr(
                   {.battleEffectType = BattleEffectType::BATLE_EFFECT_EXT_CASTSKILL,
                    .attacker = &caster})
            .extCastSkill;
    // Without the buff, no random number is drawn.
    if (!caster.GetBuffMgr()->GetBuffByGroupID(mTemplateData->mBuffGroupID, &caster)) return false;
    return caster.GetBattle()->GetRandomMger()->RandomInt(0, 10000) <= mTemplateData->mProbability;
}

void ProbabilityExtCastSkillNode::OnFrameTick(int tick) {
    mTimeCount += tick;
    // The delay must be exceeded, not just reached: with a delay of 100 and ticks of 50, the
    // output fires at 150.
    if (mTimeCount <= mTemplateData->mExtCasteDelayTime) return;
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void ProbabilityExtCastSkillNode::State(StateVisitor& visit) const {
    visit("mTimeCount", mTimeCount);
}

void DynamicQianyaoNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) return LogUtils::LogError("DynamicQianyaoNode skillRuntime 为空!");
    // Other skills skip the output, but can still send the finish event below.
    if (skill->GeteSkillDataCopy()->IsDynamicSkillRollType()) {
        skill->OnFinishQianyao();
        if (!IsEnded()) Fire(mTemplateData->mOutput);
    }
    // Sent last, so that the output runs before the flow is told to finish.
    if (!IsEnded() && mTemplateData->mbSkillEndNotify)
        mRunFlow->SendFlowEvent(FlowEventType::FLOWEVENT_FINISHFLOW);
}
