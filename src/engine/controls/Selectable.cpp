/*
 * Tints a control by its state and lets a button answer clicks. IsInteractable() combines the
 * control's own flag with the canvas groups above it, and decides whether presses and clicks
 * count. ShowState() works the tint out afresh, so a change of state is only seen once it has run.
 */
#include "engine/controls/Selectable.h"

#include "engine/canvas/Canvas.h"
#include "engine/controls/PointerEvent.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"

namespace engine {

void Selectable::Describe(Fields& f) {
    f("targetGraphic", &Selectable::targetGraphic);
    f("normalColour", &Selectable::normalColour);
    f("pressedColour", &Selectable::pressedColour);
    f("disabledColour", &Selectable::disabledColour);
    f("interactable", &Selectable::m_Interactable);
}

bool Selectable::IsInteractable() const {
    if (!m_Interactable) return false;
    for (const Object* at = Owner(); at; at = at->Parent()) {
        const CanvasGroup* group = at->Box() ? at->Box()->Parts().group : nullptr;
        if (!group) continue;
        // A group's own flag counts even if it ignores its parents: that only ends the walk, so
        // groups higher up are not asked.
        if (!group->interactable) return false;
        if (group->ignoreParentGroups) break;
    }
    return true;
}

void Selectable::SetInteractable(bool interactable) {
    if (m_Interactable == interactable) return;
    m_Interactable = interactable;
    ShowState();
}

void Selectable::Enabled() {
    ShowState();
}

void Selectable::Disabled() {
    // Otherwise the control would still look pressed when Enabled() tints it again.
    m_Pressed = false;
}

void Selectable::PointerDown(PointerEvent&) {
    if (!IsInteractable()) return;
    Pointer::SetSelected(Owner());
    m_Pressed = true;
    ShowState();
}

void Selectable::PointerUp(PointerEvent&) {
    m_Pressed = false;
    ShowState();
}

void Selectable::ShowState() {
    Graphic* graphic = targetGraphic ? targetGraphic.Get() : Owner()->Get<Graphic>();
    if (!graphic) return;
    // Disabled wins over pressed, for a control switched off under the finger.
    graphic->SetTint(!IsInteractable() ? disabledColour : m_Pressed ? pressedColour : normalColour);
}

void Button::Describe(Fields& f) {
    f.Base<Selectable>();
    f("receiver", &Button::receiver);
    f("callWhenClicked", &Button::callWhenClicked);
}

void Button::PointerClick(PointerEvent&) {
    if (!IsInteractable()) return;
    onClick.Raise();
    if (receiver && !callWhenClicked.empty()) CallMethods(*receiver, callWhenClicked);
}

template ClassInfo& ClassOf<Button>();

}  // namespace engine
