/*
 * Lets players claim the rewards of their passes. A pass has columns, each with its own list of
 * levels already claimed, and ClaimRewards is the one place that selects rewards and marks them.
 * The handlers grant the result through Claim, whereas ClaimAllRewards leaves granting to its
 * caller.
 */
#include "standin-server/handlers/Passes.h"

#include <algorithm>

#include "net_messages/Cards.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "tables/lobby/PassCards.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

/// Takes the rewards of one level and column, or of all with -1.
ItemStacks ClaimRewards(const Player& player, PassCard& pass, int32_t onlyLevel,
                        int32_t onlyColumn) {
    ItemStacks items;
    for (PassCardLevelData& column : pass.level_data) {
        if (!column.active || (onlyColumn >= 0 && column.card_level != onlyColumn)) continue;
        for (const auto* row : player.server.tables.GetGameDataList<ResPassCardLvRewardExport>()) {
            const int32_t level = row->iLevel();
            // Skips other passes, levels not reached yet, levels not asked for and those already
            // claimed. With the pass at level 5 and 1 to 3 claimed in this column, asking for all
            // yields 4 and 5.
            if (row->iPassCardType() != pass.type || level > pass.level ||
                (onlyLevel >= 0 && level != onlyLevel) ||
                std::ranges::count(column.award_index, level))
                continue;
            const auto* reward = row->GetReward(column.card_level);
            // Levels without a reward in this column are not marked as claimed.
            if (!reward || !reward->iItemID()) continue;
            column.award_index.push_back(level);
            items.push_back({reward->iItemID(), reward->iItemNum()});
        }
    }
    return items;
}

void Claim(Player& player, int32_t type, int32_t onlyLevel, int32_t onlyColumn) {
    const auto pass = std::ranges::find(player.data.pass_card, type, &PassCard::type);
    if (pass == player.data.pass_card.end()) throw Refusal("ErrNotOpen");
    const ItemStacks items = ClaimRewards(player, *pass, onlyLevel, onlyColumn);
    // An empty result covers several cases: a column that is not open, a level not reached, or
    // nothing left to claim.
    if (items.empty()) throw Refusal("ErrNotOpen");
    player.Grant(items);
}

void ClaimOne(Player& player, const C2sPassCardAwardsReq& request, S2cPassCardAwardsRsp& reply) {
    // Negative numbers mean "all" further down, so they must not get through in a request for a
    // single reward.
    if (request.level < 0 || request.card_level < 0) throw Refusal("ErrNotOpen");
    Claim(player, request.type, request.level, request.card_level);
    reply.type = request.type;
    reply.card_level = request.card_level;
    reply.level = request.level;
}

void ClaimAll(Player& player, const C2sPassCardOneKeyAwardsReq& request,
              S2cPassCardOneKeyAwardsRsp& reply) {
    reply.type = -1;  // for refusals, as 0 is the first pass
    Claim(player, request.type, -1, -1);
    reply.type = request.type;
}

}  // namespace

void SendPass(Player& player, const PassCard& pass) {
    S2cPassCardReset notice;
    notice.pass_card = pass;
    player.Send(notice);
}

// The rewards are marked as claimed at once, so the caller has to hand over what is returned or
// the player loses it.
ItemStacks ClaimAllRewards(const Player& player, PassCard& pass) {
    return ClaimRewards(player, pass, -1, -1);
}

std::span<const RequestHandler> PassHandlers() {
    static const RequestHandler handlers[] = {&ClaimOne, &ClaimAll};
    return handlers;
}

}  // namespace standin
