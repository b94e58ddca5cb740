/*
 * Shows three packs as tabs over one shared panel. OnOpen() chooses the pack to start with,
 * OnShow() draws the tabs, and OnShowGrade() passes the chosen grade on to the panel. Purchases
 * and claims are sent as requests, and the window redraws when the shop messages named in
 * Created() arrive. Such a redraw calls OnShow() without choosing again, so the player stays on
 * the same tab.
 */
#include "ui/lobby/payment/UI1stCharge.h"

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/Awards.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/messages/Shop.h"

using Day = FirstRechargeDayType;
using Grade = FirstRechargeGradeType;

namespace {

FirstRechargeDataMgr& Packs() {
    return *PlayerDataMgr::GetDataMgr<FirstRechargeDataMgr>();
}

// A pack without a price row gives an empty text, so tabs and button can still be drawn.
std::string PriceOf(Grade grade) {
    const auto* row = FirstRechargeDataMgr::GetRechargeInfo(grade);
    return row ? engine::Format("￥{0}", row->iPrice()) : std::string();
}

// Tab i stands for kGrades[i], so this order is also the order of the tabs, and the length must
// match m_Tabs.
constexpr std::array kGrades{Grade::One, Grade::Two, Grade::Three};

}  // namespace

void UI1stCharge::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_Panel, "FirstRechargeWidget");
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        // The names in the layout count from 1: tab 0 is tabs/m_Toggle1, and its price is
        // tabs/m_Toggle1/m_TxtToggleMoney1.
        const std::string number = std::to_string(i + 1), tab = "tabs/m_Toggle" + number;
        ui(m_Tabs[i].button, tab, [this, i] { OnShowGrade(kGrades[i]); });
        ui(m_Tabs[i].selected, tab + "/m_GoToggleSelected" + number);
        ui(m_Tabs[i].money, tab + "/m_TxtToggleMoney" + number);
        ui(m_Tabs[i].redPointParent, tab + "/m_TransRedParent" + number);
    }
}

void UI1stCharge::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UI1stCharge::OnShow, ON_FIRST_RECHARGE_AWARD_NOTIFY,
             ON_FIRST_RECHARGE_UPDATEDATA_NOTIFY);
}

void UI1stCharge::OnOpen() {
    // Must come before OnShow(), which draws whatever grade is stored here.
    m_CurGradeType = FirstGrade(Packs());
}

void UI1stCharge::OnShow() {
    for (size_t i = 0; i < m_Tabs.size(); ++i) m_Tabs[i].money->SetText(PriceOf(kGrades[i]));
    OnShowGrade(m_CurGradeType);
}

// A claimable reward wins over everything else. Failing that, the first finished pack in order
// points to the next one: if just Two is finished the result is Three, and if just Three is
// finished the remainder (2 + 1) % 3 leads back to One. With nothing to claim and nothing finished
// it is One.
Grade UI1stCharge::FirstGrade(const FirstRechargeDataMgr& packs) {
    for (const Grade grade : kGrades)
        if (packs.IsHaveCanReward(grade)) return grade;
    for (size_t i = 0; i < kGrades.size(); ++i)
        if (packs.IsFinishedRechargeAward(kGrades[i])) return kGrades[(i + 1) % kGrades.size()];
    return Grade::One;
}

void UI1stCharge::OnShowGrade(Grade grade) {
    m_CurGradeType = grade;
    // Goes through all the tabs and not just the new one, since the old tab has to lose its mark
    // and red points may have changed after a claim.
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        EngineUtils::SetActive(m_Tabs[i].selected, kGrades[i] == grade);
        m_Tabs[i].redPoint.CreateWidget(this, m_Tabs[i].redPointParent,
                                        Packs().IsVisiableRedPoint(kGrades[i]));
    }
    m_Panel->OnShow(grade);
}

void FirstRechargeWidget::Bind(UIBinder& ui) {
    ui(m_BtnBuy, "m_BtnBuy", &FirstRechargeWidget::OnClickBtnBuy);
    ui(m_TxtBuy, "m_BtnBuy/m_TxtBuy");
    for (size_t i = 0; i < m_Days.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        ui(m_Days[i], number + "/UIRechargeReward" + number + "Array");
    }
}

void FirstRechargeWidget::OnShow(Grade grade) {
    m_Grade = grade;
    if (!FirstRechargeDataMgr::GetRechargeInfo(grade))
        LogUtils::LogError("FirstRechargeWidget: pack {0} has no price", static_cast<int>(grade));
    const FirstRechargeDataMgr& packs = Packs();
    for (size_t i = 0; i < m_Days.size(); ++i) {
        // Days count from 1 while the array counts from 0, so m_Days[0] shows day 1.
        const Day day{static_cast<int32_t>(i) + 1};
        const auto* row = FirstRechargeDataMgr::GetFirstRechargeRewardList(grade, day);
        const bool isClaimed = packs.IsHaveGetReward(grade, day);
        // A reward can be claimed if the pack is bought, this day's reward has not been taken and
        // its time has come.
        const bool canClaim =
            packs.IsHaveBuyGoods(grade) && !isClaimed && !packs.IsTimeNotArriveReward(grade, day);
        // Stays empty if the table has no row for this day. Fill() is called all the same, so the
        // day's list is still updated.
        std::vector<UICommonAwardTipsData> awards;
        if (row) awards = AwardsOf(row->m_MiscRewards);
        for (UICommonAwardTipsData& award : awards) {
            award.bVisiableCanRewardEffect = canClaim;
            award.bVisiableHasRewardMask = isClaimed;
            if (canClaim)
                award.clickAction = [grade, day] {
                    // Runs at the tap, long after OnShow() has returned, so grade and day are
                    // captured by value and the data manager is looked up anew.
                    Packs().C2sFetchAccumulateLoginDayGiftAward(grade, day);
                };
        }
        UICommonRewardItem::Fill(*this, m_Days[i], awards, m_Rewards[i]);
    }
    m_TxtBuy->SetText(PriceOf(grade));
    EngineUtils::SetActive(m_BtnBuy, !packs.IsHaveBuyGoods(grade));
}

void FirstRechargeWidget::OnClickBtnBuy() {
    const auto* row = FirstRechargeDataMgr::GetRechargeInfo(m_Grade);
    if (!row) return LogUtils::LogError("OnClickBuyRecharge.rechargeDesc is invalid");
    // Checked again at the tap, because the button shows the state of the last drawing and the
    // purchase may have gone through since. This keeps a second request from being sent for the
    // same pack.
    if (!Packs().IsHaveBuyGoods(m_Grade))
        PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(row->iID());
}
