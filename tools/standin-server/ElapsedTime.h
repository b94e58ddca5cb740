#pragma once

#include "standin-server/Player.h"
#include "tables/lobby/GlobalParameters.h"

namespace standin {

// Durations in days count login days: letters, cards, passes and the opening event do not expire
// while a player is away, nor because a clock was wrong. Each day counts once, even when a clock is
// set back. Only sign-ins and the limits of offers follow the calendar, as their pages do.

/// Applies the time that has passed for a player: refills oil, begins a new day, and adds the
/// earnings of the abyss. True when something has changed; the client is told.
bool ApplyElapsedTime(Player& player);

/// Moves the start of passes and of the opening event forward by the days without a login, because
/// the client, too, counts the days since that start. Keeps it at midnight when the player travels
/// to another time zone. Must run before anything reads the start. True when the day or the time
/// zone has changed.
///
/// The event starts at `create_time`, which therefore is not the date of the player's creation.
/// Only a store would need that date, and there is none here.
bool SkipDays(Player& player);
/// The number of login days since a start that SkipDays() moves.
int32_t DaysSince(int32_t beginning);

/// Returns one of the game's parameters; 0 when it is not set.
int32_t ParameterOf(const Player& player, MobaResDBMeta::GlobalParameterType type, int index = 0);

/// Seconds since 1970, as stored in player data. The last time that fits is in January 2038, but a
/// clock may be ahead by any number of years: this stops earlier, which leaves room for all waits.
int32_t Now();
/// Days since 1970 in this machine's calendar, which the client uses, too.
int32_t DayOf(int64_t time);
int32_t Today();
/// Weeks since 1970, beginning on Mondays.
int32_t WeekOf(int32_t day);
/// The first second of a day.
int32_t StartOfDay(int32_t day);
/// The day of the current daily counts: today, unless a clock was set back to an earlier login day.
int32_t DayOf(const Player& player);

inline constexpr int32_t kHour = 3600;  // seconds

/// The whole hours of unclaimed earnings in the abyss, up to the limit.
int32_t UnclaimedAbyssHours(const Player& player);

}  // namespace standin
