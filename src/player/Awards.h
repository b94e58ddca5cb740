#pragma once

#include <functional>
#include <span>
#include <vector>

#include "net_messages/Shared.h"
#include "player/Requests.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

class ItemRewardExport;

/// The rewards of a table row, without its unused columns.
std::vector<UICommonAwardTipsData> AwardsOf(std::span<const ItemRewardExport> rewards);
/// Gems are displayed differently from other items.
bool IsGem(const proto::ItemData& item);
UICommonAwardTipsData AwardOf(const proto::ItemData& item);
/// Shows the awards in a window, after any pop-ups that are queued before it.
void ShowAwards(const std::vector<proto::ItemData>& items);

/// Remembers which box is being opened, by item id. `isBeingOpened`: true until the answer arrives.
void OpenBox(int item, std::function<bool()> isBeingOpened);
/// Awards arrive without their source: those that arrive before the answer to `Request` are taken
/// to come from this box.
template <class Request>
void OpenBox(int item) {
    OpenBox(item, [] { return Requests::IsPending<Request>(); });
}
