#include "engine_core/Event.h"

#include <algorithm>
#include <iterator>

namespace engine {

void AnyEvent::Add(AnyCallback listener) {
    if (listener) m_Listeners.push_back(std::move(listener));
}

bool AnyEvent::Remove(const AnyCallback& listener) {
    const auto newest = std::find(m_Listeners.rbegin(), m_Listeners.rend(), listener);
    if (newest == m_Listeners.rend()) return false;
    m_Listeners.erase(std::next(newest).base());
    return true;
}

bool AnyEvent::Has(const AnyCallback& listener) const {
    return std::ranges::find(m_Listeners, listener) != m_Listeners.end();
}

}  // namespace engine
