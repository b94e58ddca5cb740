/*
 * Shortens numbers for display, either with a unit that depends on the language or with a fixed
 * "K".
 */
#include "foundation/scene/CommonFuncUtil.h"

#include <charconv>

#include "codec/ResourceMgrExport.h"
#include "engine/core/Format.h"

std::string CommonFuncUtil::ToStringW(int64_t num) {
    // Negative amounts also end here and stay unshortened.
    if (num < 10000) return std::to_string(num);
    const auto amount = static_cast<float>(num);
    if (ResourceMgrExport::Instance().GetLanguage() == LanguageDefine::ENGLISH)
        return engine::Format("{0:N1}K", amount / 1000);
    return engine::Format("{0:N1}万", amount / 10000);
}

std::string CommonFuncUtil::ToStringK(const std::string& numStr) {
    constexpr int kThousand = 1000;
    const char* const end = numStr.data() + numStr.size();
    int number = 0;
    const auto read = std::from_chars(numStr.data(), end, number);
    // Requires the whole text to be a number that fits an int, so "1500x" is returned unchanged.
    if (read.ec != std::errc() || read.ptr != end || number < kThousand) return numStr;
    return std::to_string(number / kThousand) + "K";
}
