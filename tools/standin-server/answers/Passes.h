#pragma once

#include "standin-server/Player.h"

namespace standin {

/// All of it: how far he is, what he has bought and taken, and when it began.
void TellPass(Player& player, const proto::PassCard& pass);

/// What he has earned in the open columns of a pass and not taken yet. It counts as taken then.
Things TakeFrom(const Player& player, proto::PassCard& pass);

}  // namespace standin
