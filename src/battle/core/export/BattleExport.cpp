#include "battle/core/export/BattleExport.h"

#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GateMgr.h"
#include "battle/map/WatchTowerMgr.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/GlobalParameters.h"

BattleExport* BattleExport::GetInstance() {
    const Battle* battle = BattleCore::CurBattle();
    return battle ? battle->GetBattleExport().get() : nullptr;
}

bool BattleExport::IsPlayerControl(const BattleActorExport* actor) {
    return actor && actor->GetTeamType() == BattleCore::GetControlBattleTeamType();
}

LegionType BattleExport::GetControlLegionType() {
    return BattleCore::GetControlLegionType();
}

bool BattleExport::IsOpen(const Battle& battle) {
    return !battle.IsNetMode() && !battle.IsReplaysMode();
}

void BattleExport::OnUnInit() {
    m_Battle = nullptr;
    m_TeamList.Clear();
}

BattleTeamExport* BattleExport::GetTeam(BattleTeamType teamType) const {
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

BattleActorExport* BattleExport::LockTargetByPos(const LogicVector3& lPos) {
    constexpr int kReach = 200000, kEnemies = static_cast<int>(TeamLegionType::LEGION_ENEMY),
                  kTeam = static_cast<int>(BattleTeamType::BLUE);
    const BattleActorExport* facade = GetControlBattleActor();
    BattleActor* const hero = facade ? facade->GetBattleActor() : nullptr;
    if (!hero || hero->IsDead()) return nullptr;
    const auto* parameters =
        GameCoreDataMgr::Instance()->GetGameData<ResGlobalSystemParametersDescExport>(
            static_cast<int>(GlobalParameterType::GLOBALPARAMETERE_LOCK_TARGET_PARAM));
    if (!parameters) return nullptr;

    TList<BattleActor*> found;
    LogicVector3 from = lPos;
    BattleMapUtils::FindMapActorsByCircle(found, m_Battle, lPos, parameters->GetParameterValue(0),
                                          kTeam, kEnemies, true);
    if (found.Count() == 0) {
        from = hero->GetPosition();
        LogicVector3 dir = lPos - from;
        dir.NormalizeD4();
        BattleMapUtils::FindMapActorsByRect(found, m_Battle, lPos, dir,
                                            parameters->GetParameterValue(1), kReach, kTeam,
                                            kEnemies, true);
    }
    BattleActor* nearest = nullptr;
    int least = 0;
    for (BattleActor* actor : found) {
        if (!actor->IsALive()) continue;
        const int distance = BattleUtils::GetPositionDistance(actor->GetPosition(), from);
        if (nearest && distance >= least) continue;
        nearest = actor;
        least = distance;
    }
    if (!nearest) return nullptr;
    if (IsOpen(*m_Battle)) hero->GetAISystem()->lockTrget = nearest;
    return nearest->GetBattleActorExport();
}

void BattleExport::AddBattleEvent(const BattleEventInput& input) {
    if (m_Battle) m_Battle->GetBattleEventMgr()->AddAsynBattleEvent(input);
}

void BattleExport::AddLocalBattleEvent(const BattleEventInput& input) {
    if (m_Battle && IsOpen(*m_Battle)) m_Battle->GetBattleEventMgr()->AddSyncBattleEvent(input);
}

bool BattleExport::IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const {
    return m_Battle && m_Battle->GetBattleEventMgr()->IsContainCmd(teamType, cmdId);
}

bool BattleExport::GetCmdRuntimeInfo(BattleTeamType teamType, int cmdUID, CmdRuntimeType& type,
                                     bool& canShow, LogicVector3& moveTarget,
                                     BattleActorExport*& atkTarget, bool& bPlayerOp) const {
    const BattleTeam* team = m_Battle ? m_Battle->GetTeam(teamType) : nullptr;
    const CmdRuntime* order =
        team ? team->GetBattleTeamCmdSystem()->GetCmdRuntimeByCmdID(cmdUID) : nullptr;
    if (!order) return false;
    const BattleActor* target = order->GetAtkTarget();
    if (order->GetCmdRuntimeType() == CmdRuntimeType::ATTACK && !target) return false;
    type = order->GetCmdRuntimeType();
    canShow = order->CanShowEffect();
    bPlayerOp = order->IsPlayerOp();
    if (type == CmdRuntimeType::ATTACK)
        atkTarget = target->GetBattleActorExport();
    else
        moveTarget = order->GetMoveTarget();
    return true;
}

void BattleExport::OnBattleResult(BattleRusult result) {
    if (m_Battle) m_Battle->OnBattleResult(result, false);
}

void BattleExport::RestartBattle() {
    if (m_Battle) m_Battle->RestartBattle();
}

BattleTeamExport* BattleExport::GetTeamByPlayerID(int playerID) const {
    const BattleTeam* team =
        m_Battle ? BattleUtils::GetTeamByPlayerID(m_Battle, playerID) : nullptr;
    return team ? team->GetBattleTeamExport() : nullptr;
}

BattleActorExport* BattleExport::GetInst(int iObjectID) const {
    const BattleActor* actor = m_Battle ? m_Battle->GetActorMgr()->GetInst(iObjectID) : nullptr;
    return actor ? actor->GetBattleActorExport() : nullptr;
}

int BattleExport::GetRemainRevivalTime(const BattleActorExport* actor) const {
    return actor ? actor->GetRemainRevivalTime() : 0;
}

void BattleExport::GetFindRangeActors(TList<BattleActorExport*>& resObjects,
                                      const LogicVector3& center, int range, bool enableActorRadius,
                                      int myTeamType, int teamTag) const {
    resObjects.Clear();
    if (!m_Battle) return;
    TList<BattleActor*> found;
    BattleMapUtils::FindMapActorsByCircle(found, m_Battle, center, range, myTeamType, teamTag,
                                          enableActorRadius);
    for (const BattleActor* actor : found) resObjects.Add(actor->GetBattleActorExport());
}

bool BattleExport::IsPostionCanReach(const LogicVector3& pos) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->IsPostionCanReach(pos);
}

bool BattleExport::CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                                     LogicVector3& canReachPos, LogicVector3& dir,
                                     LogicVector3& lineEndPos) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->CanReachPosAndDir(
                           src, dst, canReachPos, dir, lineEndPos);
}

#define FORWARD(Type, Name, value)    \
    Type BattleExport::Name() const { \
        if (!m_Battle) return {};     \
        return m_Battle->value;       \
    }
BATTLE_READS(FORWARD)
FORWARD(int, GetBattleLevelID, GetCreateParams()->stSceneParams.iLevelID)
FORWARD(int, GetBattleAccuTime, GetBattleAccuTime())
FORWARD(int, GetCurrentFrame, GetCurrentFrame())
FORWARD(BATTLEPHASE, GetCurBattlePhase, GetCurBattlePhase())
FORWARD(BattleRusult, GetBattleRusult, GetBattleRusult())
FORWARD(bool, IsBattleFinished, IsBattleFinished())
FORWARD(bool, IsNetMode, IsNetMode())
FORWARD(bool, IsAudienceMode, IsAudienceMode())
FORWARD(int, GetBattleSceneID, GetBattleSceneID())
#undef FORWARD

BattleLevelType BattleExport::GetBattleLevelType() const {
    return m_Battle ? BattleLevelType{m_Battle->GetCreateParams()->stSceneParams.iLevelType}
                    : BattleLevelType{};
}

int BattleExport::GetFrameDelay() const {
    return BattleClock::m_PFrameDelayTime;
}

int BattleExport::GetMapY(const LogicVector3& pos) const {
    return m_Battle ? m_Battle->GetMapMgr()->GetCurrentMap()->GetPosY(pos) : 0;
}

bool BattleExport::GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->GetMapPosNormal(pos, normal);
}

int BattleExport::GetCarrayDeadBodyCnt(const BattleActorExport* actor) const {
    if (!m_Battle || !actor) return 0;
    return m_Battle->GetBattleDeadBodyMgr()->GetCarrayDeadBodyCntByActorObjectID(
        actor->GetObjectID());
}
