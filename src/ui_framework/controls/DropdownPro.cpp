/*
 * Adds notifications around the base dropdown's own steps. onClick runs before the base handles
 * the tap, and m_bActiveBlocker is already false when OnDestroyBlockerEvent runs.
 */
#include "ui_framework/controls/DropdownPro.h"

#include "engine/objects/Classes.h"

void DropdownPro::Describe(engine::Fields& f) {
    f.Base<engine::Dropdown>();
}

void DropdownPro::PointerClick(engine::PointerEvent& event) {
    onClick();
    Dropdown::PointerClick(event);
}

engine::Object* DropdownPro::CreateBlocker(engine::Canvas* root) {
    m_bActiveBlocker = true;
    return Dropdown::CreateBlocker(root);
}

void DropdownPro::DestroyBlocker(engine::Object* blocker) {
    Dropdown::DestroyBlocker(blocker);
    m_bActiveBlocker = false;
    OnDestroyBlockerEvent();
}
