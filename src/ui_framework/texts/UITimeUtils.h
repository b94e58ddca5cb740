#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine_core/Clock.h"

/// Times of day and durations as screens write them. Times are seconds since 1970; days begin when
/// they do where the device is.
class UITimeUtils {
  public:
    static engine::DateTime ConvertIntToDateTime(int64_t timeStamp);
    /// The server's last midnight, and the next.
    static int64_t GetZeroClockTimeStamp();
    static int64_t GetTwentyFourClockTimeStamp();
    /// Of "10:30:00": what is no number counts nothing.
    static int64_t GetSecondsByHMS(std::string_view strTime, char strSplit);
    /// That time today.
    static int64_t GetTimeStamp(std::string_view strTime, char strSplit);

    static int GetDayOfWeek(int64_t timeStamp);  // 0: Sunday
    static std::string GetDayOfWeekWords(int week);
    /// "9:5" as a time of day in the player's language.
    static std::string GetHMFormat(std::string_view strTime, char strSplit);

    // Durations, from seconds. What a form has no place for is left out.
    static std::string GetTime(int time);   // 02:05
    static std::string GetTime2(int time);  // 01天01时01分01秒
    static std::string GetTime3(int time);  // 10天10时
    static std::string GetTime4(int time);  // 01:01:01
    static std::string GetTime5(int time);  // 12时30分
    static void GetTime(int time, int& day, int& hour, int& minute, int& sec);
};
