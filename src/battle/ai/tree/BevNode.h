#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "battle/ai/TreeTypes.h"
#include "battle/ai/tree/BevNodeParams.h"
#include "battle/ai/tree/BevNodePrecondition.h"

/// A node of a behaviour tree. Each frame evaluates the root and then ticks it, even if the result
/// was false: a running action then continues.
///
/// Neither frames nor trees from the pool allocate memory. As each frame runs the trees of all
/// units, the data that it reads of a node fills one cache line.
class alignas(64) BevNode {
  public:
    static constexpr int kMaxChildren = 20;

    BevNode() = default;
    BevNode(const BevNode&) = delete;
    BevNode& operator=(const BevNode&) = delete;
    virtual ~BevNode() = default;

    /// Resets the node for another unit, without notifying a running action.
    virtual void Clear();
    /// True when the node can run now. Checks its condition first.
    virtual bool Evaluate(const BevNodeInputParam& input);
    /// Interrupts the node.
    virtual void Transition(const BevNodeInputParam& input) { _DoTransition(input); }
    BevRunningStatus Tick(const BevNodeInputParam& input, BevNodeOutputParam& output) {
        return _DoTick(input, output);
    }

    /// Ignores children after the 20th.
    virtual BevNode* AddChildNode(std::unique_ptr<BevNode> child);
    /// Call when all children have been added. Trees from one file mostly have the same conditions,
    /// so they share a list, which is still cached when the next unit runs. `known` is the list of
    /// an earlier tree, or becomes this one's.
    virtual void ShareConditions(BevConditionList& /*shared*/) {}
    /// Call before adding the node to its parent, which may store the condition.
    BevNode* SetNodePrecondition(BevCondPtr precondition);
    BevNode* SetDebugName(std::string name);
    BevNodePrecondition* GetNodePrecondition() const { return m_Setup->precondition.get(); }
    const std::string& GetDebugName() const { return m_Setup->debugName; }
    /// The running action at or below this node.
    BevNode* GetActiveNode() const { return m_ActiveNode; }
    BevNode* GetLastActiveNode() const { return m_LastActiveNode; }

    /// The node's own values come from NodeState().
    void State(StateVisitor& visit) const;

  protected:
    static constexpr int kNoChild = kMaxChildren;

    virtual bool _DoEvaluate(const BevNodeInputParam& /*input*/) { return true; }
    virtual void _DoTransition(const BevNodeInputParam& /*input*/) {}
    virtual BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output);
    /// What the node keeps from one frame to the next.
    virtual void NodeState(StateVisitor& visit) const = 0;

    /// For this node and its ancestors.
    void SetActiveNode(BevNode* node);
    bool _bCheckIndex(int i) const { return i >= 0 && i < ChildCount(); }
    BevNode& Child(int i) const { return *m_Setup->children[static_cast<size_t>(i)]; }
    /// The rest of a child's Evaluate(), once its condition holds.
    bool EvaluateBelow(int i, const BevNodeInputParam& input) const {
        return Child(i)._DoEvaluate(input);
    }
    int ChildCount() const { return m_ChildCount; }

    BevNode* m_ActiveNode = nullptr;

  private:
    /// Does not change after loading.
    struct Setup {
        std::vector<std::unique_ptr<BevNode>> children;
        BevCondPtr precondition;
        std::string debugName = "Empty";
    };

    BevNode* m_LastActiveNode = nullptr;
    BevNode* m_ParentNode = nullptr;
    std::unique_ptr<Setup> m_Setup = std::make_unique<Setup>();
    int16_t m_ChildCount = 0;
    bool m_HasPrecondition = false;
};

/// An action. Its condition is not checked again while it runs: it continues until it ends itself
/// or a node above it chooses another one.
class BevNodeTerminal : public BevNode {
  public:
    void Clear() override;
    bool Evaluate(const BevNodeInputParam& input) override;

  protected:
    virtual void _DoEnter(const BevNodeInputParam& /*input*/) {}
    /// Finish or a negative status ends the action within this tick.
    virtual BevRunningStatus _DoExecute(const BevNodeInputParam& input, BevNodeOutputParam& output);
    /// The status is -1 when the action is interrupted.
    virtual void _DoExit(const BevNodeInputParam& /*input*/, BevRunningStatus /*exitStatus*/) {}
    /// What the action itself keeps from one frame to the next.
    virtual void ActionState(StateVisitor& visit) const = 0;

  private:
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;
    void End(const BevNodeInputParam& input, BevRunningStatus exitStatus);

    E_TerminalNodeStaus m_Status = E_TerminalNodeStaus::k_TNS_Ready;
    bool m_bNeedExit = false;
};
