/*
 * Converts server items and table rewards into entries for the award window, and shows that
 * window. OpenBox stores an item id with a check, and ShowAwards later consults that check to
 * decide whether the awards belong to the box. The pair lives in one file-wide variable, so a
 * second OpenBox replaces the first.
 */
#include "player/Awards.h"

#include <utility>

#include "tables/RowOf.h"
#include "tables/growth/ItemCounts.h"
#include "tables/growth/Items.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

namespace {

struct {
    int item = 0;
    std::function<bool()> isBeingOpened;
} box;

}  // namespace

void OpenBox(int item, std::function<bool()> isBeingOpened) {
    box = {item, std::move(isBeingOpened)};
}

std::vector<UICommonAwardTipsData> AwardsOf(std::span<const ItemRewardExport> rewards) {
    std::vector<UICommonAwardTipsData> awards;
    for (const ItemRewardExport& reward : rewards)
        if (reward.iItemID() > 0)
            awards.push_back({.awardID = reward.iItemID(), .awardNum = reward.iItemNum()});
    return awards;
}

bool IsGem(const proto::ItemData& item) {
    using MobaResDBMeta::SystemItemSubType;
    // The type in the message decides first; otherwise the table row does, and an item without a
    // row is no gem.
    if (SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM == item.sub_type) return true;
    const auto* row = RowOf<ResSystemItemDescExport>(item.tid);
    return row && SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM == row->chSubType();
}

UICommonAwardTipsData AwardOf(const proto::ItemData& item) {
    return {.awardID = item.tid,
            .awardObjID = item.obj_id,
            .awardNum = item.num,
            .awardItemType = IsGem(item) ? UICommonAwardTipsItemType::AWARDTYPE_GEM
                                         : UICommonAwardTipsItemType::AWARDTYPE_ITEM};
}

void ShowAwards(const std::vector<proto::ItemData>& items) {
    TipsParam tips{.tipsType = TipsType::TIPS_AWARD, .tipsPath = "UICommonAwardTips"};
    for (const proto::ItemData& item : items)
        tips.awardParam.awardDataList.push_back(AwardOf(item));
    if (items.empty()) return;
    // The id is tested first because `isBeingOpened` is empty until the first OpenBox, and calling
    // an empty std::function throws. The pair is not reset afterwards: the check itself ends the
    // link by returning false.
    if (box.item && box.isBeingOpened()) tips.awardParam.boxID = box.item;
    UIManager& ui = *UIManager::Instance();
    // Shown at once instead of queued: the player has just bought this in the open window.
    if (ui.IsWindowVisable("UI1stCharge"))
        ui.ShowWindow(tips.tipsPath, tips.awardParam);
    else
        ui.GetUITipsQueueMgr()->Enqueue(std::move(tips));
}
