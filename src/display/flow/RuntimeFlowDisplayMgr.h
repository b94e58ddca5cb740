#pragma once

#include <memory>
#include <vector>

#include "battle/skills/display/DisplayCommands.h"
#include "display/Names.h"

class DisplayNodePools;
class RTFlowDisplayNode;

/// Runs what skills show. Each command gets a number, 1, 2, 3 and so on, by which its sender
/// changes and stops it; the number means that it was started, and not that it is seen.
class RuntimeFlowDisplayMgr {
  public:
    RuntimeFlowDisplayMgr();
    ~RuntimeFlowDisplayMgr();

    void OnInit();
    void OnUnInit();
    /// Seconds. After the units were moved, so that a node may move them on.
    void OnUpdate(float elaspedTime);
    void OnLateUpdate();

    /// 0 for an unknown command.
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input);
    /// Numbers that do not run any more are passed over, here and below.
    void StopDisplayFlow(int id);
    void StopAll();

    /// Tells a running node something:
    ///     Tell(id, &RTFlowDisplayNode::SendDisplayFlowParam_RectRayNode, curDir);
    template <class... Params, class... Args>
    void Tell(int id, void (RTFlowDisplayNode::*what)(Params...), const Args&... args) {
        if (RTFlowDisplayNode* node = Find(id)) (node->*what)(args...);
    }

    const DisplayNodePools& GetPools() const { return *m_Pools; }

  private:
    struct Running {
        int id;
        RTFlowDisplayCmdDefine cmd;
        RTFlowDisplayNode* node;
    };
    std::vector<Running>::iterator Place(int id);
    RTFlowDisplayNode* Find(int id);

    std::unique_ptr<DisplayNodePools> m_Pools;
    std::vector<Running> m_RTFlowNodeList;  // as they were started, so by number
    int m_NextInsID = 0;                    // the last one given out
};
