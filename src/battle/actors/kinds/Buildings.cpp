/*
 * Gives buildings their own handling of sight, death, construction and revival on top of the
 * common unit code. The OnDie methods call BattleActor::OnDie first, keep its answer, add their
 * own effects and return that answer at the end. Walls can also end the battle when they die.
 * Towers and barracks start their skills when construction finishes, before the display is told.
 */
#include "battle/actors/kinds/Buildings.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

using enum LegionType;

void BattleActorBuilding::Init(BattleTeam* team, const ResActorCommonData& commonData,
                               int iObjectID, int level, const LogicVector3& pos,
                               const LogicVector3& dir, BattleActor* callerActor) {
    BattleActor::Init(team, commonData, iObjectID, level, pos, dir, callerActor);
    // Neutral buildings also get LEGION_EVIL here, but it has no effect: they count as seen from
    // the start, so OnFixedUpdate does not look it up.
    m_EnemyLegionType = GetLegionType() == LEGION_EVIL ? LEGION_JUSTICE : LEGION_EVIL;
    if (GetLegionType() == LEGION_NEUTRAL) m_BuildingBeSpy = true;
}

void BattleActorBuilding::OnFixedUpdate(int elaspedTime) {
    BattleActor::OnFixedUpdate(elaspedTime);
    // Once set, the flag is not tested again, so a building stays known when the fog closes over
    // it.
    if (!m_BuildingBeSpy) m_BuildingBeSpy = GetFogVisibleByLegionType(m_EnemyLegionType);
}

BattleActorRevivalType BattleActorBuilding::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

// --- the wall ---

void BattleActorBase::OnUpdateActorResID(int iResID) {
    // Each manager is cleared before it is set up again, so that it does not build on the contents
    // it had under the old resource ID. Automatic AI is switched on after the reset.
    BattleActorBuilding::OnUpdateActorResID(iResID);
    m_BattleActorAttrMgr->Clear();
    m_BattleActorAttrMgr->Init();
    m_AISystem->Reset();
    m_AISystem->EnableAutoAI(true);
    m_ActorBehaviorMgr->Clear();
    m_ActorBehaviorMgr->Init();
    m_BattleActorEventMgr->Clear();
    m_BattleActorEventMgr->Init();
}

BattleActorRevivalType BattleActorBase::OnDie(BattleActor* pAttacker) {
    // Calls BattleActor directly: going through BattleActorBuilding::OnDie would run ShowDeath
    // twice.
    const auto revival = BattleActor::OnDie(pAttacker);
    const auto* scene = m_Battle->GetResMobaSceneDesc();
    // Without a scene description, or with another judge type, the loss of the walls does not end
    // the battle here.
    const bool isDecidedByWalls = scene && scene->GetBattleEndJudgeType() == 0;
    // Asked after the base call, so that this wall's own death has been handled. If the last wall
    // of LEGION_EVIL falls, the result is JUSTICE_WIN.
    if (isDecidedByWalls && !GetBattleLegion()->IsTeamAnyBaseAlive())
        m_Battle->OnBattleResult(
            GetLegionType() == LEGION_EVIL ? BattleRusult::JUSTICE_WIN : BattleRusult::EVIL_WIN,
            false);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

// --- other buildings ---

void BattleActorTower::OnBuildFinished(bool bBuild) {
    m_BattleActorSkillMgr.OnEnterBattle();
    BattleActorBuilding::OnBuildFinished(bBuild);
}

void BattleActorBarracks::State(StateVisitor& visit) const {
    BattleActorBuilding::State(visit);
    visit("m_BuildFinishTime", m_BuildFinishTime);
    visit("m_bBuildingDogface", m_bBuildingDogface);
}

void BattleActorBarracks::Clear() {
    BattleActorBuilding::Clear();
    m_BuildFinishTime = 0;
    m_bBuildingDogface = false;
}

void BattleActorBarracks::OnBuildFinished(bool bBuild) {
    // Taken on completion, in ms of the battle, so it can serve as a starting point for later
    // waits.
    m_BuildFinishTime = m_Battle->GetBattleAccuTime();
    m_BattleActorSkillMgr.OnEnterBattle();
    BattleActorBuilding::OnBuildFinished(bBuild);
}

BattleActorRevivalType BattleActorMechine::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    // Death and OnSuicide each make this food change themselves, so a change to one probably
    // concerns the other.
    KindRules::AddFood(*this, -1);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

void BattleActorMechine::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActorBuilding::OnSuicide(killer, isNeedDieAnimWithAudio);
    KindRules::AddFood(*this, -1);
}

void BattleActorMechine::OnActorBeRevival(const LogicVector3& pos, const LogicVector3& dir,
                                          int reHmpPrecent) {
    BattleActorBuilding::OnActorBeRevival(pos, dir, reHmpPrecent);
    // Set before ReviveAt, which thus finds the unit already alive.
    m_State = BattleActorState::EN_ACTORSTATE_ALIVE;
    KindRules::ReviveAt(*this, pos, dir, reHmpPrecent);
}
