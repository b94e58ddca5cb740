#include "player/Awards.h"

#include "tables/growth/Items.h"

bool IsGem(const proto::ItemData& item) {
    using MobaResDBMeta::SystemItemSubType;
    return item.sub_type == static_cast<int32_t>(SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM);
}

UICommonAwardTipsData AwardOf(const proto::ItemData& item) {
    return {.awardID = item.tid,
            .awardObjID = item.obj_id,
            .awardNum = item.num,
            .awardItemType = IsGem(item) ? UICommonAwardTipsItemType::AWARDTYPE_GEM
                                         : UICommonAwardTipsItemType::AWARDTYPE_ITEM};
}
