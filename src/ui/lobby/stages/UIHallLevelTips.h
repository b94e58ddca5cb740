#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "player/LevelDataMgr.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

// Details of a stage on the stage page: its monsters and its rewards.

struct UIHallLevelAwardParam {
    std::vector<LevelAward> awardList;
    engine::Vec3 clickPos;  // world position
};

/// The contents of a box, shown beside it.
class UIHallLevelAward : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransAward, m_RectAwardList;
    std::vector<engine::Ref<UICommonRewardItem>> m_Items;
};

struct UIMonsterTipsParam {
    int monsterId = 0;
    engine::Vec2 worldPos;  // position of the monster that the player tapped
};

/// Describes a monster.
class UIMonsterTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransNode;
    engine::Ref<engine::Text> m_TxtName, m_TxtDesc;
};

/// An animated monster of the stage. A tap describes it.
class UIHallMastersTipsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int monsterId, int scale);

  private:
    void OnClickBtnMonster();

    engine::Ref<engine::Text> m_TxtMonsterName;
    engine::Ref<engine::Object> m_GoBossMonsterFlag, m_GoEliteMonsterFlag, m_GoNormalMonsterFlag,
        m_TransAniRoot, m_BtnMonster;
    UIModelCtrl m_Model;
    int m_MonsterId = 0;
};

/// The monsters and rewards of a stage. The parameter is its id.
class UIHallMastersTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    void OnShowMonsters(int levelId);

    engine::Ref<engine::Object> m_BtnBlackBg, m_BtnQuit, m_TransBossRoot, m_TransMonsterRoot,
        m_TransRewardContent;
    engine::Ref<engine::Text> m_TxtTitle;
    std::vector<engine::Ref<UIHallMastersTipsItem>> m_Bosses, m_Monsters;
    std::vector<engine::Ref<UICommonRewardItem>> m_Items;
};
