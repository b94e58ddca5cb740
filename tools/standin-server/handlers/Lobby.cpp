/*
 * Stores small pieces of lobby state in the player's data, such as the model shown in the hall and
 * the daily red dots, and refuses the requests for system unlocks and hall boxes.
 */
#include "net_messages/Account.h"
#include "net_messages/Equipment.h"
#include "net_messages/Heroes.h"
#include "net_messages/Items.h"
#include "net_messages/Tasks.h"
#include "standin-server/RequestHandler.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

std::span<const RequestHandler> LobbyHandlers() {
    static const RequestHandler handlers[] = {
        [](Player& player, const C2sUpdateActivityFlagReq&, S2cUpdateActivityFlagRsp&) {
            player.data.activity_flag = true;
        },
        [](Player& player, const C2sSetDailyReddotsReq& request, S2cSetDailyReddotsRsp& reply) {
            // Sets one bit and keeps the others, then returns the whole mask. The & 31 keeps the
            // shift within the width of the integer: position 3 adds 8, and position 33 wraps
            // around to bit 1 and adds 2.
            reply.daily_reddots = player.data.daily_reddots |= 1 << (request.pos & 31);
        },
        [](Player& player, const C2sModifyHallModelReq& request, S2cModifyHallModelRsp&) {
            player.data.hall_model_id = request.model_id;
            player.data.hall_model_type = request.model_type;
        },
        [](Player& player, const C2sViewUnlockModeReq&, S2cViewUnlockModeRsp& reply) {
            reply.unlock_1v1 = player.data.unlock_1v1;
        },
        &RefuseAlways<C2sFetchUnlockSystemMapReq, S2cFetchUnlockSystemMapRsp>,
        &RefuseAlways<C2sFetchHallBoxReq, S2cFetchHallBoxRsp>,
    };
    return handlers;
}

}  // namespace standin
