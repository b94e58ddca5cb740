/*
 * Decides a battle against waves after a unit has died. The loss is looked at first, then the last
 * wave, and a decided battle plays its audio before the result is reported.
 */
#include "battle/core/WaveResult.h"

#include <utility>

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/DisplayTypes.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "tables/battle/BattleTypes.h"

static bool IsLastWaveDead(const Battle& battle) {
    const BattleSpawnMgr& waves = *battle.GetBattleSpawnMgr();
    // Wave numbers start at 0: of 5 waves the last one is 4, and 4 + 1 equals 5.
    if (waves.GetCurWave() + 1 != waves.GetTotalWave()) return false;
    if (waves.GetCurWaveDeadCnt() != waves.GetCurWaveTotalCnt()) return false;
    const BattleTeam* enemies = battle.GetTeam(BattleTeamType::RED);
    // Without an enemy team nobody is left to fight, so the counts above suffice.
    if (!enemies) return true;
    // A team's summoner never dies.
    for (const BattleActor* actor : enemies->GetActorList())
        if (actor->IsALive() && !actor->IsTeamSummoner()) return false;
    return true;
}

void WaveResult::Check(Battle& battle, bool& hasUnitDied) {
    if (battle.GetCurBattlePhase() != BATTLEPHASE::BATTLE_RUNNING) return;
    // Reads and clears the flag in one step. As the phase is tested first, a death outside the
    // running phase stays flagged.
    if (!std::exchange(hasUnitDied, false)) return;
    const BattleTeam* team = battle.GetTeam(BattleTeamType::BLUE);
    const bool isLost = !team || !team->GetBattleLegion()->IsTeamAnyBaseAlive();
    // A loss wins over a victory when both happen at once.
    if (!isLost && !IsLastWaveDead(battle)) return;

    battle.GetBattleSpawnMgr()->PlayTalkAudio(
        isLost ? HeroTalkAudioType::FAILED : HeroTalkAudioType::VITORY, -1);
    battle.OnBattleResult(isLost ? BattleRusult::EVIL_WIN : BattleRusult::JUSTICE_WIN, false);
}
