/*
 * Converts times, dates and IPv4 addresses between packed integers, field structs and text. The
 * packed form keeps the first number in the low 16 bits and the other two in a byte each; Unpack()
 * and Pack() are inverse steps that times and dates share. Text for times and dates goes through
 * one parser, which builds a whole VornDateTime and checks it, and each string function then takes
 * the part it wants. In the other direction, times and dates are checked before anything is
 * written to the buffer.
 */
#include "codec/VornTypeUtil.h"

#include <arpa/inet.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <optional>
#include <string>

#include "codec/VornBufUtil.h"

using ErrorType = VornError::ErrorType;
using enum VornError::ErrorType;

namespace {

/// Unpacks hour, minute and second, or year, month and day.
template <class First, class Second, class Third>
void Unpack(uint32_t packed, First& first, Second& second, Third& third) {
    // The narrowing casts cut off the higher fields, so no masks are needed. 0x3A3B0017 gives 0x17
    // = 23, 0x3B = 59 and 0x3A = 58, which is 23:59:58.
    first = static_cast<First>(packed);
    second = static_cast<Second>(packed >> 16);
    third = static_cast<Third>(packed >> 24);
}

uint32_t Pack(int16_t first, uint8_t second, uint8_t third) {
    // The cast to uint16_t stops sign extension: a first number of -1 would otherwise set all bits
    // of the other two as well.
    return static_cast<uint16_t>(first) | uint32_t{second} << 16 | uint32_t{third} << 24;
}

/// Reads three numbers separated by `separator` and removes them from `text`. On failure, changes
/// nothing.
bool ParseThree(std::string_view& text, char separator, int (&numbers)[3]) {
    const char* at = text.data();
    const char* end = at + text.size();
    int found[3];
    for (int i = 0; i < 3; ++i) {
        if (i > 0 && (at == end || *at++ != separator)) return false;
        const auto [stop, error] = std::from_chars(at, end, found[i]);
        // from_chars() accepts a minus sign, as in "2023--2-28", so negative numbers are refused
        // here. The upper limit keeps the first number within an int16_t.
        if (error != std::errc() || found[i] < 0 || found[i] > 9999) return false;
        at = stop;
    }
    std::copy_n(found, 3, numbers);
    text.remove_prefix(static_cast<size_t>(at - text.data()));
    return true;
}

/// A date, a time, or both. A time without a date gets the date 1-1-1.
std::optional<VornDateTime> Parse(std::string_view text) {
    int date[3] = {1, 1, 1};
    int time[3] = {};
    // A bare time such as "23:59:59" fails here at the first colon and leaves the text whole for
    // the second attempt.
    const bool hasDate = ParseThree(text, '-', date);
    if (hasDate && !text.empty() && text[0] == ' ') text.remove_prefix(1);
    // The time may be left out only after a date; whatever follows a date must be a complete time.
    if ((!hasDate || !text.empty()) && !ParseThree(text, ':', time)) return std::nullopt;
    // Checked before the casts to uint8_t, which would turn a month of 258 into 2 and let it pass
    // as valid.
    const auto fitsByte = [](int value) { return value <= 255; };
    if (!text.empty() || !std::all_of(date + 1, date + 3, fitsByte) ||
        !std::all_of(time + 1, time + 3, fitsByte))
        return std::nullopt;
    VornDateTime parsed;
    parsed.vornDate.parse(Pack(static_cast<int16_t>(date[0]), static_cast<uint8_t>(date[1]),
                               static_cast<uint8_t>(date[2])));
    parsed.vornTime.parse(Pack(static_cast<int16_t>(time[0]), static_cast<uint8_t>(time[1]),
                               static_cast<uint8_t>(time[2])));
    return parsed.isValid() ? std::optional(parsed) : std::nullopt;
}

}  // namespace

ErrorType VornTime::parse(uint32_t time) {
    Unpack(time, nHour, bMin, bSec);
    return isValid() ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNTIME_VALUE;
}

bool VornTime::isValid() const {
    return nHour >= 0 && nHour < 24 && bMin < 60 && bSec < 60;
}

void VornTime::toTime(uint32_t& time) const {
    time = Pack(nHour, bMin, bSec);
}

ErrorType VornDate::parse(uint32_t date) {
    Unpack(date, nYear, bMon, bDay);
    return isValid() ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNTIME_VALUE;
}

bool VornDate::isValid() const {
    using namespace std::chrono;
    // ok() knows the lengths of months and the leap years: 2024-02-29 passes, 2023-02-29 does not.
    // A default date fails because its year is 0.
    return nYear >= 1 && nYear <= 9999 && year_month_day(year(nYear), month(bMon), day(bDay)).ok();
}

void VornDate::toDate(uint32_t& date) const {
    date = Pack(nYear, bMon, bDay);
}

ErrorType VornDateTime::parse(uint64_t datetime) {
    vornDate.parse(static_cast<uint32_t>(datetime));
    vornTime.parse(static_cast<uint32_t>(datetime >> 32));
    return isValid() ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNTIME_VALUE;
}

void VornDateTime::toDateTime(uint64_t& datetime) const {
    uint32_t date = 0;
    uint32_t time = 0;
    vornDate.toDate(date);
    vornTime.toTime(time);
    // Widened before the shift, as shifting a 32-bit value by 32 is undefined.
    datetime = date | uint64_t{time} << 32;
}

int32_t VornTypeUtil::cstrlen(std::span<const uint8_t> str) {
    return static_cast<int32_t>(std::ranges::find(str, 0) - str.begin());
}

int32_t VornTypeUtil::wstrlen(std::span<const int16_t> str) {
    return static_cast<int32_t>(std::ranges::find(str, 0) - str.begin());
}

ErrorType VornTypeUtil::vornIP2Str(VornVisualBuf& buf, uint32_t ip) {
    return buf.sprintf("{0:d}.{1:d}.{2:d}.{3:d}", ip & 255, ip >> 8 & 255, ip >> 16 & 255,
                       ip >> 24);
}

ErrorType VornTypeUtil::vornTime2Str(VornVisualBuf& buf, uint32_t time) {
    const VornTime parts(time);
    if (!parts.isValid()) return VORN_ERR_INVALID_VORNTIME_VALUE;
    return buf.sprintf("{0:d2}:{1:d2}:{2:d2}", parts.nHour, parts.bMin, parts.bSec);
}

ErrorType VornTypeUtil::vornDate2Str(VornVisualBuf& buf, uint32_t date) {
    const VornDate parts(date);
    if (!parts.isValid()) return VORN_ERR_INVALID_VORNDATE_VALUE;
    return buf.sprintf("{0:d4}-{1:d2}-{2:d2}", parts.nYear, parts.bMon, parts.bDay);
}

ErrorType VornTypeUtil::vornDateTime2Str(VornVisualBuf& buf, uint64_t datetime) {
    // Both halves are checked first, so an invalid time does not leave a lone date in the buffer.
    if (!VornDateTime(datetime).isValid()) return VORN_ERR_INVALID_VORNDATETIME_VALUE;
    vornDate2Str(buf, static_cast<uint32_t>(datetime));
    buf.sprintf(" ");
    return vornTime2Str(buf, static_cast<uint32_t>(datetime >> 32));
}

ErrorType VornTypeUtil::str2VornIP(uint32_t& ip, std::string_view strip) {
    in_addr address{};
    const bool isAddress = inet_pton(AF_INET, std::string(strip).c_str(), &address) == 1;
    ip = isAddress ? address.s_addr : 0;
    return isAddress ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNIP_VALUE;
}

ErrorType VornTypeUtil::str2VornTime(uint32_t& time, std::string_view strtime) {
    const auto parsed = Parse(strtime);
    // A text with a date is accepted too, and its date is dropped. A date alone gives 0, which is
    // midnight and no error.
    parsed.value_or(VornDateTime()).vornTime.toTime(time);
    return parsed ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNTIME_VALUE;
}

ErrorType VornTypeUtil::str2VornDate(uint32_t& date, std::string_view strdate) {
    const auto parsed = Parse(strdate);
    // A time alone gives the date 1-1-1, packed as 0x01010001.
    parsed.value_or(VornDateTime()).vornDate.toDate(date);
    return parsed ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNDATE_VALUE;
}

ErrorType VornTypeUtil::str2VornDateTime(uint64_t& datetime, std::string_view strdatetime) {
    const auto parsed = Parse(strdatetime);
    // A failure gives 0, which no success can: a parsed date has a year of at least 1.
    parsed.value_or(VornDateTime()).toDateTime(datetime);
    return parsed ? VORN_NO_ERROR : VORN_ERR_INVALID_VORNDATETIME_VALUE;
}
