/*
 * Copies the loading progress of the scene controller to a slider in each frame. The second window
 * clears the screen in each frame instead.
 */
#include "ui_framework/dialogs/UICommonLoading.h"

#include "engine/device/Screen.h"
#include "session/GameSceneCtrl.h"
#include "ui_framework/UIBinder.h"

void UICommonLoading::Bind(UIBinder& ui) {
    ui(m_SliderProgress, "m_SliderProgress");
}

void UICommonLoading::OnShow() {
    // Otherwise the bar could start with the value of the previous load.
    m_SliderProgress->SetValue(0);
}

void UICommonLoading::Frame() {
    if (const auto scenes = GameSceneCtrl::Instance())
        m_SliderProgress->SetValue(scenes->GetLoadingProgress());
}

void UIEmptyLoading::Frame() {
    engine::Screen::ClearNow();
}
