#pragma once

#include <string>

class ResSkillAttrShowExport;
class ResSkillDescExport;

namespace MobaResDBMeta {
enum class SkillElementType : int32_t;
}

/// What a skill can do in the hands of the player, with all that he wears: the lines of its page.
class SkillValues {
  public:
    static std::string LabelOf(const ResSkillAttrShowExport& line);
    /// Empty for lines that the page does not know.
    static std::string ValueOf(const ResSkillDescExport& skill, const ResSkillAttrShowExport& line);
};

class UISkillConfig {
  public:
    /// The word on the tag of an element; empty for those without one.
    static std::string GetSkillTag(MobaResDBMeta::SkillElementType element);
};
