/*
 * Runs a player's stages, both the main ones and the floors of the abyss: starting, ending,
 * sweeping, opening star boxes and collecting what the abyss has earned. StartGame notes a stage
 * as started and takes its price; EndGame removes that note, which is what entitles a report to
 * progress and rewards. The outcome is kept in serverData.last, from which repeated reports are
 * answered and DoubleAward pays a second time. Progress is stored per kind of stage and reached
 * through StagesOf, while the counters of the day are reset by BeginDayOfStages.
 */
#include "standin-server/handlers/Stages.h"

#include <algorithm>
#include <limits>
#include <map>

#include "engine_core/Clock.h"
#include "net_messages/Equipment.h"
#include "net_messages/Items.h"
#include "net_messages/Stage.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/StartingItems.h"
#include "standin-server/TaskEvents.h"
#include "standin-server/handlers/Ranks.h"
#include "tables/Ids.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Relics.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/lobby/Abyss.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;
using Parameter = MobaResDBMeta::GlobalParameterType;
using StageRow = ResLevelDataDescExport;

// Adds an empty entry for a kind that the player has none of yet, so callers need no null check,
// but the call can change the player's data.
all_level_info& StagesOf(Player& player, int32_t type) {
    return FindOrAdd(player.data.game_level, &all_level_info::stage_type, type);
}

// A stage counts as won from one star on; entries also exist for stages that were merely unlocked.
// The lists are searched directly because StagesOf needs a player that it may change.
int32_t HighestWonStage(const proto::PlayerData& player) {
    int32_t highest = 0;
    for (const all_level_info& stages : player.game_level)
        for (const level_info& stage : stages.level_info)
            if (stages.stage_type == kMain && stage.starts_num > 0)
                highest = std::max(highest, stage.cur_level_id);
    return highest;
}

namespace {

int32_t& SweepsOf(Player& player, int32_t type) {
    return FindOrAdd(player.data.quick_pass_times, &QuickPassTime::stage_type, type).times;
}

/// Sends how often stages were swept today.
void SendSweeps(Player& player) {
    S2cSyncQuickPassTimes notice;
    notice.quick_pass_times = player.data.quick_pass_times;
    notice.ad_quick_pass_times = player.data.ad_quick_pass_times;
    player.Send(notice);
}

void SendDoubleCount(Player& player) {
    S2cSyncDoubleAwardTimes notice;
    notice.double_award_times = StagesOf(player, kMain).double_award_times;
    player.Send(notice);
}

}  // namespace

// Counters are set before each notice is sent, since the notices are filled from the player's
// data.
void BeginDayOfStages(Player& player) {
    // The client keeps the old count of a type that is missing from the list, so send both.
    for (const int32_t type : {kMain, kAbyss}) SweepsOf(player, type) = 0;
    player.data.ad_quick_pass_times = 0;
    SendSweeps(player);
    StagesOf(player, kMain).double_award_times = 0;
    SendDoubleCount(player);
}

/// In the order in which the client shows them. Battles begin with the first.
std::vector<int32_t> SkillsOf(const Player& player) {
    using MobaResDBMeta::SystemSkillType;
    // Sorts by the position in the tables. A multimap keeps skills that share a position, in the
    // order of their rows.
    std::multimap<int32_t, int32_t> skills;
    for (const auto* row : player.server.tables.GetGameDataList<ResSkillUpgradeDescExport>()) {
        const auto& levels = player.data.skills_up_info;
        const auto level =
            std::ranges::find(levels, row->iSkillGroupID(), &SkillUpInfo::skill_group_id);
        // A skill group without a record is at level 1. For a group at level 3, the rows of levels
        // 1, 2 and 4 are skipped, so a skill is listed only with its current level.
        const int32_t currentLevel = level == levels.end() ? 1 : level->level;
        if (row->iSkillType() == SystemSkillType::PLAYER_SKILL &&
            row->iSkillLevel() == currentLevel && row->iUnLockConditionParam() <= player.data.level)
            skills.emplace(row->iSortID(), row->iSkillID());
    }
    std::vector<int32_t> ids;
    for (const auto& [sortID, id] : skills) ids.push_back(id);
    return ids;
}

void FillEquipment(const Player& player, S2cZelvoStartGameRsp& reply) {
    const int32_t set = player.data.cur_equip_index;
    for (const EquipInfo& piece : player.data.equip) reply.equips_id.push_back(piece.equip_id);
    // A gem can belong to several sets. It is added once if one of its entries names the active
    // set, however many do.
    for (const ItemData& gem : player.data.gem_bag)
        if (std::ranges::count(gem.page_info, set, &GemPageInfo::page_index))
            reply.gem_attr_list.push_back(gem.gemstone_attrib_id);
    for (const Halidom_info& equipped : player.data.cur_halidom_id) {
        const auto* relic =
            player.server.tables.GetGameData<ResHalidomUpgradeDescExport>(equipped.halidom_id);
        // Relics of other sets are skipped, and so are those whose id is not in the tables.
        if (!relic || equipped.page_index != set) continue;
        // The list of effects ends at the first null; an effect id of 0 is an unused place, after
        // which others may follow.
        for (int i = 0; const auto* effect = relic->GetEffectIDs(i); ++i)
            if (effect->iEffectId()) reply.cur_halidom_effectIDs.push_back(effect->iEffectId());
    }
}

namespace {

level_info& Stage(Player& player, int32_t id) {
    level_info& stage =
        FindOrAdd(StagesOf(player, kMain).level_info, &level_info::cur_level_id, id);
    // One flag per star box. OpenBoxes indexes the flags by box number without a check of its own,
    // so the record must get its full size here.
    stage.reward_request_index_flag.resize(3);
    return stage;
}

const StageRow& RowOf(const Player& player, int32_t id) {
    const StageRow* row = player.server.tables.GetGameData<StageRow>(id);
    if (!row) throw Refusal("ErrNotOpen");
    return *row;
}

/// Adds all awards of a row, without unused places.
template <class Row, class Award>
void Add(const Row& row, const Award* (Row::*awardAt)(int) const, ItemStacks& items) {
    for (int i = 0; const Award* award = (row.*awardAt)(i); ++i)
        if (award->iAwardID() > 0 && award->iAwardNum() > 0)
            items.push_back({award->iAwardID(), award->iAwardNum()});
}

/// Returns the rewards of a win.
ItemStacks RewardsFor(const Player& player, int32_t type, int32_t level) {
    ItemStacks rewards;
    if (type == kMain) {
        Add(RowOf(player, level), &StageRow::GetSurelyLevelRewards, rewards);
        Add(RowOf(player, level), &StageRow::GetWaveRewardItems, rewards);
    } else if (const auto* floor = player.server.tables.GetGameData<ResAbyssDescExport>(level)) {
        Add(*floor, &ResAbyssDescExport::GetReward, rewards);
    }
    return rewards;
}

/// Takes oil for a stage, or one of the day's tries for a floor of the abyss.
void Pay(Player& player, int32_t type, int32_t level, int32_t times = 1) {
    if (type == kMain)
        return player.Spend(Ids::Items::Oil, RowOf(player, level).iVigourConsume() * times);
    int32_t& used = SweepsOf(player, kAbyss);
    // The limit itself may be reached: with 2 tries used and a limit of 3, one more passes and the
    // next is refused. The counter is shared by battles and sweeps of the abyss.
    if (used + times > ParameterOf(player, Parameter::GLOBALPARAMETERE_ABYSSMOPUPCNT))
        throw Refusal("ErrNoTriesLeft");
    used += times;
    SendSweeps(player);
}

// Levels count from 1, and the highest unlocked one is included.
void CheckOpen(Player& player, int32_t type, int32_t level) {
    if (level < 1 || level > StagesOf(player, type).unlock_max_level_id)
        throw Refusal("ErrNotOpen");
}

// --- playing a stage ---

void StartGame(Player& player, const C2sZelvoStartGameReq& request, S2cZelvoStartGameRsp& reply) {
    CheckOpen(player, request.stage_type, request.level_id);
    // The emplace fails for a stage that was started before and has not been reported since, which
    // is how an interrupted start is recognised.
    const bool isNew =
        player.serverData.startedStages.emplace(request.stage_type, request.level_id).second;
    // After a reconnect, a stage that was begun but not ended is not paid for again: clients report
    // the end of a stage before they begin another, so the player never got into it.
    const bool isRetry = std::exchange(player.isReconnected, false) && !isNew;
    if (!isRetry) Pay(player, request.stage_type, request.level_id);

    reply.cur_level_id = request.level_id;
    reply.stage_type = request.stage_type;
    reply.wall = Ids::Units::SeaWall;
    playerInfo& info = reply.player_info.Mutable();
    info.player_id = player.data.uuid;
    info.nick_name = player.data.name;
    info.icon = player.data.icons->cur_icon;
    info.hero_id = Ids::Units::Keeper;
    info.choose_skill_list = SkillsOf(player);
    // The first element of an empty list must not be read, so a player without skills gets 0.
    info.default_skill_id = info.choose_skill_list.empty() ? 0 : info.choose_skill_list.front();
    FillEquipment(player, reply);
    player.isFighting = player.serverData.isInStage = true;
}

// Gives one star for the win, one for at least half of the wall's health and one for full health.
// With a maximum of 100, 49 left gives 1 star, 50 gives 2 and 100 gives 3. The 64-bit type keeps
// the doubling from overflowing.
int32_t StarsFor(const playerGameData& wall) {
    const int64_t health = wall.cur_hp;
    return 1 + (health * 2 >= wall.max_hp) + (health >= wall.max_hp);
}

void RecordWin(Player& player, const C2sZelvoGameOverReq& report) {
    // An existing entry is left as it is, so the time of the first win stays; only the duration is
    // improved below.
    const auto [win, isFirst] = player.serverData.stageWins.try_emplace(
        report.cur_level_id, ServerData::StageWin{Now(), report.stage_time});
    if (!isFirst) win->second.seconds = std::min(win->second.seconds, report.stage_time);
}

// Stores the stars of a main stage and unlocks the next level if the one just won was the last
// that was open. With 5 unlocked, winning 5 opens 6, while winning 4 again opens nothing.
void Advance(Player& player, const C2sZelvoGameOverReq& report) {
    all_level_info& stages = StagesOf(player, report.stage_type);
    const int32_t next = report.cur_level_id + 1;
    const bool isNextLocked = next > stages.unlock_max_level_id;
    if (report.stage_type == kMain) {
        level_info& stage = Stage(player, report.cur_level_id);
        // A worse repeat does not take away stars, and so does not close boxes that were earned.
        stage.starts_num = std::max(stage.starts_num, StarsFor(*report.player_data));
        RecordWin(player, report);
        // Stops when the next stage was open already, or when the tables end here.
        if (!isNextLocked || !player.server.tables.GetGameData<StageRow>(next)) return;
        Stage(player, next).locked = false;
        StagesOf(player, kMain).unlock_max_level_id = next;
    } else if (isNextLocked && player.server.tables.GetGameData<ResAbyssDescExport>(next)) {
        stages.unlock_max_level_id = next;
        // A next floor of 2 means that floor 1 has just been cleared for the first time, the
        // moment at which earning starts.
        if (next != 2) return;
        // The abyss earns from the first cleared floor on. Only this reply contains the time.
        S2cGetAbyssHangupAwardRsp start;
        start.ok = true;
        start.abyss_hangup_time = player.data.abyss_hangup_time = Now();
        player.Send(start);
    }
}

/// A report may be repeated over another connection: the stage is rewarded once, and the reply is
/// the same. A battle for the same stage on another device gets no reward, and the reply says so.
void EndGame(Player& player, const C2sZelvoGameOverReq& report, S2cZelvoGameOverResp& reply) {
    // The battle is over for the player even if the report is refused below, so these states
    // change before CheckOpen.
    player.serverData.isInStage = false;
    // Players who have left a battle that they watched are not called back into it.
    player.isFighting = player.server.matchmaker.HasJoined(player.data.uuid);
    player.idleSince = engine::Clock::RealTime();
    CheckOpen(player, report.stage_type, report.cur_level_id);
    ServerData& serverData = player.serverData;
    // These six values identify a battle. They tell a repeated report from one about another
    // battle for the same stage.
    const ServerData::StageResult result{report.stage_type, report.cur_level_id,
                                         report.win,        report.stage_time,
                                         report.kill_count, report.player_data->cur_hp};
    // Only the first report after a start finds the entry to erase. Later ones skip the whole
    // block and are answered from serverData.last.
    if (serverData.startedStages.erase({report.stage_type, report.cur_level_id})) {
        if (report.stage_type == kMain) {  // lost ones too: the monsters were met
            int32_t& highest = player.data.handbook.Mutable().max_stage_id;
            highest = std::max(highest, report.cur_level_id);
        }
        constexpr int32_t kMaxMonsters = 100'000;  // more than a stage has
        // The number comes from the client and is capped before it counts towards tasks.
        Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_TOTLEKILLMONSTER,
              std::min(report.kill_count, kMaxMonsters));
        // Replaces the previous outcome before anything is granted. A lost battle thus leaves no
        // rewards, and a new one can be doubled again.
        serverData.last = {result, false, {}};
        if (report.win) {
            Advance(player, report);
            if (report.stage_type == kMain) {
                Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_MAINLEVELPASS, 1,
                      report.cur_level_id);
                SendProgress(player);
            }
            serverData.last.rewards = RewardsFor(player, report.stage_type, report.cur_level_id);
            // The result window shows them.
            player.GrantOrSendLetter(serverData.last.rewards, true);
        }
    }
    // True for a first report, which has just been stored, and for an exact repeat. A report that
    // differs, say in its kill count, gets no success and no items.
    const bool isLastResult = serverData.last.result == result;
    reply.check_success = isLastResult;
    reply.win = isLastResult && report.win;
    reply.stage_type = report.stage_type;
    reply.unlock_max_level_id = StagesOf(player, report.stage_type).unlock_max_level_id;
    level_info& stage = reply.cur_level.Mutable();
    // Read after Advance, so the reply has the new stars. For the abyss, only the id below is
    // filled in.
    if (report.stage_type == kMain) stage = Stage(player, report.cur_level_id);
    stage.cur_level_id = report.cur_level_id;
    if (!isLastResult) return;
    for (const ItemStack& reward : serverData.last.rewards) {
        ItemData& item = reply.items.emplace_back();
        item.tid = reward.item;
        item.num = reward.count;
    }
}

void DoubleAward(Player& player, const C2sDoubleStageAwardReq&, S2cDoubleStageAwardResp&) {
    auto& last = player.serverData.last;
    int32_t& used = StagesOf(player, kMain).double_award_times;
    const int32_t maxTimes =
        ParameterOf(player, Parameter::GLOBALPARAMETERE_SETTLE_DOUBLEAWARD_CNT);
    // Needs a last battle that was won and not yet doubled. The limit per day is counted on the
    // main stages, even if the battle was in the abyss.
    if (!last.result.isWon || last.isDoubled || used >= maxTimes) throw Refusal("ErrNoTriesLeft");
    last.isDoubled = true;
    ++used;
    // Grants the stored rewards once more, which together with those from EndGame makes double.
    player.GrantOrSendLetter(last.rewards, true);
    SendDoubleCount(player);
}

// --- sweeping ---

/// The limit per day for main stages.
int32_t MaxSweeps(const Player& player, bool isForAd) {
    // The privilege lifts the limit for sweeps with an ad as well as for those without.
    const bool isUnlimited =
        HasPrivilege(player.data, player.server.tables,
                     MobaResDBMeta::MonthCardAuthorityType::AURHORITY_NOLIMITMOPUP);
    return isUnlimited ? std::numeric_limits<int32_t>::max()
                       : ParameterOf(player, Parameter::GLOBALPARAMETERE_MOPUPCNT, isForAd);
}

void Sweep(Player& player, const C2sStageQuickPassReq& request, S2cStageQuickPassResp&) {
    constexpr int32_t kMaxTimes = 10;  // at once, as the window offers
    const bool isMain = request.stage_type == kMain;
    // An ad pays for exactly one sweep, whatever number the request names.
    const int32_t times = request.is_ad ? 1 : request.times;
    if (times < 1 || times > kMaxTimes) throw Refusal("ErrNotOpen");
    // In the abyss, the highest unlocked floor is the one still to be beaten: with 5 unlocked,
    // floor 4 is swept. With only floor 1 unlocked the result is 0, which is refused below.
    const int32_t level =  // the highest one that was won
        isMain ? HighestWonStage(player.data) : StagesOf(player, kAbyss).unlock_max_level_id - 1;
    if (level < 1) throw Refusal("ErrNotOpen");
    if (isMain) {
        // Sweeps with an ad have a counter of their own and do not use up the others.
        int32_t& used = request.is_ad ? player.data.ad_quick_pass_times : SweepsOf(player, kMain);
        if (used + times > MaxSweeps(player, request.is_ad)) throw Refusal("ErrNoTriesLeft");
        used += times;
        SendSweeps(player);
    }
    // For the abyss this is also the check of the daily limit, which is why the block above is
    // only for main stages.
    Pay(player, request.stage_type, level, times);
    ItemStacks rewards = RewardsFor(player, request.stage_type, level);
    // Rewards are looked up once and multiplied: 7 pieces in 3 sweeps become 21.
    for (ItemStack& reward : rewards) reward.count *= times;
    player.Grant(rewards);
    if (isMain) Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_MAINLEVELPASS, times, level);
}

/// Opens all boxes that are earned and still closed.
void OpenBoxes(Player& player, const C2sZelvoRequestLevelRewardReq& request,
               S2cZelvoRequestLevelRewardResp& reply) {
    using Award = const PassLevelAwardDescExport* (StageRow::*)(int) const;
    // The order matters: box 0 needs one star, box 1 two and box 2 three, matching what StarsFor
    // gives.
    constexpr Award kBoxes[] = {&StageRow::GetSuccessPassLevelAward,
                                &StageRow::GetAward50HpPercentPassLevel,
                                &StageRow::GetAward100HpPercentPassLevel};
    // Comes before Stage, so that an unknown id is refused without adding a record for it.
    const StageRow& row = RowOf(player, request.reward_level_id);
    level_info& stage = Stage(player, request.reward_level_id);
    ItemStacks items;
    // With 2 stars and box 0 opened earlier, only box 1 is opened and reported. Box 2 stays closed
    // until a better win.
    for (int32_t box = 0; box < stage.starts_num; ++box) {
        if (stage.reward_request_index_flag[static_cast<size_t>(box)]) continue;
        stage.reward_request_index_flag[static_cast<size_t>(box)] = true;
        reply.reward_index.push_back(box);
        Add(row, kBoxes[box], items);
    }
    if (reply.reward_index.empty()) throw Refusal("ErrNotOpen");
    reply.reward_level_id = request.reward_level_id;
    player.Grant(items);
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_OPENLEVELBOX,
          static_cast<int32_t>(reply.reward_index.size()));
}

void CollectFromAbyss(Player& player, const C2sGetAbyssHangupAwardReq&,
                      S2cGetAbyssHangupAwardRsp& reply) {
    ApplyElapsedTime(player);  // an hour may just have ended
    ItemStacks items;
    for (const AwardData& award : player.data.abyss_hangup_award)
        items.push_back({award.award_id, award.award_num});
    if (items.empty()) throw Refusal("ErrNotOpen");
    player.Grant(items);
    player.data.abyss_hangup_award.clear();
    // The notice is empty, like the list that was just cleared.
    player.Send(S2cAbyssHangupAwardNotify());
    // Below the limit, the hour that has begun is not lost.
    const int32_t hours = UnclaimedAbyssHours(player);
    const bool isAtLimit =
        hours >= ParameterOf(player, Parameter::GLOBALPARAMETERE_ABYSS_ONHOOKTIME_LIMIT);
    int32_t& start = player.data.abyss_hangup_time;
    // Moves the start forward by the hours that were paid. After 2 hours and 20 minutes below the
    // limit, it moves by 2 hours and the 20 minutes still count; at the limit, counting begins
    // anew from now.
    reply.abyss_hangup_time = start = isAtLimit ? Now() : start + hours * kHour;
}

}  // namespace

std::span<const RequestHandler> StageHandlers() {
    static const RequestHandler handlers[] = {
        &StartGame,
        &EndGame,
        &DoubleAward,
        &Sweep,
        &OpenBoxes,
        RequestHandler(&CollectFromAbyss).WithTranslatedReason(),
        [](Player& player, const C2sSyncAttrAttackReq& request) {
            // A page outside the sets is ignored rather than refused, since it would index past
            // the stored values.
            if (request.page >= 0 && request.page < kSets)
                player.serverData.power[request.page] = request.value;
        },
    };
    return handlers;
}

}  // namespace standin
