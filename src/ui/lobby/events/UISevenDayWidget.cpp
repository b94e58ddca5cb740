/*
 * Shows a day-by-day check-in page with a free and a bought reward for each day. UISevenDayWidget
 * redraws the list of days, the offer that unlocks the second row and the count of signed days;
 * each UISevenDayItemWidget asks SevenSignDataMgr for its day's state and picks the matching
 * button. A tap goes through Sign, which compares the current state with what is on screen before
 * it sends the request. The price sent along is the one the last OnShow stored, so a day must be
 * drawn before it can be signed.
 */
#include "ui/lobby/events/UISevenDayWidget.h"

#include <algorithm>
#include <utility>

#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "player/SevenSignDataMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Recharge.h"
#include "texts/Events.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using enum SevenDayRewardState;
using enum MobaResDBMeta::SevenDayRewardType;

namespace {

SevenSignDataMgr& SignIns() {
    return *PlayerDataMgr::GetDataMgr<SevenSignDataMgr>();
}

/// Returns the recharge that unlocks the second reward; 0 if there is none.
int FindOffer() {
    using enum MobaResDBMeta::ShopGoodsType;
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResRechargeDescExport>())
        if (PAYSHOPGOODSTYPE_SEVENLAND == row->chGoodsType()) return row->iID();
    return 0;
}

}  // namespace

void UISevenDayWidget::Bind(UIBinder& ui) {
    ui(m_TxtTotleDay, "m_TxtTotleDay");
    ui(m_ScrollRect, "Scroll View");
    ui(m_TransParent, "Scroll View/m_TransParent");
    ui(m_Template, "Scroll View/m_TransParent/UISevenDayItemWidget");
    ui(m_TransHightLv, "m_TransHightLv");
    ui(m_BtnUnLockHightLv, "m_TransHightLv/m_BtnUnLockHightLv",
       [this] { PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(m_RechargeID); });
    ui(m_TxtUnLockHightLv, "m_TransHightLv/m_BtnUnLockHightLv/m_TxtUnLockHightLv");
}

void UISevenDayWidget::OnShow() {
    // Must be read before the base OnShow, while the owner can still be inactive. It tells opening
    // the page from redrawing it, so a redraw doesn't move the player's scroll position.
    const bool isOpened = !Owner()->IsActive();
    ActivityPage::OnShow();
    m_RechargeID = FindOffer();
    const SevenSignDataMgr& signIns = SignIns();
    const UIManager& texts = *UIManager::Instance();
    const auto& days = signIns.GetSevenDayList();
    ShowEntries(m_TransParent, m_Template, m_UISevenDayItemWidgets, days,
                [](UISevenDayItemWidget& item, int day) { item.OnShow(day); });
    if (isOpened) {  // tablets show only four days at once
        const auto daysLeft = std::ranges::count_if(
            days, [&](int day) { return signIns.GetSevenDayRewardState(day) == CANNOT_SIGN; });
        // Six of seven days left gives 6 / 6 = 1, three left 0.5, none 0. The lower bound of 1
        // avoids dividing by zero when the list has a single day.
        m_ScrollRect->SetVerticalPosition(static_cast<float>(daysLeft) /
                                          std::max(static_cast<float>(days.size()) - 1, 1.0f));
    }
    EngineUtils::SetActive(m_TransHightLv,
                           !signIns.IsUnLockSevenDayReward(SEVENDAYREWARDTYPE_NOBLE));
    m_TxtUnLockHightLv->SetText(texts.GetLanguageByKey(
        Texts::SecondRowPrice, ShopDataMgr::GetShopRechargeMoney(m_RechargeID)));
    m_TxtTotleDay->SetText(texts.GetLanguageByKey(Texts::SignedDays, signIns.GetSignDayNum()));
}

void UISevenDayItemWidget::Bind(UIBinder& ui) {
    // All three buttons share one handler, because Sign decides by the day's state and not by the
    // button tapped.
    const auto sign = [this] { Sign(); };
    ui(m_TxtDay, "m_TxtDay");
    for (size_t i = 0; i < m_TransReward.size(); ++i)
        ui(m_TransReward[i], "m_TransReward" + std::to_string(i + 1));
    ui(m_BtnAddSign, "m_BtnAddSign", sign);
    ui(m_ImgResumeType, "m_BtnAddSign/m_ImgResumeType");
    ui(m_TxtResumeNum, "m_BtnAddSign/m_TxtResumeNum");
    ui(m_BtnSign, "m_BtnSign", sign);
    ui(m_BtnHasSign, "m_BtnHasSign", sign);
    ui(m_GoMask, "m_GoMask");
}

/// From midnight on, a missed day costs something. Show the price before the player pays it.
void UISevenDayItemWidget::Sign() {
    const bool isMissed = SignIns().GetSevenDayRewardState(m_DayID) == CAN_ADDSIGN;
    // The day now counts as missed but the row doesn't show the price yet: this tap only redraws,
    // and a later one sends the request.
    if (isMissed && !m_BtnAddSign->IsActive()) return OnShow(m_DayID);
    SignIns().OnClickC2sFetchSevenDayPlanAward(m_DayID, iResignResumeType, iResignResumeNum);
}

void UISevenDayItemWidget::OnShow(int dayID) {
    // True when the row gets a different day than it had, which includes the first draw because
    // m_DayID starts at 0.
    const bool isFirst = std::exchange(m_DayID, dayID) != dayID;
    m_TxtDay->SetText(UIManager::Instance()->GetLanguageByKey(Texts::SignDay, dayID));
    const auto* row = RowOf<ResSystemSevenLandingBonusDescExport>(dayID);
    if (!row)
        return LogUtils::LogError("UISevenDayItemWidget.OnShow.sevenDayDesc is null !!! dayID:{0}",
                                  dayID);
    // The index links three things: the reward type, the table's reward slot and m_TransReward, so
    // the free reward must stay first.
    constexpr std::array kRows{SEVENDAYREWARDTYPE_FREE, SEVENDAYREWARDTYPE_NOBLE};
    for (size_t i = 0; i < kRows.size(); ++i) {
        const SevenDayRewardState state = SignIns().GetSevenDayRewardState(dayID, kRows[i]);
        const ItemRewardExport& reward = *row->GetReward(static_cast<int>(i));
        if (!m_UICommonRewardItem[i])
            m_UICommonRewardItem[i] = CreateWidget<UICommonRewardItem>(m_TransReward[i]);
        m_UICommonRewardItem[i]->OnShow({.awardID = reward.iItemID(),
                                         .awardNum = reward.iItemNum(),
                                         .bVisiableCanRewardEffect = state == CAN_SIGN,
                                         .bVisiableHasRewardMask = state == HAS_SIGN,
                                         .bVisiableLockFlag = state == LUCK_SIGN},
                                        1);
    }
    const SevenDayRewardState state = SignIns().GetSevenDayRewardState(dayID);
    // At midnight, the player may still be tapping to sign in for free.
    if (state == CAN_ADDSIGN && m_BtnSign->IsActive() && !isFirst) GetUIIWindow()->IgnoreAllTaps();
    // These switches must follow the check above, which needs to know whether m_BtnSign is still
    // showing from the previous draw.
    EngineUtils::SetActive(m_BtnAddSign, state == CAN_ADDSIGN);
    EngineUtils::SetActive(m_BtnHasSign, state == HAS_SIGN);
    // A day still to come keeps the sign button too, along with the mask.
    EngineUtils::SetActive(m_BtnSign, state == CAN_SIGN || state == CANNOT_SIGN);
    EngineUtils::SetActive(m_GoMask, state == CANNOT_SIGN);
    iResignResumeType = MobaResDBMeta::MoneyType{row->iResignResumeType()};
    iResignResumeNum = row->iResignResumeNum();
    UISpriteUtils::SetMontySprite(m_ImgResumeType, iResignResumeType);
    m_TxtResumeNum->SetText(std::to_string(iResignResumeNum));
}
