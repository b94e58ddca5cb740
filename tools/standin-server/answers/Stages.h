#pragma once

#include "net_messages/Stage.h"
#include "standin-server/Player.h"

namespace standin {

// Kinds of stages.
inline constexpr int32_t kMain = 1, kAbyss = 2;

/// The stages of one kind that a player has open.
proto::all_level_info& StagesOf(Player& player, int32_t type);

/// The highest main stage that he has won; 0 for none.
int32_t FurthestWon(const proto::PlayerData& player);

/// The levels of the keeper's skills that he has; those of others, which open later, are missing.
std::vector<int32_t> SkillsOf(const Player& player);

/// What the set in use adds to the keeper: his pieces, and the effects of gems and relic.
void Arm(const Player& player, proto::server::S2cZelvoStartGameRsp& reply);

/// Sweeps, tries and doubled rewards are all there again.
void BeginDayOfStages(Player& player);

}  // namespace standin
