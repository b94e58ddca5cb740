#pragma once

#include <vector>

#include "engine/core/Callback.h"

namespace engine {

/// Callbacks that are called together, in the order in which they were added. Raise() walks a
/// snapshot, so a listener may add, remove or clear listeners, its own entry included; those
/// removed meanwhile are skipped.
template <class... Args>
class Event {
  public:
    using Listener = Callback<void(Args...)>;

    void Add(Listener listener) {
        if (listener) m_Listeners.push_back(std::move(listener));
    }
    /// Takes off the first equal listener; false when there is none.
    bool Remove(const Listener& listener) {
        for (auto it = m_Listeners.begin(); it != m_Listeners.end(); ++it) {
            if (*it != listener) continue;
            m_Listeners.erase(it);
            return true;
        }
        return false;
    }
    void Clear() { m_Listeners.clear(); }
    bool Has(const Listener& listener) const {
        for (const Listener& known : m_Listeners)
            if (known == listener) return true;
        return false;
    }
    int Count() const { return static_cast<int>(m_Listeners.size()); }

    void Raise(Args... args) const {
        ForEach([&](const Listener& listener) { listener(args...); });
    }
    /// For who calls them in its own way.
    template <class Visitor>
    void ForEach(Visitor visit) const {
        if (m_Listeners.size() == 1) {
            const Listener only = m_Listeners.front();
            visit(only);
            return;
        }
        const std::vector<Listener> snapshot = m_Listeners;
        for (const Listener& listener : snapshot)
            if (Has(listener)) visit(listener);
    }

  private:
    std::vector<Listener> m_Listeners;
};

}  // namespace engine
