#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui/lobby/equip/UIEquipDesc.h"
#include "ui/lobby/equip/UIEquipMainGemItem.h"
#include "ui_framework/UIIWindow.h"

/// A gem from the bag next to the piece that it fits. It can be set, locked or refined.
class UIEquipGemTips : public UIIWindow {
  public:
    struct GemTipsParam {
        int gemID = 0;
        int effectID = 0;
        bool bGuide = false;  // the lesson continues here
    };

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void OnClickBtnMosaic();
    void OnClickBtnLock();
    void OnClickBtnSuccinct();
    void OnClickBtnClose();

    engine::Ref<engine::Object> m_GoMosaicState1, m_GoMosaicState2, m_BtnClose,
        m_TransReplaceItemNode, m_BtnLock, m_BtnSuccinct, m_BtnMosaic;
    engine::Ref<engine::Image> m_ImgGemIcon, m_ImgLockIcon, m_ImgUnLockIcon;
    engine::Ref<engine::Text> m_TxtGemName, m_TxtGemDesc;
    GemTipsParam m_tipsParam;
    EquipDataMgr::Gem m_LockGemData, m_UnLockGemData;  // the first of each that can be set
    std::vector<engine::Ref<UIEquipDescItem>> m_UIEquipDescItems;
    GuideNodeEntry m_MosaicNodeEntry;
};

struct UIEquipGemTipsParam {
    UIEquipMainGemItem::WindowSource windowSource{};
    int gemID = 0;
    int gemNum = 0;
    int gemObjID = 0;
    engine::Vec2 worldPos{};  // of the gem that was tapped
};

/// Describes a gem, next to it.
class UIEquipGemDescTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_TransTips;
    engine::Ref<engine::Text> m_TxtGemName, m_TxtEffectValue, m_TxtEquipType, m_TxtQuality,
        m_TxtGemNum;
    engine::Ref<engine::Image> m_ImgQualityFrame, m_ImgIcon, m_ImgGemLebel, m_ImgEquipType;
};

/// Gives a good gem another effect, for a price. The parameter is the gem's obj_id.
class UIXilianTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    void OnClickBtnReward();

    engine::Ref<engine::Object> m_BtnBack, m_BtnQuit, m_BtnReward, m_TransGemParent;
    engine::Ref<engine::Image> m_ImgCostIcon;
    engine::Ref<engine::Text> m_TxtCostNum, m_TxtEffectDesc;
    EquipDataMgr::Gem m_GemData;
    engine::Ref<UIEquipMainGemItem> m_UIEquipMainGemItem;
};
