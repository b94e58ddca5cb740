#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

/// Words that must not be read in names and messages. They are found even when signs and blanks
/// stand between their letters.
class UIMaskWorldConfig {
  public:
    void LoadConfig();

    /// In the letter case as typed.
    bool IsWordMask(std::string_view strKey) const;
    /// In any letter case. `outKey` is the text in lower case with "**" for each word.
    bool IsWordMaskRegex(std::string_view strKey, std::string& outKey) const;
    std::string Replace(std::string_view source, std::string_view replaceChar, bool& bHit) const;

  private:
    /// Positions of its first and last character; first is -1 when there is none.
    struct Found {
        int first = -1, last = -1;
    };
    Found FindSensitiveWord(std::u32string_view words, int startIndex) const;
    bool IsListed(std::u32string_view candidate) const;

    using Words = std::unordered_set<std::u32string>;
    /// By first, then by last character.
    std::unordered_map<char32_t, std::unordered_map<char32_t, Words>> SensitiveWordMap;
};
