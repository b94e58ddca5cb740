/*
 * Drives a material number over time to dissolve an object. DissolveEffect is a small state
 * machine that waits, burns and ends, and may then start over; it works on the object's own
 * material. DissolveHeightEffect instead reads a curve by the time since it was enabled and writes
 * to the shared material.
 */
#include "display/effects/DissolveEffect.h"

#include "display/effects/MaterialOf.h"
#include "engine_core/Clock.h"

using engine::Clock;

void DissolveEffect::Describe(engine::Fields& f) {
    f("DissolveSpeed", &DissolveEffect::DissolveSpeed);
    f("IsReShow", &DissolveEffect::IsReShow);
    f("FirstStayTime", &DissolveEffect::FirstStayTime);
    f("EndStayTime", &DissolveEffect::EndStayTime);
    f("DissolveName", &DissolveEffect::DissolveName);
    f("StartValue", &DissolveEffect::StartValue);
}

void DissolveEffect::Enabled() {
    dissMaterial = OwnMaterialOf(*this);
    Reset();
}

void DissolveEffect::Reset() {
    state = DissolveEnum::Stay_State;
    usingTime = 0;
    burnAmount = static_cast<float>(StartValue);
    Show();
}

void DissolveEffect::Frame() {
    if (!dissMaterial) return;
    const float seconds = Clock::DeltaTime();
    if (state == DissolveEnum::Dissol_State) return Burn(seconds);
    // Without IsReShow the end state is final until Reset is called or the component is enabled
    // again.
    if (state == DissolveEnum::End_State && !IsReShow) return;

    usingTime += seconds;
    if (state == DissolveEnum::End_State) {
        if (usingTime > EndStayTime) Reset();
    } else if (usingTime > FirstStayTime) {
        state = DissolveEnum::Dissol_State;
        // Burn does not use this counter, so it has to be zero here for the wait in the end state
        // to start afresh.
        usingTime = 0;
    }
}

void DissolveEffect::Burn(float seconds) {
    // From 0 at a speed of 0.3, the amount passes 1 after about 3.3 seconds. A StartValue of 1 or
    // more counts down instead.
    burnAmount += (StartValue < 1 ? 1.0f : -1.0f) * seconds * DissolveSpeed;
    if (burnAmount > 1 || burnAmount < 0) state = DissolveEnum::End_State;
    Show();
}

void DissolveEffect::Show() {
    // Reset is public and may run before Enabled has fetched the material.
    if (dissMaterial) dissMaterial->Set(DissolveName, burnAmount);
}

namespace {
const engine::PropertyId kThreshold("_DissolveHighThreshold");
}

void DissolveHeightEffect::Describe(engine::Fields& f) {
    f("m_passoffCurve", &DissolveHeightEffect::m_passoffCurve);
    f("m_delayTime", &DissolveHeightEffect::m_delayTime);
}

void DissolveHeightEffect::Enabled() {
    dissMaterial = SharedMaterialOf(*this);
    m_starTime = Clock::Time();
    const auto& keys = m_passoffCurve.Keys();
    // Shows the start of the curve during the delay; the shared material may still hold the value
    // of an earlier run.
    if (dissMaterial && !keys.empty()) dissMaterial->Set(kThreshold, keys.front().value);
}

void DissolveHeightEffect::Frame() {
    // The difference is taken before narrowing to float, which keeps it precise when the clock has
    // run for long.
    const auto time = static_cast<float>(Clock::Time() - m_starTime) - m_delayTime;
    const auto& keys = m_passoffCurve.Keys();
    if (!dissMaterial || keys.empty() || time <= 0) return;
    // Past the last key, its value is held.
    dissMaterial->Set(kThreshold,
                      time > keys.back().time ? keys.back().value : m_passoffCurve.At(time));
}
