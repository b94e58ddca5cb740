/*
 * Fills the BattleCreateParams of a local battle step by step. Begin() clears the whole record, so
 * it has to come before SetScreen() and AddTeam(). A team's index in astTeamStateParams is also
 * its chTeamType, and chBActive tells which entries are taken; entry 0 is taken from the start.
 * The pointer from AddTeam() leads into the record itself and is valid only as long as the record
 * is.
 */
#include "battle/core/LocalBattleRecord.h"

#include "battle/protocol/BattleCreation.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

namespace {

constexpr int kEvilTeams[] = {1, 3}, kJusticeTeams[] = {2, 4};
constexpr int kPlayersTeam = 2;

/// Leaves room for the terminating zero: a text that fills the field could not be recorded.
template <class Text>
void SetText(Text& field, std::string_view text) {
    field = text.substr(0, sizeof(field.bytes) - 1);
}

}  // namespace

void LocalBattleRecord::Begin(BattleCreateParams& record, int randSeed,
                              std::string_view gameVersion) {
    record = {};
    record.iRandSeed = randSeed;
    record.chFramePerSecond = 100;
    SetText(record.szGameVersion, gameVersion);
    record.astTeamStateParams[0].chBActive = 1;
}

void LocalBattleRecord::SetScreen(BattleCreateParams& record, int width) {
    record.stSceneParams.iScreenWidth = width;
    record.stSceneParams.iScreenHight = 133'400;
}

BattleTeamCreateParams* LocalBattleRecord::AddTeam(BattleCreateParams& record, LegionType side,
                                                   std::string_view playerName) {
    for (const int slot : side == LegionType::LEGION_JUSTICE ? kJusticeTeams : kEvilTeams) {
        BattleTeamCreateParams& team = record.astTeamStateParams[slot];
        // The second team of evil, for example, finds entry 1 active and gets entry 3; a third
        // finds both active and ends in the log.
        if (team.chBActive) continue;
        team.chBActive = 1;
        team.chLegionType = static_cast<int8_t>(side);
        team.chTeamType = static_cast<int8_t>(slot);
        team.chBIsPlayer = team.chBControlPlayer = slot == kPlayersTeam;
        SetText(team.szPlayName, playerName);
        return &team;
    }
    LogUtils::LogError("There is no more room for {0} in legion {1}", playerName, side);
    return nullptr;
}

void LocalBattleRecord::CopyIds(std::span<const int> ids, std::span<int> slots) {
    if (ids.size() > slots.size())
        LogUtils::LogError("Only {0} of {1} values fit into a battle. The first one left out: {2}",
                           slots.size(), ids.size(), ids[slots.size()]);
    // Slots beyond the last id keep their values.
    std::copy_n(ids.begin(), std::min(ids.size(), slots.size()), slots.begin());
}
