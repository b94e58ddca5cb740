#pragma once

#include "standin-server/Player.h"
#include "standin-server/Tables.h"

namespace standin {

/// The bag is limited, as the client receives it in one packet. This many gems fill half of one.
inline constexpr int32_t kMaxGems = 500;

bool IsGem(const Player& player, int32_t item);
/// Refuses when the bag has no room for so many more gems.
void CheckRoomForGems(const Player& player, int32_t count);

/// Returns the gem with that number. Refuses when the player does not have it.
proto::ItemData& GemOf(Player& player, int32_t objID);
/// True when no set uses the gem.
bool IsUnused(const proto::ItemData& gem);

/// Adds a gem with a random effect to the bag.
proto::ItemData& CreateGem(Player& player, int32_t gemID);
/// Removes a gem of that kind which is neither locked nor in use.
proto::ItemData RemoveUnusedGem(Player& player, int32_t gemID);
void RemoveGem(Player& player, int32_t objID);
/// Returns a random effect of that quality. Avoids the kinds of the effects in `except`, unless
/// these are all kinds.
int32_t DrawEffect(int32_t quality, const std::vector<int32_t>& except);
/// Returns the id of the same kind of effect in another quality.
int32_t EffectOf(int32_t effect, int32_t quality);
int32_t QualityOf(const Tables& tables, int32_t gemID);

/// Returns the gem in a slot of a piece; 0 for none. To change it, use SetGem().
int32_t GemIn(Player& player, int32_t page, int32_t equipType, int32_t slot);
/// Updates both the piece and the gem, as the client reads both. 0 takes the gem out.
void SetGem(Player& player, int32_t page, int32_t equipType, int32_t slot, int32_t objID);

}  // namespace standin
