#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Everybody is rewarded for how far somebody has come. He is told unasked, so that the lobby has a
/// dot for what waits for him.
void TellProgress(Player& player);

}  // namespace standin
