/*
 * Hands out the reward for a monster in the handbook, once for each monster. The ids in the
 * player's book are the record of what has been taken.
 */
#include <algorithm>

#include "net_messages/Tasks.h"
#include "standin-server/Answer.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "tables/lobby/MonsterBook.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

std::span<const Answer> HandbookAnswers() {
    static const Answer answers[] = {
        [](Player& player, const C2sGetHandbookAwardReq& request, S2cGetHandbookAwardRsp& reply) {
            HandbookData& book = player.data.handbook.Mutable();
            const auto* row =
                player.server.tables.GetGameData<ResTuJianDescExport>(request.monster_id);
            // The row is tested first, as the next test reads it. A monster with unlock level 10
            // is refused while max_stage_id is 9 and passes from 10 on.
            if (!row || row->iUnLockLevel() > book.max_stage_id ||
                std::ranges::count(book.monster_ids, request.monster_id))
                throw Refusal("ErrNotOpen");
            book.monster_ids.push_back(request.monster_id);
            player.Grant(RewardsOf(row->m_Rewards));
            reply.monster_id = request.monster_id;
        },
    };
    return answers;
}

}  // namespace standin
