/*
 * Runs the current procedure and switches to the requested one after its Update(), so that Leave()
 * does not interrupt it.
 */
#include "engine/framework/ProcedureComponent.h"

#include <utility>

#include "engine/objects/Callbacks.h"

namespace engine {

int64_t ProcedureComponent::TakeData(std::string_view name) {
    const auto found = m_Data.find(name);
    return found == m_Data.end() ? 0 : m_Data.extract(found).mapped();
}

void ProcedureComponent::Update() {
    if (!m_Current) return;
    Guarded([this] { m_Current->Update(); });
    if (m_Next) Change();
}

void ProcedureComponent::Change() {
    if (m_Current) Guarded([this] { m_Current->Leave(); });
    // Clears m_Next before Enter(), so that a change requested in there is kept for the next
    // Update().
    m_Current = std::exchange(m_Next, nullptr);
    m_Current->m_Machine = this;
    Guarded([this] { m_Current->Enter(); });
}

}  // namespace engine
