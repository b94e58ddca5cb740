#include "battle/core/PVCMobaBattle.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattlePhaseMachine.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/DisplayTypes.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

PVCMobaBattle::PVCMobaBattle(int iSceneID, const MobaPvpConfig* config) : Battle(iSceneID, config) {
    if (!m_ResMobaSceneDesc)
        LogUtils::LogError("ResMobaSceneDescExportisnull,iSceneID:{0}", iSceneID);
}

void PVCMobaBattle::OnInit(int iRandSeed) {
    Battle::OnInit(iRandSeed);
    m_BattleStateMachine->AddStates(false);
}

void PVCMobaBattle::UpdateBattleFinished() {
    CheckBattleResult();
    CheckPVCBattleTimeout();
    EnterFinishing();
    Finish(false);
}

bool PVCMobaBattle::IsLastWaveDead() const {
    const BattleSpawnMgr& waves = *m_BattleSpawnMgr;
    if (waves.GetCurWave() + 1 != waves.GetTotalWave()) return false;
    if (waves.GetCurWaveDeadCnt() != waves.GetCurWaveTotalCnt()) return false;
    const BattleTeam* enemies = GetTeam(BattleTeamType::RED);
    if (!enemies) return true;
    // A team's summoner lives for ever.
    for (const BattleActor* actor : enemies->GetActorList())
        if (actor->IsALive() && !actor->IsTeamSummoner()) return false;
    return true;
}

void PVCMobaBattle::CheckBattleResult() {
    if (m_BattlePhase != BATTLEPHASE::BATTLE_RUNNING || !m_BCheckResult) return;
    m_BCheckResult = false;
    const BattleTeam* team = GetTeam(BattleTeamType::BLUE);
    const BattleActor* base = team ? team->GetLegionAliveBase() : nullptr;
    const bool isLost = !base || !base->IsALive();
    if (!isLost && !IsLastWaveDead()) return;

    const BattleTeam* watched = GetTeam(BattleCore::GetControlBattleTeamType());
    const BattleActor* hero = watched ? watched->GetHero() : nullptr;
    BattleDisplayUtils::GetActorDispayEvent().OnPlayTalkAudio(
        hero ? hero->GetBattleActorExport() : nullptr, -1,
        isLost ? HeroTalkAudioType::FAILED : HeroTalkAudioType::VITORY);
    OnBattleResult(isLost ? BattleRusult::EVIL_WIN : BattleRusult::JUSTICE_WIN, false);
}

void PVCMobaBattle::RestartBattle() {
    for (BattleLegion* legion : m_LegionList) legion->RestartBattle();
    m_SkillMgr->RestartBattle();
    m_BattleSpawnMgr->RestartBattle();
}
