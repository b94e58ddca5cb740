#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/controls/Dropdown.h"

/// A dropdown that reports taps and the closing of its list.
class DropdownPro : public engine::Dropdown {
  public:
    static void Describe(engine::Fields& f);

    engine::Callback<void()> OnDestroyBlockerEvent, onClick;
    /// True while the list is open.
    bool m_bActiveBlocker = false;

    void PointerClick(engine::PointerEvent& event) override;

  protected:
    engine::Object* CreateBlocker(engine::Canvas* root) override;
    void DestroyBlocker(engine::Object* blocker) override;
};
