/*
 * Backs every Ref with a process-wide table of slots. A Referable takes a slot when constructed,
 * and Die() empties the slot, raises its generation and offers it for reuse, so a Ref holding the
 * older generation resolves to null.
 */
#include "engine/objects/Ref.h"

#include <vector>

namespace engine {
namespace {

struct Slot {
    Referable* target = nullptr;
    uint32_t generation = 0;
};

struct Slots {
    std::vector<Slot> all{1};  // slot 0 is never used
    std::vector<uint32_t> free;
};

/// Never destroyed, as static objects may hold references until the process ends.
Slots& TheSlots() {
    static auto* const slots = new Slots;
    return *slots;
}

}  // namespace

Referable::Referable() {
    Slots& slots = TheSlots();
    if (slots.free.empty()) {
        m_Slot = static_cast<uint32_t>(slots.all.size());
        slots.all.emplace_back();
    } else {
        m_Slot = slots.free.back();
        slots.free.pop_back();
    }
    slots.all[m_Slot].target = this;
    m_Generation = slots.all[m_Slot].generation;
}

Referable::~Referable() {
    Die();
}

void Referable::Die() {
    if (!m_Alive) return;
    m_Alive = false;
    Slots& slots = TheSlots();
    slots.all[m_Slot].target = nullptr;
    // A Ref made at generation 0 stops matching once this is 1, even after a new object has taken
    // the slot.
    ++slots.all[m_Slot].generation;
    slots.free.push_back(m_Slot);
}

Referable* AnyRef::Target() const {
    const Slot& slot = TheSlots().all[m_Slot];
    return slot.generation == m_Generation ? slot.target : nullptr;
}

}  // namespace engine
