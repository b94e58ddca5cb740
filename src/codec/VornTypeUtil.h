#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "codec/VornError.h"

class VornVisualBuf;

/// A time of day as packed in records: hour, minute and second, starting at bits 0, 16 and 24.
struct VornTime {
    int16_t nHour = 0;
    uint8_t bMin = 0;
    uint8_t bSec = 0;

    VornTime() = default;
    explicit VornTime(uint32_t time) { parse(time); }
    /// Sets the fields even if they are not a valid time; the result tells whether they are.
    VornError::ErrorType parse(uint32_t time);
    bool isValid() const;
    void toTime(uint32_t& time) const;
};

/// A date, packed in the same way: year, month and day.
struct VornDate {
    int16_t nYear = 0;
    uint8_t bMon = 0;
    uint8_t bDay = 0;

    VornDate() = default;
    explicit VornDate(uint32_t date) { parse(date); }
    VornError::ErrorType parse(uint32_t date);
    bool isValid() const;
    void toDate(uint32_t& date) const;
};

/// Date and time in 64 bits, with the date in the lower half.
struct VornDateTime {
    VornDate vornDate;
    VornTime vornTime;

    VornDateTime() = default;
    explicit VornDateTime(uint64_t datetime) { parse(datetime); }
    VornError::ErrorType parse(uint64_t datetime);
    bool isValid() const { return vornDate.isValid() && vornTime.isValid(); }
    void toDateTime(uint64_t& datetime) const;
};

/// Lengths of texts, and conversion of addresses, times and dates to and from text.
class VornTypeUtil {
  public:
    using ErrorType = VornError::ErrorType;

    /// The number of elements before the first zero, or of all.
    static int32_t cstrlen(std::span<const uint8_t> str);
    static int32_t wstrlen(std::span<const int16_t> str);

    static ErrorType vornIP2Str(VornVisualBuf& buf, uint32_t ip);
    static ErrorType vornTime2Str(VornVisualBuf& buf, uint32_t time);
    static ErrorType vornDate2Str(VornVisualBuf& buf, uint32_t date);
    static ErrorType vornDateTime2Str(VornVisualBuf& buf, uint64_t datetime);

    // Accept "127.0.0.1"; "2023-02-28", "23:59:59", or both with a space between. Others give 0.
    static ErrorType str2VornIP(uint32_t& ip, std::string_view strip);
    static ErrorType str2VornTime(uint32_t& time, std::string_view strtime);
    static ErrorType str2VornDate(uint32_t& date, std::string_view strdate);
    static ErrorType str2VornDateTime(uint64_t& datetime, std::string_view strdatetime);
};
