/*
 * Brings a player's data up to the state that the game tables describe for a start.
 * AddStartingItems runs the steps in order, and these look up an entry, add it if it is missing,
 * and mostly fill in only what is still empty or zero. It can therefore run again on the same
 * player without taking away progress. A level of 0 marks a new player, whose creation time must
 * be set before the events are opened. MaxOil and HasPrivilege only read the player and the
 * tables.
 */
#include "standin-server/StartingItems.h"

#include <algorithm>

#include "standin-server/ElapsedTime.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/Gems.h"
#include "standin-server/Player.h"
#include "standin-server/Tables.h"
#include "standin-server/TaskEvents.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/Recharge.h"
#include "tables/lobby/Abyss.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/GlobalParameters.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/PlayerLooks.h"
#include "tables/lobby/Tasks.h"

using namespace MobaResDBMeta;

namespace standin {
namespace {

// The limit is computed again on each call, so a changed table value or a new card also reaches
// existing players.
void AddMoney(proto::PlayerData& player, const Tables& tables) {
    player.max_strenth = MaxOil(player, tables);
    const auto amountOf = [&player](MoneyType type) -> int32_t& {
        return FindOrAdd(player.wallet, &proto::MoneyData::money_type, static_cast<int32_t>(type))
            .num;
    };
    // An empty wallet means that the player never got the first amounts. This must come before the
    // loop below, which fills the wallet with zeros and would make the check fail.
    if (player.wallet.empty()) {
        // For the first upgrades: skills and gear cost gold, and a box its key.
        amountOf(MoneyType::MONEYTYPE_GOLD) = 200;
        amountOf(MoneyType::MONEYTYPE_RAREKEY) = 1;
        amountOf(MoneyType::MONEYTYPE_DIAMOND) = 50;
        // Oil starts full, which is why the limit is computed first.
        amountOf(MoneyType::MONEYTYPE_PASSCARD_VIGOR) = player.max_strenth;
    }
    // Adds all other kinds of money with an amount of 0.
    for (const auto* item : tables.GetGameDataList<ResSystemItemDescExport>())
        if (item->iItemRelationID()) amountOf(static_cast<MoneyType>(item->iItemRelationID()));
}

/// Adds missing default pictures, and selects the first one when none is selected.
template <class Row>
void AddPictures(std::vector<int32_t>& owned, int32_t& shown, const Tables& tables) {
    // The count keeps a picture from being added twice when this runs again.
    for (const auto* picture : tables.GetGameDataList<Row>())
        if (picture->chIsHave() && std::ranges::count(owned, picture->iResID()) == 0)
            owned.push_back(picture->iResID());
    // The first owned picture is not necessarily a default one, as the player may have had others
    // before.
    if (!shown && !owned.empty()) shown = owned.front();
}

// resize() only fills the places that it adds, so chosen skins stay: {5} becomes {5, d, d} for a
// default skin d. When several default rows have the same kind, the first one wins, as the list
// then already has its full size.
void AddSkins(proto::PlayerData& player, const Tables& tables) {
    for (const auto* skin : tables.GetGameDataList<ResSystemHeroSkinDescExport>()) {
        if (!skin->chIsDefault()) continue;
        const bool isWall = skin->iSkinType() == SkinType::SKIN_WALL;
        (isWall ? player.page_wall_skin : player.page_skin).resize(kSets, skin->iResID());
    }
}

// Gives one piece of level 1 for each type that is still empty. A piece that the player already
// has stays, whatever its level, and the first matching row wins.
void AddEquipment(proto::PlayerData& player, const Tables& tables) {
    for (const auto* piece : tables.GetGameDataList<ResEquipDescExport>()) {
        if (piece->chEquipLevel() != 1) continue;
        int32_t& owned =
            FindOrAdd(player.equip, &proto::EquipInfo::equip_type, int32_t{piece->chEquipType()})
                .equip_id;
        if (!owned) owned = piece->iEquipID();
    }
}

/// For the tutorial on setting gems.
void AddFirstGem(proto::PlayerData& player) {
    constexpr int32_t kHookBead = 8651, kMoreAttack = 7001;
    proto::ItemData& gem = player.gem_bag.emplace_back();
    gem.tid = kHookBead;
    gem.num = gem.obj_id = 1;
    gem.sub_type = static_cast<int32_t>(SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM);
    gem.gemstone_attrib_id = kMoreAttack;
}

/// Older players have gems whose effect does not depend on the quality yet.
void UpdateGemEffects(proto::PlayerData& player, const Tables& tables) {
    // The new effect replaces the value that it was computed from, and this runs again on later
    // calls. EffectOf must therefore also accept an effect that it returned before.
    for (proto::ItemData& gem : player.gem_bag)
        gem.gemstone_attrib_id = EffectOf(gem.gemstone_attrib_id, QualityOf(tables, gem.tid));
}

int32_t TopFloor(const Tables& tables) {
    int32_t top = 0;
    for (const auto* floor : tables.GetGameDataList<ResAbyssDescExport>())
        top = std::max(top, floor->iFloorID());
    return top;
}

void OpenStages(proto::PlayerData& player, const Tables& tables) {
    constexpr int32_t kMain = 1, kAbyss = 2;
    auto& stages = FindOrAdd(player.game_level, &proto::all_level_info::stage_type, kMain);
    // A new player has 0 here, so stage 1 is opened. With 12, stage 13 is opened once stage 12 has
    // stars and the table has a row for 13; otherwise 12 stays the last one. Each call opens one
    // stage at most.
    int32_t& last = stages.unlock_max_level_id;
    const auto find = [&stages](int32_t id) -> proto::level_info& {
        return FindOrAdd(stages.level_info, &proto::level_info::cur_level_id, id);
    };
    // An update may have added a stage after the player had won all others.
    if (!last || (find(last).starts_num && tables.GetGameData<ResLevelDataDescExport>(last + 1)))
        find(++last).reward_request_index_flag.resize(3);

    // With a top floor of 50, a stored 53 becomes 50. The limit is skipped for a top of 0, as it
    // would set the floor to 0, and the next check would then put the player back on floor 1.
    auto& floors = FindOrAdd(player.game_level, &proto::all_level_info::stage_type, kAbyss);
    // Older servers opened floors above the top one, which is 0 if the table is missing.
    if (const int32_t top = TopFloor(tables))
        floors.unlock_max_level_id = std::min(floors.unlock_max_level_id, top);
    if (!floors.unlock_max_level_id) floors.unlock_max_level_id = 1;
    // Only set once, so that later calls do not restart the time that has already passed.
    if (!player.abyss_hangup_time) player.abyss_hangup_time = Now();
}

// Tasks that the player already has keep their counts, as only missing ones are added.
void OpenTasks(proto::PlayerData& player, const Tables& tables) {
    for (const auto* task : tables.GetGameDataList<ResSystemTaskDescExport>())
        FindOrAdd(player.quest.Mutable().accepted, &proto::Quest::tid, task->iResID());
    for (const auto* quest : tables.GetGameDataList<ResActivityQuestDescExport>()) {
        // BeginQuests removes events that are over; without this check they would come back here.
        if (IsOver(player, tables, quest->iActivityID())) continue;
        auto& activity =
            FindOrAdd(player.activitys, &proto::Activity::activity_id, quest->iActivityID());
        // The counter is taken from the table each time, so quests that the player already has
        // follow a change of the table.
        FindOrAdd(activity.quests, &proto::ActivityQuest::quest_id, quest->iID()).counter_id =
            quest->iCounterID();
    }
}

/// Adds premium rewards as well, but locked.
void OpenRewards(proto::PlayerData& player, const Tables& tables) {
    constexpr int32_t kColumns = 3, kGrades = 3, kPlans = 2;
    for (const auto* level : tables.GetGameDataList<ResPassCardLvRewardExport>()) {
        auto& pass = FindOrAdd(player.pass_card, &proto::PassCard::type, level->iPassCardType());
        // The table can have many rows for one pass. The first row sets the level, and later rows
        // and later calls stop here, which keeps the progress and the columns that were bought.
        if (pass.level) continue;
        pass.level = 1;
        // The start of the day lets BeginPasses count whole days until the pass expires.
        pass.time = StartOfDay(Today());
        for (int32_t column = 0; column < kColumns; ++column)
            FindOrAdd(pass.level_data, &proto::PassCardLevelData::card_level, column).active =
                column == 0;
    }
    // Grades and plans are numbered from 1, unlike the columns of a pass, where 0 is the free one.
    for (int32_t grade = 1; grade <= kGrades; ++grade)
        FindOrAdd(player.accumulate_login_day_gift, &proto::AccumulateLoginDayGiftData::grade,
                  grade);
    for (int32_t plan = 1; plan <= kPlans; ++plan)
        FindOrAdd(player.seven_day_plan, &proto::SevenDayPlanData::plan_level, plan);
}

}  // namespace

// A table value of 30 gives 30, or 50 with the privilege. Several cards that grant it still add
// the bonus once. Without the table row the base is 0.
int32_t MaxOil(const proto::PlayerData& player, const Tables& tables) {
    constexpr int32_t kCardBonus = 20;
    const auto* base = tables.GetGameData<ResGlobalSystemParametersDescExport>(
        static_cast<int>(GlobalParameterType::GLOBALPARAMETERE_MAX_VIGOR_VALUE));
    const int32_t maxOil = base ? base->GetParameterValue(0) : 0;
    return HasPrivilege(player, tables, MonthCardAuthorityType::AURHORITY_ADDVIGORLIMIT)
               ? maxOil + kCardBonus
               : maxOil;
}

// Relies on card_infos holding only valid cards, as no end date is compared here. A card without a
// table row grants nothing.
bool HasPrivilege(const proto::PlayerData& player, const Tables& tables,
                  MonthCardAuthorityType privilege) {
    return std::ranges::any_of(player.month_card->card_infos, [&](const auto& card) {
        const auto* row = tables.GetGameData<ResMonthCardDescExport>(card.id);
        return row && std::ranges::any_of(row->m_Authoritys, [privilege](const auto& granted) {
                   return granted.iType() == privilege;
               });
    });
}

void AddStartingItems(proto::PlayerData& player, const Tables& tables) {
    // The creation time has to be set before OpenTasks: IsOver counts days from it, and with 0 the
    // events that are limited by the age of the player would look finished.
    if (!player.level) {
        player.level = player.wall_level = 1;
        player.create_time = player.server_open_time = StartOfDay(Today());
        player.draw_real_auth_reward_state = 1;  // there is no identity check here
        AddFirstGem(player);
    }
    // Comes after AddFirstGem, so the first gem gets its effect for its quality in the same call.
    UpdateGemEffects(player, tables);
    AddMoney(player, tables);
    proto::Icons& icons = player.icons.Mutable();
    AddPictures<ResSystemPlayerIconDescExport>(icons.all_icons, icons.cur_icon, tables);
    proto::IconEdge& frames = player.icon_edge.Mutable();
    AddPictures<ResSystemHeadFrameDescExport>(frames.all_edge, frames.cur_edge, tables);
    AddSkins(player, tables);
    AddEquipment(player, tables);
    OpenStages(player, tables);
    OpenTasks(player, tables);
    OpenRewards(player, tables);
}

}  // namespace standin
