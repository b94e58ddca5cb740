/*
 * Runs coroutines over several frames on behalf of components. Component::Start() creates a
 * RunningRoutine and advances it to its first wait; after that, each Routines::Continue() resumes
 * the ones whose wait is over. An await only records what to wait for or which nested routine to
 * enter, and control then returns to the loop in Advance(). Ended entries stay in the shared list
 * until Continue() erases them, so other code may stop routines while the list is being walked.
 */
#include "engine/objects/Routine.h"

#include <memory>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine/objects/Routines.h"

namespace engine {

/// A started routine and the routines nested in it.
struct RunningRoutine {
    int id = 0;
    Component* owner = nullptr;
    Routine routine;
    Routine::Handle innermost;
    const Routine::Wait* wait = nullptr;  // of the innermost one, in its coroutine frame
    int waitsSince = 0;                   // frame
    double dueAt = 0;
    bool isOnStack = false;
    bool hasEnded = false;

    RunningRoutine(int id, Component* owner, Routine&& started)
        : id(id), owner(owner), routine(std::move(started)), innermost(routine.m_Handle) {
        innermost.promise().running = this;
    }

    void ContinueWhenDue();
    template <class Work>
    void Do(Work work);
    void Advance();
    void End();

  private:
    bool IsDue() const;
};

namespace {

using Kind = Routine::Wait::Kind;

struct Running {
    std::vector<std::unique_ptr<RunningRoutine>> all;
    int lastId = 0;
};

Running& TheRunning() {
    static auto* const running = new Running;
    return *running;
}

}  // namespace

bool RunningRoutine::IsDue() const {
    // A wait never ends in the frame in which it began, not even Seconds(0).
    if (waitsSince == Clock::FrameCount()) return false;
    if (wait->kind == Kind::Seconds) return Clock::Time() >= dueAt;
    return wait->kind == Kind::Frame || wait->condition();
}

/// Runs `work`. Afterwards, ends the routine if `work` threw an exception or stopped it.
template <class Work>
void RunningRoutine::Do(Work work) {
    isOnStack = true;
    try {
        work();
    } catch (...) {
        ReportCaught(owner);
        hasEnded = true;
    }
    isOnStack = false;
    if (hasEnded) End();
}

void RunningRoutine::ContinueWhenDue() {
    if (hasEnded || isOnStack) return;
    // The check runs inside Do() as well, so a condition that throws ends its routine instead of
    // the whole pass.
    Do([this] {
        if (IsDue()) Advance();
    });
}

/// Runs until the next wait. Enters nested routines and returns from those that have ended.
void RunningRoutine::Advance() {
    // Cleared because resuming destroys the old wait in the coroutine frame; a new value tells the
    // loop to stop.
    wait = nullptr;
    while (!wait && !hasEnded) {
        innermost.resume();
        if (!innermost.done()) continue;
        const auto& ended = innermost.promise();
        if (ended.outer) {
            // Resuming the outer routine runs Nested::await_resume(), which rethrows the error of
            // the inner one there.
            innermost = ended.outer;
        } else {
            hasEnded = true;
            if (ended.error) std::rethrow_exception(ended.error);
        }
    }
}

/// Ends the routine at once or, if it is running right now, at its next wait.
void RunningRoutine::End() {
    hasEnded = true;
    // A coroutine must not be destroyed while it runs, so Do() calls this again afterwards. The
    // move empties the handle, which makes repeated calls harmless.
    if (!isOnStack) const Routine destroyed = std::move(routine);
}

void Routine::Wait::await_suspend(Handle handle) {
    RunningRoutine& running = *handle.promise().running;
    running.wait = this;
    running.waitsSince = Clock::FrameCount();
    running.dueAt = DueAfter(seconds);
}

void Routine::Nested::await_suspend(Handle outer) {
    RunningRoutine* running = outer.promise().running;
    inner.promise().running = running;
    inner.promise().outer = outer;
    running->innermost = inner;
}

void Routine::Nested::await_resume() const {
    if (inner.promise().error) std::rethrow_exception(inner.promise().error);
}

void Routines::Continue() {
    auto& all = TheRunning().all;
    // The count is taken once, so routines started during the pass wait for the next one. An index
    // is used because starting one may reallocate the vector.
    for (size_t i = 0, count = all.size(); i < count; ++i) {
        RunningRoutine& running = *all[i];  // does not move when others are started
        running.ContinueWhenDue();
    }
    std::erase_if(all, [](const auto& running) { return running->hasEnded; });
}

int Component::Start(Routine routine) {
    if (!IsAlive()) return 0;
    auto& all = TheRunning().all;
    m_HasRoutines = true;
    all.push_back(
        std::make_unique<RunningRoutine>(++TheRunning().lastId, this, std::move(routine)));
    RunningRoutine& running = *all.back();
    running.Do([&running] { running.Advance(); });
    return running.hasEnded ? 0 : running.id;
}

void Component::Stop(int routine) {
    for (const auto& running : TheRunning().all)
        if (running->id == routine && running->owner == this) running->End();
}

void Component::StopRoutines() {
    auto& all = TheRunning().all;
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i]->owner == this) all[i]->End();
}

}  // namespace engine
