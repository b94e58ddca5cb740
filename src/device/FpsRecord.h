#pragma once

/// Measures how many frames are drawn in a second, and notices when the device can't keep up.
class FpsRecord {
  public:
    /// Frames have been slow for a while. Ready for use: nothing in the game needs it yet.
    static inline bool KeepLowFps = false;
    /// None before OnCreate() and after OnDestory().
    static inline FpsRecord* instance = nullptr;

    void OnCreate();
    /// First thing in every frame.
    void OnUpdate();
    void OnDestory();

    /// While a scene loads, frames say nothing about the device.
    void Pause() { m_isPause = true; }
    void Resume();
    bool IsPause() const { return m_isPause; }
    /// Of the last half second.
    int GetFps() const { return static_cast<int>(m_Fps); }

  private:
    void UpdateKeepLowFps();

    double m_LastInterval = 0;  // real time
    int m_Frames = 0;
    float m_Fps = 0;
    bool m_isPause = false;
    // In a row. Neither begins anew when KeepLowFps changes: one frame may then change it back.
    int m_LowFpsFrameTimes = 0;
    int m_HighFpsFrameTimes = 0;
};
