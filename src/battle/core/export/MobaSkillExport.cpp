#include "battle/core/export/MobaSkillExport.h"

#include "battle/skills/casts/MobaSkill.h"

int MobaSkillExport::GetSkillID() const {
    return m_MobaSkill->GetSkillID();
}

int MobaSkillExport::GetSkillGroupID() const {
    return m_MobaSkill->GetSkillGroupID();
}

SkillInputOpType MobaSkillExport::GetSkillInputOpType() const {
    return m_MobaSkill->GetSkillData().GetSkillInputOpType();
}

bool MobaSkillExport::IsInCDing() const {
    return m_MobaSkill->IsInCDing();
}

int MobaSkillExport::GetSkillCDStartTime() const {
    return m_MobaSkill->GetSkillCDData().skillCDStartTime;
}

int MobaSkillExport::GetSkillCDTime() const {
    return m_MobaSkill->GetSkillCDData().onceSkillCD;
}
