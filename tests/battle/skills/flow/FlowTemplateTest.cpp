/*
 * Checks how graph files become templates: which fields are read, which assets a graph asks for,
 * and what is logged about mistakes. Load() writes the nodes and links to a file and reads it back
 * through FlowTemplateMgr, while a LogCapture collects the messages. Mistakes inside a graph cost
 * at most the faulty part and leave a warning, whereas a file that cannot be read gives no
 * template at all. The last test counts the registered node kinds instead.
 */
#include "battle/skills/flow/FlowTemplate.h"

#include <gmock/gmock.h>

#include "GraphFiles.h"
#include "LogCapture.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/nodes/AllNodes.h"

using testing::HasSubstr;

struct FlowTemplateTest : testing::Test {
    GraphFiles files;
    LogCapture log;

    const FlowTemplate& Load(const std::string& nodes, const std::vector<GraphLink>& links = {}) {
        // Templates are cached by file name. As each graph is written to the same name, the former
        // one has to be dropped or it would be returned again. References from an earlier Load()
        // must not be used after this.
        FlowTemplateMgr::Clean();
        files.Write("a.xml", nodes, links);
        return *FlowTemplateMgr::GetFlowTemplate("a.xml");
    }
    template <class Template>
    static const Template& Node(const FlowTemplate& flow, int id) {
        // The cast to a reference throws when the node is of another type, so a wrong type cannot
        // go unnoticed.
        return dynamic_cast<const Template&>(*flow.FindNodeTemplateByID(id));
    }
};

TEST_F(FlowTemplateTest, ReadsNodeFieldsAndKeepsDefaultsForTheRest) {
    const auto& attack = Node<AttackNodeTemplate>(
        Load("<AttackNode ID='7'>"
             "<f name='mAnimName' val='wave'/><f name='mHitTime' val='300'/>"
             "<f name='mHitTime' val='900'/><f name='mFinishTime' val=''/>"
             "<f name='mSkillDurationLabelType' val='SKILL_DESCATTRTYPE_BLACK_HOLE'/>"
             "<f name='graphicObjParent' val='attacker'/><f name='xPosOffset' val='1.5'/>"
             "<!-- what follows a comment is not read --><f name='bindPointName' val='hand'/>"
             "</AttackNode>"),
        7);

    EXPECT_EQ(attack.mNodeName, "AttackNode");
    EXPECT_EQ(attack.mAnimName, "wave");
    // The field occurs twice and the first value counts, so it is 300 and not 900.
    EXPECT_EQ(attack.mHitTime, 300);
    // An empty value reads as 0.
    EXPECT_EQ(attack.mFinishTime, 0);
    EXPECT_EQ(attack.mSkillDurationLabelType, SkillDescType::SKILL_DESCATTRTYPE_BLACK_HOLE);
    EXPECT_EQ(attack.graphicObjParent, "attacker");
    EXPECT_EQ(attack.xPosOffset, 1.5f);
    // The field stands after the XML comment, so it keeps its default. The warning checked next is
    // the only sign of this in the log.
    EXPECT_EQ(attack.bindPointName, "");
    EXPECT_THAT(log.Text(), HasSubstr("in <AttackNode> hides all elements"));
}

// Graphs may contain these fields without any message, although an unknown field is reported, as a
// later test shows.
TEST_F(FlowTemplateTest, AcceptsUnusedNodeFieldsWithoutWarnings) {
    Load(
        "<EffectOnActorNode ID='1'><f name='mIsSpecialAudio' val='true'/></EffectOnActorNode>"
        "<ArrowMarkPosNode ID='2'><f name='mTargetName' val='target'/></ArrowMarkPosNode>"
        "<EffectChainActorNode ID='3'><f name='mEffectLength' val='4.5'/></EffectChainActorNode>"
        "<MoveCameraNode ID='4'><f name='m_moveInterrupt' val='true'/>"
        "<f name='m_releaseSkillInterrupt' val='true'/><f name='m_beHitInterrupt' val='true'/>"
        "</MoveCameraNode><UIEventMsgNode ID='5'><f name='mEventMsg' val='hit'/></UIEventMsgNode>"
        "<ShowBeforeRollTime ID='6'/>"
        "<ProbRandomNode ID='7'><f name='mRandomType' val='attack'/></ProbRandomNode>"
        "<AttackNode ID='8'><f name='mFaceToName' val='target'/></AttackNode>",
        {{6, "mOutput", 5}});
    EXPECT_EQ(log.Text(), "");
}

TEST_F(FlowTemplateTest, ListsAssetsNeededBySkinsAndFields) {
    const FlowTemplate& flow = Load(
        "<HitNode ID='1'><f name='mAvatarCustomResTemplates'>"
        "<skin><f name='mEffectPath' val='hit.effect'/></skin>"
        "<skin><f name='mAvatarID' val='12'/><f name='mEffectPath' val='coat.effect'/>"
        "<f name='mAudioPath' val='event:hit'/></skin></f>"
        "<f name='mHitName' val='target' preload_count='1'/></HitNode>");

    // The first skin has no mAvatarID and serves as the default. Skin 12 has its own effect, while
    // 13 and 0 get "hit.effect".
    const auto& skins = Node<HitNodeTemplate>(flow, 1).mAvatarCustomResTemplates;
    EXPECT_EQ(skins.GetAvatarCustomRes(12).mEffectPath, "coat.effect");
    EXPECT_EQ(skins.GetAvatarCustomRes(13).mEffectPath, "hit.effect");
    EXPECT_EQ(skins.GetAvatarCustomRes(0).mEffectPath, "hit.effect");

    std::vector<FlowPreLoadResInfo> needed;
    // Asks with another spelling than "a.xml", because lookups ignore case.
    FlowTemplateMgr::GetAssetList("A.XML", needed);
    std::string found;
    for (const auto& [skin, path] : needed) found += std::to_string(skin) + path + " ";
    // The number before a path is its skin. The last entry is an ordinary field, which is listed
    // for skin 0 because it has a preload_count.
    EXPECT_EQ(found, "0hit.effect 12event:hit 12coat.effect 0target ");
}

TEST_F(FlowTemplateTest, SkipsInvalidNodesFieldsAndLinksWithAWarning) {
    // Two valid nodes that the cases build on. Nodes added by a case therefore have ID 3.
    const std::string start = "<StartNode ID='1'/><DelayNode ID='2'/>";
    struct Case {
        std::string nodes;
        std::vector<GraphLink> links;
        int nodesLeft;
        std::string message;
    };
    // An unknown node kind, a second StartNode and nodes behind a comment are dropped, which
    // leaves 2. Unknown keys and outputs that cannot fire cost no node, so 3 remain. Links to a
    // missing node or from a missing output leave both nodes in place, as does a second input into
    // node 2.
    const Case cases[] = {
        {start + "<TeapotNode ID='3'/>", {}, 2, "isnull:MOBA.Skill.Node.TeapotNodeTemplate"},
        {start + "<StartNode ID='3'/>", {}, 2, "有多个StartNode"},
        {start + "<HitNode ID='3'><f name='mHitNam' val='a'/></HitNode>",
         {},
         3,
         "3 has an unknown key: mHitNam"},
        {start +
             "<HitNode ID='3'><f name='mAvatarCustomResTemplates'><skin><f name='mEffect'/></skin>"
             "</f></HitNode>",
         {},
         3,
         "skin 3 has an unknown key: mEffect"},
        {start + "<BulletNode ID='3'/>",
         {{3, "mMainHitOutput", 2}},
         3,
         "never fires without mBTraceTarget"},
        {start + "<HitNode ID='3'/>", {{3, "mOutput", 2}}, 3, "never fires without mOutHitName"},
        {start, {{1, "mOutput", 9}}, 2, "srcNode or dstNode is null"},
        {start, {{1, "mSpout", 2}}, 2, "SrcField or DstField is null"},
        {start, {{1, "mOutput", 2}, {2, "mOutput", 2}}, 2, "有2个输入2,a.xml"},
        {start + "<!-- the list ends here --><DelayNode ID='3'/>",
         {},
         2,
         "in <nodes> hides all elements"},
    };
    for (const Case& c : cases) {
        // A capture of its own for each case, so that the message of an earlier case cannot
        // satisfy the checks. Each message also has to come with the name of the file.
        LogCapture fresh;
        EXPECT_EQ(Load(c.nodes, c.links).GetNodeCount(), c.nodesLeft) << c.message;
        EXPECT_THAT(fresh.Text(), HasSubstr(c.message));
        EXPECT_THAT(fresh.Text(), HasSubstr("In a.xml:"));
    }
}

TEST_F(FlowTemplateTest, LookupIgnoresCaseAndReturnsNullForUnreadableFiles) {
    // The text starts with a byte order mark and an XML declaration. Both have to be skipped
    // before the graph is read.
    files.WriteText("Skill/Spark.xml",
                    "\xEF\xBB\xBF<?xml version='1.0'?><flow><head/><nodes><StartNode ID='1'/>"
                    "</nodes><links/></flow>");
    const FlowTemplate* spark = FlowTemplateMgr::GetFlowTemplate("skill/spark.xml");
    ASSERT_TRUE(spark);
    EXPECT_EQ(spark->GetNodeCount(), 1);
    // The same pointer shows that both spellings share one cached template.
    EXPECT_EQ(FlowTemplateMgr::GetFlowTemplate("Skill/Spark.xml"), spark);

    // Empty text, text without XML, an element that is never closed and a declaration without a
    // graph all count as unreadable and give null.
    for (const std::string text : {"", "no graph", "<flow>", "<?xml version='1.0'?>"}) {
        files.WriteText("broken.xml", text);
        EXPECT_EQ(FlowTemplateMgr::GetFlowTemplate("broken.xml"), nullptr) << text;
    }
    EXPECT_THAT(log.Text(), HasSubstr("broken.xml"));
    EXPECT_EQ(FlowTemplateMgr::GetFlowTemplate("missing.xml"), nullptr);
    // A closed but empty graph is readable. It gives a template that has no start node, so callers
    // have to check for that separately.
    files.WriteText("small.xml", "<flow/>");
    EXPECT_EQ(FlowTemplateMgr::GetFlowTemplate("small.xml")->GetStartNodeTemplate(), nullptr);
}

// The counts are lower bounds: new kinds can be added freely, but losing some from the list makes
// the test fail.
TEST(NodeKindsTest, KeepsAllKindsOfEachCategory) {
    int kinds = 0, control = 0, graphics = 0;
// NODE_KINDS applies this to each kind in its list. A comparison adds 1 when it is true and 0
// otherwise.
#define COUNT(Node, type)                                       \
    ++kinds;                                                    \
    control += SkillNodeType::type == SkillNodeType::NODE_NONE; \
    graphics += SkillNodeType::type == SkillNodeType::NODE_GRAPHICS;
    // Needs no semicolon, as the macro's last statement brings its own.
    NODE_KINDS(COUNT)
    EXPECT_GE(kinds, 107);
    EXPECT_GE(control, 11);
    EXPECT_GE(graphics, 20);
}
