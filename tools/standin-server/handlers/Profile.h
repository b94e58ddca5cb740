#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Refuses names that are taken, and those that clients reject.
void CheckName(const Player& player, const std::string& name);

}  // namespace standin
