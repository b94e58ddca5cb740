/*
 * Declares the Defence page and the widget for one of its places; the page hands out the types,
 * and the widgets draw themselves and handle their taps.
 */
#pragma once

#include <array>

#include "engine/canvas/Text.h"
#include "ui/lobby/SystemUnLockEntry.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

// The values count from 1 without gaps because they index the table of places. NONE must stay 0,
// so that slots left empty in an array mean no place.
enum class UICastleType : int32_t { NONE = 0, WALL = 1, ABYSS = 2 };

/// One of the places on the Defence page.
class UICastleItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(UICastleType type);

  private:
    void OnClickBtnForward();

    engine::Ref<engine::Object> m_BtnForward, m_TransRedPoint, m_GoBack;
    engine::Ref<engine::Text> m_TxtName;
    UICastleType m_UICastleType = UICastleType::NONE;
    UIRedPointEntry m_RedPoint;
    SystemUnLockEntry m_CasterUnLockEntry;
};

/// The Defence page of the lobby, with the wall and the abyss.
class UICastleList : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnBack;
    // As long as the array of types in the source file, which is read with the same index.
    std::array<engine::Ref<UICastleItemWidget>, 5> m_UICastleItemWidgets;
    std::array<engine::Ref<UICurrencyBarWidget>, 2> m_UICurrencyBarWidgets;
};
