#pragma once

#include <array>

#include "battle/Fwd.h"

/// What a unit can do, and what can be done to it, during the fore-swing of a skill.
class SkillAttkRollBuff {
  public:
    static constexpr int kTypes = 9;  // SKILLATKROLLBUFFTYPE_TYPEMAX

    void Clear() { m_SkillAttkRollBuff = kDefaults; }
    /// Sets the defaults, and inverts the entries that the skill's row lists.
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
