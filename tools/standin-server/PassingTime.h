#pragma once

#include "standin-server/Player.h"
#include "tables/lobby/GlobalParameters.h"

namespace standin {

/// What time brings a player: oil, a new day, and what the floors of the abyss have earned. True
/// when it has brought something; his client is told.
bool PassTime(Player& player);

/// One of the game's parameters; 0 when it is not set.
int32_t ParameterOf(const Player& player, MobaResDBMeta::GlobalParameterType type, int place = 0);

/// Seconds since 1970, as players keep them.
int32_t Now();
/// The days since 1970, by the calendar of this machine, where the client looks too.
int32_t DayOf(int64_t time);
int32_t Today();
/// The same for weeks, which begin on Mondays.
int32_t WeekOf(int32_t day);
/// The day whose counts hold for him: today, unless a clock has come back to one that he has had.
int32_t DayOf(const Player& player);

/// For how many whole hours the floors have earned.
int32_t HoursOnTheHook(const Player& player);

}  // namespace standin
