/*
 * Collects the gems that can be combined, lists them in a scrolling grid and sends them all in one
 * request. OnOpen connects the grid's callback to m_canComposeGemDataList, and OnShow rebuilds
 * that list before telling the grid its new length. The button reads the same list and asks for
 * confirmation first if a gem has a rare effect.
 */
#include "ui/lobby/equip/UIEquipCompose.h"

#include <algorithm>
#include <set>

#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Gems.h"
#include "texts/Equipment.h"
#include "ui/lobby/equip/UIEquipMainGemItem.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/texts/TextOf.h"

void UIEquipCompose::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_BtnCompuse, "m_BtnCompuse", &UIEquipCompose::OnClickBtnCompuse);
    ui(m_Infinity, "Scroll View/Viewport/m_Infinity");
    ui(m_GoEmpty, "m_GoEmpty");
}

void UIEquipCompose::OnOpen() {
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        CreateWidgetWithRoot<UIEquipMainGemItem>(node)->OnShow(
            UIEquipMainGemItem::WindowSource::UIEQUIP_COMPOSE,
            m_canComposeGemDataList[static_cast<size_t>(index)]);
    };
    m_Infinity->FitView();
}

void UIEquipCompose::OnShow() {
    const EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    EquipDataMgr::Gems all;
    equip.GetAllGemDatas(all);
    std::set<int> kinds;
    // The set keeps one entry for each gemID: gems 7, 7 and 9 lead to two queries. Without it, the
    // gems of a kind would be added again for each copy owned.
    for (const auto& gem : all) kinds.insert(gem->gemID);
    m_canComposeGemDataList.clear();
    for (const int gemID : kinds) {
        EquipDataMgr::Gems gems;
        equip.GetCanComposeGems(gemID, gems);
        m_canComposeGemDataList.insert(m_canComposeGemDataList.end(), gems.begin(), gems.end());
    }
    // Negating the quality puts higher ones first, so 4 comes before 2. Equal qualities are
    // ordered by piece, and the stable sort leaves remaining ties in the order of the kinds above.
    std::ranges::stable_sort(m_canComposeGemDataList, {}, [](const EquipDataMgr::Gem& gem) {
        return std::pair(-static_cast<int>(gem->gemQualityType), gem->equipType);
    });
    m_Infinity->SetAmount(static_cast<int>(m_canComposeGemDataList.size()), false);
    EngineUtils::SetActive(m_GoEmpty, m_canComposeGemDataList.empty());
    EngineUtils::SetGray(m_BtnCompuse->Get<engine::Image>(), m_canComposeGemDataList.empty());
}

void UIEquipCompose::OnClickBtnCompuse() {
    if (m_canComposeGemDataList.empty()) return UICommonTips::Show(Texts::NothingToCombine);
    std::vector<int> ids;
    bool hasRare = false;
    for (const auto& gem : m_canComposeGemDataList) {
        const auto* effect = RowOf<ResGemRandomGroupDescExport>(gem->effectID);
        // One gem without an effect row stops the whole request, since its rarity is unknown.
        if (!effect)
            return LogUtils::LogError("UIEquipCompose.gemEffectDesc is null !!! gemID:{0}",
                                      gem->effectID);
        hasRare |= effect->chRareType() > 0;
        ids.push_back(gem->gemObjId);
    }
    // The IDs are copied because the player may confirm after this method has returned.
    const auto combine = [ids] {
        PlayerDataMgr::GetDataMgr<EquipDataMgr>()->OnC2sGemUpOfAllReq(ids);
    };
    if (!hasRare) return combine();
    UIMessageBox::Show({.content = TextOf(Texts::CombinesRareGems),
                        .type = MessageBoxType::MESSAGEBOXTYPE_FULL,
                        .confirmCallback = combine,
                        .m_SureStr = TextOf(Texts::Combine)});
}
