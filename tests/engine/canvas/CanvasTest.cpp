/*
 * Tests how canvases are sized, drawn and hit. The sizing tests compare canvas units with screen
 * pixels and world units. The drawing tests build a tree, step one frame and inspect the colours,
 * batches and vertices of the draw list. The hit tests ask which graphic lies under a screen point
 * and draw no frame beforehand. On the default 750 by 1334 screen one canvas unit is one pixel and
 * the centre is (375, 667), from which the expected numbers follow.
 */
#include "engine/canvas/Canvas.h"

#include <gmock/gmock.h>

#include "CanvasScene.h"
#include "engine/canvas/CanvasHit.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Canvas, FillsTheViewOfItsCamera) {
    // Match 0 keeps the width of 750 and derives the height: 2048 * 750 / 1536 = 1000. Match 1
    // keeps the height of 1334 and derives the width: 1536 * 1334 / 2048 = 1000.5.
    const struct {
        int width, height;
        float match;
        Vec2 size;
    } cases[] = {
        {750, 1334, 0, {750, 1334}},
        {1536, 2048, 0, {750, 1000}},  // a tablet's screen is less tall
        {1536, 2048, 1, {1000.5f, 1334}},
        {1080, 2340, 0, {750, 1625}},
    };
    for (const auto& [width, height, match, size] : cases) {
        CanvasScene scene(width, height);
        scene.Root()->Get<CanvasScaler>()->match = match;
        // AddCanvas fitted the canvas before `match` was changed, so the loop has to run once
        // before the size is read.
        Loop::Step(0);
        EXPECT_LT(Distance(scene.Root()->Box()->SizeDelta(), size), 1e-3f);
        const auto corners = scene.Root()->Box()->WorldCorners();
        const Vec3 low = scene.camera->WorldToScreen(corners[0]);
        const Vec3 high = scene.camera->WorldToScreen(corners[2]);
        EXPECT_LT(Distance(Vec2(low), Vec2()), 0.01f);
        EXPECT_LT(Distance(Vec2(high), Vec2{float(width), float(height)}), 0.01f);
    }
}

TEST(Canvas, WorldUnitEquals667CanvasUnits) {
    CanvasScene scene;
    const Object* root = scene.Root();
    // 150 / 667 = 0.224888. Subtracting the origin leaves only the scale, wherever the canvas
    // stands.
    const float moved = root->PointToWorld({150, 0}).x - root->PointToWorld({}).x;
    EXPECT_NEAR(moved, 0.22488755f, 1e-6f);
}

/// The colours of plain rectangles, back to front.
std::vector<uint32_t> ColoursOf(const DrawList& list) {
    // Follows the indices, since they give the drawing order, and folds runs of one colour into
    // one entry. Neighbouring rectangles of the same colour therefore count once, while a colour
    // that returns later is listed again.
    std::vector<uint32_t> colours;
    for (const uint32_t index : list.Indices()) {
        const uint32_t colour = list.Vertices()[index].colour;
        if (colours.empty() || colours.back() != colour) colours.push_back(colour);
    }
    return colours;
}

constexpr Colour kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

TEST(CanvasDrawing, DrawsBySortingOrderThenByTreeOrder) {
    CanvasScene scene;
    const Canvas* lower = scene.AddCanvas("lower", -100);
    Image* window = scene.Tile(scene.Root(), {}, {100, 100}, kRed);
    scene.Tile(scene.Root(), {}, {100, 100}, kGreen);
    scene.Tile(lower->Owner(), {}, {100, 100}, kBlue);
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kBlue), Packed(kRed), Packed(kGreen)));

    auto* nested = window->Owner()->Add<Canvas>();
    nested->SetSortingOrder(5);
    // Without overrideSorting the nested canvas reports the order of its root, 0. The 5 is kept,
    // though: switching the override on below brings red to the front without setting it again.
    EXPECT_EQ(nested->SortingOrder(), 0);
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kBlue), Packed(kRed), Packed(kGreen)));
    nested->overrideSorting = true;
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kBlue), Packed(kGreen), Packed(kRed)));
    // As last sibling red would be drawn over green by tree order, so only the order of -1 can
    // explain that it comes out between blue at -100 and green at 0.
    window->Owner()->SetAsLastSibling();
    nested->SetSortingOrder(-1);
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kBlue), Packed(kRed), Packed(kGreen)));
}

TEST(CanvasDrawing, SortsModelsTogetherWithCanvasElements) {
    CanvasScene scene;
    scene.Tile(scene.Root(), {}, {100, 100}, kRed);
    // With equal sorting orders the tree decides, and the model is the later child, so it is drawn
    // over the tile.
    auto* model = Object::Create("model", scene.Root())->Add<SpriteRenderer>();
    model->sprite = Sprite::FromTexture(std::make_shared<Texture>(1, 1));
    model->size = {50, 50};
    model->colour = kGreen;
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kRed), Packed(kGreen)));
    model->SetSortingOrder(-1);
    EXPECT_THAT(ColoursOf(scene.Frame()), ElementsAre(Packed(kGreen), Packed(kRed)));
}

TEST(CanvasDrawing, AppliesMaskAlphaAndGreyscale) {
    CanvasScene scene;
    Object* window = scene.Box(scene.Root(), {}, {100, 100});
    window->Add<RectMask>();
    window->Add<CanvasGroup>()->alpha = 0.5f;
    // The mask covers 325 to 425 across and 617 to 717 up the screen. The tile covers 395 to 455
    // across, so it is cut at 425 but still drawn.
    Image* image = scene.Tile(window, {50, 0}, {60, 60}, kRed);
    auto material = std::make_shared<Material>();
    material->SetKeyword("ENGINE_UI_GRAY", true);
    image->SetMaterial(material);

    const DrawList& list = scene.Frame();
    ASSERT_EQ(list.Batches().size(), 1u);
    const DrawList::Batch& batch = list.Batches()[0];
    EXPECT_TRUE(batch.grey);
    ASSERT_TRUE(batch.clipped);
    EXPECT_NEAR(batch.clip.Right(), 425, 0.01f);
    EXPECT_NEAR(batch.clip.y, 617, 0.01f);
    EXPECT_EQ(list.Vertices()[0].colour, Packed(kRed.WithAlpha(0.5f)));

    // The tile now starts at 375 + 100 - 30 = 445, beyond the mask's right edge at 425, and must
    // not leave even an empty batch.
    image->Box()->SetAnchoredPosition({100, 0});  // outside the mask
    EXPECT_TRUE(scene.Frame().Batches().empty());
}

TEST(CanvasDrawing, MergesBatchesUnlessElementsOverlap) {
    CanvasScene scene;
    const auto texture = std::make_shared<Texture>(2, 2);
    // Each row is a textured icon with a plain tile on top, so a row alone already needs two
    // batches.
    const auto addRow = [&](float y) {
        auto* icon = scene.Tile(scene.Root(), {0, y}, {300, 90});
        icon->SetSprite(Sprite::FromTexture(texture));
        scene.Tile(icon->Owner(), {}, {50, 50});
    };
    // Rows are 90 tall and 100 apart, so they never touch: all icons can go into one batch and all
    // plain tiles into a second.
    for (int row = 0; row < 5; ++row) addRow(static_cast<float>(row) * 100);
    EXPECT_EQ(scene.Frame().Batches().size(), 2u);
    // This icon spans -25 to 65 and covers the plain tile of the row at 0, so it can't join the
    // first batch. It needs a third, and its own tile a fourth.
    addRow(20);
    EXPECT_EQ(scene.Frame().Batches().size(), 4u);
}

TEST(CanvasDrawing, RebuildsMeshOnlyWhenColourOrSizeChanges) {
    // Counts the calls to BuildMesh and otherwise draws like a plain image.
    class Counting : public Image {
      public:
        void BuildMesh(MeshBuilder& mesh) override {
            ++built;
            Image::BuildMesh(mesh);
        }
        int built = 0;
    };
    CanvasScene scene;
    auto* image = scene.Box(scene.Root(), {}, {10, 10})->Add<Counting>();
    for (int i = 0; i < 3; ++i) scene.Frame();
    image->Box()->SetAnchoredPosition({20, 0});
    // The left edge is at 375 + 20 - 5 = 390. The vertex has moved although the mesh was built
    // once, so movement must be applied to the finished mesh.
    EXPECT_NEAR(scene.Frame().Vertices()[0].position.x, 390, 0.01f);
    EXPECT_EQ(image->built, 1);
    image->SetColour(kRed);
    EXPECT_EQ(scene.Frame().Vertices()[0].colour, Packed(kRed));
    image->Box()->SetSizeDelta({20, 20});
    EXPECT_NEAR(scene.Frame().Vertices()[0].position.x, 385, 0.01f);
    // One build for the first frame, one for the colour and one for the size.
    EXPECT_EQ(image->built, 3);
}

TEST(CanvasDrawing, PutsCharactersOnWholePixels) {
    CanvasScene scene(540, 960);
    // The fractional offset and the scale of 1.5, about 1.08 pixels per canvas unit on this
    // screen, would put the character between pixels if nothing were rounded.
    Object* parent = scene.Box(scene.Root(), {0.3f, 0.7f}, {100, 100});
    auto* text = scene.Box(parent, {}, {99, 33})->Add<Text>();
    text->SetText("灯");
    parent->SetLocalScale({1.5f, 1.5f, 1});
    for (int i = 0; i < 3; ++i) scene.Frame();
    const auto& vertices = CurrentDrawList().Vertices();
    ASSERT_EQ(vertices.size(), 4u);
    const float page = static_cast<float>(CurrentDrawList().Batches()[0].texture->Width());
    // Vertices 0 and 2 are opposite corners of the character's quad.
    const Vec2 size = vertices[2].position - vertices[0].position;
    EXPECT_NEAR(vertices[0].position.x, std::round(vertices[0].position.x), 0.01f);
    EXPECT_NEAR(vertices[0].position.y, std::round(vertices[0].position.y), 0.01f);
    // The uv width times the page width is the character's width in texels. It must equal the
    // width in pixels, so that one texel fills one pixel despite the scale.
    EXPECT_NEAR(size.x, (vertices[2].uv.x - vertices[0].uv.x) * page, 0.01f);
}

class HitTest : public testing::Test {
  protected:
    /// The tile at the centre of the screen.
    const Graphic* Hit() const { return HitAt({375, 667}).graphic; }
    CanvasScene scene;
};

TEST_F(HitTest, FindsFrontmostGraphicThatTakesHits) {
    Image* back = scene.Tile(scene.Root(), {}, {100, 100});
    Image* front = scene.Tile(scene.Root(), {}, {100, 100});
    EXPECT_EQ(Hit(), front);
    EXPECT_EQ(HitAt({375, 667}).camera, scene.camera);
    front->SetReceivesHits(false);
    EXPECT_EQ(Hit(), back);
    front->SetReceivesHits(true);
    auto* group = front->Owner()->Add<CanvasGroup>();
    // The group lets hits through to what lies behind, although the image itself still receives
    // them.
    group->blocksRaycasts = false;
    EXPECT_EQ(Hit(), back);
    group->blocksRaycasts = true;

    const Canvas* above = scene.AddCanvas("above", 10);
    Image* top = scene.Tile(above->Owner(), {}, {100, 100});
    EXPECT_EQ(Hit(), top);
    // Switching off the raycaster takes the whole canvas out of the search, so the hit falls to
    // the canvas below.
    above->Owner()->Get<InputRaycaster>()->SetOn(false);
    EXPECT_EQ(Hit(), front);
    // The tiles span 325 to 425 across, so nothing lies here.
    EXPECT_EQ(HitAt({100, 100}).graphic, nullptr);
}

TEST_F(HitTest, NestedCanvasNeedsItsOwnRaycaster) {
    Image* window = scene.Tile(scene.Root(), {}, {100, 100});
    Image* inner = scene.Tile(window->Owner(), {}, {100, 100});
    inner->Owner()->Add<Canvas>();
    // The raycaster of the root canvas doesn't serve graphics below a nested canvas, so the hit
    // goes to the window behind.
    EXPECT_EQ(Hit(), window);
    inner->Owner()->Add<InputRaycaster>();
    EXPECT_EQ(Hit(), inner);
}

TEST_F(HitTest, PassesThroughHolesInHitFilters) {
    // Takes hits everywhere except inside `hole`, which must be set before the first hit test
    // because Accepts dereferences it.
    class Hole : public Graphic, public HitFilter {
      public:
        bool Accepts(Vec2 screen, const Camera* camera) const override {
            return !hole->ContainsScreenPoint(screen, camera);
        }
        const RectTransform* hole = nullptr;
    };
    Image* button = scene.Tile(scene.Root(), {}, {100, 100});
    auto* blocker = scene.Box(scene.Root(), {}, {750, 1334})->Add<Hole>();
    blocker->SetReceivesHits(true);
    // A bare box without a graphic, so it marks the area but can't be hit itself.
    blocker->hole = scene.Box(scene.Root(), {}, {60, 60})->Box();
    EXPECT_EQ(Hit(), button);
    // 40 to the right of the centre is outside the hole, which reaches 30, but still over the
    // button, which reaches 50. The blocker in front wins.
    EXPECT_EQ(HitAt({415, 667}).graphic, blocker);
}

TEST_F(HitTest, IgnoresPartsOutsideMask) {
    Object* view = scene.Box(scene.Root(), {0, 100}, {100, 100});
    // The view spans 717 to 817 up the screen and the item 592 to 742. The centre at 667 is thus
    // on the item but outside its parent, and with a mask only 717 to 742 can be hit.
    Image* item = scene.Tile(view, {0, -100}, {150, 150});
    EXPECT_EQ(Hit(), item);
    view->Add<RectMask>();
    EXPECT_EQ(Hit(), nullptr);
    EXPECT_EQ(HitAt({375, 730}).graphic, item);
}

}  // namespace
}  // namespace engine
