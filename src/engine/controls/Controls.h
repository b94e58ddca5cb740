#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/core/Event.h"
#include "engine/objects/Component.h"

namespace engine {

class Text;

/// What the controls share: can be switched off, and shows its state by colour. Setters of the
/// derived controls notify inside the call, and only when the value changes.
class Selectable : public Component {
  public:
    static void Describe(Fields& f);

    Ref<Graphic> targetGraphic;
    Colour normalColour = kWhite, pressedColour{0.8f, 0.8f, 0.8f, 1},
           disabledColour{0.6f, 0.6f, 0.6f, 0.7f};

    bool IsInteractable() const;  // its own flag and the canvas groups above
    void SetInteractable(bool interactable);

    void Enabled() override;
    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;

  protected:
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

class Toggle;

/// At most one toggle on; tapping the one that is on changes nothing unless `allowNone`.
class ToggleGroup : public Component {
  public:
    static void Describe(Fields& f);
    bool allowNone = false;
    Toggle* Active() const;
    const std::vector<Toggle*>& Toggles() const { return m_Toggles; }

  private:
    friend class Toggle;
    std::vector<Toggle*> m_Toggles;
};

/// In a group the others' "off" is told first, then this one's "on".
class Toggle : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<bool> onChanged;
    Ref<Graphic> checkmark;

    bool IsChecked() const { return m_Checked; }
    void SetChecked(bool checked);
    void SetCheckedSilently(bool checked);
    void SetGroup(ToggleGroup* group);
    ToggleGroup* Group() const { return m_Group; }

    void Enabled() override;
    void Disabled() override;
    void PointerClick(PointerEvent& event) override;
    void Submit() override;

  private:
    void Set(bool checked, bool tell);
    Ref<ToggleGroup> m_Group;
    bool m_Checked = false;
};

class Slider : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<float> onChanged;
    Ref<Object> fill, handle;
    bool wholeNumbers = false;

    float Value() const { return m_Value; }
    void SetValue(float value);  // clamped to the range
    void SetValueSilently(float value);
    void SetRange(float least, float most);
    float Least() const { return m_Least; }
    float Most() const { return m_Most; }
    float Fraction() const;

    void Enabled() override;
    void PointerDown(PointerEvent& event) override;
    void DragBegin(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;

  private:
    void Show();
    void Follow(PointerEvent& event);
    float m_Value = 0, m_Least = 0, m_Most = 1;
};

enum class InputContent : int32_t {
    Standard,
    WholeNumber,
    DecimalNumber,
    Alphanumeric,
    Name,
    Email,
    Password
};

/// A line (or more) of text that the player types. Handlers may write the text back.
class InputField : public Selectable {
  public:
    static void Describe(Fields& f);
    Event<const std::string&> onChanged;
    Event<const std::string&> onEndEdit;
    Ref<Text> label, placeholder;
    int characterLimit = 0;
    InputContent content = InputContent::Standard;
    bool multiLine = false;

    const std::string& GetText() const { return m_Text; }
    virtual void SetText(std::string_view text);
    bool IsEditing() const { return m_Editing; }
    void StartEditing();
    void StopEditing();

    void PointerClick(PointerEvent& event) override;
    void Select() override;
    void Deselect() override;
    void UpdateSelected() override;
    void Submit() override;

  protected:
    virtual bool Accepts(char32_t character) const;
    virtual void ShowText();

  private:
    std::string m_Text;
    bool m_Editing = false;
};

enum class Movement : int32_t { Unrestricted, Elastic, Clamped };

/// Shows a part of a larger content. Position 1 is the top (and the right end). `onMoved` is
/// told after every movement of the content, by code too.
class ScrollView : public Component {
  public:
    static void Describe(Fields& f);
    Event<Vec2> onMoved;
    Ref<Object> content, viewport;
    bool horizontal = true, vertical = true;
    Movement movement = Movement::Elastic;
    bool inertia = true;
    float decelerationRate = 0.135f;
    float scrollSensitivity = 20;

    virtual Vec2 NormalizedPosition() const;
    virtual void SetNormalizedPosition(Vec2 position);
    float VerticalPosition() const { return NormalizedPosition().y; }
    void SetVerticalPosition(float position);
    float HorizontalPosition() const { return NormalizedPosition().x; }
    void SetHorizontalPosition(float position);
    Vec2 Velocity() const { return m_Velocity; }
    void SetVelocity(Vec2 velocity) { m_Velocity = velocity; }
    void StopMoving() { m_Velocity = {}; }

    void Enabled() override;
    void Disabled() override;
    void DragBegin(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void DragEnd(PointerEvent& event) override;
    void Scroll(PointerEvent& event) override;
    void LateFrame() override;

  protected:
    virtual void SetContentPosition(Vec2 position);
    Vec2 m_Velocity;
    bool m_Dragging = false;

  private:
    Vec2 m_DragStartPointer, m_DragStartContent, m_LastContent;
    bool m_HasLast = false;
};

}  // namespace engine
