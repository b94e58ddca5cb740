#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine_core/Clock.h"

/// Formats times of day and durations for screens. Times are seconds since 1970; days begin at
/// midnight in the device's time zone.
class UITimeUtils {
  public:
    static engine::DateTime ConvertIntToDateTime(int64_t timeStamp);
    /// The last and the next midnight, by the server's time.
    static int64_t GetZeroClockTimeStamp();
    static int64_t GetTwentyFourClockTimeStamp();
    /// Converts a text such as "10:30:00" to seconds. Parts that are no numbers count as 0.
    static int64_t GetSecondsByHMS(std::string_view strTime, char strSplit);
    /// The timestamp of that time today.
    static int64_t GetTimeStamp(std::string_view strTime, char strSplit);

    static int GetDayOfWeek(int64_t timeStamp);  // 0: Sunday
    static std::string GetDayOfWeekWords(int week);
    /// "9:5" as a time of day in the player's language.
    static std::string GetHMFormat(std::string_view strTime, char strSplit);

    // Durations, from seconds. Units that a format does not show are dropped.
    static std::string GetTime(int time);   // 02:05
    static std::string GetTime2(int time);  // 01天01时01分01秒
    static std::string GetTime3(int time);  // 10天10时
    static std::string GetTime4(int time);  // 01:01:01
    static std::string GetTime5(int time);  // 12时30分
    static void GetTime(int time, int& day, int& hour, int& minute, int& sec);
};
