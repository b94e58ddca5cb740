/*
 * Pays out the rewards of tasks and of activity quests. Tasks keep two counters, completions and
 * rewards taken, and Commit pays for one completion per request. Activity quests have a state
 * instead, and ClaimQuest and ClaimAll differ only in the filter that they pass to Claim. The
 * changed state goes to the client in notices queued to follow the reply.
 */
#include "net_messages/Tasks.h"

#include "standin-server/RequestHandler.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "tables/Enumerations.h"
#include "tables/lobby/Activities.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::ActivityQuestState;

void Commit(Player& player, const C2sCommitQuest& request, S2cCommitQuestRsp& reply) {
    reply.tid = request.tid;
    // Looked up before FindOrAdd, so that an unknown id leaves no record in the player's list.
    const auto* row = player.server.tables.GetGameData<ResSystemTaskDescExport>(request.tid);
    if (!row) throw Refusal("ErrNotOpen");
    Quest& task = FindOrAdd(player.data.quest.Mutable().accepted, &Quest::tid, request.tid);
    // With 3 completions and 2 rewards taken, one more is paid; at 3 and 3 the request is refused.
    if (task.reward_num >= task.commit_num) throw Refusal("ErrNotOpen");
    ++task.reward_num;
    player.Grant(RewardsOf(row->m_Rewards));
    S2cSyncQuestData notice;
    notice.tid = task.tid;
    notice.counter = task.counter;
    notice.commit_num = task.commit_num;
    notice.reward_num = task.reward_num;
    player.SendAfterReply(notice);
}

/// Claims the rewards of all completed quests for which `filter` is true.
template <class Filter>
void Claim(Player& player, Filter filter) {
    ItemStacks items;
    for (Activity& activity : player.data.activitys)
        for (ActivityQuest& quest : activity.quests) {
            if (ACTIVITYQUESTSTATE_FINISH != quest.quest_state || !filter(activity, quest))
                continue;
            const auto* row =
                player.server.tables.GetGameData<ResActivityQuestDescExport>(quest.quest_id);
            // A quest without a row keeps its finished state, so it is not marked as rewarded
            // without having paid anything.
            if (!row) continue;
            std::ranges::copy(RewardsOf(row->m_Rewards), std::back_inserter(items));
            // The new state keeps a second request from matching the quest again.
            quest.quest_state = static_cast<int32_t>(ACTIVITYQUESTSTATE_REWARDED);
            S2cActivityQuestNotify notice;
            notice.activity_id = activity.activity_id;
            notice.quest_id = quest.quest_id;
            notice.quest_state = quest.quest_state;
            player.SendAfterReply(notice);
        }
    if (items.empty()) throw Refusal("ErrNotOpen");
    player.Grant(items);
}

void ClaimQuest(Player& player, const C2sTakeActivityQuestRewardReq& request,
                S2cTakeActivityQuestRewardRsp& reply) {
    reply.quest_id = request.quest_id;
    Claim(player, [&](const Activity&, const ActivityQuest& it) {
        return it.quest_id == request.quest_id;
    });
}

// Takes every finished quest of one activity; those still in progress are left as they are.
void ClaimAll(Player& player, const C2sTakeActivityQuestRewardByAidReq& request,
              S2cTakeActivityQuestRewardByAidRsp& reply) {
    reply.aid = request.aid;
    Claim(player,
          [&](const Activity& it, const ActivityQuest&) { return it.activity_id == request.aid; });
}

}  // namespace

std::span<const RequestHandler> TaskHandlers() {
    static const RequestHandler handlers[] = {&Commit, &ClaimQuest, &ClaimAll};
    return handlers;
}

}  // namespace standin
