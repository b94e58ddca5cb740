#pragma once

#include "battle/skills/flow/RuntimeFlow.h"
#include "display/Fwd.h"

/// A display-only graph, for the effects of buffs, deaths and arrivals. It runs outside the battle
/// and must not contain logic nodes.
class DisplayRunTimeFlow final : public RuntimeFlowBase {
  public:
    void OnStart(const RuntimeFlowParam& param, int seqIndex) override;
    bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) override;
    void OnFixedUpdate(int tick);
    void OnEnd() override;
    void OnRelease() override;
    bool IsFinished() const { return m_ActiveNodeList.Count() == 0; }

  private:
    TList<BaseNode*> m_ActiveNodeList;  // in the order of starting
    int m_Rounds = 0;                   // how often the start node ran in this step
    uint16_t m_NodeInsIdCnt = 0;
};
