#pragma once

#include <cstdint>
#include <vector>

#include "engine_core/Callback.h"

enum class UICommonAwardTipsItemType : int32_t { AWARDTYPE_ITEM = 0, AWARDTYPE_GEM = 1 };

/// One reward in a list of rewards.
struct UICommonAwardTipsData {
    int awardID = 0;     // of the item or gem
    int awardObjID = 0;  // object id of the player's gem; 0 for items
    int awardNum = 0;
    UICommonAwardTipsItemType awardItemType = UICommonAwardTipsItemType::AWARDTYPE_ITEM;
    bool bGray = false;
    bool bVisiableCanRewardEffect = false;
    bool bVisiableHasRewardMask = false;
    bool bVisiableLockFlag = false;
    engine::Callback<void()> clickAction{};  // called on a tap, instead of describing the item
};

/// The parameter of "UICommonAwardTips".
struct UICommonAwardTipsParam {
    std::vector<UICommonAwardTipsData> awardDataList;
    int boxID = 0;  // item id of the opened box, to show its picture; 0: a plain chest
};
