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

/// The frame of the lobby: at the top who the player is and what he has, at the bottom the ways to
/// its pages. These are windows of their own. The parameter is the ResSystemType of the page to
/// begin with.
class UIMainEnter : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

    void JumpHallSystem(MobaResDBMeta::ResSystemType tabType);
    void OnClickBtnShop();
    /// That page is open now.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);

  private:
    /// What comes only when it is asked for, but has dots of its own: letters and offers.
    static void AskForLists();

    engine::Ref<engine::Object> m_TransTop;
    engine::Ref<UIHallTopWidget> m_UIHallTopNode;
    engine::Ref<UIHallBottomWidget> m_UIHallBottomNode;
};

/// Who the player is and what he has: his portrait, name, level and money.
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

/// The ways to the pages of the lobby, of which one is open at a time.
class UIHallBottomWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    /// Opens that page instead of the present one. While it is locked a tip says so, and nothing
    /// changes.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);
    /// Marks the pages that are locked, and points at a lesson that has opened with one.
    void OnShowSystemLock();
    /// Marks those on which there is something to do: once a frame, however much has come.
    void OnShowRedPoints() { m_IsChanged = true; }
    void Frame() override;

  private:
    struct Tab {
        engine::Ref<engine::Object> select, lock, button, red, guide;
        UIRedPointEntry redPoint;
        std::array<GuideNodeEntry, 2> guides{GuideNodeEntry("UIyindaoxiaoshou_up"),
                                             GuideNodeEntry("UIyindaoxiaoshou_up")};
    };
    void ShowGuides();

    std::array<Tab, 5> m_Tabs;
    MobaResDBMeta::ResSystemType m_uiBottomTabType{};
    bool m_IsChanged = false;
};
