#pragma once

#include "standin-server/Player.h"
#include "standin-server/Tables.h"

namespace standin {

/// A bag has an end, as all of it comes to the client in one packet. These are half of one.
inline constexpr int32_t kMostGems = 500;

bool IsGem(const Player& player, int32_t item);
/// Refuses so many more gems than a bag holds.
void CheckRoomForGems(const Player& player, int32_t count);

/// The gem of that number; refuses when he has none.
proto::ItemData& GemOf(Player& player, int32_t objID);
/// No set wears it.
bool IsFree(const proto::ItemData& gem);

/// One that is his from now on, with an effect of its own.
proto::ItemData& NewGem(Player& player, int32_t gemID);
/// One of a kind that he neither wears nor has locked.
proto::ItemData TakeGem(Player& player, int32_t gemID);
void RemoveGem(Player& player, int32_t objID);
/// Any kind of effect but these, as long as there is another, as strong as the quality makes it.
int32_t DrawEffect(int32_t quality, const std::vector<int32_t>& except);
/// The same kind of effect in a gem of that quality.
int32_t EffectOf(int32_t effect, int32_t quality);
int32_t QualityOf(const Tables& tables, int32_t gemID);

/// The gem in a slot of a piece; 0 = none. To change it, use SetGem().
int32_t GemIn(Player& player, int32_t page, int32_t equipType, int32_t slot);
/// Written down with the piece and with the gem, as the client reads both. 0 takes the gem out.
void SetGem(Player& player, int32_t page, int32_t equipType, int32_t slot, int32_t objID);

}  // namespace standin
