#include "ui/lobby/notices/UIRegulatoryStatusTips.h"

#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/lobby/GlobalParameters.h"
#include "texts/Notices.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UIRegulatoryStatusTips::Show(int type) {
    UIManager* ui = UIManager::Instance();
    if (ui->IsWindowVisable("UIRegulatoryStatusTips")) ui->DisableWindow("UIRegulatoryStatusTips");
    ui->ShowWindow("UIRegulatoryStatusTips", type);
}

void UIRegulatoryStatusTips::Bind(UIBinder& ui) {
    ui(m_Confirm, "chuangkou/m_Confirm", [this] { Close(); });
    ui(m_Close, "chuangkou/m_Close", [this] { Close(); });
    ui(m_content, "chuangkou/m_content");
}

void UIRegulatoryStatusTips::OnShow() {
    constexpr int kRowOfCredit = 126, kMinCreditIndex = 2;
    m_content->SetText("");
    const auto* type = Param<int>();
    if (!type || *type != 1) return;
    const auto* account = PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    const auto* limits = RowOf<ResGlobalSystemParametersDescExport>(kRowOfCredit);
    m_content->SetText(UIManager::Instance()->GetLanguageByKey(
        Texts::CreditIsWatched, account->m_Honor_Value,
        limits ? limits->GetParameterValue(kMinCreditIndex) : 0,
        account->GetSmallDarkRoomGameCnt()));
}
