/*
 * Lets a player change his name, at most once in three days. The checks come before the first
 * change, so a refused request leaves both name and pause alone.
 */
#include "engine/core/Clock.h"
#include "net/messages/Account.h"
#include "standin-server/Answer.h"
#include "standin-server/Server.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

std::span<const Answer> ProfileAnswers() {
    static const Answer answers[] = {
        [](Player& player, const C2sRenameReq& request, S2cRenameRsp& reply) {
            constexpr int32_t kPause = 259200;  // three days
            const auto now = static_cast<int32_t>(engine::Clock::UnixTime());
            // Holds the end of the pause, not the last change: renamed at 1000000, he may do it
            // again from 1259200 on.
            if (player.notes.renameTime > now) throw Refusal("ErrNoTriesLeft");
            if (request.Name.empty()) throw Refusal("ErrIncludeSpace");
            if (player.server.accounts.IsTaken(request.Name)) throw Refusal("ErrNameConflict");
            player.data.name = reply.Name = request.Name;
            player.notes.renameTime = now + kPause;
        },
    };
    return answers;
}

}  // namespace standin
