/*
 * Checks the effects of material parameters by drawing a two-coloured picture in software and
 * looking at single pixels or at the visible share. The fixture sets up the camera and the
 * picture. A test changes the sprite's material, its overrides or the global material, and At or
 * VisibleFraction then runs a frame and draws the result. The global material is shared, so the
 * destructor clears it.
 */
#include "engine/drawing/Material.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Outline.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TextureEffects.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

using testing::AllOf, testing::Gt, testing::Lt;

// Width and height of the picture in pixels. The screen is twice that, 128, which leaves a border
// of 32 on each side.
constexpr int kSize = 64;
// Opaque black, the empty screen. Pixels hold alpha in the highest byte, followed by blue, green
// and red.
constexpr uint32_t kNothing = 0xff000000;

/// The left half is red, the right half green.
std::shared_ptr<Texture> Flag(uint32_t alpha = 255) {
    std::vector<uint32_t> pixels;
    // The remainder is the column, so each row starts with 32 red pixels and ends with 32 green
    // ones.
    for (int i = 0; i < kSize * kSize; ++i)
        pixels.push_back((i % kSize < kSize / 2 ? 0x000080 : 0x008000) | alpha << 24);
    return std::make_shared<Texture>(kSize, kSize, std::move(pixels));
}

/// A picture in the centre of a black screen that is twice as large, drawn pixel by pixel.
class Materials : public testing::Test {
  protected:
    // Runs before the first fixture is made, as the fixture's members already create objects.
    static void SetUpTestSuite() { Start({.headless = true}); }
    Materials() {
        Screen::SetResolution(2 * kSize, 2 * kSize);
        Object* eye = Object::Create("camera");
        eye->SetPosition({0, 0, -10});
        auto* camera = eye->Add<Camera>();
        camera->orthographic = true;
        // Half the visible height, so 128 pixels show 2 units and the sprite of 1 unit gets
        // exactly 64 pixels.
        camera->size = 1;
        sprite->sprite = Sprite::FromTexture(Flag());
        sprite->size = {1, 1};
    }
    ~Materials() override {
        Loop::Reset();
        Screen::Reset();
        GlobalMaterial().Clear();
        GlobalMaterial().SetKeywords({});
        Clock::Reset();
    }

    /// Returns the pixel at this position, relative to the lower left corner of the picture.
    uint32_t At(int x, int y) {
        Loop::Step(1 / 30.0f);
        const auto drawn = Rasterise(CurrentDrawList(), 2 * kSize, 2 * kSize);
        // Drawn rows run from the top down, while y runs upwards from the lower edge of the
        // picture. For y = 8 this is 127 - 40 = 87. Negative positions reach into the border,
        // which the outline test needs.
        const int row = 2 * kSize - 1 - (y + kSize / 2);
        return drawn[static_cast<size_t>(row * 2 * kSize + x + kSize / 2)];
    }
    /// Returns the fraction of the picture that is visible between two heights.
    float VisibleFraction(int from = 0, int to = kSize) {
        Loop::Step(1 / 30.0f);
        const auto drawn = Rasterise(CurrentDrawList(), 2 * kSize, 2 * kSize);
        int visible = 0;
        // Counts pixels that differ from the empty screen, with the same conversion of rows and
        // columns as in At.
        for (int y = from; y < to; ++y)
            for (int x = 0; x < kSize; ++x)
                visible += drawn[static_cast<size_t>((2 * kSize - 1 - y - kSize / 2) * 2 * kSize +
                                                     x + kSize / 2)] != kNothing;
        return static_cast<float>(visible) / static_cast<float>((to - from) * kSize);
    }

    // These three are initialised in this order and before the constructor's body, which already
    // uses the sprite.
    Object* object = Object::Create("picture");
    SpriteRenderer* sprite = object->Add<SpriteRenderer>();
    std::shared_ptr<Material> material = sprite->OwnMaterial();
};

TEST_F(Materials, ApplyDissolveParameters) {
    for (const char* name : {"_BurnAmount", "_Threshold", "_DissolvePercentage"}) {
        sprite->Overrides().Set(name, 0.5f);
        EXPECT_THAT(VisibleFraction(), AllOf(Gt(0.3f), Lt(0.7f))) << name;
        sprite->Overrides().Set(name, 1.0f);
        EXPECT_EQ(VisibleFraction(), 0) << name;
        // Otherwise the parameter of this round would still hide the picture in the next one.
        sprite->Overrides().Clear();
    }
    EXPECT_EQ(VisibleFraction(), 1);
    sprite->dissolve = 0.9f;
    EXPECT_THAT(VisibleFraction(), AllOf(Gt(0), Lt(0.25f)));
    sprite->dissolve = 0;
    // Dissolves by height: the top quarter is nearly gone while the bottom quarter is nearly
    // complete.
    material->Set("_DissolveHighThreshold", 0.5f);
    EXPECT_THAT(VisibleFraction(kSize * 3 / 4, kSize), Lt(0.1f));
    EXPECT_THAT(VisibleFraction(0, kSize / 4), Gt(0.9f));
}

/// Copies are kept only briefly, as a moving mask needs a new one every frame.
TEST_F(Materials, CacheModifiedPicturesForOneSecondAfterLastUse) {
    const auto flag = Flag();
    const auto useAt = [&](double time, int dissolved) {
        Clock::SetRealTime(time);
        // A weak pointer does not keep the copy alive, so it shows whether the cache still does.
        return std::weak_ptr(TextureEffects{.dissolved = dissolved}.ApplyTo(*flag));
    };
    const auto first = useAt(100, 1);
    EXPECT_EQ(useAt(100.9, 1).lock(), first.lock());
    // This is 1.8 seconds after the copy was made but 0.9 after its last use, so it is kept. At
    // 102 it has been unused for 1.1 seconds and is dropped. The other values ask for other copies
    // and so do not renew the first.
    useAt(101.8, 2);
    EXPECT_FALSE(first.expired());
    useAt(102, 3);
    EXPECT_TRUE(first.expired());
}

TEST_F(Materials, ScrollRotateAndMaskPictures) {
    constexpr uint32_t kRed = 0xff000080, kGreen = 0xff008000;
    EXPECT_EQ(At(8, 8), kRed);
    // Shifts the picture by half its width, so column 8 shows what was in column 40, the green
    // half.
    material->Set("_FlowUVParam", Vec4{0.5f, 0, 0, 0});
    EXPECT_EQ(At(8, 8), kGreen);
    material->Set("_FlowUVParam", Vec4{});
    // A quarter turn clockwise: the red left half becomes the upper half and the green one the
    // lower.
    material->Set("_Rotate", 90.0f);
    EXPECT_EQ(At(8, 8), kGreen);
    EXPECT_EQ(At(8, 56), kRed);
    material->Set("_Rotate", 0.0f);

    // Both halves of the mask are opaque, so it is their brightness that decides what is hidden.
    std::vector<uint32_t> bright(kSize * kSize, 0xffffffff);
    std::fill_n(bright.begin(), kSize * kSize / 2, 0xff000000);  // dark in the upper half
    material->Set("_MaskTex", std::make_shared<Texture>(kSize, kSize, std::move(bright)));
    EXPECT_EQ(At(8, 56), kRed) << "MASK_ON is not set";
    material->SetKeyword("MASK_ON", true);
    EXPECT_EQ(At(8, 56), kNothing);
    EXPECT_EQ(At(8, 8), kRed);
    material->Set("_FlowUVParam", Vec4{0.5f, 0, 0, 0});
    EXPECT_EQ(At(8, 8), kGreen) << "the picture moves and the mask does not";
    EXPECT_EQ(At(8, 56), kNothing);
    // Shifts the mask by half its height, which brings its dark half down over the lower part of
    // the picture.
    material->Set("_MaskUVParam", Vec4{0, 0.5f, 1, 1});
    EXPECT_EQ(At(8, 8), kNothing);
}

TEST_F(Materials, ApplyBrightnessAndRimColour) {
    material->Set("_Brightness", 0.5f);
    // The red of 0x80 is multiplied by the brightness: half of it is 0x40, and one and a half
    // times is 0xc0.
    EXPECT_EQ(At(8, 8), 0xff000040);
    material->Set("_Brightness", 1.5f);
    EXPECT_EQ(At(8, 8), 0xff0000c0);
    material->Set("_Brightness", 1.0f);
    material->Set("_RimColor", Colour{1, 1, 1, 1});
    // The white rim raises red to its limit but leaves green and blue at 0, so it strengthens the
    // picture's own colour instead of adding white.
    EXPECT_EQ(At(8, 8), 0xff0000ff);
}

TEST_F(Materials, ApplySceneLightAndFog) {
    Material& all = GlobalMaterial();
    all.Set("_AmbientLightColor", Colour{0.5f, 0.5f, 0.5f, 1});
    all.Set("_DirectionalLightColor", Vec4{0.25f, 0, 0, 1});
    all.Set("_ShadowProjDir", Vec4{0, 3, 0, 0});
    // Red gets 0.5 from the ambient and 0.25 from the directional light: 0x80 * 0.75 = 0x60. Green
    // gets the ambient part alone, 0x40.
    EXPECT_EQ(At(8, 8), 0xff000060);
    EXPECT_EQ(At(56, 8), 0xff004000);
    object->SetLayer(LayerByName("UI"));
    EXPECT_EQ(At(8, 8), 0xff000080) << "windows are not lit";
    object->SetLayer(0);
    material->shader = "Additive";
    EXPECT_EQ(At(8, 8), 0xff000080) << "additive pictures are not lit";

    material->shader = "";
    // Removes the lights, which would otherwise darken the picture together with the fog.
    all.Clear();
    all.SetKeyword("_FOG_ON", true);
    all.Set("_HeightFogColor", Colour{0, 0, 1, 1});
    all.Set("_FogParam", Vec4{1, -1, 10, 100});  // the picture is halfway
    // Half of the red is left, and the blue of the fog does not show, as the picture has no blue
    // itself.
    EXPECT_EQ(At(8, 8), 0xff000040);
}

TEST_F(Materials, DrawOutlineOnlyAroundOpaquePictures) {
    auto* outline = object->Add<Outline>();
    outline->colour = {0, 0, 1, 1};
    // The picture is 1 unit wide and 64 pixels across, so this is 4 pixels: 2 pixels outside the
    // edge are blue, 6 are not.
    outline->width = 4.0f / kSize;
    EXPECT_EQ(At(-2, 20), 0xffff0000);
    EXPECT_EQ(At(20, kSize + 2), 0xffff0000);
    EXPECT_EQ(At(20, 20), 0xff000080);
    EXPECT_EQ(At(-6, 20), kNothing);
    sprite->sprite = Sprite::FromTexture(Flag(100));
    EXPECT_EQ(At(-2, 20), kNothing) << "too transparent for an outline";
}

TEST_F(Materials, WorkOnCanvasImages) {
    Object* canvas = Object::Create("canvas");
    canvas->Add<Canvas>();
    auto* image = Object::Create("image", canvas)->Add<Image>();
    image->SetSprite(Sprite::FromTexture(Flag()));
    image->Box()->SetSizeDelta({kSize, kSize});
    // Hides the fixture's sprite, which would otherwise be drawn in the same place as the image.
    object->SetActive(false);
    const auto imageMaterial = std::make_shared<Material>();
    image->SetMaterial(imageMaterial);
    // The share before any effect is the measure for the dissolved picture below.
    const float all = VisibleFraction();
    ASSERT_GT(all, 0);
    imageMaterial->Set("_Brightness", 2.0f);
    // Four pixels left of the centre, so in the red half. Twice 0x80 is cut off at 0xff.
    EXPECT_EQ(At(kSize / 2 - 4, kSize / 2), 0xff0000ff);
    imageMaterial->Set("_DissolvePercentage", 0.5f);
    EXPECT_THAT(VisibleFraction(), AllOf(Gt(0), Lt(0.8f * all)));
}

}  // namespace
}  // namespace engine
