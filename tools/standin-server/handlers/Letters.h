#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Sends a letter with the text of a row of SystemMailDesc_Res. The client is told.
void SendLetter(Player& player, int32_t text, const ItemStacks& things,
                std::vector<std::string> params = {});

/// Begins a new day for letters and deletes expired ones.
void BeginDayOfLetters(Player& player);

}  // namespace standin
