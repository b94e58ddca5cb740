#pragma once

class UIBase;
class UIIWindow;

/// A tap of the player on a button of a window, while its handler runs.
///
/// Players often tap where something has just changed: what they meant is covered or has moved, or
/// they tap once too often. Such a tap must not pay for anything or close a window unread. So
/// windows ignore taps for a moment:
///
/// - When a window opens: override `UIIWindow::IgnoresEarlyTaps()`. If the player has opened it, it
///   ignores only further taps at the same place. If it opens by itself, or so late that the player
///   may already be tapping elsewhere, it ignores all taps.
/// - When a tap changes what its button does, for example to buy the next star, which costs more:
///   call `UIIWindow::IgnoreRepeatedTaps()`. Taps elsewhere are accepted.
/// - When buttons move or change by themselves: call `UIIWindow::IgnoreAllTaps()`. Do not call it
///   each time the window is redrawn, but only if something has changed under the finger.
/// - When a window closes, the two functions below do the same for the windows behind it.
///
/// `ShopOffer` does this for each offer. `engine::Pointer` always ignores the second of two quick
/// taps if the first one has changed what lies there.
class UITap {
  public:
    explicit UITap(UIBase& screen);
    ~UITap() { --s_InProgress; }
    UITap(const UITap&) = delete;
    UITap& operator=(const UITap&) = delete;

    bool IsAccepted() const { return m_IsAccepted; }
    static bool IsInProgress() { return s_InProgress > 0; }

    /// Closes a pop-up that closes with a tap anywhere. Players often tap it once too often, so the
    /// windows behind it ignore further taps at that place.
    static void CloseAndIgnoreRepeatedTaps(UIIWindow& window);
    /// Call it when a window in front has closed by itself: the next tap may be meant for that one.
    static void IgnoreAllTapsInOpenWindows();

    /// How long taps are ignored, in seconds. Tests set it to 0.
    static inline float ignoreDuration = 0.5f;

  private:
    bool m_IsAccepted;
    static inline int s_InProgress = 0;
};
