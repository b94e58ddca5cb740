/*
 * Ties the components of a unit together and takes them through its life. OnCreate() builds them
 * once, Init() fills them for one use, OnFixedUpdate() runs them each frame, and Clear() empties
 * them so that Init() can follow again. Spawning and entering or leaving battle switch the state
 * and the AI, then tell the skills, the display and the team. Many of the other methods just
 * forward to a component or to the table data, so they work only once OnCreate() and Init() have
 * run.
 */
#include "battle/actors/BattleActor.h"

#include <utility>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorCarrier.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/Display.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/ActorCrowdMoveAgent.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

using enum BattleActorState;

BattleActor::BattleActor(Battle* battle) : BattleActor(battle, BattleActorType::HERO) {}

// Clear() leaves both values alone, so a reused unit keeps its kind and its battle.
BattleActor::BattleActor(Battle* battle, BattleActorType type)
    : m_BattleActorType(type), m_Battle(battle) {}

// Defined here, where the component headers are included, because deleting a component needs its
// full type.
BattleActor::~BattleActor() = default;

void BattleActor::State(StateVisitor& visit) const {
    visit("m_BattleActorType", m_BattleActorType);
    visit("m_State", m_State);
    visit("m_PendingUpdates", m_PendingUpdates);
    visit("m_Radius", m_Radius);
    visit("m_HasEffect", m_HasEffect);
    visit("m_ActorMoveType", m_ActorMoveType);
    visit("m_WeaponType", m_WeaponType);
    visit("m_Level", m_Level);
    visit("m_Team", GetTeamType());
    // -1 stands for no group, as the unit may belong to none.
    visit("m_TeamGroup", m_TeamGroup ? static_cast<int>(m_TeamGroup->m_TeamGroupType) : -1);
    visit("m_Transform", m_Transform);
    visit("m_SpawnTransform", m_SpawnTransform);
    visit("m_AIAttackType", m_AIAttackType);
    visit("m_SpawnTime", m_SpawnTime);
    visit("m_bSpwanLock", m_bSpwanLock);
    visit("m_DeadTime", m_DeadTime);
    visit("m_ExeCmdID", m_ExeCmdID);
    visit("m_MoveType", m_MoveType);
    visit("m_MoveSpeedDir", m_MoveSpeedDir);
    visit("m_IsEnterTransferDoor", m_IsEnterTransferDoor);
    visit("m_IsANoFloorToMove", m_IsANoFloorToMove);
    visit("m_beAttackTime", m_beAttackTime);
    visit("m_IsSkillMove", m_IsSkillMove);
    visit("m_IsGMGodMode", m_IsGMGodMode);
    visit("m_BuildingBeSpy", m_BuildingBeSpy);
    visit("m_CurveLeftMove", m_CurveLeftMove);
    visit("m_BeHeadKillInfos", m_BeHeadKillInfos);
    visit("m_LastUpdateBeHeadKillTime", m_LastUpdateBeHeadKillTime);
    visit("m_BeAttractionImpact", m_BeAttractionImpact);
    visit("m_CurPathID", m_BevAISeekPathData.m_CurPathID);
    visit("m_PvcGroupID", m_BevAISeekPathData.m_PvcGroupID);
    visit("m_IsDeathCounted", m_BevAISeekPathData.m_IsDeathCounted);

    visit("m_BattleActorResData", m_BattleActorResData);
    visit("m_BattleActorAttrMgr", m_BattleActorAttrMgr);
    visit("m_ActorBuffMgr", m_ActorBuffMgr);
    visit("m_BattleActorSkillMgr", m_BattleActorSkillMgr);
    visit("m_ActorBehaviorMgr", m_ActorBehaviorMgr);
    visit("m_AISystem", m_AISystem);
    visit("m_BattleActorEventMgr", m_BattleActorEventMgr);
    // Null for units that cannot move, so it is checked before it is dereferenced.
    if (m_ActorMoveAgent) visit("m_ActorMoveAgent", *m_ActorMoveAgent);
    visit("m_BattleActorAuxSystem", m_BattleActorAuxSystem);
    visit("m_BattleActorBlackboard", m_BattleActorBlackboard);
    visit("m_BattleActorSummonedAttr", m_BattleActorSummonedAttr);
    visit("m_ActorCarrier", m_ActorCarrier);
    visit("m_BattleActorFog", m_BattleActorFog);
    if (m_ActorGrass) visit("m_ActorGrass", m_ActorGrass);
}

// --- lifecycle ---

void BattleActor::OnCreate() {
    // Each component receives the unit while later ones are still null, so its constructor must
    // not reach for those. The export is held by shared_ptr, unlike the others, and may therefore
    // outlive the unit if someone else shares it.
    m_BattleActorExport = std::make_shared<BattleActorExport>(this);
    m_BattleActorAttrMgr = std::make_unique<BattleActorAttrMgr>(this);
    m_ActorBuffMgr = std::make_unique<ActorBuffMgr>();
    m_ActorBuffMgr->OnCreate(this);
    m_BattleActorSkillMgr.OnCreate(this);
    m_ActorBehaviorMgr = std::make_unique<ActorBehaviorMgr>(this);
    m_AISystem = std::make_unique<ActorAISystem>();
    m_AISystem->OnCreate(this);
    m_BattleActorEventMgr = std::make_unique<BattleActorEventMgr>();
    m_BattleActorEventMgr->OnCreate(this);
    // The index is the ActorMoveType, so these three must keep their order. All of them exist from
    // the start, so that a reused unit that moves differently needs no new agent. m_ActorMoveAgent
    // stays null here.
    m_ActorMoveAgentArray[0] = std::make_unique<ActorNormalMoveAgent>(this);
    m_ActorMoveAgentArray[1] = std::make_unique<ActorCrowdMoveAgent>(this);
    m_ActorMoveAgentArray[2] = std::make_unique<ActorFlightMoveAgent>(this);
    m_BattleActorAuxSystem = std::make_unique<BattleActorAuxSystem>(this);
    m_BattleActorBlackboard = std::make_unique<BattleActorBlackboard>(this);
    m_BattleActorSummonedAttr = std::make_unique<BattleActorSummonedAttr>(this);
    m_ActorCarrier = std::make_unique<BattleActorCarrier>(this);
    m_BattleActorFog = std::make_unique<BattleActorFog>(this);
}

// Needs OnCreate() to have run. The export goes last, so it is still usable while AI, skills and
// buffs are torn down. The components themselves are freed by the destructor.
void BattleActor::OnDestroy() {
    m_AISystem->OnDestroy();
    m_BattleActorSkillMgr.OnDestroy();
    m_ActorBuffMgr->OnDestroy();
    m_BattleActorExport->OnDestroy();
}

void BattleActor::Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID,
                       int level, const LogicVector3& pos, const LogicVector3& dir,
                       BattleActor* callerActor) {
    // Team, id, level and position come before the components, whose Init() gets no such arguments
    // and can only ask the unit for them.
    m_Team = team;
    mInsId = iObjectID;
    m_Level = level;
    m_Transform = {pos, dir};
    // The table data must be loaded before ReadTypes() copies from it, and both must be done
    // before the components start, since they can ask for either.
    LoadResDB(commonData);
    ReadTypes();
    m_BattleActorExport->Init();
    m_BattleActorAuxSystem->Init();
    m_BattleActorSummonedAttr->Init(commonData, callerActor);
    m_BattleActorAttrMgr->Init();
    m_ActorBuffMgr->Init();
    m_BattleActorSkillMgr.Init();
    m_ActorBehaviorMgr->Init();
    m_AISystem->Init(commonData.aiID);
    m_BattleActorEventMgr->Init();
    InitActorMoveAgent();
    m_BattleActorBlackboard->Init();
    m_ActorCarrier->Init();
    if (m_ActorGrass) m_ActorGrass->Init();
}

void BattleActor::Clear() {
    // From here on GetObjectID() returns 0, even while the components are still clearing.
    mInsId = 0;
    m_BattleActorExport->Clear();
    // Back to no path, no group and no wave, with the death not yet counted.
    m_BevAISeekPathData = {};
    m_BattleActorSummonedAttr->Clear();
    m_BattleActorAttrMgr->Clear();
    m_ActorBuffMgr->Clear();
    m_BattleActorSkillMgr.Clear();
    m_ActorBehaviorMgr->Clear();
    m_AISystem->Clear();
    m_BattleActorEventMgr->Clear();
    // Clears just the agent in use. The pointer itself stays until the next Init().
    if (m_ActorMoveAgent) m_ActorMoveAgent->Clear();
    m_BattleActorBlackboard->Clear();
    m_ActorCarrier->Clear();
    m_BattleActorAuxSystem->Clear();
    m_BattleActorFog->Clear();
    if (m_ActorGrass) m_ActorGrass->Clear();

    // The unit's remaining fields are reset after the components, so a component that looks at its
    // team group or attack type while clearing still sees the old one.
    m_SpawnTime = 0;
    m_bSpwanLock = false;
    // -1 means none in all of these. 0 would not do, as it could be a real time or cell.
    m_DeadTime = m_HoldCellX = m_HoldCellZ = m_ObstacleRef = m_CardID = m_ExeCmdID = m_ExeAIDecID =
        -1;
    m_TeamGroup = nullptr;
    m_AIAttackType = AIAttackType::AIATKTYPE_AUTO;
    CleanMapTreeNode();
    m_beAttackTime = 0;
    m_BuildingBeSpy = m_BeAttractionImpact = m_IsSkillMove = m_IsGMGodMode = false;
    m_IsEnterTransferDoor = false;
    m_BeHeadKillInfos.fill(false);
    m_MoveSpeedDir = {};
    m_CurveLeftMove = true;
}

void BattleActor::LoadResDB(const ResActorCommonData& commonData) {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(commonData.iResID);
    // Without a row, m_BattleActorResData keeps what it held, and the caller carries on after the
    // logged error.
    if (row)
        m_BattleActorResData.Init(commonData, nullptr, row);
    else
        LogUtils::LogError("LoadResDBerrorm_ResMobaMonsterDescisnull!ResID:{0}", commonData.iResID);
}

// These copies sit in the part of the unit that others read when they look for targets. Call this
// after each change of the table data, or IsFlying() and GetWeaponType() go on answering for the
// old unit.
void BattleActor::ReadTypes() {
    m_ActorMoveType = m_BattleActorResData.GetActorMoveType();
    m_WeaponType = m_BattleActorResData.GetWeaponType();
}

void BattleActor::OnUpdateActorResID(int iResID) {
    m_BattleActorResData.OnUpdateActorResID(iResID);
    m_BattleActorResData.OnUpdateActorSkinID(iResID);
    // LoadResDB() rewrites m_BattleActorResData, so it is given a copy of the common data instead
    // of a reference into the object being rewritten.
    LoadResDB(ResActorCommonData(m_BattleActorResData.GetResActorCommonData()));
    ReadTypes();
    // Told last, when the new data and types are in place. Attributes, buffs and skills are not
    // initialised again here, so the unit keeps them through the change.
    m_BattleActorExport->OnUpdateActorResID(iResID);
}

void BattleActor::OnFixedUpdate(int elaspedTime) {
    using enum ActorUpdate;
    // Comes first, so that a unit whose lock ends in this frame already runs with its AI on.
    UpdateSpawnLockStatus();
    // Each flag is tested just before its part runs. If an order sets BUFFS, the buffs run in this
    // same frame; if a skill sets ORDERS, that waits for the next one. Example: m_PendingUpdates
    // 10 is binary 1010, which means BUFFS (bit 1) and STATES (bit 3).
    if (NeedsUpdate(ORDERS)) m_BattleActorEventMgr->OnFixedUpdate(elaspedTime);
    if (NeedsUpdate(BUFFS)) m_ActorBuffMgr->OnFixedUpdate(elaspedTime);
    m_AISystem->OnFixedUpdate(elaspedTime);
    // Done after orders, buffs and AI and before the skills run, so skills forgotten earlier in
    // the frame are released first.
    if (NeedsUpdate(FORGOTTEN_SKILLS)) m_BattleActorSkillMgr.ReleaseForgotten();
    // Takes the battle time, not the time since the last frame as the other parts do.
    m_BattleActorSkillMgr.OnFixedUpdate(m_Battle->GetBattleAccuTime());
    if (NeedsUpdate(STATES)) m_ActorBehaviorMgr->OnFixedUpdate(elaspedTime);
    if (NeedsUpdate(SUMMONED)) m_BattleActorSummonedAttr->OnFixedUpdate();
    m_ActorCarrier->OnFixedUpdate();
    if (NeedsUpdate(SKILL_POINTS)) m_BattleActorAuxSystem->OnFixedUpdate(elaspedTime);
    UpdateBuildingInBattle();
    if (NeedsUpdate(EXECUTION)) UpdateIsCanBeHeadKill();
}

// OnFixedFrameEnd() calls this while BUFFS is set. It is kept out of the header so that the inline
// check there need not know the buff manager.
void BattleActor::RemoveEndedBuffs() {
    m_ActorBuffMgr->OnFixedFrameEnd();
}

void BattleActor::UpdateSpawnLockStatus() {
    if (!m_bSpwanLock) return;
    const int locked = m_Battle->GetBattleAccuTime() - m_SpawnTime;
    // Example: with a spawn at 5000 and a lock of 1500, the unit stays locked at 6400 (1400 <
    // 1500) and is released at 6500.
    if (locked < m_BattleActorResData.GetSpawnLockTime()) return;
    m_bSpwanLock = false;
    m_AISystem->EnableAI(true);
    // The lock had switched the AI off as a whole, so what the attack type allows is applied
    // again.
    OnEnterBattleAiSetting();
}

/// Units that wait to be attacked do not act on their own; some do not even look for enemies.
void BattleActor::OnEnterBattleAiSetting() {
    using enum AIAttackType;
    m_AISystem->EnableAI(true);
    // The AI itself is on for all types, but only AIATKTYPE_AUTO gets the automatic part.
    m_AISystem->EnableAutoAI(m_AIAttackType == AIATKTYPE_AUTO);
    // This is only ever switched off here. Other types keep the setting they had, so it has to be
    // on beforehand.
    if (m_AIAttackType == AIATKTYPE_PASSIVE || m_AIAttackType == AIATKTYPE_GUARD_MINE_AUTO)
        m_AISystem->EnableCmdVisual(false);
}

void BattleActor::OnEnterBattle() {
    // Set first, so that everything notified below already finds the unit alive.
    m_State = EN_ACTORSTATE_ALIVE;
    // The battle may have no such manager.
    if (BattleNightDayMgr* days = m_Battle->GetBattleNightDayMgr()) days->OnActorEnterBattle(this);
    m_BattleActorSummonedAttr->OnEnterBattle();
    m_BattleActorAuxSystem->OnEnterBattle();
    Display().OnEnterBattle(GetBattleActorExport());
    // Comes last, so team buffs meet a unit that is alive and whose components have entered the
    // battle. Needs a team.
    m_Team->GetBattleTeamBuffStorage()->OnBattleActorEnter(this);
}

void BattleActor::OnExitBattle() {
    // IsALive() is false from here on, also for the skills, display and team buffs told below.
    m_State = EN_ACTORSTATE_FREEZE;
    m_BattleActorSkillMgr.OnExitBattle();
    Display().OnExitBattle(GetBattleActorExport());
    m_Team->GetBattleTeamBuffStorage()->OnBattleActorExit(this);
}

void BattleActor::OnActorSpawn(bool /*bBuilding*/) {
    // The lock is measured from this time, so it must be set before the first frame runs.
    m_SpawnTime = m_Battle->GetBattleAccuTime();
    m_BattleActorExport->OnActorSpawn();
    m_BattleActorSkillMgr.OnEnterBattle();
    // Without a lock time the AI is left as it is, and OnEnterBattleAiSetting() is not reached
    // from here; the caller has to apply it.
    m_bSpwanLock = m_BattleActorResData.GetSpawnLockTime() > 0;
    if (m_bSpwanLock) m_AISystem->EnableAI(false);
    Display().OnActorSpawn(GetBattleActorExport());
    // The team is required, while the group is optional.
    m_Team->OnBattleActorSpawn(this);
    if (m_TeamGroup) m_TeamGroup->OnBattleActorSpawn(this);
}

void BattleActor::SetAIEnable(bool bEnable) {
    m_AISystem->EnableAI(bEnable);
    // Runs for both values of bEnable. The spawn lock calls EnableAI() directly instead, and so
    // leaves running states alone.
    m_ActorBehaviorMgr->OnEndAllRunStatus();
}

// --- display ---

void BattleActor::OnChangeDisplay(int iResID) {
    // Like the other display methods, this hands over the export, not the unit, and changes no
    // field here.
    Display().OnChangeDisplay(GetBattleActorExport(), iResID);
}
void BattleActor::ShowActorDisplay(bool bShow) {
    Display().ShowGameObject(GetBattleActorExport(), bShow);
}
void BattleActor::ShowSkillStatusVisiable(bool bShow) {
    Display().ShowSkillStatusVisiable(GetBattleActorExport(), bShow);
}
void BattleActor::ShowMeshRenderVisiable(bool bShow) {
    Display().ShowMeshRenderVisiable(GetBattleActorExport(), bShow);
}
void BattleActor::SetScale(float scale) {
    // m_Radius is not adjusted here, so GetRadius() does not follow the scale.
    Display().SetScaleMultiply(GetBattleActorExport(), scale);
}

// --- its team ---

BattleLegion* BattleActor::GetBattleLegion() const {
    // Unlike GetTeamType(), this needs a team.
    return m_Team->GetBattleLegion();
}
BattleTeamType BattleActor::GetTeamType() const {
    // There is no team before the first Init(). The fallback lets State() report such a unit, too.
    return m_Team ? m_Team->GetTeamType() : BattleTeamType::WHITE;
}

// --- table data ---

int BattleActor::GetResID() const {
    return m_BattleActorResData.GetResID();
}
int BattleActor::GetActorSubType() const {
    return static_cast<int>(m_BattleActorResData.GetActorSubType());
}
bool BattleActor::IsFlying() const {
    // Uses the copy made by ReadTypes(), not the table data.
    return m_ActorMoveType == ResActorMoveType::ACTORMOVETYPE_AIR;
}

int BattleActor::GetCrowdSize() const {
    return m_BattleActorResData.GetCrowdSize();
}
// The size must fit into int8_t: 200 would arrive as -56.
void BattleActor::SetCrowdSize(int8_t crowdSize) {
    m_BattleActorResData.SetCrowdSize(crowdSize);
}
int BattleActor::GetCrowdSizeByDesc() const {
    return m_BattleActorResData.GetCrowdSizeByDesc();
}
int BattleActor::GetFightY() const {
    return m_BattleActorResData.GetFightY();
}
int BattleActor::GetDeadStayTime() const {
    return m_BattleActorResData.GetDeadStayTime();
}
int BattleActor::GetDeadDisplayTime() const {
    return m_BattleActorResData.GetDeadDisplayTime();
}
int BattleActor::GetMaxSkillEnergy() const {
    return m_BattleActorResData.GetMaxSkillEnergy();
}
int BattleActor::GetKeepAtkDistance() const {
    return m_BattleActorResData.GetKeepAtkDistance();
}
int BattleActor::GetKeepAtkDisCD() const {
    return m_BattleActorResData.GetKeepAtkDisCD();
}
int BattleActor::GetFood() const {
    return m_BattleActorResData.GetFood();
}
int BattleActor::GetModelSkinID() const {
    return m_BattleActorResData.GetModelSkinID();
}
int BattleActor::GetPriorityAITargetType() const {
    return m_BattleActorResData.GetPriorityAITargetType();
}
SkillAttackType BattleActor::GetSkillAttackType() const {
    return m_BattleActorResData.GetSkillAttackType();
}
int BattleActor::GetMonsterLevel() const {
    return static_cast<int>(m_BattleActorResData.GetMonsterLevel());
}
int BattleActor::GetArmorType() const {
    return m_BattleActorResData.GetArmorType();
}
bool BattleActor::GetCanTeamCtr() const {
    return m_BattleActorResData.GetCanTeamCtr();
}
bool BattleActor::GetCanPlayerCtr() const {
    // Tests the state itself and not IsALive(), which also accepts carried units. A unit inside a
    // carrier therefore cannot be controlled by the player.
    return m_State == EN_ACTORSTATE_ALIVE && GetCanTeamCtr();
}

// --- summoner and wave ---

BattleActor* BattleActor::GetCallerActor() const {
    return m_BattleActorSummonedAttr->GetCallerActor();
}
int BattleActor::GetCallSkillGroupID() const {
    return m_BattleActorSummonedAttr->GetCallSkillGroupID();
}
void BattleActor::SetCallSkillGroupID(int skillGroupID) {
    m_BattleActorSummonedAttr->SetCallSkillGroupID(skillGroupID);
}
bool BattleActor::IsSummoned() const {
    return m_BattleActorSummonedAttr->IsSummoned();
}
bool BattleActor::IsCreaturesSummoned() const {
    return m_BattleActorSummonedAttr->IsCreaturesSummoned();
}
bool BattleActor::IsStillSummoned() const {
    return m_BattleActorSummonedAttr->IsStillSummoned();
}
bool BattleActor::IsSummonCanbeDispel() const {
    // Rules out charm summons and nothing else. It does not ask whether the unit was summoned at
    // all; IsSummoned() does.
    return !m_BattleActorSummonedAttr->IsCharmSummoned();
}
int BattleActor::GetInitAIID() const {
    return m_AISystem->GetAIID();
}
int BattleActor::GetCurPathID() const {
    return m_BevAISeekPathData.m_CurPathID;
}
void BattleActor::SetCurPathID(int pathID) {
    // m_SpawnPathID keeps the path from the start of the wave.
    m_BevAISeekPathData.m_CurPathID = pathID;
}
int BattleActor::GetPvcGroupID() const {
    return m_BevAISeekPathData.m_PvcGroupID;
}
const SpawnGroupInfo* BattleActor::GetSpawnBatchConfig() const {
    return m_BevAISeekPathData.m_BatchConfig;
}
int BattleActor::GetSpawnWaveId() const {
    const SpawnGroupInfo* group = GetSpawnBatchConfig();
    // A unit outside any wave reports 0.
    return group ? group->waveCnt : 0;
}
bool BattleActor::MarkDeathCounted() {
    // Sets the flag and returns the opposite of its old value: the first call gives true, later
    // ones false. Clear() and SetSpawnBatchInfo() reset it.
    return !std::exchange(m_BevAISeekPathData.m_IsDeathCounted, true);
}
void BattleActor::SetSpawnBatchInfo(const SpawnGroupInfo* info, int groupID) {
    // Members of a wave start on path 0, and units without one have -1.
    const int path = info ? 0 : -1;
    // The values follow the field order of BevAISeekPathData, so both must change together. Group
    // 7 with a wave gives {0, 0, 7, info, false}. The wave is not owned and must stay valid until
    // it is replaced or cleared. Joining a wave also makes the unit's death countable again.
    m_BevAISeekPathData = {path, path, groupID, info, false};
}
