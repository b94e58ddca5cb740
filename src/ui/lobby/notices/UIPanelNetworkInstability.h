#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Tells during a networked battle what has become of the link to its server.
class UIPanelNetworkInstability : public UIIWindow {
  public:
    enum class NetWorkType : int32_t { DisNet, Connecting, RecoverGame, UnState, Nomal };

    static void Show(NetWorkType type);
    static void Hide();
    static bool IsShow();
    /// Long enough ago that it may tell of a slow link again.
    static bool IsCoolDown();

    /// True, and it says so, while the client is not where the server is.
    static bool CheckDisConnect();
    /// For each measured way there and back, in ms: a link that stays slow is told for a moment.
    static void UpdateNetInStaBility(int ping);

    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void OnHide() override;

  private:
    static std::string TextOf(NetWorkType type);

    engine::Ref<engine::Text> txtText;

    // Seconds of real time.
    static inline bool bStartDelay = false;  // since fLastTime the link is slow
    static inline double fLastTime = 0, fStartShowTime = 0, fStartCoolTime = 0;
};
