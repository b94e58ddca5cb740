/*
 * Turns presses and drags on a track into a value, and shows it by a fill and a handle. Follow()
 * converts the finger's position; Set() rounds and clamps the result and, if it is new, calls
 * Show() before raising the event. Fraction() leads back from the value to the layout.
 */
#include "engine/controls/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/controls/PointerEvent.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {

void Slider::Describe(Fields& f) {
    f.Base<Selectable>();
    f("value", &Slider::m_Value);
    f("least", &Slider::m_Min);
    f("most", &Slider::m_Max);
    f("wholeNumbers", &Slider::wholeNumbers);
    f("fill", &Slider::fill);
    f("handle", &Slider::handle);
}

float Slider::Fraction() const {
    return m_Max > m_Min ? (m_Value - m_Min) / (m_Max - m_Min) : 0;
}

void Slider::SetRange(float min, float max) {
    m_Min = min;
    m_Max = max;
    SetValue(m_Value);
    // Set() returns early if the value stays, yet its fraction may change: 5 is half of 0 to 10,
    // but a quarter of 0 to 20.
    Show();
}

void Slider::Set(float value, bool notify) {
    if (wholeNumbers) value = std::round(value);
    value = std::min(value, m_Max);
    if (!(value >= m_Min)) value = m_Min;  // also for NaN
    if (value == m_Value) return;
    m_Value = value;
    Show();
    if (notify) onChanged.Raise(value);
}

void Slider::Enabled() {
    Selectable::Enabled();
    Show();
}

void Slider::Show() {
    const float fraction = Fraction();
    Image* image = fill ? fill->Get<Image>() : nullptr;
    if (image && image->Type() == ImageType::Filled)
        image->SetFillAmount(fraction);
    else if (fill)
        fill->AddBox()->SetAnchorMax({fraction, fill->Box()->AnchorMax().y});
    if (!handle) return;
    RectTransform& box = *handle->AddBox();
    // Both anchors get the same x, so the handle moves without being stretched.
    box.SetAnchorMin({fraction, box.AnchorMin().y});
    box.SetAnchorMax({fraction, box.AnchorMax().y});
}

void Slider::PointerDown(PointerEvent& event) {
    Selectable::PointerDown(event);
    event.dragThreshold = 0;
    m_GrabOffset = 0;
    const RectTransform* knob = handle ? handle->Box() : nullptr;
    if (knob && knob->ContainsScreenPoint(event.position, event.camera)) {
        const auto local = knob->ScreenToLocal(event.position, event.camera);
        // Keeps the handle from jumping to centre itself under the finger.
        m_GrabOffset = local->x - knob->GetRect().Centre().x;
    } else {
        Follow(event);
    }
}

void Slider::Drag(PointerEvent& event) {
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    const Object* track = handle ? handle->Parent() : Owner();
    if (!track || !track->Box()) return;
    const auto local = track->Box()->ScreenToLocal(event.position, event.camera);
    const Rect area = track->Box()->GetRect();
    if (!local || area.width <= 0 || !IsInteractable()) return;
    // On a track from -100 that is 200 wide, a finger at 60 with an offset of 10 gives (60 - 10 +
    // 100) / 200 = 0.75. Beyond the ends the result leaves the range, and Set() clamps it.
    SetValue(LerpUnclamped(m_Min, m_Max, (local->x - m_GrabOffset - area.x) / area.width));
}

template ClassInfo& ClassOf<Slider>();

}  // namespace engine
