#pragma once

#include "battle/skills/flow/RuntimeFlow.h"
#include "display/Names.h"

/// A graph that only draws: what a buff, a death or an arrival looks like. It stands beside the
/// battle, and no node that decides anything runs in it.
class DisplayRunTimeFlow final : public RuntimeFlowBase {
  public:
    void OnStart(const RuntimeFlowParam& param, int seqIndex) override;
    bool StartExecute(const FlowTemplate& flowTemplate, int speed) override;
    bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) override;
    void OnFixedUpdate(int tick);
    void OnEnd() override;
    void OnRelease() override;
    bool IsFinished() const { return m_ActiveNodeList.Count() == 0; }

  private:
    TList<BaseNode*> m_ActiveNodeList;  // as they started
    int m_Rounds = 0;                   // starts of the start node within this step
    uint16_t m_NodeInsIdCnt = 0;
};
