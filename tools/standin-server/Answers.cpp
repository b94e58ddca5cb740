#include "standin-server/Answers.h"

#include <sstream>

#include "net/messages/Account.h"
#include "net/messages/Equipment.h"
#include "net/messages/Heroes.h"
#include "net/messages/Items.h"
#include "net/messages/Login.h"
#include "net/messages/Shop.h"
#include "net/messages/Stage.h"
#include "net/messages/Tasks.h"
#include "standin-server/Belongings.h"
#include "standin-server/Server.h"
#include "tables/battle/Stages.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

// Ids of SystemItemDesc_Res.
constexpr int32_t kPearl = 4, kGlass = 101;

// --- logging in ---

/// Whom the channel has let in is believed: there is no channel to ask.
void LogIn(Player& player, const C2sLoginReq& request, S2cLoginRsp& reply) {
    const auto found = player.server.accounts.Find(request.OpenID);
    if (!found) throw Refusal("ErrPlayerNotExist");
    if (request.ReConnect && !player.server.IsToken(found->uuid, request.ServerToken))
        throw Refusal("ErrLoginKeyMismatch");
    reply.ReConnect = request.ReConnect;
    player.server.LetIn(player, *found, reply);
}

void CreatePlayer(Player& player, const C2sCreatePlayerReq& request, S2cLoginRsp& reply) {
    Server& server = player.server;
    auto data = server.accounts.Find(request.OpenID);  // the reply may have been lost before
    if (!data) {
        if (request.Name.find_first_of(" \t") != std::string::npos || request.Name.empty())
            throw Refusal("ErrIncludeSpace");
        if (server.accounts.IsTaken(request.Name)) throw Refusal("ErrNameConflict");
        data.emplace();
        data->name = request.Name;
        data->gender = request.Gender;
        data->country = request.Country;
        server.accounts.Add(request.OpenID, *data);
        reply.is_create = true;
    }
    reply.InRoom = !server.hasBattles;
    server.LetIn(player, *data, reply);
}

// --- stages ---

all_level_info& StagesOf(Player& player, int32_t type) {
    return EntryOf(player.data.game_level, &all_level_info::stage_type, type);
}

void StartGame(Player& player, const C2sZelvoStartGameReq& request, S2cZelvoStartGameRsp& reply) {
    constexpr int32_t kKeeper = 10000003, kSeaWall = 10001001, kFirstSkill = 1101101;
    const int32_t last =
        player.server.hasBattles ? StagesOf(player, request.stage_type).unlock_max_level_id : 0;
    if (request.level_id < 1 || request.level_id > last) throw Refusal("ErrNotOpen");
    reply.cur_level_id = request.level_id;
    reply.stage_type = request.stage_type;
    reply.wall = kSeaWall;
    playerInfo& info = reply.player_info.Make();
    info.player_id = player.data.uuid;
    info.nick_name = player.data.name;
    info.icon = player.data.icons->cur_icon;
    info.hero_id = kKeeper;
    info.default_skill_id = kFirstSkill;
    for (const EquipInfo& piece : player.data.equip) reply.equips_id.push_back(piece.equip_id);
}

void UnlockStage(Player& player, int32_t stage) {
    constexpr int32_t kMainStages = 1, kAllStars = 3;
    if (!player.server.tables.GetGameData<ResLevelDataDescExport>(stage))
        throw Refusal("ErrNotOpen");
    all_level_info& stages = StagesOf(player, kMainStages);
    if (stage > stages.unlock_max_level_id) stages.unlock_max_level_id = stage;
    EntryOf(stages.level_info, &level_info::cur_level_id, stage).locked = false;
    if (stage > 1)
        EntryOf(stages.level_info, &level_info::cur_level_id, stage - 1).starts_num = kAllStars;
}

/// What developers type in the game.
void Command(Player& player, const C2sHallCommandReq& request, S2cHallCommandRsp& reply) {
    std::istringstream words(request.params);
    std::string command;
    int32_t id = 0, count = 0;
    words >> command >> id >> count;
    if (command == "add_item")
        player.Give(id, count);
    else if (command == "unlock_game_level")
        UnlockStage(player, id);
    else
        throw Refusal("ErrNotOpen");
    reply.params = request.params;
}

/// For what this game does not have.
template <class Request, class Reply>
void RefuseAlways(Player&, const Request&, Reply&) {
    throw Refusal("ErrNotOpen");
}

// A new message is a new row: see Answer.
const Answer kAnswers[] = {
    // --- the link and the account ---
    &LogIn,
    &CreatePlayer,
    [](Player&, const C2sPingReq& request, S2cPingRsp& reply) {
        reply.PingTime = request.PingTime;
    },
    [](Player& player, const C2sModifyGameSettingReq& request, S2cModifyGameSettingRsp&) {
        player.data.settings = request.settings;
    },
    &RefuseAlways<C2sBmSendSmsReq, S2cBmSendSmsRsp>,
    &RefuseAlways<C2sBmUpdateReq, S2cBmUpdateRsp>,
    &RefuseAlways<C2sBmQueryReq, S2cBmQueryRsp>,

    // --- the lobby ---
    &Command,
    [](Player& player, const C2sUpdateActivityFlagReq&, S2cUpdateActivityFlagRsp&) {
        player.data.activity_flag = true;
    },
    [](Player& player, const C2sSetDailyReddotsReq& request, S2cSetDailyReddotsRsp& reply) {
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

    // --- presents ---
    [](Player& player, const C2sGetEvaluationAwardReq&, S2cGetEvaluationAwardRsp&) {
        if (player.data.eval_award_flag) throw Refusal("ErrNotOpen");
        player.data.eval_award_flag = 1;
        player.Give(kPearl, 50);
    },
    [](Player& player, const C2sExchangeCdkReq& request, S2cExchangeCdkRsp&) {
        if (request.cdk_str != "TIDEWALL") throw Refusal("ErrCodeUnknown");
        player.Give(kPearl, 50);
        player.Give(kGlass, 10);
    },
    &RefuseAlways<C2sUseDoubleCardReq, S2cUseDoubleCardRsp>,
    &RefuseAlways<C2sLotteryReq, S2cLotteryRsp>,
    &RefuseAlways<C2sBuyMonthcardReq, S2cBuyMonthcardRsp>,

    // --- battles ---
    &StartGame,
    [](Player&, const C2sSyncAttrAttackReq&) {},
};

}  // namespace

std::span<const Answer> Answers() {
    return kAnswers;
}

}  // namespace standin
