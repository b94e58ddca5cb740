/*
 * Shows the furthest open stage with its vigor cost and starts it on a tap. The window only
 * forwards OnShow to its node widget, which picks the stage, fills the texts and handles the
 * button.
 */
#include "ui/lobby/UIHallLevelMain.h"

#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/growth/Economy.h"
#include "texts/Lobby.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UIMainContext.h"

void UIHallLevelMain::Bind(UIBinder& ui) {
    ui(m_SelectLevelNode, "UIHallSelectLevelNodeWidget");
}

void UIHallLevelMain::OnShow() {
    m_SelectLevelNode->OnShow();
}

void UIHallSelectLevelNodeWidget::Bind(UIBinder& ui) {
    ui(m_TxtLevelName, "m_TxtLevelName");
    ui(m_BtnStartGame, "m_BtnStartGame", &UIHallSelectLevelNodeWidget::OnClickBtnStartGame);
    ui(m_TxtResumeVigor, "m_BtnStartGame/Resume/m_TxtResumeVigor");
}

void UIHallSelectLevelNodeWidget::OnShow() {
    // The stage is fixed here until the next OnShow, so a tap starts the stage whose name is on
    // screen.
    m_CurLevelID = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxUnLockLevelID();
    m_TxtLevelName->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Stage, m_CurLevelID));
    m_TxtResumeVigor->SetText(std::to_string(LevelDataMgr::GetResumeVigorByLevel(m_CurLevelID)));
}

void UIHallSelectLevelNodeWidget::OnClickBtnStartGame() {
    const int cost = LevelDataMgr::GetResumeVigorByLevel(m_CurLevelID);
    // With too little vigor the shop opens and no start request is sent. The cost comes from the
    // same function as the text on the button.
    if (!UIMainContext::IsEnoughMoney(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR, cost))
        return UIManager::Instance()->ShowWindow("UIVirgorShop");
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
        m_CurLevelID, MatchDataMgr::BattleLevelType::LEVEL_MAIN);
}
