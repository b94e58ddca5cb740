#pragma once

#include <vector>

#include "net/messages/Shared.h"
#include "ui/framework/UICommonAwardTipsParam.h"

/// Gems are shown in another way than everything else.
bool IsGem(const proto::ItemData& item);
UICommonAwardTipsData AwardOf(const proto::ItemData& item);
/// In a window of their own, as soon as the player can read it.
void ShowAwards(const std::vector<proto::ItemData>& items);
