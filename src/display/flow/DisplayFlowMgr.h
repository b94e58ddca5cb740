#pragma once

#include <string>

#include "base/TList.h"
#include "display/flow/DisplayRunTimeFlow.h"
#include "foundation/IncreasObjPoolNode.h"

/// Runs the graphs that only draw, in step with the battle's frames.
class DisplayFlowMgr {
  public:
    DisplayFlowMgr();
    ~DisplayFlowMgr() { Uninit(); }

    /// Ends all of them. The battle they draw is still there.
    void Uninit();
    /// A number to stop it by; 0 when nothing runs.
    int ExecuteFlow(const std::string& flow, const RuntimeFlowParam& param);
    void FrameTick(int tick);  // ms
    void StopFlow(int seqIndex);

  private:
    void Release(DisplayRunTimeFlow* flow);

    IncreasObjPoolNode<DisplayRunTimeFlow> m_Pool;
    TList<DisplayRunTimeFlow*> m_RunTimeFlowList;  // as they started
    int m_NextIndex = 0;                           // the last one given out
};
