/*
 * Opens small windows from markup written in the tests and watches single UI components act on
 * them. The fixture registers the framework's component classes, so that the tags in the markup
 * can be turned into objects. A test then changes a node, a text, the language or a position, lets
 * the loop run where the component works per frame, and reads the result from the nodes. Files
 * that a test needs are added to the scene before the code that reads them starts.
 */
#include <gtest/gtest.h>

#include "engine/assets/AtlasRequests.h"
#include "engine/canvas/Shadow.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/Texture.h"
#include "ui/widgets/UICreateNameHelper.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIFollowTarget.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/dialogs/UICommonTips.h"

namespace {

struct ScreenPartsTest : testing::Test {
    ScreenPartsTest() { RegisterFrameworkComponents(engine::Classes::Get()); }

    WindowScene scene;
};

TEST_F(ScreenPartsTest, SelectedTabTextHasNoShadow) {
    const engine::Object* window = scene.Open(R"(
        <node name="tab"><node name="on" active="false"><UIChosenTab/></node>
        <node name="text"><Text text="Oil"/><Shadow/></node></node>)");
    // UIChosenTab sits on the "on" node, but the shadow belongs to its sibling "text". Switching
    // the node on or off is all it takes to change the shadow.
    engine::Object* ground = window->Find("tab/on");
    const auto* edge = window->Find("tab/text")->Get<engine::Shadow>();
    EXPECT_TRUE(edge->IsOn());
    ground->SetActive(true);
    EXPECT_FALSE(edge->IsOn());
    ground->SetActive(false);
    EXPECT_TRUE(edge->IsOn());
}

TEST_F(ScreenPartsTest, InvalidNameIsRejectedWithReason) {
    scene.AddFile("Assets/Res/data/UI/LanguageKey_SimChinese.txt",
                  "[Language]\n10030=empty\n10031=odd\n10032=long\n10033=rude\n");
    scene.AddFile("Assets/Res/data/UI/maskworld.txt", "rude\n");
    scene.ui.OnInit();
    // An empty reason means that the name is accepted. Length is limited to 14, and a Chinese
    // character or a question mark counts as 2: seven Chinese characters just fit, while eight
    // question marks make 16. The word "error" is refused in lower case only, "\xEF\xBF\xBF" is
    // the noncharacter U+FFFF, and the masked word is found even with hyphens between its letters.
    const struct {
        const char *name, *reason;
    } cases[] = {
        {"", "empty"},
        {"a/b", "odd"},
        {"an error", "odd"},
        {"an Error", ""},
        {"\xEF\xBF\xBF", "odd"},
        {"守灯人守灯人守", ""},
        {"守灯人守灯人守灯", "long"},
        {"fourteen chars", ""},
        {"fourteen chars?", "long"},
        {"????????", "long"},
        {"so r-u-d-e", "rude"},
    };
    for (const auto& [name, reason] : cases) {
        // Closes the tips of the name before, so that this name has to open them itself.
        scene.ui.DisableWindow("UICommonTips");
        EXPECT_EQ(UICreateNameHelper::CheckNameIsLegal(name), *reason == '\0') << name;
        const std::any shown = scene.ui.GetParam("UICommonTips");
        // The pointer form of any_cast gives null for an empty or different value, so a missing
        // tip fails the comparison below instead of throwing.
        const auto* tip = std::any_cast<UICommonTipsParam>(&shown);
        if (*reason) {
            EXPECT_EQ(tip ? tip->tipsStr : "", reason) << name;
        }
    }
}

TEST_F(ScreenPartsTest, TextsAndImagesFollowSelectedLanguage) {
    scene.AddFile("Assets/Res/data/UI/LanguageKey_SimChinese.txt", "[Language]\n7=中文\n");
    // The file holds a backslash and an "n" after "English". The label must show them as a real
    // line break.
    scene.AddFile("Assets/Res/data/UI/LanguageKey_English.txt", "[Language]\n7=English\\n\n");
    scene.ui.OnInit();
    // "@b" refers to the node named b. Node c has no language key, so its own text has to survive
    // in all languages.
    constexpr std::string_view kContent = R"(
        <node name="a"><Text/><Languange languangeID="7"/></node>
        <node name="b"><Text/><UITextLanguage m_Text="@b" m_LanguageKey="7"/></node>
        <node name="c"><Text text="as it is"/><UITextLanguage m_Text="@c"/></node>
        <node name="zh"/><node name="en"/>
        <node name="d"><UIImageLanguage m_ChineseImg="@zh" m_EnglishImg="@en"/></node>)";
    // Opens a new window on each call and destroys it afterwards, so every result shows the
    // language set at that moment.
    const auto shown = [&] {
        const engine::Object* window = scene.Open(kContent);
        std::string all;
        for (const char* name : {"a", "b", "c"})
            all += window->Find(name)->Get<engine::Text>()->GetText() + "|";
        for (const char* name : {"zh", "en"})
            if (window->Find(name)->IsActive()) all += name;
        scene.ui.DestroyWindow("UIBattleWelcome");
        return all;
    };
    EXPECT_EQ(shown(), "中文|中文|as it is|zh");
    scene.ui.GetDeviceConfig()->SetLanguage(LanguageDefine::ENGLISH);
    EXPECT_EQ(shown(), "English\n|English\n|as it is|en");
    scene.ui.GetDeviceConfig()->SetLanguage(LanguageDefine::FON_CHINESE);
    // For this language the texts are the Chinese ones, but neither of the two images is shown.
    EXPECT_EQ(shown(), "中文|中文|as it is|");
}

TEST_F(ScreenPartsTest, FrameGrowsWithItsTextButNeverShrinks) {
    const engine::Object* window = scene.Open(R"(<node name="frame" size="50 30"/>
        <node name="text"><Text/><UIContextAdaptionComm m_ContentRect="@frame"
              m_ContentText="@text" m_SideSize="20"/></node>)");
    auto* text = window->Find("text")->Get<engine::Text>();
    const engine::RectTransform* frame = window->Find("frame")->Box();
    text->SetText("a rather long line");
    // A step of zero seconds runs one frame, in which the component measures the new text, without
    // letting time pass.
    engine::Loop::Step(0);
    // The width is that of the text plus m_SideSize, 20. The height stays at 30.
    const float wide = text->PreferredWidth() + 20;
    EXPECT_EQ(frame->Size(), engine::Vec2(wide, 30));
    text->SetText("short");
    engine::Loop::Step(0);
    EXPECT_EQ(frame->Size(), engine::Vec2(wide, 30));
}

TEST_F(ScreenPartsTest, MarkerFollowsTargetAndHidesWhenOutOfView) {
    auto* camera = engine::Object::Create("world")->Add<engine::Camera>();
    engine::Object* target = engine::Object::Create("target");
    engine::Object* window = scene.Open(R"(<node name="mark"><node name="sign"/></node>)");
    auto* follow = window->Find("mark")->Add<UIFollowTarget>();
    follow->target = target;
    follow->gameCamera = camera;
    follow->disableIfInvisible = true;
    // Moves the target, gives the marker a few frames to follow, and tells whether the marker's
    // content is shown.
    const auto show = [&](engine::Vec3 position) {
        target->SetPosition(position);
        engine::Loop::Run(0.1f);
        return window->Find("mark/sign")->IsActive();
    };
    EXPECT_TRUE(show({0, 2.8868f, 10}));
    const engine::Vec3 seen =
        scene.ui.GetCamera()->WorldToViewport(window->Find("mark")->Position());
    // With a vertical view of 60 degrees, half the picture is 10 * tan(30) = 5.77 high at depth
    // 10. The target at 2.8868 is half of that above the centre: 0.5 + 0.25 = 0.75. The 8 used
    // below is outside.
    EXPECT_NEAR(seen.y, 0.75f, 0.002f);
    EXPECT_FALSE(show({0, 8, 10}));
    // Dividing by the negative depth would put this point in the middle of the picture, so the
    // sign of the depth has to be checked as well.
    EXPECT_FALSE(show({0, 0, -10})) << "behind the camera";
    // A hidden marker must go on watching its target, or it could not come back here.
    EXPECT_TRUE(show({0, 0, 10}));
}

TEST_F(ScreenPartsTest, RequestedAtlasesAreLoaded) {
    scene.AddFile("Raw/a.svg", R"(<svg width="4" height="4"/>)");
    scene.AddFile("Assets/Res/UI/Atlas/Wanted.spriteatlas", "Raw/a.svg\n");
    scene.Open(R"(<EngineSpriteAtlasManager/>)");
    // The manager's window is opened before the request, and Settle then lets the load finish.
    engine::AtlasRequests::Request("Wanted");
    scene.Settle();
    EXPECT_EQ(engine::Assets::CountOf("Assets/Res/UI/Atlas/Wanted.spriteatlas"), 1);
}

}  // namespace
