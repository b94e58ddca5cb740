#pragma once

#include "standin-server/Player.h"
#include "tables/lobby/Tasks.h"

namespace standin {

class Tables;

using TaskEvent = MobaResDBMeta::SystemTaskNeedActType;

/// Counts an event `times` times for all tasks, quests and passes that depend on it, and tells the
/// client. `param` is the money, stage or quest concerned.
///
/// Player::Grant() and Spend() already count money and gems.
void Count(Player& player, TaskEvent event, int32_t times = 1, int32_t param = 0);
/// Counts a purchase with real money: its price, and its worth in pearls.
void CountPayment(Player& player, int32_t yuan, int32_t pearls);

/// True when the event has ended for this player.
bool IsOver(const proto::PlayerData& player, const Tables& tables, int32_t activity);

/// Restarts daily counts, and ends or restarts what has run out. Adds the rewards that were earned
/// but not taken to `left`.
void BeginDayOfTasks(Player& player, ItemStacks& left);

}  // namespace standin
