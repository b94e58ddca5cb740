#pragma once

#include <cstdint>
#include <span>
#include <string_view>

/// Names of qualities, gear, attributes and skill types for the lobby's screens. Always in
/// simplified Chinese. Some begin with a space, as they are appended to other text.
class GenKeywordStr {
  public:
    /// The names of one enumeration, indexed by value.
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
