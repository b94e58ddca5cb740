#pragma once

#include <cstdint>
#include <span>
#include <string_view>

/// What lobby screens call qualities, pieces of equipment, attributes and kinds of skill. Always in
/// simplified Chinese. Some begin with a blank, because they are put behind other text.
class GenKeywordStr {
  public:
    /// The names of one enumeration, found by value.
    class Names {
      public:
        constexpr explicit Names(std::span<const std::string_view> names) : m_Names(names) {}

        /// Empty when the enumeration has no such value.
        std::string_view operator[](int32_t value) const {
            return static_cast<uint32_t>(value) < m_Names.size() ? m_Names[value]
                                                                 : std::string_view();
        }
        auto begin() const { return m_Names.begin(); }
        auto end() const { return m_Names.end(); }

      private:
        std::span<const std::string_view> m_Names;
    };

    static const Names CommonQualityTypeStr;
    static const Names EquipTypeStr;
    static const Names ResAttrTypeStr;
    static const Names ResSkillAttrTypeStr;
    static const Names SkillAttrShowTypeStr;
    static const Names SkillDescTypeStr;
};
