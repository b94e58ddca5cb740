#pragma once

#include <string>

class ResSkillAttrShowExport;
class ResSkillDescExport;

namespace MobaResDBMeta {
enum class SkillElementType : int32_t;
}

/// The values on a skill's page, including the effects of all that the player wears.
class SkillValues {
  public:
    static std::string LabelOf(const ResSkillAttrShowExport& line);
    /// Empty for unknown lines.
    static std::string ValueOf(const ResSkillDescExport& skill, const ResSkillAttrShowExport& line);
};

class UISkillConfig {
  public:
    /// The label of an element; empty for those without one.
    static std::string GetSkillTag(MobaResDBMeta::SkillElementType element);
};
