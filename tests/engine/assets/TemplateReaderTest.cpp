/*
 * Reads prefab and scene text into object trees and checks fields, references, node attributes,
 * included templates and errors. TemplateReader::Read returns the root nodes as templates, whose
 * components are set up but not yet created; Copy turns them into live objects and redirects the
 * references inside the tree to the copy. Component types must be registered with Classes before
 * they can be read, which the fixture does for Tip. Most tests go through the fixture's Read,
 * which also expects that there was no error.
 */
#include "engine/assets/TemplateReader.h"

#include <gmock/gmock.h>

#include "TemporaryContent.h"
#include "engine/assets/Assets.h"
#include "engine/assets/AtlasRequests.h"
#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

enum class Mood : int32_t { Calm, Wild };
// The names are static because the function returns a reference to them.
const EnumNames& NamesOf(Mood) {
    static const EnumNames names{{{"Calm", 0}, {"Wild", 1}}};
    return names;
}

// A plain struct describes its fields just as a component does, so it can be an element of a list
// field.
struct Line {
    std::string text;
    Ref<Object> node;
    static void Describe(Fields& f) {
        f("text", &Line::text);
        f("node", &Line::node);
    }
};

class Tip : public Component {
  public:
    static void Describe(Fields& f) {
        f("m_fTime", &Tip::m_fTime);
        f("m_Mood", &Tip::m_Mood);
        f("m_Picture", &Tip::m_Picture);
        f("m_Other", &Tip::m_Other);
        f("m_Nodes", &Tip::m_Nodes);
        f("m_Lines", &Tip::m_Lines);
    }
    // Records what the field held at that moment: 0 means that Created never ran, 1 that it ran
    // before the field was set.
    void Created() override { m_TimeWhenCreated = m_fTime; }

    float m_fTime = 1, m_TimeWhenCreated = 0;
    Mood m_Mood = Mood::Calm;
    std::shared_ptr<Sprite> m_Picture;
    Ref<Tip> m_Other;
    std::vector<Ref<Object>> m_Nodes;
    std::vector<Line> m_Lines;
};

class TemplateReaderTest : public testing::Test {
  protected:
    TemplateReaderTest() { Classes::Get().Add<Tip>("Tip"); }

    // Returns the first root only, or null if nothing was read, so callers that go on must be able
    // to rely on a root.
    Object* Read(const std::string& text) {
        const auto roots = TemplateReader::Read("x.prefab", text, m_Error);
        EXPECT_EQ(m_Error, "");
        return roots.empty() ? nullptr : roots.front();
    }

    TemporaryContent m_Content;
    std::string m_Error;
};

TEST_F(TemplateReaderTest, SetsFieldsBeforeCallingCreated) {
    m_Content.Add("tips.svg", kPicture);
    // Repeating a list element appends to the list, and a struct's fields may be attributes or
    // child elements. "@" is the root, and "@row" a path below it. A field that refers to a
    // component takes the one of its type on the named node.
    const Object* read = Read(R"xml(<?xml version="1.0"?>
        <node name="tips">
          <Tip m_fTime="2.5" m_Mood="Wild" m_Picture="tips.png" m_Other="@row">
            <m_Nodes>@</m_Nodes>
            <m_Nodes>@row/bt (1)</m_Nodes>
            <m_Lines text=" a b " node="@row"/>
            <m_Lines><text>c</text></m_Lines>
          </Tip>
          <node name="row" active="false"><Tip on="false"/><node name="bt (1)"/></node>
        </node>)xml");
    ASSERT_TRUE(read);
    EXPECT_TRUE(read->IsTemplate());
    // Reading alone must not run Created on a template.
    EXPECT_EQ(read->Get<Tip>()->m_TimeWhenCreated, 0);

    const Object* copy = Copy(read);
    const Tip& tip = *copy->Get<Tip>();
    EXPECT_EQ(tip.m_TimeWhenCreated, 2.5f);
    EXPECT_EQ(tip.m_Mood, Mood::Wild);
    EXPECT_EQ(tip.m_Picture, Assets::LoadNow<Sprite>("tips.png"));
    Object* row = copy->Child("row");
    EXPECT_FALSE(row->IsOn());
    EXPECT_FALSE(row->Get<Tip>()->IsOn());
    EXPECT_EQ(tip.m_Other, row->Get<Tip>());
    // The list must hold the copy's own nodes and not those of the template it was made from.
    EXPECT_THAT(tip.m_Nodes, testing::ElementsAre(copy, row->Child(0)));
    ASSERT_EQ(tip.m_Lines.size(), 2u);
    // Spaces at the ends of an attribute are part of the text.
    EXPECT_EQ(tip.m_Lines[0].text, " a b ");
    EXPECT_EQ(tip.m_Lines[0].node, row);
    EXPECT_EQ(tip.m_Lines[1].text, "c");
}

TEST_F(TemplateReaderTest, AppliesPositionSizeAndLayerAttributes) {
    const Object* root = Read(R"(
        <node name="root" rect="fill" layer="5">
          <node name="panel" pos="0 80 7" size="400 90" pivot="0 1" anchors="0 0.5 1 0.5" scale="2">
            <node name="plain"/>
          </node>
          <node name="water" layer="Water" euler="0 90 0" scale="1 2 3"/>
        </node>)");
    // In a rectangle, the first two numbers of pos give the anchored position and the third gives
    // z. The anchors list the minimum x and y, then the maximum. A single number for scale counts
    // for all three axes.
    const Object* panel = root->Child("panel");
    const RectTransform& box = *panel->Box();
    EXPECT_EQ(root->Box()->AnchorMax(), (Vec2{1, 1}));
    EXPECT_EQ(box.AnchorMin(), (Vec2{0, 0.5f}));
    EXPECT_EQ(box.AnchorMax(), (Vec2{1, 0.5f}));
    EXPECT_EQ(box.Pivot(), (Vec2{0, 1}));
    EXPECT_EQ(box.SizeDelta(), (Vec2{400, 90}));
    EXPECT_EQ(box.AnchoredPosition(), (Vec2{0, 80}));
    EXPECT_EQ(panel->LocalPosition().z, 7);
    EXPECT_EQ(panel->LocalScale(), Vec3(2, 2, 2));
    // The panel names no layer and takes over its parent's 5, while the water sets its own by
    // name.
    EXPECT_EQ(panel->Layer(), 5);
    EXPECT_TRUE(panel->Child("plain")->Box()) << "children of a rectangle have one, too";
    const Object* water = root->Child("water");
    EXPECT_EQ(water->Layer(), 4);
    EXPECT_EQ(water->LocalScale(), Vec3(1, 2, 3));
    EXPECT_EQ(water->LocalEuler(), Vec3(0, 90, 0));

    // Without a rectangle attribute or a parent that has a rectangle, pos is the ordinary local
    // position.
    const Object* world = Read("<node name='tree' pos='1 2 3'/>");
    EXPECT_FALSE(world->Box());
    EXPECT_EQ(world->LocalPosition(), Vec3(1, 2, 3));
}

TEST_F(TemplateReaderTest, TemplatesCanIncludeOtherTemplates) {
    // In an included file, "@" means that file's own root, so each use of the dot refers to
    // itself.
    m_Content.Add("dot.prefab", "<node name='dot'><Tip m_fTime='3' m_Other='@'/></node>");
    // The reference to "second" stands before the node it names and uses the name given by the use
    // element, so it can only be resolved once the tree is complete.
    const Object* root = Read(R"(
        <node name="root">
          <Tip m_Other="@second"/>
          <use template="dot.prefab"/>
          <use template="dot.prefab" name="second" active="false" pos="5 0 0"/>
        </node>)");
    const Object* first = root->Child("dot");
    const Object* second = root->Child("second");
    ASSERT_TRUE(first && second);
    EXPECT_TRUE(first->IsOn());
    EXPECT_FALSE(second->IsOn());
    EXPECT_TRUE(second->IsTemplate());
    EXPECT_EQ(second->LocalPosition().x, 5);
    EXPECT_EQ(second->Get<Tip>()->m_Other, second->Get<Tip>());
    EXPECT_EQ(root->Get<Tip>()->m_Other, second->Get<Tip>());
}

TEST_F(TemplateReaderTest, OverridesPartsOfIncludedTemplate) {
    m_Content.Add("dot.prefab", R"(<node name='dot'><Tip m_fTime='3'/>
        <node name='a'><node name='b' active='false'><Tip m_fTime='4'/></node></node></node>)");
    // A component inside a use element changes the one already there, and a node is found by its
    // path within the template. "as" renames it, and the outer reference must use that new name.
    const Object* root = Read(R"(<node><Tip m_Other="@dot/a/label"/>
        <use template="dot.prefab"><Tip m_fTime="5"/>
          <node name="a/b" as="label" active="true"><Tip m_Other="@"/></node>
        </use></node>)");
    EXPECT_EQ(root->Child("dot")->Get<Tip>()->m_fTime, 5);
    const Object* label = root->Find("dot/a/label");
    ASSERT_TRUE(label);
    EXPECT_TRUE(label->IsOn());
    // Fields that the override leaves out keep the included template's values.
    EXPECT_EQ(label->Get<Tip>()->m_fTime, 4);
    // Inside the overrides, "@" means the root of the including file, unlike in the included file
    // itself.
    EXPECT_EQ(label->Get<Tip>()->m_Other, root->Get<Tip>());
    EXPECT_EQ(root->Get<Tip>()->m_Other, label->Get<Tip>());
}

TEST_F(TemplateReaderTest, SceneReferencesStartWithRootNodeName) {
    // A scene has several roots, so a path must begin with a root's name. Node "a" refers to "b",
    // which comes later in the text.
    const auto roots = TemplateReader::Read("x.scene", R"(
        <scene>
          <node name="a"><Tip m_Other="@b/c"/></node>
          <node name="b"><node name="c"><Tip/></node></node>
        </scene>)",
                                            m_Error);
    ASSERT_EQ(roots.size(), 2u) << m_Error;
    EXPECT_EQ(roots[0]->Get<Tip>()->m_Other, roots[1]->Child(0)->Get<Tip>());
}

TEST_F(TemplateReaderTest, ReportsErrorsWithFileAndLine) {
    m_Content.Add("text.txt", "no picture");
    m_Content.Add("loop.prefab", "<node>\n<use template='loop.prefab'/></node>");
    m_Content.Add("dot.prefab", "<node name='dot'><node name='a'/></node>");
    // An expected error may be only the beginning of the message. An error inside an included
    // template names two places: the use element first, then the line in the included file.
    const struct {
        std::string text, error;
    } cases[] = {
        {"<node>\n<Tipp/>\n</node>", "x.prefab:2: there is no component Tipp"},
        {"<node>\n<Tip m_Time='1'/></node>", "x.prefab:2: Tip has no field m_Time"},
        {"<node>\n<Tip m_fTime='soon'/></node>",
         "x.prefab:2: m_fTime takes a number, not \"soon\""},
        {"<node><Tip m_Mood='Sad'/></node>", "x.prefab:1: m_Mood takes a name, not \"Sad\""},
        {"<node><Tip>\n\n<m_Lines txt=''/></Tip></node>", "x.prefab:3: m_Lines has no field txt"},
        {"<node>\n<Tip m_Other='@a'/>\n</node>", "x.prefab:2: there is no node \"@a\""},
        {"<node>\n<node name='a'/><Tip m_Other='@a'/></node>",
         "x.prefab:2: \"@a\" has no component of the required type"},
        {"<node><Tip m_Picture='a.png'/></node>", "x.prefab:1: there is no asset \"a.png\""},
        {"<node><Tip m_Picture='text.txt'/></node>", "x.prefab:1: m_Picture takes a "},
        {"<node>\n<node pos='1'/></node>", "x.prefab:2: \"1\" is not a valid pos of a node"},
        {"<node layer='Sky'/>", "x.prefab:1: \"Sky\" is not a valid layer of a node"},
        {"<node colour='red'/>", "x.prefab:1: a node has no attribute colour"},
        {"<node>\n<use template='loop.prefab'/></node>",
         "x.prefab:2: loop.prefab:2: \"loop.prefab\" contains itself"},
        {"<node><use template='dot.prefab'>\n<node name='b'/></use></node>",
         "x.prefab:2: the template has no node \"b\""},
        {"<node><use template='dot.prefab'>\n<Tip/></use></node>",
         "x.prefab:2: the template has no Tip on \"dot\""},
        {"<node>\n<node></node>", "x.prefab:2: "},
        {"<Tip/>", "x.prefab:1: expected a <node>, not <Tip>"},
        {"", "x.prefab:1: "},
    };
    for (const auto& [text, expected] : cases) {
        // A failed read returns no roots at all, even if the nodes before the error were valid.
        EXPECT_TRUE(TemplateReader::Read("x.prefab", text, m_Error).empty()) << text;
        EXPECT_THAT(m_Error, testing::StartsWith(expected)) << text;
    }
}

TEST_F(TemplateReaderTest, RequestsAtlasOfPictureOnlyOnce) {
    m_Content.Add("Raw/tips.svg", kPicture);
    m_Content.Add("Raw/tips.png.sprite", "<sprite atlas='Common'/>");
    m_Content.Add("Atlas/Common.spriteatlas", "Raw/tips.png\n");
    std::vector<std::string> requested;
    AtlasRequests::Answer answer;
    // Keeps the answer function instead of calling it, so that the atlas stays outstanding while
    // the text is read again.
    AtlasRequests::OnRequested().Add([&](const std::string& name, AtlasRequests::Answer give) {
        requested.push_back(name);
        answer = give;
    });
    const std::string text = "<node><Tip m_Picture='Raw/tips.png'/></node>";
    Read(text);
    // The first request is still unanswered, and reading the picture again must not repeat it.
    Read(text);
    EXPECT_THAT(requested, testing::ElementsAre("Common"));
    const auto atlas = Assets::LoadNow<Atlas>("Atlas/Common.spriteatlas");
    answer(atlas);
    // With the atlas delivered, the same path gives the atlas's own sprite, and no further request
    // is made.
    const Object* root = Read(text);
    EXPECT_EQ(requested.size(), 1u);
    EXPECT_EQ(atlas->Find("tips"), root->Get<Tip>()->m_Picture);
    // The handler refers to local variables of this test and the list of handlers outlives them,
    // so it must be emptied before they go.
    AtlasRequests::OnRequested().Clear();
}

}  // namespace
}  // namespace engine
