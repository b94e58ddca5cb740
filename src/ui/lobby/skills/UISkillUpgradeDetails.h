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

/// A line of what the skill can do now.
class UISkillUpgradeAttrItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const std::string& label, const std::string& value);

  private:
    engine::Ref<engine::Text> m_TxtAttrLabel1, m_TxtAttrValue1;
};

/// What one level does. A word in it can be tapped, to read what it means.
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

/// One skill: what it does, what its next level costs, and the way there.
class UISkillUpgradeDetails : public UIIWindow {
  public:
    struct UISkillUpgradeDetailsParam {
        bool IsGuide = false;  // the lesson goes on here
        int skillGroupID = 0;
    };

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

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

/// Explains a skill, or a word about it.
class UISkillUpgradeTips : public UIIWindow {
  public:
    struct UISkillUpgradeTipsParam {
        int skillID = 0;
        const ResBuffDisplayDescExport* buffDesc = nullptr;  // of the word
        engine::Vec2 worldPos;                               // beside which it stands
    };
    static void Show(const UISkillUpgradeTipsParam& param);

    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransNode;
    engine::Ref<engine::Image> m_ImgTipBg, m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillDesc;
};
