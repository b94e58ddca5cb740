/*
 * Keeps the calls scheduled by all components in one list and makes those that are due when Run()
 * is called. Handlers may schedule or cancel calls meanwhile, so cancelling only clears an entry's
 * component, and Run() erases cleared entries at its end.
 */
#include "engine/objects/DelayedCalls.h"

#include <algorithm>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine/objects/Routines.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

struct DelayedCall {
    Component* component;  // null: cancelled or done
    const MethodInfo* method;
    double dueAt;
    float interval;
};

std::vector<DelayedCall>& TheCalls() {
    static auto* const calls = new std::vector<DelayedCall>;
    return *calls;
}

}  // namespace

void DelayedCalls::Run() {
    auto& calls = TheCalls();
    const double now = Clock::Time();
    // The count is taken first, so calls added by handlers wait for the next run. Each entry is
    // copied, as adding one may move the list's memory.
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        const DelayedCall call = calls[i];
        if (!call.component || call.dueAt > now) continue;
        // At most one call per frame, however short the interval.
        calls[i].dueAt = std::max(call.dueAt + call.interval, now);
        // A single call is cleared before it is made, so HasCall() no longer counts it inside the
        // method.
        if (call.interval <= 0) calls[i].component = nullptr;
        try {
            (*call.method)(*call.component);
        } catch (...) {
            ReportCaught(call.component);
        }
    }
    std::erase_if(calls, [](const DelayedCall& call) { return !call.component; });
}

void Component::CallLater(std::string_view method, float delay, float interval) {
    const MethodInfo* found = Class().Method(method);
    if (!found) {
        Console::Error("{0} has no method {1} that could be called", Class().name, method);
        return;
    }
    // MarkDead() has already cancelled the calls of a dead component, so a new entry would outlast
    // its memory.
    if (!IsAlive()) return;
    m_HasCalls = true;
    TheCalls().push_back({this, found, DueAfter(delay), interval});
}

void Component::CancelCalls(std::string_view method) {
    const MethodInfo* found = method.empty() ? nullptr : Class().Method(method);
    // An unknown name must stop here, because a null method below matches every call of the
    // component.
    if (!method.empty() && !found) return;
    for (DelayedCall& call : TheCalls())
        if (call.component == this && (!found || call.method == found)) call.component = nullptr;
}

bool Component::HasCall(std::string_view method) const {
    const MethodInfo* found = Class().Method(method);
    return std::ranges::any_of(TheCalls(), [&](const DelayedCall& call) {
        return call.component == this && call.method == found;
    });
}

}  // namespace engine
