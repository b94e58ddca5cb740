#pragma once

#include "net_messages/Stage.h"
#include "standin-server/Player.h"

namespace standin {

// Kinds of stages.
inline constexpr int32_t kMain = 1, kAbyss = 2;

/// Returns the stages of one kind that are open to the player.
proto::all_level_info& StagesOf(Player& player, int32_t type);

/// Returns the highest main stage that the player has won; 0 for none.
int32_t HighestWonStage(const proto::PlayerData& player);

/// Returns the ids of the keeper's skills at their current levels, without those that are still
/// locked.
std::vector<int32_t> SkillsOf(const Player& player);

/// Adds the equipment of the active set, with the effects of gems and relic.
void FillEquipment(const Player& player, proto::server::S2cZelvoStartGameRsp& reply);

/// Resets the day's sweeps, tries and doubled rewards.
void BeginDayOfStages(Player& player);

}  // namespace standin
