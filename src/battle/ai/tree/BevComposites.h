#pragma once

#include <array>

#include "battle/ai/tree/BevNode.h"

/// Runs the first child that can run. An earlier child interrupts a running one; when none can
/// start, the running one continues.
class BevNodePrioritySelector : public BevNode {
  public:
    void Clear() override;
    BevNode* AddChildNode(std::unique_ptr<BevNode> child) override;
    void ShareConditions(BevConditionList& shared) override;

  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;

    int16_t m_CurrentSelectIndex = kNoChild;  ///< chosen by the last evaluation

  private:
    void Run(int index);

    int16_t m_LastSelectIndex = kNoChild;  ///< the running child
    BevNode* m_RunningChild = nullptr;
    /// Most conditions fail in most frames, and then the child itself need not be read.
    BevConditionList m_ChildConditions = std::make_shared<std::vector<BevNodePrecondition*>>();
};

/// Keeps its choice for as long as that child can run.
class BevNodeNonePrioritySelector : public BevNodePrioritySelector {
  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
};

/// Runs its children one after the other, at most one in a frame.
class BevNodeSequence : public BevNode {
  public:
    void Clear() override;

  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;

  private:
    int m_LastSelectIndex = kNoChild;
};

/// Runs all children at once, until one or all of them are done.
class BevNodeParallel : public BevNode {
  public:
    explicit BevNodeParallel(
        E_ParallelFinishCondition finishCondition = E_ParallelFinishCondition::k_PFC_OR)
        : m_FinishCondition(finishCondition) {}
    void Clear() override;

  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;

  private:
    bool IsDone(int i) const {
        return m_ChildNodeStatus[static_cast<size_t>(i)] != BevRunningStatus::k_BRS_Executing;
    }

    E_ParallelFinishCondition m_FinishCondition;
    std::array<BevRunningStatus, kMaxChildren> m_ChildNodeStatus{};  ///< 0: not finished
};

/// Runs all children that can run, independently of each other.
class BevNodeParallelSequence : public BevNode {
  public:
    BevNodeParallelSequence() { m_ChildNodeEva.fill(E_ParallelSequenceNodeStaus::k_PSS_Ready); }
    void Clear() override;

  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;

  private:
    std::array<E_ParallelSequenceNodeStaus, kMaxChildren> m_ChildNodeEva;
};

/// Repeats its only child. Tree files cannot use it.
class BevNodeLoop : public BevNode {
  public:
    static constexpr int m_kInfiniteLoop = -1;

    explicit BevNodeLoop(int loopCount) : m_LoopCount(loopCount) {}
    void Clear() override;

  protected:
    bool _DoEvaluate(const BevNodeInputParam& input) override;
    void _DoTransition(const BevNodeInputParam& input) override;
    BevRunningStatus _DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    void NodeState(StateVisitor& visit) const override;

  private:
    int m_LoopCount;
    int m_CurrentCount = 0;
};
