/*
 * Checks how assets are requested, counted, released and decoded. Load answers through handlers in
 * a later frame and counts a use that Unload takes back, while LoadNow answers directly and adds
 * no count. An asset stays loaded as long as it is counted or someone holds its pointer. The
 * fixture logs the answers and keeps the last asset, so tests must clear m_Last before they expect
 * something to be released. The later tests cover which file serves a picture and what errors say.
 */
#include "engine/assets/Assets.h"

#include <gmock/gmock.h>

#include "TemporaryContent.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/window/PictureCodec.h"
#include "engine_core/Format.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr float kFrame = 1 / 30.0f;

class AssetsTest : public testing::Test {
  protected:
    // Successes and failures go into one list, so a test can check their order relative to each
    // other.
    void Load(std::string_view path, const std::any& userData = {}) {
        Assets::Load(
            path,
            [this](const std::string& loaded, AssetPtr asset, float, const std::any&) {
                m_Answers.push_back(loaded);
                m_Last = asset;
            },
            [this](const std::string& failed, LoadStatus, const std::string&, const std::any&) {
                m_Answers.push_back("no " + failed);
            },
            userData);
    }
    std::vector<std::string> AnswersOfNextFrame() {
        m_Answers.clear();
        Loop::Step(kFrame);
        return m_Answers;
    }

    TemporaryContent m_Content;
    std::vector<std::string> m_Answers;
    AssetPtr m_Last;
};

TEST_F(AssetsTest, EachRequestGetsOneAnswerInOrderInALaterFrame) {
    m_Content.Add("a.txt", "A");
    m_Content.Add("b.txt", "B");
    // The file exists; the failure is forced, to show that it is reported like that of a missing
    // file.
    Assets::FailOn("b.txt");
    // "a.txt" is asked for twice and must be answered twice. "A.txt" must fail because upper and
    // lower case differ, even on a file system that ignores case.
    for (const char* path : {"a.txt", "missing", "", "a.txt", "A.txt", "b.txt"}) Load(path);
    EXPECT_TRUE(m_Answers.empty());
    EXPECT_THAT(AnswersOfNextFrame(),
                ElementsAre("a.txt", "no missing", "no ", "a.txt", "no A.txt", "no b.txt"));
    EXPECT_THAT(AnswersOfNextFrame(), ElementsAre());

    Assets::FailOn("b.txt", false);
    // A delay of 1 adds one frame, so the answer comes with the second step.
    Assets::SetDelay(1);
    Load("b.txt");
    EXPECT_THAT(AnswersOfNextFrame(), ElementsAre());
    EXPECT_THAT(AnswersOfNextFrame(), ElementsAre("b.txt"));
}

TEST_F(AssetsTest, LoadHandlerMayLoadMoreAssetsAndThrow) {
    m_Content.Add("a.txt", "A");
    Assets::Load(
        "a.txt",
        [this](const std::string&, AssetPtr, float, const std::any& userData) {
            EXPECT_EQ(std::any_cast<int>(userData), 7);
            // A request made inside a handler waits for the next frame. The exception must not
            // keep the remaining requests of this frame from being answered, hence "no missing"
            // below.
            Load("a.txt");
            throw std::runtime_error("a handler's own mistake");
        },
        {}, 7);
    Load("missing");
    EXPECT_THAT(AnswersOfNextFrame(), ElementsAre("no missing"));
    EXPECT_THAT(AnswersOfNextFrame(), ElementsAre("a.txt"));
}

TEST_F(AssetsTest, AssetStaysLoadedUntilEveryLoadIsUnloaded) {
    m_Content.Add("a.txt", "old");
    Load("a.txt");
    Load("a.txt");
    AnswersOfNextFrame();
    EXPECT_EQ(Assets::CountOf("a.txt"), 2);
    // Changing the file shows later whether text comes from the loaded asset or from a fresh load.
    m_Content.Add("a.txt", "new");
    const auto text = [] { return Assets::LoadNow<TextAsset>("a.txt")->Bytes(); };

    Assets::Unload(m_Last);
    EXPECT_EQ(text(), "old");
    // The count is now 0, but m_Last still holds the asset.
    Assets::Unload(m_Last);
    EXPECT_EQ(Assets::LoadNow("a.txt"), m_Last) << "an asset in use must not be loaded twice";
    Assets::Unload(m_Last);  // once more than it was loaded
    Assets::UnloadUnreferenced();
    // The pointer is released after the call and before the step, so the decision of what to drop
    // must fall in the frame and not in the call.
    m_Last = nullptr;
    Loop::Step(kFrame);
    EXPECT_EQ(text(), "new");
}

TEST_F(AssetsTest, UnloadUnreferencedDropsOnlyUnusedAssets) {
    for (const char* path : {"counted", "held", "loose"}) m_Content.Add(path, "old");
    Load("counted");
    AnswersOfNextFrame();
    // Now only the count keeps "counted" loaded. "held" has only a pointer, and "loose" has
    // neither.
    m_Last = nullptr;
    const AssetPtr held = Assets::LoadNow("held");
    Assets::LoadNow("loose");
    // Assets that stay loaded still return "old"; only a dropped one is read again as "new".
    for (const char* path : {"counted", "held", "loose"}) m_Content.Add(path, "new");

    bool isDone = false;
    Assets::UnloadUnreferenced([&] { isDone = true; });
    // The callback must wait for the next frame instead of running inside the call.
    EXPECT_FALSE(isDone);
    Loop::Step(kFrame);
    EXPECT_TRUE(isDone);
    std::string found;
    for (const char* path : {"counted", "held", "loose"})
        found += Assets::LoadNow<TextAsset>(path)->Bytes() + " ";
    EXPECT_EQ(found, "old old new ");
}

class Picture : public Component {
  public:
    static void Describe(Fields& f) { f("sprite", &Picture::sprite); }
    std::shared_ptr<Sprite> sprite;
};

TEST_F(AssetsTest, CopiesKeepTheirSpritesAfterTemplateIsUnloaded) {
    Classes::Get().Add<Picture>("Picture");
    m_Content.Add("a.svg", kPicture);
    m_Content.Add("window.prefab", "<node name='window'><Picture sprite='a.png'/></node>");
    // Two loads count twice, so two calls of Unload are needed further down.
    Load("window.prefab");
    Load("window.prefab");
    AnswersOfNextFrame();
    const Ref<Object> root = AssetAs<Template>(m_Last)->Root();
    // Changes the loaded template itself. The copy comes out switched off, which shows that
    // LoadNow returned the same template and that copies take over its state.
    root->SetActive(false);
    const Ref<Object> copy = Copy(Assets::LoadNow<Template>("window.prefab")->Root());
    EXPECT_FALSE(copy->IsOn());

    Assets::Unload(m_Last);
    Assets::Unload(m_Last);
    m_Last = nullptr;
    // Destroying the template clears references to its nodes, so the Ref turns null.
    EXPECT_FALSE(root);
    Assets::UnloadUnreferenced();
    Loop::Step(kFrame);
    // The copy shares ownership of its sprite, and the sprite that of its texture, so both outlive
    // the template.
    EXPECT_EQ(copy->Get<Picture>()->sprite->texture->Width(), 4);
    DestroyNow(copy);
}

TEST_F(AssetsTest, PictureUsesBorderAndPivotFromItsSpriteFile) {
    m_Content.Add("tips.svg", kPicture);
    m_Content.Add("tips.png.sprite", "<sprite border=\"1 0 1 0\" pivot=\"0 1\"/>");
    // Only tips.svg was added: a path ending in .png is also served by an SVG of the same name.
    EXPECT_TRUE(Assets::Exists("tips.png"));
    const AssetPtr asset = Assets::LoadNow("tips.png");
    const auto sprite = AssetAs<Sprite>(asset);
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->name, "tips");
    EXPECT_EQ(sprite->Size(), (Vec2{4, 2}));
    EXPECT_EQ(sprite->border, (Vec4{1, 0, 1, 0}));
    EXPECT_EQ(sprite->pivot, (Vec2{0, 1}));
    // One asset can be used as a sprite or as a texture, and both lead to the same texture object.
    const auto texture = AssetAs<Texture>(asset);
    ASSERT_EQ(texture, sprite->texture);
    // Pixels keep alpha in the highest byte and red in the lowest.
    EXPECT_EQ(texture->Pixels().front(), 0xff0000ff) << "red and opaque";
    EXPECT_EQ(texture->Pixels().back() >> 24, 0u) << "clear";
}

TEST_F(AssetsTest, SvgDrawsSingleColourGradientAndIgnoresComments) {
    m_Content.Add("a.svg", R"(<svg width="2" height="4">
        <!-- <g><rect width="2" height="4" fill="#00f"/></g> -->
        <linearGradient id="red"><stop stop-color="#f00"/></linearGradient>
        <rect y="2" width="2" height="2" style="fill: url(#red);"/></svg>)");
    // The rectangle inside the comment would paint everything blue if it were read. In a picture 2
    // pixels wide, pixel 3 ends the second row and pixel 4 starts the third, where the red
    // rectangle begins at y = 2.
    const auto texture = Assets::LoadNow<Texture>("a.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Pixels()[3] >> 24, 0u) << "clear";
    EXPECT_EQ(texture->Pixels()[4], 0xff0000ff) << "red and opaque";
}

TEST_F(AssetsTest, PrefersPackedPictureToItsSvg) {
    // The width of 3 tells the packed picture from the SVG, which is 4 wide.
    const Texture made(3, 2, std::vector<uint32_t>{1, 2, 3, 4, 5, 6});
    m_Content.Add("a.texture", PackPicture(made));
    m_Content.Add("a.svg", kPicture);
    const auto texture = Assets::LoadNow<Texture>("a.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 3);
    EXPECT_TRUE(std::ranges::equal(texture->Pixels(), made.Pixels()));
}

TEST_F(AssetsTest, PrefersDownloadedPictureToInstalledOne) {
    const TemporaryFolder updates;
    TextAssets::SetUpdates(updates.Path());
    const std::string wider = "<svg width='8' height='2'></svg>";
    m_Content.Add("a.png", "installed");
    m_Content.Add("a.texture", "installed");
    // A downloaded SVG beats even an installed PNG and packed texture, although among files in one
    // place the SVG comes last.
    Files::Write(updates / "a.svg", wider);
    m_Content.Add("b.svg", kPicture);
    Files::Write(updates / "b.png", "downloaded");
    m_Content.Add("c.png", "installed");
    m_Content.Add("c.svg", kPicture);
    const auto sprite = Assets::LoadNow<Sprite>("a.png");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->Size(), (Vec2{8, 2}));
    // The preferred file decides alone: if it cannot be decoded, the installed b.svg is not tried
    // instead.
    EXPECT_FALSE(Assets::LoadNow("b.png")) << "it is not a picture";
    EXPECT_FALSE(Assets::LoadNow("c.png"));
    TextAssets::SetUpdates("");
}

TEST_F(AssetsTest, ReportsWhyInvalidFilesFailToLoad) {
    m_Content.Add("a.png", "no picture");
    m_Content.Add("b.svg", kPicture);
    m_Content.Add("b.png.sprite", "<sprite\n border=\"1 2\"/>");
    m_Content.Add("c.spriteatlas", "b.svg\nmissing.png\n");
    m_Content.Add("e.spriteatlas", "text.txt");
    m_Content.Add("text.txt", "");
    m_Content.Add("d.prefab", "<scene><node/><node/></scene>");
    const std::string svg = "<svg width='4000' height='4000'>", png = "\x89PNG\r\n\x1a\n";
    m_Content.Add("wide.svg", "<svg width='1000000' height='300'/>");
    m_Content.Add("cut.texture", "texture\n");
    // The explicit length is needed because the text contains zero bytes, which would otherwise
    // end it. The header alone is enough for the size to be refused.
    m_Content.Add("wide.png", png + std::string("\0\0\0\rIHDR\0\1\0\0\0\1\0\0", 16));
    // Dashes of length 1 along a line of 1e9 would come to about half a billion pieces.
    m_Content.Add("dashed.svg", svg + "<path d='M0 0H1e9' stroke-dasharray='1'/></svg>");
    std::string shapes = svg, nodes;
    // Each path covers the whole picture of 16 million pixels, so the twenty together would paint
    // 320 million.
    for (int i = 0; i < 20; ++i) shapes += "<path d='M0 0H4e3V4e3H0'/>";
    for (const char* tag : {"<node>", "</node>"})
        for (int i = 0; i < 200000; ++i) nodes += tag;
    m_Content.Add("shapes.svg", shapes + "</svg>");
    m_Content.Add("nodes.prefab", nodes);
    m_Content.Add("0.prefab", "<node/>");
    // Every level uses the one below a hundred times, so 3.prefab would hold 100 * 100 * 100 =
    // 1,000,000 copies of 0.prefab, although no file is large and none contains itself.
    for (const int i : {1, 2, 3}) {
        std::string hundred;
        for (int use = 0; use < 100; ++use)
            hundred += Format("<use template='{0}.prefab'/>", i - 1);
        m_Content.Add(Format("{0}.prefab", i), "<node>" + hundred + "</node>");
    }
    for (const auto& [path, reason] : {std::pair{"a.png", "a.png: "},
                                       {"b.png", "b.png.sprite:1: border"},
                                       {"c.spriteatlas", "c.spriteatlas:2: there is no asset"},
                                       {"e.spriteatlas", "e.spriteatlas:1: \"text.txt\" is of"},
                                       {"d.prefab", "d.prefab: a template must be a single node"},
                                       {"wide.svg", "wide.svg: the picture is too large"},
                                       {"wide.png", "wide.png: the picture is too large"},
                                       {"cut.png", "cut.png: the picture is cut short"},
                                       {"dashed.svg", "dashed.svg: dashes"},
                                       {"shapes.svg", "shapes.svg: it takes too long"},
                                       {"nodes.prefab", "nodes.prefab:1: elements are nested"},
                                       {"3.prefab", "3.prefab:1: the templates used here are"}}) {
        std::string error;
        EXPECT_FALSE(Assets::LoadNow(path, &error)) << path;
        EXPECT_THAT(error, HasSubstr(reason));
    }
}

}  // namespace
}  // namespace engine
