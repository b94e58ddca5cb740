/*
 * Answers requests for presents: a single reward for an evaluation, and goods for a code. The
 * requests for double cards, the lottery and month cards are all bound to RefuseAlways.
 */
#include "net/messages/Account.h"
#include "net/messages/Items.h"
#include "net/messages/Shop.h"
#include "net/messages/Tasks.h"
#include "standin-server/Answer.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

// Ids of SystemItemDesc_Res.
constexpr int32_t kPearl = 4, kGlass = 101;

}  // namespace

std::span<const Answer> PresentAnswers() {
    static const Answer answers[] = {
        [](Player& player, const C2sGetEvaluationAwardReq&, S2cGetEvaluationAwardRsp&) {
            // The flag is part of the player's data and is set before the pearls are given, so a
            // second request ends here.
            if (player.data.eval_award_flag) throw Refusal("ErrNotOpen");
            player.data.eval_award_flag = 1;
            player.Give(kPearl, 50);
        },
        [](Player& player, const C2sExchangeCdkReq& request, S2cExchangeCdkRsp&) {
            // The code has to match exactly, including upper case.
            if (request.cdk_str != "TIDEWALL") throw Refusal("ErrCodeUnknown");
            player.Give(kPearl, 50);
            player.Give(kGlass, 10);
        },
        &RefuseAlways<C2sUseDoubleCardReq, S2cUseDoubleCardRsp>,
        &RefuseAlways<C2sLotteryReq, S2cLotteryRsp>,
        &RefuseAlways<C2sBuyMonthcardReq, S2cBuyMonthcardRsp>,
    };
    return answers;
}

}  // namespace standin
