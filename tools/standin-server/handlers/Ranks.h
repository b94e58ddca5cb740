#pragma once

#include "standin-server/Player.h"

namespace standin {

/// All players are rewarded for each stage that any player has won. Sends these stages if the
/// player has not claimed all rewards yet, so that the lobby shows a dot.
void SendProgress(Player& player);

}  // namespace standin
