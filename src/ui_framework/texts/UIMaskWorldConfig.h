#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

/// Finds forbidden words in names and messages, even with symbols or spaces between their letters.
class UIMaskWorldConfig {
  public:
    void LoadConfig();

    /// Case-sensitive: listed words are in lower case.
    bool IsWordMask(std::string_view strKey) const;
    /// Ignores case. `outKey` is the text in lower case, with "**" in place of each word.
    bool IsWordMaskRegex(std::string_view strKey, std::string& outKey) const;
    std::string Replace(std::string_view source, std::string_view replaceChar, bool& bHit) const;

  private:
    static constexpr size_t kNotFound = std::u32string_view::npos;
    /// Where a listed word begins and ends.
    struct Span {
        size_t first = kNotFound, last = kNotFound;
    };
    /// Finds the first listed word, the longest one if several begin there.
    Span FindSensitiveWord(std::u32string_view words, size_t startIndex) const;

    /// The words with the same first letter, by their last letter.
    using SensitiveWord = std::unordered_map<char32_t, std::unordered_set<std::u32string>>;
    std::unordered_map<char32_t, SensitiveWord> SensitiveWordMap;
};
