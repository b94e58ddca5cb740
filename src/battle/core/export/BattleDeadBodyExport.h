#pragma once

#include "base/LogicVector3.h"
#include "battle/Fwd.h"

/// A body as screens see it.
struct BattleDeadBodyInfoExport {
    int iObjectID = 0;
    LegionType legionType{};
    BattleTeamType teamType{};
    LogicVector3 position;
    int level = 0;
    int iObjectIDSrcActor = 0;
    BattleActorExport* srcActor = nullptr;  ///< null for bodies that a skill has placed
};

/// Facade of the dead bodies on a map for screens.
class BattleDeadBodyExport {
  public:
    void OnInit(BattleDeadBodyMgr* deadBodyMgr) { m_DeadBodyMgr = deadBodyMgr; }
    void OnUnInit() { m_DeadBodyMgr = nullptr; }

    /// Returns visible bodies of units.
    TList<BattleDeadBodyInfoExport> GetDeadBodyList() const;
    TList<BattleDeadBodyInfoExport> GetDeadBodyListByLegionType(LegionType legionType) const;

    void OnShowActorBody(const DeadBodyInfo& body) const;
    void OnHideActorBody(int iObjectID) const;
    void OnCarryDeadBodyChange(BattleActorExport* actor, int lastCnt, int iMaxCnt) const;

  private:
    BattleDeadBodyMgr* m_DeadBodyMgr = nullptr;
};
