#pragma once

#include <string>

#include "battle/Names.h"

/// How the display shows a field: as long as it lies there, and each time that it acts.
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
    int m_RunTimeFlow = 0;  // the display's number for it; 0 while none runs
};
