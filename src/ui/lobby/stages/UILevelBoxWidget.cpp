/*
 * Shows one reward box in one of three states and handles its tap. OnShow stores the stage id and
 * the award info, and OnClickBtnAwards later acts on that copy, so the owner has to call OnShow
 * again when the state changes.
 */
#include "ui/lobby/stages/UILevelBoxWidget.h"

#include "player/PlayerDataMgr.h"
#include "ui/lobby/stages/UIHallLevelTips.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

constexpr engine::Colour kCanGet{1.0f, 0.89f, 0.37f, 1.0f}, kOther{0.84f, 0.84f, 0.84f, 1.0f};

}  // namespace

void UILevelBoxWidget::Bind(UIBinder& ui) {
    ui(m_GoCanAward, "m_GoCanAward");
    ui(m_GoCannotAward, "m_GoCannotAward");
    ui(m_GoHaveAward, "m_GoHaveAward");
    ui(m_TxtAwardLabel, "m_TxtAwardLabel");
    ui(m_BtnAwards, "m_BtnAwards", &UILevelBoxWidget::OnClickBtnAwards);
}

void UILevelBoxWidget::OnShow(int levelId, const LevelAwardInfo& awardInfo) {
    m_LevelId = levelId;
    m_AwardInfo = awardInfo;
    const AwardState state = awardInfo.awardState;
    // At most one of the three pictures is active, since each is tied to a different value of the
    // same state.
    EngineUtils::SetActive(m_GoCanAward, state == AwardState::can_get);
    EngineUtils::SetActive(m_GoCannotAward, state == AwardState::forbit_get);
    EngineUtils::SetActive(m_GoHaveAward, state == AwardState::has_get);
    m_TxtAwardLabel->SetColour(state == AwardState::can_get ? kCanGet : kOther);
}

void UILevelBoxWidget::OnClickBtnAwards() {
    // The request names the stage, not the box. Nothing is redrawn here; the picture changes with
    // the next OnShow.
    if (m_AwardInfo.awardState == AwardState::can_get)
        return PlayerDataMgr::GetDataMgr<LevelDataMgr>()->OnC2sZelvoRequestRewardReq(m_LevelId);
    // Reached for boxes not yet earned and for those already claimed. The widget's own position
    // anchors the popup.
    UIManager::Instance()->ShowWindow(
        "UIHallLevelAward", UIHallLevelAwardParam{m_AwardInfo.levelAwardList, Owner()->Position()});
}
