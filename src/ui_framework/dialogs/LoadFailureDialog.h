#pragma once

#include <string_view>

#include "engine_core/Callback.h"

/// What happens when the player goes on without the missing asset.
enum class LoadFallback { GoOn, ToLogin, ToLobby, Quit };

/// Tells the player that something could not be loaded, and asks whether to retry or go on without
/// it. Uses neither windows nor language files, because these may be what is missing.
void AskAfterFailedLoad(std::string_view assetName, engine::Callback<void()> onRetry,
                        LoadFallback fallback, engine::Callback<void()> onFallback);
