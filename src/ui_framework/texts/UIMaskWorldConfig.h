#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

/// Words that must not be read in names and messages. They are found even when signs and blanks
/// stand between their letters.
class UIMaskWorldConfig {
  public:
    void LoadConfig();

    /// In the letter case as typed: listed words are in lower case.
    bool IsWordMask(std::string_view strKey) const;
    /// In any letter case. `outKey` is the text in lower case with "**" for each word.
    bool IsWordMaskRegex(std::string_view strKey, std::string& outKey) const;
    std::string Replace(std::string_view source, std::string_view replaceChar, bool& bHit) const;

  private:
    static constexpr size_t kNowhere = std::u32string_view::npos;
    /// Where a listed word begins and ends.
    struct Span {
        size_t first = kNowhere, last = kNowhere;
    };
    /// Of those that begin first the longest.
    Span FindSensitiveWord(std::u32string_view words, size_t startIndex) const;

    /// All that begin with one letter, by their last one.
    using SensitiveWord = std::unordered_map<char32_t, std::unordered_set<std::u32string>>;
    std::unordered_map<char32_t, SensitiveWord> SensitiveWordMap;
};
