#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/SkinDataMgr.h"
#include "ui/lobby/castle/UICastleList.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

class UIWallEquipWidget;

/// The stars of a skin. ShowStars() shows `maxCount` of them and lights `litCount`.
using UIWallStars = std::array<engine::Ref<engine::Object>, 5>;
void ShowStars(const UIWallStars& stars, int litCount, int maxCount);

/// A skill that a level of the wall unlocks.
class UIWallSkillItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const SkinDataMgr::LevelRow& skinUpLvDesc);

  private:
    engine::Ref<engine::Object> m_BtnUpLv, m_GoMaxLv, m_GoLock;
    engine::Ref<engine::Text> m_TxtDesc, m_TxtLv;
    engine::Ref<engine::Image> m_ImgIcon;
    int m_SkillGroupID = 0;
};

/// A slot for a skill that a skin of the wall carries.
class UIWallAddSkillItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `skinID` 0: an empty slot.
    void OnShow(int slot, int skinID);

  private:
    engine::Ref<engine::Object> m_GoAddSkill, m_BtnClick;
    engine::Ref<engine::Image> m_ImgSkillIcon;
    UIWallStars m_Stars;
    int m_Slot = 0;
};

/// The wall, its level, and the skills it carries into battle.
class UIWallLevelUpWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();

  private:
    void OnShowCurUsingWall();
    void OnShowWallLevelUpResume();
    void OnShowWallSkillPoolItem();
    void OnClickBtnReward();

    engine::Ref<engine::Text> m_TxtWallName, m_TxtWallQuality, m_TxtWallLv, m_TxtWallHp;
    engine::Ref<engine::Image> m_ImgWallIcon;
    engine::Ref<engine::Object> m_TransWallSkillParent, m_SkillTemplate, m_BtnReward, m_GoUpgrade,
        m_GoHighest, m_TransUpWallRedPoint;
    std::array<engine::Ref<UIWallAddSkillItemWidget>, 3> m_UIWallAddSkillItemWidgets;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    std::vector<engine::Ref<UIWallSkillItemWidget>> m_UIWallSkillItemWidgets;
    UIRedPointEntry m_UpLvRedPoint;
};

/// The wall: one tab for its level, one for its skins.
class UICastleWall : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    enum class UICastleWallType : int32_t { LV_UP = 0, STAR_UP = 1 };

    void OnShowUIWallWidget(UICastleWallType type);
    void OnShowCurrencyBar();
    void OnShowCasterRedPoint();

    engine::Ref<UIWallLevelUpWidget> m_UIWallLevelUpWidget;
    engine::Ref<UIWallEquipWidget> m_UIWallEquipWidget;
    engine::Ref<engine::Object> m_BtnClose, m_GoWallUpSelect, m_BtnWallUp, m_TransWallUpLvRedPoint,
        m_GoWallBuildSelect, m_BtnWallBuild, m_TransWallUpStarLvRedPoint;
    std::array<engine::Ref<UICurrencyBarWidget>, 2> m_UICurrencyBarWidgets;
    UICastleWallType m_UICastleWallType = UICastleWallType::LV_UP;
    UIRedPointEntry m_UpLvRedPoint, m_UpStarLvRedPoint;
};

/// Upgrades a skill of the wall. The parameter is the skill's group.
class UICastleWallLevelUp : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    /// The window's parameter.
    int SkillGroup() const;

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_Btn;
    engine::Ref<engine::Text> m_TxtCurLv, m_TxtNextLv, m_TxtCurDesc, m_TxtNextDesc;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_Costs;
};

/// A skill that can be put into a slot, or is already in it.
class UIWallSkillChooseItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int slot, int skinID, bool bUsing);

  private:
    engine::Ref<engine::Text> m_TxtName, m_TxtDesc;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Object> m_BtnEquipUp, m_BtnEquipDown;
    int m_Solt = 0;
    int m_SkinID = 0;
};

/// Chooses the skill in a slot of the wall. The parameter is the slot.
class UICastleWallSkillChoose : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_Template;
    engine::Ref<engine::Text> m_TxtEmpty;
    std::vector<engine::Ref<UIWallSkillChooseItemWidget>> m_UIWallSkillChooseItemWidgets;
};
