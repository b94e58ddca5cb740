/*
 * Draws the gear page and keeps it current. UIEquipMain holds the open tab and listens for
 * messages about gear, gems, skins, relics and money. Most of its handlers end in OnShowView(),
 * which redraws the widgets of the open tab from the data managers, so the widgets keep little
 * state of their own. Taps on a set or on the upgrade button send a request, and a message brings
 * the redraw. In the gem list the filter has to be chosen before OnFreshAllBgGem() fetches, sorts
 * and groups the gems for the scrolling list.
 */
#include "ui/lobby/equip/UIEquipMain.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "foundation/LogUtils.h"
#include "player/HalidomDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/SystemMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Gems.h"
#include "tables/lobby/Systems.h"
#include "texts/Equipment.h"
#include "texts/General.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui/lobby/equip/Equipment.h"
#include "ui/lobby/equip/UIEquipDesc.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::EquipType;
using MobaResDBMeta::ResAttrType;
using enum MobaResDBMeta::ResSystemType;

namespace {

// Turns a position in a widget array into the enum value with the same number, so those arrays
// must be bound in the order of the enum. Nothing checks the range.
template <class Enum>
Enum ToEnum(size_t index) {
    return static_cast<Enum>(index);
}

}  // namespace

// --- the page ---

void UIEquipMain::Bind(UIBinder& ui) {
    // A tap on the tab that is already open is ignored, which spares a full redraw and a second
    // UI_SELECT_TOGGLE_SKINORGEM message.
    const auto opensTab = [this](EquipableLable label) {
        return [this, label] {
            if (label != m_EquipableLable) SetEquipableLable(label);
        };
    };
    ui(m_UIEquipedWidget, "m_TransEquipedAreaParent/UIEquipedWidget");
    ui(m_UIEquipedSkinWidget, "m_TransEquipedAreaParent/UIEquipedSkinWidget");
    ui(m_UIEquipableGemWidget, "m_TransEquipAbleAreaParent/UIEquipableGemWidget");
    ui(m_UIEquipableSkinWidget, "m_TransEquipAbleAreaParent/UIEquipableSkinWidget");
    ui(m_TogGem, "m_TransEquipAbleAreaParent/m_TogGem", opensTab(EquipableLable::EquipableGem));
    ui(m_GoGemSelect, "m_TransEquipAbleAreaParent/m_TogGem/m_GoGemSelect");
    ui(m_TransGemRedParent, "m_TransEquipAbleAreaParent/m_TogGem/m_TransGemRedParent");
    ui(m_TogAvatar, "m_TransEquipAbleAreaParent/m_TogAvatar",
       opensTab(EquipableLable::EquipableAvatar));
    ui(m_GoAvatarSelect, "m_TransEquipAbleAreaParent/m_TogAvatar/m_GoAvatarSelect");
    ui(m_TransAvatarRedParent, "m_TransEquipAbleAreaParent/m_TogAvatar/m_TransAvatarRedParent");
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
}

void UIEquipMain::Created() {
    using namespace UIMsgIDDef;
    // None of these handlers needs to know what changed, because OnShowView() reads the managers
    // again. It draws just the open tab; the other one catches up when SetEquipableLable() opens
    // it.
    RedrawOn(&UIEquipMain::OnShowView, ON_EQUIP_UPGRADE, ON_FRESH_GEM_LOCKSTATE,
             ON_SELECT_CUREQUIPCASE, ON_UPGRADE_HALIDOM, ON_EQUIPED_HALIDOM, ON_UPLEVEL_HERO_SKIN,
             ON_UPSTAR_HERO_SKIN, ON_EQUIP_HERO_SKIN, UI_BAG_ITEM_CHANG);
    RedrawOn(
        [this] {
            // Has to come before the redraw, which is where the forgotten set is noticed and the
            // list scrolls back. If the skins are open, the reset waits until the gems are next
            // drawn.
            m_UIEquipableGemWidget->ResetScroll();
            OnShowView();
        },
        ON_FRESH_ALL_EQUIPABLEGEM);
    RedrawOn(
        [this] {
            OnShowCurrencyBar();
            OnShowView();
        },
        SyncMoneyNotify);
    // The selected gem may be gone or have changed.
    RedrawOn(
        [this] {
            // Cleared before the redraw, because each gem cell compares itself with this value
            // while it is drawn. In the other order the frame would stay until the next redraw.
            UIEquipMainGemItem::selected = {};
            OnShowView();
        },
        ON_LOAD_GEM_INFO, ON_UNLOAD_GEM_INFO, ON_WASH_GEMDATA);
    // The window was opened with the effectID that the gem had before it was refined, so it is
    // closed rather than left showing the old effect.
    RedrawOn([] { UIManager::Instance()->DisableWindow("UIEquipGemTips"); }, ON_WASH_GEMDATA);
    RegisterMessage(ON_SELECT_CURGEMLABELTUYE,
                    [this](EquipType type) { m_UIEquipableGemWidget->OnSelectGemLabelType(type); });
    RegisterMessage(ON_UPDATE_GEMSELECT_STATE, [this](int gemID, int effectID) {
        m_UIEquipableGemWidget->OnUpdateGemSelectState(gemID, effectID);
    });
    RegisterMessage(UI_SELECT_HERO_SKIN, &UIEquipMain::OnSelectHeroSkin);
}

// Sets the tab directly, so SetEquipableLable() will then see no change and skip the gem widget's
// own OnShow(). That is why it is called here, to reset the filter and the scroll position.
void UIEquipMain::OnOpen() {
    m_EquipableLable = EquipableLable::EquipableGem;
    m_UIEquipableGemWidget->OnShow();
}

// Shows whichever tab was open. When this runs again without OnOpen(), the player keeps the tab,
// the filter and the place in the list.
void UIEquipMain::OnShow() {
    OnShowCurrencyBar();
    SetEquipableLable(m_EquipableLable);
}

void UIEquipMain::OnShowCurrencyBar() {
    ShowMoney(m_UICurrencyBarWidgets, [] { UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_SHOP); });
}

void UIEquipMain::SetEquipableLable(EquipableLable label) {
    const bool isGems = label == EquipableLable::EquipableGem;
    // exchange() stores the new tab and returns the old one. Going from gems (0) to skins (1)
    // compares 0 with 1 and gives true; a second call with 1 gives false, so nothing is reset.
    const bool isNew = std::exchange(m_EquipableLable, label) != label;  // not after a reconnect
    if (isGems && isNew) m_UIEquipableGemWidget->OnShow();
    EngineUtils::SetActive(m_UIEquipedWidget, isGems);
    EngineUtils::SetActive(m_UIEquipableGemWidget, isGems);
    EngineUtils::SetActive(m_GoGemSelect, isGems);
    EngineUtils::SetActive(m_UIEquipedSkinWidget, !isGems);
    EngineUtils::SetActive(m_UIEquipableSkinWidget, !isGems);
    EngineUtils::SetActive(m_GoAvatarSelect, !isGems);
    // Must run before OnShowView(), which asks this widget for the selected skin and passes it to
    // the widget above.
    if (!isGems && isNew) m_UIEquipableSkinWidget->OnInitSkinData();  // selects the coat to show
    OnShowView();
    UIManager::PostMessage(UIMsgIDDef::UI_SELECT_TOGGLE_SKINORGEM, label);
}

// Redraws the two widgets of the open tab, but the red dots of both tabs, since the dot on the
// closed one is what calls the player there.
void UIEquipMain::OnShowView() {
    const EquipDataMgr& equip = Equipment();
    const SkinDataMgr& skins = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    if (m_EquipableLable == EquipableLable::EquipableGem) {
        m_UIEquipedWidget->OnShow();
        // False keeps the scroll position. The list still goes back to the top if the set has
        // changed or ResetScroll() was called.
        m_UIEquipableGemWidget->OnFreshAllBgGem(false);
    } else {
        m_UIEquipedSkinWidget->OnShow(m_UIEquipableSkinWidget->GetCurSelectSkinID());
        m_UIEquipableSkinWidget->OnInitSkinView();
    }
    m_GemRedPoint.CreateWidget(this, m_TransGemRedParent,
                               equip.IsHaveEquipCanUpgrade() || equip.IsHaveGemCanCompose() ||
                                   equip.IsHaveLvHighGemCanMasic());
    m_SkinRedPoint.CreateWidget(this, m_TransAvatarRedParent,
                                skins.IsHaveCanUpLvHeroSkin() || skins.IsHaveCanUpStarLvHeroSkin());
}

// Passes the choice straight to both skin widgets instead of calling OnShowView(). Choosing a skin
// changes no red dot, and OnInitSkinView() isn't run again.
void UIEquipMain::OnSelectHeroSkin(int skinId) {
    m_UIEquipedSkinWidget->OnShow(skinId);
    m_UIEquipedSkinWidget->OnSelectHeroSkin(skinId);
    m_UIEquipableSkinWidget->OnSelect(skinId);
}

// --- what the keeper wears ---

void UIEquipedWidget::Bind(UIBinder& ui) {
    ui(m_TxtFight, "m_TxtFight");
    ui(m_TransModelRoot, "m_TransModelRoot");
    ui(m_TxtName, "m_TxtName");
    const auto opens = [](UIWindowName window) {
        return [window] { UIManager::Instance()->ShowWindow(window); };
    };
    ui(m_BtnHadom, "m_BtnHadom", opens("UIHalidomDesc"));
    ui(m_ImgHalidomIcon, "m_BtnHadom/m_ImgHalidomIcon");
    ui(m_GoNoHalidom, "m_BtnHadom/m_GoNoHalidom");
    ui(m_BtnPlayerAttrStatistics, "m_BtnPlayerAttrStatistics", opens("UIEquipStatistics"));
    ui(m_BtnCollection, "m_BtnCollection",
       [] { UIInterfaceJumpUtils::LeaveLobby("UIEquipMain", "UICangpinMain"); });
    ui(m_TransCollectionRedParent, "m_BtnCollection/m_TransCollectionRedParent");
    ui(m_UIEquipedItems, "m_TransEquipArray");
    ui(m_UIEquipedDressItems, "m_TransCaseArray");
}

void UIEquipedWidget::OnShow() {
    const EquipCaseType set = Equipment().GetCurEquipCaseType();
    m_TxtFight->SetText(std::to_string(
        PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->GetAttr(ResAttrType::EN_ATTR_ATK)));
    // The relic belongs to the set, not to the player as a whole, so it is looked up again on
    // every redraw. A set without one gets a null pointer and shows the placeholder.
    const auto relic =
        PlayerDataMgr::GetDataMgr<HalidomDataMgr>()->GetEquipedHalidomDataByCaseType(set);
    EngineUtils::SetActive(m_ImgHalidomIcon, relic != nullptr);
    EngineUtils::SetActive(m_GoNoHalidom, !relic);
    if (relic)
        UISpriteUtils::SetHalidomSprite(m_ImgHalidomIcon,
                                        relic->curHalidomUpgradeDesc->iHalidomID());
    for (size_t page = 0; page < m_UIEquipedDressItems.size(); ++page)
        m_UIEquipedDressItems[page]->OnShow(ToEnum<EquipCaseType>(page));
    // The position is the EquipType, so position 2 asks for the piece whose type has the number 2.
    // A null result is left to the item, which logs it and keeps its former picture.
    for (size_t type = 0; type < m_UIEquipedItems.size(); ++type)
        m_UIEquipedItems[type]->OnShow(Equipment().GetEquipedData(set, ToEnum<EquipType>(type)),
                                       true);

    const SystemMgr& systems = SystemMgr::Inst();
    const bool hasCollections = systems.IsUnLockSystem(SYSTEMTYPE_COLLECTION, false);
    EngineUtils::SetActive(m_BtnCollection, hasCollections);
    // While the system is locked its button is hidden, so there is no need to work out a red dot
    // for it.
    if (hasCollections)
        m_CollectionRedEntry.CreateWidget(this, m_TransCollectionRedParent,
                                          systems.IsRedPointSystem(SYSTEMTYPE_COLLECTION));

    const auto coat = PlayerDataMgr::GetDataMgr<SkinDataMgr>()->GetUsingHeroSkinData(set);
    const auto* row = coat ? RowOf<ResSystemHeroSkinDescExport>(coat->skinID) : nullptr;
    // Runs before the check of the row, so the model is requested even when the name can't be
    // found. A set without a coat passes skin 0.
    m_Model.LoadShownHeroSkin(
        coat ? coat->skinID : 0,
        {.parent = m_TransModelRoot.Get(), .scale = 260, .sortOrder = 210, .fillsPage = true});
    // Covers two cases: the set has no coat, or its skin isn't in the table. In both, the name
    // keeps its last text.
    if (!row)
        return LogUtils::LogError("UIEquipedWidget: set {0} has no skin", static_cast<int>(set));
    m_TxtName->SetText(row->GetName_CN());
}

void UIEquipedItem::Bind(UIBinder& ui) {
    ui(m_BtnEquip, "m_BtnEquip", [this] {
        if (!m_equipData.equipID) return;
        // A copy, because the gems may be removed from it for the window. Clearing them in
        // m_equipData would lose what OnShow() stored. Gear with bRank set isn't the player's own,
        // so its gems have to travel with it.
        EquipData piece = m_equipData;
        if (!piece.bRank) piece.mosaicGemArr = {};  // the window finds the player's gems
        UIManager::Instance()->ShowWindow("UIEquipDesc", piece);
    });
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtLv, "m_TxtLv");
    ui(m_TransRedPointParent, "m_TransRedPointParent");
    ui(m_EquipGemSlotWidgets, "m_TransGemSlotArray");
}

// Keeps a copy of the piece for later taps, so the caller's pointer needs to be valid only during
// the call. On null the item stays as it was.
void UIEquipedItem::OnShow(const EquipData* equipData, bool equipMain) {
    if (!equipData) return LogUtils::LogError("UIEquipedItem.equipData is null !!!");
    m_equipData = *equipData;
    const auto* row = RowOf<ResEquipDescExport>(equipData->equipID);
    if (!row)
        return LogUtils::LogError("UIEquipedItem.resEquipDesc is null !!! equipID:{0}",
                                  equipData->equipID);
    UISpriteUtils::SetEquipSprite(m_ImgIcon, equipData->equipID);
    m_TxtLv->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Level, row->chEquipLevel()));
    for (size_t slot = 0; slot < m_EquipGemSlotWidgets.size(); ++slot) {
        // An empty slot is passed on as -1. EquipGemSlotWidget shows its empty picture for that,
        // whereas an unknown positive ID would leave the slot unchanged.
        const auto& gem = equipData->mosaicGemArr[slot];
        m_EquipGemSlotWidgets[slot]->OnShow(gem ? gem->gemID : -1);
    }
    // The check goes by the type of piece and asks about the player's own gear, so its answer
    // would mean nothing on a piece from someone else.
    if (equipMain && !equipData->bRank)
        m_UIRedPointEntry.CreateWidget(this, m_TransRedPointParent,
                                       Equipment().IsCanUpgradeEquip(equipData->equipType));
}

void UIEquipedDressItem::Bind(UIBinder& ui) {
    // Only sends the request. The selection frame isn't moved here; it follows when the page is
    // redrawn, as on ON_SELECT_CUREQUIPCASE. Tapping the set in use sends nothing.
    ui(m_BtnEquipIndex, "m_BtnEquipIndex", [this] {
        if (m_EquipCaseType != Equipment().GetCurEquipCaseType())
            Equipment().OnC2sEquipIndexReq(static_cast<int>(m_EquipCaseType));
    });
    ui(m_GoSelect, "m_GoSelect");
    ui(m_TxtDressIndex, "m_TxtDressIndex");
}

void UIEquipedDressItem::OnShow(EquipCaseType page) {
    m_EquipCaseType = page;
    EngineUtils::SetActive(m_GoSelect, page == Equipment().GetCurEquipCaseType());
    // Sets count from 0 in the code and from 1 on the button: page 0 reads "1" and page 2 reads
    // "3".
    m_TxtDressIndex->SetText(std::to_string(static_cast<int>(page) + 1));
}

// --- the gems in the bag ---

void UIEquipableGemWidget::Bind(UIBinder& ui) {
    ui(m_InfinityGemItemContent, "Scroll View/Viewport/m_InfinityGemItemContent");
    ui(m_GoNoGems, "Scroll View/m_GoNoGems");
    ui(m_BtnGemUpLevel, "gr_bt/m_BtnGemUpLevel", &UIEquipableGemWidget::OnClickBtnGemUpLevel);
    ui(m_TransUpEquipRedPointParent, "gr_bt/m_BtnGemUpLevel/m_TransUpEquipRedPointParent");
    ui(m_BtnGemCompose, "gr_bt/m_BtnGemCompose",
       [] { UIManager::Instance()->ShowWindow("UIEquipCompose"); });
    ui(m_TransComposeGemRedPointParent, "gr_bt/m_BtnGemCompose/m_TransComposeGemRedPointParent");
    ui(m_GoFilter, "gr_bt/m_GoFilter");
    ui(m_BtnGemScreen, "gr_bt/m_BtnGemScreen",
       [this] { EngineUtils::SetActive(m_GoFilter, !m_GoFilter->IsActive()); });
    // This button lies inside the filter menu, so it can be tapped only while the menu is open,
    // and it can only close it.
    ui(m_BtnElsewhere, "gr_bt/m_GoFilter/m_BtnElsewhere",
       [this] { EngineUtils::SetActive(m_GoFilter, false); });
    ui(m_UIEquipScreenItems, "gr_bt/m_GoFilter/m_TransScreenArray");
}

void UIEquipableGemWidget::OnShow() {
    // On a new device, players with the best gear have nothing left to upgrade in this lesson.
    if (Equipment().IsAllEquipAtMaxLevel()) GuideMgr::Inst().Over(GuideStepType::UPEQUUP);
    // Has to be set before the first SetAmount(), as the list fills its cells through it. The list
    // passes an index and a node, and the gems come from m_cellGemDataList.
    m_InfinityGemItemContent->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateGemItem(index, node);
    };
    m_InfinityGemItemContent->FitView();
    ResetScroll();
    ChooseFilter(EquipType::EQUIPTYPE_MAX);
    m_UpGuideNodeEntry.OnShow(m_BtnGemUpLevel, GuideStepType::UPEQUUP, true);
}

// Stores the choice, closes the menu and marks the entries, but doesn't fetch gems. The caller has
// to follow with OnFreshAllBgGem(), or the list still shows the old filter.
void UIEquipableGemWidget::ChooseFilter(EquipType equipType) {
    m_curEquipType = equipType;
    EngineUtils::SetActive(m_GoFilter, false);
    for (size_t type = 0; type < m_UIEquipScreenItems.size(); ++type)
        m_UIEquipScreenItems[type]->OnShow(ToEnum<EquipType>(type), equipType);
}

void UIEquipableGemWidget::OnSelectGemLabelType(EquipType equipType) {
    ChooseFilter(equipType);
    // Another filter gives a different list, in which the old scroll position would point at
    // unrelated gems, so this starts from the top.
    OnFreshAllBgGem(true);
}

void UIEquipableGemWidget::OnFreshAllBgGem(bool bReFreshIndex) {
    const EquipCaseType set = Equipment().GetCurEquipCaseType();
    // Remembers the set that was last drawn. After a switch from one set to another, or after
    // ResetScroll() stored EquipCaseType_None, the values differ and the list scrolls to the top
    // even if the caller passed false.
    if (std::exchange(m_curEquipCaseType, set) != set) bReFreshIndex = true;
    EquipDataMgr::Gems gems;
    Equipment().GetEquipableGemDatas(gems, m_curEquipType, set);
    // The quality is negated so that the best comes first: qualities 3, 5 and 3 give the keys -3,
    // -5 and -3, and 5 leads. Including gemID and effectID puts equal gems side by side, which the
    // grouping below depends on.
    std::ranges::stable_sort(gems, {}, [](const EquipDataMgr::Gem& gem) {
        return std::tuple(-static_cast<int>(gem->gemQualityType), gem->equipType, gem->gemID,
                          gem->effectID);
    });
    m_cellGemDataList.clear();
    // Compares each gem with the last cell only, which is enough once they are sorted. Gems with
    // (gemID, effectID) of (7,1), (7,1) and (7,2) make two cells, holding two gems and one.
    for (const auto& gem : gems) {
        if (m_cellGemDataList.empty() || m_cellGemDataList.back().gemID != gem->gemID ||
            m_cellGemDataList.back().effectID != gem->effectID)
            m_cellGemDataList.push_back({gem->gemID, gem->effectID, {}});
        m_cellGemDataList.back().gamDataList.push_back(gem);
    }
    EngineUtils::SetActive(m_GoNoGems, m_cellGemDataList.empty());
    // The cells must be complete by now, because the amount tells the list which indexes it may
    // ask OnUpdateGemItem() for.
    m_InfinityGemItemContent->SetAmount(static_cast<int>(m_cellGemDataList.size()), bReFreshIndex);
    const bool canUpgrade = Equipment().IsHaveEquipCanUpgrade();
    // Grey is only a look. The button still takes taps, and OnClickBtnGemUpLevel() answers them
    // with a message.
    EngineUtils::SetGray(m_BtnGemUpLevel->Get<engine::Image>(), !canUpgrade);
    m_EquipRedPoint.CreateWidget(this, m_TransUpEquipRedPointParent, canUpgrade);
    m_GemComposeRedPoint.CreateWidget(this, m_TransComposeGemRedPointParent,
                                      Equipment().IsHaveGemCanCompose());
}

// Expects an index from 0 to one less than the amount last given to the list; it isn't checked
// here.
void UIEquipableGemWidget::OnUpdateGemItem(int index, engine::Object* node) {
    const GemCellData& cell = m_cellGemDataList[static_cast<size_t>(index)];
    CreateWidgetWithRoot<UIEquipMainGemItem>(node)->OnShow(
        UIEquipMainGemItem::WindowSource::UIEQUIP_BAG, cell.gamDataList, index);
}

// The last step of a tap on a gem: the cell posts a message, the page forwards it, and the whole
// list is redrawn so that the old cell loses its frame as the new one gains it. The scroll
// position stays.
void UIEquipableGemWidget::OnUpdateGemSelectState(int gemID, int effectID) {
    UIEquipMainGemItem::selected = {gemID, effectID};
    OnFreshAllBgGem(false);
}

void UIEquipableGemWidget::OnClickBtnGemUpLevel() {
    if (!Equipment().IsHaveEquipCanUpgrade()) return UICommonTips::Show(Texts::NothingToUpgrade);
    Equipment().OnC2sEquipUpReq();
    m_UpGuideNodeEntry.OnFinished(true);
    // Comes back to the page's own handler, which scrolls the gems to the top and redraws.
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_ALL_EQUIPABLEGEM);
}
