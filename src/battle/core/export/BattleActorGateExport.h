#pragma once

#include "base/LogicVector3.h"
#include "battle/Fwd.h"

/// A gate as screens see it.
struct GateRunConfigExport {
    int index = 0;
    int m_ResID = 0;  ///< its kind
    LogicVector3 m_GatePos;
    LogicVector3 m_GateFaceDir;
    GateState captureState{};
    BattleTeamType curTeam{};
    int m_GateWidth = 0;
    int m_GateHeight = 0;
    BattleActorExport* teamGateActor = nullptr;
};

/// Facade of a map's gates for screens.
class BattleActorGateExport {
  public:
    void OnInit(GateMgr* gateMgr) { m_GateMgr = gateMgr; }
    void OnUnInit() { m_GateMgr = nullptr; }

    TList<GateRunConfigExport> GetGateRunConfigList(BattleTeamType battleTeamType) const;
    /// Leaves both outputs unchanged when there is no such gate.
    void GetGatePos(int index, LogicVector3& gatePosition, LogicVector3& gateFaceDir) const;

  private:
    GateMgr* m_GateMgr = nullptr;
};
