#pragma once

#include <vector>

#include "engine/controls/Controls.h"
#include "ui/battle/UIBattleResultRows.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// Pauses the game, and shows the damage of the skills and the rewards of the stage. The player
/// continues or gives up. A networked battle goes on meanwhile, and has no rewards here. The
/// parameter is the player's hero, a BattleActorExport*.
class UIBattlePasue : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    bool IgnoresEarlyTaps() const override { return true; }  // one button gives up the battle

  private:
    enum class StatusBar : int32_t { SKILL_DMG = 0, PASSIVE_SKILL = 1 };
    void SetStatusBar(StatusBar bar);
    void FitToLists();
    void OnShowLevelReward();
    void OnShowNetBattle();
    void OnClickBtnQuit();
    void OnClickBtnContinue();

    engine::Ref<engine::Object> m_Bg, m_GoForAWin, m_GoPassiveSkillView, m_GoEmpty,
        m_TransPassiveSkillContent, m_GoAutoSkillView, m_TransAutoSkillContent,
        m_TransResoultRewardContent, m_GoSkillDmgSelect, m_BtnSkillDmg,
        m_GoLearnParssiveSkillSelect, m_BtnLearnPassive;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtSkillDmgSelect, m_TxtSkillDmgNormal,
        m_TxtLearnParssiveSkillSelect, m_TxtLearnParssiveSkillNormal;
    engine::Ref<engine::Button> m_BtnQuit, m_BtnContinue;
    BattleActorExport* m_controllerHero = nullptr;
    std::vector<engine::Ref<UIBattleResultSkillItem>> m_autoSkillItemList;
    std::vector<engine::Ref<UIBattlePassiveSkillItem>> m_passiveSkillItemList;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
};
