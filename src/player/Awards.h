#pragma once

#include "net/messages/Shared.h"
#include "ui/framework/UICommonAwardTipsParam.h"

/// Gems are shown in another way than everything else.
bool IsGem(const proto::ItemData& item);
UICommonAwardTipsData AwardOf(const proto::ItemData& item);
