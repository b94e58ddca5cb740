#pragma once

#include <vector>

#include "engine/controls/Selectable.h"

namespace engine {

class Toggle;

/// At most one of its active toggles is on. Without `allowNone`, a toggle that is on only goes off
/// when another one goes on.
class ToggleGroup : public Component {
  public:
    static void Describe(Fields& f);
    bool allowNone = false;
    Toggle* Active() const;  // the one that is on, or null

  private:
    friend class Toggle;
    std::vector<Toggle*> m_Toggles;
};

/// In a group, the toggle that goes off raises its event first, then the one that goes on.
class Toggle : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<bool> onChanged;
    Ref<Graphic> checkmark;  // shown while it is on

    bool IsChecked() const { return m_Checked; }
    void SetChecked(bool checked) { Set(checked, true); }
    void SetCheckedSilently(bool checked) { Set(checked, false); }
    ToggleGroup* Group() const { return m_Group; }

    void Enabled() override;
    void Disabled() override;
    void PointerClick(PointerEvent& event) override;

  private:
    void Set(bool checked, bool notify);
    void ApplyChecked(bool checked);
    void UncheckOther(Toggle* other, bool notify);
    void Join();
    void Leave();
    Ref<ToggleGroup> m_Group;
    bool m_Checked = false;
};

}  // namespace engine
