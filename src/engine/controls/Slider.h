#pragma once

#include "engine/controls/Selectable.h"

namespace engine {

/// A value from left to right, dragged by the player or shown as progress.
class Slider : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<float> onChanged;
    /// Reaches from the left to the value; a filled image is filled so far instead.
    Ref<Object> fill;
    Ref<Object> handle;
    bool wholeNumbers = false;

    float Value() const { return m_Value; }
    void SetValue(float value) { Set(value, true); }  // clamped to the range
    void SetValueSilently(float value) { Set(value, false); }
    void SetRange(float least, float most);
    float Fraction() const;

    void Enabled() override;
    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;

  private:
    void Set(float value, bool tell);
    void Show();
    void Follow(const PointerEvent& event);
    float m_Value = 0, m_Least = 0, m_Most = 1;
    float m_Grip = 0;  // how far right of the handle's middle it was taken
};
extern template ClassInfo& ClassOf<Slider>();

}  // namespace engine
