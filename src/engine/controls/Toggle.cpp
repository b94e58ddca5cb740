/*
 * Switches check marks on and off and lets the toggles of a group exclude each other. A toggle is
 * in its group's list only from Enabled() to Disabled(), so Active() searches just those. Clicks
 * and both setters go through Set(), which updates both toggles before it raises an event.
 */
#include "engine/controls/Toggle.h"

#include "engine/objects/Classes.h"

namespace engine {

void ToggleGroup::Describe(Fields& f) {
    f("allowNone", &ToggleGroup::allowNone);
}

Toggle* ToggleGroup::Active() const {
    for (Toggle* toggle : m_Toggles)
        if (toggle->IsChecked()) return toggle;
    return nullptr;
}

void Toggle::Describe(Fields& f) {
    f.Base<Selectable>();
    f("checked", &Toggle::m_Checked);
    f("checkmark", &Toggle::checkmark);
    f("group", &Toggle::m_Group);
}

void Toggle::Enabled() {
    Selectable::Enabled();
    ApplyChecked(m_Checked);
    Join();
}

void Toggle::Disabled() {
    Selectable::Disabled();
    Leave();
}

void Toggle::PointerClick(PointerEvent&) {
    if (IsInteractable()) SetChecked(!m_Checked);
}

void Toggle::Join() {
    if (!m_Group) return;
    // Looked up before this toggle joins the list; afterwards Active() could find this one
    // instead.
    Toggle* other = m_Checked ? m_Group->Active() : nullptr;
    m_Group->m_Toggles.push_back(this);
    if (other) UncheckOther(other, true);
}

void Toggle::Leave() {
    if (m_Group) std::erase(m_Group->m_Toggles, this);
}

void Toggle::Set(bool checked, bool notify) {
    if (checked == m_Checked) return;
    // While this toggle is inactive or off, the group has no say; Join() settles a conflict once
    // it is enabled.
    const ToggleGroup* group = IsActiveAndOn() ? m_Group.Get() : nullptr;
    if (group && !checked && !group->allowNone) return;
    Toggle* other = group && checked ? group->Active() : nullptr;
    ApplyChecked(checked);
    if (other) UncheckOther(other, notify);
    // Handlers may have chosen another toggle meanwhile.
    if (notify && m_Checked == checked) onChanged.Raise(checked);
}

void Toggle::ApplyChecked(bool checked) {
    m_Checked = checked;
    if (checkmark) checkmark->SetOn(checked);
}

void Toggle::UncheckOther(Toggle* other, bool notify) {
    other->ApplyChecked(false);
    if (notify) other->onChanged.Raise(false);
}

}  // namespace engine
