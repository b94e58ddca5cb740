#include "ui/lobby/UIGonggao.h"

#include "engine/framework/Web.h"
#include "foundation/LogUtils.h"
#include "player/GonggaoInfo.h"
#include "session/BuildSwitches.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"

void UIGonggao::Bind(UIBinder& ui) {
    ui(m_TxtBiaoti, "chuangkou/ditu/Image/m_TxtBiaoti");
    ui(m_BtnClose, "chuangkou/m_BtnClose", [this] { UIManager::Instance()->HideWindow(Name()); });
    ui(m_TxtNeirong, "Scroll View/Viewport/m_TxtNeirong");
}

void UIGonggao::OnShow() {
    const auto& version = BuildSwitches::m_VersionInfo;
    if (!version || bGetGonggaoNeirong || bGetGonggaoNeironging) return;
    bGetGonggaoNeironging = true;
    engine::Web::Get(version->GonggaoUri, {},
                     [self = engine::Ref<UIGonggao>(this)](const engine::WebAnswer& answer) {
                         if (self) self->OnAnswer(answer);
                     });
}

void UIGonggao::OnAnswer(const engine::WebAnswer& answer) {
    bGetGonggaoNeironging = false;
    if (!answer.error.empty())
        return LogUtils::LogWarning("Check version failure, error message is '{0}'.", answer.error);
    const auto notice = GonggaoInfo::Parse(answer.body);
    if (!notice) return;
    m_TxtBiaoti->SetText(notice->biaoti);
    m_TxtNeirong->SetText(notice->neirong);
    bGetGonggaoNeirong = true;
}
