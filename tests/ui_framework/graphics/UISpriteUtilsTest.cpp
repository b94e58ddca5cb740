/*
 * Checks how images get their sprites by path, from a file of their own or from the atlas that a
 * map file assigns to them, and how many stars are lit for a level. The fixture adds the pictures,
 * the atlas and the map before it calls OnInit, which reads the map. SetSprite either shows a
 * sprite at once, if it is loaded, or leaves the loading to later frames, so most tests let the
 * scene settle before they look at the image.
 */
#include "ui_framework/graphics/UISpriteUtils.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/canvas/Image.h"
#include "tables/growth/Economy.h"
#include "ui_framework/WindowScene.h"

using testing::HasSubstr;

namespace {

constexpr const char* kPicture = R"(<svg width="4" height="4"/>)";

struct UISpriteUtilsTest : testing::Test {
    UISpriteUtilsTest() {
        for (const char* name : {"a/one", "b/one", "two", "three"})
            scene.AddFile(engine::Format("Raw/{0}.svg", name), kPicture);
        scene.AddFile("Atlas/C.spriteatlas", "Raw/two.svg\n");
        // Some entries are odd on purpose: "two" is in both atlases, "gone" is not in the file of
        // its atlas, and one entry has no name. For "two" the first atlas counts.
        scene.AddFile("Assets/Res/data/UI/SpriteAtalasMap.xml",
                      R"(<SpriteAtlasRoot><AtlasName Name="Atlas/C.spriteatlas">
                         <SpriteName Name="two"/><SpriteName Name="gone"/><SpriteName/></AtlasName>
                         <AtlasName Name="Atlas/D.spriteatlas"><SpriteName Name="two"/></AtlasName>
                         </SpriteAtlasRoot>)");
        UISpriteUtils::OnInit();
        image = engine::Object::Create("image")->Add<engine::Image>();
    }
    ~UISpriteUtilsTest() override { UISpriteUtils::OnInit(); }
    // Gives an empty name both for no sprite and for a sprite without a name, so tests that care
    // about the difference also look at GetSprite.
    std::string SpriteName() const { return image->GetSprite() ? image->GetSprite()->name : ""; }

    LogCapture log;
    WindowScene scene;
    engine::Image* image;
};

TEST_F(UISpriteUtilsTest, ShowsLastRequestedSprite) {
    UISpriteUtils::SetSprite(image, "Raw/three.svg");
    EXPECT_EQ(SpriteName(), "");
    EXPECT_TRUE(image->GetSprite()) << "an image without a sprite is a white rectangle";
    scene.Settle();
    EXPECT_EQ(SpriteName(), "three");

    UISpriteUtils::SetSprite(image, "Raw/two.svg");    // still loading
    UISpriteUtils::SetSprite(image, "Raw/three.svg");  // loaded before, so shown at once
    // The load of "two" ends in these frames, after the later request was already served. Its late
    // result must not replace "three".
    scene.Settle();
    EXPECT_EQ(SpriteName(), "three");
    UISpriteUtils::SetSprite(image, "Raw/two.svg");
    EXPECT_EQ(SpriteName(), "two") << "it has finished loading meanwhile";
    UISpriteUtils::SetSprite(image, "");
    EXPECT_EQ(SpriteName(), "two");

    constexpr int kOnlyInNewerClients = 9999;
    auto* icon = engine::Object::Create("icon")->Add<engine::Image>();
    UISpriteUtils::SetGoodsIconSprite(icon, kOnlyInNewerClients);
    EXPECT_TRUE(icon->GetSprite()) << "a white rectangle";
}

TEST_F(UISpriteUtilsTest, LoadsSpritesFromTheirAtlas) {
    EXPECT_EQ(UISpriteUtils::GetAtlasBySpriteName("two"), "Atlas/C.spriteatlas");
    UISpriteUtils::SetSprite(image, "Raw/two.svg");
    // The load of "two" succeeds, but a newer request has replaced it. When that one fails, the
    // image must not fall back to "two".
    UISpriteUtils::SetSprite(image, "Raw/gone.svg");
    scene.Settle();
    EXPECT_EQ(SpriteName(), "");
    EXPECT_EQ(engine::Assets::CountOf("Raw/two.svg"), 0) << "loaded within its atlas";
    EXPECT_THAT(log.Text(), HasSubstr("SetSprite is fail spriteName:Raw/gone.svg"));
    EXPECT_THAT(log.Text(), HasSubstr("In Assets/Res/data/UI/SpriteAtalasMap.xml:"));
    EXPECT_THAT(log.Text(), HasSubstr("有重复SpriteName,请检查！！！ spriteName:two"));
}

TEST_F(UISpriteUtilsTest, IgnoresImageDestroyedWhileLoading) {
    UISpriteUtils::SetSprite(image, "Raw/three.svg");
    // The image goes away while its sprite is on the way, so the end of the load must notice that
    // before it touches the image.
    engine::DestroyNow(image->Owner());
    int failures = 0;
    engine::Loop::SetExceptionHandler([&](const std::exception&) { ++failures; });
    scene.Settle();
    // The handler refers to a local variable and must not outlive this test.
    engine::Loop::SetExceptionHandler({});
    EXPECT_EQ(failures, 0);
}

TEST_F(UISpriteUtilsTest, StarsStartOverAboveLevelFive) {
    std::vector<engine::Ref<engine::Object>> stars;
    for (int i = 0; i < 5; ++i) {
        stars.push_back(engine::Object::Create("star"));
        engine::Object::Create("light", stars.back())->Add<engine::Image>();
    }
    // Above 5 the count starts over: 7 gives 7 - 5 = 2. For 12 the rest is 7, more than there are
    // stars, so all 5 are lit. The same stars serve all cases, so going from 5 to 2 also shows
    // that lights are switched off.
    const struct { int level, lit; } cases[] = {{0, 0}, {3, 3}, {5, 5}, {7, 2}, {12, 5}};
    for (const auto& [level, lit] : cases) {
        UISpriteUtils::SetCollectionStar(stars, level, true);
        int shown = 0;
        for (const auto& star : stars) shown += star->Child("light")->IsActive();
        EXPECT_EQ(shown, lit) << level;
    }
}

}  // namespace
