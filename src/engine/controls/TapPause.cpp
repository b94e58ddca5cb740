/*
 * Holds the latest requested end and compares it with when the tap was made, not handled.
 */
#include "engine/controls/TapPause.h"

#include <algorithm>

#include "engine/controls/PointerEvent.h"
#include "engine_core/Clock.h"

namespace engine {

void TapPause::Start(double seconds) {
    m_End = std::max(m_End, Clock::InputTime() + seconds);
}

bool TapPause::IsOn() const {
    return Pointer::TapTime() < m_End;
}

}  // namespace engine
