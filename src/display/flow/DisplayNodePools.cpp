/*
 * Links each command number to a pool of its node class and to the rules for its nodes. One table
 * supplies both: the constructor builds the pools from it in order, and a check at compile time
 * makes sure that row i belongs to command i + 1, so lookups just subtract 1. Alloc() tests the
 * range of the command, while Free(), RulesOf() and GetFreeNum() need a valid one from the caller.
 */
#include "display/flow/DisplayNodePools.h"

#include "display/flow/BeamNodes.h"
#include "display/flow/EffectNodes.h"
#include "display/flow/FlyNodes.h"
#include "display/flow/LineNodes.h"
#include "display/flow/MoveNodes.h"
#include "display/flow/PhaseNodes.h"
#include "display/flow/ViewNodes.h"
#include "foundation/IncreasObjPoolNode.h"
#include "tables/lobby/LevelOfDetail.h"

using enum LODEffectType;

namespace {

// Hides the node class behind DisplayNodePool, so that pools of different classes fit into one
// array.
template <class Node>
class PoolOf : public DisplayNodePool {
  public:
    PoolOf() { m_Nodes.PreInst(DisplayNodePools::kInitialCount, DisplayNodePools::kGrowCount); }
    ~PoolOf() override { m_Nodes.Clean(); }
    RTFlowDisplayNode* Alloc() override { return m_Nodes.Alloc(); }
    // The cast is unchecked. It holds as long as a node is freed under the same command that it
    // was allocated with.
    void Free(RTFlowDisplayNode* node) override { m_Nodes.Free(static_cast<Node*>(node)); }
    int GetFreeNum() const override { return m_Nodes.GetFreeObjNum(); }

  private:
    IncreasObjPoolNode<Node> m_Nodes;
};

// One row of the table. makePool is a plain function pointer, so the table can be constexpr
// although the pools are only created at run time.
struct Command {
    RTFlowDisplayCmdDefine cmd;
    DisplayNodeRules rules;
    std::unique_ptr<DisplayNodePool> (*makePool)();
};

// Makes the row for a node class. The number comes from the class itself, so a row cannot pair a
// class with a foreign command. The lambda captures nothing, which lets it convert to the function
// pointer.
template <class Node>
constexpr Command Runs(DisplayNodeRules rules = {}) {
    return {Node::Cmd, rules,
            []() -> std::unique_ptr<DisplayNodePool> { return std::make_unique<PoolOf<Node>>(); }};
}

constexpr DisplayNodeRules kFlies{.kind = LODEFFECTTYPE_ATTACKEFFECT_FLY};
constexpr DisplayNodeRules kFliesFast{.kind = LODEFFECTTYPE_ATTACKEFFECT_FLY,
                                      .appliesSpeedTwice = true};
constexpr DisplayNodeRules kNear{.kind = LODEFFECTTYPE_ATTACKEFFECT_NEAR};
constexpr DisplayNodeRules kUncounted{.kind = {}, .counts = false};
constexpr DisplayNodeRules kUncountedFast{.kind = {}, .counts = false, .appliesSpeedTwice = true};

/// Sorted by command number.
constexpr Command kTable[] = {
    Runs<RTFlowDisplayAnimationNode>(kUncountedFast),
    Runs<RTFlowDisplayShakeCameraNode>(kUncounted),
    Runs<RTFlowDisplayEffectOnActorNode>(),
    Runs<RTFlowDisplayEffectOnPosNode>(),
    Runs<RTFlowDisplayAudioNode>(kUncounted),
    Runs<RTFlowDisplayPosAudioNode>(kUncounted),
    Runs<RTFlowDisplayFlyEffectNode>(kFlies),
    Runs<RTFlowDisplayRetraceFlyEffectNode>(kFlies),
    Runs<RTFlowDisplayBulletNode>(kFliesFast),
    Runs<RTFlowDisplayEffectChainOnActorNode>(kFlies),
    Runs<RTFlowDisplayUIProgressBarNode>(kUncounted),
    Runs<RTFlowDisplayFlyToActorEffectNode>(kFlies),
    Runs<RTFlowDisplayEffectFromPosFlyTarget>(kFlies),
    Runs<RTFlowDisplayEffectFromTargetFlyPos>(kFlies),
    Runs<RTFlowDisplayEffectChainPosFlyPosNode>(kFlies),
    Runs<RTFlowDisplaySpeedMoveNode>(kNear),
    Runs<RTFlowDisplaySkillRangeEffectNode>({.kind = LODEFFECTTYPE_SKILLHITRING}),
    Runs<RTFlowDisplayRectRayEffectNode>(kNear),
    Runs<RTFlowDisplayExorcismEffectNode>(),
    Runs<RTFlowDisplayReboundFlyNode>(kFliesFast),
    Runs<RTFlowDisplayMoveCameraNode>(kUncountedFast),
    Runs<RTFlowDisplayCurveFlyNode>(kFliesFast),
    Runs<RTFlowDisplayMultiSegmentFlyNode>(kFliesFast),
    Runs<RTFlowDisplayMultiSegmentLaserNode>(kFliesFast),
    Runs<RTFlowDisplayBeatBackAutoMoveNode>(kNear),
    Runs<RTFlowDisplayEffectArrowMarkPosNode>(kUncounted),
    Runs<RTFlowDisplayEffectModelFlyNode>(kFlies),
    Runs<RTFlowDisplayEffectWolfRiderHookNode>(kFlies),
    Runs<RTFlowDisplayRandomCurveBulletNode>(kFliesFast),
    Runs<RTFlowDisplayEffectOnScreenNode>(kUncounted),
    Runs<RTFlowDisplayEffectChainOnActorToPosNode>(kFlies),
    Runs<RTFlowDisplayEffectLightOnActorNode>(kFlies),
    Runs<RTFlowDisplayScoutNode>(kUncounted),
    Runs<RTFlowDisplayCyclotronNode>({.kind = LODEFFECTTYPE_ATTACKEFFECT_FLY, .counts = false}),
    Runs<RTFlowDisplayLightBoltNode>(kNear),
    Runs<RTFlowDisplayRockShieldNode>(kNear),
};

// Counts up from 1 along the rows: a gap, a duplicate or a misplaced row breaks the sequence, and
// a missing last row leaves the count below kCommands.
consteval bool IsInOrder() {
    int number = 0;
    for (const Command& command : kTable)
        if (static_cast<int>(command.cmd) != ++number) return false;
    return number == DisplayNodePools::kCommands;
}
static_assert(IsInOrder());

}  // namespace

DisplayNodePools::DisplayNodePools() {
    for (int i = 0; i < kCommands; ++i) m_Pools[i] = kTable[i].makePool();
}

RTFlowDisplayNode* DisplayNodePools::Alloc(RTFlowDisplayCmdDefine cmd) {
    // Command 1 becomes index 0. Command 0 gives -1 and command 37 gives 36; both fail the test
    // below and return null.
    const int index = static_cast<int>(cmd) - 1;
    return index >= 0 && index < kCommands ? m_Pools[index]->Alloc() : nullptr;
}

void DisplayNodePools::Free(RTFlowDisplayCmdDefine cmd, RTFlowDisplayNode* node) {
    m_Pools[static_cast<int>(cmd) - 1]->Free(node);
}

const DisplayNodeRules& DisplayNodePools::RulesOf(RTFlowDisplayCmdDefine cmd) {
    return kTable[static_cast<int>(cmd) - 1].rules;
}

int DisplayNodePools::GetFreeNum(RTFlowDisplayCmdDefine cmd) const {
    return m_Pools[static_cast<int>(cmd) - 1]->GetFreeNum();
}
