/*
 * Tests the building of behaviour and decision trees from XML, and the running of their conditions
 * and scores. The file-based tests first create a TreeFiles, which points the engine's global
 * asset roots and data folder at a temporary folder, then write tree text there and load it by id.
 * A LogCapture, where present, shows what the loader reported about input it skipped or ignored.
 * The two tests of evaluation need no files: they build conditions or nodes in code and compare
 * the order or choice that results. Loaded trees are cached across calls, so the fixture's cleanup
 * is what lets nearly every test reuse id 7.
 */
#include "battle/ai/tree/BevTreeSerializer.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "TemporaryFolder.h"
#include "battle/ai/tree/DecTreeSerializer.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/TextAssets.h"

namespace {

using testing::HasSubstr;

/// Provides tree files for a test.
class TreeFiles {
  public:
    // By the time this body runs, m_GameData already holds the previous data folder, because
    // members are initialised before the redirect below.
    TreeFiles() {
        engine::TextAssets::SetRoots({m_Folder / ""});
        engine::Files::SetDataFolder(m_Folder / "data");
    }
    // Undoes the global state while m_Folder still exists, since members are destroyed after this
    // body. Without emptying the cache, a later test would get this test's tree 7 instead of its
    // own file.
    ~TreeFiles() {
        BevTreeSerializer::DestoryCache();
        engine::TextAssets::SetRoots({});
        engine::Files::SetDataFolder(m_GameData);
    }
    void Write(int id, const std::string& nodes) const {
        WriteAsset(engine::Format("Assets/Res/data/AI/{0}.xml", id), nodes);
    }
    // Takes the path as the loader asks for it, for assets that don't follow the numbered .xml
    // pattern.
    void WriteAsset(const std::string& path, const std::string& nodes) const {
        engine::Files::Write(m_Folder / path, nodes);
    }
    // Saves land below data/Resources, apart from the Assets/Res files that loading reads, so
    // saving tree 7 leaves its source file alone. A save that never happened reads as empty text.
    std::string Saved(int id) const {
        return engine::Files::Read(m_Folder / engine::Format("data/Resources/data/AI/{0}.xml", id))
            .value_or("");
    }

  private:
    std::string m_GameData = engine::Files::DataFolder();
    TemporaryFolder m_Folder;
};

// The given nodes go into bveNodes, a sibling of rootnode, yet load as children of the root. The
// id inside the text is 7 whatever file it is written to.
std::string TreeText(const std::string& nodes) {
    return R"(<bevTree><version val="3"/><bevid val="7"/><bevname val="a &lt; b"/>)"
           R"(<rootnode type="MOBA.BevNodeSequence" name="r"/><bveNodes>)" +
           nodes + "</bveNodes></bevTree>";
}

constexpr const char* kNever = R"(<condition type="MOBA.BevNodePreconditionFALSE" name="n"/>)";

TEST(BevTreeSerializer, BuildsTreesFromTheirFiles) {
    const TreeFiles files;
    // The std::string wrapper is needed because a raw literal and kNever are both character
    // pointers, which can't be added.
    files.Write(
        7, TreeText(std::string(R"(<bevNode type="MOBA.BevNodeSequence" name="s"><conditions>)") +
                    kNever + R"(</conditions></bevNode>)"));
    const auto root = BevTreeSerializer::CreateBevNodeFromXml(7);
    ASSERT_TRUE(root);
    // A built root is called "root", although the file names it "r".
    EXPECT_EQ(root->GetDebugName(), "root");
    EXPECT_FALSE(BevTreeSerializer::PreLoadXml(7));  // already loaded
    // Only the parsed file is shared: each call builds a separate tree.
    EXPECT_NE(BevTreeSerializer::CreateBevNodeFromXml(7), root);
}

TEST(BevTreeSerializer, SkipsAndLogsNodesOfUnknownType) {
    const TreeFiles files;
    const LogCapture log;
    files.Write(7, TreeText(R"(<bevNode type="MOBA.Unknown" name="first"/>
<bevNode type="MOBA.BevNodeSequence" name="second"><conditions>
  <condition type="MOBA.BevCondUnknown" name="c"/></conditions></bevNode>
<bevNode type="MOBA.BevNodeSequence" name="third"/>)"));
    BevTreeEditorBevDcl dcl;
    ASSERT_TRUE(BevTreeSerializer::LoadXml(7, dcl));
    // An unknown condition drops the whole node that carries it, so of three nodes only "third"
    // remains. The log names that owning node, not the condition.
    ASSERT_EQ(dcl.rootNode->childNodes.size(), 1u);
    EXPECT_EQ(dcl.rootNode->childNodes[0].nodeName, "third");
    EXPECT_THAT(log.Text(), HasSubstr("typenotfind:MOBA.Unknown,tree:7,node:first"));
    EXPECT_THAT(log.Text(), HasSubstr("typenotfind:MOBA.BevCondUnknown,tree:7,node:second"));
}

TEST(BevTreeSerializer, LogsWhatItIgnores) {
    const TreeFiles files;
    const LogCapture log;
    const std::string node = R"(<bevNode type="MOBA.BevNodeSequence" name="n"/>)";
    // The accepted spelling is bveNodes, so bevNodes counts as an unknown element here, as does a
    // bevNode placed directly inside another.
    std::string nodes = R"(<bevNode type="MOBA.BevNodeSequence" name="first"><conditions>
  <condition type="MOBA.BevNodePreconditionTRUE"><conditionParam name="m_Tme" value="5"/>
  </condition></conditions><bevNodes>)" +
                        node + "</bevNodes>" + node + "</bevNode>";
    // With "first" already present, this makes one child more than the limit: 1 + 20 = 21.
    for (int i = 0; i < BevNode::kMaxChildren; ++i) nodes += node;
    files.Write(7, TreeText(nodes));
    BevTreeEditorBevDcl dcl;
    ASSERT_TRUE(BevTreeSerializer::LoadXml(7, dcl));
    EXPECT_EQ(dcl.rootNode->childNodes[0].conditionNodes.size(), 1u) << "a parameter is optional";
    for (const char* line : {"typenotfind:MOBA.BevNodePreconditionTRUE.m_Tme,tree:7,node:first",
                             "bevNode has an unknown element: bevNodes,tree:7",
                             "bevNode has an unknown element: bevNode,tree:7",
                             "Only 20 of 21 children are used,tree:7,node:r"})
        EXPECT_THAT(log.Text(), HasSubstr(line));
}

TEST(BevTreeSerializer, ReadsVersionAtAnyDepth) {
    const TreeFiles files;
    const LogCapture log;
    // The version sits inside rootnode rather than beside it, and must be found without any log
    // entry.
    files.Write(7, R"(<bevTree><rootnode name="r"><version val="3"/></rootnode></bevTree>)");
    BevTreeEditorBevDcl dcl;
    ASSERT_TRUE(BevTreeSerializer::LoadXml(7, dcl));
    EXPECT_EQ(dcl.Version, 3);
    EXPECT_EQ(log.Text(), "");
}

TEST(BevTreeSerializer, RetriesFileAfterFailedLoad) {
    const TreeFiles files;
    const LogCapture log;
    EXPECT_FALSE(BevTreeSerializer::CreateBevNodeFromXml(7));
    EXPECT_THAT(log.Text(), HasSubstr("assetnotfoundpath:Assets/Res/data/AI/7.xml"));
    // In turn: empty text, text cut off midway, no rootnode, a wrong outer element, and two
    // rootnodes. The file is rewritten under the same id each time, so a remembered failure would
    // break the final load.
    for (const char* damaged :
         {"", "<bevTree><rootnode", "<bevTree/>", "<other><rootnode/></other>",
          "<bevTree><rootnode/><rootnode/></bevTree>"}) {
        files.Write(7, damaged);
        EXPECT_FALSE(BevTreeSerializer::CreateBevNodeFromXml(7)) << damaged;
    }
    files.Write(7, TreeText(""));
    EXPECT_TRUE(BevTreeSerializer::CreateBevNodeFromXml(7));
}

TEST(BevTreeSerializer, SavedTreeLoadsUnchanged) {
    const TreeFiles files;
    // The tab is written as &#9; because XML turns a literal tab in an attribute into a space.
    // Saving has to escape it again for the name to survive the reload.
    files.Write(
        7,
        TreeText(std::string(R"(<bevNode type="MOBA.BevNodeParallel" name="&quot;p&quot;&#9;q">)") +
                 "<conditions>" + kNever + "</conditions><bveNodes>" +
                 R"(<bevNode type="MOBA.BevNodeSequence" name="s"/></bveNodes></bevNode>)"));
    BevTreeEditorBevDcl dcl;
    ASSERT_TRUE(BevTreeSerializer::LoadXml(7, dcl));
    ASSERT_TRUE(BevTreeSerializer::SaveXml(dcl));
    const std::string saved = files.Saved(7);
    files.Write(8, saved);
    BevTreeEditorBevDcl reloaded;
    ASSERT_TRUE(BevTreeSerializer::LoadXml(8, reloaded));
    EXPECT_EQ(reloaded.name, "a < b");
    ASSERT_TRUE(BevTreeSerializer::SaveXml(reloaded));
    EXPECT_EQ(files.Saved(7), saved);
    EXPECT_EQ(reloaded.rootNode->childNodes[0].nodeName, "\"p\"\tq");
    EXPECT_EQ(GetName(reloaded.rootNode->childNodes[0].type->kind), "基础");
    EXPECT_EQ(GetName(BevCondAttriType::COMMON_TEAMGROUP), "编队AI条件");
    EXPECT_EQ(reloaded.rootNode->childNodes[0].childNodes.size(), 1u);
}

TEST(BevTreeSerializer, EvaluatesConditionsInFixedOrder) {
    // Appends its number to a shared string when asked, which makes the evaluation order visible.
    // The string must outlive the condition, as only a reference is kept.
    struct RecordedCondition : BevNodePrecondition {
        RecordedCondition(int number, std::string& checked, int refuses)
            : number(number), refuses(refuses), checked(checked) {}
        bool ExternalCondition(const BevNodeInputParam&) override {
            checked += std::to_string(number);
            return number != refuses;
        }
        void State(StateVisitor&) const override {}
        int number, refuses;
        std::string& checked;
    };
    // Numbers start at 1, so refuses 0 means that all agree. Three conditions are asked as 3, 1,
    // 2; if 1 refuses, the record ends at "31" because 2 is no longer asked. No conditions at all
    // still give a usable result that agrees.
    const struct {
        int count, refuses;
        const char* checked;
    } cases[] = {{0, 0, ""},  {1, 0, "1"},  {2, 0, "12"},   {3, 0, "312"},
                 {3, 3, "3"}, {3, 1, "31"}, {4, 0, "1234"}, {5, 0, "34512"}};
    for (const auto& c : cases) {
        std::string checked;
        std::vector<BevCondPtr> conditions;
        for (int i = 1; i <= c.count; ++i)
            conditions.push_back(std::make_unique<RecordedCondition>(i, checked, c.refuses));
        const auto joined = BevTreeSerializer::JoinConditions(std::move(conditions));
        EXPECT_EQ(joined->ExternalCondition({}), c.refuses == 0);
        EXPECT_EQ(checked, c.checked);
    }
}

/// A node with a fixed score and decision.
class FixedScoreNode : public DecNode {
  public:
    explicit FixedScoreNode(int score, E_DecisionResult result)
        : m_Score(score), m_Result(result) {}
    int _DoCaculate(const BevNodeInputParam&, BevNodeOutputParam&) override { return m_Score; }
    E_DecisionResult GetDecisionResult() override { return m_Result; }

  private:
    int m_Score;
    E_DecisionResult m_Result;
};

TEST(DecTree, ChoosesDecisionWithHighestScore) {
    using enum E_DecisionResult;
    // Decisions count up from e_DR_Idle in child order, so 5, 9, 9 also pins down which of two
    // equal scores wins. Negative scores choose nothing, just like having no children.
    const std::pair<std::vector<int>, E_DecisionResult> cases[] = {
        {{5, 9, 9}, e_DR_ContendAltar}, {{-3, -1}, e_DR_None}, {{}, e_DR_None}};
    for (const auto& [scores, expected] : cases) {
        DecNodePrioritySelector root;
        int result = static_cast<int>(e_DR_Idle);
        for (const int score : scores)
            root.AddChildNode(std::make_unique<FixedScoreNode>(score, E_DecisionResult{result++}));
        BevNodeOutputParam output;
        // The selector's own score is 0 whatever its children return; the choice is read from the
        // two getters afterwards.
        EXPECT_EQ(root._DoCaculate({}, output), 0);
        EXPECT_EQ(root.GetDecisionResult(), expected);
        EXPECT_EQ(root.GetActiveNode() != nullptr, expected != e_DR_None);
    }
}

TEST(DecTree, BuildsTreeFromFile) {
    const TreeFiles files;
    const LogCapture log;
    // Decision trees are looked up under a path with no Assets/Res prefix and no extension, hence
    // WriteAsset.
    files.WriteAsset("data/AI/Decision/7",
                     TreeText(R"(<bevNode type="MOBA.DecNodePrioritySelector" name="s"/>)"
                              R"(<bevNode type="MOBA.Unknown" name="n"/>)"));
    const auto root = DecTreeSerializer::CreateBevNodeFromXml(7);
    ASSERT_TRUE(root);
    EXPECT_EQ(root->GetDebugName(), "root");
    // An unknown node is logged and the rest of the tree is still built, whereas id 8 has no file
    // and gives no tree.
    EXPECT_THAT(log.Text(), HasSubstr("typenotfind:MOBA.Unknown,tree:7,node:n"));
    EXPECT_FALSE(DecTreeSerializer::CreateBevNodeFromXml(8));
}

}  // namespace
