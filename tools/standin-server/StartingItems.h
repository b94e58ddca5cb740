#pragma once

#include "net_messages/PlayerData.h"
#include "tables/RecordsFwd.h"

namespace standin {

class Tables;

/// Gives a player everything that all players own from the start. Keeps what is there, so this also
/// completes players who are older than a feature.
void AddStartingItems(proto::PlayerData& player, const Tables& tables);

/// The amount up to which oil refills by itself; some cards raise it.
int32_t MaxOil(const proto::PlayerData& player, const Tables& tables);

/// True when the player has a card that is still valid and includes this privilege.
bool HasPrivilege(const proto::PlayerData& player, const Tables& tables,
                  MobaResDBMeta::MonthCardAuthorityType privilege);

}  // namespace standin
