#pragma once

#include <memory>
#include <vector>

#include "battle/skills/display/DisplayCommands.h"
#include "display/Fwd.h"

class DisplayNodePools;
class RTFlowDisplayNode;

/// Runs the display commands of skills. Each command gets a number (1, 2, 3, ...), with which its
/// sender changes and stops it. A number does not mean that anything is visible.
class RuntimeFlowDisplayMgr {
  public:
    RuntimeFlowDisplayMgr();
    ~RuntimeFlowDisplayMgr();

    void OnInit();
    void OnUnInit();
    /// Takes seconds. Call it after the units were moved, as nodes may move them further.
    void OnUpdate(float elaspedTime);
    void OnLateUpdate();

    /// Returns 0 for an unknown command.
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input);
    /// Ignores numbers that are no longer running, as do all functions below.
    void StopDisplayFlow(int id);
    void StopAll();

    /// Calls a method of a running node:
    ///     Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_RectRayNode, curDir);
    template <class... Params, class... Args>
    void Notify(int id, void (RTFlowDisplayNode::*what)(Params...), const Args&... args) {
        if (RTFlowDisplayNode* node = Find(id)) (node->*what)(args...);
    }

    const DisplayNodePools& GetPools() const { return *m_Pools; }

  private:
    struct Running {
        int id;
        RTFlowDisplayCmdDefine cmd;
        RTFlowDisplayNode* node;
    };
    std::vector<Running>::iterator FindRunning(int id);
    RTFlowDisplayNode* Find(int id);

    std::unique_ptr<DisplayNodePools> m_Pools;
    std::vector<Running> m_RTFlowNodeList;  // sorted by number
    int m_NextInsID = 0;                    // the last number returned
};
