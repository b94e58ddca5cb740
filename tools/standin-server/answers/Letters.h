#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Puts a letter into his box, with the text of a row of SystemMailDesc_Res. The client is told.
void SendLetter(Player& player, int32_t text, const Things& things,
                std::vector<std::string> params = {});

/// A new day has begun. Letters that are too old are thrown away.
void AgeLetters(Player& player);

}  // namespace standin
