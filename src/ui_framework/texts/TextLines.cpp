/*
 * Turns the bytes of a text file into separate, trimmed lines.
 */
#include "ui_framework/texts/TextLines.h"

#include "engine_core/Parse.h"
#include "foundation/Text.h"
#include "ui_framework/UIManager.h"

std::vector<std::string> TextLines(std::string_view bytes) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (bytes.starts_with(kByteOrderMark)) bytes.remove_prefix(kByteOrderMark.size());
    // Replacing comes before splitting, so that a line feed put in for an escape sequence ends a
    // line too.
    const std::string text = UIManager::GetReplacedLabelString(StringHelper::GetString(bytes));
    std::vector<std::string> lines;
    for (const std::string_view line : engine::Split(text, '\n'))
        lines.emplace_back(engine::Trim(line));
    return lines;
}
