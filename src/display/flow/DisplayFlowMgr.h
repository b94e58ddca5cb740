#pragma once

#include <string>

#include "base/TList.h"
#include "display/flow/DisplayRunTimeFlow.h"
#include "foundation/IncreasObjPoolNode.h"

/// Runs display-only graphs, in step with the battle's frames.
class DisplayFlowMgr {
  public:
    DisplayFlowMgr();
    ~DisplayFlowMgr() { Uninit(); }

    /// Ends all graphs. The battle must still exist.
    void Uninit();
    /// Returns a number for StopFlow(), or 0 when nothing runs.
    int ExecuteFlow(const std::string& flow, const RuntimeFlowParam& param);
    void FrameTick(int tick);  // ms
    void StopFlow(int seqIndex);

  private:
    void Release(DisplayRunTimeFlow* flow);

    IncreasObjPoolNode<DisplayRunTimeFlow> m_Pool;
    TList<DisplayRunTimeFlow*> m_RunTimeFlowList;  // in the order of starting
    int m_NextIndex = 0;                           // the last number returned
};
