/*
 * Builds small behaviour trees from the composite nodes under test and two recording actions, then
 * compares the exact order in which conditions are asked and actions begin, run and end. The
 * actions and conditions read their answers and statuses by reference from the test, so changing a
 * field of the tree steers its next frame. Calls go into one global log, which the tests empty
 * between steps, so an expectation covers what has happened since the log was last taken. A test
 * has to leave the log empty, because the next one shares it.
 */
#include <gmock/gmock.h>

#include "base/StateVisitor.h"
#include "battle/ai/tree/BevComposites.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum BevRunningStatus;

/// Records evaluations and actions of the nodes, in order.
std::vector<std::string> g_Calls;

// The exchange leaves an empty log behind, so calling this without using the result discards the
// calls made so far.
std::vector<std::string> TakeCalls() {
    return std::exchange(g_Calls, {});
}

struct RecordedCondition : BevNodePrecondition {
    RecordedCondition(std::string name, const bool& answer)
        : name(std::move(name)), answer(answer) {}
    bool ExternalCondition(const BevNodeInputParam&) override {
        g_Calls.push_back(name + "?");
        return answer;
    }
    void State(StateVisitor&) const override {}
    std::string name;
    // A reference, so the test can change the answer after the node has taken ownership of the
    // condition. The flag has to outlive the node.
    const bool& answer;
};

/// An action that returns a status set by the test.
struct Action : BevNodeTerminal {
    Action(std::string name, const bool& canRun, const BevRunningStatus& status)
        : name(std::move(name)), status(status) {
        // Uses the member because the parameter of the same name has already been moved from and
        // may be empty.
        SetNodePrecondition(std::make_unique<RecordedCondition>(this->name, canRun));
    }
    void _DoEnter(const BevNodeInputParam&) override { g_Calls.push_back(name + " begins"); }
    BevRunningStatus _DoExecute(const BevNodeInputParam&, BevNodeOutputParam&) override {
        g_Calls.push_back(name);
        return status;
    }
    void _DoExit(const BevNodeInputParam&, BevRunningStatus exitStatus) override {
        // The status is logged as its number: in the expectations below, 1 stands for a finished
        // action and -1 for one that was interrupted.
        g_Calls.push_back(name + " ends " + std::to_string(static_cast<int>(exitStatus)));
    }
    void ActionState(StateVisitor&) const override {}
    std::string name;
    const BevRunningStatus& status;
};

/// Two actions, a and b, below a composite node.
template <class Composite>
struct Tree {
    // The flags and statuses are declared before the root, so they exist when the actions bind to
    // them and are destroyed after the nodes that refer to them.
    bool aCanRun = true, bCanRun = true;
    BevRunningStatus a = k_BRS_Executing, b = k_BRS_Executing;
    Composite root;

    template <class... Args>
    explicit Tree(Args... args) : root(args...) {
        root.AddChildNode(std::make_unique<Action>("a", aCanRun, a));
        root.AddChildNode(std::make_unique<Action>("b", bCanRun, b));
    }
    /// Runs one frame, as a unit's AI does.
    BevRunningStatus Frame() {
        const BevNodeInputParam input;
        BevNodeOutputParam output;
        // The result of the evaluation is ignored on purpose: a tick follows even if no condition
        // holds, and some tests depend on what it does then.
        root.Evaluate(input);
        return root.Tick(input, output);
    }
};

TEST(BevTree, HigherPriorityActionInterruptsRunningOne) {
    Tree<BevNodePrioritySelector> tree;
    tree.aCanRun = false;
    tree.Frame();
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b?", "b begins", "b"));
    tree.bCanRun = false;  // not checked while running
    tree.Frame();
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b"));
    tree.aCanRun = true;
    tree.Frame();
    // The evaluation only asks a's condition. The switch happens in the tick, which first ends b
    // as interrupted and then begins a in the same frame.
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b ends -1", "a begins", "a"));
    EXPECT_NE(tree.root.GetActiveNode(), nullptr);
    tree.a = k_BRS_Finish;
    EXPECT_EQ(tree.Frame(), k_BRS_Finish);
    // No condition is asked here, since a is running and no child comes before it.
    EXPECT_THAT(TakeCalls(), ElementsAre("a", "a ends 1"));
    EXPECT_EQ(tree.root.GetActiveNode(), nullptr);

    tree.aCanRun = false;
    // Without a running child, both conditions are asked and refused, and the tick reports a
    // finish although no action has run.
    EXPECT_EQ(tree.Frame(), k_BRS_Finish);  // no node can run
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b?"));
}

TEST(BevTree, KeepsRunningActionWhenNoConditionHolds) {
    // Only lends its flags and statuses to the action below; its own root is not run in this test.
    Tree<BevNodePrioritySelector> tree;
    BevNodePrioritySelector outer;
    bool canRun = true;
    auto inner = std::make_unique<BevNodePrioritySelector>();
    inner->SetNodePrecondition(std::make_unique<RecordedCondition>("inner", canRun));
    inner->AddChildNode(std::make_unique<Action>("a", tree.aCanRun, tree.a));
    outer.AddChildNode(std::move(inner));
    const BevNodeInputParam input;
    BevNodeOutputParam output;
    outer.Evaluate(input);
    outer.Tick(input, output);
    TakeCalls();
    canRun = false;
    // The refusal of the inner node means that a's condition is not asked. The tick still
    // continues the running action, so a failed evaluation alone does not stop it.
    EXPECT_FALSE(outer.Evaluate(input));
    EXPECT_EQ(outer.Tick(input, output), k_BRS_Executing);
    EXPECT_THAT(TakeCalls(), ElementsAre("inner?", "a"));
}

TEST(BevTree, NonPrioritySelectorKeepsItsRunningChild) {
    Tree<BevNodeNonePrioritySelector> tree;
    tree.aCanRun = false;
    tree.Frame();
    tree.aCanRun = true;
    TakeCalls();
    tree.Frame();
    // Although a could run now, neither condition is asked: b stays chosen as long as it is
    // running.
    EXPECT_THAT(TakeCalls(), ElementsAre("b"));
}

TEST(BevTree, RunsASequenceOverSeveralFrames) {
    Tree<BevNodeSequence> tree;
    // One child is run per frame: a finishes in the first, but the sequence reports that it is
    // executing because b is still to come.
    tree.a = k_BRS_Finish;
    EXPECT_EQ(tree.Frame(), k_BRS_Executing);
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "a begins", "a", "a ends 1"));
    // An error ends the sequence, and the next frame starts again at a. That frame finishes a, so
    // the one after it begins b, as the last expectation shows.
    tree.b = k_BRS_ERROR_Transition;
    EXPECT_EQ(tree.Frame(), k_BRS_ERROR_Transition);
    tree.b = k_BRS_Finish;
    tree.Frame();
    TakeCalls();
    EXPECT_EQ(tree.Frame(), k_BRS_Finish);
    EXPECT_THAT(TakeCalls(), ElementsAre("b?", "b begins", "b", "b ends 1"));
}

TEST(BevTree, ParallelNodeEndsWhenOneOrAllChildrenFinish) {
    // With OR, the blocked a is enough to finish the node in this frame. Then b is not run at all,
    // and a gets no end call.
    Tree<BevNodeParallel> one(E_ParallelFinishCondition::k_PFC_OR);
    one.a = k_BRS_Blocked;
    EXPECT_EQ(one.Frame(), k_BRS_Finish);
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b?", "a begins", "a"));

    // With AND, a finishes in the first frame and is left out of the second, which runs only b and
    // asks no condition again.
    Tree<BevNodeParallel> all(E_ParallelFinishCondition::k_PFC_AND);
    all.a = k_BRS_Finish;
    EXPECT_EQ(all.Frame(), k_BRS_Executing);
    TakeCalls();
    all.b = k_BRS_Finish;
    EXPECT_EQ(all.Frame(), k_BRS_Finish);
    EXPECT_THAT(TakeCalls(), ElementsAre("b", "b ends 1"));  // a has finished
}

TEST(BevTree, ParallelSequenceRunsOnlyAllowedChildren) {
    Tree<BevNodeParallelSequence> tree;
    tree.bCanRun = false;
    // Unlike in the parallel node above, a blocked child does not finish this one, and b is
    // skipped because its condition refuses.
    tree.a = k_BRS_Blocked;
    EXPECT_EQ(tree.Frame(), k_BRS_Executing);
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "b?", "a begins", "a"));
    tree.root.Transition({});
    EXPECT_THAT(TakeCalls(), ElementsAre("a ends -1"));
}

TEST(BevTree, ClearResetsStateWithoutExitCallbacks) {
    Tree<BevNodePrioritySelector> tree;
    tree.Frame();
    TakeCalls();
    // After clearing, the state must read like that of a tree that has not run, and the action has
    // to begin again in the next frame instead of going on.
    tree.root.Clear();
    EXPECT_THAT(TakeCalls(), IsEmpty());
    StateText cleared, fresh;
    tree.root.State(cleared);
    Tree<BevNodePrioritySelector>().root.State(fresh);
    EXPECT_EQ(cleared.Value(), fresh.Value());
    tree.Frame();
    EXPECT_THAT(TakeCalls(), ElementsAre("a?", "a begins", "a"));
}

TEST(BevTree, AndOrConditionsShortCircuit) {
    const bool answers[] = {false, true};
    for (const bool& left : answers)
        for (const bool& right : answers) {
            // The empty type_identity argument carries the type of the pair, so the same lambda
            // can test all three classes.
            const auto ask = [&]<class Pair>(std::type_identity<Pair>) {
                Pair pair(std::make_unique<RecordedCondition>("l", left),
                          std::make_unique<RecordedCondition>("r", right));
                return static_cast<BevNodePrecondition&>(pair).ExternalCondition({});
            };
            EXPECT_EQ(ask(std::type_identity<BevNodePreconditionAND>()), left && right);
            // The number of questions shows the short circuit: AND needs the right side only if
            // the left is true, OR only if it is false, and XOR needs both in all four cases.
            EXPECT_EQ(TakeCalls().size(), left ? 2u : 1u);
            EXPECT_EQ(ask(std::type_identity<BevNodePreconditionOR>()), left || right);
            EXPECT_EQ(TakeCalls().size(), left ? 1u : 2u);
            EXPECT_EQ(ask(std::type_identity<BevNodePreconditionXOR>()), left != right);
            EXPECT_EQ(TakeCalls().size(), 2u);
        }
    // Without a condition to negate, the answer is false, not the negation of a missing answer.
    BevNodePreconditionNOT missing(nullptr);
    EXPECT_FALSE(missing.ExternalCondition({}));
}

}  // namespace
