#pragma once

#include <functional>
#include <vector>

#include "net_messages/Shared.h"
#include "player/Requests.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// Gems are shown in another way than everything else.
bool IsGem(const proto::ItemData& item);
UICommonAwardTipsData AwardOf(const proto::ItemData& item);
/// In a window of their own, as soon as the player can read it.
void ShowAwards(const std::vector<proto::ItemData>& items);

/// Which box is being opened, by its item, and whether the server still answers.
void OpenBox(int item, std::function<bool()> isBeingOpened);
/// The server does not say what awards were in: those that come before the answer to the request
/// were in that box.
template <class Request>
void OpenBox(int item) {
    OpenBox(item, [] { return Requests::IsUnderWay<Request>(); });
}
