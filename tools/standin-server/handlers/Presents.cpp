/*
 * Gives out one-time presents, for an evaluation and for a code, and refuses double cards, the
 * lottery and this way of buying month cards.
 */
#include "net_messages/Account.h"
#include "net_messages/Cards.h"
#include "net_messages/Items.h"
#include "net_messages/Tasks.h"
#include "standin-server/RequestHandler.h"
#include "tables/Ids.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

std::span<const RequestHandler> PresentHandlers() {
    static const RequestHandler handlers[] = {
        [](Player& player, const C2sGetEvaluationAwardReq&, S2cGetEvaluationAwardRsp&) {
            // The flag is stored with the player, so a second request is refused.
            if (player.data.eval_award_flag) throw Refusal("ErrNotOpen");
            player.data.eval_award_flag = 1;
            player.Grant(Ids::Items::Pearl, 50);
        },
        [](Player& player, const C2sExchangeCdkReq& request, S2cExchangeCdkRsp&) {
            if (request.cdk_str != "TIDEWALL") throw Refusal("ErrCodeUnknown");
            // The insertion both checks and records the code: second is false if the player has
            // used it before. Unknown codes are refused earlier and are not recorded.
            if (!player.serverData.codes.insert(request.cdk_str).second)
                throw Refusal("ErrCodeUsed");
            player.Grant({{Ids::Items::Pearl, 50}, {Ids::Items::Glass, 10}});
        },
        &RefuseAlways<C2sUseDoubleCardReq, S2cUseDoubleCardRsp>,
        &RefuseAlways<C2sLotteryReq, S2cLotteryRsp>,
        &RefuseAlways<C2sBuyMonthcardReq, S2cBuyMonthcardRsp>,
    };
    return handlers;
}

}  // namespace standin
