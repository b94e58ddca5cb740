#include "engine_core/Event.h"

#include <algorithm>

namespace engine {

void AnyEvent::Add(AnyCallback listener) {
    if (listener) m_Listeners.push_back(std::move(listener));
}

bool AnyEvent::Remove(const AnyCallback& listener) {
    const auto found = std::find(m_Listeners.begin(), m_Listeners.end(), listener);
    if (found == m_Listeners.end()) return false;
    m_Listeners.erase(found);
    return true;
}

bool AnyEvent::Has(const AnyCallback& listener) const {
    return std::find(m_Listeners.begin(), m_Listeners.end(), listener) != m_Listeners.end();
}

}  // namespace engine
