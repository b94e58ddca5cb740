#pragma once

namespace engine {

/// A moment on the device's calendar, in the device's time zone.
struct DateTime {
    int year = 1970, month = 1, day = 1;  // month and day count from 1
    int hour = 0, minute = 0, second = 0, millisecond = 0;
    int weekday = 4;  // 0: Sunday
};

/// The time, in seconds since the program started. All but RealTime() and the calendar stand
/// still within a frame.
class Clock {
  public:
    /// Game time: runs at TimeScale(), and not at all while that is 0. Within a fixed step it is
    /// the step's own.
    static double Time();
    static float DeltaTime();
    static double UnscaledTime();
    static float UnscaledDeltaTime();
    /// For how long the player has looked on: little of a long frame counts, as it has shown him
    /// nothing new. What he taps meanwhile is meant for the picture before it.
    static double SeenTime();
    static int FrameCount();

    /// Read live. The calendar's functions and this one may be called from any thread.
    static double RealTime();

    static float TimeScale();
    static void SetTimeScale(float scale);

    /// Seconds since 1 January 1970, UTC.
    static double UnixTime();
    static DateTime ToLocal(double unixTime);
    static DateTime Now() { return ToLocal(UnixTime()); }

    /// The length of a fixed step.
    static constexpr float kFixedStep = 0.02f;

    // For the frame loop: BeginFrame(seconds), then one fixed step for every true of
    // BeginFixedStep(), which also ends the step before it.
    static void BeginFrame(double seconds);
    static bool BeginFixedStep();

    // For tests. From then on real time moves with the frames only.
    static void SetRealTime(double seconds);
    static void SetUnixTime(double seconds);
    /// Everything as at the program's start, real time live again.
    static void Reset();
};

}  // namespace engine
