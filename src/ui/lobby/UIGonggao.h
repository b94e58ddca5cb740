#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

namespace engine {
struct WebResponse;
}

/// The notice board with the announcement of the version server. Until that arrives, it shows the
/// text of the template.
class UIGonggao : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    void OnResponse(const engine::WebResponse& response);

    engine::Ref<engine::Text> m_TxtBiaoti, m_TxtNeirong;
    engine::Ref<engine::Object> m_BtnClose;
    bool bGetGonggaoNeirong = false;     // the announcement is shown
    bool bGetGonggaoNeironging = false;  // the announcement was requested
};
