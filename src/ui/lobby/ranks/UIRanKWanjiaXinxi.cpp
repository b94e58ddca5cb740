/*
 * Shows the profile and gear of another player who was picked in a ranking. Observe opens the
 * window with the ranking entry as its parameter, OnShow asks the server for the details by that
 * entry's uuid, and the answer comes back later as a message. The answer is kept whole in
 * m_S2cFetchObserveInfo, and RefreshUI draws everything from it. Choosing another set of gear
 * therefore only redraws and sends no new request.
 */
#include "ui/lobby/ranks/UIRanKWanjiaXinxi.h"

#include <algorithm>

#include "player/PlayerDataMgr.h"
#include "player/RankDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Gems.h"
#include "texts/Battle.h"
#include "texts/Letters.h"
#include "ui/lobby/equip/UIEquipMain.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"
#include "ui_framework/messages/Letters.h"

namespace {

// The message has only the gem's id and attribute id; its equipment type and quality come from the
// gem table. Without a table row those two keep their defaults, and the gem is still returned.
std::shared_ptr<GemData> GemFrom(const proto::GemData& equipped) {
    GemData gem{.gemID = equipped.tid, .effectID = equipped.gemstone_attrib_id, .bRank = true};
    if (const auto* row = RowOf<ResGemDescExport>(equipped.tid)) {
        gem.equipType = MobaResDBMeta::EquipType{row->chEquipType()};
        gem.gemQualityType = MobaResDBMeta::CommonQualityType{row->chGemQuality()};
    }
    return std::make_shared<GemData>(gem);
}

/// Converts a piece of gear for the windows that show gear.
EquipData PieceFrom(const proto::OneEquipData& equipped) {
    EquipData piece;
    piece.equipID = equipped.equip_id;
    piece.equipType = MobaResDBMeta::EquipType{equipped.equip_type};
    piece.bRank = true;
    // The smaller count limits the loop, so surplus gems in the message are dropped, and places
    // without a gem keep their default value.
    const size_t gems = std::min(equipped.gem_data.size(), piece.mosaicGemArr.size());
    for (size_t i = 0; i < gems; ++i) piece.mosaicGemArr[i] = GemFrom(equipped.gem_data[i]);
    return piece;
}

}  // namespace

// The buttons of the podium and of the list both call this for whatever entry they hold, so the
// test for the player's own entry sits here once.
void UIRanKWanjiaXinxi::Observe(const proto::PlayerBasicInfo& info) {
    if (!RankDataMgr::IsOwnEntry(info))
        UIManager::Instance()->ShowWindow("UIRanKWanjiaXinxi", info);
}

void UIRanKWanjiaXinxi::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg");
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TxtPlayerName, "Inf/name/m_TxtPlayerName");
    ui(m_TxtPlayerUid, "Inf/id/m_TxtPlayerUid");
    ui(m_TxtPlayerLevel, "Inf/lv/lvbg/m_TxtPlayerLevel");
    ui(m_TransModelRoot, "zhuangbei/m_TransModelRoot");
    ui(m_TxtGongjili, "down/gongji/m_TxtGongjili");
    ui(m_TxtJindu, "down/jindu/m_TxtJindu");
    ui(m_UIEquipedItems, "zhuangbei/m_TransEquipArray");
    ui(m_UIRankEquipedDressItems, "zhuangbei/m_TransCaseArray");
}

void UIRanKWanjiaXinxi::Created() {
    // Higher than the 401 of the podium models in UIRank, over which this window opens.
    constexpr int kAboveTheModels = 450;
    UIRenderSortOrderTools::OverrideSortOrder(*Owner(), kAboveTheModels);
    RegisterMessage(UIMsgIDDef::NetS2cObserveInfoChange, &UIRanKWanjiaXinxi::OnObserveInfoChange);
}

void UIRanKWanjiaXinxi::OnShow() {
    // Without a ranking entry as parameter nothing is requested.
    if (const auto* player = Param<proto::PlayerBasicInfo>())
        PlayerDataMgr::GetDataMgr<RankDataMgr>()->ReqObserveInfo(player->uuid);
}

void UIRanKWanjiaXinxi::OnObserveInfoChange(const proto::S2cFetchObserveInfoRsp& reply) {
    m_S2cFetchObserveInfo = reply;
    RefreshUI();
}

void UIRanKWanjiaXinxi::SetCurCaseType(EquipCaseType caseType) {
    // A tap on the set that is already shown ends here, which spares a reload of the hero model.
    if (m_CaseType == caseType) return;
    m_CaseType = caseType;
    RefreshUI();
}

void UIRanKWanjiaXinxi::RefreshUI() {
    const auto& info = m_S2cFetchObserveInfo.info;
    // Until an answer with player info has arrived there is nothing to draw, and the texts stay as
    // they are.
    if (!info) return;
    const UIManager& windows = *UIManager::Instance();
    m_TxtPlayerName->SetText(info->name);
    m_TxtPlayerLevel->SetText(std::to_string(info->level));
    m_TxtPlayerUid->SetText(windows.GetLanguageByKey(Texts::PlayerNumber, info->uuid));
    m_TxtJindu->SetText(windows.GetLanguageByKey(Texts::BattleStage, info->stage_level));
    for (size_t i = 0; i < m_UIRankEquipedDressItems.size(); ++i) {
        // The button's position doubles as the EquipCaseType value, so the enumeration has to
        // count up from 0 in the order of the buttons.
        const auto set = static_cast<EquipCaseType>(i);
        m_UIRankEquipedDressItems[i]->OnShow(set, set == m_CaseType,
                                             [this, set] { SetCurCaseType(set); });
    }
    const auto& sets = m_S2cFetchObserveInfo.equip;
    const auto current = static_cast<size_t>(m_CaseType);
    // The answer may hold fewer sets than there are buttons. With two sets and the third button
    // chosen, 2 < 2 is false, and an empty set is shown, which hides all gear slots.
    ShowSet(current < sets.size() ? sets[current] : proto::EquipData());
}

void UIRanKWanjiaXinxi::ShowSet(const proto::EquipData& equipped) {
    // One above the window's own 450, so that the hero is drawn in front of the window.
    constexpr int kOrder = 451;
    for (size_t i = 0; i < m_UIEquipedItems.size(); ++i) {
        const bool isEquipped = i < equipped.equip_data.size();
        EngineUtils::SetActive(m_UIEquipedItems[i].Get(), isEquipped);
        if (!isEquipped) continue;
        // This piece lives only for one pass of the loop, so the pointer passed below is valid
        // only during that call.
        const EquipData piece = PieceFrom(equipped.equip_data[i]);
        m_UIEquipedItems[i]->OnShow(&piece, true);
    }
    m_TxtGongjili->SetText(std::to_string(equipped.grade));
    m_UIModelCtrl.LoadHeroByHeroSkin(equipped.skin_id,
                                     {.parent = m_TransModelRoot, .sortOrder = kOrder});
}

void UIRankEquipedDressItem::Bind(UIBinder& ui) {
    // The lambda looks up m_OnClick at the time of the tap, so each OnShow can replace the action
    // without binding again.
    ui(m_BtnEquipIndex, "m_BtnEquipIndex", [this] { m_OnClick(); });
    ui(m_GoSelect, "m_GoSelect");
    ui(m_TxtDressIndex, "m_TxtDressIndex");
}

void UIRankEquipedDressItem::OnShow(EquipCaseType caseType, bool isSelected,
                                    engine::Callback<void()> onClick) {
    m_OnClick = std::move(onClick);
    EngineUtils::SetActive(m_GoSelect, isSelected);
    // Sets count from 0 in the code and from 1 on the screen: value 0 is shown as "1".
    m_TxtDressIndex->SetText(std::to_string(static_cast<int>(caseType) + 1));
}
