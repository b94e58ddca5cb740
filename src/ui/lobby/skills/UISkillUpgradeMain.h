#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "player/SkillUpgradeDataMgr.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A skill in the list. A tap opens its page.
class UISkillUpgradeItem : public UIWidget {
  public:
    using SkillGroup = SkillUpgradeDataMgr::SkillGroup;

    void Bind(UIBinder& ui) override;
    void OnShow(const SkillGroup& data, bool isFirst);
    void OnShowGuide();

  private:
    void OnClickBtnSkill();

    engine::Ref<engine::Object> m_BtnSkill, m_GoLock, m_GoCanUpgrade;
    engine::Ref<engine::Image> m_ImgSkillIcon, m_ImgSkillTag, m_ImgCost;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillProgress, m_TxtSkillTag, m_TxtSkillLv,
        m_TxtLvUnLock;
    engine::Ref<engine::Slider> m_SliderSkillProgress;
    SkillGroup m_data;
    bool m_IsFirst = false;
    GuideNodeEntry m_SkillGuideEntry;
};

/// The keeper's skills, a page of the lobby.
class UISkillUpgradeMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

    /// Points the finger at the first skill again.
    void OnShowGuide();

  private:
    engine::Ref<engine::Object> m_TransSkillUpItemParent;
    std::vector<engine::Ref<UISkillUpgradeItem>> m_UISkillUpgradeItems;
};
