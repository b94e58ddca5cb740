/*
 * Holds three nodes that change how the caster or another unit behaves during a cast. The skill
 * switch and the filter for units already hit finish within OnStart. The animation replacement
 * stays active instead, and is undone in OnEnd.
 */
#include "battle/skills/nodes/CasterNodes.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Skills.h"

void SwitchSkillToggleNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    SkillRuntime* cast = mRunFlow->GetSkillRuntime();
    if (!cast) return LogUtils::LogError("SwitchSkillToggleNode m_SkillRuntime is null");
    const ResSkillDescExport* row = cast->GeteSkillDataCopy()->GetResSkillDesc();
    if (!row || row->chAutoType() != SkillType::SKILLTYPE_SWITCH)
        return LogUtils::LogError("只支持开关技能");
    MobaSkill* skill = cast->GetRunMobaSkill();
    // The switch is made by casting the partner skill. With no partner nothing is cast, yet the
    // output still fires.
    if (MobaSkill* partner = skill ? skill->GetSkillSwitchData().switchSkill : nullptr)
        cast->GetOwner()->GetActorSkillMgr()->OnCastSkill(partner);
    Fire(mTemplateData->mOutput);
}

void ChangeAnimationNameNode::OnStart(const VarContainer& vars) {
    m_Actor = FindActor(mTemplateData->mActorName);
    Replace(true);
    mTemplateData->mOutput.GoNext(*mRunFlow, vars);
}

void ChangeAnimationNameNode::Replace(bool replaced) const {
    // Covers both a unit that was not found at the start and one that is gone by the end.
    if (m_Actor.IsVaild())
        BattleDisplayUtils::GetActorDispayEvent().ReplaceActorAnimationName(
            m_Actor.ins->GetBattleActorExport(), mTemplateData->mSrcName,
            mTemplateData->mTargetName, replaced);
}

void ChangeAnimationNameNode::OnEnd() {
    // Must come before the handle is cleared, or the original animation would not be restored.
    Replace(false);
    m_Actor = {};
    BaseNode::OnEnd();
}

void ActorUniqueNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    SkillRuntime* cast = mRunFlow->GetSkillRuntime();
    if (!cast) return LogUtils::LogError("ActorUniqueNode SkillRuntime 变量找不到");
    const std::string& name = mTemplateData->mActorName;
    if (!GetNodeVar(name)) return LogUtils::LogError("ActorUniqueNode 变量找不到");
    ActorUnique* hitActors = cast->GetActorUniqueMgr().GetPhaseUnique(mTemplateData->mPhase);
    // With no linked output it leaves before testing a unit, so none is marked as hit for nothing.
    if (!hitActors || !mTemplateData->mOutput.IsLinked()) return;

    const auto isNew = [hitActors](const InstHandle<BattleActor>& actor) {
        return actor.IsVaild() && hitActors->IsActorUnique(actor.ins, true);
    };
    if (const auto* actor = GetNodeVar<VarBattleActor>(name)) {
        if (isNew(actor->value)) Fire(mTemplateData->mOutput);
    } else if (auto* actors = GetNodeVar<VarBattleActorList>(name)) {
        // Filters the variable's own list, not a copy, so whoever reads the variable later sees
        // only the units let through. The index stays put after a removal, because the next unit
        // moves into the gap: if A is dropped from A, B, C, then B is tested at index 0.
        for (int i = 0; i < actors->value.Count();) {
            if (isNew(actors->value[i]))
                ++i;
            else
                actors->value.RemoveAt(i);
        }
        // Fires even if the list is now empty, unlike the case of a single unit, which fires only
        // if that unit is new.
        Fire(mTemplateData->mOutput);
    }
}
