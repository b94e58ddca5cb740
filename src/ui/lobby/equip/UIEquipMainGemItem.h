#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/EquipDataMgr.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui_framework/UIWidget.h"

/// A gem, or a stack of equal ones. Where it is shown decides what a tap does.
class UIEquipMainGemItem : public UIWidget {
  public:
    enum class WindowSource : int32_t {
        UIEQUIP_BAG = 0,
        UIEQUIP_COMPOSE = 1,
        UIEQUIP_AWARD = 2,
        UIEQUIP_TIPS = 3,  // there a tap does nothing
        UIEQUIP_WAVE = 4
    };
    using Gems = EquipDataMgr::Gems;

    /// The one that the player looks at: every cell with its like has a frame.
    struct Selection {
        int gemID = -1, effectID = -1;
        bool operator==(const Selection&) const = default;
    };
    static Selection selected;

    void Bind(UIBinder& ui) override;
    void OnShow(WindowSource windowSource, const EquipDataMgr::Gem& gemData) {
        OnShow(windowSource, Gems{gemData}, -1);
    }
    /// `index`: its place in the bag. The lesson about gems begins at the first one.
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
    EquipDataMgr::Gem m_gemData;  // the one that stands for all
    Gems m_gemDataList;
    GuideNodeEntry m_GemGuideEntry;
};

/// The mark of a gem on a small picture of its piece.
class EquipGemSlotWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// Below 1: the slot is free.
    void OnShow(int gemId);

  private:
    engine::Ref<engine::Image> m_ImgNormalLevel, m_ImgEmptyLevel;
    engine::Ref<engine::Object> m_GoHighLevel;
};
