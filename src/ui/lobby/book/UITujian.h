/*
 * Declares the bestiary window, the window for one monster and the widgets they are built from.
 * UITujian owns the choice of type and page and gives the tabs and page buttons their state and a
 * callback, so those widgets need not know the window. The monster items keep their entry and open
 * UITujianD themselves, with a UITujianParam.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/TujianDataMgr.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

/// A tab for the small monsters, the elites or the bosses.
class UITujianTabWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    // Has to run before the first tap, since the button calls the callback stored here.
    void OnShow(bool isSelected, bool hasReward, engine::Callback<void()> onClick);

  private:
    engine::Ref<engine::Object> m_BtnTab, m_GoSelect, m_TransRedParent;
    engine::Callback<void()> m_OnClick;
    UIRedPointEntry m_RedPoint;
};

/// A button for one page of a tab.
class UITujianSubTabWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    // The page counts from 0, and the label shows one more.
    void OnShow(int subTab, bool isSelected, bool hasReward, engine::Callback<void()> onClick);

  private:
    engine::Ref<engine::Object> m_BtnSubTab, m_GoSelect, m_TransRedParent;
    engine::Ref<engine::Text> m_TxtLab, m_TxtLab2;
    engine::Callback<void()> m_OnClick;
    UIRedPointEntry m_RedPoint;
};

/// A monster, or a lock if the player has not met it yet.
class UITujianItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const TujianDataMgr::Tujian& data);

  private:
    void OnClickBtnMonster();

    engine::Ref<engine::Text> m_TxtMonsterName;
    engine::Ref<engine::Object> m_TransAniRoot, m_BtnMonster, m_TransRedParent, m_GoLockObj;
    // The entry drawn last. OnShow compares the next one with it to decide whether the model must
    // be loaded again, and a tap reads its type and ID.
    TujianDataMgr::Tujian m_TujianData;
    UIModelCtrl m_UIModelCtrl;
    UIRedPointEntry m_RedPointEntry;
};

/// The Bestiary.
class UITujian : public UIIWindow {
  public:
    using TuJianType = TujianDataMgr::TuJianType;
    using Entries = std::vector<TujianDataMgr::Tujian>;

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

    /// The number of monsters on a page.
    static int MaxItemCount(TuJianType type);
    // Depends on its arguments alone, so it serves the open page as well as the red points of the
    // other pages. A page past the end gives an empty list.
    static Entries GetSubTabData(const Entries& book, TuJianType type, int subTab);

  private:
    void ShowPage(TuJianType type, int subTab);

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_TransItemBigParent,
        m_TransItemSmallParent, m_SubTabTemplate;
    // Indexed by the value of TuJianType.
    std::array<engine::Ref<UITujianTabWidget>, 3> m_UITujianTabWidgets;
    std::vector<engine::Ref<UITujianSubTabWidget>> m_UITujianSubTabWidgetList;
    // Kept apart because the two sizes of item live under different parents.
    std::vector<engine::Ref<UITujianItemWidget>> m_SmallUITujianItemWidgetList,
        m_BigUITujianItemWidgetList;
    TuJianType m_TuJianType{};
    int m_SubTabIndex = 0;
};

// The ID alone finds the table rows, but the award state is looked up by type and ID, so whoever
// opens UITujianD must fill in both.
struct UITujianParam {
    MobaResDBMeta::TuJianType tujianType{};
    int ID = 0;
};

/// A skill that is recommended against the monster.
class UITujianRecommendSkillWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int skillID);

  private:
    engine::Ref<engine::Image> m_ImgIcon;
};

/// One monster: its description, the recommended skills, and a reward for having met it.
class UITujianD : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    void OnClickBtnReward();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_TransModelRoot, m_TransRecommendParent,
        m_SkillTemplate, m_TransAwardParent, m_BtnReward, m_BtnRewardGry;
    engine::Ref<engine::Text> m_TxtName, m_TxtDesc;
    // Handed back to ShowEntries on each draw, like the reward items below to their Fill.
    std::vector<engine::Ref<UITujianRecommendSkillWidget>> m_UITujianRecommendSkillWidgets;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
    UIModelCtrl m_UIModelCtrl;
};
