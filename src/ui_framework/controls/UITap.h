#pragma once

class UIBase;
class UIIWindow;

/// A tap of the player on a button of a window, while its handler runs. Windows that open meanwhile
/// were asked for by the player.
///
/// A window that opens by itself covers what the player was about to tap. So if taps in it may cost
/// something (`UIIWindow::AsksPrice()`), it ignores them for a moment. The same applies after a
/// loading screen, where other buttons stood a moment ago.
///
/// A button may offer something more expensive as soon as it has sold, such as the next star. Its
/// window then calls `UIIWindow::IgnoreTapsBriefly()`, so that a double tap buys only once. So does
/// a window that opens with a button where the player has just tapped. Taps elsewhere are heard. If
/// the first of two quick taps has changed what lies there, engine::Pointer already ignores the
/// second one.
///
/// Pop-ups that close with a tap anywhere are often tapped once too often. So the windows behind
/// them ignore further taps at that place for a moment, too.
class UITap {
  public:
    explicit UITap(UIBase& screen);
    ~UITap() { --s_UnderWay; }
    UITap(const UITap&) = delete;
    UITap& operator=(const UITap&) = delete;

    bool IsHeard() const { return m_IsHeard; }
    static bool IsUnderWay() { return s_UnderWay > 0; }

    /// Closes such a pop-up. For a moment, the windows behind it ignore further taps at that place.
    static void CloseAndIgnoreTapsBriefly(UIIWindow& window);

    /// How long taps are ignored. Tests set it to 0.
    static inline float secondsWithoutTaps = 0.5f;

  private:
    bool m_IsHeard;
    static inline int s_UnderWay = 0;
};
