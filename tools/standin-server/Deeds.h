#pragma once

#include "standin-server/Player.h"
#include "tables/lobby/Tasks.h"

namespace standin {

class Tables;

using Deed = MobaResDBMeta::SystemTaskNeedActType;

/// This has happened so often: tasks, quests and passes that count it go on, and the client is
/// told. `what`: which money, stage or quest it was about.
///
/// Player::Give() and Take() count money and gems by themselves.
void Count(Player& player, Deed deed, int32_t times = 1, int32_t what = 0);
/// Real money: what it cost, and the pearls that it is worth.
void CountPayment(Player& player, int32_t yuan, int32_t pearls);

/// Whether an event has ended for that player.
bool IsOver(const proto::PlayerData& player, const Tables& tables, int32_t activity);

/// What is counted for a day, or runs for some, begins anew or ends. What he has earned in passes,
/// or paid for, and not taken comes by letter.
void BeginDayOfDeeds(Player& player);

}  // namespace standin
