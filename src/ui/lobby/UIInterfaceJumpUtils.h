#pragma once

#include "engine_core/Callback.h"
#include "ui_framework/UIWindowName.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
enum class UIInterfaceSkipType : int32_t;
}  // namespace MobaResDBMeta

/// Takes the player to another part of the game.
class UIInterfaceJumpUtils {
  public:
    /// Opens the place where a task or an event is done.
    static void Jump(MobaResDBMeta::UIInterfaceSkipType toType);
    /// Opens a page of the lobby and then calls `callBack`, which usually closes the previous
    /// window. If the page is locked, it only shows a tip.
    static void JumpHall(MobaResDBMeta::ResSystemType toType,
                         engine::Callback<void()> callBack = {});
    /// Replaces a page of the lobby with a window that fills the screen. The lobby stays until that
    /// window has loaded.
    static void LeaveLobby(UIWindowName page, UIWindowName next);
};
