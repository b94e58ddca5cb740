/*
 * Adds to Battle what a stage needs: its states at the start, its own check for the end, and a
 * restart that is passed on to legions, skills and spawns.
 */
#include "battle/core/PVCMobaBattle.h"

#include "battle/actors/teams/BattleLegion.h"
#include "battle/core/BattlePhaseMachine.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/WaveResult.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

PVCMobaBattle::PVCMobaBattle(int iSceneID, const MobaPvpConfig* config) : Battle(iSceneID, config) {
    // Only logged: the constructor still completes.
    if (!m_ResMobaSceneDesc)
        LogUtils::LogError("ResMobaSceneDescExportisnull,iSceneID:{0}", iSceneID);
}

void PVCMobaBattle::OnInit(int iRandSeed) {
    Battle::OnInit(iRandSeed);
    m_BattleStateMachine->AddStates(false);
}

void PVCMobaBattle::UpdateBattleFinished() {
    // The waves are checked first, then the timeout, and only then may the battle finish.
    WaveResult::Check(*this, m_BCheckResult);
    CheckPVCBattleTimeout();
    EnterFinishing();
    Finish(false);
}

void PVCMobaBattle::RestartBattle() {
    for (BattleLegion* legion : m_LegionList) legion->RestartBattle();
    m_SkillMgr->RestartBattle();
    m_BattleSpawnMgr->RestartBattle();
}
