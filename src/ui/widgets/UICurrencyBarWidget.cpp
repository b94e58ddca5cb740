/*
 * Shows how much the player has of a currency or item, and for vigor also a countdown to the next
 * restored point. OnShow() chooses the item and writes the amount once, so a changed amount needs
 * another call. Frame() refreshes the countdown alone, and only if OnShow() found a text for it.
 * ShowMoney() fills a whole row of bars in a fixed order.
 */
#include "ui/widgets/UICurrencyBarWidget.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Items.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/texts/UITimeUtils.h"

using MobaResDBMeta::MoneyType;

namespace {

constexpr MoneyType kVigor = MoneyType::MONEYTYPE_PASSCARD_VIGOR;

int MaxVigor() {
    return PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue();
}

std::string AmountOf(int goodsId, MoneyType kind) {
    const int amount = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(goodsId);
    // Vigor is written with its limit, such as "80/120". Things that are no currency keep all
    // their digits, while other currencies are shortened by ToStringW().
    if (kind == kVigor) return engine::Format("{0}/{1}", amount, MaxVigor());
    return kind == MoneyType::MONEYTYPE_NONE ? std::to_string(amount)
                                             : CommonFuncUtil::ToStringW(amount);
}

}  // namespace

void UICurrencyBarWidget::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtValue, "m_TxtValue");
    ui(m_BtnCurrency, "m_BtnCurrency", [this] { m_ClickCall(); });
}

void UICurrencyBarWidget::OnShow(int goodsId, engine::Callback<void()> onClickCall) {
    const auto* item = RowOf<ResSystemItemDescExport>(goodsId);
    // An unknown id leaves the bar with its former icon, amount and click action.
    if (!item) return;
    m_MoneyType = BagDataMgr::GetMoneyType(*item);
    m_ClickCall = std::move(onClickCall);
    UISpriteUtils::SetGoodsIconSprite(m_ImgIcon, goodsId);
    m_TxtValue->SetText(AmountOf(goodsId, m_MoneyType));
    const engine::Object* time = Owner()->Find("GoStrengthTimeBg/StrengthTime");
    // Set anew on each call: a bar that changes from vigor to another currency gets null here,
    // which stops Frame() from writing a countdown.
    m_TxtStrengthTime = time && m_MoneyType == kVigor ? time->Get<engine::Text>() : nullptr;
}

void UICurrencyBarWidget::Frame() {
    if (!m_TxtStrengthTime) return;
    const bool isFull = UIMainContext::GetMoney(kVigor) >= MaxVigor();
    const int left = UIMainContext::curVigorNextRestoreTime - UIMainContext::GetServerTime();
    // Full vigor shows zero. So does a restore time that has passed: 1000 against a server time of
    // 1030 gives -30, which is raised to 0.
    m_TxtStrengthTime->SetText(UITimeUtils::GetTime(isFull ? 0 : std::max(left, 0)));
}

void ShowMoney(std::span<const engine::Ref<UICurrencyBarWidget>> bars,
               const engine::Callback<void()>& toShop) {
    // The first two bars are used without a check, so the span must hold at least two.
    bars[0]->OnShow(Ids::Items::Gold, toShop);
    bars[1]->OnShow(Ids::Items::Pearl, toShop);
    if (bars.size() > 2)
        bars[2]->OnShow(Ids::Items::Oil, [] { UIManager::Instance()->ShowWindow("UIVirgorShop"); });
}
