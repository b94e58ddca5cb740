/*
 * Creates a battle's services, steps them in a fixed order each logic frame and takes them down
 * again. Two things steer it: m_BattlePhase, which decides how much of a frame runs, and
 * m_BattleStateMachine, which is moved along beside it by the start and finish methods. A result
 * passes from OnBattleResult(), which only records and announces it, through EnterFinishing(),
 * which notes the time, to Finish(), which closes the battle once the wait is over. The services
 * reach each other through the battle's getters, so the order in which they are created, stepped
 * and ended matters.
 */
#include "battle/core/Battle.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleAuxSystem.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattlePhaseMachine.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/PRDMgr.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/RangeRestrainMgr.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/GateMgr.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/WatchTowerMgr.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleDeadEventMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/map/spawn/BattleSpawnEventMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Gems.h"

namespace {

/// Shuts down and deletes a service. Its getter already returns null while the destructor runs.
template <class T>
void End(UniquePtr<T>& part) {
    // OnUnInit() runs while the pointer is still set, so the service can still be found through
    // the battle's getters at that point. An empty pointer is skipped, which lets DeInit() cope
    // with services that were never created.
    if (part) part->OnUnInit();
    part.reset();
}

}  // namespace

// Only looks up the scene's row. The services stay null until OnInit(), and the row itself may be
// null, which is why the scene getters below check it.
Battle::Battle(int battleSceneID, const MobaPvpConfig* config)
    : m_MobaPvpConfig(config),
      m_BattleSceneID(battleSceneID),
      m_ResMobaSceneDesc(BattleRowOf<ResMobaSceneDescExport>(battleSceneID)) {}

// Defined here because the header only forward-declares service types, and deleting them needs the
// full types. It does not call DeInit(), so that must have run before if the services are to get
// their OnUnInit().
Battle::~Battle() = default;

void Battle::State(StateVisitor& visit) const {
    visit("m_BattlePhase", m_BattlePhase);
    visit("m_BattleRusult", m_BattleRusult);
    visit("m_BattleFinishStartTime", m_BattleFinishStartTime);
    visit("m_BCheckResult", m_BCheckResult);
    // The counter belongs to the PRDMgr class and not to an instance, so it is visited by itself,
    // next to the generator.
    visit("CurRdCnt", PRDMgr::CurRdCnt);
    visit("m_RandomMger", m_RandomMger);
    visit("m_BattleClock", m_BattleClock);
    visit("m_BattleUIDGenerate", m_BattleUIDGenerate);
    visit("m_BattleStateMachine", m_BattleStateMachine);
    visit("m_BattleEventMgr", m_BattleEventMgr);
    visit("m_BattleStatistics", m_BattleStatistics);
    visit("m_BattleAuxSystem", m_BattleAuxSystem);
    visit("m_RangeRestrainMgr", m_RangeRestrainMgr);
    visit("m_MapMgr", m_MapMgr);
    visit("m_BattleSpawnMgr", m_BattleSpawnMgr);
    visit("m_BattleSpawnEventMgr", m_BattleSpawnEventMgr);
    visit("m_MobaRevivalMgr", m_MobaRevivalMgr);
    visit("m_BattleDeadBodyMgr", m_BattleDeadBodyMgr);
    visit("m_GateMgr", m_GateMgr);
    visit("m_WatchTowerMgr", m_WatchTowerMgr);
    visit("m_BattleNightDayMgr", m_BattleNightDayMgr);
    visit("m_DamageCalc", m_DamageCalc);
    visit("m_SkillMgr", m_SkillMgr);
    visit("m_ActorMgr", m_ActorMgr);
    visit("m_LegionList", m_LegionList);
    // The effects keep their state outside any battle object, so there is no member to visit.
    // Begin() and End() put that state under a name of its own.
    visit.Begin("BattleEffect");
    BattleEffect::State(visit);
    visit.End();
}

// Each service receives the battle while it is only partly built: getters return the services
// created above it, and null for those below. Check what an OnInit() uses before moving it.
// m_PVPBattleHandler and m_BattleDump are not created here, so their users must expect null.
void Battle::OnInit(int iRandSeed) {
    m_BattleObjectPoolMgr = std::make_unique<BattleObjectPoolMgr>();
    m_BattleObjectPoolMgr->OnInit();
    m_BattleExport = std::make_shared<BattleExport>();
    m_BattleExport->OnInit(this);
    m_BattleUIDGenerate = std::make_unique<BattleUIDGenerate>();
    m_BattleUIDGenerate->OnInit();
    m_BattleClock = std::make_unique<BattleClock>();
    m_ActorMgr = std::make_unique<ActorMgr>();
    m_ActorMgr->OnInit(this);
    m_RandomMger = std::make_unique<PRDMgr>();
    m_RandomMger->OnInit(iRandSeed);
    m_MapMgr = std::make_unique<BattleMapMgr>();
    m_MapMgr->OnInit(this);
    m_DamageCalc = std::make_unique<DamageCalculator>();
    m_DamageCalc->OnInit(this);
    m_BattleFormationSystem = std::make_unique<BattleFormationSystem>();
    m_BattleFormationSystem->OnInit(this);
    m_BattleEventMgr = std::make_unique<BattleEventMgr>();
    m_BattleEventMgr->OnInit(this);
    m_BattleStatistics = std::make_unique<BattleStatisticsMgr>();
    m_BattleStatistics->OnInit(this);
    m_RangeRestrainMgr = std::make_unique<RangeRestrainMgr>();
    m_RangeRestrainMgr->OnInit(this);

    m_SkillMgr = std::make_unique<SkillMgr>();
    m_SkillMgr->Init(this);
    m_BattleMapPathSystem = std::make_unique<BattleMapPathSystem>();
    m_BattleMapPathSystem->OnInit(this);
    m_BattleSpawnMgr = std::make_unique<BattleSpawnMgr>();
    m_BattleSpawnMgr->OnInit(this);
    m_MobaRevivalMgr = std::make_unique<BattleRevivalMgr>();
    m_MobaRevivalMgr->OnInit(this);
    m_BattleAuxSystem = std::make_unique<BattleAuxSystem>();
    m_BattleAuxSystem->OnInit(this);
    m_BattleSpawnEventMgr = std::make_unique<BattleSpawnEventMgr>();
    m_BattleSpawnEventMgr->OnInit(this);
    m_BattleDeadEventMgr = std::make_unique<BattleDeadEventMgr>();
    m_BattleDeadEventMgr->OnInit(this);
    m_BattleDeadBodyMgr = std::make_unique<BattleDeadBodyMgr>();
    m_BattleDeadBodyMgr->OnInit(this);
    m_GoldMineMgr = std::make_unique<GoldMineMgr>();
    m_GoldMineMgr->OnInit(this);
    m_GateMgr = std::make_unique<GateMgr>();
    m_GateMgr->OnInit(this);
    m_WatchTowerMgr = std::make_unique<WatchTowerMgr>();
    m_WatchTowerMgr->OnInit(this);
    m_BattleNightDayMgr = std::make_unique<BattleNightDayMgr>();
    m_BattleNightDayMgr->OnInit(this);
    m_BattleStateMachine = std::make_unique<BattlePhaseMachine>(this);
}

// Not simply the reverse of OnInit(), so keep the order when adding a service. Everything is
// checked for null or already emptied, so a second call finds nothing left to end.
void Battle::DeInit() {
    // First, as casts that end here may still use all other services.
    if (m_SkillMgr) m_SkillMgr->Uninit();
    End(m_BattleDump);
    End(m_PVPBattleHandler);
    End(m_BattleNightDayMgr);
    End(m_GoldMineMgr);
    End(m_GateMgr);
    End(m_WatchTowerMgr);
    End(m_BattleDeadBodyMgr);
    End(m_BattleDeadEventMgr);
    End(m_BattleSpawnEventMgr);
    End(m_BattleAuxSystem);
    End(m_BattleMapPathSystem);
    End(m_MobaRevivalMgr);
    End(m_BattleSpawnMgr);
    m_MobaPvpConfig = nullptr;

    End(m_BattleStatistics);
    // Uninit() ran at the top, but the object is kept until here so that the services ended in
    // between can still reach it.
    m_SkillMgr.reset();
    if (m_BattleStateMachine) m_BattleStateMachine->ClearAllState();
    m_BattleStateMachine.reset();
    // Legions shut down while the map, the events and the actors still exist. The lists are then
    // emptied, but the legion and team objects live on in the owning vectors until the actor
    // manager is gone.
    for (BattleLegion* legion : m_LegionList) legion->OnUnInit();
    m_LegionList.Clear();
    m_TeamList.Clear();
    End(m_MapMgr);
    End(m_BattleEventMgr);
    End(m_BattleFormationSystem);
    End(m_DamageCalc);
    m_BattleClock.reset();
    End(m_RandomMger);
    m_BattleUIDGenerate.reset();
    if (m_ActorMgr) m_ActorMgr->UnInit();
    m_ActorMgr.reset();
    m_OwnedTeams.clear();
    m_OwnedLegions.clear();
    // Others may share the export, so reset() gives up only the battle's own share. OnUnInit() is
    // therefore called explicitly and does not wait for the last holder.
    if (m_BattleExport) m_BattleExport->OnUnInit();
    m_BattleExport.reset();
    End(m_BattleObjectPoolMgr);
    End(m_RangeRestrainMgr);
}

void Battle::OnFixedUpdate(int delayTime) {
    // Skips the clock too, so battle time stands still during a pause and no time limit or finish
    // wait runs down.
    if (m_BattlePhase == BATTLEPHASE::BATTLE_PAUSE) return;
    if (m_BattlePhase == BATTLEPHASE::BATTLE_FINISHED) return;
    // Goes first, so that the steps below work with this frame's battle time.
    m_BattleClock->OnFixedUpdate();
    m_BattleStatistics->OnFixedUpdate();
    if (m_PVPBattleHandler) m_PVPBattleHandler->OnFixedUpdate();
    m_BattleEventMgr->OnFixedUpdate(delayTime);
    m_BattleStateMachine->OnFrame(delayTime);
    m_BattleSpawnMgr->OnFixedUpdate(delayTime);
    m_BattleSpawnEventMgr->OnFixedUpdate();
    // While readying, only the clock, statistics, events, phases and spawning run. The check sits
    // after those steps, so a phase change made by one of them already counts in this frame.
    if (m_BattlePhase == BATTLEPHASE::BATTLE_READYING) return;
    m_MobaRevivalMgr->OnFixedUpdate(delayTime);
    m_BattleDeadBodyMgr->OnFixedUpdate(delayTime);
    StepMapObjects(delayTime);
    m_BattleNightDayMgr->OnFixedUpdate(delayTime);
    m_MapMgr->OnFixedUpdate();
    for (BattleLegion* legion : m_LegionList) legion->OnFixedUpdate(delayTime);
    m_SkillMgr->OnFrameTick(delayTime);
    // Runs after every legion and the skills have been stepped, so frame-end work sees the results
    // of the whole frame.
    OnFixedFrameEnd();
    // Empty in this class. It comes after the frame-end work, so an override judges the finished
    // frame and not a half-stepped one.
    UpdateBattleFinished();
    BattleDisplayUtils::GetBattleDispayEvent().OnFixedUpdate(delayTime);
}

void Battle::OnFixedFrameEnd() {
    for (BattleLegion* legion : m_LegionList) legion->OnFixedFrameEnd();
}

void Battle::OnUpdate(float elapsedTime) {
    BattleDisplayUtils::GetBattleDispayEvent().OnUpdate(elapsedTime);
}

void Battle::OnLateUpdate() {
    BattleDisplayUtils::GetBattleDispayEvent().OnLateUpdate();
}

void Battle::Finish(bool bIsReplay) {
    if (m_BattlePhase != BATTLEPHASE::BATTLE_FINISHING) return;
    // Measured in battle time. A battle that began finishing at 60000 is still open at 67900, as
    // 7900 is below 8000, and ends at 68000.
    if (GetBattleAccuTime() - m_BattleFinishStartTime >= m_BattleFinishWaitTime)
        OnFinishBattle(bIsReplay);
}

// Needs both a result and the running phase. Changing the phase here is what makes the next call
// return false, so a caller can do its one-time work on true.
bool Battle::EnterFinishing() {
    if (!IsBattleFinished() || m_BattlePhase != BATTLEPHASE::BATTLE_RUNNING) return false;
    m_BattlePhase = BATTLEPHASE::BATTLE_FINISHING;
    m_BattleFinishStartTime = GetBattleAccuTime();
    m_BattleStateMachine->ChangeState(BattlePhase::BattlePhaseComplete);
    return true;
}

// Loads first, so that the managers told afterwards find the map and the spawns loaded. Neither
// the phase nor the state machine changes yet.
void Battle::OnBattleCreateFinished() {
    ReadyLoad();
    m_BattleSpawnMgr->OnBattleCreateFinished();
    m_GoldMineMgr->OnBattleCreateFinished();
    m_GateMgr->OnBattleCreateFinished();
    m_MapMgr->OnBattleCreateFinished();
    m_WatchTowerMgr->OnBattleCreateFinished();
}

void Battle::OnReadyLoadBatle() {
    ReadyLoad();
    m_BattleStateMachine->ChangeState(BattlePhase::BattlePhaseLoading);
}

void Battle::ReadyLoad() {
    m_MapMgr->OnReadyLoadBattle();
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_ENTERLEVEL, {});
    // Not a repeat of the first call: the two map methods differ by one letter in their names. The
    // enter-level effects are triggered between them.
    m_MapMgr->OnReadyLoadBatle();
    m_BattleSpawnMgr->OnReadyLoadBatle();
}

void Battle::OnReadyBattle() {
    // Leaving the readying phase opens the rest of OnFixedUpdate(), so legions, skills and map
    // objects are stepped from now on.
    m_BattlePhase = BATTLEPHASE::BATTLE_REDAYFINISH;
    m_BattleStateMachine->ChangeState(BattlePhase::BattlePhaseReady);
}

void Battle::OnStartBattle() {
    // Set before the effects and legions are told, so that whatever they trigger already sees a
    // running battle.
    m_BattlePhase = BATTLEPHASE::BATTLE_RUNNING;
    // Must precede the start-game trigger below, which relies on effects set up for this battle.
    BattleEffect::OnInitBattleEffect(this);
    // May be null. The start-game effects are then triggered without an attacker, and the skill
    // selection below is skipped.
    BattleActor* hero =
        BattleUtils::GetBaseByLegionType(this, LegionType::LEGION_JUSTICE, BattleActorType::HERO);
    BattleEffectInput input;
    input.attacker = hero;
    BattleEffect::TriggerEffect(BattleEffectTrigger::EFFECT_TRIGGER_STARTGAME, input);
    if (hero && m_BattleCreateParams &&
        m_BattleCreateParams->stSceneParams.iLevelType ==
            static_cast<int>(BattleLevelType::LEVEL_ABYSS))
        hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration()->OnInitSkillSelect();
    for (BattleLegion* legion : m_LegionList) legion->OnBattleStart();
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleStart();
    m_BattleStateMachine->ChangeState(BattlePhase::BattlePhaseRunning);
}

void Battle::OnFinishBattle(bool /*bIsReplay*/) {
    // Final: frames return at once from now on, and pausing or resuming no longer changes the
    // phase. The result is not touched here.
    m_BattlePhase = BATTLEPHASE::BATTLE_FINISHED;
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleFinished();
}

void Battle::OnPauseBattle() {
    // Overwrites the phase without saving it. OnResumeBattle() works out the phase to return to
    // from the state machine, which is not stepped during a pause.
    if (m_BattlePhase != BATTLEPHASE::BATTLE_FINISHED) m_BattlePhase = BATTLEPHASE::BATTLE_PAUSE;
}

/// A battle that was finishing goes on finishing, so that it reports its end only once.
void Battle::OnResumeBattle() {
    if (m_BattlePhase == BATTLEPHASE::BATTLE_FINISHED) return;
    // EnterFinishing() moves the state machine to this state, so it still tells a finishing battle
    // from a running one. With the finish started at 60000 and a pause at 63000, 5000 ms of the
    // wait remain after resuming.
    const bool isEnding =
        m_BattleStateMachine->GetCurRunStateID() == BattlePhase::BattlePhaseComplete;
    m_BattlePhase = isEnding ? BATTLEPHASE::BATTLE_FINISHING : BATTLEPHASE::BATTLE_RUNNING;
}

void Battle::OnBattleResult(BattleRusult result, bool bTimeOver) {
    // Keeps a later cause, such as the time limit, from replacing or announcing again a result
    // that already stands. The phase is left alone; EnterFinishing() changes it.
    if (m_BattleRusult != BattleRusult::RESULT_NONE) return;
    m_BattleRusult = result;
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleResult(result, bTimeOver);
}

void Battle::OnBattleSurrenderNotify(BattleTeamType teamType, int legionType) {
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleSurrenderNotify(teamType, legionType);
}

bool Battle::IsBattleFinished() const {
    return m_BattleRusult != BattleRusult::RESULT_NONE;
}

// Like the two getters below, returns 0 before OnInit() and after DeInit(), when there is no
// clock.
int Battle::GetCurrentFrame() const {
    return m_BattleClock ? m_BattleClock->GetCurrentFrame() : 0;
}

int Battle::GetServersCurrentFrame() const {
    return m_BattleClock ? m_BattleClock->GetServersCurrentFrame() : 0;
}

int Battle::GetBattleServerTime() const {
    return m_BattleClock ? m_BattleClock->GetServersTime() : 0;
}

// An undecided battle and any result other than these two wins both give 0.
int Battle::GetWinSide() const {
    if (m_BattleRusult == BattleRusult::JUSTICE_WIN)
        return static_cast<int>(LegionType::LEGION_JUSTICE);
    if (m_BattleRusult == BattleRusult::EVIL_WIN) return static_cast<int>(LegionType::LEGION_EVIL);
    return 0;
}

void Battle::AddLegion(std::unique_ptr<BattleLegion> legion) {
    if (!legion) return;
    // The raw pointer must be taken before the move below, which leaves `legion` empty. The list
    // is for lookup and stepping, while the vector owns the object.
    m_LegionList.Add(legion.get());
    m_OwnedLegions.push_back(std::move(legion));
}

// Needs a team that is not null and a battle after OnInit(), since the team's export is registered
// with the battle's export at once.
void Battle::AddTeam(std::unique_ptr<BattleTeam> team) {
    m_TeamList.Add(team.get());
    m_BattleExport->AddTeam(team->GetBattleTeamExport());
    m_OwnedTeams.push_back(std::move(team));
}

// Searches the list and returns the first match, or null if no legion has this type.
BattleLegion* Battle::GetLegion(LegionType legionType) const {
    for (BattleLegion* legion : m_LegionList)
        if (legion->GetLegionType() == legionType) return legion;
    return nullptr;
}

BattleTeam* Battle::GetTeam(BattleTeamType teamType) const {
    for (BattleTeam* team : m_TeamList)
        if (team->GetTeamType() == teamType) return team;
    return nullptr;
}

// Returns the first match in the list, so player ids should be unique among teams for a clear
// answer.
BattleTeam* Battle::GetTeamByPlayerID(int playerId) const {
    for (BattleTeam* team : m_TeamList)
        if (team->GetPlayerID() == playerId) return team;
    return nullptr;
}

void Battle::SetCreateParams(const BattleCreateParams* params) {
    // Keeps the pointer and makes no copy. Passing null clears it but leaves the battle id as it
    // was.
    m_BattleCreateParams = params;
    if (params) m_BattleID = params->ullBattleID;
}

// Reaching the limit counts as a win for the justice side. With a limit of 600000, the check first
// succeeds at battle time 600000, not after it. The guide scene type has no time limit.
void Battle::CheckPVCBattleTimeout() {
    if (GetBattleSceneType() == BattleSceneType::BATTLESCENETYPE_GUIDEPVE1) return;
    if (!IsBattleFinished() && GetBattleAccuTime() >= GetBattleMaxTime())
        OnBattleResult(BattleRusult::JUSTICE_WIN, true);
}

// Without a scene row this gives the enum's zero value, and GetBattleMaxTime() likewise gives 0.
BattleSceneType Battle::GetBattleSceneType() const {
    return m_ResMobaSceneDesc
               ? static_cast<BattleSceneType>(m_ResMobaSceneDesc->GetBattleSceneType())
               : BattleSceneType{};
}

int Battle::GetBattleMaxTime() const {
    return m_ResMobaSceneDesc ? m_ResMobaSceneDesc->GetBattleMaxTime() : 0;
}

SlopType Battle::GetCellType(const LogicVector3& pos) const {
    // Either the map or its fog may be missing, for instance before OnInit(). The zero cell type
    // is returned then.
    const MapFogMgr* fog = m_MapMgr ? m_MapMgr->GetMapFogMgr() : nullptr;
    return fog ? fog->GetCellType(pos) : SlopType{};
}
