/*
 * Ranks players by the stages they have won, pays the rewards for the progress of all players
 * together, and shows one player's equipment to another. The rankings are built anew for each
 * request by RankingFor, and both the lists and the rewards rely on its order.
 * ServerData::rewardedProgress holds the last stage whose reward the player has claimed:
 * RewardProgress moves it forward, ListRank marks stages by it, and SendProgress uses these marks
 * to decide whether there is anything to tell the client.
 */
#include <algorithm>
#include <limits>
#include <optional>
#include <utility>

#include "net_messages/Rank.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Ranks.h"
#include "standin-server/handlers/Stages.h"
#include "tables/Enumerations.h"
#include "tables/battle/Stages.h"

namespace standin {
namespace {

using namespace proto;
using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::RankType;

/// A player as rankings need it.
struct RankedPlayer {
    PlayerBasicInfo card;
    ServerData::StageWins stageWins;
};

RankedPlayer MakeRankedPlayer(const PlayerData& player, const ServerData::StageWins& stageWins) {
    RankedPlayer ranked;
    PlayerBasicInfo& card = ranked.card;
    card.uuid = player.uuid;
    card.name = player.name;
    card.level = player.level;
    card.stage_level = HighestWonStage(player);
    const auto last = stageWins.find(card.stage_level);
    // Without a recorded win, the time keeps its default.
    if (last != stageWins.end()) card.stage_use_time = last->second.seconds;
    // A negative index turns into a huge size_t, so the one comparison below rejects it too, and
    // the skin keeps its default.
    const auto set = static_cast<size_t>(player.cur_equip_index);
    if (set < player.page_skin.size()) card.skin_id = player.page_skin[set];
    ranked.stageWins = stageWins;
    return ranked;
}

/// Returns all players who have won a stage, sorted by progress, then by time at the last stage.
/// Uses the requester's current data, which is not saved yet.
std::vector<RankedPlayer> RankingFor(const Player& requester) {
    const Accounts& accounts = requester.server.accounts;
    auto stageWins = accounts.AllStageWins();
    // Must come before the visit, which reads the wins of all players, the requester included,
    // from this map.
    stageWins[requester.data.uuid] = requester.serverData.stageWins;
    std::vector<RankedPlayer> ranking;
    accounts.VisitAll([&](const PlayerData& saved) {
        const PlayerData& player = saved.uuid == requester.data.uuid ? requester.data : saved;
        if (HighestWonStage(player) > 0)
            ranking.push_back(MakeRankedPlayer(player, stageWins[player.uuid]));
    });
    std::ranges::stable_sort(ranking, {}, [](const RankedPlayer& it) {
        // The negated level puts higher stages first while times still ascend: stage 12 in 90
        // seconds comes before stage 12 in 120, and both before stage 11. Players who are equal in
        // both keep the order of the visit.
        return std::pair(-it.card.stage_level, it.card.stage_use_time);
    });
    return ranking;
}

/// Returns the player who won the stage first. Stages that were opened by command have no time.
PlayerBasicInfo FirstWinnerOf(int32_t stage, const std::vector<RankedPlayer>& ranking) {
    // Gives a sort key with three tiers: the time of a recorded win, then the maximum less 1 for
    // players who are past the stage without a record, then the maximum for those who have not
    // reached it.
    const auto timeOf = [stage](const RankedPlayer& player) {
        const auto win = player.stageWins.find(stage);
        if (win != player.stageWins.end()) return win->second.time;
        return std::numeric_limits<int32_t>::max() - (player.card.stage_level >= stage);
    };
    // The ranking must not be empty, as the result of min_element is dereferenced. ListRank
    // ensures this, because HighestStage is 0 for an empty ranking and its loop does not run. If
    // keys are equal, the player who ranks higher is taken.
    PlayerBasicInfo card = std::ranges::min_element(ranking, {}, timeOf)->card;
    // The card shows the stage in question instead of the winner's own progress.
    card.stage_level = stage;
    return card;
}

int32_t HighestStage(const std::vector<RankedPlayer>& ranking) {
    // Relies on the order of RankingFor, where the front has the highest stage.
    return ranking.empty() ? 0 : ranking.front().card.stage_level;
}

/// Lists the first hundred players, as the list must fit into one packet.
void ListRank(Player& player, const C2sFetchRankListReq& request, S2cFetchRankListRsp& reply) {
    constexpr size_t kMaxListed = 100;
    const std::vector<RankedPlayer> ranking = RankingFor(player);
    reply.rank_type = request.rank_type;
    // Searches the whole ranking, so players beyond the listed ones still see their own card.
    // Those without a won stage are not in it, and my_rank stays untouched.
    for (const RankedPlayer& ranked : ranking)
        if (ranked.card.uuid == player.data.uuid) reply.my_rank.Mutable() = ranked.card;
    if (LEVEL_PASS == request.rank_type)
        for (const RankedPlayer& ranked : ranking)
            if (reply.list.size() < kMaxListed) reply.list.push_back(ranked.card);
    // One entry for each stage, in ascending order. With rewardedProgress 3 and highest stage 5,
    // entries 1 to 3 are marked as claimed, 4 and 5 are not.
    if (LEVEL_PROGRESS == request.rank_type)
        for (int32_t stage = 1; stage <= HighestStage(ranking); ++stage)
            reply.list.emplace_back(FirstWinnerOf(stage, ranking)).progress_award =
                stage <= player.serverData.rewardedProgress;
}

/// Rewards all stages at once that any player has won since the last time.
void RewardProgress(Player& player, const C2sGetRankProgressAwardReq&,
                    S2cGetRankProgressAwardRsp& reply) {
    ItemStacks items;
    // A reference, so the loop below advances the stored progress itself. From 3 with a highest
    // stage of 5, it reports stages 4 and 5 and leaves 5 behind, and a repeated request finds
    // nothing to pay.
    int32_t& paid = player.serverData.rewardedProgress;
    for (const int32_t last = HighestStage(RankingFor(player)); paid < last;) {
        reply.award_ids.push_back(++paid);
        const auto* row = player.server.tables.GetGameData<ResLevelDataDescExport>(paid);
        // A stage without a reward still counts as claimed; it just adds no item.
        if (row && row->iProgressRewardGoodsID())
            items.push_back({row->iProgressRewardGoodsID(), row->iProgressRewardGoodsCnt()});
    }
    if (reply.award_ids.empty()) throw Refusal("ErrNotOpen");
    player.Grant(items);
}

OneEquipData DescribePiece(const PlayerData& player, const EquipInfo& piece, int32_t set) {
    OneEquipData equipment;
    equipment.equip_type = piece.equip_type;
    equipment.equip_id = piece.equip_id;
    for (const EquipPageInfo& page : piece.page_info)
        for (const SlotInfo& slot : page.slot) {
            const auto gem = std::ranges::find(player.gem_bag, slot.gem_obj_id, &ItemData::obj_id);
            // Skips gems of other sets, and slots whose gem id is not in the bag.
            if (page.page_index != set || gem == player.gem_bag.end()) continue;
            GemData& shown = equipment.gem_data.emplace_back();
            shown.tid = gem->tid;
            shown.slot = slot.slot;
            shown.gemstone_attrib_id = gem->gemstone_attrib_id;
        }
    return equipment;
}

void Observe(Player& player, const C2sFetchObserveInfoReq& request, S2cFetchObserveInfoRsp& reply) {
    const std::optional<PlayerData> observed = player.server.accounts.Find(request.id);
    if (!observed) throw Refusal("ErrNotOpen");
    ServerData serverData = player.server.accounts.FindServerData(request.id);
    reply.info.Mutable() = MakeRankedPlayer(*observed, serverData.stageWins).card;
    for (int32_t set = 0; set < kSets; ++set) {
        proto::EquipData& equipment = reply.equip.emplace_back();
        for (const EquipInfo& piece : observed->equip)
            equipment.equip_data.push_back(DescribePiece(*observed, piece, set));
        // The list of skins may be shorter than the number of sets; the others keep the default
        // skin.
        if (static_cast<size_t>(set) < observed->page_skin.size())
            equipment.skin_id = observed->page_skin[static_cast<size_t>(set)];
        equipment.grade = serverData.power[set];
    }
}

}  // namespace

void SendProgress(Player& player) {
    C2sFetchRankListReq request;
    S2cFetchRankListRsp progress;
    request.rank_type = static_cast<int32_t>(LEVEL_PROGRESS);
    // Calls the handler directly, so the notice has the same content as the answer to a request.
    // It goes out whole, claimed stages included, as soon as one entry is unclaimed.
    ListRank(player, request, progress);
    if (std::ranges::count(progress.list, false, &PlayerBasicInfo::progress_award))
        player.SendAfterReply(progress);
}

std::span<const RequestHandler> RankHandlers() {
    static const RequestHandler handlers[] = {&ListRank, &RewardProgress, &Observe};
    return handlers;
}

}  // namespace standin
