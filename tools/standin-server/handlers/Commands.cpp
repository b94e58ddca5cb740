/*
 * Carries out commands that developers type in the game, if the server accepts them. Command wraps
 * Execute to log refusals; Execute splits the line into a word and two numbers and hands them to
 * the function for that word. These functions change the player's data without a price, and send
 * the client the same messages that it gets for ordinary upgrades. A row has to exist in the
 * tables for a stage, piece or skill level before something is changed.
 */
#include <algorithm>
#include <sstream>
#include <string_view>

#include "engine_core/Console.h"
#include "net_messages/Account.h"
#include "net_messages/Equipment.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Stages.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/SkillUpgrades.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

/// Unlocks all stages up to `last`, and marks those before it as won.
void UnlockStages(Player& player, int32_t last) {
    constexpr int32_t kMainStages = 1, kAllStars = 3;
    if (!player.server.tables.GetGameData<ResLevelDataDescExport>(last))
        throw Refusal("ErrNotOpen");
    all_level_info& stages = StagesOf(player, kMainStages);
    // With 3 as the highest open stage and 6 wanted, this opens 4, 5 and 6 and marks 3, 4 and 5 as
    // won. The minimum makes sure of one pass when the stage is open already: for 2 it opens 2
    // again and marks 1 as won.
    for (int32_t stage = std::min(stages.unlock_max_level_id + 1, last); stage <= last; ++stage) {
        FindOrAdd(stages.level_info, &level_info::cur_level_id, stage).locked = false;
        if (stage > 1) {
            level_info& won = FindOrAdd(stages.level_info, &level_info::cur_level_id, stage - 1);
            won.starts_num = kAllStars;
            // Flags of boxes that were taken before are kept; new ones start unset.
            won.reward_request_index_flag.resize(kAllStars);  // a box for each
        }
        if (stage == last) break;  // the reply announces this one
        // A message names a single stage, so each one on the way gets its own, in the form of a
        // reply to a typed command.
        S2cHallCommandRsp opened;
        opened.ok = true;
        opened.params = "unlock_game_level " + std::to_string(stage);
        player.Send(opened);
    }
    // A command for a lower stage must not close the higher ones.
    stages.unlock_max_level_id = std::max(stages.unlock_max_level_id, last);
}

void SetEquipmentLevel(Player& player, int32_t type, int32_t level) {
    for (const auto* row : player.server.tables.GetGameDataList<ResEquipDescExport>()) {
        // Pieces are known by the id of their row, so the row with this type and level has to be
        // searched for. PieceOf is only called once it is found.
        if (row->chEquipType() != type || row->chEquipLevel() != level) continue;
        S2cEquipUpResp notice;
        notice.ok = true;
        notice.equip_info.Mutable().equip_type = type;
        // Assigns from right to left: the player's piece gets the id first, and the notice then
        // repeats it.
        notice.equip_info.Mutable().equip_id = PieceOf(player, type).equip_id = row->iEquipID();
        return player.Send(notice);
    }
    throw Refusal("ErrNotOpen");
}

void SetSkillLevel(Player& player, int32_t group, int32_t level) {
    for (const auto* row : player.server.tables.GetGameDataList<ResSkillUpgradeDescExport>()) {
        // A group without such a level is refused below, before an entry for it could be added to
        // the player's skills.
        if (row->iSkillGroupID() != group || row->iSkillLevel() != level) continue;
        S2cSkillUpResp notice;
        notice.ok = true;
        notice.skill_group_id = group;
        notice.level =
            FindOrAdd(player.data.skills_up_info, &SkillUpInfo::skill_group_id, group).level =
                level;
        return player.Send(notice);
    }
    throw Refusal("ErrNotOpen");
}

void Execute(Player& player, const C2sHallCommandReq& request, S2cHallCommandRsp& reply) {
    if (!player.server.acceptsCommands) throw Refusal("ErrNotOpen");
    std::istringstream words(request.params);
    std::string command;
    int32_t id = 0, count = 0;
    // Numbers that are missing stay 0. "add_item 101 5" grants five of item 101, and "add_item 101
    // -5" spends five.
    words >> command >> id >> count;
    if (command == "add_item")
        count < 0 ? player.Spend(id, -count) : player.Grant(id, count);
    else if (command == "unlock_game_level")
        UnlockStages(player, id);
    else if (command == "equip_level_up")
        SetEquipmentLevel(player, id, count);
    else if (command == "skill_level_up")
        SetSkillLevel(player, id, count);
    else
        throw Refusal("ErrNotOpen");
    reply.params = request.params;
}

/// Carries out a command that a developer types in the game. The reply has no field for a reason,
/// so only the console tells about refusals.
void Command(Player& player, const C2sHallCommandReq& request, S2cHallCommandRsp& reply) {
    try {
        Execute(player, request, reply);
    } catch (const Refusal&) {
        constexpr std::string_view kDisabled = "Developer.GmMode is not set in its settings.xml";
        // When commands are switched off, the console names the setting instead of the command, as
        // that is what has to change.
        engine::Console::Warning("The server refused a developer command: {0}",
                                 player.server.acceptsCommands ? request.params : kDisabled);
        // Passes the same refusal on, so the client's request still fails.
        throw;
    }
}

}  // namespace

std::span<const RequestHandler> CommandHandlers() {
    static const RequestHandler handlers[] = {&Command};
    return handlers;
}

}  // namespace standin
