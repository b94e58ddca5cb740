/*
 * Ties the look of a tab's text to whether this image is enabled, so switching the image is all a
 * caller has to do. The search starts at the parent, which also reaches texts beside this image;
 * texts without a shadow only change colour.
 */
#include "ui_framework/controls/UIChosenTab.h"

#include "engine/canvas/Shadow.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void UIChosenTab::Describe(engine::Fields& f) {
    f.Base<engine::Image>();
}

void UIChosenTab::Enabled() {
    Image::Enabled();
    ShowText(true);
}

void UIChosenTab::Disabled() {
    ShowText(false);
    Image::Disabled();
}

void UIChosenTab::ShowText(bool isOnGold) const {
    constexpr engine::Colour kDark{0x5a / 255.0f, 0x34 / 255.0f, 0x10 / 255.0f, 1};
    const engine::Object* tab = Owner()->Parent();
    if (!tab) return;
    for (auto* text : tab->GetAllInChildren<engine::Text>(true)) {
        text->SetTint(isOnGold ? kDark : engine::kWhite);
        if (auto* edge = text->Owner()->Get<engine::Shadow>()) edge->SetOn(!isOnGold);
    }
}
