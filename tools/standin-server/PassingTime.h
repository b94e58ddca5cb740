#pragma once

#include "standin-server/Player.h"
#include "tables/lobby/GlobalParameters.h"

namespace standin {

// A player's days are those on which he is here, each of them once, wherever a clock goes. Whatever
// lasts for days lasts for so many of these: letters, cards, passes, the event of his first days.
// So nothing ends while he is away, or because a clock was wrong. Only sign-ins and the limits of
// offers keep to the calendar, as their pages do.

/// What time brings a player: oil, a new day, and what the floors of the abyss have earned. True
/// when it has brought something; his client is told.
bool PassTime(Player& player);

/// Passes and the event are over so many days after the moment at which they began, as his client
/// counts them, too: so that moment skips every day that is none of his. Comes before all that
/// looks at it. True when it is another day than before.
///
/// The event begins at `create_time`, which is therefore not the date on which he was made. Only a
/// channel would want that one, and there is none here.
bool SkipDays(Player& player);
/// How many days of his have begun since.
int32_t DaysSince(int32_t beginning);

/// One of the game's parameters; 0 when it is not set.
int32_t ParameterOf(const Player& player, MobaResDBMeta::GlobalParameterType type, int place = 0);

/// Seconds since 1970, as players keep them.
int32_t Now();
/// The days since 1970, by the calendar of this machine, where the client looks too.
int32_t DayOf(int64_t time);
int32_t Today();
/// The same for weeks, which begin on Mondays.
int32_t WeekOf(int32_t day);
/// The first second of a day.
int32_t BeginningOf(int32_t day);
/// The day whose counts hold for him: today, unless a clock has come back to one that he has had.
int32_t DayOf(const Player& player);

/// For how many whole hours the floors have earned.
int32_t HoursOnTheHook(const Player& player);

}  // namespace standin
