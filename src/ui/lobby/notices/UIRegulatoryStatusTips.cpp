/*
 * Shows a short notice about the player's credit, with numbers taken from the account data and the
 * parameter table. Show() passes a type to the window manager, and OnShow() reads it back as the
 * window's parameter to decide whether there is a text.
 */
#include "ui/lobby/notices/UIRegulatoryStatusTips.h"

#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/ParameterOf.h"
#include "texts/Notices.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UIRegulatoryStatusTips::Show(int type) {
    UIManager* ui = UIManager::Instance();
    // A window already on screen is disabled first, so that ShowWindow() starts from a hidden
    // window with the new type.
    if (ui->IsWindowVisable("UIRegulatoryStatusTips")) ui->DisableWindow("UIRegulatoryStatusTips");
    ui->ShowWindow("UIRegulatoryStatusTips", type);
}

void UIRegulatoryStatusTips::Bind(UIBinder& ui) {
    ui(m_Confirm, "chuangkou/m_Confirm", [this] { Close(); });
    ui(m_Close, "chuangkou/m_Close", [this] { Close(); });
    ui(m_content, "chuangkou/m_content");
}

void UIRegulatoryStatusTips::OnShow() {
    using MobaResDBMeta::GlobalParameterType;
    // Emptied before the checks, so a missing parameter or another type leaves a blank box and not
    // the text of an earlier showing.
    m_content->SetText("");
    const auto* type = Param<int>();
    if (!type || *type != 1) return;
    const auto* account = PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    m_content->SetText(UIManager::Instance()->GetLanguageByKey(
        Texts::CreditIsWatched, account->m_Honor_Value,
        ParameterOf(GlobalParameterType::GLOBALPARAMETERE_HANG_UP_DEAL_PARAM, 2),
        account->GetSmallDarkRoomGameCnt()));
}
