#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/LevelDataMgr.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

class UIHallLeftNodeWidget;
class UIHallSelectLevelNodeWidget;
class UILevelBoxWidget;

/// The page of the lobby where the player starts stages.
class UIHallLevelMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }  // starting a stage costs Lamp Oil

  private:
    void OnFreshTujian();
    void OnFreshMails();

    engine::Ref<UIHallSelectLevelNodeWidget> m_SelectLevelNode;
    engine::Ref<engine::Object> m_GoTujianNode, m_BtnTujian, m_TransTujianRedParent;
    UIRedPointEntry m_TujianRedPoint;
    engine::Ref<UIHallLeftNodeWidget> m_UIHallLeftNode;
    engine::Ref<engine::Object> m_TransMailsNode, m_BtnMail, m_TransRedPointNode;
    UIRedPointEntry m_MailRedPoint;
};

/// Pages through all stages, locked ones too, beginning with the last open one.
class UIHallSelectLevelNodeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void RectChanged() override;
    /// Selects the last open stage for the next OnShow().
    void OnInitLevelData();
    void OnShow();
    /// Updates the red dot on the button to all stages, for rewards that can be claimed there.
    void OnFreshRedPoint();

  private:
    void OnFreshLevelView();
    void OnFreshModels();
    void OnFreshButtons();
    void MoveSelection(int steps);
    const LevelDataInfo& CurrentLevel() const { return m_LevelDataInfoList[m_curLevelIndex]; }

    void OnClickBtnStartGame();
    void OnClickBtnJumpAward();
    void OnClickBtnMonsterDesc();

    engine::Ref<engine::Object> m_GoLockLevelNode, m_GoUnLockLevelNode, m_TransThumbnail,
        m_TransMonsterRoot, m_BtnMonsterDesc, m_BtnLeftLevel, m_BtnLeftRight, m_BtnMopup,
        m_BtnStartGame, m_GoJumpAward, m_BtnJumpAward, m_GoLevelSelect, m_BtnLevelJumpAward,
        m_TransLevelSelectRedPoint;
    engine::Ref<engine::Text> m_TxtLevelName, m_TxtResumeVigor, m_TxtGuanqiajindu;
    std::array<engine::Ref<UILevelBoxWidget>, 3> m_Boxes;

    std::vector<LevelDataInfo> m_LevelDataInfoList;
    int m_curLevelIndex = 0;
    int m_canJumpBoxAwardLevelID = -1;  // an earlier stage with a box to open; -1: none
    UIRedPointEntry m_LevelSelectRedPoint;
    UIModelCtrl m_Monster, m_Thumbnail;
};
