#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/EquipDataMgr.h"
#include "ui/lobby/equip/UIEquipMainGemItem.h"
#include "ui/lobby/equip/UIEquipScreen.h"
#include "ui/lobby/equip/UIEquipSkins.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// What the lower half of the page lists.
enum class EquipableLable : int32_t { EquipableGem = 0, EquipableAvatar = 1 };

/// A piece of gear with its gems. A tap shows its details. Also used in players' profiles.
class UIEquipedItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `equipMain`: shows red dots, though only on the player's own gear.
    void OnShow(const EquipData* equipData, bool equipMain);

  private:
    engine::Ref<engine::Object> m_BtnEquip, m_TransRedPointParent;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtLv;
    std::array<engine::Ref<EquipGemSlotWidget>, 6> m_EquipGemSlotWidgets;
    EquipData m_equipData;
    UIRedPointEntry m_UIRedPointEntry;
};

/// A button for one of the player's sets of gear.
class UIEquipedDressItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(EquipCaseType page);

  private:
    engine::Ref<engine::Object> m_BtnEquipIndex, m_GoSelect;
    engine::Ref<engine::Text> m_TxtDressIndex;
    EquipCaseType m_EquipCaseType{};
};

/// The set in use: the keeper's skin, attack, gear and relic.
class UIEquipedWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();

  private:
    engine::Ref<engine::Image> m_ImgHalidomIcon;
    engine::Ref<engine::Text> m_TxtFight, m_TxtName;
    engine::Ref<engine::Object> m_TransModelRoot, m_BtnHadom, m_GoNoHalidom,
        m_BtnPlayerAttrStatistics, m_BtnCollection, m_TransCollectionRedParent;
    std::array<engine::Ref<UIEquipedItem>, 6> m_UIEquipedItems;
    std::array<engine::Ref<UIEquipedDressItem>, 3> m_UIEquipedDressItems;
    UIModelCtrl m_Model;
    UIRedPointEntry m_CollectionRedEntry;
};

/// The gems that can still be added to the current set. Equal gems share a cell.
class UIEquipableGemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// Resets the filter to all pieces, for the next OnFreshAllBgGem().
    void OnShow();
    /// `bReFreshIndex` scrolls back to the first gem.
    void OnFreshAllBgGem(bool bReFreshIndex);
    void OnSelectGemLabelType(MobaResDBMeta::EquipType equipType);
    void OnUpdateGemSelectState(int gemID, int effectID);
    /// Scrolls back to the first gem when the list is next drawn.
    void ResetScroll() { m_curEquipCaseType = EquipCaseType::EquipCaseType_None; }

  private:
    void OnClickBtnGemUpLevel();
    void OnUpdateGemItem(int index, engine::Object* node);
    void ChooseFilter(MobaResDBMeta::EquipType equipType);

    engine::Ref<InfinityGridLayoutGroupNew> m_InfinityGemItemContent;
    engine::Ref<engine::Object> m_BtnGemUpLevel, m_TransUpEquipRedPointParent, m_BtnGemCompose,
        m_TransComposeGemRedPointParent, m_BtnGemScreen, m_GoFilter, m_BtnElsewhere, m_GoNoGems;
    std::array<engine::Ref<UIEquipScreenItem>, 7> m_UIEquipScreenItems;  // by EquipType
    std::vector<GemCellData> m_cellGemDataList;
    MobaResDBMeta::EquipType m_curEquipType{};
    EquipCaseType m_curEquipCaseType{};
    UIRedPointEntry m_EquipRedPoint, m_GemComposeRedPoint;
    GuideNodeEntry m_UpGuideNodeEntry{"UIyindaoxiaoshou_up"};
};

/// The gear page of the lobby: what the keeper wears above, gems or skins below.
class UIEquipMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    void SetEquipableLable(EquipableLable label);
    void OnShowView();
    void OnShowCurrencyBar();
    void OnSelectHeroSkin(int skinId);

    engine::Ref<UIEquipedWidget> m_UIEquipedWidget;
    engine::Ref<UIEquipedSkinWidget> m_UIEquipedSkinWidget;
    engine::Ref<UIEquipableGemWidget> m_UIEquipableGemWidget;
    engine::Ref<UIEquipableSkinWidget> m_UIEquipableSkinWidget;
    engine::Ref<engine::Object> m_TogGem, m_GoGemSelect, m_TransGemRedParent, m_TogAvatar,
        m_GoAvatarSelect, m_TransAvatarRedParent;
    std::array<engine::Ref<UICurrencyBarWidget>, 3> m_UICurrencyBarWidgets;
    EquipableLable m_EquipableLable{};
    UIRedPointEntry m_GemRedPoint, m_SkinRedPoint;
};
