/*
 * Shows a notice made of four texts that the caller supplies. Open() packs them into a Param and
 * hands it to the window manager, and OnShow() unpacks it into the text fields. Both buttons
 * destroy the window.
 */
#include "ui/lobby/payment/UIAddictionRechargeTips.h"

#include "texts/Connection.h"
#include "texts/General.h"
#include "texts/Shop.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/TextOf.h"

// The arguments start with the content, but Param starts with the title, so the texts change
// places here. All four are strings, and the compiler would not notice a mix-up.
void UIAddictionRechargeTips::Open(std::string content, std::string title, std::string subTitle,
                                   std::string btnDesc) {
    UIManager::Instance()->ShowWindow(VIEW_NAME, Param{std::move(title), std::move(subTitle),
                                                       std::move(content), std::move(btnDesc)});
}

void UIAddictionRechargeTips::OpenChargeTips() {
    Open(TextOf(Texts::MinorsCannotPay), TextOf(Texts::PurchaseNotice), "", TextOf(Texts::GotIt));
}

void UIAddictionRechargeTips::Bind(UIBinder& ui) {
    const auto close = [] { UIManager::Instance()->DestroyWindow(VIEW_NAME); };
    ui(m_txtTitle, "m_txtTitle");
    ui(m_txtSubTitle, "m_txtSubTitle");
    ui(m_txtContent, "m_txtContent");
    ui(m_btnClose, "m_btnClose", close);
    ui(m_btnConfirm, "m_btnConfirm", close);
    ui(m_txtBtnClose, "m_btnConfirm/m_txtBtnClose");
}

void UIAddictionRechargeTips::OnShow() {
    // The qualified name is needed because the nested struct Param hides the inherited method of
    // the same name.
    const Param* param = UIIWindow::Param<Param>();
    if (!param) return;
    m_txtTitle->SetText(param->title);
    m_txtSubTitle->SetText(param->subTitle);
    m_txtContent->SetText(param->content);
    if (param->btnDesc.empty())
        EngineUtils::SetText(m_txtBtnClose, Texts::Understood);
    else
        m_txtBtnClose->SetText(param->btnDesc);
}
