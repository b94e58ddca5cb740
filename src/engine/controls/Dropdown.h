#pragma once

#include <string>
#include <vector>

#include "engine/controls/Selectable.h"

namespace engine {

class Canvas;
class Text;

/// Shows the chosen option and, when tapped, all of them in a list. Behind the list, a blocker
/// covers the whole screen; tapping it closes the list.
class Dropdown : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<int> onChanged;
    Ref<Text> caption;
    /// The template of the list: an inactive object below this one, with a button that has a text.
    /// The shown list is a copy of it, with one copy of the button for each option.
    Ref<Object> list;

    void SetOptions(std::vector<std::string> options);
    int Chosen() const { return m_Chosen; }
    void Choose(int option) { Set(option, true); }  // clamped to the options
    void ChooseSilently(int option) { Set(option, false); }

    bool IsOpen() const { return m_Shown != nullptr; }
    void Open();
    void Close();

    void Enabled() override;
    void Disabled() override;
    void PointerClick(PointerEvent& event) override;

  protected:
    virtual Object* CreateBlocker(Canvas* root);
    virtual void DestroyBlocker(Object* blocker);

  private:
    void Set(int option, bool notify);
    void ShowChosen();
    void FillList();
    std::vector<std::string> m_Options;
    Ref<Object> m_Shown, m_Blocker;
    int m_Chosen = 0;
};

}  // namespace engine
