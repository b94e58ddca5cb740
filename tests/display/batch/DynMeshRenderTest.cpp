/*
 * Checks how sprites, ground marks and small models are gathered into one mesh. A test first calls
 * `Batch` to create a manager and get its mesh, then `Add` to create parts that use the shared
 * atlas, and runs a frame before it reads anything. Some tests compare corners, texture
 * coordinates and indices directly; others rasterise the frame and compare pixels.
 */
#include "display/batch/DynMeshRenderMgr.h"

#include <gmock/gmock.h>

#include "engine/animation/AnimationScene.h"
#include "engine/assets/Assets.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/Texture.h"

namespace {

using engine::Object;
using engine::Vec3;
using testing::ElementsAre;

/// A scene with one material, and an atlas of four images side by side.
class DynMeshRenderTest : public engine::AnimationScene {
  protected:
    DynMeshRenderTest() {
        atlas = m_Object->Add<DynAtlas>();
        atlas->m_Material = std::make_shared<engine::Material>();
        // An image takes a quarter of the width, so image "2" runs from 0.5 to 0.75 in texture
        // coordinates.
        for (int i = 0; i < 4; ++i)
            atlas->mSprites.push_back(
                {std::to_string(i), {}, {static_cast<float>(i) / 4, 0, 0.25f, 1}});
    }

    // Returns the mesh that a new manager fills for the atlas's material. The manager refills it
    // in later frames, so the reference stays useful after parts are added or changed.
    template <class Mgr>
    const engine::Mesh& Batch(int maxCorners) {
        Object* root = Object::CreateTemplate("mesh");
        auto* part = root->Add<DynMeshRenderMesh>();
        part->m_MeshFilter = root->Add<engine::MeshFilter>();
        part->m_Renderer = root->Add<engine::MeshRenderer>();
        Object* scene = Object::Create("scene");
        // The manager starts when the scene becomes active, so its prefab, materials and limits
        // are set before that.
        scene->SetActive(false);
        auto* mgr = scene->Add<Mgr>();
        mgr->m_DynMeshPrefab = std::make_shared<engine::Template>(root);
        mgr->m_Materials = {std::make_shared<engine::Material>(), atlas->m_Material};
        mgr->m_MaxVertsCnt = {maxCorners, maxCorners};
        scene->SetActive(true);
        Frames(1);
        // The second child belongs to the second material in the list, which is the atlas's.
        return *scene->Child(1)->Get<engine::MeshFilter>()->mesh;
    }

    /// `prepare` sets the members that a template would set.
    template <class Render>
    Render* Add(const std::function<void(Render&)>& prepare = {}) {
        Object* object = Object::Create("part");
        object->SetActive(false);
        auto* render = object->Add<Render>();
        render->m_DynAtlas = atlas;
        render->m_SpriteName = "0";
        if (prepare) prepare(*render);
        object->SetActive(true);
        return render;
    }

    /// Adds a camera, and a white picture. The left half of its last image is transparent.
    void AddCameraAndPicture() {
        // There are 16 pixels for four images, so image "3" owns pixels 12 to 15.
        std::vector<uint32_t> pixels(16, 0xffffffff);
        pixels[12] = pixels[13] = 0;
        atlas->m_Material->SetMainTexture(std::make_shared<engine::Texture>(16, 1, pixels));
        camera = m_Object->Add<engine::Camera>();
        camera->orthographic = true;
        // The camera stands at depth 0 like the parts, so the near plane has to lie behind it for
        // them to be seen.
        camera->nearPlane = -1;
    }

    /// Returns the colour at a point of the x axis in the next frame.
    uint32_t ColourAt(float x) {
        Frames(1);
        const int width = engine::Screen::Width(), height = engine::Screen::Height();
        const auto position = camera->WorldToScreen({x, 0, 0});
        // The index picks the middle row of the picture and the column of the projected point.
        return engine::Rasterise(engine::CurrentDrawList(), width,
                                 height)[static_cast<size_t>(height / 2 * width + position.x)];
    }

    DynAtlas* atlas;
    engine::Camera* camera = nullptr;
};

TEST_F(DynMeshRenderTest, BatchesSpritesIntoOneMeshUpToItsLimit) {
    const engine::Mesh& mesh = Batch<DynMeshRenderMgr>(2000);
    std::vector<DynMeshSpriteRender*> parts;
    // 600 sprites are more than the mesh may hold, so the surplus has to be left out.
    for (int i = 0; i < 600; ++i) parts.push_back(Add<DynMeshSpriteRender>());
    Frames(1);
    // 2000 corners would be exactly 500 sprites, but the total has to stay below the limit, which
    // leaves 499 sprites with 1996 corners.
    EXPECT_EQ(mesh.VertexCount(), 499 * 4);
    EXPECT_EQ(mesh.indices.size(), 499u * 6);

    for (size_t i = 3; i < parts.size(); ++i) parts[i]->Owner()->SetActive(false);
    // Parts 0 and 2 remain drawn. Disabling the component must remove a part just as deactivating
    // its object does.
    parts[1]->Enable(false);
    parts[2]->m_DataCurve.m_LocalPosition = {7, 0};
    // Data edited after the start is followed by `Change`, so that the new values reach the mesh.
    parts[2]->Change();
    Frames(1);
    ASSERT_EQ(mesh.VertexCount(), 8) << "no gap where one is not drawn";
    // Part 2 follows part 0 directly and so starts at corner 4. Its upper left corner is half a
    // unit from its centre at x 7.
    EXPECT_EQ(mesh.positions[4], Vec3(6.5f, 0.5f));
    // The second sprite owns corners 4 to 7, and its six indices begin with the last of them.
    EXPECT_EQ(mesh.indices[6], 7u);
}

TEST_F(DynMeshRenderTest, SpriteFollowsItsBoundObjectAndAppliesAlpha) {
    const engine::Mesh& mesh = Batch<DynMeshRenderMgr>(100);
    m_Object->SetPosition({10, 0, 5});
    auto* part = Add<DynMeshSpriteRender>([this](DynMeshSpriteRender& render) {
        render.m_SpriteName = "1";
        render.m_Sprite2Name = "2";
        render.m_DataCurve.m_LocalScale = {2, 1, 1};
        render.m_DataCurve.m_BindTranform = m_Object;
        render.m_DataCurve.m_FaceToCamera = true;
        render.m_DataCurve.m_bUVx = true;
        render.m_DataCurve.m_CalUV.x = 1.3f;  // its curve can exceed 1
    });
    part->ChangeAlpha(0.5f);
    Frames(1);
    // The bound object gives the centre (10, 0, 5) and the scale gives a width of 2, so x runs
    // from 9 to 11. Corners go clockwise from the upper left.
    EXPECT_THAT(mesh.positions, ElementsAre(Vec3(9, 0.5f, 5), Vec3(11, 0.5f, 5), Vec3(11, -0.5f, 5),
                                            Vec3(9, -0.5f, 5)));
    // The main layer uses image "1", which starts at 0.25.
    EXPECT_EQ(mesh.uvs[0], engine::Vec2(0.25f, 1));
    // Image "2" starts at 0.5 and is 0.25 wide. A scroll of 1.3 counts as 1 and moves the start by
    // half an image: 0.5 + 0.125 = 0.625. Without the limit it would reach into the neighbouring
    // image.
    EXPECT_EQ(mesh.uv2s[0], engine::Vec2(0.625f, 1)) << "the second half of the layer";
    EXPECT_EQ(mesh.uv2s[1], engine::Vec2(0.75f, 1));
    EXPECT_FLOAT_EQ(mesh.colours[0].a, 0.5f);
}

TEST_F(DynMeshRenderTest, SecondLayerAndBrightnessAreVisible) {
    // A component of 0.5 gives 127.5 of 255, which rounds to 128, or 0x80.
    constexpr uint32_t kGrey = 0xff808080, kGreen = 0xff00ff00;
    constexpr engine::Colour kHalf{0.5f, 0.5f, 0.5f, 1};
    Batch<DynMeshRenderMgr>(100);
    AddCameraAndPicture();
    auto* part = Add<DynMeshSpriteRender>([&](DynMeshSpriteRender& render) {
        render.m_Sprite2Name = "3";
        // The sprite covers x from -2 to 2, so the points 1 and -1 lie in its right and left
        // halves.
        render.m_DataCurve.m_LocalScale = {4, 4, 1};
        render.m_DataCurve.m_MainColor = kHalf;
    });
    const auto updatedColourAt = [&](float x) {
        part->Change();
        return ColourAt(x);
    };
    EXPECT_EQ(updatedColourAt(1), kGrey) << "the layer has no colour yet";
    part->m_DataCurve.m_UvColor = {0, 1, 0, 1};
    EXPECT_EQ(updatedColourAt(1), kGreen);
    EXPECT_EQ(updatedColourAt(-1), kGrey) << "the layer's image is transparent there";
    // Components outside 0 to 1 have to be limited before blending, or the green would be mixed
    // with wrong amounts.
    part->m_DataCurve.m_UvColor = {-0.3f, 1.3f, 0, 1.3f};
    EXPECT_EQ(updatedColourAt(1), kGreen) << "the curve of an animation can leave 0 to 1";
    part->m_DataCurve.m_bUVx = true;
    part->m_DataCurve.m_CalUV.x = 1;
    // A full scroll shows the right half of image "3" across the whole sprite, so the transparent
    // part is gone.
    EXPECT_EQ(updatedColourAt(-1), kGreen) << "it has scrolled";
    part->m_DataCurve.m_MainColorBright = 4;
    EXPECT_EQ(updatedColourAt(1), kGreen) << "the layer covers the brightness";
    part->ChangeAlpha(0);
    // Alpha 0 hides the second layer too, and the black background remains.
    EXPECT_EQ(updatedColourAt(1), 0xff000000);

    // A clear layer uncovers the main colour again, so the brightness can be measured.
    part->m_DataCurve.m_UvColor = engine::kClear;
    part->ChangeAlpha(1);
    part->m_DataCurve.m_MainColorBright = 0.5f;
    // 0.5 × 0.5 = 0.25, which is 64 of 255, or 0x40.
    EXPECT_EQ(updatedColourAt(1), 0xff404040);
    part->m_DataCurve.m_MainColorBright = 1.5f;
    // 0.5 × 1.5 = 0.75, which is 191 of 255, or 0xbf.
    EXPECT_EQ(updatedColourAt(1), 0xffbfbfbf);
    part->ChangeAlpha(0.5f);
    part->m_DataCurve.m_MainColorBright = 3;
    // 0.5 × 3 = 1.5 must not be cut to 1 before blending: 1.5 × 128 = 192, or 0xc0, while a value
    // cut to 1 would give 0x80.
    EXPECT_EQ(updatedColourAt(1), 0xffc0c0c0) << "brighter than white, and half transparent";
}

TEST_F(DynMeshRenderTest, SecondLayerCoversModelsOfOneColour) {
    Batch<DynMeshRenderMgr>(100);
    AddCameraAndPicture();
    Add<DynMeshFbxRender>([](DynMeshFbxRender& render) {
        auto shape = std::make_shared<engine::Mesh>();
        shape->positions = {{-4, -4}, {4, -4}, {0, 4}};
        shape->uvs.assign(3, {0.75f, 0.5f});  // all corners have the colour of one pixel
        shape->indices = {0, 1, 2};
        render.Owner()->Add<engine::MeshFilter>()->mesh = shape;
        render.m_Sprite2Name = "3";
        render.m_DataCurve.m_UvColor = {0, 1, 0, 1};
    });
    // The corners share one texture coordinate, so it cannot tell where a point lies on the model.
    // The layer still has to cover the middle.
    EXPECT_EQ(ColourAt(0), 0xff00ff00);
}

TEST_F(DynMeshRenderTest, GroundMarksAreDrawnFlatUnderTheirUnit) {
    const auto loadMarks = [] {
        // Clearing the cache makes the next load return a new material object instead of the
        // cached one.
        engine::Assets::ClearCache();
        return engine::Assets::LoadNow<engine::Material>("Assets/Res/Scene/GroundMarks.mat");
    };
    atlas->m_Material = loadMarks();
    const engine::Mesh& mesh = Batch<DynGroundRenderMgr>(1000);
    // The manager was built with the first material, so the mark can only join its batch if
    // materials are matched by name and not by identity.
    atlas->m_Material = loadMarks();  // another material with the same name
    m_Object->SetPosition({10, 0, 5});
    auto* mark = Add<DynGroundSpriteRender>([](DynGroundSpriteRender& render) {
        render.m_DataCurve.m_LocalScale = {2, 1.5f, 1};
    });
    mark->SetBindTransform(m_Object, true, {});
    Frames(1);
    // The sprite's height is laid along z: 1.5 around z 5 gives 5.75 and 4.25. The marks lie at y
    // 0.1, just above the unit's position.
    EXPECT_THAT(mesh.positions, ElementsAre(Vec3(9, 0.1f, 5.75f), Vec3(11, 0.1f, 5.75f),
                                            Vec3(11, 0.1f, 4.25f), Vec3(9, 0.1f, 4.25f)));
}

TEST_F(DynMeshRenderTest, ModelsShareMeshByIdAndCanIgnoreRotation) {
    const engine::Mesh& mesh = Batch<DynMeshRenderMgr>(100);
    const auto model = [](Vec3 corner) {
        return [corner](DynMeshFbxRender& render) {
            auto shape = std::make_shared<engine::Mesh>();
            shape->positions = {corner, corner * 2, corner * 3};
            shape->uvs = {{0, 0}, {1, 0}, {1, 1}};
            shape->indices = {0, 1, 2};
            render.Owner()->Add<engine::MeshFilter>()->mesh = shape;
            // Both models use this id although their shapes differ, which shows whose shape is
            // drawn.
            render.m_Path_MeshId = "stone";
        };
    };
    m_Object->SetEuler({0, 90, 0});
    m_Object->SetLocalScale({2, 2, 2});
    for (const Vec3 corner : {Vec3(1, 0), Vec3(5, 0)})
        Add<DynMeshFbxRender>(model(corner))->SetBindTransform(m_Object, false, {});
    Frames(1);
    ASSERT_EQ(mesh.VertexCount(), 6);
    // The scale of 2 applies, giving 1 × 2 = 2 on x. The turn by 90 degrees does not, or the
    // corner would have left the x axis.
    EXPECT_EQ(mesh.positions[0], Vec3(2, 0));
    // The second model draws the first one's shape; its own corner would be at 5 × 2 = 10.
    EXPECT_EQ(mesh.positions[3], Vec3(2, 0));
}

TEST_F(DynMeshRenderTest, AnimationsMoveTheSpriteAndSwitchImages) {
    const engine::Mesh& mesh = Batch<DynMeshRenderMgr>(100);
    auto* part = Add<DynMeshSpriteRender>([](DynMeshSpriteRender& render) {
        DynAnimationData move;
        move.m_DynAnimationType = DynAnimationType::POSITION;
        move.m_EndPos = {10, 0};
        move.m_AnimationCurve = engine::Curve::Linear(0, 0, 1, 1);
        DynAnimationData pictures;
        pictures.m_DynAnimationType = DynAnimationType::SEQUENCE;
        pictures.m_Sprite = {"1", "2", "3"};
        // The key times say when the pictures change; the key values are all 0 and do not matter.
        pictures.m_AnimationCurve.SetKeys({{0, 0}, {0.35f, 0}, {0.75f, 0}, {1, 0}});
        // An animation that cannot be evaluated must not stop the two before it.
        DynAnimationData broken;  // without any keys
        broken.m_DynAnimationType = DynAnimationType::SCALE;
        broken.m_StartSize = {1, 1, 1};
        render.m_DynAnimationData = {move, pictures, broken};
    });
    std::vector<int> x;
    std::string shown;
    for (int i = 0; i < 12; ++i) {
        Frames(1);
        // Corner 0 is the left edge, so half a unit is added to get the sprite's centre.
        x.push_back(static_cast<int>(std::lround(mesh.positions[0].x + 0.5f)));
        shown += part->m_SpriteName;
    }
    // Entry 4 is read after five frames, at 0.5 seconds, when the sprite is halfway to 10.
    EXPECT_EQ(x[4], 5);
    EXPECT_EQ(x.back(), 10);
    // Picture "1" lasts until 0.35 seconds, which is three frames, and "2" until 0.75, which is
    // four more. "3" stays for the remaining five, also after the animation has ended.
    EXPECT_EQ(shown, "111222233333");
}

}  // namespace
