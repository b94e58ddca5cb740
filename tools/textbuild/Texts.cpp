/*
 * Reads the text files of features, checks them and makes the language files and C++ headers from
 * them. Reader goes through a file line by line: first a header with the key ranges or a section,
 * then for each text a line with its key and two indented lines, Chinese before English. Mistakes
 * within one file throw at once, while FindDuplicates and FindUnused look across features and
 * return lists of messages. FindUnused needs the words that CollectWords gathers from the sources.
 */
#include "textbuild/Texts.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <optional>
#include <set>
#include <sstream>

#include "recordgen/Lines.h"
#include "recordgen/Text.h"

namespace texts {
namespace {

std::vector<std::string> SplitWords(const std::string& line) {
    std::istringstream stream(line);
    return {std::istream_iterator<std::string>(stream), {}};
}

/// Returns {"{0}", "{1:F2}"} for "{0} of {1:F2} m".
std::set<std::string> FindPlaceholders(const std::string& text) {
    std::set<std::string> placeholders;
    // An opening brace without a closing one counts as a placeholder up to the end of the text. As
    // a set is returned, order and repetition do not matter to CheckLast, but the format does:
    // "{0}" and "{0:F1}" differ.
    for (size_t begin = text.find('{'), end = 0; begin < text.size(); begin = text.find('{', end)) {
        end = std::min(text.find('}', begin), text.size());
        placeholders.insert(text.substr(begin, end - begin + 1));
    }
    return placeholders;
}

// Reads a single file, once: Read() moves the result out of the reader.
class Reader {
  public:
    explicit Reader(const std::string& path) {
        m_Feature.path = path;
        m_Feature.name = std::filesystem::path(path).stem().string();
    }

    Feature Read() {
        std::ifstream stream(m_Feature.path);
        if (!stream) Fail("cannot be read");
        // The number goes up before each line is read, so m_Line is that of the current line in
        // all messages.
        for (std::string line; ++m_Line, std::getline(stream, line);) {
            if (line.starts_with(' ')) {
                // Taken before comments are cut off, so a '#' within a text, such as a colour, is
                // kept; on the other lines it begins a comment.
                AddLanguage(line.substr(line.find_first_not_of(' ')));
                continue;
            }
            const std::vector<std::string> words = SplitWords(line.substr(0, line.find('#')));
            if (words.empty()) continue;
            // Both are empty until the header has been read, so the first line with words must be
            // the header and every later one is a key.
            if (m_Feature.section.empty() && m_Feature.keys.empty())
                ReadHeader(words);
            else
                Begin(words);
        }
        // Begin() checks a text when the next one starts; the last text has no next one.
        CheckLast();
        return std::move(m_Feature);
    }

  private:
    [[noreturn]] void Fail(const std::string& message) const { Fail(m_Line, message); }
    [[noreturn]] void Fail(int line, const std::string& message) const {
        throw schema::Error(m_Feature.path, line, message);
    }

    void ReadHeader(const std::vector<std::string>& words) {
        if (words[0] == "section" && words.size() == 2) {
            m_Feature.section = words[1];
            return;
        }
        if (words[0] != "keys" || words.size() < 2)
            Fail("a file must begin with its keys, such as: keys 200100-200199");
        for (size_t i = 1; i < words.size(); ++i) {
            // "200100-200199" gives both ends; a single "200300" has no dash and becomes a range
            // of one key.
            const size_t dash = words[i].find('-');
            const auto from = schema::ParseNumber(words[i].substr(0, dash));
            const auto to =
                dash == std::string::npos ? from : schema::ParseNumber(words[i].substr(dash + 1));
            if (!from || !to || *from > *to) Fail("'" + words[i] + "' is not a range of keys");
            m_Feature.keys.push_back({*from, *to});
        }
    }

    // Takes a copy, as the mark at the end is removed: "200110 kRewards ..." leaves the key and
    // the name, and begins a list.
    void Begin(std::vector<std::string> words) {
        // Must run before the new text is added, since CheckLast looks at the last one.
        CheckLast();
        Text& text = m_Feature.texts.emplace_back();
        text.key = words[0];
        text.line = m_Line;
        text.beginsList = words.back() == "...";
        text.isUnused = words.back() == "-";
        if (text.beginsList || text.isUnused) words.pop_back();
        if (words.size() > 2) Fail("expected a key and, if the code needs one, its name");
        if (words.size() == 2) text.name = words[1];
        if (!text.name.empty() && !schema::IsName(text.name))
            Fail("'" + words[1] + "' is not a valid name");
        // In a file with a section, keys may be any word; otherwise they must be numbers within
        // the ranges of the header.
        if (m_Feature.section.empty() && !IsOwnKey(schema::ParseNumber(text.key)))
            Fail("the key " + text.key + " is outside this file's range");
    }

    bool IsOwnKey(std::optional<int32_t> key) const {
        return key && std::ranges::any_of(m_Feature.keys, [&](const Feature::Range& range) {
                   return range.from <= *key && *key <= range.to;
               });
    }

    // The first line after a key is Chinese, the second English; a third is an error.
    void AddLanguage(const std::string& words) {
        if (m_Feature.texts.empty()) Fail("a text must follow its key");
        Text& text = m_Feature.texts.back();
        if (text.chinese.empty())
            text.chinese = words;
        else if (text.english.empty())
            text.english = words;
        else
            Fail("expected one line for each language; write a line break as \\n");
    }

    void CheckLast() const {
        if (m_Feature.texts.empty()) return;
        const Text& text = m_Feature.texts.back();
        // Reports the line of the key, as reading has already moved on to the next text or the end
        // of the file.
        if (text.chinese.empty()) Fail(text.line, text.key + " has no text");
        if (text.english.empty()) Fail(text.line, text.key + " has no English text");
        if (FindPlaceholders(text.chinese) != FindPlaceholders(text.english))
            Fail(text.line, text.key + " has different placeholders in English");
    }

    Feature m_Feature;
    int m_Line = 0;
};

}  // namespace

Feature ReadFeature(const std::string& path) {
    return Reader(path).Read();
}

std::vector<std::string> FindDuplicates(const std::vector<Feature>& features) {
    std::vector<std::string> errors;
    // Keys and names share this map, so a name may not equal a key either. It keeps the first
    // place of each word, to which all later ones refer.
    std::map<std::string, std::string> locations;
    const auto check = [&](const std::string& word, const std::string& location) {
        const auto [first, isNew] = locations.emplace(word, location);
        if (!isNew) errors.push_back(location + ": " + word + " is also in " + first->second);
    };
    for (const Feature& feature : features)
        for (const Text& text : feature.texts) {
            const std::string location = feature.path + ":" + std::to_string(text.line);
            check(text.key, location);
            if (!text.name.empty()) check(text.name, location);
        }
    return errors;
}

std::vector<std::string> FindUnused(const std::vector<Feature>& features,
                                    const std::unordered_set<std::string>& words) {
    std::vector<std::string> unused;
    for (const Feature& feature : features) {
        if (!feature.section.empty()) continue;  // used by keys that are only known at run time
        // Starts anew for each file, so a list does not go on into the next one.
        int nextInList = 0;
        for (const Text& text : feature.texts) {
            // Reader has checked that keys in files without a section are numbers, so there is a
            // value here.
            const int key = *schema::ParseNumber(text.key);
            // If 200110 begins a list, 200111 and 200112 belong to it and need no use of their
            // own, as code may compute them. After a gap, 200120 has to be used by itself. The
            // first key of the list must be found, too.
            const bool isInList = text.beginsList || key == nextInList;
            if (isInList) nextInList = key + 1;
            if ((isInList && !text.beginsList) || text.isUnused || words.contains(text.key) ||
                words.contains(text.name))
                continue;
            unused.push_back(feature.path + ":" + std::to_string(text.line) + ": nothing uses " +
                             text.key);
        }
    }
    return unused;
}

std::unordered_set<std::string> CollectWords(const std::string& folder) {
    static const std::set<std::string> kinds{".cpp", ".h", ".prefab", ".scene", ".rows"};
    std::unordered_set<std::string> words;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!kinds.contains(entry.path().extension().string())) continue;
        std::ifstream stream(entry.path());
        const std::string text{std::istreambuf_iterator<char>(stream), {}};
        // Takes unsigned char because std::isalnum is undefined for negative values, which bytes
        // of Chinese can have as char.
        const auto isPart = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
        for (auto at = text.begin(); at != text.end();) {
            const auto first = std::find_if(at, text.end(), isPart);
            at = std::find_if_not(first, text.end(), isPart);
            // Separators at the end of a file leave an empty range. Skipping it keeps the empty
            // word out, which would otherwise make FindUnused take every text without a name as
            // used.
            if (first != at) words.emplace(first, at);
        }
    }
    return words;
}

// `language` selects the member to write, so the same code makes the file of either language.
std::string MakeLanguageFile(const std::vector<Feature>& features, std::string Text::*language) {
    // Sorts by length, then by text, which puts numbers in order without parsing them: "9999"
    // comes before "10000". In named sections the length is always 0, so their keys are in
    // alphabetical order.
    std::map<std::string, std::map<std::pair<size_t, std::string>, std::string>> sections;
    for (const Feature& feature : features) {
        const bool hasNumbers = feature.section.empty();
        // All files with numbers share one section, and files that name the same section are
        // merged. For a key that occurs twice, the later text replaces the earlier one.
        auto& section = sections[hasNumbers ? "Language" : feature.section];
        for (const Text& text : feature.texts)  // numbers in ascending order
            section[{hasNumbers ? text.key.size() : 0, text.key}] = text.*language;
    }
    ::Text out;
    for (const auto& [name, entries] : sections) {
        out.Line("[", name, "]");
        for (const auto& [key, words] : entries) out.Line(key.second, " = ", words);
        out.Line();
    }
    return out.ToString();
}

std::string MakeHeader(const Feature& feature) {
    ::Text out;
    out.Line("// Made from ", std::filesystem::path(feature.path).filename().string(),
             ", which is the file to edit.\n#pragma once\n");
    out.Line("/// Keys for UIManager::GetLanguageByKey.\nnamespace Texts {\n");
    for (const Text& text : feature.texts)
        if (!text.name.empty()) out.Line("inline constexpr int ", text.name, " = ", text.key, ";");
    out.Line("\n}  // namespace Texts");
    return out.ToString();
}

}  // namespace texts
