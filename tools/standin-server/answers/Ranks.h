#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Sends the server's progress: all players are rewarded for the furthest stage that anyone has
/// won. Sent without a request, so that the lobby shows a dot when there is a reward.
void TellProgress(Player& player);

}  // namespace standin
