#include "engine/framework/EventComponent.h"

#include <utility>

namespace engine {

void EventComponent::Deliver() {
    // What handlers fire is told in the next frame.
    for (const auto& tell : std::exchange(m_Queue, {})) Guarded(tell);
}

}  // namespace engine
