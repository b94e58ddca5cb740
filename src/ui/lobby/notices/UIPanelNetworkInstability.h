#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Shows the state of the connection to the server during a networked battle.
class UIPanelNetworkInstability : public UIIWindow {
  public:
    enum class NetWorkType : int32_t { DisNet, Connecting, RecoverGame, UnState, Nomal };

    static void Show(NetWorkType type);
    static void Hide();
    static bool IsShow();
    /// True when the last warning about a slow connection was long enough ago.
    static bool IsCoolDown();

    /// Returns true, and shows why, while the client reconnects or catches up with the server.
    static bool CheckDisConnect();
    /// Takes every measured ping, in ms. Briefly warns if the connection stays slow.
    static void UpdateNetInStaBility(int ping);

    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void OnHide() override;

  private:
    static std::string TextOf(NetWorkType type);

    engine::Ref<engine::Text> txtText;

    // Seconds of real time.
    static inline bool bStartDelay = false;  // slow since fLastTime
    static inline double fLastTime = 0, fStartShowTime = 0, fStartCoolTime = 0;
};
