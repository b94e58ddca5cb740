#include "battle/core/export/MobaSkillExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

#define FORWARD(Type, Name, value)                                           \
    Type MobaSkillExport::Name() const {                                     \
        return m_MobaSkill ? static_cast<Type>(m_MobaSkill->value) : Type{}; \
    }
SKILL_READS(FORWARD)
FORWARD(SkillInputOpType, GetSkillInputOpType, GetSkillData().GetSkillInputOpType())
#undef FORWARD

int MobaSkillExport::GetSkillPointParam(int Index) const {
    return m_MobaSkill ? m_MobaSkill->GetSkillData().GetSkillPointParam(Index) : 0;
}

bool MobaSkillExport::IsConsumeConditions(SkillCostType& invalidCostType) const {
    return m_MobaSkill && m_MobaSkill->IsConsumeConditions(invalidCostType);
}

int MobaSkillExport::GetSkillAttr(ResSkillAttrType type) const {
    return m_MobaSkill ? m_MobaSkill->GetMobaSkillAttrByType(type) : 0;
}

MobaSkillExport* MobaSkillExport::GetMutiSkill2BySkillID() const {
    const MobaSkill* step =
        m_MobaSkill && m_MobaSkill->GetOwner()
            ? m_MobaSkill->GetOwner()->GetActorSkillMgr()->GetMutiSkill2BySkillID(m_MobaSkill)
            : nullptr;
    return step ? step->GetMobaSkillExport() : nullptr;
}

MobaSkillExport* MobaSkillExport::GetMutiSkill3BySkillID() const {
    const MobaSkill* step =
        m_MobaSkill && m_MobaSkill->GetOwner()
            ? m_MobaSkill->GetOwner()->GetActorSkillMgr()->GetMutiSkill3BySkillID(m_MobaSkill)
            : nullptr;
    return step ? step->GetMobaSkillExport() : nullptr;
}

TeamLegionType MobaSkillExport::GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType) {
    return SkillUtils::GetLegionTypeFromSkillTargetType(skillTargetType);
}

BattleActorExport* MobaSkillExport::GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                               const BattleActorExport* owner,
                                                               const BattleActorExport* target) {
    const auto unitOf = [](const BattleActorExport* actor) {
        return actor ? actor->GetBattleActor() : nullptr;
    };
    const BattleActor* struck =
        SkillUtils::GetSkillTargetByTargetType(skillTargetType, unitOf(owner), unitOf(target));
    return struck ? struck->GetBattleActorExport() : nullptr;
}

void MobaSkillExport::PlayCDSkillFlow() {
    if (m_MobaSkill) m_MobaSkill->PlayCDSkillFlow();
}

void MobaSkillExport::StopCDSkillFlow() {
    if (m_MobaSkill) m_MobaSkill->StopCDSkillFlow();
}

MobaSkillExport* MobaSkillExport::GetAvatarSkill() const {
    const MobaSkill* skill = m_MobaSkill ? m_MobaSkill->GetAvatarSkill() : nullptr;
    return skill ? skill->GetMobaSkillExport() : nullptr;
}

MobaSkillExport* MobaSkillExport::GetSwitchSkill() const {
    const MobaSkill* skill = m_MobaSkill ? m_MobaSkill->GetSkillSwitchData().switchSkill : nullptr;
    return skill ? skill->GetMobaSkillExport() : nullptr;
}

SkillDescType MobaSkillExport::GetSkillDescType() const {
    return m_MobaSkill ? m_MobaSkill->GetSkillDescType() : SkillDescType::SKILL_DESCATTRTYPE_MAX;
}

SkillElementType MobaSkillExport::GetSkillElementType() const {
    return m_MobaSkill ? m_MobaSkill->GetSkillElementType() : SkillElementType::EN_SKILLELE_MAX;
}

bool MobaSkillExport::IsCanPlaySkillInFog(const BattleActorExport* owner,
                                          const LogicVector3& pos) const {
    if (GetSkillAreaType() != SkillAreaType::SKILLAREA_VISIBLE) return true;
    const BattleActor* actor = owner ? owner->GetBattleActor() : nullptr;
    return actor && actor->GetBattleLegion() &&
           BattleUtils::IsPosInLegionVisual(actor->GetBattleLegion(), pos);
}
