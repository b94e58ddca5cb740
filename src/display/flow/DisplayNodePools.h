#pragma once

#include <array>
#include <memory>

#include "battle/skills/display/CommandTypes.h"
#include "display/flow/RTFlowDisplayNode.h"

/// Pool of the nodes for one command.
class DisplayNodePool {
  public:
    virtual ~DisplayNodePool() = default;
    virtual RTFlowDisplayNode* Alloc() = 0;
    virtual void Free(RTFlowDisplayNode* node) = 0;
    virtual int GetFreeNum() const = 0;
};

/// Pools the nodes of all commands. Enough are created in advance for a whole fight.
class DisplayNodePools {
  public:
    static constexpr int kCommands = 36;
    static constexpr int kInitialCount = 40, kGrowCount = 20;

    DisplayNodePools();

    /// Returns null for an unknown command.
    RTFlowDisplayNode* Alloc(RTFlowDisplayCmdDefine cmd);
    void Free(RTFlowDisplayCmdDefine cmd, RTFlowDisplayNode* node);
    static const DisplayNodeRules& RulesOf(RTFlowDisplayCmdDefine cmd);
    int GetFreeNum(RTFlowDisplayCmdDefine cmd) const;

  private:
    std::array<std::unique_ptr<DisplayNodePool>, kCommands> m_Pools;  // index 0 is command 1
};
