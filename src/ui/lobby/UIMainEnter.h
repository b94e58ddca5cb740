#pragma once

#include "ui/framework/UIIWindow.h"

class UIHallBottomWidget;
class UIHallTopWidget;

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// The frame of the lobby: at the top who the player is and what he has, at the bottom the ways to
/// its pages. These are windows of their own. The parameter is the ResSystemType of the page to
/// begin with.
class UIMainEnter : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

    void JumpHallSystem(MobaResDBMeta::ResSystemType tabType);
    void OnClickBtnShop();
    /// That page is open now.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);

  private:
    engine::Ref<engine::Object> m_TransTop;
    engine::Ref<UIHallTopWidget> m_UIHallTopNode;
    engine::Ref<UIHallBottomWidget> m_UIHallBottomNode;
};
