#include "battle/core/export/BattleExport.h"

#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"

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

#define FORWARD(Type, Name, value)                  \
    Type BattleExport::Name() const {               \
        return m_Battle ? m_Battle->value : Type{}; \
    }
FORWARD(int, GetBattleAccuTime, GetBattleAccuTime())
FORWARD(int, GetCurrentFrame, GetCurrentFrame())
FORWARD(BATTLEPHASE, GetCurBattlePhase, GetCurBattlePhase())
FORWARD(BattleRusult, GetBattleRusult, GetBattleRusult())
FORWARD(bool, IsBattleFinished, IsBattleFinished())
FORWARD(bool, IsNetMode, IsNetMode())
FORWARD(bool, IsAudienceMode, IsAudienceMode())
FORWARD(int, GetBattleSceneID, GetBattleSceneID())
#undef FORWARD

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
