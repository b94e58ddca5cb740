/*
 * Shows a text in a window that closes itself: Open and Hide set the static times, and Frame adds
 * up the elapsed time and destroys the window once the duration is reached.
 */
#include "ui/lobby/UILoginWaitTips.h"

#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

constexpr UIWindowName kName = "UILoginWaitTips";

}  // namespace

void UILoginWaitTips::Describe(engine::Fields& f) {
    f.Base<UIIWindow>();
    f("m_WaitTips", &UILoginWaitTips::m_WaitTips);
}

void UILoginWaitTips::Open(float time, int code) {
    // Returns before the times change, so a window that is already open keeps its own countdown.
    if (time <= 0) return;
    m_ShowedTime = 0;
    m_ShowDuration = time;
    UIManager::Instance()->ShowWindow(kName, code);
}

void UILoginWaitTips::Hide() {
    // Counting starts again, so a window at 4.8 of 5 seconds still stays for another 0.5.
    m_ShowedTime = 0;
    m_ShowDuration = 0.5f;
}

void UILoginWaitTips::OnShow() {
    const int* code = Param<int>();
    if (code && *code > 0) EngineUtils::SetText(m_WaitTips, *code);
    Owner()->SetAsLastSibling();
}

void UILoginWaitTips::Frame() {
    m_ShowedTime += engine::Clock::DeltaTime();
    if (m_ShowedTime >= m_ShowDuration) UIManager::Instance()->DestroyWindow(kName);
}
