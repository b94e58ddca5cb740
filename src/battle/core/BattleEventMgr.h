#pragma once

#include "battle/core/BattleEventInput.h"

/// The only way to tell a running battle anything. Orders take effect in the next command step,
/// so that every device plays the same battle.
class BattleEventMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();

    /// From the player at this device. In networked play it goes to the server and comes back in a
    /// frame of his.
    void AddAsynBattleEvent(const BattleEventInput& input);
    /// From the battle itself, and from the server.
    void AddSyncBattleEvent(BattleEventInput input);
    /// Whether the player here has given such an order since the last command step.
    bool IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const;
    void OnFixedUpdate(int delayTime);

    void State(StateVisitor& visit) const;

  private:
    // By kind of order; what has no rule does nothing.
    template <class Args>
    void Run(BattleTeamType /*teamType*/, const Args& /*args*/) {}
    void Run(BattleTeamType teamType, const BattleEventArgs_MoveForward& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_Attack& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_AFloor& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_MoveOut& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_SetAssemblyPos& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_SwitchTeamGroup& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_ChangeTeamGroup& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_Building& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_SpyPoint& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_TeamSetting& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_Surrender& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_GmCmd& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_GmScaleTimeCmd& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_GameEndNotify& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_EventNotify& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_RefudeCmd& args);
    void Run(BattleTeamType teamType, const BattleEventArgs_SwitchCastSkillRModeCmd& args);

    Battle* m_Battle = nullptr;
    TList<BattleEventInput> m_BattleEventInputList;       ///< for the next command step
    TList<BattleEventInput> m_BattleCacheEventInputList;  ///< the player's own since the last one
};
