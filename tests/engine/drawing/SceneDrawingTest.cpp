/*
 * Builds small scenes of cameras, sprites and canvases, steps the loop and inspects the draw list
 * that results. Most tests give each sprite its own red value, which serves as a label: reading
 * the reds back from the vertices shows what was drawn and in which order. Others check corner
 * positions, texture coordinates, visibility callbacks, conversions between world and screen, and
 * drawing into a texture. One world unit is 10 pixels in the default setup, with the origin at
 * pixel (50, 50).
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

using testing::ElementsAre;

constexpr float kFrame = 1 / 30.0f;

/// A screen of 100 by 100 pixels on which one orthographic camera shows 10 by 10 units around the
/// origin, and sprites of 1 by 1 unit.
class SceneDrawing : public testing::Test {
  protected:
    static void SetUpTestSuite() { Start({.headless = true}); }
    void SetUp() override {
        Screen::SetResolution(100, 100);
        m_Camera = AddCamera(0);
    }
    void TearDown() override { Loop::Reset(); }

    static Camera* AddCamera(float depth) {
        Object* object = Object::Create("camera");
        // The camera looks along +z, so a larger z is farther away, and sprites at z = 0 are at
        // distance 10.
        object->SetPosition({0, 0, -10});
        auto* camera = object->Add<Camera>();
        camera->orthographic = true;
        camera->depth = depth;
        return camera;
    }
    SpriteRenderer* AddSprite(uint32_t red, Vec3 position = {}) {
        Object* object = Object::Create("sprite");
        object->SetPosition(position);
        auto* renderer = object->Add<SpriteRenderer>();
        renderer->sprite = m_Sprite;
        // Dividing by 255 lets DrawnReds get the same number back from the lowest byte of the
        // vertex colour.
        renderer->colour = {static_cast<float>(red) / 255, 0, 0, 1};
        return renderer;
    }
    /// The red of each sprite, from back to front.
    static std::vector<uint32_t> DrawnReds() {
        Loop::Step(kFrame);
        std::vector<uint32_t> reds;
        // Takes one vertex of each group of four, so it works only while everything drawn is a
        // quad. A background drawn as a quad shows up in the list, too.
        for (size_t i = 0; i < CurrentDrawList().Vertices().size(); i += 4)
            reds.push_back(CurrentDrawList().Vertices()[i].colour & 255);
        return reds;
    }

    // Shared by the sprites of a test: changing its pivot or scale affects each renderer that
    // still uses it.
    std::shared_ptr<Sprite> m_Sprite = Sprite::FromTexture(std::make_shared<Texture>(100, 100));
    Camera* m_Camera = nullptr;
};

TEST_F(SceneDrawing, SortsByCameraLayerOrderQueueAndDistance) {
    // The numbers give the expected order, not the order of creation. Among sprites with equal
    // sorting, 3 at z = 2 comes before 4 at z = 1, and then 5 and 6 as created. A higher queue
    // puts 7 after them, but sorting order outranks queue and layer outranks order.
    AddSprite(4, {0, 0, 1});
    AddSprite(5);
    AddSprite(6);
    AddSprite(3, {0, 0, 2});
    AddSprite(7)->OwnMaterial()->queue = 3001;
    AddSprite(2)->SetSortingOrder(-1);
    AddSprite(9)->SetSortingLayer(static_cast<int>(SortLayer::Hero));
    AddSprite(8)->SetSortingOrder(1);
    Camera* later = AddCamera(1);
    later->clearFlags = ClearFlags::Depth;
    later->cullingMask = 1u << LayerByName("UI");
    // The masks are complementary, so no sprite is drawn by both cameras.
    m_Camera->cullingMask = ~later->cullingMask;
    SpriteRenderer* onLater = AddSprite(10);
    onLater->Owner()->SetLayer(LayerByName("UI"));
    // A low order does not help: the camera's depth is compared first, so 10 still comes last.
    onLater->SetSortingOrder(-100);
    EXPECT_THAT(DrawnReds(), ElementsAre(2, 3, 4, 5, 6, 7, 8, 9, 10));
    // Now this camera draws first. The other one's background then has to cover an image already
    // begun, and appears as a quad with red 0.
    later->depth = -1;
    constexpr uint32_t kBackground = 0;  // of the camera that is now second
    EXPECT_THAT(DrawnReds(), ElementsAre(10, kBackground, 2, 3, 4, 5, 6, 7, 8, 9));
}

TEST_F(SceneDrawing, SortsModelsBetweenCanvasesOfWindow) {
    const auto addPanel = [](Object* parent, uint32_t red, int order) {
        Object* object = Object::Create("panel", parent);
        object->AddBox();
        auto* canvas = object->Add<Canvas>();
        canvas->overrideSorting = true;
        canvas->SetSortingOrder(order);
        object->Add<Image>()->SetColour({static_cast<float>(red) / 255, 0, 0, 1});
        return object;
    };
    Object* window = addPanel(nullptr, 1, 200);
    addPanel(window, 3, 220);
    // Created last but ordered between 200 and 220, so neither creation order nor drawing canvases
    // after sprites would give the expected result.
    AddSprite(2)->SetSortingOrder(210);
    EXPECT_THAT(DrawnReds(), ElementsAre(1, 2, 3));
}

TEST_F(SceneDrawing, PlacesSpritesByPivotAndRotation) {
    m_Sprite->pivot = {0, 0};
    AddSprite(1, {2, 1, 0})->Owner()->SetEuler({0, 0, 90});
    Loop::Step(kFrame);
    std::vector<Vec2> corners;
    for (const Vertex& vertex : CurrentDrawList().Vertices()) corners.push_back(vertex.position);
    // The pivot, the lower left corner, stays at world (2, 1), which is pixel (50 + 20, 50 + 10).
    // A quarter turn anticlockwise takes the upper left corner from (0, 1) to (-1, 0) relative to
    // it, which is pixel (60, 60).
    EXPECT_THAT(corners, ElementsAre(Vec2{70, 60}, Vec2{60, 60}, Vec2{60, 70}, Vec2{70, 70}));
}

TEST_F(SceneDrawing, SharedMaterialAffectsAllSpritesButOverrideOnlyOne) {
    auto shared = std::make_shared<Material>("Effect_Mid/Additive");
    SpriteRenderer* sprites[] = {AddSprite(200), AddSprite(200), AddSprite(200)};
    for (SpriteRenderer* sprite : sprites) sprite->SetSharedMaterial(shared);
    shared->Set("_Color", Colour{0.5f, 1, 1, 1});
    sprites[1]->OwnMaterial()->Set("_Color", Colour{0.25f, 1, 1, 1});
    sprites[2]->Overrides().Set("_Color", Colour{0.1f, 1, 1, 1});
    // Each value replaces the shared one instead of multiplying it: 200 * 0.5, 200 * 0.25 and 200
    // * 0.1.
    EXPECT_THAT(DrawnReds(), ElementsAre(100, 50, 20));
    EXPECT_EQ(CurrentDrawList().Batches().at(0).blend, Blend::Additive);
    EXPECT_EQ(sprites[0]->SharedMaterial(), shared);

    shared->Set("_AlphaCtrl", 0.5f);
    Loop::Step(kFrame);
    // 255 * 0.5 = 127.5 is rounded up.
    EXPECT_EQ(CurrentDrawList().Vertices()[0].colour >> 24, 128u);
}

TEST_F(SceneDrawing, AppliesTextureTilingAndOffset) {
    const auto material = AddSprite(1)->OwnMaterial();
    material->Set("_UVTile", Vec4{0.5f, 0, 0.5f, 0.5f});
    Loop::Step(kFrame);
    // The first two numbers of the tile are its offset and the last two its size, so the opposite
    // corner is at (0.5 + 0.5, 0 + 0.5).
    EXPECT_EQ(CurrentDrawList().Vertices()[0].uv, (Vec2{0.5f, 0}));
    EXPECT_EQ(CurrentDrawList().Vertices()[2].uv, (Vec2{1, 0.5f}));

    // Moved by half a picture, the left half shows the picture's right half and vice versa.
    material->Set("_UVTile", Vec4{0, 0, 1, 1});
    material->textureOffset = {2.5f, 0};
    Loop::Step(kFrame);
    // Without vertices the loop below would pass without checking anything.
    ASSERT_FALSE(CurrentDrawList().Vertices().empty());
    for (const Vertex& vertex : CurrentDrawList().Vertices()) {
        // The sprite covers x = 45 to 55, so this runs from 0 to 1. At the seam, 0.5, both 1 and 0
        // are right, one for each half.
        const float along = (vertex.position.x - 45) / 10;
        const bool fits = vertex.uv.x == along + 0.5f || vertex.uv.x == along - 0.5f;
        EXPECT_TRUE(fits) << along << " shows " << vertex.uv.x;
    }

    // Something is visible even where floats are too coarse for single repeats.
    material->textureOffset = {1e9f, 0};
    // Near 1e9 neighbouring floats are 64 apart, so adding a coordinate between 0 and 1 changes
    // nothing.
    Loop::Step(kFrame);
    EXPECT_FALSE(CurrentDrawList().Vertices().empty());
}

class Watcher : public Component {
  public:
    void BecameVisible() override { log += "seen "; }
    void BecameInvisible() override { log += "unseen "; }
    std::string log;
};

TEST_F(SceneDrawing, ReportsVisibilityChangesToDisabledComponentsToo) {
    // It spans x = 4.9 to 5.9, and the view ends at 5.
    SpriteRenderer* sprite = AddSprite(1, {5.4f, 0, 0});  // a tenth of it is visible
    auto* watcher = sprite->Owner()->Add<Watcher>();
    watcher->SetOn(false);
    const auto after = [&](const auto& change) {
        change();
        Loop::Step(kFrame);
        // With a second frame, a callback repeated without a change would show up as a doubled
        // word. The exchange then empties the log for the next change.
        Loop::Step(kFrame);
        return std::exchange(watcher->log, {});
    };
    EXPECT_EQ(after([] {}), "seen ");
    // The view now ends at x = 4, short of the sprite.
    EXPECT_EQ(after([&] { m_Camera->Owner()->SetPosition({-1, 0, -10}); }), "unseen ");
    // The new camera stands at the original place and sees up to 5 again: being seen by one camera
    // is enough.
    EXPECT_EQ(after([&] { AddCamera(3); }), "seen ");
    EXPECT_EQ(after([&] { sprite->SetOn(false); }), "unseen ");
    EXPECT_EQ(after([&] { sprite->SetOn(true); }), "seen ");
    EXPECT_EQ(after([&] { sprite->Owner()->SetActive(false); }), "unseen ");
}

TEST_F(SceneDrawing, OrthographicCameraShowsSpriteAtItsOwnPosition) {
    AddSprite(1, m_Camera->Owner()->Position());
    AddSprite(2, m_Camera->Owner()->Position() - Vec3(0, 0, 1));
    // Distance 0 is still shown, while one unit behind the camera is not.
    EXPECT_THAT(DrawnReds(), ElementsAre(1));
}

TEST_F(SceneDrawing, PerspectiveHalvesSizeAtDoubleDistance) {
    m_Camera->orthographic = false;
    m_Camera->fieldOfView = 90;  // the view is 10 units high at distance 5
    const auto widthAt = [this](float distance) {
        SpriteRenderer* sprite = AddSprite(1, {0, 0, distance - 10});
        Loop::Step(kFrame);
        // Start values at the opposite sides, so the first corner replaces both.
        float left = 100, right = 0;
        for (const Vertex& corner : CurrentDrawList().Vertices()) {
            left = std::min(left, corner.position.x);
            right = std::max(right, corner.position.x);
        }
        // Otherwise the next measurement would include this sprite's corners as well.
        DestroyNow(sprite->Owner());
        return right - left;
    };
    EXPECT_NEAR(widthAt(5), 10, 0.1f);
    EXPECT_NEAR(widthAt(10), 5, 0.1f);
}

TEST_F(SceneDrawing, CameraConvertsBetweenWorldAndScreen) {
    m_Camera->Owner()->SetEuler({30, 40, 0});
    for (const bool orthographic : {true, false}) {
        m_Camera->orthographic = orthographic;
        const Vec3 point = m_Camera->Owner()->Position() + m_Camera->Owner()->Forward() * 4 +
                           m_Camera->Owner()->Right();
        const Vec3 screen = m_Camera->WorldToScreen(point);
        // The point is one unit to the right, which is 10 pixels without perspective. With it, the
        // offset shrinks with the distance of 4: 0.5235988 is 30 degrees, half of the field of
        // view, giving about 71.65.
        EXPECT_NEAR(screen.x, orthographic ? 60 : 50 + 50 / (4 * std::tan(0.5235988f)), 1e-3f);
        EXPECT_NEAR(screen.y, 50, 1e-3f);
        // This is the depth along the view direction, not the length of the way to the point,
        // which would be the root of 17.
        EXPECT_NEAR(screen.z, 4, 1e-5f);
        EXPECT_NEAR((m_Camera->ScreenToWorld(screen) - point).Length(), 0, 1e-4f);
        const Ray ray = m_Camera->ScreenToRay(screen);
        const Vec3 offset = point - ray.origin;
        // Holds only if the direction has length 1 and the point lies ahead on the ray.
        EXPECT_NEAR((offset - ray.direction * offset.Length()).Length(), 0, 1e-3f);
    }
}

TEST_F(SceneDrawing, CameraDrawsIntoItsTargetBeforeTheScreen) {
    // Transparent pixels beside red ones are red, too, so that no edge becomes dark.
    constexpr uint32_t kOpaqueRed = 0xff0000ff, kHalfRed = 0x800000ff, kClearRed = 0x000000ff;
    m_Sprite =
        Sprite::FromTexture(std::make_shared<Texture>(1, 1, std::vector<uint32_t>{0xffffffff}));
    m_Sprite->pixelsPerUnit = 1;
    const auto target = std::make_shared<Texture>(4, 2);
    Camera* inset = AddCamera(1);
    inset->target = target;
    // Half the height of the view, so the target shows 4 by 2 units, one to each pixel.
    inset->size = 1;
    inset->background = kClear;
    inset->cullingMask = 1u << LayerByName("Water");
    m_Camera->cullingMask = ~inset->cullingMask;
    SpriteRenderer* mark = AddSprite(255, {0.5f, 0.5f, 0});
    mark->Owner()->SetLayer(LayerByName("Water"));
    SpriteRenderer* display = AddSprite(255);
    display->sprite = Sprite::FromTexture(target);
    display->sprite->pixelsPerUnit = 0.4f;  // as wide as the screen

    Loop::Step(kFrame);
    // The mark covers x = 0 to 1 and y = 0 to 1: the third pixel of the upper row. Its direct
    // neighbours take on its red without alpha; diagonal ones stay 0.
    EXPECT_THAT(target->Pixels(),
                ElementsAre(0, kClearRed, kOpaqueRed, kClearRed, 0, 0, kClearRed, 0));
    // The target is 10 by 5 units on the screen, so each of its pixels covers 25 by 25. Row 37,
    // column 62 is the middle of the red one, which must have been drawn in the same step.
    EXPECT_EQ(Rasterise(CurrentDrawList(), 100, 100)[37 * 100 + 62], kOpaqueRed);

    mark->colour.a = 0.5f;
    mark->Owner()->SetPosition({-0.5f, -0.5f, 0});
    Loop::Step(kFrame);
    // The old mark is gone because the target was cleared. Red stays at 255 although alpha is 128,
    // so colours are not multiplied by alpha.
    EXPECT_THAT(target->Pixels(),
                ElementsAre(0, kClearRed, 0, 0, kClearRed, kHalfRed, kClearRed, 0));

    inset->clearFlags = ClearFlags::Nothing;
    mark->Owner()->SetPosition({-1.5f, 0.5f, 0});
    Loop::Step(kFrame);
    // Without clearing, the half-red pixel of the last frame remains next to the new one.
    EXPECT_THAT(target->Pixels(),
                ElementsAre(kHalfRed, kClearRed, 0, 0, kClearRed, kHalfRed, kClearRed, 0));
}

TEST_F(SceneDrawing, BoundsUpdateWhenNewSpriteReusesOldAddress) {
    SpriteRenderer* shown = AddSprite(1);
    alignas(Sprite) static char places[2][sizeof(Sprite)];
    static bool used[2] = {};
    const auto make = [](float width) {
        // Takes the first place that is free. The second one is there in case the previous sprite
        // is still alive, so that it is not overwritten.
        const int at = used[0] ? 1 : 0;
        used[at] = true;
        std::shared_ptr<Sprite> sprite(new (places[at]) Sprite, [at](Sprite* old) {
            // The memory is static, so the deleter runs the destructor and marks the place as
            // free, but must not release it.
            old->~Sprite();
            used[at] = false;
        });
        sprite->area = {0, 0, width, 100};
        return sprite;
    };
    shown->sprite = make(100);
    EXPECT_FLOAT_EQ(shown->WorldBounds().extents.x, 0.5f);
    // Dropping the last reference frees the first place, and the next sprite is then built at the
    // same address. Bounds remembered by address alone would be wrong.
    shown->sprite = nullptr;
    shown->WorldBounds();
    shown->sprite = make(400);
    // 400 pixels at 100 per unit are 4 units wide, and extents are half of that.
    EXPECT_FLOAT_EQ(shown->WorldBounds().extents.x, 2);
}

}  // namespace
}  // namespace engine
