#pragma once

/// Measures the frame rate, and detects when the device cannot keep up.
class FpsRecord {
  public:
    /// Frames have been slow for a while. Not used by the game yet.
    static inline bool KeepLowFps = false;
    /// Null before OnCreate() and after OnDestory().
    static inline FpsRecord* instance = nullptr;

    void OnCreate();
    /// Call it first in every frame.
    void OnUpdate();
    void OnDestory();

    /// Call it while a scene loads, as the frame rate then says nothing about the device.
    void Pause() { m_isPause = true; }
    void Resume();
    bool IsPause() const { return m_isPause; }
    /// Returns the frame rate of the last half second.
    int GetFps() const { return static_cast<int>(m_Fps); }

  private:
    void UpdateKeepLowFps();

    double m_LastInterval = 0;  // real time
    int m_Frames = 0;
    float m_Fps = 0;
    bool m_isPause = false;
    // Consecutive frames. Not reset when KeepLowFps changes, so a single frame may change it back.
    int m_LowFpsFrameTimes = 0;
    int m_HighFpsFrameTimes = 0;
};
