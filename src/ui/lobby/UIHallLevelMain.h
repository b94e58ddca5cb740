#pragma once

#include "ui/framework/UIIWindow.h"

class UIHallSelectLevelNodeWidget;

/// The page of the lobby from which the player sets out to a stage.
class UIHallLevelMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<UIHallSelectLevelNodeWidget> m_SelectLevelNode;
};
