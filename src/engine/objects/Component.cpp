/*
 * Passes questions about the box to the owner, and changes of the flag to Lifecycle::Sync().
 */
#include "engine/objects/Component.h"

#include "engine/objects/Lifecycle.h"

namespace engine {

RectTransform* Component::Box() const {
    return m_Owner ? m_Owner->Box() : nullptr;
}

void Component::SetOn(bool on) {
    if (m_On == on) return;
    m_On = on;
    if (m_Owner) Lifecycle::Sync(*this);
}

}  // namespace engine
