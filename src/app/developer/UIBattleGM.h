#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A skill that the hero can carry, with all its levels.
class UISkillUpgradeItem_GM : public UIWidget {
  public:
    using Levels = std::vector<const ResSkillUpgradeDescExport*>;

    void Bind(UIBinder& ui) override;
    /// Level 0 means that the hero does not carry the skill.
    void OnInitData(Levels levels, int curSkillLevel);

  private:
    void OnClickBtnSkillUpgrade();
    void OnInitView();

    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillLv;
    engine::Ref<engine::Object> m_BtnSkillUpgrade;
    Levels m_Levels;
    int m_CurSkillLevel = 0;
};

/// The developers' panel for changing a running battle. Its texts are always Chinese.
class UIBattleGM : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnHide() override;

    /// Parses "1.5, 2, 3" in metres. Everything from the first invalid number on is 0.
    static LogicVector3 PositionOf(const std::string& text);

  private:
    void OnInitAllMonsterInfos();
    void OnInitSkillView();
    void OnInitGameSpeed();
    void OnToggleEnmyGod(bool isOn);
    void OnResult(bool isWon);
    void OnClickBtnFreshMonster();
    void OnClickBtnSkillOp();
    void OnClickBtnTeamAI();
    void RunWithId(const char* command, const engine::InputField& id);

    static constexpr int kSpeeds = 5;

    engine::Ref<engine::Object> m_BtnColse, m_BtnAddGold, m_BtnWin, m_BtnFail, m_BtnFreshMonster,
        m_BtnAddBuff, m_BtnSkillOp, m_TransSkillContainer, m_TransSkillUpItemParent, m_BtnAddGoods,
        m_BtnTeamAI, m_GoTeamAI;
    engine::Ref<engine::Toggle> m_ToggleStopSpawnMonster, m_ToggleSelfGod, m_ToggleEnmyGod,
        m_ToggleAddAttackValue;
    std::array<engine::Ref<engine::Toggle>, kSpeeds> m_ToggleSpeed;
    engine::Ref<engine::InputField> m_InputMonsterPos, m_InputBuffId, m_InputGoodsId;
    engine::Ref<engine::Dropdown> m_DropFreshMonster;
    engine::Ref<engine::Text> m_TxtGameSpeed, m_TxtTeamAI;
    std::vector<int> m_MonsterIds;  // in the order of the dropdown
    std::vector<engine::Ref<UISkillUpgradeItem_GM>> m_UISkillUpgradeItems;
};
