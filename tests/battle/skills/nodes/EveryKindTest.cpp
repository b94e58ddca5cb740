/*
 * Runs each kind of node with hardly any keys and then with all keys at once, to show that no
 * graph can crash the battle or leave a cast behind. The kinds come from the NODE_KINDS list,
 * while keys and outputs are read from the headers as text, so a new node is covered without a
 * change to the tests. ReadHeaders must run before AllKeys, which turns the collected types into
 * values.
 */
#include <climits>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

// Turns each entry of the list into its name as a string and ignores the type.
#define NAME(Node, type) #Node,
const std::string kKinds[] = {NODE_KINDS(NAME)};
#undef NAME

struct EveryKindTest : CastScene {
    std::map<std::string, std::string> keys;  // all keys of nodes, with their types
    std::set<std::string> outputs;

    /// Collects keys and outputs from the headers of the nodes.
    void ReadHeaders() {
        // Group 1 is the type and matches only for keys; group 2 is the name. NODE_KEY(int,
        // mCount) stores "int" under mCount, while NODE_OUTPUT(mOutput) leaves group 1 unmatched
        // and adds an output. A type with a comma or a space in it is not found.
        const std::regex line(R"(NODE_(?:KEY\(([\w:<>]+), |OUTPUT\()(\w+))");
        // The paths are relative, so the tests must be started in the root folder of the project.
        // Elsewhere the iterator throws.
        for (const char* folder : {"src/battle/skills/nodes", "src/battle/skills/flow"})
            for (const auto& file : std::filesystem::directory_iterator(folder)) {
                if (file.path().extension() != ".h") continue;
                std::ifstream header(file.path());
                std::smatch found;
                for (std::string text; std::getline(header, text);)
                    if (!std::regex_search(text, found, line))
                        continue;
                    else if (found[1].matched)
                        keys[found[2]] = found[1];
                    else
                        outputs.insert(found[2]);
            }
    }
    /// Returns all keys, with the same number for each.
    std::string AllKeys(int number, bool yes) const {
        // The look is a nested list that cannot be built from a type, so it is written by hand.
        std::string all = "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", "glow") +
                          Key("mTrailerEffectPath", "tail") + Key("mAudioPath", "hum") + "</s></f>";
        for (const auto& [name, type] : keys) {
            // Searching for "hase" finds both "Phase" and "phase".
            if (name == "mbSkillEndNotify" || name.find("hase") != std::string::npos)
                continue;  // the first ends the cast at once, the others name its only phase
            // Keys of types not listed below are left out. A uint8_t gets 1 whatever the number
            // is.
            if (type == "bool")
                all += Key(name, yes ? "true" : "false");
            else if (type == "int" || type == "float" || type == "TList<int>")
                all += Key(name, number);
            else if (type == "uint8_t")
                all += Key(name, 1);
            else if (type == "std::string")
                all += Key(name, "target");
        }
        return all;
    }
};

/// A graph may leave out any key: most speeds, counts and times are then 0, and names are empty.
TEST_F(EveryKindTest, RunsWithMissingParameters) {
    for (const std::string aim : {"", "target"}) {
        std::string keys;
        for (const char* name : {"mVarName", "mInputName", "mFirstName", "mStartInputName",
                                 "mFlyTargetName", "m_InParam", "mTargetName", "mHitName",
                                 "graphicObjParent", "graphicObjParentTo", "mOutOneName"})
            if (!aim.empty()) keys += Key(name, aim);
        for (const std::string& kind : kKinds) {
            if (kind == "StartNode") continue;
            WriteGraph("Glint", Node(kind, 3, keys));
            SetUp();
            ASSERT_TRUE(Cast(kGlint));
            Step(15);
            // Some nodes would run on for long, so the cast is stopped by hand. Two frames later
            // neither the cast nor the skill state of the lamp may be left.
            Skill(kGlint)->StopSkill();
            Step(2);
            EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 0) << kind << aim;
            EXPECT_FALSE(StatesOf(*lamp).HasBehaviorStatuRun(ActorBehaviorType::SKill))
                << kind << aim;
        }
    }
}

/// Runs one graph with all kinds of nodes, keys and outputs. No number may crash the battle.
TEST_F(EveryKindTest, RunsWithAllParametersIncludingExtremeValues) {
    ReadHeaders();
    // If the headers were not read or the pattern no longer fitted them, the graph would have few
    // keys and the test would pass without testing much.
    ASSERT_GT(keys.size(), 300u);
    // INT_MIN is included because it has no positive counterpart: negating it overflows.
    for (const int number : {400, 3, 0, -1, INT_MIN})
        for (const bool yes : {false, true}) {
            SCOPED_TRACE(std::to_string(number) + (yes ? " yes" : " no"));
            const std::string all = AllKeys(number, yes);
            // Starts all kinds at once, as each is linked to its output.
            std::string nodes = Node("DelayNode", 3, "");
            std::vector<GraphLink> links;
            int id = 4;
            for (const std::string& kind : kKinds) {
                if (kind == "StartNode" || kind == "SkillFlowFinishNode") continue;
                const int node = id++;
                nodes += Node(kind, node, all);
                links.push_back({3, "mOutput", node});
                // The template tells which of the collected outputs this kind has. Each gets its
                // own HitNode, so that something runs behind it: a kind with id 4 and two outputs
                // is followed by hits 5 and 6, and the next kind gets 7.
                const auto nodeTemplate = NodeKind::Find(kind)->makeTemplate();
                for (const std::string& output : outputs)
                    if (nodeTemplate->FindOutput(output)) {
                        nodes += Node("HitNode", id, Key("mHitName", "target"));
                        links.push_back({node, output, id++});
                    }
            }
            WriteGraph("Glint", nodes, links);
            SetUp();
            // The templates are dropped and the log is captured before the graph is read, so that
            // the messages from reading it land in this log.
            FlowTemplateMgr::Clean();
            const LogCapture read;
            const auto* graph = FlowTemplateMgr::GetFlowTemplate("Assets/Res/data/Skill/Glint.xml");
            // The nodes added above have the ids 3 to id - 1, and WriteGraph adds two more. A
            // lower count means that a node was lost in reading.
            EXPECT_EQ(graph->GetNodeCount(), id - 1);
            const std::regex expected(
                R"(.*(:In .*\.xml:| has an unknown key: .*| never fires without .*)\n)");
            EXPECT_EQ(std::regex_replace(read.Text(), expected, ""), "");
            ASSERT_TRUE(Cast(kGlint));
            Step(4);
            // One half of the runs compares battles with and without the display. The other half
            // plays on to frame 30 and checks that a stopped cast leaves nothing behind.
            if (yes) {
                EXPECT_EQ(CompareWithDisplay(12), "");
                End();
                continue;
            }
            Step(26);
            Skill(kGlint)->StopSkill();
            Step(2);
            EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 0);
            EXPECT_FALSE(StatesOf(*lamp).HasBehaviorStatuRun(ActorBehaviorType::SKill));
        }
}

}  // namespace
