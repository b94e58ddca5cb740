#pragma once

#include <string>

#include "battle/Fwd.h"

/// Shows a skill field on the display: while it exists, and each time it triggers.
class SkillFieldExport {
  public:
    explicit SkillFieldExport(const SkillField* skillField) : m_SkillField(skillField) {}
    SkillFieldExport(const SkillFieldExport&) = delete;
    SkillFieldExport& operator=(const SkillFieldExport&) = delete;

    void PlayStartFlow();
    void StopStartFlow();
    void PlayTriggerFlow() const;

  private:
    int Play(const std::string& flow) const;

    const SkillField* const m_SkillField;
    int m_RunTimeFlow = 0;  // the display's id of the effect; 0 while none runs
};
