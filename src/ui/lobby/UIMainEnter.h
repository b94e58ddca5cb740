#pragma once

#include <array>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

class UIHallBottomWidget;
class UIHallTopWidget;

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// The frame of the lobby: the player's name, level and money at the top, and the buttons of the
/// pages at the bottom. The pages are windows of their own. The parameter is the ResSystemType of
/// the first page.
class UIMainEnter : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

    void JumpHallSystem(MobaResDBMeta::ResSystemType tabType);
    void OnClickBtnShop();
    /// Called when a page has opened.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);

  private:
    /// Requests lists that have red dots but are only sent on request: letters and offers.
    static void RequestLists();

    engine::Ref<engine::Object> m_TransTop;
    engine::Ref<UIHallTopWidget> m_UIHallTopNode;
    engine::Ref<UIHallBottomWidget> m_UIHallBottomNode;
};

/// The player's portrait, name, level and money.
class UIHallTopWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();

    void OnFreshName();
    void OnFreshLevel();
    void OnFreshCurrencyBars();
    void SyncMoneyNotify(MobaResDBMeta::MoneyType kind);

  private:
    void OnFreshExp();

    engine::Ref<engine::Text> m_TxtPlayerName, m_TxtPlayerLevel;
    engine::Ref<engine::Slider> m_SliderPlayerExp;
    engine::Ref<engine::Image> m_ImgTouXiangIconFrame, m_ImgTouXiangIcon;
    engine::Ref<engine::Object> m_BtnTouXiang, m_TransGm, m_BtnGm;
    std::array<engine::Ref<UICurrencyBarWidget>, 3> m_UICurrencyBarWidgets;
};

/// The buttons of the lobby's pages, of which one is open at a time.
class UIHallBottomWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    /// Opens that page instead of the current one. If it is locked, only shows a tip.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);
    /// Marks the locked pages, and points at the lesson of a newly unlocked one.
    void OnShowSystemLock();
    /// Updates the red dots on the pages, once per frame, however many changes arrive.
    void OnShowRedPoints() { m_IsChanged = true; }
    void Frame() override;

  private:
    struct Tab {
        engine::Ref<engine::Object> select, lock, button, redPointParent, guide;
        UIRedPointEntry redPoint;
        std::array<GuideNodeEntry, 2> guides{GuideNodeEntry("UIyindaoxiaoshou_up"),
                                             GuideNodeEntry("UIyindaoxiaoshou_up")};
    };
    void ShowGuides();

    std::array<Tab, 5> m_Tabs;
    MobaResDBMeta::ResSystemType m_uiBottomTabType{};
    bool m_IsChanged = false;
};
