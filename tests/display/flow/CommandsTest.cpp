/*
 * Checks the display commands sent by battle skills and the display graphs read from XML. Send
 * wraps the arguments of a command and passes them to RuntimeFlowDisplayMgr, which returns an id.
 * That id is then used to stop the command or to notify it, and OnUpdate moves running commands
 * forward. Graphs run apart from this in a DisplayFlowMgr local to the test, driven by FrameTick
 * and closed by Uninit.
 */
#include <gmock/gmock.h>

#include "LogCapture.h"
#include "audio/AudioMgr.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "display/ShownBattle.h"
#include "display/flow/DisplayFlowMgr.h"
#include "display/flow/DisplayNodePools.h"
#include "display/flow/RTFlowDisplayNode.h"
#include "display/flow/RuntimeFlowDisplayMgr.h"

namespace {

using testing::FloatNear;

class CommandsTest : public testing::Test {
  protected:
    CommandsTest() { commands.OnInit(); }
    ~CommandsTest() override { commands.OnUnInit(); }

    // Takes the command from the argument type's Cmd and returns the new id. The message holds
    // just a pointer to args, which may be a temporary that ends with the calling statement.
    template <class Args>
    int Send(const Args& args, float speed = 1) {
        BaseNodeExport sender;
        sender.speed = speed;
        return commands.ExecuteDisplayFlow({Args::Cmd, sender, &args});
    }
    int Free(RTFlowDisplayCmdDefine cmd) const { return commands.GetPools().GetFreeNum(cmd); }
    /// Writes a graph whose start leads to node 2, and back again if `isLoop`.
    void WriteGraph(const std::string& name, const std::string& second, bool isLoop = false) {
        // The ids must match the ID attributes of the nodes, so the text given as second has to
        // declare ID 2.
        const auto link = [](const std::string& from, const std::string& to) {
            return "<link><src node_id=\"" + from + "\" name=\"mOutput\"/><dst node_id=\"" + to +
                   "\" name=\"mIput\"/></link>";
        };
        shown.rows.WriteAsset("Assets/Res/data/show/" + name + ".xml",
                              "<flow><head/><nodes><StartNode ID=\"1\"/>" + second +
                                  "</nodes><links>" + link("1", "2") +
                                  (isLoop ? link("2", "1") : "") + "</links></flow>");
    }

    ShownBattle shown;
    RuntimeFlowDisplayMgr commands;
};

TEST_F(CommandsTest, AssignsSequentialIdsAndRejectsUnknownCommands) {
    const EffectOnPosArgs burst;
    EXPECT_EQ(Send(burst), 1);
    LogCapture log;
    for (const int unknown : {0, 37}) {
        const auto cmd = static_cast<RTFlowDisplayCmdDefine>(unknown);
        // A refused command returns 0 and uses up no id, which is why the next valid one gets 2.
        EXPECT_EQ(commands.ExecuteDisplayFlow({cmd, {}, &burst}), 0);
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("ExecuteDisplayFlownotfind:RTFD_CMD_NULL"));
    EXPECT_THAT(log.Text(), testing::HasSubstr("ExecuteDisplayFlownotfind:37"));
    EXPECT_EQ(Send(ShakeCameraArgs()), 2);

    EXPECT_EQ(Free(burst.Cmd), DisplayNodePools::kInitialCount - 1);
    // Stopping id 1 returns its node to the pool. The second 1 and the ids never given out must
    // change nothing, or the free count would pass its initial value.
    for (const int id : {1, 1, 0, -5}) commands.StopDisplayFlow(id);
    EXPECT_EQ(Free(burst.Cmd), DisplayNodePools::kInitialCount);
}

TEST_F(CommandsTest, DashOverridesWalkingAndAcceptsANewTarget) {
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    SpeedMoveDisplayArgs dash;
    dash.actorExport = BattleActorExport::Of(crumb);
    dash.endPos = {4, 0, 0};
    dash.flyTime = 1;
    const int id = Send(dash, 2);
    const auto x = [&](float seconds) {
        // The unit's own display is updated first and the command after it, so the dash has the
        // last word on the position.
        shown.Show(seconds);
        commands.OnUpdate(seconds);
        return shown.Of(crumb)->GetPosition().x;
    };
    // At speed 2 the flight of 1 second takes half a second, so 0.25 seconds cover half of the 4
    // units.
    EXPECT_THAT(x(0.25f), FloatNear(2, 1e-4f));
    // A new target does not restart the flight. After another 0.125 seconds, 0.375 of 0.5 seconds
    // have passed, so the unit is at three quarters of the way from 0 to 8, which is 6. It then
    // stops at 8, however long the last step is.
    commands.Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_SpeedMoveNode, LogicVector3(),
                    LogicVector3(80000, 0, 0));
    EXPECT_THAT(x(0.125f), FloatNear(6, 1e-4f));
    EXPECT_THAT(x(5), FloatNear(8, 1e-4f));
}

TEST_F(CommandsTest, KnockbackMatchesTheDistanceInTheBattle) {
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    BeatBackAutoMoveDisplayArgs push;
    push.actorExport = BattleActorExport::Of(crumb);
    push.targetPos = {0, 0, 30000};
    push.faceDir = LogicVector3::forward;
    push.moveSpeed = 100000;
    Send(push);
    commands.OnUpdate(0.1234f);
    // The speed is 10 display units a second, so 0.1234 seconds would give 1.234. The expected
    // 1.23 is what 123 whole milliseconds give.
    EXPECT_THAT(shown.Of(crumb)->GetPosition().z, FloatNear(1.23f, 1e-4f));
    commands.OnUpdate(0.2f);
    // By now the speed alone would have carried the unit past 3.2, but it has to stop at its
    // target.
    EXPECT_THAT(shown.Of(crumb)->GetPosition().z, FloatNear(3, 1e-4f));
}

/// Living units have their own fog state; for dead ones, that of their position counts.
TEST_F(CommandsTest, UnitsHiddenByFogMakeNoSound) {
    struct Map : BattleDispayEventDispatcher {
        bool IsMapFOWVisiable(const LogicVector3&) override { return isClear; }
        bool isClear = false;
    } map;
    BattleDisplayUtils::Register(&shown.units, &map);
    // The sound is long enough not to end by itself during the checks.
    engine::Audio::LoadBank(R"({"event:/step": {"seconds": 9}})");
    engine::Object::Create("sounds")->Add<AudioMgr>();
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    const std::string sound = "event:/step";
    ActorAudioArgs step;
    step.actorExport = BattleActorExport::Of(crumb);
    step.audioPath = sound;
    // Makes StopDisplayFlow silence the sound, so that one check does not hear the sound of the
    // one before.
    step.isStopAudioOnEnd = true;
    const auto isAudible = [&](bool isActorHidden, bool isPlaceClear) {
        step.actorExport->SetActorInMapFog(isActorHidden);
        map.isClear = isPlaceClear;
        const int id = Send(step);
        const bool plays = !engine::Audio::Playing().empty();
        commands.StopDisplayFlow(id);
        return plays;
    };
    // In each call the two flags disagree: either the unit is visible in a fogged place, or it is
    // hidden in a clear one. The result therefore shows which of them counted, and it turns round
    // once the unit is dead.
    EXPECT_TRUE(isAudible(false, false));
    EXPECT_FALSE(isAudible(true, true));
    shown.Kill(*crumb);
    ASSERT_TRUE(shown.Of(crumb));
    EXPECT_TRUE(isAudible(true, true));
    EXPECT_FALSE(isAudible(false, false));
    // Puts the usual dispatcher back, since map is a local and ends with this test.
    BattleDisplayUtils::Register(&shown.units, &shown.display);
}

TEST_F(CommandsTest, DisplayGraphReportsMissingFilesAndLogicNodes) {
    WriteGraph("waits", "<DelayNode ID=\"2\"/>");
    WriteGraph("hits", "<HitNode ID=\"2\"/>");
    LogCapture log;
    DisplayFlowMgr flows;
    EXPECT_EQ(flows.ExecuteFlow("", {}), 0);
    EXPECT_EQ(flows.ExecuteFlow("data/show/nothing", {}), 0);
    EXPECT_THAT(log.Text(), testing::HasSubstr("can not find flow:data/show/nothing"));
    // The two failed calls above used up no id, so the first graph that loads gets 1.
    EXPECT_EQ(flows.ExecuteFlow("Assets/Res/data/show/waits.xml", {}), 1);
    // A node that does not belong in a display graph is logged, but the flow still starts and gets
    // an id.
    EXPECT_EQ(flows.ExecuteFlow("Assets/Res/data/show/hits.xml", {}), 2);
    EXPECT_THAT(log.Text(), testing::HasSubstr("HitNode"));
    // Repeated and unknown ids must be harmless, and so must a tick after all flows have stopped.
    for (const int id : {1, 1, 2, 0}) flows.StopFlow(id);
    flows.FrameTick(100);
    flows.Uninit();
}

TEST_F(CommandsTest, DisplayGraphMayLoopOnlyIfItWaits) {
    // A delay of 300 with ticks of 100 lets the loop go round about 333 times in the 1000 ticks
    // below, without a word in the log.
    WriteGraph("waits", "<DelayNode ID=\"2\"><f name=\"mDelayTime\" val=\"300\"/></DelayNode>",
               true);
    // A delay node without a time does not count as waiting, so this loop is reported just like
    // the one with no delay node.
    WriteGraph("hurries", "<DelayNode ID=\"2\"/>", true);
    WriteGraph("spins", "<SetFlowVarNode ID=\"2\"/>", true);
    DisplayFlowMgr flows;
    LogCapture log;
    const int waiting = flows.ExecuteFlow("Assets/Res/data/show/waits.xml", {});
    for (int i = 0; i < 1000; ++i) flows.FrameTick(100);
    EXPECT_EQ(log.Text(), "");
    flows.StopFlow(waiting);
    for (const std::string name : {"hurries", "spins"}) {
        flows.ExecuteFlow("Assets/Res/data/show/" + name + ".xml", {});
        for (int i = 0; i < 3; ++i) flows.FrameTick(100);
        // The log keeps growing over both rounds, so the graph's name is part of the expected
        // text.
        EXPECT_THAT(log.Text(), testing::HasSubstr("without waiting:Assets/Res/data/show/" + name));
    }
    flows.Uninit();
}

}  // namespace
