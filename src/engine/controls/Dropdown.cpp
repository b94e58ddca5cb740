/*
 * Lets the player choose one of several texts from a list that exists only while it is open. Open
 * creates the blocker, copies the template and has FillList give each option a button; a tap on an
 * entry chooses its option and closes the list, a tap on the blocker just closes it. Every change
 * of the choice passes through Set, which clamps it, updates the caption and raises the event if
 * asked to.
 */
#include "engine/controls/Dropdown.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/Sorting.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

/// Gives an object its own canvas with this sorting order.
void SetOrder(Object& object, int order) {
    Canvas& canvas = *object.GetOrAdd<Canvas>();
    canvas.overrideSorting = true;
    canvas.SetSortingOrder(order);
    object.GetOrAdd<InputRaycaster>();
}

}  // namespace

void Dropdown::Describe(Fields& f) {
    f.Base<Selectable>();
    f("options", &Dropdown::m_Options);
    f("chosen", &Dropdown::m_Chosen);
    f("caption", &Dropdown::caption);
    f("list", &Dropdown::list);
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    // The entries of an open list stand for indices into the old options.
    Close();
    m_Options = std::move(options);
    // Clamps the old choice: if option 4 of 5 was chosen and 3 remain, it becomes 2 and onChanged
    // is raised. An index that still fits returns early, so the caption is updated separately
    // below.
    Set(m_Chosen, true);
    ShowChosen();
}

void Dropdown::Set(int option, bool notify) {
    const int last = static_cast<int>(m_Options.size()) - 1;
    // The lower limit comes last: without options, `last` is -1 and the result is 0. ShowChosen
    // therefore checks the index before it reads an option.
    option = std::max(std::min(option, last), 0);
    if (option == m_Chosen) return;
    m_Chosen = option;
    ShowChosen();
    if (notify) onChanged.Raise(option);
}

void Dropdown::ShowChosen() {
    const auto chosen = static_cast<size_t>(m_Chosen);
    if (caption) caption->SetText(chosen < m_Options.size() ? m_Options[chosen] : "");
}

void Dropdown::Enabled() {
    Selectable::Enabled();
    ShowChosen();
}

void Dropdown::Disabled() {
    Selectable::Disabled();
    Close();
}

void Dropdown::PointerClick(PointerEvent&) {
    Open();
}

void Dropdown::Open() {
    Canvas* canvas = Owner()->GetInParents<Canvas>();
    if (IsOpen() || !list || !canvas || !IsActiveAndOn() || !IsInteractable()) return;
    m_Blocker = CreateBlocker(canvas->RootCanvas());
    m_Shown = Copy(list, list->Parent());
    FillList();
    m_Shown->SetActive(true);
    SetOrder(*m_Shown, kHighestSortingOrder);
    if (!IsActiveAndOn()) Close();  // something in the list has closed the window
}

void Dropdown::FillList() {
    Button* first = m_Shown->GetInChildren<Button>(true);
    if (!first) return;
    Object* entry = first->Owner();
    entry->SetActive(!m_Options.empty());
    for (int i = 0; i < static_cast<int>(m_Options.size()); ++i) {
        // The template's own button serves option 0; the others get copies of it.
        if (i > 0) entry = Copy(first->Owner(), first->Owner()->Parent());
        if (Text* text = entry->GetInChildren<Text>(true)) text->SetText(m_Options[i]);
        entry->Get<Button>()->onClick.Add([this, i] {
            Choose(i);
            Close();
        });
    }
}

void Dropdown::Close() {
    // The fields are cleared before anything is destroyed, so a nested call of Close finds nothing
    // left to do.
    if (Object* shown = std::exchange(m_Shown, nullptr)) Destroy(shown);
    if (Object* blocker = std::exchange(m_Blocker, nullptr)) DestroyBlocker(blocker);
}

Object* Dropdown::CreateBlocker(Canvas* root) {
    Object* blocker = Object::Create("Blocker", root->Owner());
    blocker->AddBox()->FillParent();
    blocker->Add<Graphic>()->SetReceivesHits(true);
    blocker->Add<Button>()->onClick.Add(Callback<void()>::Of<&Dropdown::Close>(this));
    // One below the list, so that the entries stay in front of the blocker.
    SetOrder(*blocker, kHighestSortingOrder - 1);
    return blocker;
}

void Dropdown::DestroyBlocker(Object* blocker) {
    Destroy(blocker);
}

}  // namespace engine
