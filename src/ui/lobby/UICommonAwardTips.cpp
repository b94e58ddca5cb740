/*
 * Fills the reward window with a box picture, the goods and the gems, and plays a sound.
 * OnShowTips() hands the awards over as the window's parameter, which OnOpen() reads back and
 * splits, because goods are drawn by UICommonRewardItem and gems by UIEquipMainGemItem. Both kinds
 * go under the same m_TransAwardContent.
 */
#include "ui/lobby/UICommonAwardTips.h"

#include <algorithm>
#include <utility>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Items.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/graphics/UISpriteUtils.h"

namespace {

bool IsGem(const UICommonAwardTipsData& award) {
    return award.awardItemType == UICommonAwardTipsItemType::AWARDTYPE_GEM;
}

/// The sort key of a gem: the best quality first, then by the piece of gear that it fits.
std::pair<int, int> SortKeyOf(const UICommonAwardTipsData& award) {
    const auto* gem = RowOf<ResGemDescExport>(award.awardID);
    // Quality is negated because pairs sort upwards: quality 5, type 2 gives (-5, 2), ahead of
    // (-3, 1). A gem without a row gets (1, 0) and comes after those of quality 0 or more. The
    // plus, like the minus, promotes a small integer to int, so that both branches have the same
    // type.
    return gem ? std::pair(-gem->chGemQuality(), +gem->chEquipType()) : std::pair(1, 0);
}

}  // namespace

void UICommonAwardTips::OnShowTips(const UICommonAwardTipsParam& param) {
    UIManager::Instance()->ShowWindow("UICommonAwardTips", param);
}

void UICommonAwardTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { UITap::CloseAndIgnoreRepeatedTaps(*this); });
    ui(m_TransAwardContent, "Ani/m_ScrollRectAward/m_TransAwardContent");
    ui(m_ImgBody, "Ani/box/body");
    ui(m_ImgLid, "Ani/box/lid");
    ui(m_ImgOpen, "Ani/box/inside");
}

void UICommonAwardTips::OnOpen() {
    const auto* param = Param<UICommonAwardTipsParam>();
    // Opened without a parameter, the window shows no rewards and plays no sound.
    if (!param) return;
    ShowBox(param->boxID);
    std::vector<UICommonAwardTipsData> goods, gems;
    for (const UICommonAwardTipsData& award : param->awardDataList)
        (IsGem(award) ? gems : goods).push_back(award);
    UICommonRewardItem::Fill(*this, m_TransAwardContent, goods, m_UICommonRewardItems);
    ShowGems(std::move(gems));
    AudioMgr::Ins()->PlayAudio(AudioPath::GetRewardAudio, AudioMgr::AudioType::AUDIO_EFFECT);
}

/// A box has three more pictures, named after its icon.
void UICommonAwardTips::ShowBox(int item) {
    const auto* row = RowOf<ResSystemItemDescExport>(item);
    const bool hasIcon = row && !row->GetIcon().empty();
    std::string icon = hasIcon ? row->GetIcon() : "Assets/Res/UI/Raw/Lobby/award_box.png";
    // "award_box.png" becomes "award_box", from which "award_box_body.png" and the others are
    // made. A name without a dot stays whole, as rfind() then gives npos.
    icon = icon.substr(0, icon.rfind('.'));
    UISpriteUtils::SetSprite(m_ImgBody, icon + "_body.png");
    UISpriteUtils::SetSprite(m_ImgLid, icon + "_lid.png");
    UISpriteUtils::SetSprite(m_ImgOpen, icon + "_open.png");
}

void UICommonAwardTips::ShowGems(std::vector<UICommonAwardTipsData> gems) {
    // Stable, so gems with equal keys keep the order in which they were awarded.
    std::ranges::stable_sort(gems, {}, SortKeyOf);
    // Must come before the loop, which uses the index of a gem for its widget, too.
    CreateWidget(m_TransAwardContent, static_cast<int>(gems.size()), m_UIEquipMainGemItems);
    const EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    for (size_t i = 0; i < gems.size(); ++i)
        if (const auto gem = equip.GetGemDataByObjID(gems[i].awardObjID))
            m_UIEquipMainGemItems[i]->OnShow(UIEquipMainGemItem::WindowSource::UIEQUIP_AWARD, gem);
}
