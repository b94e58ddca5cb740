/*
 * Hands out the reward for a monster in the handbook, once per monster and only after the player
 * has got far enough.
 */
#include <algorithm>

#include "net_messages/Tasks.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "tables/lobby/MonsterBook.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

std::span<const RequestHandler> HandbookHandlers() {
    static const RequestHandler handlers[] = {
        [](Player& player, const C2sGetHandbookAwardReq& request, S2cGetHandbookAwardRsp& reply) {
            HandbookData& book = player.data.handbook.Mutable();
            const auto* row =
                player.server.tables.GetGameData<ResTuJianDescExport>(request.monster_id);
            // The monster's unlock level must not exceed the highest stage: with max_stage_id 4, a
            // monster of level 5 is refused and one of level 4 is accepted. An id already in
            // monster_ids has had its reward.
            if (!row || row->iUnLockLevel() > book.max_stage_id ||
                std::ranges::count(book.monster_ids, request.monster_id))
                throw Refusal("ErrNotOpen");
            book.monster_ids.push_back(request.monster_id);
            player.Grant(RewardsOf(row->m_Rewards));
            reply.monster_id = request.monster_id;
        },
    };
    return handlers;
}

}  // namespace standin
