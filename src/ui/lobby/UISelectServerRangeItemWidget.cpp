/*
 * Labels the button of one page with its range of servers, lights it when the page is current, and
 * passes a tap with the page number to the parent window.
 */
#include "ui/lobby/UISelectServerRangeItemWidget.h"

#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UISelectServerMain.h"

void UISelectServerRangeItemWidget::Bind(UIBinder& ui) {
    ui(m_BtnServerRangeItem, "m_BtnServerRangeItem",
       [this] { m_UISelectServerMain->OnClickBtnServerRangeItem(m_ServerGroupKey); });
    ui(m_GoLight, "m_GoLight");
    ui(m_TxtServerRange, "m_TxtServerRange");
}

void UISelectServerRangeItemWidget::OnInit(UIBase* parentGUI) {
    m_UISelectServerMain = dynamic_cast<UISelectServerMain*>(parentGUI);
}

void UISelectServerRangeItemWidget::OnShow(int key, bool isCurSelect) {
    constexpr int kServersFromTo = 200021;  // language key
    constexpr int kCount = UISelectServerMain::ServerCntPerGroup;
    m_ServerGroupKey = key;
    // With ten servers on a page, key 1 gives 1 * 10 + 1 = 11 and 2 * 10 = 20.
    m_TxtServerRange->SetText(UIManager::Instance()->GetLanguageByKey(
        kServersFromTo, key * kCount + 1, (key + 1) * kCount));
    EngineUtils::SetActive(m_GoLight, isCurSelect);
}
