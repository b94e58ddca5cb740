#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/SkillUpgradeDataMgr.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class ResBuffDisplayDescExport;

/// One current value of the skill.
class UISkillUpgradeAttrItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const std::string& label, const std::string& value);

  private:
    engine::Ref<engine::Text> m_TxtAttrLabel1, m_TxtAttrValue1;
};

/// The effect of one level. Some of its words can be tapped for an explanation.
class UISkillUpgradeDetailsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInitView(const SkillGroupUpgradeData& skill, const ResSkillUpgradeDescExport& level);
    void PointerClick(engine::PointerEvent& event) override;

  private:
    engine::Ref<engine::Object> m_GoUnLock, m_GoLock;
    engine::Ref<engine::Text> m_TxtMeshProUISkillUpgradeDetails, m_TxtSkillLv;
    int m_SkillID = 0;
};

/// One skill: its current values, the effects of its levels and the price of the next one.
class UISkillUpgradeDetails : public UIIWindow {
  public:
    struct UISkillUpgradeDetailsParam {
        bool IsGuide = false;  // the lesson continues here
        int skillGroupID = 0;
    };

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    void OnUpGradeSkillGroup(int skillGroupId);
    void OnClickBtnUpgrade();
    void OnClickBtnClose();

    engine::Ref<engine::Object> m_BtnEmptyMask, m_BtnClose, m_BtnUpgrade, m_TransSkillAttrParent,
        m_InfinityUpgradeNodeParent, m_GoUpgradeNode, m_GoMaxLv, m_AniUpgrade;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillType, m_TxtSkillDesc, m_TxtSkillEffect;
    engine::Ref<engine::Image> m_ImgSkillIcon, m_ImgSkillEffectIcon;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    std::vector<engine::Ref<UISkillUpgradeAttrItem>> m_UISkillUpgradeAttrItemList;
    std::vector<engine::Ref<UISkillUpgradeDetailsItem>> m_Levels;
    UISkillUpgradeDetailsParam m_skillUpgradeDetailsParam;
    GuideNodeEntry m_SkillGuideEntry;
};

/// Explains a skill, or a word in its description.
class UISkillUpgradeTips : public UIIWindow {
  public:
    struct UISkillUpgradeTipsParam {
        int skillID = 0;
        const ResBuffDisplayDescExport* buffDesc = nullptr;  // the word to explain; null: the skill
        engine::Vec2 worldPos;                               // the tip stands beside it
    };
    static void Show(const UISkillUpgradeTipsParam& param);

    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransNode;
    engine::Ref<engine::Image> m_ImgTipBg, m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillDesc;
};
