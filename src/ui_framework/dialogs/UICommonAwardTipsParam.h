#pragma once

#include <cstdint>
#include <vector>

#include "engine_core/Callback.h"

enum class UICommonAwardTipsItemType : int32_t { AWARDTYPE_ITEM = 0, AWARDTYPE_GEM = 1 };

/// One reward, as lists of rewards show it.
struct UICommonAwardTipsData {
    int awardID = 0;     // of the item or gem
    int awardObjID = 0;  // which gem of the player's it is; 0 for items
    int awardNum = 0;
    UICommonAwardTipsItemType awardItemType = UICommonAwardTipsItemType::AWARDTYPE_ITEM;
    bool bGray = false;
    bool bVisiableCanRewardEffect = false;
    bool bVisiableHasRewardMask = false;
    bool bVisiableLockFlag = false;
    engine::Callback<void()> clickAction{};  // instead of describing the item
};

/// What "UICommonAwardTips" shows.
struct UICommonAwardTipsParam {
    std::vector<UICommonAwardTipsData> awardDataList;
    int boxID = 0;  // the item that it was in; 0 for the keeper's own chest
};
