/*
 * Shows the current and the greatest vigor and a countdown to the next restored point. OnInit
 * writes the two amounts, while Frame rewrites the countdown from the server time, so Bind must
 * have run before either.
 */
#include "ui/lobby/UIHallPlayerInfoNode.h"

#include <algorithm>

#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/growth/Economy.h"
#include "texts/Notices.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UITimeUtils.h"

namespace {

int Vigor() {
    return UIMainContext::GetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR);
}

int MaxVigor() {
    return PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue();
}

}  // namespace

void UIHallPlayerInfoNode::Bind(UIBinder& ui) {
    ui(m_TxtMaxVigorValue, "m_TxtMaxVigorValue");
    ui(m_TxtCurVigorValue, "m_TxtCurVigorValue");
    ui(m_TxtVigorLeftTime, "m_TxtVigorLeftTime");
}

void UIHallPlayerInfoNode::OnInit(UIBase*) {
    const UIManager& ui = *UIManager::Instance();
    m_TxtCurVigorValue->SetText(ui.GetLanguageByKey(Texts::VigorNow, Vigor()));
    m_TxtMaxVigorValue->SetText(ui.GetLanguageByKey(Texts::VigorAtMost, MaxVigor()));
}

void UIHallPlayerInfoNode::Frame() {
    if (!m_TxtVigorLeftTime) return;
    const int left = UIMainContext::curVigorNextRestoreTime - UIMainContext::GetServerTime();
    // Full vigor shows 0, as does a time that has passed. With a restore at 1000 and a server time
    // of 940 it shows 60; at 1005 the difference of -5 becomes 0.
    const int shown = Vigor() >= MaxVigor() ? 0 : std::max(left, 0);
    m_TxtVigorLeftTime->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::VigorIsDueIn, UITimeUtils::GetTime(shown)));
}
