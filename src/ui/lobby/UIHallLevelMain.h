#pragma once

#include "engine/canvas/Text.h"
#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIWidget.h"

class UIHallSelectLevelNodeWidget;

/// The page of the lobby from which the player sets out to a stage.
class UIHallLevelMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<UIHallSelectLevelNodeWidget> m_SelectLevelNode;
};

/// The stage that the player sets out to: the last one that is open to him.
class UIHallSelectLevelNodeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();

  private:
    void OnClickBtnStartGame();

    engine::Ref<engine::Text> m_TxtLevelName, m_TxtResumeVigor;
    engine::Ref<engine::Object> m_BtnStartGame;
    int m_CurLevelID = 0;
};
