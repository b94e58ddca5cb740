#pragma once

#include <coroutine>
#include <functional>
#include <memory>

namespace engine {

/// A procedure that waits over frames. Written as a coroutine, started with Component::Start:
///
///     Routine ShowForAWhile() {
///         label->SetText("3");
///         co_await Seconds(1);        // scaled time
///         co_await NextFrame();
///         co_await FadeOut();         // another routine
///         co_await Until([this] { return loaded; });
///     }
class Routine {
  public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept;
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

    struct Wait {
        enum class Kind { Frame, Seconds, FrameEnd, Condition } kind;
        float seconds = 0;
        std::function<bool()> condition;

        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle handle);
        void await_resume() const noexcept {}
    };
    struct Nested;
    Nested operator co_await() &&;

  private:
    friend class Routines;
    explicit Routine(Handle handle) : m_Handle(handle) {}
    Handle m_Handle;
};

inline Routine::Wait NextFrame() {
    return {Routine::Wait::Kind::Frame, 0, {}};
}
inline Routine::Wait Seconds(float seconds) {
    return {Routine::Wait::Kind::Seconds, seconds, {}};
}
inline Routine::Wait FrameEnd() {
    return {Routine::Wait::Kind::FrameEnd, 0, {}};
}
/// Asked once a frame.
inline Routine::Wait Until(std::function<bool()> condition) {
    return {Routine::Wait::Kind::Condition, 0, std::move(condition)};
}

}  // namespace engine
