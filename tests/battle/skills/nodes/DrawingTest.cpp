/*
 * Checks when display nodes start and stop their display commands, which outputs branching and
 * random nodes fire, and that display nodes leave the battle unchanged. CommandsShownBy writes a
 * graph, casts it and returns what CommandLog noted as text, so a case needs only a node and an
 * expected string. CommandLog must replace the usual display after SetUp and before the cast,
 * because its times count from its own construction. The last test puts many display nodes beside
 * a real hit and compares battles instead of commands.
 */
#include <regex>

#include "battle/skills/CastScene.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

const std::string kLook = "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", "light") +
                          Key("mAudioPath", "hum") + "</s></f>";
const std::string kOnTarget = Key("graphicObjParent", "target") + Key("bindPointName", "e_hurt");
const std::string kBetween =
    Key("graphicObjParent", "attacker") + Key("graphicObjParentTo", "target");

/// Records when commands start and stop, in ms since the cast, by command number: "300+4 600-4".
struct CommandLog : EverythingShown {
    std::string text;
    // Maps the id returned by the base class to the command number, because a stop passes only the
    // id. The number is 0 for commands that are not logged.
    std::map<int, int> commands;

    // A command started before 300 ms is stored as 0, which Record skips. Its stop therefore stays
    // out of the text too, even if it comes long after the hit.
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input) override {
        const int id = EverythingShown::ExecuteDisplayFlow(input);
        commands[id] = Now() < kHit ? 0 : static_cast<int>(input.cmdId);
        Record("+", commands[id]);
        return id;
    }
    void StopDisplayFlow(int id) override {
        EverythingShown::StopDisplayFlow(id);
        Record("-", commands[id]);
    }

  private:
    static constexpr int kHit = 300;  // earlier commands belong to the attack itself

    int Now() const { return BattleCore::CurBattle()->GetBattleAccuTime() - m_Start; }
    void Record(const std::string& sign, int command) {
        if (command == 0) return;
        text += (text.empty() ? "" : " ") + std::to_string(Now()) + sign + std::to_string(command);
    }

    const int m_Start = BattleCore::CurBattle()->GetBattleAccuTime();
};

struct DrawingTest : CastScene {
    // Puts the id last so that most cases can leave it out. The leading :: is needed because this
    // function hides the global one of the same name.
    static std::string Node(const std::string& kind, const std::string& keys, int id = 3) {
        return ::Node(kind, id, keys);
    }
    /// Returns what the node shows. It is linked to the lamp's hit after 300 ms.
    std::string CommandsShownBy(const std::string& node, const std::vector<GraphLink>& links = {}) {
        WriteGraph("Glint", node, links);
        SetUp();
        CommandLog commandLog;
        BattleDisplayUtils::Register(nullptr, &commandLog);
        // An ASSERT would not compile in a function that returns a value, so a failed cast is only
        // noted and the run goes on.
        EXPECT_TRUE(Cast(kGlint));
        Step(45);
        // The usual display must be back before commandLog goes out of scope, or the registered
        // pointer would dangle.
        BattleDisplayUtils::Register(nullptr, &display);
        EXPECT_EQ(PoolObjectsInUse(), 0);
        End();
        FlowTemplateMgr::Clean();
        return commandLog.text;
    }
};

TEST_F(DrawingTest, DisplayNodesStartAndStopCommandsOnTime) {
    // A stop comes at the start plus the duration: 300 + 200 gives "500-30". The shot at 20 m/s
    // needs 250 ms and stops at 600, the next full frame, well before its finish time of 900.
    // ShakeCamera and ScoutDisplayNode stop in the millisecond in which they start.
    const struct {
        std::string node, expected;
    } cases[] = {
        {Node("EffectOnActorNode", kOnTarget + kLook + Key("mFinishTime", "300")),
         "300+1 300+3 300+5 600-1 600-5 600-3"},
        {Node("EffectOnPosNode", Key("mPosVarName", "target") + kLook),
         "300+4 300+6 3300-6 3300-4"},
        {Node("EffectOnScreenNode", kLook + Key("mFinishTime", "200")), "300+30 500-30"},
        {Node("SkillRangeNode", Key("mPosVarName", "attacker") + Key("mFinishTime", "200")),
         "300+17 500-17"},
        {Node("ArrowMarkPosNode", kOnTarget), "300+26 400-26"},
        {Node("EffectChainActorNode", kBetween + kLook + Key("mFinishTime", "200")),
         "300+10 500-10"},
        {Node("EffectChainActorToPosNode", Key("graphicObjParent", "attacker") +
                                               Key("mPosVarName", "target") + kLook +
                                               Key("mFinishTime", "200")),
         "300+31 500-31"},
        {Node("EffectFlyTargetNode", kBetween + kLook + Key("mFinishTime", "200")),
         "300+12 300+5 500-5 500-12"},
        // 5 m at 20 m/s
        {Node("EffectFromPosFlyTargetNode",
              kOnTarget + Key("mPosVarName", "attacker") + kLook + Key("mFinishTime", "900")),
         "300+13 600-13"},
        {Node("EffectFromTargetFlyPosNode",
              Key("graphicObjParent", "attacker") + Key("mPosVarName", "target") + kLook +
                  Key("mFinishTime", "900") + Key("m_EffectFlyTime", "500")),
         "300+14 800-14"},
        {Node("ShakeCamera", ""), "300+2 300-2"},
        {Node("MoveCameraNode", Key("mPullUpTime", "300") + Key("mPullDownTime", "200")),
         "300+21 900-21"},
        {Node("ScoutDisplayNode", ""), "300+33 300-33"},
    };
    for (const auto& [node, expected] : cases) EXPECT_EQ(CommandsShownBy(node), expected) << node;
    EXPECT_EQ(log.Text(), "");
}

TEST_F(DrawingTest, DisplayBranchAndRandomNodesFireTheirOutputs) {
    const std::string shake = Node("ShakeCamera", "", 4);
    // Links one output of node 3 to a camera shake and counts the "+" signs, so the result is how
    // often that output fired.
    const auto shakes = [&](const std::string& node, const std::string& output) {
        const std::string text = CommandsShownBy(node + shake, {{3, output, 4}});
        return std::ranges::count(text, '+');
    };
    EXPECT_EQ(shakes(Node("AvatarCompareDisplayNode", Key("mAvatarId1", "7")), "mOutput1"), 1);
    EXPECT_EQ(shakes(Node("AvatarCompareDisplayNode", Key("mAvatarId2", "20101")), "mOutput"), 1);
    // Only output 0 is linked, so a draw of another number would start no shake and give 0.
    EXPECT_EQ(shakes(Node("RandomNode", Key("mRandomMax", "3")), "mOutput0"), 1);
    EXPECT_EQ(shakes(Node("RandomNode", Key("mRandomType", "attack") + Key("mRandomMax", "3")),
                     "mOutput0"),
              1);
    EXPECT_EQ(shakes(Node("RandomPosNode", Key("mPosVarName", "target") + Key("mNumber", "5") +
                                               Key("mOutVarName", "spot") + Key("mRange", "9000")),
                     "mPosOutput"),
              5);
}

TEST_F(DrawingTest, DisplayNodesDoNotAffectBattleAndCleanUp) {
    const std::string life = Key("mFinishTime", "400");
    // The only node in this graph that takes health. All others hang beside it on the same output
    // of node 2, so a change they cause would show next to a normal hit.
    std::string nodes = "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>";
    std::vector<GraphLink> links;
    int id = 4;
    // The node and its link must use the same id, so it is raised only after both are written.
    const auto add = [&](const std::string& kind, const std::string& keys) {
        nodes += Node(kind, keys + life, id);
        links.push_back({2, "mOutputHit", id++});
    };
    for (const char* kind : {"EffectOnActorNode", "ArrowMarkPosNode", "HideActorNode"})
        add(kind, kOnTarget + kLook);
    for (const char* kind : {"EffectChainActorNode", "EffectFlyTargetNode"})
        add(kind, kBetween + kLook);
    for (const char* kind : {"EffectOnPosNode", "SkillRangeNode", "EffectOnScreenNode",
                             "MoveCameraNode", "UIEventMsgNode", "ScoutDisplayNode", "ShakeCamera"})
        add(kind, Key("mPosVarName", "target") + kLook);
    for (const char* kind :
         {"EffectChainActorToPosNode", "EffectFromPosFlyTargetNode", "EffectFromTargetFlyPosNode"})
        add(kind, kOnTarget + Key("mPosVarName", "attacker") + kLook);
    add("ShowBeforeRollTime", kOnTarget + Key("mBeforeRollTime", "300"));
    WriteGraph("Glint", nodes, links);
    EndInEachFrame(12);
    EXPECT_EQ(CompareWithDisplay(20), "");
    // The nodes of a group share their keys, and not each kind knows them all. Those messages are
    // cut out line by line, since a dot does not match a line break, and whatever remains fails
    // the test.
    const std::regex unknownKey(R"(.*(:In .*\.xml:| has an unknown key: .*)\n)");
    EXPECT_EQ(std::regex_replace(log.Text(), unknownKey, ""), "");
}

}  // namespace
