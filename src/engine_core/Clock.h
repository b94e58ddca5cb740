#pragma once

namespace engine {

/// A local date and time, in the device's time zone.
struct DateTime {
    int year = 1970, month = 1, day = 1;  // month and day count from 1
    int hour = 0, minute = 0, second = 0, millisecond = 0;
    int weekday = 4;  // 0: Sunday
};

/// Times in seconds since the program started. RealTime() and the calendar functions are read live;
/// all others only change between frames and fixed steps.
class Clock {
  public:
    /// Game time, which TimeScale() speeds up, slows down or stops. Within a fixed step, the time
    /// of that step.
    static double Time();
    static float DeltaTime();
    static double UnscaledTime();
    static float UnscaledDeltaTime();
    /// Time in which the player could react to the screen. A long frame counts for a fraction of a
    /// second only: it shows nothing new, so taps made meanwhile are meant for the previous
    /// picture.
    static double InputTime();
    static int FrameCount();

    /// Thread-safe, like the calendar functions.
    static double RealTime();

    static float TimeScale();
    static void SetTimeScale(float scale);

    /// Seconds since 1 January 1970, UTC.
    static double UnixTime();
    static DateTime ToLocal(double unixTime);
    static DateTime Now() { return ToLocal(UnixTime()); }

    /// The length of a fixed step.
    static constexpr float kFixedStep = 0.02f;

    // For the frame loop: call BeginFrame(seconds), then run one fixed step each time
    // BeginFixedStep() returns true. Each call also ends the step before it.
    static void BeginFrame(double seconds);
    static bool BeginFixedStep();

    // For tests. After SetRealTime(), real time advances only with the frames.
    static void SetRealTime(double seconds);
    static void SetUnixTime(double seconds);
    /// Restores the state at program start; real time is live again.
    static void Reset();
};

}  // namespace engine
