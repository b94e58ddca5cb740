/*
 * Answers questions about a battle and passes changes on to its managers. OnInit() borrows the
 * battle and reads a few settings; OnUnInit() drops the pointer and both lists, after which
 * queries on m_Battle give null, 0, false or empty values. Queries about the controlled side start
 * from m_TeamList, go to the team and end at its hero. Some static methods use BattleCore's
 * current battle instead of m_Battle. Changes that are only allowed in a local battle first pass
 * AllowsDirectChanges().
 */
#include "battle/core/export/BattleExport.h"

#include <algorithm>

#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/PVPMobaBattle.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/BattleWatchTowerExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GateMgr.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/WatchTowerMgr.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/SkillField.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Stages.h"
#include "tables/lobby/GlobalParameters.h"

// Follows BattleCore's current battle, so the result may differ from one call to the next and is
// null between battles. Callers should fetch it anew and not keep it.
BattleExport* BattleExport::GetInstance() {
    const Battle* battle = BattleCore::CurBattle();
    return battle ? battle->GetBattleExport().get() : nullptr;
}

// Compares teams, not units: each unit of the controlled team passes, not just the controlled
// hero.
bool BattleExport::IsPlayerControl(const BattleActorExport* actor) {
    return actor && actor->GetTeamType() == BattleCore::GetControlBattleTeamType();
}

LegionType BattleExport::GetControlLegionType() {
    return BattleCore::GetControlLegionType();
}

// True only for a battle that is neither networked nor a replay. LockTargetByPos(),
// AddLocalBattleEvent() and TestChange() ask this before they touch the battle's state.
bool BattleExport::AllowsDirectChanges(const Battle& battle) {
    return !battle.IsNetMode() && !battle.IsReplaysMode();
}

void BattleExport::OnInit(Battle* battle) {
    // Fetches one settings row and logs an error if it is absent. The callers below then skip the
    // assignment, so the member keeps the value it had.
    const auto setting = [](BattleCongfigType type, const char* errorMessage) {
        const auto* row = BattleRowOf<ResBattleSettingDescExport>(static_cast<int>(type));
        if (!row) LogUtils::LogError(errorMessage);
        return row;
    };
    m_Battle = battle;
    if (const auto* row =
            setting(BattleCongfigType::BATTLECONFIGTYPE_NETPARAM,
                    "ResBattleSettingDescExport is null ID: BATTLECONFIGTYPE_NETPARAM")) {
        m_MySyncPosDistance = row->GetParam(0);
        m_OtherSyncPosDistance = row->GetParam(1);
    }
    if (const auto* row = setting(BattleCongfigType::BATTLECONFIG_HIDE_IN_FOG_DELAY_TIMEPARARM,
                                  "ResBattleSettingDescExport is null ID: "
                                  "BATTLECONFIG_HIDE_IN_FOG_DELAY_TIMEPARARM"))
        m_HideInFogDelayTime = row->GetParam(0);
}

// The battle is not deleted, since this class only borrows it. The lists hold raw pointers to
// facades and must be emptied at the same time, or lookups would still reach them.
void BattleExport::OnUnInit() {
    m_Battle = nullptr;
    m_TeamList.Clear();
    m_SkillFieldList.Clear();
}

BattleTeamExport* BattleExport::GetTeam(BattleTeamType teamType) const {
    // Teams without an owner are skipped, so a team returned from here had an owner at the time of
    // the call. GetControlBattleActors() relies on that.
    for (BattleTeamExport* team : m_TeamList)
        if (team->GetOwner() && team->GetOwner()->GetTeamType() == teamType) return team;
    return nullptr;
}

BattleTeamExport* BattleExport::GetControlBattleTeam() const {
    return GetTeam(BattleCore::GetControlBattleTeamType());
}

BattleActorExport* BattleExport::GetControlBattleActor() const {
    const BattleTeamExport* team = GetControlBattleTeam();
    return team ? team->GetControlHero() : nullptr;
}

BattleSpawnExport* BattleExport::GetBattleSpawnExport() const {
    return m_Battle ? m_Battle->GetBattleSpawnMgr()->GetBattleSpawnExport() : nullptr;
}

const TList<SkillFieldExport*>& BattleExport::GetAllSkillField() {
    // The list is a member that each call rebuilds. The returned reference therefore changes with
    // the next call, and a caller that wants to keep the result must copy it.
    m_SkillFieldList.Clear();
    if (m_Battle)
        for (SkillField* field : m_Battle->GetSkillMgr()->GetActiveSkillField())
            if (field->IsActive()) m_SkillFieldList.Add(field->GetSkillFieldExport());
    return m_SkillFieldList;
}

// Points into the statistics manager, so it stays valid only as long as the battle does, and its
// contents may change as the battle goes on.
const CSStatisticsBattle* BattleExport::GetCSStatisticsBattle() const {
    return m_Battle ? &m_Battle->GetBattleStatisticsMgr()->GetCSStatisticsBattle() : nullptr;
}

BattleCoreRunStatus BattleExport::GetBattleCoreRunStatus() {
    return BattleCore::Ins() ? BattleCore::Ins()->GetRunStatus() : BattleCoreRunStatus{};
}

// The cast yields null if the current battle has a handler of another kind, so callers must expect
// null even while a battle is running.
PVPBattleNetHandler* BattleExport::GetPVPBattleHandler() {
    const Battle* battle = BattleCore::CurBattle();
    return battle ? dynamic_cast<PVPBattleNetHandler*>(battle->GetPVPBattleHandler()) : nullptr;
}

PVPBattleServerReplayHandler* BattleExport::GetBattleServerReplayHandler() const {
    // A dynamic_cast of a null pointer gives null, so this one test covers both a missing battle
    // and a battle of another type.
    const auto* battle = dynamic_cast<const PVPMobaServerReplayBattle*>(m_Battle);
    return battle ? battle->GetServerReplayHandler() : nullptr;
}

// The span does not own its bytes: it refers to data of the battle's dump and must not outlive it.
// It is empty for a battle that is not a server replay.
std::span<const uint8_t> BattleExport::GetBattleLastMd5() const {
    const auto* battle = dynamic_cast<const PVPMobaServerReplayBattle*>(m_Battle);
    return battle ? battle->GetPvpBattleDump()->GetLastMd5() : std::span<const uint8_t>();
}

// Picks the living enemy that best fits a point, makes it the locked target of the controlled
// hero's AI and returns its facade. It first searches a circle around the point, then a rectangle
// in the direction from the hero to the point. A null result leaves an earlier lock in place.
BattleActorExport* BattleExport::LockTargetByPos(const LogicVector3& lPos) {
    constexpr int kReach = 200000, kEnemies = static_cast<int>(TeamLegionType::LEGION_ENEMY),
                  kTeam = static_cast<int>(BattleTeamType::BLUE);
    const BattleActorExport* facade = GetControlBattleActor();
    BattleActor* const hero = facade ? facade->GetBattleActor() : nullptr;
    // The order of the tests matters, because the last one dereferences m_Battle. A hero can only
    // come from m_TeamList, so m_Battle has to be set whenever that list holds teams.
    if (!hero || hero->IsDead() || !AllowsDirectChanges(*m_Battle)) return nullptr;
    const auto* parameters = BattleRowOf<ResGlobalSystemParametersDescExport>(
        static_cast<int>(GlobalParameterType::GLOBALPARAMETERE_LOCK_TARGET_PARAM));
    if (!parameters) return nullptr;

    TList<BattleActor*> found;
    // The point from which distances are compared: the given position after a hit in the circle,
    // the hero's position after the fallback search.
    LogicVector3 from = lPos;
    BattleMapUtils::FindMapActorsByCircle(found, m_Battle, lPos, parameters->GetParameterValue(0),
                                          kTeam, kEnemies, true);
    if (found.Count() == 0) {
        // Has to be set before the direction is worked out, since the subtraction below uses it as
        // the start point.
        from = hero->GetPosition();
        LogicVector3 dir = lPos - from;
        dir.NormalizeD4();
        BattleMapUtils::FindMapActorsByRect(found, m_Battle, lPos, dir,
                                            parameters->GetParameterValue(1), kReach, kTeam,
                                            kEnemies, true);
    }
    BattleActor* nearest = nullptr;
    int minDistance = 0;
    for (BattleActor* actor : found) {
        // The searches may return units that are no longer alive, so found can be non-empty and
        // still give no target.
        if (!actor->IsALive()) continue;
        const int distance = BattleUtils::GetPositionDistance(actor->GetPosition(), from);
        // The test on nearest lets the first candidate in although minDistance starts at 0. Ties
        // keep the earlier unit: distances 500, 300 and 300 select the second.
        if (nearest && distance >= minDistance) continue;
        nearest = actor;
        minDistance = distance;
    }
    if (!nearest) return nullptr;
    hero->GetAISystem()->lockTrget = nearest;
    return nearest->GetBattleActorExport();
}

void BattleExport::AddBattleEvent(const BattleEventInput& input) {
    if (m_Battle) m_Battle->GetBattleEventMgr()->AddAsynBattleEvent(input);
}

// Queues the event on the synchronous path and drops it without notice in a networked battle or a
// replay. AddBattleEvent() uses the asynchronous path and has no such limit.
void BattleExport::AddLocalBattleEvent(const BattleEventInput& input) {
    if (m_Battle && AllowsDirectChanges(*m_Battle))
        m_Battle->GetBattleEventMgr()->AddSyncBattleEvent(input);
}

bool BattleExport::IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const {
    return m_Battle && m_Battle->GetBattleEventMgr()->IsContainCmd(teamType, cmdId);
}

namespace {

// Shared by both GetCmdRuntimeInfo queries. Only one of the two targets is written: atkTarget for
// an attack, moveTarget for other orders. The caller must look at type before it uses either.
bool GetOrderInfo(const CmdRuntime* order, CmdRuntimeType& type, bool& canShow,
                  LogicVector3& moveTarget, BattleActorExport*& atkTarget, bool& bPlayerOp) {
    if (!order) return false;
    const BattleActor* target = order->GetAtkTarget();
    type = order->GetCmdRuntimeType();
    canShow = order->CanShowEffect();
    bPlayerOp = order->IsPlayerOp();
    if (type != CmdRuntimeType::ATTACK) {
        moveTarget = order->GetMoveTarget();
        return true;
    }
    if (target) atkTarget = target->GetBattleActorExport();
    // An attack whose target is gone counts as a failure, though type, canShow and bPlayerOp have
    // been written by then. Outputs are therefore only meaningful after true.
    return target != nullptr;
}

// Takes a null battle as well, so the order queries below need a single check on the result.
const BattleTeamCmdSystem* OrdersOf(const Battle* battle, BattleTeamType teamType) {
    const BattleTeam* team = battle ? battle->GetTeam(teamType) : nullptr;
    return team ? team->GetBattleTeamCmdSystem() : nullptr;
}

}  // namespace

// Finds the order by its own id, while the variant below finds it by the object id of a unit.
// False means that no usable order was found.
bool BattleExport::GetCmdRuntimeInfo(BattleTeamType teamType, int cmdUID, CmdRuntimeType& type,
                                     bool& canShow, LogicVector3& moveTarget,
                                     BattleActorExport*& atkTarget, bool& bPlayerOp) const {
    const BattleTeamCmdSystem* orders = OrdersOf(m_Battle, teamType);
    return orders && GetOrderInfo(orders->GetCmdRuntimeByCmdID(cmdUID), type, canShow, moveTarget,
                                  atkTarget, bPlayerOp);
}

bool BattleExport::GetCmdRuntimeInfoByActorObjId(BattleTeamType teamType, int actorObjId,
                                                 CmdRuntimeType& type, bool& canShow,
                                                 LogicVector3& moveTarget,
                                                 BattleActorExport*& atkTarget,
                                                 bool& bPlayerOp) const {
    const BattleTeamCmdSystem* orders = OrdersOf(m_Battle, teamType);
    return orders && GetOrderInfo(orders->GetCmdRunTimeByActorId(actorObjId), type, canShow,
                                  moveTarget, atkTarget, bPlayerOp);
}

// An unknown order gives the value-initialised type, which a caller cannot tell from a real order
// of that type. GetCmdRuntimeInfo() reports the difference.
CmdRuntimeType BattleExport::GetCmdRuntimeType(BattleTeamType teamType, int cmdUID) const {
    const BattleTeamCmdSystem* orders = OrdersOf(m_Battle, teamType);
    const CmdRuntime* order = orders ? orders->GetCmdRuntimeByCmdID(cmdUID) : nullptr;
    return order ? order->GetCmdRuntimeType() : CmdRuntimeType{};
}

void BattleExport::OnChangeBattleControlTeam(LegionType oldLegionType,
                                             LegionType newLegionType) const {
    // The watch towers are told only in a replay that is not networked, and only if the battle has
    // a facade for them.
    if (IsReplaysMode() && !IsNetMode() && GetBattleWatchTowerExport())
        GetBattleWatchTowerExport()->OnChangeControlTeam(oldLegionType, newLegionType);
}

void BattleExport::SetServersCurrentFrame(int nServerFrame) {
    if (m_Battle) m_Battle->GetBattleClock()->SetServersCurrentFrame(nServerFrame);
}

void BattleExport::SetWatchBattleServerEndFrame(int frame) {
    if (m_Battle) m_Battle->GetBattleClock()->SetWatchServerEndFrame(frame);
}

void BattleExport::SetBattleID(uint64_t ullBattleID) {
    if (m_Battle) m_Battle->SetBattleID(ullBattleID);
}

void BattleExport::SetBsRoomID(int roomID) {
    if (m_Battle) m_Battle->SetBsRoomID(roomID);
}

void BattleExport::SetGcRoomID(int roomID) {
    if (m_Battle) m_Battle->SetGcRoomID(roomID);
}

void BattleExport::SetFrameEventNotify(CSBattleFrameEventNotify* notify) {
    if (m_Battle) m_Battle->SetFrameEventNotify(notify);
}

void BattleExport::SetAudienceLeaveFlag(bool bExit) {
    if (m_Battle) m_Battle->SetAudienceLeaveFlag(bExit);
}

void BattleExport::SetNetPacketProto(int frame, std::span<const uint8_t> packet) const {
    // The dump is optional; packets are dropped when the battle keeps none.
    if (BattleDump* dump = m_Battle ? m_Battle->GetBattleDump() : nullptr)
        dump->SetNetPacketProto(frame, packet);
}

int BattleExport::GetMaxGapsBetweenBuild() {
    return BattleSpawnUtils::m_MaxGapsBetweenBuild;
}

const TList<BattleActorExport*>& BattleExport::GetControlBattleActors() const {
    // Returned by reference when no team is under control, so it must outlive the call.
    static const TList<BattleActorExport*> none;
    BattleTeamExport* team = GetControlBattleTeam();
    // GetOwner() needs no check, because GetTeam() only returns teams that have one.
    return team ? team->GetControlHero(team->GetOwner()->GetTeamGroupType()) : none;
}

int BattleExport::GetKillStatisticsByType(LegionType legionType, BattleActorType actorType) const {
    return m_Battle
               ? m_Battle->GetBattleStatisticsMgr()->GetKillSatisticsByType(legionType, actorType)
               : 0;
}

int BattleExport::GetOccupationPointHp(LegionType legionType) const {
    return m_Battle ? m_Battle->GetBattleStatisticsMgr()->GetOccupationPointHp(legionType) : 0;
}

int BattleExport::GetRegionActorDeadBodyCount(const LogicVector3& center, int radius,
                                              LegionType legionType) const {
    return m_Battle ? m_Battle->GetBattleDeadBodyMgr()->GetRegionActorDeadBodyCount(center, radius,
                                                                                    legionType)
                    : 0;
}

// Tells when the first group of the given type will next appear for a team, and where. False means
// there is nothing to count down; remainTime is then 0 and centerPos is unchanged.
bool BattleExport::GetSpawnMgrRemainTime(BattleTeamType teamType, GroupDescType type,
                                         int& remainTime, LogicVector3& centerPos) const {
    remainTime = 0;
    if (!m_Battle) return false;
    const auto& groups = m_Battle->GetBattleSpawnMgr()->GetGroupInfoList();
    // Used as an index below. A negative value would become a very large size_t, so the single
    // comparison with the size rejects it too.
    const auto team = static_cast<size_t>(teamType);
    if (team >= groups.size()) return false;
    for (const auto& group : groups[team]) {
        const GroupConfig* config = group->groupSpawnOne;
        if (!config || config->chGroupType != static_cast<int>(type)) continue;
        // Ends the search instead of moving on: while the first matching group has living units,
        // later groups of the same type are not considered.
        if (group->curLiveCnt > 0) return false;
        // A group that has spawned before is due one interval after its last refresh, a new one at
        // its birth time. With an interval of 30000, a last refresh at 60000 and a battle time of
        // 70000, 20000 remains. At a battle time of 95000 the difference is -5000 and the result
        // is held at 0.
        const int next =
            group->hasBrith ? group->refreshInterval + group->lastRefreshTime : group->birthTime;
        remainTime = std::max(0, next - m_Battle->GetBattleAccuTime());
        centerPos = {config->stCenterPos.X, config->stCenterPos.Y, config->stCenterPos.Z};
        return true;
    }
    return false;
}

int BattleExport::GetAramParam(const BattleActorExport* beAttacker,
                               SkillAttackType skillAttackType) const {
    return m_Battle && beAttacker
               ? m_Battle->GetDamageCalculator()->GetArmorParam(beAttacker, skillAttackType)
               : 0;
}

bool BattleExport::GetReplaceEffectID(int effectId, int& replaceEffectId) {
    return BattleEffect::GetReplaceEffectID(effectId, replaceEffectId);
}

// Runs two passes, ground units with false and air units with true. Both write into the same info,
// so the caller gets one combined layout object; without a battle it stays untouched.
void BattleExport::CalcFormationPos(int ground_shortCnt, int ground_longCnt, int air_shortCnt,
                                    int air_longCnt, BattleFormationRunInfo& info) const {
    if (!m_Battle) return;
    BattleFormationSystem& formations = *m_Battle->GetBattleFormationSystem();
    formations.CalcFormationPos(ground_shortCnt, ground_longCnt, false, info);
    formations.CalcFormationPos(air_shortCnt, air_longCnt, true, info);
}

// Both facades must exist and still wrap a unit. An empty facade fails the condition and does not
// reach SkillUtils.
bool BattleExport::IsSkillTargetConditions(SkillTargetType skillTargetType,
                                           const BattleActorExport* owner,
                                           const BattleActorExport* target) {
    return owner && target && owner->GetBattleActor() && target->GetBattleActor() &&
           SkillUtils::IsSkillTargetConditions(skillTargetType, owner->GetBattleActor(),
                                               target->GetBattleActor());
}

// The skill is optional: without one, the check runs with a null owner. The target is required.
bool BattleExport::IsSkillCanAtkTargetByActorType(SkillAtkActorType atkActorType,
                                                  const BattleActorExport* target,
                                                  const MobaSkillExport* mobaSkillExport) {
    return target && target->GetBattleActor() &&
           BattleActorUtils::IsCanAtkTargetByType(
               atkActorType, target->GetBattleActor(),
               mobaSkillExport ? mobaSkillExport->GetOwner() : nullptr);
}

void BattleExport::SetMapFogViewType(MapFogViewType type) {
    if (m_Battle) m_Battle->GetMapMgr()->m_MapFogMgr->SetMapFogViewType(type);
}

void BattleExport::OnBattleResult(BattleRusult result) {
    if (m_Battle) m_Battle->OnBattleResult(result, false);
}

void BattleExport::RestartBattle() {
    if (m_Battle) m_Battle->RestartBattle();
}

// Goes from player id to team through BattleUtils and hands out the facade, so callers do not get
// the team object itself.
BattleTeamExport* BattleExport::GetTeamByPlayerID(int playerID) const {
    const BattleTeam* team =
        m_Battle ? BattleUtils::GetTeamByPlayerID(m_Battle, playerID) : nullptr;
    return team ? team->GetBattleTeamExport() : nullptr;
}

BattleActorExport* BattleExport::GetInst(int iObjectID) const {
    return m_Battle ? BattleActorExport::Of(m_Battle->GetActorMgr()->GetInst(iObjectID)) : nullptr;
}

int BattleExport::GetRemainRevivalTime(const BattleActorExport* actor) const {
    return actor ? actor->GetRemainRevivalTime() : 0;
}

// Defines a const getter that reads through m_Battle. Without a battle, {} gives the zero value of
// the return type: 0, false, null or an empty string. The last argument is pasted after
// m_Battle->, so it may be a chain of calls or an expression such as a comparison or a product:
// end frame 200 with a frame delay of 50 gives an end time of 10000. Only m_Battle is checked, so
// each manager in a chain must exist as long as the battle does.
#define FORWARD(Type, Name, value)    \
    Type BattleExport::Name() const { \
        if (!m_Battle) return {};     \
        return m_Battle->value;       \
    }
// the battle and its state
FORWARD(uint64_t, GetBattleID, GetBattleID())
FORWARD(int, GetBattleSceneID, GetBattleSceneID())
FORWARD(int, GetBattleLevelID, GetCreateParams()->stSceneParams.iLevelID)
FORWARD(BattleSceneType, GetBattleSceneType, GetBattleSceneType())
FORWARD(int, GetVsMode, GetVsMode())
FORWARD(const MobaPvpConfig*, GetMobaPvpConfig, GetMobaPvpConfig())
FORWARD(BATTLEPHASE, GetCurBattlePhase, GetCurBattlePhase())
FORWARD(BattleRusult, GetBattleRusult, GetBattleRusult())
FORWARD(bool, IsBattleFinished, IsBattleFinished())
FORWARD(int, GetBattleAccuTime, GetBattleAccuTime())
FORWARD(int, GetBattleVisualTime, GetBattleVisualTime())
FORWARD(int, GetBattleCountDownTime, GetBattleClock()->GetBattleCountDownTime())
FORWARD(int, GetCurrentFrame, GetCurrentFrame())
// orders
FORWARD(int, GetFormationCellSize, GetMapMgr()->GetCurrentMap()->GetMapCellSize())
// objects on the map
FORWARD(const TList<GoldMineRunConfig*>*, GetGlodMineRunConfig,
        GetGoldMineMgr()->GetGlodMineRunConfig())
FORWARD(BattleActorGateExport*, GetBattleActorGateExport, GetGateMgr()->GetBattleActorGateExport())
FORWARD(BattleWatchTowerExport*, GetBattleWatchTowerExport,
        GetWatchTowerMgr()->GetBattleWatchTowerExport())
FORWARD(BattleDeadBodyExport*, GetDeadBodyExport, GetBattleDeadBodyMgr()->GetDeadBodyExport())
// day, night and fog
FORWARD(NightDayType, GetCurNightDayType, GetBattleNightDayMgr()->GetCurNightDayType())
FORWARD(int, GetNightDayDuraTime, GetBattleNightDayMgr()->GetCurDuraTime())
FORWARD(int, GetLightDayPeriod, GetBattleNightDayMgr()->GetLightDayPeriod())
FORWARD(bool, GetSalarEclipseTrigger, GetBattleNightDayMgr()->GetSalarEclipseTrigger())
FORWARD(int, GetSalarEclipseStartTime, GetBattleNightDayMgr()->GetSalarEclipseStartTime())
FORWARD(int, GetSalarEclipseTotleTime, GetBattleNightDayMgr()->GetSalarEclipseTotleTime())
FORWARD(bool, GetNeedOpenMapFog, GetCreateParams()->stSceneParams.chMapFogOn == 1)
FORWARD(std::string, GetMapFogFile, GetResMobaSceneDesc()->GetFogPath())
FORWARD(MapFogViewType, GetMapFogViewType, GetMapMgr()->m_MapFogMgr->GetMapFogViewType())
// the network
FORWARD(bool, IsNetMode, IsNetMode())
FORWARD(bool, IsReplaysMode, IsReplaysMode())
FORWARD(bool, IsAudienceMode, IsAudienceMode())
FORWARD(bool, IsLogicBlock, IsLogicBlock())
FORWARD(bool, IsDisplayBlock, IsDisplayBlock())
FORWARD(int, GetBattleServerFrame, GetBattleClock()->GetServersCurrentFrame())
FORWARD(int, GetBattleServerTime, GetBattleServerTime())
FORWARD(int, GetWatchBattleServerEndFrame, GetBattleClock()->GetWatchServerEndFrame())
FORWARD(int, GetWatchBattleServerEndTime,
        GetBattleClock()->GetWatchServerEndFrame() * BattleClock::m_PFrameDelayTime)
FORWARD(int, GetLoginWatchType, GetLoginWatchType())
FORWARD(bool, GetAudienceLeaveFlag, GetAudienceLeaveFlag())
FORWARD(CSBattleFrameEventNotify*, GetFrameEventNotify, GetFrameEventNotify())
FORWARD(int, GetBsRoomID, GetBsRoomID())
FORWARD(int, GetGcRoomID, GetGcRoomID())
#undef FORWARD

BattleLevelType BattleExport::GetBattleLevelType() const {
    // Written out instead of using FORWARD because the stored level type has to be converted
    // explicitly with braces.
    return m_Battle ? BattleLevelType{m_Battle->GetCreateParams()->stSceneParams.iLevelType}
                    : BattleLevelType{};
}

int BattleExport::GetFrameDelay() const {
    // Comes from a static member of BattleClock, so it gives the frame delay even when no battle
    // is set.
    return BattleClock::m_PFrameDelayTime;
}

void BattleExport::TestChange() {
    constexpr int kHealth = 1'000'000;
    // The team stays null without a battle or outside a local one, so the change below cannot
    // reach a networked battle or a replay.
    const BattleTeam* team = m_Battle && AllowsDirectChanges(*m_Battle)
                                 ? m_Battle->GetTeam(BattleTeamType::BLUE)
                                 : nullptr;
    // The count is tested first because element 0 is read next. Only the first unit of the team
    // gets the new base value for maximum health.
    if (team && team->GetActorList().Count() > 0)
        team->GetActorList()[0]->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_MAX_HP, kHealth,
                                                               ATTRADDTYPE::ATTRADD_BASE);
}

// Carried bodies are counted by the object id of the carrier, so the facade is needed only for its
// id.
int BattleExport::GetCarrayDeadBodyCnt(const BattleActorExport* actor) const {
    if (!m_Battle || !actor) return 0;
    return m_Battle->GetBattleDeadBodyMgr()->GetCarrayDeadBodyCntByActorObjectID(
        actor->GetObjectID());
}
