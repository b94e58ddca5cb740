#pragma once

#include <vector>

#include "battle/Names.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui/framework/UIWidget.h"

// What the windows of pause and result list.

/// What a skill has done so far: in all, and each second since it was learned.
class UIBattleResultSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(BattleActorExport* hero, int skillId);

    /// Makes a row for each skill that the hero carries.
    static void Fill(UIBase& window, engine::Object* parent, BattleActorExport* hero,
                     std::vector<engine::Ref<UIBattleResultSkillItem>>& rows);

  private:
    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillICnt, m_TxtSkillITotleDmg, m_TxtSkillISecDmg;
    engine::Ref<engine::Slider> m_SliderSkillITotleDmg, m_SliderSkillISecDmg;
};

/// Something that was bought.
class UIBattlePassiveSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int itemid, int cnt);

  private:
    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillCnt;
};
