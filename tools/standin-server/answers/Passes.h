#pragma once

#include "standin-server/Player.h"

namespace standin {

/// What he has earned in the open columns of a pass and not taken yet. It counts as taken then.
Things TakeFrom(const Player& player, proto::PassCard& pass);

}  // namespace standin
