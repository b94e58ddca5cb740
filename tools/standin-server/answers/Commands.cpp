/*
 * Turns a line typed by a developer into a change of the player's data. The first word chooses the
 * command: add_item gives or takes things, and unlock_game_level opens a stage. Other words are
 * refused, and a command that succeeds is repeated in the reply.
 */
#include <sstream>

#include "net/messages/Account.h"
#include "standin-server/Answer.h"
#include "standin-server/Server.h"
#include "standin-server/answers/Stages.h"
#include "tables/battle/Stages.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

void UnlockStage(Player& player, int32_t stage) {
    constexpr int32_t kMainStages = 1, kAllStars = 3;
    if (!player.server.tables.GetGameData<ResLevelDataDescExport>(stage))
        throw Refusal("ErrNotOpen");
    all_level_info& stages = StagesOf(player, kMainStages);
    // The limit never sinks: with 8 as the highest open stage, a command for stage 5 leaves it at
    // 8.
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
    // Numbers that are missing stay 0, so unlock_game_level needs only the first one.
    words >> command >> id >> count;
    if (command == "add_item")
        count < 0 ? player.Take(id, -count) : player.Give(id, count);
    else if (command == "unlock_game_level")
        UnlockStage(player, id);
    else
        throw Refusal("ErrNotOpen");
    reply.params = request.params;
}

}  // namespace

std::span<const Answer> CommandAnswers() {
    static const Answer answers[] = {&Command};
    return answers;
}

}  // namespace standin
