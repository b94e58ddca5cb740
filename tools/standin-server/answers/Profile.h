#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Refuses a name that another player has, and those that no client lets pass.
void CheckName(const Player& player, const std::string& name);

}  // namespace standin
