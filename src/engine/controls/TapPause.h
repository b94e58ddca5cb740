#pragma once

namespace engine {

/// A moment in which taps are ignored because something on the screen has just changed: the player
/// may have meant what was there before.
class TapPause {
  public:
    /// Does not shorten a pause that has already started.
    void Start(double seconds);
    void Stop() { m_End = 0; }
    /// True if the tap that is being handled was made during the pause, or before it.
    bool IsOn() const;

  private:
    double m_End = 0;  // in Clock::InputTime()
};

}  // namespace engine
