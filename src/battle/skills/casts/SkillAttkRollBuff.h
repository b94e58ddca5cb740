#pragma once

#include <array>

#include "battle/Names.h"

/// What may be done to a unit, and what it may do, while it is in the fore-swing of a skill.
class SkillAttkRollBuff {
  public:
    static constexpr int kTypes = 9;  // SKILLATKROLLBUFFTYPE_TYPEMAX

    void Clear() { m_SkillAttkRollBuff = kDefaults; }
    /// The defaults, with what the skill's row names turned round.
    void OnSetBuffStatus(const MobaSkillData& skillData);
    bool GetBuffStatus(SkillAttkRollBuffType type) const {
        return m_SkillAttkRollBuff.at(static_cast<size_t>(type));
    }
    void State(StateVisitor& visit) const;

  private:
    static constexpr std::array<bool, kTypes> kDefaults{false, false, true,  true, true,
                                                        true,  false, false, false};
    std::array<bool, kTypes> m_SkillAttkRollBuff = kDefaults;
};
