#pragma once

class UIBase;
class UIIWindow;

/// A tap of the player on a button of a window, while its handler runs. Windows that open meanwhile
/// were asked for by the player. If one loads slowly, the player may already be tapping elsewhere:
/// it then counts as opened by itself.
///
/// A window that opens by itself covers what the player was about to tap. If that tap could spend
/// money or close the window unseen, the window ignores taps for a moment
/// (`UIIWindow::IgnoresEarlyTaps()`). The same applies after a loading screen, where other buttons
/// stood a moment ago. If a window's own buttons move by themselves, it calls `IgnoreEarlyTaps()`.
///
/// A button may offer something more expensive as soon as it has sold, such as the next star. Its
/// window then calls `UIIWindow::IgnoreTapsBriefly()`, so that a double tap buys only once. So does
/// a window that opens with a button where the player has just tapped. Taps elsewhere are accepted.
/// If the first of two quick taps has changed what lies there, engine::Pointer already ignores the
/// second one.
///
/// Pop-ups that close with a tap anywhere are often tapped once too often. So the windows behind
/// them ignore further taps at that place for a moment, too.
class UITap {
  public:
    explicit UITap(UIBase& screen);
    ~UITap() { --s_InProgress; }
    UITap(const UITap&) = delete;
    UITap& operator=(const UITap&) = delete;

    bool IsAccepted() const { return m_IsAccepted; }
    static bool IsInProgress() { return s_InProgress > 0; }

    /// Closes such a pop-up. For a moment, the windows behind it ignore further taps at that place.
    static void CloseAndIgnoreTapsBriefly(UIIWindow& window);
    /// Call it when a dialog has closed by itself. For a moment, the windows behind it ignore taps,
    /// which may be meant for the dialog.
    static void IgnoreEarlyTapsInOpenWindows();

    /// How long taps are ignored, in seconds. Tests set it to 0.
    static inline float ignoreDuration = 0.5f;

  private:
    bool m_IsAccepted;
    static inline int s_InProgress = 0;
};
