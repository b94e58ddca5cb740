#pragma once

#include "battle/Names.h"

/// How screens and the display see a skill. Bound to its pooled skill for as long as that exists.
class MobaSkillExport {
  public:
    explicit MobaSkillExport(MobaSkill* skill) : m_MobaSkill(skill) {}

    MobaSkill* GetOwner() const { return m_MobaSkill; }
    int GetSkillID() const;
    int GetSkillGroupID() const;
    /// Whether the player points its direction out.
    SkillInputOpType GetSkillInputOpType() const;
    bool IsInCDing() const;
    // ms of the battle
    int GetSkillCDStartTime() const;
    int GetSkillCDTime() const;

  private:
    MobaSkill* m_MobaSkill;
};
