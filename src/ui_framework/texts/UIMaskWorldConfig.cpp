/*
 * Loads a list of forbidden words and finds or replaces them in texts. Texts are decoded to UTF-32
 * first, so that positions count whole characters and a replacement cannot cut one apart. Words
 * are grouped by first and last letter, which lets the search dismiss most spans before it builds
 * a string for them. Searching compares exactly, while loading lowers the words, so a caller that
 * wants to ignore case must lower the text, as IsWordMaskRegex does.
 */
#include "ui_framework/texts/UIMaskWorldConfig.h"

#include "codec/ResourceMgrExport.h"
#include "engine_core/Utf8.h"
#include "foundation/LogUtils.h"
#include "ui_framework/texts/TextLines.h"

namespace {

constexpr std::string_view kPath = "Assets/Res/data/UI/maskworld.txt";

/// What players put between letters to disguise a word.
constexpr std::u32string_view kSpecialCode = U"·~！@#￥%…&*（）-=—+【】｛ ";

std::u32string Characters(std::string_view text) {
    std::u32string characters;
    // NextCharacter moves `at` forward, which is why the loop has no step of its own.
    for (size_t at = 0; at < text.size();) characters += engine::NextCharacter(text, at);
    return characters;
}

std::string Utf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) engine::AppendCharacter(text, character);
    return text;
}

/// Returns the lower-case letter, for the alphabets that our players use.
char32_t Lower(char32_t letter) {
    const auto isIn = [letter](char32_t first, char32_t last) {
        return letter >= first && letter <= last;
    };
    // In each of these ranges the small letter lies 32 places after its capital, as with A (65)
    // and a (97). The multiplication sign sits among the accented capitals but is no letter.
    const bool isCapital = isIn(U'A', U'Z') || isIn(U'Ａ', U'Ｚ') || isIn(U'А', U'Я') ||
                           (isIn(U'À', U'Þ') && letter != U'×');
    return isCapital ? letter + 32 : letter;
}

std::u32string Lowered(std::u32string text) {
    for (char32_t& letter : text) letter = Lower(letter);
    return text;
}

std::u32string FilterValidWords(std::u32string_view source) {
    std::u32string letters;
    for (const char32_t letter : source)
        if (kSpecialCode.find(letter) == kSpecialCode.npos) letters += letter;
    return letters;
}

}  // namespace

void UIMaskWorldConfig::LoadConfig() {
    // Clearing first means that a reload replaces the words, and that a missing file leaves the
    // list empty.
    SensitiveWordMap.clear();
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(kPath);
    if (!bytes)
        LogUtils::LogError("UIMaskWorldConfig.LoadConfig:failed!assetnotfoundpath:{0}", kPath);
    for (const std::string& line : TextLines(bytes.value_or(""))) {
        // An empty word has no first or last letter to be filed under.
        if (line.empty()) continue;
        const std::u32string word = Lowered(Characters(line));
        SensitiveWordMap[word.front()][word.back()].insert(word);
    }
}

// Tries each start from left to right and, for each, the ends from right to left, which makes the
// longest match win. With "ab" listed, "xa-b" matches from 1 to 3: the ends fit, and the span
// "a-b" without its symbol is "ab".
UIMaskWorldConfig::Span UIMaskWorldConfig::FindSensitiveWord(std::u32string_view words,
                                                             size_t startIndex) const {
    for (size_t first = startIndex; first < words.size(); ++first) {
        const auto found = SensitiveWordMap.find(words[first]);
        if (found == SensitiveWordMap.end()) continue;
        // The comparison uses the value before the decrement, so the last pass has `last` equal to
        // `first` and finds words of a single character.
        for (size_t last = words.size(); last-- > first;) {
            const auto ending = found->second.find(words[last]);
            if (ending == found->second.end()) continue;
            const auto span = words.substr(first, last - first + 1);
            if (ending->second.contains(FilterValidWords(span))) return {first, last};
        }
    }
    return {};
}

bool UIMaskWorldConfig::IsWordMask(std::string_view strKey) const {
    return FindSensitiveWord(Characters(strKey), 0).first != kNotFound;
}

bool UIMaskWorldConfig::IsWordMaskRegex(std::string_view strKey, std::string& outKey) const {
    bool hit = false;
    outKey = Replace(Utf8(Lowered(Characters(strKey))), "**", hit);
    return hit;
}

std::string UIMaskWorldConfig::Replace(std::string_view source, std::string_view replaceChar,
                                       bool& bHit) const {
    const std::u32string text = Characters(source);
    std::string result;
    size_t copied = 0;
    bHit = false;
    for (;;) {
        // The search resumes behind the previous match in the source, so inserted text is never
        // searched itself. With "ab" listed and "**" as replacement, "xa-by" becomes "x**y".
        const Span word = FindSensitiveWord(text, copied);
        if (word.first == kNotFound) return result + Utf8(text.substr(copied));
        result += Utf8(text.substr(copied, word.first - copied));
        result += replaceChar;
        copied = word.last + 1;
        bHit = true;
    }
}
