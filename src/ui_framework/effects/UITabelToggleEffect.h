#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Text.h"
#include "engine/controls/Toggle.h"
#include "engine/objects/Object.h"

/// A tab that shows the marker of its bar while it is selected. All tabs of a class share one
/// marker, which moves to the selected tab.
class UITabMark : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    virtual void SetText() = 0;
    virtual void SetEffect();
    void onValueChange(bool isOn, engine::Object* go);

    void Enabled() override;
    void FirstFrame() override;

  protected:
    explicit UITabMark(int key) : languageKey(key) {}
    /// The marker shared by the tabs of this class.
    virtual engine::Ref<engine::Object>& Marker() const = 0;
    bool IsChosen() const { return toggle && toggle->IsChecked(); }

    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Object> uiEffect;  // parent of the marker
    engine::Ref<engine::Object> yeQian;    // original of the marker
    int languageKey;
    int bigFontSize = 24, smallFontSize = 22;
    engine::Colour bigFontColor = engine::kWhite;
    engine::Colour smallFontColor{0.70980394f, 0.6666667f, 0.54901963f, 1};
};

/// Enlarges its label while it is selected.
class UITabelToggleEffect : public UITabMark {
  public:
    UITabelToggleEffect() : UITabMark(0) {}
    static void Describe(engine::Fields& f) { f.Base<UITabMark>(); }
    void SetText() override;
    void SetLanguageKey(int key);

  private:
    engine::Ref<engine::Object>& Marker() const override;
};

/// Creates the marker when a tab is first selected.
class UITableEffectMain : public UITabMark {
  public:
    UITableEffectMain() : UITabMark(50118) {}
    static void Describe(engine::Fields& f) { f.Base<UITabMark>(); }
    void SetText() override {}
    void SetEffect() override;

  private:
    engine::Ref<engine::Object>& Marker() const override;
};
