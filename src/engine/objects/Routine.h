#pragma once

#include <coroutine>
#include <exception>
#include <utility>

#include "engine_core/Callback.h"

namespace engine {

struct RunningRoutine;

/// A procedure that runs over several frames. Written as a coroutine, started with
/// Component::Start:
///
///     Routine ShowForAWhile() {
///         label->SetText("3");
///         co_await Seconds(1);        // scaled time
///         co_await NextFrame();
///         co_await FadeOut();         // another routine
///         co_await Until([this] { return loaded; });
///     }
///
/// Write it as a method, not as a lambda with captures: those no longer exist after the first wait.
class Routine {
  public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : m_Handle(std::exchange(other.m_Handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(m_Handle, other.m_Handle);
        return *this;
    }
    ~Routine() {
        if (m_Handle) m_Handle.destroy();
    }

    struct Wait {
        enum class Kind { Frame, Seconds, Condition } kind;
        float seconds = 0;
        Callback<bool()> condition;

        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle handle);
        void await_resume() const noexcept {}
    };
    struct Nested {
        Handle inner;

        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle outer);
        void await_resume() const;  // rethrows the exception that ended the inner one
    };
    Nested operator co_await() && { return {m_Handle}; }

  private:
    friend struct RunningRoutine;
    explicit Routine(Handle handle) : m_Handle(handle) {}
    Handle m_Handle;
};

struct Routine::promise_type {
    RunningRoutine* running = nullptr;
    Handle outer;  // the routine that waits for this one
    std::exception_ptr error;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
};

inline Routine::Wait NextFrame() {
    return {Routine::Wait::Kind::Frame, 0, {}};
}
inline Routine::Wait Seconds(float seconds) {
    return {Routine::Wait::Kind::Seconds, seconds, {}};
}
/// The condition is checked once per frame.
inline Routine::Wait Until(Callback<bool()> condition) {
    return {Routine::Wait::Kind::Condition, 0, std::move(condition)};
}

}  // namespace engine
