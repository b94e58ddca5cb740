#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/EquipDataMgr.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui_framework/UIWidget.h"

/// A gem, or a stack of equal ones. A tap does different things in different windows.
class UIEquipMainGemItem : public UIWidget {
  public:
    enum class WindowSource : int32_t {
        UIEQUIP_BAG = 0,
        UIEQUIP_COMPOSE = 1,
        UIEQUIP_AWARD = 2,
        UIEQUIP_TIPS = 3,  // a tap does nothing
        UIEQUIP_WAVE = 4
    };
    using Gems = EquipDataMgr::Gems;

    /// The selected kind of gem. Every cell that contains it has a frame.
    struct Selection {
        int gemID = -1, effectID = -1;
        bool operator==(const Selection&) const = default;
    };
    static Selection selected;

    void Bind(UIBinder& ui) override;
    void OnShow(WindowSource windowSource, const EquipDataMgr::Gem& gemData) {
        OnShow(windowSource, Gems{gemData}, -1);
    }
    /// `index`: the position in the bag. The lesson about gems starts at the first one.
    void OnShow(WindowSource windowSource, const Gems& gemDataList, int index);

  private:
    void OnClick();

    engine::Ref<engine::Object> m_GoQuality_High, m_GoSelectFrame, m_GoQuality_Normal, m_Golock,
        m_BtnGem, m_GoHightLvFlag, m_GoByOtherEquipFlag, m_GoNewFlag, m_GoLowLvFlag,
        m_GoXiyoubiaoqian;
    engine::Ref<engine::Image> m_ImgHighQualityIcon, m_ImgNormalFrame, m_ImgNormalIcon,
        m_ImgGemLebel;
    engine::Ref<engine::Text> m_TxtNum;
    WindowSource m_windowSource{};
    EquipDataMgr::Gem m_gemData;  // represents the whole stack
    Gems m_gemDataList;
    GuideNodeEntry m_GemGuideEntry;
};

/// A mark for one gem slot on the small picture of a piece.
class EquipGemSlotWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `gemId` below 1: the slot is free.
    void OnShow(int gemId);

  private:
    engine::Ref<engine::Image> m_ImgNormalLevel, m_ImgEmptyLevel;
    engine::Ref<engine::Object> m_GoHighLevel;
};
