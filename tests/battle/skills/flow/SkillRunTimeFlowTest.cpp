/*
 * Drives a single skill graph step by step and checks the order in which its nodes start, tick and
 * leave, how a cast ends, and how variables are found and pooled. Start takes nodes, links and a
 * speed, Step advances the flow by 100 ms, and Nodes lists the active nodes, where a star marks
 * one that is gone by the next step. Before a second graph is started, a test calls OnEnd,
 * OnRelease and FlowTemplateMgr::Clean, in this order.
 */
#include "battle/skills/flow/SkillRunTimeFlow.h"

#include <gmock/gmock.h>

#include "RunningFlow.h"

using testing::HasSubstr;

using SkillRunTimeFlowTest = RunningFlow;

const std::string kDelay300 = "<f name='mDelayTime' val='300'/>";

TEST_F(SkillRunTimeFlowTest, StartsNodesInFileOrderAndTicksThemFromTheNextStepOn) {
    // Node 3 comes before node 2 because its link is listed first. The 300 ms of node 2 last three
    // steps, so it gets its star in the third.
    EXPECT_TRUE(Start("<StartNode ID='1'/><DelayNode ID='2'>" + kDelay300 +
                          "</DelayNode><DelayNode ID='3'/><DelayNode ID='4'/>",
                      {{1, "mOutput", 3}, {1, "mOutput", 2}, {3, "mOutput", 4}}));
    EXPECT_EQ(Nodes(), "1* 3 2");
    Step();  // nodes started by a tick get their first tick in the same step
    EXPECT_EQ(Nodes(), "3* 2 4*");
    Step();
    EXPECT_EQ(Nodes(), "2");
    Step();
    EXPECT_EQ(Nodes(), "2*");
    Step();
    EXPECT_TRUE(flow->IsFinished());
}

TEST_F(SkillRunTimeFlowTest, AFinishNodeEndsTheWholeCastBeforeItsNextStep) {
    Start("<StartNode ID='1'/><DelayNode ID='2'/><DelayNode ID='3'>" + kDelay300 +
              "</DelayNode><SkillFlowFinishNode ID='4'/>",
          {{1, "mOutput", 2}, {1, "mOutput", 3}, {2, "mOutput", 4}});
    Step();
    EXPECT_EQ(Nodes(), "2* 3");  // nodes that finish at once are removed in the same step
    // Node 3 still has 200 ms to run, but this call alone ends the flow, without another Step.
    flow->OnUpdateEvent();
    EXPECT_TRUE(flow->IsFinished());
}

TEST_F(SkillRunTimeFlowTest, FailsWithoutStartNodeAndWarnsAtZeroSpeed) {
    EXPECT_FALSE(Start("<DelayNode ID='2'/>"));
    EXPECT_THAT(log.Text(), HasSubstr("没有StartNode:a.xml"));
    flow->OnEnd();
    flow->OnRelease();
    FlowTemplateMgr::Clean();
    EXPECT_TRUE(Start("<StartNode ID='1'/>", {}, 0));
    EXPECT_THAT(log.Text(), HasSubstr("speed == 0"));
}

TEST_F(SkillRunTimeFlowTest, LoopWithDelayRunsOnAndLoopWithoutDelayIsStopped) {
    const std::vector<GraphLink> loop = {{1, "mOutput", 2}, {2, "mOutput", 1}};
    Start("<StartNode ID='1'/><DelayNode ID='2'>" + kDelay300 + "</DelayNode>", loop);
    for (int step = 0; step < 1000; ++step) Step();
    EXPECT_FALSE(flow->IsFinished());
    EXPECT_EQ(log.Text(), "");
    flow->OnEnd();  // the loop does not keep the cast from ending
    EXPECT_TRUE(flow->IsFinished());
    flow->OnRelease();

    FlowTemplateMgr::Clean();
    // Both nodes finish in the step that starts them, so the loop would never leave that step by
    // itself. The flow is ended and logs why.
    Start("<StartNode ID='1'/><DelayNode ID='2'/>", loop);  // waits for less than one frame
    Step();
    EXPECT_TRUE(flow->IsFinished());
    EXPECT_THAT(log.Text(), HasSubstr("without waiting:a.xml"));
}

TEST_F(SkillRunTimeFlowTest, NodesFindTheirOwnVariablesFirst) {
    Start("<StartNode ID='1'/><DelayNode ID='2'/>", {{1, "mOutput", 2}});
    BaseNode& node = *flow->GetActiveNodeList().After(flow->GetActiveNodeList().First());
    EXPECT_EQ(node.GetNodeVar("a"), nullptr);

    flow->GetFlowVarContainer().SetVar("a", VarInt::Create(1));
    ASSERT_TRUE(node.GetNodeVar<VarInt>("a"));
    EXPECT_EQ(node.GetNodeVar<VarString>("a"), nullptr);

    VarContainer vars;
    vars.SetVar("a", VarInt::Create(2));
    node.OnStart(vars);  // copies the variables
    // Reading 2 proves two things: the value 1 of the flow is hidden, and this later change does
    // not reach the node.
    vars.GetVar<VarInt>("a")->value = 3;
    EXPECT_EQ(node.GetNodeVar<VarInt>("a")->value, 2);
    vars.VarClean();
}

TEST_F(SkillRunTimeFlowTest, OverwritingAVariableKeepsItsOrderAndPoolsTheOldValue) {
    VarContainer vars;
    VarInt* first = VarInt::Create(1);
    vars.SetVar("a", first);
    vars.SetVar("b", VarString::Create("text"));
    // A new type under an old key keeps slot 0 and frees the VarInt, which the next Create hands
    // out again.
    vars.SetVar("a", VarPosition::Create({1, 2, 3}));
    EXPECT_EQ(VarInt::Create(5), first);
    // Create has just put this object back into use and no container holds it, so it is returned
    // by hand.
    first->OnUninit();

    VarContainer copy;
    copy.CopyFrom(vars);
    ASSERT_EQ(copy.GetVars().Count(), 2);
    EXPECT_EQ(copy.GetVars()[0].key, "a");
    EXPECT_EQ(copy.GetVar<VarPosition>("a")->value, LogicVector3(1, 2, 3));
    EXPECT_EQ(copy.GetVar<VarString>("b")->value, "text");
    copy.VarClean();
    vars.VarClean();
}
