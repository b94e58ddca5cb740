#include "player/Awards.h"

#include "tables/GameDataMgr.h"
#include "tables/growth/Items.h"

bool IsGem(const proto::ItemData& item) {
    using MobaResDBMeta::SystemItemSubType;
    if (SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM == item.sub_type) return true;
    const auto* row = GameDataMgr::Instance()->GetGameData<ResSystemItemDescExport>(item.tid);
    return row && SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM == row->chSubType();
}

UICommonAwardTipsData AwardOf(const proto::ItemData& item) {
    return {.awardID = item.tid,
            .awardObjID = item.obj_id,
            .awardNum = item.num,
            .awardItemType = IsGem(item) ? UICommonAwardTipsItemType::AWARDTYPE_GEM
                                         : UICommonAwardTipsItemType::AWARDTYPE_ITEM};
}
