/*
 * Logs players in, creates accounts and answers pings and changes of settings. Both ways in end in
 * Server::LogIn, which gets the account's data and the reply to fill. LogIn needs an existing
 * account and then works out whether the player is still fighting, while CreatePlayer adds the
 * account if there is none.
 */
#include "net_messages/Login.h"
#include "net_messages/Account.h"
#include "net_messages/Items.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Profile.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

/// Trusts the account id: there is no store that could confirm it.
void LogIn(Player& player, const C2sLoginReq& request, S2cLoginRsp& reply) {
    player.language = request.LanguageType;
    const auto found = player.server.accounts.Find(request.OpenID);
    if (!found) throw Refusal("ErrPlayerNotExist");
    // Only a reconnecting client has to present a token, which must be accepted for this very
    // account.
    if (request.ReConnect && !player.server.AcceptToken(found->uuid, request.ServerToken))
        throw Refusal("ErrLoginKeyMismatch");
    reply.ReConnect = request.ReConnect;
    player.server.LogIn(player, *found, reply);
    player.isReconnected = request.ReConnect;
    // Players are not called out of a stage, nor again into a battle that they have reached.
    bool& isInStage = player.serverData.isInStage;
    // Being in a stage survives a reconnect but not a fresh login. After a fresh login isFighting
    // is therefore false in every case, even if the player has joined a battle.
    isInStage = isInStage && request.ReConnect;
    const bool isInBattle = player.server.matchmaker.HasJoined(found->uuid);
    player.isFighting = isInStage || (request.ReConnect && isInBattle);
}

void CreatePlayer(Player& player, const C2sCreatePlayerReq& request, S2cLoginRsp& reply) {
    player.language = request.LanguageType;
    Server& server = player.server;
    auto data = server.accounts.Find(request.OpenID);  // an earlier reply may have been lost
    // A repeated request finds the account of the first one and just logs in. The name is not
    // checked again, and is_create is not set.
    if (!data) {
        CheckName(player, request.Name);
        data.emplace();
        data->name = request.Name;
        data->gender = request.Gender;
        data->country = request.Country;
        // Reached only if CheckName has not thrown, so a refused name leaves no account behind.
        server.accounts.Add(request.OpenID, *data);
        reply.is_create = true;
    }
    server.LogIn(player, *data, reply);
}

}  // namespace

std::span<const RequestHandler> LoginHandlers() {
    static const RequestHandler handlers[] = {
        &LogIn,
        &CreatePlayer,
        [](Player&, const C2sPingReq& request, S2cPingRsp& reply) {
            // Returns the client's own time unchanged.
            reply.PingTime = request.PingTime;
        },
        [](Player& player, const C2sModifyGameSettingReq& request, S2cModifyGameSettingRsp&) {
            player.data.settings = request.settings;
        },
        &RefuseAlways<C2sBmSendSmsReq, S2cBmSendSmsRsp>,
        &RefuseAlways<C2sBmUpdateReq, S2cBmUpdateRsp>,
        &RefuseAlways<C2sBmQueryReq, S2cBmQueryRsp>,
    };
    return handlers;
}

}  // namespace standin
