/*
 * Runs small graphs of loop, delay and variable nodes without a cast and checks when they pass
 * control on. DebugNodeSteps starts a flow, steps it by 100 ms at a time and turns the marks that
 * DebugFlowNodes leave in the log into a list of step numbers. Tests that start several flows end
 * and release one, and clean the templates, before the next Start.
 */
#include <gmock/gmock.h>

#include "../flow/RunningFlow.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/nodes/GraphNodes.h"

using testing::HasSubstr;

struct SteeringTest : RunningFlow {
    /// Returns the steps in which the flow reached its DebugFlowNodes, 0 for the start: "0 3 3 5".
    std::string DebugNodeSteps(const std::string& nodes, const std::vector<GraphLink>& links,
                               int steps) {
        const std::string kMark = "Debug Break";
        // Begins at the end of the log, so marks of an earlier flow in the same test are not
        // counted again.
        size_t read = log.Text().size();
        std::string passed;
        for (int step = 0; step <= steps; ++step) {
            if (step == 0)
                Start("<StartNode ID='1'/>" + nodes, links);
            else
                Step();
            const std::string text = log.Text();
            while ((read = text.find(kMark, read)) != std::string::npos) {
                passed += (passed.empty() ? "" : " ") + std::to_string(step);
                ++read;
            }
            // The last find has set read to npos, from where later steps would find nothing.
            read = text.size();
        }
        return passed;
    }
};

// The first output comes with the start, the next ones once 250, 500, 750 and 1000 ms have passed,
// thus at steps 3, 5, 8 and 10. If the 50 ms left over at step 3 were dropped, the next would come
// at step 6.
TEST_F(SteeringTest, RepeatIntervalsCarryOverPartialFrames) {
    EXPECT_EQ(DebugNodeSteps("<RepeatNode ID='2'><f name='mIntervalTime' val='250'/></RepeatNode>" +
                                 DebugNode(3),
                             {{1, "mOutput", 2}, {2, "mIntervalOutput", 3}}, 10),
              "0 3 5 8 10");
}

// mOutput marks the end of a RepeatNode; its rounds leave by mIntervalOutput, which is not linked
// here. The first one has no mTotalTime and is stopped by its name after 300 ms, seen at step 4.
// The second ends after its 1000 ms, seen at step 11. Both show one step after the time has run
// out.
TEST_F(SteeringTest, RepeatEndsAfterItsTotalTimeOrWhenStoppedByName) {
    EXPECT_EQ(DebugNodeSteps("<RepeatNode ID='2'><f name='mIntervalTime' val='5000'/>"
                             "<f name='mName' val='loop'/></RepeatNode>"
                             "<DelayNode ID='3'><f name='mDelayTime' val='300'/></DelayNode>"
                             "<SetOtherNodeFinishNode ID='4'><f name='mName' val='loop'/>"
                             "</SetOtherNodeFinishNode>"
                             "<RepeatNode ID='5'><f name='mIntervalTime' val='500'/>"
                             "<f name='mTotalTime' val='1000'/></RepeatNode>" +
                                 DebugNode(6) + DebugNode(7),
                             {{1, "mOutput", 2},
                              {1, "mOutput", 3},
                              {1, "mOutput", 5},
                              {3, "mOutput", 4},
                              {2, "mOutput", 6},
                              {5, "mOutput", 7}},
                             12),
              "4 11");
}

TEST_F(SteeringTest, LoopsRunTheirRoundsAtOnceOrOneByOne) {
    const std::string loop =
        "<BulletLoopRelease ID='2'><f name='mMaxNum' val='3'/><f name='mIntervalTime' val='200'/>";
    const std::vector<GraphLink> each = {{1, "mOutput", 2}, {2, "mLoopSingleOutput", 3}};
    EXPECT_EQ(DebugNodeSteps(loop + "</BulletLoopRelease>" + DebugNode(3), each, 6), "0 0 0");
    // The order is end, release, then clean, before the second graph is started.
    flow->OnEnd();
    flow->OnRelease();
    FlowTemplateMgr::Clean();
    // With TIMEDELAY the second round comes at step 3 and the third 200 ms later, at step 5.
    EXPECT_EQ(
        DebugNodeSteps(
            loop + "<f name='mMode' val='TIMEDELAY'/></BulletLoopRelease>" + DebugNode(3), each, 7),
        "0 3 5");
}

// LoopDelayNode multiplies its 300 ms by the index of the round, so rounds 1 and 2 arrive at steps
// 3 and 6. Round 0, which has no delay, and the one round that passes the comparison give the
// entries 0 and 1.
TEST_F(SteeringTest, LoopRoundsExposeTheirIndex) {
    EXPECT_EQ(
        DebugNodeSteps("<BulletLoopRelease ID='2'><f name='mMaxNum' val='3'/></BulletLoopRelease>"
                       "<LoopDelayNode ID='3'><f name='mDelayTime' val='300'/></LoopDelayNode>"
                       "<LoopIndexCmpNode ID='4'><f name='mIndex' val='1'/></LoopIndexCmpNode>" +
                           DebugNode(5) + DebugNode(6),
                       {{1, "mOutput", 2},
                        {2, "mLoopSingleOutput", 3},
                        {2, "mLoopSingleOutput", 4},
                        {3, "mOutput", 5},
                        {4, "mOutput1", 6}},
                       7),
        "0 1 3 6");
}

// E_GLOBAL_INDEX_VAR appends the index of the round to the name, which gives round0 and round1.
// Node 4 sets no mode, so "mine" stays in its branch; node 5 looks for it among the global
// variables, finds nothing and logs that.
TEST_F(SteeringTest, VariablesAreLocalToTheirBranchUnlessSetGlobally) {
    const std::string read = "<f name='mInParam' val='loopIterIndex'/>";
    Start(
        "<StartNode ID='1'/><BulletLoopRelease ID='2'><f name='mMaxNum' val='2'/>"
        "</BulletLoopRelease><SetFlowVarNode ID='3'>" +
            read +
            "<f name='mESetVarMode' val='E_GLOBAL_INDEX_VAR'/><f name='mOutParam' val='round'/>"
            "</SetFlowVarNode><SetFlowVarNode ID='4'>" +
            read +
            "<f name='mOutParam' val='mine'/></SetFlowVarNode>"
            "<SetFlowVarNode ID='5'><f name='mInParam' val='mine'/>"
            "<f name='mEInSetVarMode' val='E_GLOBAL_VAR'/></SetFlowVarNode>",
        {{1, "mOutput", 2}, {2, "mLoopSingleOutput", 3}, {3, "mOutput", 4}, {4, "mOutput", 5}});
    const VarContainer& vars = flow->GetFlowVarContainer();
    ASSERT_TRUE(vars.GetVar<VarInt>("round1"));
    EXPECT_EQ(vars.GetVar<VarInt>("round0")->value, 0);
    EXPECT_EQ(vars.GetVar<VarInt>("round1")->value, 1);
    EXPECT_EQ(vars.GetVar("mine"), nullptr);
    EXPECT_THAT(log.Text(), HasSubstr("Local Var is null . Param Name :mine"));
}

TEST_F(SteeringTest, EveryNodeKindCleansUpWithoutACast) {
// Turns the list of node kinds into strings, with the commas that the braces of the loop need.
#define NAME(Node, type) #Node,
    for (const std::string kind : {NODE_KINDS(NAME)}) {
#undef NAME
        Start("<StartNode ID='1'/><" + kind + " ID='2'/><DelayNode ID='3'/>",
              {{1, "mOutput", 2}, {1, "mOutput", 3}});
        for (int step = 0; step < 15; ++step) Step();
        flow->OnEnd();
        flow->OnRelease();
        FlowTemplateMgr::Clean();
        // A node that keeps a pooled object after OnRelease shows up here as a count above 0.
        EXPECT_EQ(pools.CountInUse(), 0) << kind;
    }
    // The loop has already released the last flow, so the pointer must not be used any more.
    flow = nullptr;
}
