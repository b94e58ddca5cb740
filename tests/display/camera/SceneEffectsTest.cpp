/*
 * Checks cameras, water, scene settings and effects that follow objects or animations. A test
 * usually adds a component to the fixture's object, sets its members, runs frames of a tenth of a
 * second and compares the state; the water test also rasterises the screen. Components that read
 * their members on activation are prepared on an inactive object. Screen size, gyroscope and app
 * settings are global, so they are reset for the next test.
 */
#include <gmock/gmock.h>

#include <set>

#include "display/camera/BattleCamera.h"
#include "display/camera/CameraRecord.h"
#include "display/effects/AliveFX.h"
#include "display/effects/GhostEffects.h"
#include "display/effects/MovePathEffect.h"
#include "display/movie/MovieActor.h"
#include "display/scene/SceneRenderSetting.h"
#include "engine/animation/Animation.h"
#include "engine/animation/AnimationScene.h"
#include "engine/assets/Assets.h"
#include "engine/device/Gyroscope.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/ShaderSettings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "session/AppSettings.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/LevelOfDetail.h"
#include "ui_framework/effects/CameraFade.h"

namespace {

using engine::Object;
using engine::Vec3;

/// Tests cameras and effects of scenes.
class SceneEffectsTest : public engine::AnimationScene {
  protected:
    // The reset is in the destructor, so it also runs when an assertion ends a test early.
    ~SceneEffectsTest() override {
        engine::Screen::Reset();
        engine::Gyroscope::SetAttitude({});
    }

    /// Adds an animation with three clips, each one second long.
    engine::Animation* AddAnimation() {
        auto* animation = m_Object->Add<engine::Animation>();
        // The clips change nothing but the z scale, so playing them does not disturb a position
        // that a test measures.
        for (const char* name : {"idle01", "run", "standby01"})
            animation->Add(
                MakeClip(name, engine::ClipField("scale.z"), "0:1 1:1", engine::Wrap::Loop), name);
        return animation;
    }
};

TEST_F(SceneEffectsTest, ScreenFadesOutAndBackOnce) {
    auto* fade = m_Object->Add<CameraFade>();
    // The first half goes from clear to black and the second back to clear, half a second each.
    fade->cStart = fade->cEnd2 = engine::kClear;
    fade->cEnd = fade->cStart2 = engine::kBlack;
    fade->fTime = fade->fTime2 = 0.5f;
    Frames(5);
    EXPECT_NEAR(fade->GetColor().a, 1, 0.05f);
    Frames(3);
    // After 0.8 seconds, 0.3 of the second half's 0.5 are over, which leaves 1 - 0.6 = 0.4.
    EXPECT_NEAR(fade->GetColor().a, 0.4f, 0.05f);
    Frames(3);
    EXPECT_FALSE(fade->IsOn());
}

TEST_F(SceneEffectsTest, NarrowScreenWidensTheFieldOfView) {
    engine::Screen::SetResolution(1024, 768);
    auto* camera = m_Object->Add<engine::Camera>();
    // No frame is run, so the field of view has to change as soon as this is added. The camera
    // must exist before it.
    m_Object->Add<CameraScale>();
    EXPECT_NEAR(camera->fieldOfView, 75.1f, 0.1f);
}

TEST_F(SceneEffectsTest, BattleCameraMovesWhenItsHeightIsSet) {
    // The objects are created before `BattleCamera`, so that it can find them when it is added.
    Object* root = Object::Create("CameraRoot_02", Object::Create("Low", m_Object));
    m_Object->Add<BattleCamera>();
    AppSettings::SetCameraPos(AppSettings::MAX_CAMERA_POS, false);
    // The highest setting moves the root by one unit along its own forward axis.
    EXPECT_EQ(root->LocalPosition(), root->Forward());
    AppSettings::Reset();
}

TEST_F(SceneEffectsTest, CameraRecordStepsShowAndHideCameras) {
    auto* record = m_Object->Add<CameraRecord>();
    Object* camera = Object::Create("camera");
    record->obj = camera;
    Frames(1);
    // The record hides its camera at the start, until a step shows it.
    EXPECT_FALSE(camera->IsActive());
    CameraRecord::RecordStap step;
    // The step's type keeps its default, which shows the camera.
    step.Obj = camera;
    record->Play(step);
    EXPECT_TRUE(camera->IsActive());
    step.Typ = RecordStapType::RecoverCamera;
    record->Play(step);
    EXPECT_FALSE(camera->IsActive());
}

TEST_F(SceneEffectsTest, SceneAppliesDayNightLodAndFogSettings) {
    Object* scene = Object::Create("scene");
    scene->SetActive(false);
    auto* light = scene->Add<SceneRenderSetting>();
    Object* root = Object::Create("effects");
    Object* detail = Object::Create("lod1", root);
    Object* day = Object::Create("day");
    Object* night = Object::Create("night");
    // The same root is in both lists, so the two detail levels below can act on the root and on
    // its child.
    light->m_EffectLodRootNode = {root};
    light->m_EffectRootNodes = {root};
    light->m_DayTimeObjects = {day};
    light->m_DayNightObjects = {night};
    scene->SetActive(true);
    light->OnNightDayChange(NightDayType::NIGHTDAYTYPE_NIGHT);
    EXPECT_FALSE(day->IsActive());
    EXPECT_TRUE(night->IsActive());

    light->OnLODChanged(LODType::LODTYPE_MID);
    EXPECT_TRUE(root->IsActive());
    // The middle level hides just the "lod1" child; the low level then hides the whole root.
    EXPECT_FALSE(detail->IsActive());
    EXPECT_EQ(engine::GetShaderSettings().maxDetail, 300);
    light->OnLODChanged(LODType::LODTYPE_LOW);
    EXPECT_FALSE(root->IsActive());
    EXPECT_EQ(engine::GetShaderSettings().maxDetail, 100);
    light->OnChangeSceneFog(false);
    EXPECT_TRUE(engine::GlobalMaterial().HasKeyword("_FOG_OFF"));
}

TEST_F(SceneEffectsTest, WaterSurfaceShowsWhatLiesInTheWater) {
    // Colours are packed with alpha in the top byte and red in the lowest.
    constexpr uint32_t kRed = 0xff0000ff, kBlack = 0xff000000;
    const int water = engine::LayerByName("Water");
    const auto addSquare = [](float size, engine::Colour colour) {
        auto* square = Object::Create("square")->Add<engine::SpriteRenderer>();
        square->sprite = engine::Sprite::FromTexture(
            std::make_shared<engine::Texture>(1, 1, std::vector<uint32_t>{0xffffffff}));
        square->size = {size, size};
        square->colour = colour;
        return square;
    };
    auto* camera = Object::Create("camera", m_Object)->Add<engine::Camera>();
    camera->orthographic = true;
    camera->nearPlane = -1;
    // The camera skips the water layer, so the stone can reach the screen only through the pond's
    // surface.
    camera->cullingMask = ~(1u << water);
    m_Object->Add<BattleCamera>()->mCamera = camera;
    engine::SpriteRenderer* stone = addSquare(4, {1, 0, 0, 1});
    stone->Owner()->SetLayer(water);
    engine::SpriteRenderer* pond = addSquare(8, engine::kClear);
    pond->OwnMaterial()->shader = "Water";
    // This component provides the picture of the water, which the pond's shader draws.
    auto* surface = pond->Owner()->Add<WaterSurface>();

    // The colours at a place in the world: on the screen, and in the picture of the water.
    const auto coloursAt = [&](float x) {
        Frames(1);
        const auto inWater = engine::GlobalMaterial().GetTexture("_RefractionTex");
        const int width = engine::Screen::Width(), height = engine::Screen::Height();
        // The picture has to match the screen, so the same pixel index works for both. This is
        // checked in each call, also after the resolution changes.
        EXPECT_EQ(inWater->Width(), width);
        EXPECT_EQ(inWater->Height(), height);
        const auto position = camera->WorldToScreen({x, 0, 0});
        const size_t pixel =
            static_cast<size_t>(height / 2 * width) + static_cast<size_t>(position.x);
        return std::pair(engine::Rasterise(engine::CurrentDrawList(), width, height)[pixel],
                         inWater->Pixels()[pixel]);
    };
    Frames(1);
    EXPECT_EQ(coloursAt(0), std::pair(kRed, kRed));
    // The water's picture is transparent where it is empty, while the screen shows the opaque
    // black background.
    EXPECT_EQ(coloursAt(3), std::pair(kBlack, 0u)) << "nothing is in the water there";
    engine::Screen::SetResolution(600, 800);
    EXPECT_EQ(coloursAt(0), std::pair(kRed, kRed));
    // The stone covers x from -2 to 2. With another zoom its edge must still lie between 1.9 and
    // 2.1, on the screen and in the picture.
    camera->size = 12;
    EXPECT_EQ(coloursAt(1.9f), std::pair(kRed, kRed));
    EXPECT_EQ(coloursAt(2.1f), std::pair(kBlack, 0u));

    // The force shifts the image. At x 2, right on the stone's edge, the pixel should change
    // between red and black over time.
    pond->OwnMaterial()->Set("_Force", 0.02f);
    std::set<uint32_t> colours;
    for (int i = 0; i < 8; ++i) {
        Frames(4);
        colours.insert(coloursAt(2).first);
    }
    EXPECT_TRUE(colours.contains(kRed) && colours.contains(kBlack)) << "waves move its edge";
    pond->OwnMaterial()->Set("_Force", 0.0f);

    surface->SetOn(false);
    // The stone now covers x from 1 to 5. With the surface off, the picture must not take up the
    // move; switching it on again must bring the picture up to date.
    stone->Owner()->SetPosition({3, 0, 0});
    EXPECT_EQ(coloursAt(3), std::pair(kBlack, 0u));
    surface->SetOn(true);
    EXPECT_EQ(coloursAt(3), std::pair(kRed, kRed));

    // The right half of the pond becomes transparent. The picture still holds the stone at x 3,
    // but the screen must not show it there.
    pond->sprite = engine::Sprite::FromTexture(
        std::make_shared<engine::Texture>(2, 1, std::vector<uint32_t>{0xffffffff, 0}));
    EXPECT_EQ(coloursAt(3), std::pair(kBlack, kRed)) << "the pond is transparent there";
    stone->Owner()->SetPosition({-3, 0, 0});
    EXPECT_EQ(coloursAt(-3), std::pair(kRed, kRed));
}

TEST_F(SceneEffectsTest, ActorWalksItsPathThenPlaysIdle) {
    auto* actor = m_Object->Add<MovieActor_Move>();
    actor->m_Animation = AddAnimation();
    // Each leg is one unit long at speed 2, so it takes 0.5 seconds. With the 0.5 seconds of
    // waiting in the second entry, the walk takes about 1.5 seconds, well within the 21 frames.
    actor->m_BehaviorParam = {{{1, 0, 0}, 2, 0}, {{1, 0, 1}, 2, 0.5f}};
    Frames(3);
    EXPECT_TRUE(actor->m_Animation->IsPlaying("run"));
    Frames(3);
    EXPECT_FLOAT_EQ(X(), 1);
    Frames(15);
    EXPECT_EQ(m_Object->LocalPosition(), Vec3(1, 0, 1));
    EXPECT_TRUE(actor->IsFinished());
    EXPECT_TRUE(actor->m_Animation->IsPlaying("idle01"));
}

TEST_F(SceneEffectsTest, AnimationEffectsStartAfterDelayAndHideWithOwner) {
    Object* sparks = Object::CreateTemplate("sparks");
    Object* owner = Object::Create("owner", m_Object);
    owner->SetActive(false);
    auto* effects = owner->Add<AliveFX>();
    SocketedEffectInfo& effect = effects->aliveFX.emplace_back();
    effect.effectTemplate = std::make_shared<engine::Template>(sparks);
    effect.localPosition = {0, 1, 0};
    effect.localRotation = {0, 90, 0};
    effect.FollowTransOnly = true;
    owner->SetActive(true);
    auto* group = m_Object->Add<AnimationFxGroup>();
    group->anmationFxList = {{"taunt", {effects}, {0.25f}}};
    Frames(1);
    Object* instance = effects->aliveFX[0].instance;
    ASSERT_TRUE(instance);
    // The effect is created early but stays hidden until its animation asks for it.
    EXPECT_FALSE(instance->IsActive());
    auto* animation = m_Object->Add<engine::Animation>();
    // Nothing may play before `Play`, or the clip's event would start the delay too early.
    animation->playAutomatically = false;
    const auto taunt = MakeClip("taunt", "scale.z", "0:1 1:1");
    // The event at time 0 calls the group's method by its name, with the clip name as argument.
    taunt->events = {{0, "playFxForAnimation", "taunt"}};
    animation->Add(taunt, "taunt");
    animation->Play("taunt");
    Frames(2);
    // Two frames are 0.2 seconds, less than the delay of 0.25; two more pass it.
    EXPECT_FALSE(instance->IsActive());
    Frames(2);
    EXPECT_TRUE(instance->IsActive());
    m_Object->SetEuler({0, 0, 90});
    m_Object->SetPosition({5, 0, 0});
    Frames(1);
    // The offset (0, 1, 0) is not turned with the owner. Turned by 90 degrees, it would put the
    // effect at (4, 0, 0).
    EXPECT_EQ(instance->Position(), Vec3(5, 1, 0)) << "it follows but does not rotate";
    m_Object->SetActive(false);
    EXPECT_FALSE(instance->IsActive());
    m_Object->SetActive(true);
    EXPECT_TRUE(instance->IsActive());
    // No entry has this name. The call still has to end the effect that is running.
    group->playFxForAnimation("tanut");
    EXPECT_FALSE(instance->IsActive());

    m_Object->SetActive(false);
    // Restarting under a hidden owner is remembered, and the effect appears once the owner is
    // shown.
    effects->ResetPlay();
    EXPECT_FALSE(instance->IsActive()) << "its figure is hidden";
    m_Object->SetActive(true);
    EXPECT_TRUE(instance->IsActive());
    m_Object->SetActive(false);
    // Disabling is remembered as well, so showing the owner must not bring the effect back.
    effects->DisableAllEffect();
    m_Object->SetActive(true);
    EXPECT_FALSE(instance->IsActive());
}

TEST_F(SceneEffectsTest, StandbyAnimationLeavesFadingGhosts) {
    AddAnimation()->Play("standby01");
    Object::Create("skin", m_Object)->Add<engine::SkinnedMeshRenderer>()->mesh =
        std::make_shared<engine::Mesh>();
    auto* ghosts = m_Object->Add<GhostMeshEffect>();
    Frames(1);
    EXPECT_EQ(ghosts->GetGhostCount(), 0);
    int maxCount = 0;
    for (int i = 0; i < 10; ++i) {
        Frames(1);
        // Ghosts appear and fade during the loop, so the highest count is kept rather than the
        // last one.
        maxCount = std::max(maxCount, ghosts->GetGhostCount());
    }
    EXPECT_GE(maxCount, 2);
    EXPECT_LE(maxCount, ghosts->GhostCount);
    Frames(10);
    // The clip is still looping here, but its later rounds must not leave new ghosts.
    EXPECT_EQ(ghosts->GetGhostCount(), 0);
}

TEST_F(SceneEffectsTest, GyroscopeTiltIsLimited) {
    m_Object->Add<Gyro_Effect>();
    engine::Gyroscope::SetAttitude(engine::Rotation::FromEuler(350, 0, 0));
    Frames(1);
    // 350 degrees is a tilt of -10. A tenth of it is -1, which reads as 359.
    EXPECT_NEAR(m_Object->Euler().x, 359, 0.1f);
    engine::Gyroscope::SetAttitude(engine::Rotation::FromEuler(0, 170, 0));
    Frames(1);
    // A tenth of 170 would be 17, so the result shows a limit of 10.
    EXPECT_NEAR(m_Object->Euler().y, 10, 0.1f);
}

TEST_F(SceneEffectsTest, ObjectMovesAlongPathAndCallsBackOnce) {
    int arrived = 0;
    auto* path = m_Object->Add<MovePathEffect>();
    path->vEnd = {10, 4};
    path->a = engine::Curve::Linear(0, 0, 1, 2);
    path->CallBack = [&] { ++arrived; };
    Frames(5);
    // Halfway through, curve `a` already gives 1, so x has reached 10 while y is at half of its 4.
    EXPECT_NEAR(X(), 10, 0.01f);
    EXPECT_NEAR(Y(), 2, 0.01f);
    // These frames run past the end, where a second call would show up in the count.
    Frames(10);
    EXPECT_EQ(arrived, 1);
}

}  // namespace
