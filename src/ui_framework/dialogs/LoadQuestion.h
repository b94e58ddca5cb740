#pragma once

#include <string_view>

#include "engine_core/Callback.h"

/// Where a player may go who does without what could not be loaded.
enum class WithoutIt { GoOn, ToLogin, ToLobby, Quit };

/// Tells the player that something could not be loaded, and asks: again, or without it? It needs
/// neither windows nor language files, which may be just what is missing.
void AskAfterFailedLoad(std::string_view what, engine::Callback<void()> again, WithoutIt choice,
                        engine::Callback<void()> without);
