#include "battle/core/export/BattleExport.h"

#include "battle/actors/BattleActor.h"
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
#include "battle/map/spawn/BattleDeadBodyMgr.h"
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
    hero->GetAISystem()->lockTrget = nearest;
    return nearest->GetBattleActorExport();
}

void BattleExport::AddBattleEvent(const BattleEventInput& input) {
    if (m_Battle) m_Battle->GetBattleEventMgr()->AddAsynBattleEvent(input);
}

#define FORWARD(Type, Name, value)                  \
    Type BattleExport::Name() const {               \
        return m_Battle ? m_Battle->value : Type{}; \
    }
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
