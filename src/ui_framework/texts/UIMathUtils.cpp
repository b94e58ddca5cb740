/*
 * Rounds numbers by way of their text form and reads numbers out of texts. IsNumeric checks the
 * form of a text without converting it, while GetNumeric collects digits and ignores everything
 * else.
 */
#include "ui_framework/texts/UIMathUtils.h"

#include <charconv>
#include <string>

#include "engine_core/Format.h"
#include "engine_core/Parse.h"

namespace {

constexpr std::string_view kDigits = "0123456789";

/// Formats the number and reads it back, which rounds it.
template <class Number>
Number RoundByFormat(Number data, std::string_view digit) {
    const std::string text = engine::Format("{0:" + std::string(digit) + "}", data);
    // If the text does not start with a number, from_chars leaves `data` as it was, so the
    // unrounded value is returned.
    std::from_chars(text.data(), text.data() + text.size(), data);
    return data;
}

}  // namespace

float UIMathUtils::Decimal(float data, std::string_view digit) {
    return RoundByFormat(data, digit);
}

double UIMathUtils::Decimal(double data, std::string_view digit) {
    return RoundByFormat(data, digit);
}

bool UIMathUtils::IsNumeric(std::string_view value) {
    if (value.empty()) return false;
    if (value.front() == '+' || value.front() == '-') value.remove_prefix(1);
    const size_t point = value.find('.');
    if (point == value.npos) return value.find_first_not_of(kDigits) == value.npos;
    // The first character that is no digit must be the point, and no other may follow: "1.5"
    // passes, "1.2.3" does not.
    return value.find_first_not_of(kDigits) == point &&
           value.find_first_not_of(kDigits, point + 1) == value.npos;
}

// Signs and points are lost as well, so "-1.5" gives 15.
int UIMathUtils::GetNumeric(std::string_view value) {
    std::string digits;
    for (const char c : value)
        if (kDigits.find(c) != kDigits.npos) digits += c;
    return engine::ParseInt(digits).value_or(-1);
}
