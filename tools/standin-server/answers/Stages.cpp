/*
 * Finds the stages of a kind in the player's data, and answers the request to start one of them.
 * StartGame only checks the stage and fills the reply with what the battle needs; it changes no
 * progress.
 */
#include "standin-server/answers/Stages.h"

#include "net/messages/Equipment.h"
#include "net/messages/Stage.h"
#include "standin-server/Answer.h"
#include "standin-server/Server.h"
#include "tables/Ids.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

all_level_info& StagesOf(Player& player, int32_t type) {
    return EntryOf(player.data.game_level, &all_level_info::stage_type, type);
}

namespace {

void StartGame(Player& player, const C2sZelvoStartGameReq& request, S2cZelvoStartGameRsp& reply) {
    // The id of a skill's first level is its group times 100 plus 1: group 12 would give 1201.
    constexpr int32_t kFirstSkill = Ids::Skills::Spark * 100 + 1;
    // Without battles the limit is 0, and as ids below 1 are refused too, no stage can start. With
    // a limit of 5, stages 1 to 5 pass and 6 is refused.
    const int32_t last =
        player.server.hasBattles ? StagesOf(player, request.stage_type).unlock_max_level_id : 0;
    if (request.level_id < 1 || request.level_id > last) throw Refusal("ErrNotOpen");
    reply.cur_level_id = request.level_id;
    reply.stage_type = request.stage_type;
    reply.wall = Ids::Units::SeaWall;
    playerInfo& info = reply.player_info.Make();
    info.player_id = player.data.uuid;
    info.nick_name = player.data.name;
    info.icon = player.data.icons->cur_icon;
    info.hero_id = Ids::Units::Keeper;
    info.default_skill_id = kFirstSkill;
    for (const EquipInfo& piece : player.data.equip) reply.equips_id.push_back(piece.equip_id);
}

}  // namespace

std::span<const Answer> StageAnswers() {
    static const Answer answers[] = {
        &StartGame,
        [](Player&, const C2sSyncAttrAttackReq&) {},
    };
    return answers;
}

}  // namespace standin
