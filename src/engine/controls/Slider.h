#pragma once

#include "engine/controls/Selectable.h"

namespace engine {

/// A horizontal slider, dragged by the player or showing progress.
class Slider : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<float> onChanged;
    /// Stretched from the left to the value. For a filled image, sets the fill amount instead.
    Ref<Object> fill;
    Ref<Object> handle;
    bool wholeNumbers = false;

    float Value() const { return m_Value; }
    void SetValue(float value) { Set(value, true); }  // clamped to the range
    void SetValueSilently(float value) { Set(value, false); }
    void SetRange(float min, float max);
    float Fraction() const;

    void Enabled() override;
    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;

  private:
    void Set(float value, bool notify);
    void Show();
    void Follow(const PointerEvent& event);
    float m_Value = 0, m_Min = 0, m_Max = 1;
    float m_GrabOffset = 0;  // how far right of its centre the handle was grabbed
};
extern template ClassInfo& ClassOf<Slider>();

}  // namespace engine
