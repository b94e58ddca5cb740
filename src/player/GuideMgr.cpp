/*
 * Copies the stored step flags into memory at login, then writes each newly finished step back at
 * once.
 */
#include "player/GuideMgr.h"

#include <algorithm>

#include "session/UIUserConfig.h"
#include "ui_framework/UIManager.h"

void GuideMgr::OnInit() {
    const UIUserConfig& config = *UIManager::Instance()->GetUserConfig();
    for (size_t step = 0; step < m_GuideStepFinStates.size(); ++step)
        m_GuideStepFinStates[step] = config.GetGuideStep(static_cast<int>(step)) == 1;
}

GuideStepType GuideMgr::GetCurGuideStep() const {
    // When all four are finished, find() returns the end, whose index 4 is OVER.
    const auto step = std::ranges::find(m_GuideStepFinStates, false);
    return static_cast<GuideStepType>(step - m_GuideStepFinStates.begin());
}

void GuideMgr::Over(GuideStepType step) {
    const auto index = static_cast<size_t>(step);
    // OVER equals the array's size and is ignored; a finished step is not saved again.
    if (index >= m_GuideStepFinStates.size() || m_GuideStepFinStates[index]) return;
    m_GuideStepFinStates[index] = true;
    UIUserConfig& config = *UIManager::Instance()->GetUserConfig();
    config.SetGuideStep(static_cast<int>(step));
    config.SaveConfig();
}
