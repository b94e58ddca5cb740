/*
 * Makes a list of Chinese texts with their English from the text columns of the tables. Translate
 * loads the pairs file with ReadPairs and looks up each Chinese text by its pattern, in which
 * stars replace the numbers, so that one pair serves texts that differ only in numbers. The
 * numbers taken out before the lookup go into the English afterwards. Bad pairs and texts without
 * a match end up in one error list, and the work goes on after each.
 */
#include "tablebuild/Translations.h"

#include <algorithm>
#include <fstream>

namespace rows {
namespace {

using schema::Field;

/// Stands for a number from the row, in both languages.
constexpr char kNumber = '*';

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

/// Replaces the numbers in a text by `*` and adds them to `numbers`. Numbers in tags, such as "{0}"
/// and "<link=3001>", stay.
std::string ExtractNumbers(const std::string& text, std::vector<std::string>& numbers) {
    std::string pattern;
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && IsDigit(text[end])) ++end;
        const bool isInTag = at > 0 && (text[at - 1] == '{' || text[at - 1] == '=');
        if (end == at || isInTag) {
            // A number in a tag is copied whole: after only the 3 of "<link=3001>", the next digit
            // would no longer follow '=' and would be taken out.
            end = std::max(end, at + 1);
            pattern += text.substr(at, end - at);
        } else {
            // "+15% for 3 s" becomes "+*% for * s" with the numbers 15 and 3; "1.5" becomes "*.*",
            // as the point is no digit.
            pattern += kNumber;
            numbers.push_back(text.substr(at, end - at));
        }
        at = end;
    }
    return pattern;
}

// Fills the stars from left to right, so the English must use the numbers in the same order as the
// Chinese. Stars beyond the last number stay.
std::string InsertNumbers(const std::string& pattern, const std::vector<std::string>& numbers) {
    std::string text;
    size_t next = 0;
    for (const char c : pattern)
        if (c == kNumber && next < numbers.size())
            text += numbers[next++];
        else
            text += c;
    return text;
}

/// Reads texts in Chinese, each with its English indented below it.
std::map<std::string, std::string> ReadPairs(const std::string& path,
                                             std::vector<std::string>& errors) {
    std::map<std::string, std::string> pairs;
    std::ifstream file(path);
    std::string chinese;
    int number = 0;
    const auto report = [&](const std::string& message) {
        errors.push_back(schema::Error(path, number, message).what());
    };
    for (std::string line; std::getline(file, line);) {
        ++number;
        if (line.empty() || line[0] == '#') continue;
        if (line[0] != ' ') {
            if (!chinese.empty()) report("the text above has no English");
            chinese = line;
            continue;
        }
        const std::string english = line.substr(line.find_first_not_of(' '));
        if (chinese.empty())
            report("there is no Chinese above");
        else if (std::ranges::count(chinese, kNumber) != std::ranges::count(english, kNumber))
            report("both languages must have the same number of *");
        else if (!pairs.emplace(chinese, english).second)
            report("this text is already in this file");
        // A Chinese text takes a single English line; a second indented line is reported as having
        // no Chinese above.
        chinese.clear();
    }
    return pairs;
}

/// Only Chinese players read these; other languages have their own columns or file.
bool IsOnlyChinese(const Table& table, const Field& field) {
    return field.name.ends_with("SCN") || field.name.ends_with("FCN") ||
           table.record->table == "SystemRandomPlayerNameDesc_Res";
}

// In UTF-8, characters from U+3000 up begin with a byte of 0xE3 or more; accented Latin letters
// and marks such as "…" (0xE2) stay below.
bool HasChinese(const std::string& text) {
    return std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0xe3; });
}

}  // namespace

std::string Translate(const std::string& path, const std::map<std::string, Table>& tables,
                      std::vector<std::string>& errors) {
    const std::map<std::string, std::string> pairs = ReadPairs(path, errors);
    std::map<std::string, std::string> translated;
    const auto add = [&](const Table& table, const Row& row, const Field& field) {
        const std::string chinese = row.bytes.data() + field.offset;
        // A text that lacks English never gets into `translated`, so it is reported again for each
        // row that has it.
        if (!HasChinese(chinese) || translated.count(chinese)) return;
        std::vector<std::string> numbers;
        const std::string pattern = ExtractNumbers(chinese, numbers);
        const auto pair = pairs.find(pattern);
        if (pair == pairs.end())
            errors.push_back(schema::Error(table.path, row.line,
                                           field.name + ": English.txt lacks '" + pattern + "'")
                                 .what());
        else
            translated[chinese] = InsertNumbers(pair->second, numbers);
    };
    for (const auto& [name, table] : tables) {
        if (!table.record) continue;
        for (const Field& field : table.record->fields)
            if (field.kind == schema::Kind::Text && !IsOnlyChinese(table, field))
                for (const Row& row : table.rows) add(table, row, field);
    }
    std::string file;
    // The map sorts by the Chinese text, so the order of the tables has no effect on the result.
    for (const auto& [chinese, english] : translated) file += chinese + '\0' + english + '\0';
    return file;
}

}  // namespace rows
