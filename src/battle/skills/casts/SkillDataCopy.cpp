/*
 * Takes a snapshot of a skill so that a cast can work without asking the skill again. Init()
 * copies plain values and resolves the phase ids to rows, while the level, times, costs and
 * element are read through the row pointer when asked for. SkillRuntime copies the whole struct
 * when a cast starts. Rows are only pointed to, so they must outlive each copy.
 */
#include "battle/skills/casts/SkillDataCopy.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

void SkillDataCopy::Init(const MobaSkill& skill) {
    const MobaSkillData& data = skill.GetSkillData();
    iSkillID = data.GetSkillID();
    iSkillGroupID = data.GetSkillGroupID();
    iSkillIndex = skill.GetSkillIndex();
    bNormalSkillType = skill.IsNormalSkillType();
    bNormalSkill = skill.IsNormalSkill();
    m_bAutoSkill = skill.IsAutoSkill();
    resSkillDesc = data.GetResSkillDesc();
    skillBarType = data.GetSkillBarType();
    skillAttackType = data.GetSkillAttackType();
    skillDmgType = data.GetSkillDamageType();
    skillPointType = data.GetSkillPointType();
    skillPointAreaType = data.GetSkillPointAreaType();
    skillAtkActorType = data.GetSkillAtkActorType();
    attackDistance = data.GetAttackDistance();
    isDynamicSkillRollType = skill.IsDynamicSkillRollType();
    isNeedQianyao = skill.IsNeedQianyao();
    isNeedChat = data.HaSkillChat();
    skillChatTime = data.GetSkillChatTime();

    // The padding below relies on an empty list, because a phase's position in it must equal its
    // index in the skill's row.
    resSkillPhaseDescs.clear();
    for (int i = 0; i < data.GetSkillPhaseID_Length(); ++i) {
        const int id = data.GetSkillPhaseID(i);
        if (id <= 0) continue;
        const auto* phase = BattleRowOf<ResSkillPhaseDescExport>(id);
        if (!phase) LogUtils::LogError("SkillDataCopyResSkillPhaseDescphaseisnull,id:{0}", id);
        // For the ids 5, 0, 7 the list holds one entry when i is 2; it grows to two, and phase 7
        // lands at index 2. It never shrinks here, since at most i entries have been stored
        // before.
        resSkillPhaseDescs.resize(static_cast<size_t>(i));  // missing phases before it stay null
        resSkillPhaseDescs.push_back(phase);
    }
}

void SkillDataCopy::Clear() {
    resSkillDesc = nullptr;
    resSkillPhaseDescs.clear();
}

int SkillDataCopy::GetAttackDistance(const BattleActor* actor) const {
    return attackDistance + (actor ? actor->GetRadius() : 0);
}

int SkillDataCopy::GetSkillLv() const {
    return resSkillDesc ? resSkillDesc->iLevel() : 0;
}

int SkillDataCopy::GetSkillBeforeRollTime() const {
    return resSkillDesc ? resSkillDesc->iSkillBeforeRollTime() : 0;
}

int SkillDataCopy::GetSkillAtkTime() const {
    return resSkillDesc ? resSkillDesc->iSkillAtkTime() : 0;
}

int SkillDataCopy::GetSkillPointParam(int index) const {
    return resSkillDesc ? resSkillDesc->GetSkillPointAreaParam(index) : 0;
}

int SkillDataCopy::GetCostMp() const {
    if (!resSkillDesc) return 0;
    // The first matching cost wins; later ones are not added to it. An MP cost whose first
    // parameter is not 1 is passed over.
    for (int i = 0; i < resSkillDesc->GetSkillCosts_Length(); ++i) {
        const ResSkillCostExport& cost = *resSkillDesc->GetSkillCosts(i);
        if (cost.chType() == SkillCostType::SKILLCOSTYPE_MP && cost.iParam1() == 1)
            return cost.iParam2();
    }
    return 0;
}

SkillDescType SkillDataCopy::GetSkillDescType() const {
    return static_cast<SkillDescType>(resSkillDesc ? resSkillDesc->chSkillDescType() : 0);
}

SkillElementType SkillDataCopy::GetSkillElementType() const {
    // Without a row the result is the MAX value, not 0, so a caller can't take it for the element
    // numbered 0.
    return resSkillDesc ? static_cast<SkillElementType>(resSkillDesc->chSkillElementType())
                        : SkillElementType::EN_SKILLELE_MAX;
}

const ResSkillPhaseDescExport* SkillDataCopy::GetSkillPhaseDescByIndex(int index) const {
    // The list can be shorter than the number of phases in the row, because empty ids at its end
    // add no entries.
    const bool isInside = index >= 0 && index < static_cast<int>(resSkillPhaseDescs.size());
    return isInside ? resSkillPhaseDescs[index] : nullptr;
}

const ResSkillPhaseDescExport* SkillDataCopy::GetSkillPhaseDescById(int id) const {
    // Entries can be null, either as padding or because the row was not found. If two phases share
    // an id, the one with the lower index is returned.
    for (const auto* phase : resSkillPhaseDescs)
        if (phase && phase->iResID() == id) return phase;
    return nullptr;
}

void SkillDataCopy::State(StateVisitor& visit) const {
    visit("iSkillID", iSkillID);
    visit("iSkillIndex", iSkillIndex);
    visit("bNormalSkillType", bNormalSkillType);
    visit("bNormalSkill", bNormalSkill);
    visit("m_bAutoSkill", m_bAutoSkill);
}
