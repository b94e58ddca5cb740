#pragma once

#include "battle/core/BattleEventInput.h"

/// Takes the orders to a running battle, except those to a single unit: see BattleActorEventMgr.
/// They take effect in the next command step, so that every device plays the same battle.
class BattleEventMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();

    /// Adds an order of the player at this device. In networked play it is sent to the server, and
    /// takes effect when it comes back in a frame.
    void AddAsynBattleEvent(const BattleEventInput& input);
    /// Adds an order of the battle itself, or of the server.
    void AddSyncBattleEvent(BattleEventInput input);
    /// True when the player at this device has given such an order since the last command step.
    bool IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const;
    void OnFixedUpdate(int delayTime);

    void State(StateVisitor& visit) const;

  private:
    // One overload for each kind of order that has an effect.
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
    TList<BattleEventInput> m_BattleCacheEventInputList;  ///< the player's own since the last step
};
