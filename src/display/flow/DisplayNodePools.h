#pragma once

#include <array>
#include <memory>

#include "battle/skills/display/CommandTypes.h"
#include "display/flow/RTFlowDisplayNode.h"

/// The nodes of one command, ready for use.
class DisplayNodePool {
  public:
    virtual ~DisplayNodePool() = default;
    virtual RTFlowDisplayNode* Alloc() = 0;
    virtual void Free(RTFlowDisplayNode* node) = 0;
    virtual int GetFreeNum() const = 0;
};

/// Nodes for all commands. So many are made at the start that a fight makes none.
class DisplayNodePools {
  public:
    static constexpr int kCommands = 36;
    static constexpr int kAtStart = 40, kMore = 20;

    DisplayNodePools();

    /// None for a number that is no command.
    RTFlowDisplayNode* Alloc(RTFlowDisplayCmdDefine cmd);
    void Free(RTFlowDisplayCmdDefine cmd, RTFlowDisplayNode* node);
    static const DisplayNodeRules& RulesOf(RTFlowDisplayCmdDefine cmd);
    int GetFreeNum(RTFlowDisplayCmdDefine cmd) const;

  private:
    std::array<std::unique_ptr<DisplayNodePool>, kCommands> m_Pools;  // from command 1
};
