#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

namespace engine {

/// What the controls share: can be switched off, and shows its state by colour. Setters of the
/// derived controls notify inside the call, and only when the value changes.
class Selectable : public Component {
  public:
    static void Describe(Fields& f);

    /// What takes the colours; none: the graphic on the same object.
    Ref<Graphic> targetGraphic;
    /// They come on top of the graphic's own colour.
    Colour normalColour = kWhite, pressedColour{0.8f, 0.8f, 0.8f, 1},
           disabledColour{0.6f, 0.6f, 0.6f, 0.7f};

    bool IsInteractable() const;  // its own flag and the canvas groups above
    void SetInteractable(bool interactable);

    // Whoever overrides one of these calls it too.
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
    void PointerClick(PointerEvent& event) override;
    void Submit() override;
};
extern template ClassInfo& ClassOf<Button>();

}  // namespace engine
