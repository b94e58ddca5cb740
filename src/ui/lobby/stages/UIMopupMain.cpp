/*
 * Lets the player repeat a won stage for its rewards, one or several times per request. OnOpen
 * resets the choice, and OnShow then reads the stage and the month card, sets up the buttons and
 * ends in OnSetMopupBatCnt, which writes everything that depends on the number of sweeps. The
 * messages registered in Created run OnShow again, so a finished sweep or a change in money
 * updates the counters and the price. A tap on either sweep button goes through OnClickMopupBtn,
 * which asks LevelDataMgr first.
 */
#include "ui/lobby/stages/UIMopupMain.h"

#include "engine/animation/Animation.h"
#include "player/AccountDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/growth/Economy.h"
#include "texts/Stages.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/texts/TextOf.h"

using enum MobaResDBMeta::BattleLevelType;
using MobaResDBMeta::MoneyType;

void UIMopupMain::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TxtTitle, "biaoti/m_TxtTitle");
    ui(m_TransRewardContent, "RewardScrollView/Viewport/m_TransRewardContent");
    ui(m_BtnQuickMopup, "m_BtnQuickMopup", [this] { OnClickMopupBtn(false); });
    ui(m_TxtQuickLeftCnt, "m_BtnQuickMopup/m_TxtQuickLeftCnt");
    ui(m_TxtFreeCost, "m_BtnQuickMopup/gr/m_TxtFreeCost");
    ui(m_BtnAvMopup, "m_BtnAvMopup", [this] { OnClickMopupBtn(true); });
    ui(m_TxtAvLeftCnt, "m_BtnAvMopup/m_TxtAvLeftCnt");
    ui(m_TxtAvCost, "m_BtnAvMopup/gr/m_TxtAvCost");
    ui(m_BtnDropDown, "m_BtnDropDown", [this] { Unfold(!m_BatmopupDownOpen); });
    ui(m_BtnElsewhere, "m_BtnDropDown/xiala/m_BtnElsewhere", [this] { Unfold(false); });
    ui(m_TxtCurBatCnt, "m_BtnDropDown/m_TxtCurBatCnt");
    for (size_t i = 0; i < m_BtnCounts.size(); ++i) {
        // Object names count from 1, the arrays from 0: button 3 stands for m_MopupBatCntArr[2],
        // which is 5 sweeps.
        const std::string number = std::to_string(i + 1);
        const std::string button = "m_BtnDropDown/xiala/m_BtnDropDown" + number;
        // The count is copied into the handler, because i is gone by the time of the tap.
        ui(m_BtnCounts[i], button, [this, count = m_MopupBatCntArr[i]] {
            Unfold(false);
            OnSetMopupBatCnt(count);
        });
        ui(m_TxtCounts[i], button + "/m_TxtDropDown" + number);
    }
    ui(m_GoMonthCardFlag, "m_GoMonthCardFlag");
}

void UIMopupMain::Created() {
    using namespace UIMsgIDDef;
    // Each of these messages can change something OnShow reads: the counters, the card, the money
    // or the stage.
    RedrawOn(&UIMopupMain::OnShow, ON_MOPUP_SUCCESS, ON_MONTHCARD_ACTIVE, SyncMoneyNotify,
             ON_BATTLE_LEVEL_CHANGE);
    // The rewards cover the button only a few frames later.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, ON_MOPUP_SUCCESS);
}

void UIMopupMain::OnOpen() {
    // Reset here and not in OnShow, which also runs on messages and would then discard the
    // player's choice after each sweep.
    m_BatMopupCnt = 1;
    m_BatmopupDownOpen = false;
}

void UIMopupMain::OnShow() {
    constexpr int kBatchOilThreshold = 99;
    using enum MobaResDBMeta::MonthCardAuthorityType;
    m_LevelID = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    // Read before OnShowMopupBtnState, which uses the stored flag.
    m_IsHavemopupAuthority =
        PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(AURHORITY_NOLIMITMOPUP);
    OnShowMopupBtnState();
    // Choosing a number takes both the month card and more than 99 Lamp Oil: 99 hides the menu,
    // 100 shows it.
    const bool canSweepMany =
        m_IsHavemopupAuthority &&
        UIMainContext::GetMoney(MoneyType::MONEYTYPE_PASSCARD_VIGOR) > kBatchOilThreshold;
    EngineUtils::SetActive(m_BtnDropDown.Get(), canSweepMany);
    for (size_t i = 0; i < m_TxtCounts.size(); ++i)
        m_TxtCounts[i]->SetText(TextOf(Texts::SweepTimes, m_MopupBatCntArr[i]));
    // Without the menu the number falls back to 1 and is stored, so an earlier choice of 10 does
    // not return when the menu does.
    OnSetMopupBatCnt(canSweepMany ? m_BatMopupCnt : 1);
}

void UIMopupMain::OnShowMopupBtnState() {
    EngineUtils::SetActive(m_GoMonthCardFlag, m_IsHavemopupAuthority);
    EngineUtils::SetActive(m_TxtQuickLeftCnt.Get(), !m_IsHavemopupAuthority);
    const AccountDataMgr& counts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    const int maxSweeps = counts.GetMaxMopUpCnt(LEVEL_MAIN);
    const int left = maxSweeps - counts.GetCurMopUpCnt(LEVEL_MAIN);
    const int maxAdSweeps = counts.GetMaxAdMopUpCnt(LEVEL_MAIN);
    const int adSweepsLeft = maxAdSweeps - counts.GetCurAdMopUpCnt(LEVEL_MAIN);
    // One of the two sweep buttons is shown at a time. With 5 of 5 sweeps used and no card, left
    // is 0 and the ad button takes over; with the card the free button stays, whatever left says.
    const bool isFree = m_IsHavemopupAuthority || left > 0;
    EngineUtils::SetActive(m_BtnQuickMopup, isFree);
    EngineUtils::SetActive(m_BtnAvMopup, !isFree);
    // Grey is only a look set on the image. OnClickMopupBtn has its own answer for a player with
    // no ad sweeps left.
    EngineUtils::SetGray(m_BtnAvMopup->Get<engine::Image>(), adSweepsLeft <= 0);
    m_TxtQuickLeftCnt->SetText(TextOf(Texts::SweepsLeft, left, maxSweeps));
    m_TxtAvLeftCnt->SetText(TextOf(Texts::AdSweepsLeft, adSweepsLeft, maxAdSweeps));
}

void UIMopupMain::OnSetMopupBatCnt(int cnt) {
    m_BatMopupCnt = cnt;
    m_TxtTitle->SetText(TextOf(Texts::SweptStage, m_LevelID));
    // A stage that costs 5 takes 5 * 10 = 50 for ten sweeps. With no stage won the id is not
    // positive, and the price is 0 without a lookup.
    const int cost = m_LevelID > 0 ? LevelDataMgr::GetResumeVigorByLevel(m_LevelID) * cnt : 0;
    m_TxtFreeCost->SetText(std::to_string(cost));
    // Both buttons get the price, so it is right whichever of them is visible.
    m_TxtAvCost->SetText(std::to_string(cost));
    const auto awards = UILevelHelper::GetLevelAwardData(m_LevelID);
    UICommonRewardItem::Fill(*this, m_TransRewardContent, awards, m_Items, cnt);
    m_TxtCurBatCnt->SetText(TextOf(Texts::SweepTimes, cnt));
}

void UIMopupMain::Unfold(bool open) {
    // The flag has to change together with the animation, since the next tap on the menu button
    // negates it.
    m_BatmopupDownOpen = open;
    m_BtnDropDown->Play(open ? "Ani_anniu_xiala" : "Ani_anniu_shouqi");
}

void UIMopupMain::OnClickMopupBtn(bool bAdvance) {
    LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    LevelMopUpCode code = LevelMopUpCode::OK;
    // The answer comes back through code, which selects the message, the shop or the request.
    stages.IsCanLevelMopUp(bAdvance, code);
    switch (code) {
        case LevelMopUpCode::NOCLEARANCE:
            return UICommonTips::Show(Texts::NothingToSweep);
        case LevelMopUpCode::NOVIGER:
            return UIManager::Instance()->ShowWindow("UIVirgorShop");
        case LevelMopUpCode::NOMOPUPCNT:
            return UICommonTips::Show(Texts::NoSweepsLeft);
        case LevelMopUpCode::NOADMOPUPCNT:
            return UICommonTips::Show(Texts::NoAdSweepsLeft);
        case LevelMopUpCode::OK:
            // Sends the number last set by OnSetMopupBatCnt, the same one the displayed price was
            // computed from.
            return stages.OnC2sStateQuickPassReq(bAdvance, m_BatMopupCnt, LEVEL_MAIN);
    }
}
