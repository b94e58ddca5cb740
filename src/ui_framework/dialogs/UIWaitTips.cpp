#include "ui_framework/dialogs/UIWaitTips.h"

#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"

namespace {

constexpr UIWindowName kWaitTips = "UIWaitTips";
constexpr float kClosingTime = 0.5f;  // seconds

}  // namespace

void UIWaitTips::ShowFor(float time) {
    m_ShowStart = engine::Clock::UnscaledTime();
    m_ShowDuration = time;
}

void UIWaitTips::Open(float time, float delayTime) {
    UIManager* ui = UIManager::Instance();
    // Show the new wait even if the spinner of the previous one is just closing.
    const bool isClosing = m_ShowDuration <= kClosingTime;
    if (time <= 0 || (ui->IsWindowVisable(kWaitTips) && !isClosing)) return;
    m_DelayTime = delayTime;
    m_Message.clear();  // left over when all windows were closed
    ShowFor(time);
    ui->ShowWindow(kWaitTips);
}

void UIWaitTips::Open(float time, std::string message) {
    m_DelayTime = 0;
    m_Message = std::move(message);
    ShowFor(time);
    UIManager::Instance()->ShowWindow(kWaitTips);
}

void UIWaitTips::Hide(bool isDelay) {
    m_Message.clear();
    ShowFor(isDelay ? kClosingTime : 0.01f);
}

void UIWaitTips::HideAtOnce() {
    Hide(true);
    UIManager::Instance()->HideWindow(kWaitTips);
}

void UIWaitTips::Bind(UIBinder& ui) {
    ui(m_GoBack, "m_GoBack");
    ui(m_GoCircle, "m_GoCircle");
    ui(m_TxtWhat, "m_TxtWhat");
}

void UIWaitTips::OnShow() {
    EngineUtils::SetActive(m_GoBack, false);
    EngineUtils::SetActive(m_GoCircle, false);
    m_TxtWhat->SetText(m_Message);
}

void UIWaitTips::Frame() {
    const double elapsed = engine::Clock::UnscaledTime() - m_ShowStart;
    const bool isDue = elapsed >= m_DelayTime, wasVisible = m_GoBack->IsActive();
    EngineUtils::SetActive(m_GoBack, isDue);
    EngineUtils::SetActive(m_GoCircle, isDue);
    Owner()->SetAsLastSibling();
    if (elapsed < m_ShowDuration) return;
    HideAtOnce();
    // Players often tap while they wait, and can only now read what the spinner has covered.
    if (wasVisible) UITap::IgnoreAllTapsInOpenWindows();
}
