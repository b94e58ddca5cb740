/*
 * Shows the scene controller's loading progress on a slider, set to zero at each show; the empty
 * variant clears the screen every frame instead.
 */
#include "ui/framework/UICommonLoading.h"

#include "app/GameSceneCtrl.h"
#include "engine/device/Screen.h"
#include "ui/framework/UIBinder.h"

void UICommonLoading::Bind(UIBinder& ui) {
    ui(m_SliderProgress, "m_SliderProgress");
}

void UICommonLoading::OnShow() {
    m_SliderProgress->SetValue(0);
}

void UICommonLoading::Frame() {
    m_SliderProgress->SetValue(GameSceneCtrl::Instance()->GetLoadingProgress());
}

void UIEmptyLoading::Frame() {
    engine::Screen::ClearNow();
}
