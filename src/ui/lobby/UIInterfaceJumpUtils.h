#pragma once

#include "engine_core/Callback.h"
#include "ui_framework/UIWindowName.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
enum class UIInterfaceSkipType : int32_t;
}  // namespace MobaResDBMeta

/// Sends the player to another part of the game.
class UIInterfaceJumpUtils {
  public:
    /// To where a task or an event is done.
    static void Jump(MobaResDBMeta::UIInterfaceSkipType toType);
    /// To a page of the lobby; then `callBack`, which mostly closes the window that he comes from.
    /// While the page is locked a tip says so, and nothing happens.
    static void JumpHall(MobaResDBMeta::ResSystemType toType,
                         engine::Callback<void()> callBack = {});
    /// From a page of the lobby to a window that fills the screen. The lobby stays until that is
    /// there.
    static void LeaveLobby(UIWindowName page, UIWindowName next);
};
