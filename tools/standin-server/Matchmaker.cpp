/*
 * Brings idle players together in one shared battle and tells them where to connect. Step() drives
 * it all: it advances the battle, reports its end once, calls back fighters who have dropped out,
 * and then either adds the idle players as viewers or begins a new battle with them. Each call to
 * a battle sets the player's isFighting, which keeps Step() from calling him again until it is
 * cleared.
 */
#include "standin-server/Matchmaker.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "battle/core/LocalBattleRecord.h"
#include "engine_core/Clock.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Room.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Stages.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

using BattleProtocol::BattleCreateParams;
using MobaResDBMeta::LegionType;

namespace standin {
namespace {

// Used in both the battle's record and the call to the players, which must name the same scene.
constexpr int kScene = 5101;

/// The last stage that all of them have reached and can win together, without gold and a shop. That
/// depends on the first player: the others have neither a wall nor equipment.
int32_t HighestCommonStage(const std::vector<Player*>& fighters) {
    constexpr int kWallForStage2 = 5, kWallForStage3 = 10;
    const int wall = fighters.front()->data.wall_level;
    // A wall of level 4 allows stage 1, levels 5 to 9 allow stage 2, and from 10 on it is stage 3.
    // If the wall allows 3 but one fighter has only unlocked 2, they play stage 2.
    int32_t level = wall >= kWallForStage3 ? 3 : wall >= kWallForStage2 ? 2 : 1;
    for (Player* player : fighters)
        level = std::min(level, StagesOf(*player, kMain).unlock_max_level_id);
    // Guards against a fighter whose unlocked level is still 0.
    return std::max(level, 1);
}

// Expects at least one fighter, the one with the highest wall in front: skills, equipment and the
// wall itself are all taken from him. Begin() sorts them that way.
BattleCreateParams MakeRecord(const std::vector<Player*>& fighters, int room) {
    constexpr int kScreenWidth = 57'000;  // of the tallest phones, which show the least
    constexpr int kKeepersCoat = 9001, kGreyStone = 9011;
    BattleCreateParams record;
    LocalBattleRecord::Begin(record, room, "standin-server");
    LocalBattleRecord::SetScreen(record, kScreenWidth);
    // Clients name recordings by this id. The room would repeat after a restart, and new recordings
    // would replace older ones.
    record.ullBattleID = static_cast<uint64_t>(engine::Clock::UnixTime());
    record.chBattleVsMode = static_cast<int8_t>(BattleProtocol::BattleVSMode::BT_MATCH_2V2);

    Player& first = *fighters.front();
    const int32_t level = HighestCommonStage(fighters);
    const auto* stage = first.server.tables.GetGameData<ResLevelBaseDescExport>(level);
    BattleProtocol::BattleSceneParams& scene = record.stSceneParams;
    scene.iSceneID = kScene;
    scene.iLevelID = level;
    scene.iLevelType = kMain;
    // Group 0 stands for a battle without waves, as in Begin(); an unknown stage ends up with it,
    // too.
    scene.iFreshMonsterCfgGroupID = stage ? stage->iFreshMonsterCfgID() : 0;
    const std::vector<int32_t> skills = SkillsOf(first);
    scene.iInitSkillID = skills.empty() ? 0 : skills.front();
    LocalBattleRecord::CopyIds(skills, scene.ChoseSkillIDs);
    proto::server::S2cZelvoStartGameRsp equipment;
    FillEquipment(first, equipment);
    LocalBattleRecord::CopyIds(equipment.equips_id, scene.InitEquipIDs);
    LocalBattleRecord::CopyIds(equipment.gem_attr_list, scene.InitGemAttrs);
    LocalBattleRecord::CopyIds(equipment.cur_halidom_effectIDs, scene.InitHalidomIDs);

    LocalBattleRecord::AddTeam(record, LegionType::LEGION_EVIL, "Ebb");
    for (const Player* player : fighters) {
        auto* team =
            LocalBattleRecord::AddTeam(record, LegionType::LEGION_JUSTICE, player->data.name);
        // Fighters after this point get no team, and are then missing from the list of keepers
        // that CallToBattle() builds from the teams.
        if (!team) break;
        // CallToBattle() lists only teams with this mark as keepers, which leaves out the ebb.
        team->chBIsPlayer = 1;
        team->iPlayerID = player->data.uuid;
        team->iPlayerLevel = player->data.level;
        team->stHeroParams.stMainHero.iResID = Ids::Units::Keeper;
        team->stHeroParams.stMainHero.iSkinID = kKeepersCoat;
        // All walls would stand in the same place, so only the first player has one.
        if (player != fighters.front()) continue;
        team->stWallParams.iResID = Ids::Units::SeaWall;
        team->stWallParams.iSkinID = kGreyStone;
        team->stWallParams.iLv = player->data.wall_level;
    }
    return record;
}

}  // namespace

/// Tells a player where the battle is and who takes part.
template <class Notify>
void Matchmaker::CallToBattle(Player& player) const {
    // Needs a battle in m_Battle. The message type differs between a fresh start and a running
    // battle, but the fields are the same. Viewers have to be added beforehand to appear in the
    // list of the audience.
    Notify notify;
    notify.RoomID = m_Room;
    notify.BattleServerIP = "127.0.0.1";
    notify.BattleServerPort = m_Battle->Port();
    notify.Token = m_Battle->TokenOf(player.data.uuid);
    notify.MapID = kScene;
    notify.BattleID = m_Battle->id;
    notify.vs_mode = m_Battle->Creation().chBattleVsMode;
    notify.Audiences = m_Battle->Viewers();
    notify.EvilLegion.Mutable();
    auto& keepers = notify.JusticeLegion.Mutable().PlayerList;
    for (const auto& team : m_Battle->Creation().astTeamStateParams) {
        if (!team.chBIsPlayer) continue;
        auto& keeper = keepers.emplace_back();
        keeper.RoleID = team.iPlayerID;
        keeper.LegionType = team.chLegionType;
        keeper.TeamType = team.chTeamType;
        keeper.NickName = team.szPlayName.ToString();
    }
    player.Send(notify);
    player.isFighting = true;
}

// The order matters: the battle moves first, so an end is reported in the same step, and End() may
// free players who are then considered for the next battle at once.
std::vector<Player*> Matchmaker::Step(std::span<const std::unique_ptr<Player>> all) {
    constexpr double kMinIdleTime = 1;  // seconds; new players enter their first stage at once
    std::vector<Player*> notified, idle;
    if (m_Battle) m_Battle->Step();
    // The exchange is only reached once the battle has ended, so the flag is not set too early,
    // and it lets End() run a single time for each battle.
    if (m_Battle && m_Battle->HasEnded() && !std::exchange(m_IsEndReported, true))
        End(all, notified);
    for (const auto& player : all) {
        if (!player->IsLoggedIn() || player->isFighting) continue;
        // He belongs to the running battle but is not marked as fighting, so he is called again,
        // without the minimum idle time.
        if (IsFighting(player->data.uuid)) {
            CallToRunningBattle(*player);
            notified.push_back(player.get());
        } else if (engine::Clock::RealTime() - player->idleSince >= kMinIdleTime) {
            idle.push_back(player.get());
        }
    }
    // While a battle runs, nobody waits for the next one: all idle players watch.
    if (m_Battle && !m_Battle->HasEnded()) {
        for (Player* viewer : idle) {
            m_Battle->AddViewer(viewer->data.uuid);
            CallToRunningBattle(*viewer);
        }
    } else if (players >= 1 && std::ssize(idle) >= players && !(m_Battle && m_Battle->IsNeeded())) {
        Begin(idle);
    } else {
        return notified;
    }
    notified.insert(notified.end(), idle.begin(), idle.end());
    return notified;
}

void Matchmaker::CallToRunningBattle(Player& player) const {
    m_Battle->ExpectCatchUp(player.data.uuid);
    CallToBattle<proto::S2cPvpBattleRestart>(player);
}

void Matchmaker::Begin(const std::vector<Player*>& idle) {
    // Relies on Step() having checked that there are at least this many idle players.
    const auto viewers = idle.begin() + players;
    std::vector<Player*> fighters(idle.begin(), viewers);
    // All defend the first one's wall.
    std::ranges::stable_sort(fighters, std::greater(),
                             [](const Player* player) { return player->data.wall_level; });
    BattleCreateParams record = MakeRecord(fighters, ++m_Room);
    // Must follow MakeRecord(), which fills in the stage's own group.
    if (hasNoWaves) record.stSceneParams.iFreshMonsterCfgGroupID = 0;
    m_Battle = std::make_unique<BattleServer>(record);
    m_Battle->endsAt = endsAt;
    for (BadConnection* connection : {&m_Battle->toClients, &m_Battle->fromClients}) {
        connection->lossPercent = lossPercent;
        connection->maxDelay = maxDelay;
    }
    m_IsEndReported = false;
    // Viewers are added before anyone is called, so that every call carries the complete audience.
    for (auto viewer = viewers; viewer != idle.end(); ++viewer)
        m_Battle->AddViewer((*viewer)->data.uuid);
    for (Player* player : idle) CallToBattle<proto::S2cStartLoadMapNotify>(*player);
}

// Those who did join keep isFighting, so Step() passes them over. Someone who never joined is only
// busy if he is in a stage of his own. Players who are logged out get no result.
void Matchmaker::End(std::span<const std::unique_ptr<Player>> all, std::vector<Player*>& notified) {
    proto::S2cBattleResultNotify notify;
    notify.RoomID = m_Room;
    notify.result = static_cast<int32_t>(m_Battle->Result());
    for (const auto& player : all) {
        if (!player->IsLoggedIn() || !m_Battle->HasPlayer(player->data.uuid)) continue;
        // Players who never joined can be called to the next battle.
        if (!m_Battle->HasJoined(player->data.uuid))
            player->isFighting = player->serverData.isInStage;
        player->Send(notify);
        notified.push_back(player.get());
    }
}

}  // namespace standin
