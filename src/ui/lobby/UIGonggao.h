#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

namespace engine {
struct WebAnswer;
}

/// The notice board: shows the announcement of the version server. Until there is one, the
/// template's own text stands there.
class UIGonggao : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    void OnAnswer(const engine::WebAnswer& answer);

    engine::Ref<engine::Text> m_TxtBiaoti, m_TxtNeirong;
    engine::Ref<engine::Object> m_BtnClose;
    bool bGetGonggaoNeirong = false;     // it is shown
    bool bGetGonggaoNeironging = false;  // it was asked for
};
