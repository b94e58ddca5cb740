#pragma once

#include <vector>

#include "engine_core/Callback.h"

namespace engine {

/// The part of an Event that does not depend on its arguments.
class AnyEvent {
  public:
    void Clear() { m_Listeners.clear(); }
    int Count() const { return static_cast<int>(m_Listeners.size()); }

  protected:
    void Add(AnyCallback listener);
    bool Remove(const AnyCallback& listener);
    bool Has(const AnyCallback& listener) const;

    std::vector<AnyCallback> m_Listeners;
};

/// A list of callbacks, called in the order in which they were added. Raise() iterates over a
/// snapshot, so listeners may add, remove or clear listeners, including themselves; a listener
/// removed meanwhile is not called.
template <class... Args>
class Event : public AnyEvent {
  public:
    using Listener = Callback<void(Args...)>;

    void Add(Listener listener) { AnyEvent::Add(std::move(listener)); }
    /// Removes the most recently added equal listener; false when there is none.
    bool Remove(const Listener& listener) { return AnyEvent::Remove(listener); }
    bool Has(const Listener& listener) const { return AnyEvent::Has(listener); }

    void Raise(Args... args) const {
        ForEach([&](const Listener& listener) { listener(args...); });
    }
    /// Passes each listener to `visit`, for callers that need more than a plain call.
    template <class Visitor>
    void ForEach(Visitor visit) const {
        if (m_Listeners.size() == 1) return visit(Listener(m_Listeners.front()));
        const std::vector<AnyCallback> snapshot = m_Listeners;
        for (const AnyCallback& listener : snapshot)
            if (AnyEvent::Has(listener)) visit(Listener(listener));
    }
};

}  // namespace engine
