/*
 * Shows the passes as tabs, each with a scrolling list of levels and their rewards in columns.
 * Choose selects a pass and marks the page as new; OnShow then draws it from PassCardDataMgr,
 * fills the level list and scrolls only if the page is new. The scroll view calls back for each
 * visible row, and a UIBPAwardItemWidget draws it from the same list. Messages about the current
 * pass lead back to OnShow, while Frame keeps the remaining time up to date.
 */
#include "ui/lobby/tasks/UIBPMain.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "session/UIMainContext.h"
#include "texts/Tasks.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/texts/UITimeUtils.h"

using MobaResDBMeta::PassCardType;

namespace {

// Dereferenced without a test, so the manager has to exist whenever the page is in use.
PassCardDataMgr& Passes() {
    return *PlayerDataMgr::GetDataMgr<PassCardDataMgr>();
}

/// Returns the row of ResRechargeDesc that unlocks the second or the third column.
int RechargeOf(PassCardType type, size_t column) {
    // Each pass takes two consecutive rows. Type 0 has 1101 for column 1 and 1102 for column 2,
    // and type 1 begins at 1103. Column 0 has no row of its own: for type 1 it would yield 1102,
    // which belongs to type 0.
    constexpr int kFirst = 1101;
    return kFirst + 2 * static_cast<int>(type) + static_cast<int>(column) - 1;
}

}  // namespace

void UIBPMain::Bind(UIBinder& ui) {
    ui(m_BtnClose, "down/m_BtnClose", &UIBPMain::OnClickBtnClose);
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const std::string tab = "yeqian/m_Tog" + std::to_string(i + 1);
        // The index of a tab is also the value of its PassCardType, so the tabs must follow the
        // order of the enum. Choose draws nothing itself, hence the OnShow after it.
        ui(m_Tabs[i].button, tab, [this, i] {
            Choose(static_cast<PassCardType>(i));
            OnShow();
        });
        ui(m_Tabs[i].selected, tab + "/m_GoSelect");
        ui(m_Tabs[i].redPointParent, tab + "/m_TransRedParent");
    }
    ui(m_TxtLeftTime, "m_TxtLeftTime");
    ui(m_TxtBpLevel, "level/m_TxtBpLevel");
    ui(m_SliderBp, "m_SliderBp");
    ui(m_TxtProgress, "m_SliderBp/m_TxtProgress");
    ui(m_ScrollRect, "Scroll View");
    ui(m_Infinity, "Scroll View/m_Infinity");
    for (size_t i = 0; i < m_Offers.size(); ++i) {
        // Offers exist only for the second and third column. Offer 0 therefore uses the objects
        // numbered 2 and column index 1.
        const std::string number = std::to_string(i + 2);
        ui(m_Offers[i].lock, "titles/m_GoLock" + number);
        ui(m_Offers[i].button, "down/gr/m_BtnBuy" + number, [this, i] {
            PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(
                RechargeOf(m_CurPassCardType, i + 1));
        });
        ui(m_Offers[i].price, "down/gr/m_BtnBuy" + number + "/m_TxtBuy" + number);
    }
    ui(m_BtnOnKey, "down/gr/m_BtnOnKey",
       [this] { Passes().OnC2sPassCardOneKeyAwardsReq(m_CurPassCardType); });
}

void UIBPMain::Created() {
    using namespace UIMsgIDDef;
    constexpr int kCells = 12;
    m_Infinity->InitPool(kCells);
    // Set before the first SetAmount, so that the view has a way to fill its rows.
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        const auto* pass = Passes().GetPassCardTypeRunTimeData(m_CurPassCardType);
        // The view asks by index on its own schedule; the test keeps an index beyond the current
        // list, or a pass without data, from being read.
        if (!pass || index >= static_cast<int>(m_PassCardLvRunTimeDataList.size())) return;
        CreateWidgetWithRoot<UIBPAwardItemWidget>(node)->OnShow(
            m_CurPassCardType, *pass, *m_PassCardLvRunTimeDataList[static_cast<size_t>(index)]);
    };
    m_Infinity->SetAmount(0, true);
    const auto refresh = [this](PassCardType type) {
        // Messages about another pass must not redraw the page.
        if (type == m_CurPassCardType) OnShow();
    };
    for (const auto& message : {ON_PASSCARD_SYNCLEVELANDPROGRESS, ON_PASSCARD_SYNCLEVELLOCK,
                                ON_PASSCARD_EKEYGETREWARD, ON_PASSCARD_RESETDATA})
        RegisterMessage(message, refresh);
    // This message carries a second value, so it needs its own handler to drop it.
    RegisterMessage(ON_PASSCARD_GETREWARD, [refresh](PassCardType type, int) { refresh(type); });
}

void UIBPMain::OnOpen() {
    Choose(PassCardType::PASSCARD_VIRGER);
}

void UIBPMain::Choose(PassCardType type) {
    m_CurPassCardType = type;
    // Makes the next OnShow scroll to a reward. Redraws caused by messages leave it false and so
    // keep the player's place in the list.
    m_IsNew = true;
}

void UIBPMain::OnShow() {
    const PassCardType type = m_CurPassCardType;
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const auto tab = static_cast<PassCardType>(i);
        EngineUtils::SetActive(m_Tabs[i].selected, tab == type);
        m_Tabs[i].redPoint.CreateWidget(this, m_Tabs[i].redPointParent,
                                        Passes().IsHasCanAwardPassCard(tab));
    }
    const PassCardTypeRunTimeData* pass = Passes().GetPassCardTypeRunTimeData(type);
    // Leaves before m_IsNew is cleared, so the first scroll still happens once the data is there.
    if (!pass) return;
    m_TxtBpLevel->SetText(std::to_string(pass->passCardCurLevel));
    OnShowProgress(*pass);
    for (size_t i = 0; i < m_Offers.size(); ++i) {
        // Index 0 is the first column, which has no offer; the flags of the offers begin at 1.
        const bool isLocked = !pass->passCardUnLockFlag[i + 1];
        EngineUtils::SetActive(m_Offers[i].lock, isLocked);
        EngineUtils::SetActive(m_Offers[i].button, isLocked);
        m_Offers[i].price->SetText(UIManager::Instance()->GetLanguageByKey(
            Texts::BuyPass, ShopDataMgr::GetShopRechargeMoney(RechargeOf(type, i + 1))));
    }
    EngineUtils::SetActive(m_BtnOnKey, Passes().IsHasCanAwardPassCard(type));
    // The list has to be filled before SetAmount and the scrolling, because both the row callback
    // and ScrollToFirstReward read it.
    Passes().GetPasscardRunTimeData(type, m_PassCardLvRunTimeDataList);
    m_Infinity->SetAmount(static_cast<int>(m_PassCardLvRunTimeDataList.size()), m_IsNew);
    // Clears the flag and tests its old value in one step.
    if (std::exchange(m_IsNew, false)) {
        ScrollToFirstReward(*pass);
        // The view reports no movement if it ends where the last page was.
        m_Infinity->RefeshAll();
    }
    // The remaining time is never negative, so -1 differs from any real value and forces the text
    // to be written, even right after a change of tab.
    m_ShownLeftTime = -1;
    OnShowLeftTime();
}

/// Shows the progress to the next level or, for the pass of the stages, to its end.
void UIBPMain::OnShowProgress(const PassCardTypeRunTimeData& pass) {
    auto [now, total] = pass.GetLevelProgress();
    if (m_CurPassCardType == PassCardType::PASSCARD_LEVEL) {
        // At least 1, because it becomes the divisor below. Progress beyond the end is cut off:
        // 130 of 120 shows as 120/120.
        total = std::max(pass.passCardTotleProgress, 1);
        now = std::min(pass.passCardCurProgress, total);
    }
    m_SliderBp->SetValue(static_cast<float>(now) / static_cast<float>(total));
    m_TxtProgress->SetText(engine::Format("{0}/{1}", now, total));
}

/// Without a reward to claim, scrolls to the level reached. The level appears as far down the view
/// as it is down the list.
void UIBPMain::ScrollToFirstReward(const PassCardTypeRunTimeData& pass) {
    const auto& levels = m_PassCardLvRunTimeDataList;
    const auto hasReward = [this](const PassCardDataMgr::Level& level) {
        // One claimable column is enough for the level to count.
        for (int column = 0; column < std::ssize(level->bRewardFlag); ++column)
            if (Passes().GetPassCardAwardState(m_CurPassCardType, level->level, column) ==
                PassCardAwardState::CAN_REWARD)
                return true;
        return false;
    };
    // Rows count from 1. Without a reward, the row is the number of levels up to the current one:
    // for levels 1, 3 and 5 at level 4 that is row 2. This relies on the list being in ascending
    // order.
    const auto first = std::ranges::find_if(levels, hasReward);
    // The level numbers may have gaps.
    const auto row = first != levels.end() ? first - levels.begin() + 1
                                           : std::ranges::count_if(levels, [&](const auto& level) {
                                                 return level->level <= pass.passCardCurLevel;
                                             });
    // Position 1 is the top. Of 10 levels, row 1 gives (11 - 1) / 10 = 1, row 4 gives 0.7 and row
    // 10 gives 0.1. If no level is reached, row 0 gives 1.1, which the clamp brings back to 1.
    const auto count = static_cast<float>(levels.size());
    m_ScrollRect->SetVerticalPosition(
        std::clamp((count + 1 - static_cast<float>(row)) / count, 0.0f, 1.0f));
}

void UIBPMain::Frame() {
    OnShowLeftTime();
}

void UIBPMain::OnShowLeftTime() {
    // A pass runs for 30 days of 86400 seconds from its start. One day in, 2592000 - 86400 =
    // 2505600 seconds are left; after the end the value stays at 0.
    constexpr int64_t kDays = 30 * 86400;
    const PassCardTypeRunTimeData* pass = Passes().GetPassCardTypeRunTimeData(m_CurPassCardType);
    if (!pass) return;
    const int64_t left =
        std::max<int64_t>(pass->passCardStartTime + kDays - UIMainContext::GetServerTime(), 0);
    // Runs every frame, but the text is built only when the number of seconds has changed.
    if (std::exchange(m_ShownLeftTime, left) == left) return;
    m_TxtLeftTime->SetText(UIManager::Instance()->GetLanguageByKey(
        Texts::TimeLeft, UITimeUtils::GetTime3(static_cast<int>(left))));
}

void UIBPMain::OnClickBtnClose() {
    Close();
    UIManager::Instance()->ShowWindow("UIMainEnter");
}

void UIBPAwardItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtSubLv, "m_TxtSubLv");
    ui(m_GoMask, "m_GoMask");
    ui(m_UICommonRewardItems, "m_TransParent");
}

void UIBPAwardItemWidget::OnShow(PassCardType type, const PassCardTypeRunTimeData& pass,
                                 const PassCardLvRunTimeData& level) {
    m_TxtSubLv->SetText(std::to_string(level.level));
    // Covers the levels the player has not reached yet.
    EngineUtils::SetActive(m_GoMask, pass.passCardCurLevel < level.level);
    for (int column = 0; column < static_cast<int>(m_UICommonRewardItems.size()); ++column) {
        const auto& cell = m_UICommonRewardItems[static_cast<size_t>(column)];
        const PassCardAwardState state = Passes().GetPassCardAwardState(type, level.level, column);
        EngineUtils::SetActive(cell, state != PassCardAwardState::ERROR);
        // Has to come before GetReward, whose result is dereferenced without a test.
        if (state == PassCardAwardState::ERROR) continue;
        const ItemRewardExport& reward = *level.passCardLvRewardExport->GetReward(column);
        cell->OnShow({.awardID = reward.iItemID(),
                      .awardNum = reward.iItemNum(),
                      .bVisiableCanRewardEffect = state == PassCardAwardState::CAN_REWARD,
                      .bVisiableHasRewardMask = state == PassCardAwardState::REWARD_FINISHED,
                      .bVisiableLockFlag = state == PassCardAwardState::LOCK ||
                                           state == PassCardAwardState::LEVEL_LIMIT,
                      .clickAction =
                          [type, column, number = level.level] {
                              Passes().OnGetPassCardAwards(type, column, number, true);
                          }},
                     1);
    }
}
