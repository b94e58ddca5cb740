#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/Names.h"
#include "battle/ai/TreeTypes.h"
#include "battle/ai/tree/BevNodeParams.h"
#include "battle/ai/tree/BevNodePrecondition.h"

/// A node of a behaviour tree. In each frame the root is asked whether it may run and then ticked,
/// whatever it answered: when nothing new wants to run, what runs goes on.
///
/// Frames allocate nothing, and neither does a tree that comes from the pool. Each frame runs the
/// trees of all units, so what that reads of a node fills one line of the processor's cache.
class alignas(64) BevNode {
  public:
    static constexpr int kMaxChildren = 20;

    BevNode() = default;
    BevNode(const BevNode&) = delete;
    BevNode& operator=(const BevNode&) = delete;
    virtual ~BevNode() = default;

    /// For another unit: nothing runs, and nobody is told that it stopped.
    virtual void Clear();
    /// Whether the node may run now. Asks its condition first.
    virtual bool Evaluate(const BevNodeInputParam& input);
    /// The node is left before it has finished.
    virtual void Transition(const BevNodeInputParam& input) { _DoTransition(input); }
    BevRunningStatus Tick(const BevNodeInputParam& input, BevNodeOutputParam& output) {
        return _DoTick(input, output);
    }

    /// Of more than 20 the rest is dropped.
    virtual BevNode* AddChildNode(std::unique_ptr<BevNode> child);
    /// For a node that has all its children. Trees of one file mostly ask the same conditions, so
    /// they read one list of them, which is in the processor's cache when the next unit's turn
    /// comes. `known` is that of an earlier tree, or becomes this one's.
    virtual void ShareConditions(BevConditionList& /*known*/) {}
    /// Before the node is added to another one, which may note its condition.
    BevNode* SetNodePrecondition(BevCondPtr precondition);
    BevNode* SetDebugName(std::string name);
    BevNodePrecondition* GetNodePrecondition() const { return m_Setup->precondition.get(); }
    const std::string& GetDebugName() const { return m_Setup->debugName; }
    /// The action that runs at or below this node.
    BevNode* GetActiveNode() const { return m_ActiveNode; }
    BevNode* GetLastActiveNode() const { return m_LastActiveNode; }

    /// The node's own values come from KeptState().
    void State(StateVisitor& visit) const;

  protected:
    static constexpr int kNoChild = kMaxChildren;

    virtual bool _DoEvaluate(const BevNodeInputParam& /*input*/) { return true; }
    virtual void _DoTransition(const BevNodeInputParam& /*input*/) {}
    virtual BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output);
    /// What the node keeps from one frame to the next.
    virtual void KeptState(StateVisitor& visit) const = 0;

    /// For this node and all above it.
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
    /// What stays as the tree's file has it.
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

/// An action. Once it runs its condition is not asked again: it goes on until it ends by itself or
/// something above it chooses another.
class BevNodeTerminal : public BevNode {
  public:
    void Clear() override;
    bool Evaluate(const BevNodeInputParam& input) override;

  protected:
    virtual void _DoEnter(const BevNodeInputParam& /*input*/) {}
    /// Finish or a negative status ends the action within this tick.
    virtual BevRunningStatus _DoExecute(const BevNodeInputParam& input, BevNodeOutputParam& output);
    /// With -1 when the action is pushed aside.
    virtual void _DoExit(const BevNodeInputParam& /*input*/, BevRunningStatus /*exitStatus*/) {}
    /// What the action itself keeps from one frame to the next.
    virtual void ActionState(StateVisitor& visit) const = 0;

  private:
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void KeptState(StateVisitor& visit) const override;
    void End(const BevNodeInputParam& input, BevRunningStatus exitStatus);

    E_TerminalNodeStaus m_Status = E_TerminalNodeStaus::k_TNS_Ready;
    bool m_bNeedExit = false;
};
