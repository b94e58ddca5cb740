/*
 * Converts between timestamps, times of day and durations, and formats them for display. Today's
 * times are built on the last midnight, which is found from the server's time and the local clock
 * fields. The duration formats all split the seconds with the same GetTime overload and differ
 * just in which of the four units their pattern mentions.
 */
#include "ui_framework/texts/UITimeUtils.h"

#include "engine_core/Parse.h"
#include "session/UIMainContext.h"
#include "texts/General.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UILanguageUtils.h"

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

/// `format` refers to the days, hours, minutes and seconds as {0} to {3}.
std::string FormatTime(int time, std::string_view format) {
    int day = 0, hour = 0, minute = 0, sec = 0;
    UITimeUtils::GetTime(time, day, hour, minute, sec);
    return engine::Format(format, day, hour, minute, sec);
}

std::string InLanguage(int time, std::string_view chinese, std::string_view english) {
    return FormatTime(time, UILanguageUtils::Choose(chinese, english));
}

}  // namespace

engine::DateTime UITimeUtils::ConvertIntToDateTime(int64_t timeStamp) {
    return engine::Clock::ToLocal(static_cast<double>(timeStamp));
}

int64_t UITimeUtils::GetZeroClockTimeStamp() {
    const int64_t now = UIMainContext::GetServerTime();
    const engine::DateTime local = ConvertIntToDateTime(now);
    // Takes off the part of the day that has passed: at 10:30:05 that is 36000 + 1800 + 5 = 37805
    // seconds.
    return now - local.hour * kHour - local.minute * kMinute - local.second;
}

int64_t UITimeUtils::GetTwentyFourClockTimeStamp() {
    return GetZeroClockTimeStamp() + kDay;
}

int64_t UITimeUtils::GetSecondsByHMS(std::string_view strTime, char strSplit) {
    int64_t seconds = 0, unit = kHour;
    for (const std::string_view part : engine::Split(strTime, strSplit)) {
        seconds += engine::ParseInt(part).value_or(0) * unit;
        // The unit goes from hours to minutes to seconds and then stays there. "10:30:00" gives
        // 36000 + 1800 = 37800, and so does "10:30".
        unit = unit == kHour ? kMinute : 1;
    }
    return seconds;
}

int64_t UITimeUtils::GetTimeStamp(std::string_view strTime, char strSplit) {
    return GetZeroClockTimeStamp() + GetSecondsByHMS(strTime, strSplit);
}

int UITimeUtils::GetDayOfWeek(int64_t timeStamp) {
    return ConvertIntToDateTime(timeStamp).weekday;
}

std::string UITimeUtils::GetDayOfWeekWords(int week) {
    // The order must match the weekday numbers of GetDayOfWeek, where Sunday is 0.
    constexpr int kSundayToSaturday[] = {Texts::Sunday,    Texts::Monday,   Texts::Tuesday,
                                         Texts::Wednesday, Texts::Thursday, Texts::Friday,
                                         Texts::Saturday};
    if (week < 0 || week > 6) return {};
    return UIManager::Instance()->GetLanguageByKey(kSundayToSaturday[week]);
}

std::string UITimeUtils::GetHMFormat(std::string_view strTime, char strSplit) {
    std::string hourAndMinute[2];
    const auto parts = engine::Split(strTime, strSplit);
    // Parts after the second are ignored, so "9:5:30" gives "09" and "05" like "9:5". A part that
    // is missing or no number stays an empty string.
    for (size_t i = 0; i < parts.size() && i < 2; ++i)
        if (const auto number = engine::ParseInt(parts[i]))
            hourAndMinute[i] = engine::Format("{0:D2}", *number);
    return UIManager::Instance()->GetLanguageByKey(Texts::HourAndMinute, hourAndMinute[0],
                                                   hourAndMinute[1]);
}

// Each remainder removes the larger units before the division: 93784 becomes 1 day, 2 hours, 3
// minutes and 4 seconds. A negative time gives parts that are negative or zero.
void UITimeUtils::GetTime(int time, int& day, int& hour, int& minute, int& sec) {
    day = time / kDay;
    hour = time % kDay / kHour;
    minute = time % kHour / kMinute;
    sec = time % kMinute;
}

std::string UITimeUtils::GetTime(int time) {
    // Whole hours vanish instead of adding to the minutes: 3725 seconds, which is 1:02:05, shows
    // as "02:05".
    return FormatTime(time, "{2:D2}:{3:D2}");
}

std::string UITimeUtils::GetTime2(int time) {
    // Only the Chinese pattern pads the days: 90061 seconds start with "01天" there and with "1d"
    // in English.
    return InLanguage(time, "{0:D2}天{1:D2}时{2:D2}分{3:D2}秒", "{0}d {1:D2}h {2:D2}m {3:D2}s");
}

std::string UITimeUtils::GetTime3(int time) {
    return InLanguage(time, "{0:D2}天{1:D2}时", "{0}d {1:D2}h");
}

std::string UITimeUtils::GetTime4(int time) {
    // Days are dropped here, so 90061 seconds show as "01:01:01", the same as 3661.
    return FormatTime(time, "{1:D2}:{2:D2}:{3:D2}");
}

std::string UITimeUtils::GetTime5(int time) {
    // Seconds are cut off, not rounded: 59 seconds still count as 0 minutes.
    return InLanguage(time, "{1:D2}时{2:D2}分", "{1:D2}h {2:D2}m");
}
