#pragma once

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// Orders to a unit's behaviour tree. An order for this frame lasts for one run of the tree; a
/// delayed one stays until it is removed.
class ActorAICmdSystem {
  public:
    void OnCreate(BattleActor* actor) { m_Owner = actor; }
    void Init() {}
    void Clear();

    /// For this frame. The tree keeps reading `param`, so it must outlive the call.
    void PostMessage(Bev_Command cmd);
    void PostMessage(Bev_Command cmd, CmdCastSkillParam* param);
    void PostMessage(Bev_Command cmd, CmdCastNormalSkillParam* param);
    /// Delayed; only for casts of skills.
    void SendMessage(Bev_Command cmd, CmdCastSkillParam* param);

    bool HasCurFrameCmd(Bev_Command cmd) const { return m_CurFrameCmdList.Contains(cmd); }
    void RemoveCurCmd(Bev_Command cmd) { m_CurFrameCmdList.Remove(cmd); }
    void ClearAllCurFrameCmd();
    bool HasDelayFrameCmd(Bev_Command cmd) const { return m_DelayFrameCmdList.Contains(cmd); }
    void RemoveDelayCmd(Bev_Command cmd) { m_DelayFrameCmdList.Remove(cmd); }
    void AddCurFrameCmd(Bev_Command cmd);
    void AddDelayFrameCmd(Bev_Command cmd);

    void State(StateVisitor& visit) const;

  private:
    BattleActor* m_Owner = nullptr;
    TList<Bev_Command> m_CurFrameCmdList;
    TList<Bev_Command> m_DelayFrameCmdList;
};
