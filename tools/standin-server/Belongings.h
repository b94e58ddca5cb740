#pragma once

#include "net_messages/PlayerData.h"
#include "tables/RecordNames.h"

namespace standin {

class Tables;

/// Gives a player what everybody has from the start. What he has already stays, so this also
/// completes players that are older than a feature.
void GiveBelongings(proto::PlayerData& player, const Tables& tables);

/// How much oil comes back by itself; some cards add to it.
int32_t MostOil(const proto::PlayerData& player, const Tables& tables);

/// Whether a card allows it that he has bought and that still lasts.
bool HasRight(const proto::PlayerData& player, const Tables& tables,
              MobaResDBMeta::MonthCardAuthorityType right);

}  // namespace standin
