/*
 * Loads the notice from the web and puts its title and text into the window. OnShow() sends the
 * request and OnResponse() takes the answer; two flags keep it to one request at a time, and to
 * none after a success.
 */
#include "ui/lobby/UIGonggao.h"

#include "engine/framework/Web.h"
#include "engine_core/Console.h"
#include "player/GonggaoInfo.h"
#include "session/BuildFlags.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"

void UIGonggao::Bind(UIBinder& ui) {
    ui(m_TxtBiaoti, "chuangkou/ditu/Image/m_TxtBiaoti");
    ui(m_BtnClose, "chuangkou/m_BtnClose", [this] { UIManager::Instance()->HideWindow(Name()); });
    ui(m_TxtNeirong, "Scroll View/Viewport/m_TxtNeirong");
}

void UIGonggao::OnShow() {
    const auto& version = BuildFlags::m_VersionInfo;
    if (!version || bGetGonggaoNeirong || bGetGonggaoNeironging) return;
    bGetGonggaoNeironging = true;
    // The reference is empty once the window is destroyed, so a late answer is dropped.
    engine::Web::Get(version->GonggaoUri, {},
                     [self = engine::Ref<UIGonggao>(this)](const engine::WebResponse& response) {
                         if (self) self->OnResponse(response);
                     });
}

void UIGonggao::OnResponse(const engine::WebResponse& response) {
    // Cleared before the checks, so that after a failure the next OnShow() asks again.
    bGetGonggaoNeironging = false;
    if (!response.error.empty())
        return engine::Console::Warning("Check version failure, error message is '{0}'.",
                                        response.error);
    const auto notice = GonggaoInfo::Parse(response.body);
    // Some servers send errors as JSON with status 200.
    if (!notice || (notice->biaoti.empty() && notice->neirong.empty())) return;
    // A notice without a title leaves the present one standing.
    if (!notice->biaoti.empty()) m_TxtBiaoti->SetText(notice->biaoti);
    m_TxtNeirong->SetText(notice->neirong);
    bGetGonggaoNeirong = true;
}
