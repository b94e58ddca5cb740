/*
 * Fills the bar at the top of the lobby from the values held in UIMainContext. OnShow refreshes
 * everything, and the OnFresh methods each redo one part when a value changes. Nothing is cached
 * here, so UIMainContext must hold the new value before a refresh is called.
 */
#include "ui/lobby/UIHallTopWidget.h"

#include "app/ProcedureCheckVersion.h"
#include "net/messages/PlayerData.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "tables/growth/PlayerLevels.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UISpriteUtils.h"
#include "ui/lobby/UIMainContext.h"
#include "ui/lobby/UIMainEnter.h"

using MobaResDBMeta::MoneyType;

namespace {

// Items that stand for currencies.
constexpr int kGold = 3, kPearl = 4, kOil = 6;

// A level that asks for exactly this amount counts as the last one, and its bar is drawn full.
constexpr int kExpOfLastLevel = 999999;

/// A tap on it opens that window.
auto Opens(std::string_view window) {
    // The lambda keeps only a view of the name, so the text must outlive the button. The callers
    // pass literals, which do.
    return [window] { UIManager::Instance()->ShowWindow(window); };
}

}  // namespace

void UIHallTopWidget::Bind(UIBinder& ui) {
    ui(m_TxtPlayerName, "Account/PlayerNameBg/m_TxtPlayerName");
    ui(m_SliderPlayerExp, "Account/PlayerNameBg/m_SliderPlayerExp");
    ui(m_TxtPlayerLevel, "Account/PlayerLevelBg/m_TxtPlayerLevel");
    ui(m_ImgTouXiangIconFrame, "Account/TouXiang/m_ImgTouXiangIconFrame");
    ui(m_ImgTouXiangIcon, "Account/TouXiang/m_ImgTouXiangIcon");
    ui(m_BtnTouXiang, "Account/TouXiang/m_BtnTouXiang", Opens("UIPersonMain"));
    ui(m_TransGm, "m_TransGm");
    ui(m_BtnGm, "m_TransGm/m_BtnGm", Opens("UIMainGm"));
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
}

void UIHallTopWidget::OnShow() {
    // Without icon data the portrait keeps the picture it has; the frame below follows the same
    // rule.
    if (const auto& icons = UIMainContext::playerIcons)
        UISpriteUtils::SetTouXiangSprite(m_ImgTouXiangIcon, icons->cur_icon);
    if (const auto& frames = UIMainContext::playerIconEdge)
        UISpriteUtils::SetTouXiangFrameSprite(m_ImgTouXiangIconFrame, frames->cur_edge);
    OnFreshName();
    OnFreshLevel();
    OnFreshCurrencyBars();
    // The GM entry appears only when both flags are off.
    EngineUtils::SetActive(m_TransGm,
                           !ProcedureCheckVersion::bGov && !ProcedureCheckVersion::bRelease);
}

void UIHallTopWidget::OnFreshName() {
    m_TxtPlayerName->SetText(UIMainContext::NickName);
}

void UIHallTopWidget::OnFreshLevel() {
    m_TxtPlayerLevel->SetText(std::to_string(UIMainContext::playerLevel));
    OnFreshExp();  // the next level wants another amount
}

void UIHallTopWidget::OnFreshExp() {
    const auto* level = GameDataMgr::Instance()->GetGameData<ResSystemSummonerLevelDescExport>(
        UIMainContext::playerLevel);
    const float exp = static_cast<float>(UIMainContext::GetMoney(MoneyType::MONEYTYPE_EXP));
    // A level missing from the table also counts as the last, which keeps the division below from
    // using a null row. Otherwise 50 of 200 points gives 0.25.
    const bool isLast = !level || level->iEXP() == kExpOfLastLevel;
    m_SliderPlayerExp->SetValue(isLast ? 1 : exp / level->iEXP());
}

void UIHallTopWidget::OnFreshCurrencyBars() {
    const auto toShop = [this] { static_cast<UIMainEnter*>(GetParent())->OnClickBtnShop(); };
    // The names follow the order of the bars in the array, so the template must list gold, pearls
    // and oil in that order.
    const auto& [gold, pearls, oil] = m_UICurrencyBarWidgets;
    gold->OnShow(kGold, toShop);
    pearls->OnShow(kPearl, toShop);
    oil->OnShow(kOil, Opens("UIVirgorShop"));
}

void UIHallTopWidget::SyncMoneyNotify(MoneyType kind) {
    if (kind == MoneyType::MONEYTYPE_EXP) OnFreshExp();
    // The bars are refreshed whatever the kind, as experience is the only one with a display of
    // its own.
    OnFreshCurrencyBars();
}
