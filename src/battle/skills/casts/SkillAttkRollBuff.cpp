/*
 * Keeps one flag per type for a skill, rebuilt from the defaults on each call so that nothing
 * carries over from the skill set before.
 */
#include "battle/skills/casts/SkillAttkRollBuff.h"

#include "base/StateVisitor.h"
#include "battle/skills/casts/MobaSkillData.h"

void SkillAttkRollBuff::OnSetBuffStatus(const MobaSkillData& skillData) {
    Clear();
    for (int i = 0; i < skillData.GetSkillAttkRollBuffCnt(); ++i) {
        const int type = static_cast<int>(skillData.GetSkillAttkRollBuffType(i));
        // Inverts the default, not the current value, so a type listed twice gives the same
        // result: 2 becomes false either way.
        if (type > 0 && type < kTypes) m_SkillAttkRollBuff[type] = !kDefaults[type];
    }
}

void SkillAttkRollBuff::State(StateVisitor& visit) const {
    visit("m_SkillAttkRollBuff", m_SkillAttkRollBuff);
}
