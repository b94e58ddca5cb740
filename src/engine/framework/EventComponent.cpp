#include "engine/framework/EventComponent.h"

#include <utility>

namespace engine {

void EventComponent::Deliver() {
    // Events fired by handlers are delivered in the next frame.
    for (const auto& callback : std::exchange(m_Queue, {})) Guarded(callback);
}

}  // namespace engine
