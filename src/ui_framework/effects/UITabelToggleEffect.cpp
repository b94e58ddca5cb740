/*
 * Keeps the label and marker of a tab in step with its toggle. Enabling, the first frame and each
 * change of the toggle lead to the same pair of calls, SetEffect and SetText, which read the
 * toggle's state afresh. The marker is held in a static reference per class, so tabs of one class
 * in different bars share it too. A tab that is not chosen leaves it alone, and the chosen one
 * pulls it over.
 */
#include "ui_framework/effects/UITabelToggleEffect.h"

#include "ui_framework/UIManager.h"

void UITabMark::Describe(engine::Fields& f) {
    f("toggle", &UITabMark::toggle);
    f("text", &UITabMark::text);
    f("uiEffect", &UITabMark::uiEffect);
    f("yeQian", &UITabMark::yeQian);
    f("languageKey", &UITabMark::languageKey);
    f("bigFontSize", &UITabMark::bigFontSize);
    f("smallFontSize", &UITabMark::smallFontSize);
    f("bigFontColor", &UITabMark::bigFontColor);
    f("smallFontColor", &UITabMark::smallFontColor);
}

void UITabMark::Enabled() {
    SetEffect();
    SetText();
}

void UITabMark::FirstFrame() {
    if (toggle) toggle->onChanged.Add([this](bool isOn) { onValueChange(isOn, Owner()); });
    SetText();
    SetEffect();
}

void UITabMark::onValueChange(bool /*isOn*/, engine::Object* /*go*/) {
    SetEffect();
    SetText();
}

// Position and scale are reset after the change of parent, so the marker sits at the origin of
// uiEffect whatever tab it came from.
void UITabMark::SetEffect() {
    engine::Object* marker = Marker();
    if (!marker || !uiEffect || !IsChosen()) return;
    marker->SetParent(uiEffect);
    marker->SetLocalPosition({});
    marker->SetLocalScale({1, 1, 1});
}

// --- UITabelToggleEffect ---

engine::Ref<engine::Object>& UITabelToggleEffect::Marker() const {
    static engine::Ref<engine::Object> yeqian;
    return yeqian;
}

void UITabelToggleEffect::SetText() {
    if (!text) return;
    text->SetFontSize(static_cast<float>(IsChosen() ? bigFontSize : smallFontSize));
    text->SetColour(IsChosen() ? bigFontColor : smallFontColor);
    // Key 0 leaves the text of the template in place.
    if (languageKey != 0) text->SetText(UIManager::Instance()->GetLanguageByKey(languageKey));
}

void UITabelToggleEffect::SetLanguageKey(int key) {
    if (languageKey == key) return;
    languageKey = key;
    SetText();
}

// --- UITableEffectMain ---

engine::Ref<engine::Object>& UITableEffectMain::Marker() const {
    static engine::Ref<engine::Object> yeqian;
    return yeqian;
}

void UITableEffectMain::SetEffect() {
    if (!uiEffect || !IsChosen()) return;
    // Only the first chosen tab makes the copy; later ones find the marker set and just move it.
    if (!Marker() && yeQian) {
        Marker() = engine::Copy(yeQian, uiEffect);
        Marker()->SetActive(true);  // the original is inactive
    }
    UITabMark::SetEffect();
}
