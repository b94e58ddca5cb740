#pragma once

class UIBase;
class UIIWindow;

/// The player's tap on a button of a window, as long as that does what it does. Whatever opens then
/// he has asked for.
///
/// A window that opens by itself covers what his thumb was about to touch. So when it asks a price
/// (`UIIWindow::AsksPrice()`) it hears no taps at first. Nor does such a page after a loading
/// screen: its buttons stand where others were a moment ago.
///
/// The same holds for a button that offers something dearer as soon as it has sold, such as the
/// next star: its window calls `UIIWindow::LetPlayerLook()`, so that a double tap buys once. And so
/// does one that opens with a button where the player has just tapped.
///
/// One that came by itself and goes with a tap anywhere is often tapped once too many. So what lay
/// behind it hears none at first, either.
class UITap {
  public:
    explicit UITap(UIBase& screen);
    ~UITap() { --s_UnderWay; }
    UITap(const UITap&) = delete;
    UITap& operator=(const UITap&) = delete;

    bool IsHeard() const { return m_IsHeard; }
    static bool IsUnderWay() { return s_UnderWay > 0; }

    /// Closes such a window.
    static void Away(UIIWindow& window);

    /// Tests tap at once, and set it to 0.
    static inline float secondsToLook = 0.5f;

  private:
    bool m_IsHeard;
    static inline int s_UnderWay = 0;
};
