/*
 * Holds one text buffer and one call counter for all users of StringCombine, so each Begin()
 * discards the previous text and makes its number invalid.
 */
#include "foundation/Text.h"

#include <optional>

#include "engine_core/Utf8.h"
#include "foundation/LogUtils.h"

namespace {

std::optional<std::string> sb;
int iCallSeq = 0;

}  // namespace

std::string UtilityTools::Text::WithoutFormat() {
    LogUtils::LogError("Format is invalid.");
    return {};
}

int StringCombine::Begin() {
    if (sb)
        sb->clear();
    else
        sb.emplace();
    return ++iCallSeq;
}

void StringCombine::Append(std::string_view str) {
    if (sb) *sb += str;
}

std::string* StringCombine::Builder() {
    return sb ? &*sb : nullptr;
}

std::string StringCombine::Get(int iSeq) {
    return sb && iSeq == iCallSeq ? *sb : "字符串异常";
}

std::string StringHelper::GetString(std::string_view src) {
    // Without a zero byte, find() returns npos and substr() keeps the whole field.
    return engine::ReplaceInvalidUtf8(src.substr(0, src.find('\0')));
}
