#pragma once

#include <string>

#include "engine/canvas/Graphic.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

namespace engine {

/// Base class of controls: can be disabled, and shows its state by colour. Setters of derived
/// controls raise their event within the call, and only when the value changes.
class Selectable : public Component {
  public:
    static void Describe(Fields& f);

    /// The graphic that shows the colours; null: the one on the same object.
    Ref<Graphic> targetGraphic;
    /// Multiplied with the graphic's own colour.
    Colour normalColour = kWhite, pressedColour{0.8f, 0.8f, 0.8f, 1},
           disabledColour{0.6f, 0.6f, 0.6f, 0.7f};

    bool IsInteractable() const;  // its own flag and the canvas groups above
    void SetInteractable(bool interactable);

    // Overrides must call the base version.
    void Enabled() override;
    void Disabled() override;
    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;

  private:
    void ShowState();
    bool m_Interactable = true;
    bool m_Pressed = false;
};

class Button : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<> onClick;
    /// For templates: a registered method to call on each click, on all components of `receiver`
    /// that have it.
    Ref<Object> receiver;
    std::string callWhenClicked;
    void PointerClick(PointerEvent& event) override;
};
extern template ClassInfo& ClassOf<Button>();

}  // namespace engine
