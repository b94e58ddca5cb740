#pragma once

#include <vector>

#include "battle/Fwd.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIWidget.h"

// Rows for the windows of pause and result.

/// The statistics of a skill in the current battle.
struct SkillStats {
    SkillStats(const BattleActorExport& hero, int skillId);

    int upgradeCount = 0;  // number of upgrades bought for it
    int64_t damage = 0;
    int64_t perSecond = 0;  // average since it was learned; 0 in the first second
    // Shares of the total of the hero's skills: 0 to 1.
    float damageShare = 0, perSecondShare = 0;
};

/// A skill with its statistics.
class UIBattleResultSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(BattleActorExport* hero, int skillId);

    /// Creates a row for each of the hero's skills.
    static void Fill(UIBase& window, engine::Object* parent, BattleActorExport* hero,
                     std::vector<engine::Ref<UIBattleResultSkillItem>>& rows);

  private:
    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillICnt, m_TxtSkillITotleDmg, m_TxtSkillISecDmg;
    engine::Ref<engine::Slider> m_SliderSkillITotleDmg, m_SliderSkillISecDmg;
};

/// A purchased item and its count.
class UIBattlePassiveSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int itemid, int cnt);

  private:
    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillCnt;
};
