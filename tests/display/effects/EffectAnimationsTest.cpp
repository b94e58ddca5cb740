/*
 * Checks effects that change a material, a sprite or a position over time. The fixture gives its
 * object a sprite renderer, and `ValuesAfter` turns a running effect into a list with one value
 * per frame, so a test can compare the whole course at once. Frames last a tenth of a second,
 * which makes the value at index i the state after (i + 1) / 10 seconds. The clock is global, so
 * the destructor resets it, including the time scale that one test sets to 0.
 */
#include <gmock/gmock.h>

#include "display/effects/AnimtonEffect.h"
#include "display/effects/DissolveEffect.h"
#include "display/effects/DisturbanceEffect.h"
#include "display/effects/EffectMaterialScript.h"
#include "display/effects/MaterialTween.h"
#include "display/effects/NcUiUvAnimation.h"
#include "display/effects/OutLineCameraEffect.h"
#include "display/effects/SequenceFrameAni.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "engine/animation/AnimationScene.h"
#include "engine/objects/Callbacks.h"

namespace {

using engine::Object;
using engine::SpriteRenderer;
using testing::ElementsAre, testing::FloatNear;

/// An object with a renderer, in frames of a tenth of a second.
class EffectAnimationsTest : public engine::AnimationScene {
  protected:
    using Sprites = std::vector<std::shared_ptr<engine::Sprite>>;

    EffectAnimationsTest() {
        // Real time does not start at 0, so an effect that forgets to subtract its own start time
        // fails.
        engine::Clock::SetRealTime(100);
        renderer = m_Object->Add<SpriteRenderer>();
    }
    ~EffectAnimationsTest() override { engine::Clock::Reset(); }

    /// Returns the result of `read` after each of `frames` frames.
    template <class Read>
    static auto ValuesAfter(int frames, Read read) {
        std::vector<decltype(read())> values;
        for (int i = 0; i < frames; ++i) {
            Frames(1);
            values.push_back(read());
        }
        return values;
    }
    static Sprites Pictures(int count) {
        Sprites sprites;
        for (int i = 0; i < count; ++i) sprites.push_back(std::make_shared<engine::Sprite>());
        return sprites;
    }
    static int IndexOf(const Sprites& sprites, const std::shared_ptr<engine::Sprite>& sprite) {
        // A sprite that is not in the list gives the list's size, so it cannot be mistaken for
        // picture 0.
        return static_cast<int>(std::ranges::find(sprites, sprite) - sprites.begin());
    }
    float Value(const char* name) const { return renderer->SharedMaterial()->Float(name); }

    SpriteRenderer* renderer;
};

TEST_F(EffectAnimationsTest, TileSequencePlaysOnceAndRestartsOnReset) {
    auto* script = m_Object->Add<EffectMaterialScript>();
    script->tileCol = script->tileRow = 2;
    script->seqValue = 0.15f;
    script->once = true;
    const auto tile = [&] {
        script->ForceUpdate();
        const engine::Vec4 at = renderer->SharedMaterial()->Vector("_UVTile");
        // Turns the offset back into a tile number. The upper row has y 0.5 and the lower one 0,
        // so (0.5, 0) gives 1 + 2 = 3.
        return static_cast<int>(at.x * 2 + (0.5f - at.y) * 4);
    };
    // A tile is due after 0.15 seconds but can change only with a frame, so tiles 1 and 2 show for
    // two frames each. Because of `once`, the last tile then stays.
    EXPECT_THAT(ValuesAfter(10, tile), ElementsAre(0, 1, 1, 2, 2, 3, 3, 3, 3, 3));
    script->ResetEffectMaterialScript();
    EXPECT_THAT(ValuesAfter(3, tile), ElementsAre(0, 1, 1));
}

TEST_F(EffectAnimationsTest, MaterialIsHiddenUntilItsDelayIsOver) {
    auto* script = m_Object->Add<EffectMaterialScript>();
    script->delay = 0.3f;
    const auto alpha = [&] {
        script->ForceUpdate();
        return renderer->SharedMaterial()->GetColour("_Color").a;
    };
    // The delay of 0.3 seconds covers the first three frames; the fourth shows the material.
    EXPECT_THAT(ValuesAfter(5, alpha), ElementsAre(0, 0, 0, 1, 1));
}

TEST_F(EffectAnimationsTest, EffectToolBuildsMaterialsAndHashesTheirProperties) {
    // The material is built on activation, so the properties are completed before that.
    m_Object->SetActive(false);
    auto* script = m_Object->Add<EffectMaterialScript>();
    script->m_isInEffectTool = true;
    script->blend = EffectMaterialScript::BlendMode::Additive;
    const std::string plain = script->EncodePropertyLess();
    // Comparing with a fixed value also catches a change in how properties are encoded, which
    // comparing two fresh results would miss.
    EXPECT_EQ(plain, "8E623B9ED3AF5E52F547885D56404FA9");
    script->maskTex = std::make_shared<engine::Texture>(1, 1);
    EXPECT_NE(script->EncodePropertyLess(), plain);
    m_Object->SetActive(true);
    Frames(1);
    const engine::Material& made = *renderer->SharedMaterial();
    EXPECT_EQ(made.shader, "Effect_Mid/Additive");
    EXPECT_THAT(made.Keywords(), ElementsAre("MASK_ON", "_FLOW_OFF"));
    EXPECT_EQ(made.GetTexture("_MaskTex"), script->maskTex);
}

TEST_F(EffectAnimationsTest, OutlineIsDrawnUntilItsTargetFadesOut) {
    auto* outline = Object::Create("camera")->Add<OutLineCameraEffect>();
    const auto isOutlined = [&] { return m_Object->Get<engine::Outline>() != nullptr; };
    // Without a target the effect must run and outline nothing.
    Frames(1);
    EXPECT_FALSE(isOutlined());
    outline->targetObject = m_Object;
    Frames(1);
    EXPECT_TRUE(isOutlined());
    // The outline follows the alpha of the target's own material, so the effect has to look at it
    // again in later frames.
    renderer->OwnMaterial()->Set("_Color", engine::kWhite.WithAlpha(0));
    Frames(1);
    EXPECT_FALSE(isOutlined());
}

TEST_F(EffectAnimationsTest, DissolvedObjectReappearsAfterItsEndDelay) {
    auto* dissolve = m_Object->Add<DissolveEffect>();
    dissolve->FirstStayTime = dissolve->EndStayTime = 0.15f;
    dissolve->DissolveSpeed = 6;
    dissolve->IsReShow = true;
    const auto near = [](float value) { return FloatNear(value, 1e-4f); };
    // The first delay of 0.15 seconds ends within the second frame. Then 6 × 0.1 = 0.6 is added
    // per frame, up to 1.2, without a cut at 1. After the end delay, which takes two frames as
    // well, the object is whole again at 0.
    EXPECT_THAT(ValuesAfter(7, [&] { return Value("_BurnAmount"); }),
                ElementsAre(0, 0, near(0.6f), near(1.2f), near(1.2f), 0, 0));
}

TEST_F(EffectAnimationsTest, DissolveTweenRestartsWhenReenabled) {
    auto* dissolve = m_Object->Add<DissolveEffectAnim>();
    dissolve->duration = 0.2f;
    Frames(5);
    EXPECT_EQ(Value("_BurnAmount"), 1);
    // The tween switches itself off at its end, so switching it on is enough to play it again.
    EXPECT_FALSE(dissolve->IsOn());
    dissolve->SetOn(true);
    // No frame runs in between: switching it on has to reset the value at once, or the dissolved
    // state would be seen for one more frame.
    EXPECT_EQ(Value("_BurnAmount"), 0);
}

TEST_F(EffectAnimationsTest, DisturbanceRingRepeatsOrEndsAfterItsCurve) {
    auto* haze = m_Object->Add<DisturbanceEffect>();
    haze->m_isCircle = true;
    haze->m_force = 2;
    haze->ChangeCircleSetting();
    Frames(3);
    EXPECT_EQ(Value("_Force"), 2);

    haze->m_circleScaleCurve = engine::Curve::Linear(0, 0, 0.2f, 1);
    haze->m_isRepeat = true;
    haze->Restart();
    // The curve lasts 0.2 seconds, so two frames give 0.5 and 1. The third marks the end with -1,
    // and the fourth is already in the next round.
    EXPECT_THAT(
        ValuesAfter(4, [&] { return Value("_TimeFactor"); }),
        ElementsAre(FloatNear(0.5f, 1e-3f), FloatNear(1, 1e-3f), -1, FloatNear(0.5f, 1e-3f)));
    haze->m_isRepeat = false;
    Frames(3);
    // Without repeat, the force also becomes -1 once the ring has ended.
    EXPECT_EQ(Value("_Force"), -1);
}

TEST_F(EffectAnimationsTest, TextureScrollStopsAfterOneTileWithoutRepeat) {
    m_Object->SetActive(false);
    auto* image = m_Object->Add<engine::Image>();
    const auto shared = std::make_shared<engine::Material>();
    image->SetMaterial(shared);
    auto* scroll = m_Object->Add<NcUiUvAnimation>();
    scroll->m_fScrollSpeedX = 4;
    scroll->m_bRepeat = false;
    const auto offset = [&] { return image->GetMaterial()->textureOffset.x; };
    m_Object->SetActive(true);
    const auto near = [](float value) { return FloatNear(value, 1e-4f); };
    // Speed 4 moves 0.4 per frame. The third step would reach 1.2, so it is cut to exactly one
    // tile, and the scroll switches itself off.
    EXPECT_THAT(ValuesAfter(4, offset), ElementsAre(near(0.4f), near(0.8f), 1, 1));
    EXPECT_FALSE(scroll->IsOn());
    // The scroll has to give the image its own copy of the material before it changes the offset.
    EXPECT_EQ(shared->textureOffset.x, 0) << "others use that material too";
}

TEST_F(EffectAnimationsTest, TextureScrollsSmoothlyForWeeks) {
    m_Object->SetActive(false);
    auto* image = m_Object->Add<engine::Image>();
    image->SetMaterial(std::make_shared<engine::Material>());
    auto* scroll = m_Object->Add<NcUiUvAnimation>();
    constexpr int kTextures = 10'000'000;
    scroll->m_fScrollSpeedX = kTextures;
    m_Object->SetActive(true);
    // This one frame scrolls a million tiles, as a long run would. A float near a million has
    // steps of 0.0625, so the offset stays smooth only if whole tiles are dropped.
    Frames(1);
    // The factor brings the speed down to one tile per second, or 0.1 per frame.
    scroll->OnUpdateEffectSpeed(1.0f / kTextures);
    const float offset = image->GetMaterial()->textureOffset.x;
    Frames(1);
    EXPECT_NEAR(image->GetMaterial()->textureOffset.x - offset, 0.1f, 1e-3f);
}

TEST_F(EffectAnimationsTest, SpriteSequencePlaysActionsOnceOrLooped) {
    const Sprites pictures = Pictures(3);
    // An action is found by the name of its object.
    Object* run = Object::Create("run", m_Object);
    auto* action = run->Add<SpriteSequenceAction>();
    action->frames = pictures;
    auto* figure = m_Object->Add<SpriteSequenceAnimation>();
    // The empty entry has to be skipped when the name is searched.
    figure->m_Actions = {nullptr, action};
    figure->playSpeed = 0.5f;  // 5 sprites per second
    const auto shown = [&] { return IndexOf(pictures, renderer->sprite); };

    figure->Play("none");
    EXPECT_EQ(figure->GetCurActionName(), "");
    figure->Play("run");
    // The first picture shows as soon as `Play` is called, before a frame runs.
    EXPECT_EQ(shown(), 0);
    // At 5 per second a picture lasts two frames. After the last one the action is finished, and
    // the picture stays.
    EXPECT_THAT(ValuesAfter(6, shown), ElementsAre(0, 1, 1, 2, 2, 2));
    EXPECT_TRUE(figure->IsFinish());
    action->isLoop = true;
    figure->Play("run");
    // The loop returns to picture 0 in the sixth frame, where the run above stayed on the last
    // one.
    EXPECT_THAT(ValuesAfter(6, shown), ElementsAre(0, 1, 1, 2, 2, 0));
}

TEST_F(EffectAnimationsTest, ImageSequencePlaysWhileTheGameIsPaused) {
    auto* ani = m_Object->Add<SequenceFrameAni>();
    ani->m_Image = m_Object->Add<engine::Image>();
    ani->m_AnimationSprites = Pictures(2);
    ani->m_FrameInterval = 0.05f;
    ani->m_LoopInterval = 0.15f;
    ani->m_LoopEnum = SequenceFrameAni::LoopEnum::Loop;
    // Scaled time stands still now, so the pictures can change only by real time.
    engine::Clock::SetTimeScale(0);
    const auto shown = [&] { return IndexOf(ani->m_AnimationSprites, ani->m_Image->GetSprite()); };
    // A frame is twice as long as the interval, but picture 0 is still shown before picture 1. The
    // last picture then stays during the pause between two rounds.
    EXPECT_THAT(ValuesAfter(8, shown), ElementsAre(0, 1, 1, 1, 1, 0, 1, 1));

    // Buttons and clips can do this as well.
    engine::CallMethods(*m_Object, "PauseAnimation");
    // Without the pause, the loop would have returned to picture 0 within these four frames.
    EXPECT_THAT(ValuesAfter(4, shown), ElementsAre(1, 1, 1, 1));
    engine::CallMethods(*m_Object, "PlayAnimation");
    EXPECT_THAT(ValuesAfter(2, shown), ElementsAre(0, 1));
}

TEST_F(EffectAnimationsTest, MovesToItsTargetAndCallsBackOnce) {
    Object* parent = Object::Create("parent");
    // The object stays inactive until its target, curve and times are set, because the move begins
    // on activation.
    m_Object->SetActive(false);
    m_Object->SetParent(parent);
    Object* target = Object::Create("target");
    target->SetPosition({8, 0, 0});
    auto* move = m_Object->Add<AnimtonEffect>();
    move->m_TargetTransform = target;
    move->m_AnimationPos.m_IsEnable = true;
    move->m_AnimationPos.m_X = engine::Curve::Linear(0, 0, 1, 1);
    move->m_DelayTime = 0.1f;
    move->m_AllTime = 0.2f;
    int calls = 0;
    move->CallBack = [&](Object*) { ++calls; };
    m_Object->SetActive(true);
    const auto x = [&] { return X(); };
    // The delay takes the first frame. The move lasts two more, so it passes 4 on the way to 8 and
    // then stays.
    EXPECT_THAT(ValuesAfter(5, x), ElementsAre(0, FloatNear(4, 1e-3f), 8, 8, 8));
    EXPECT_EQ(calls, 1);

    // With no duration, progress cannot be found by dividing by it; the object still has to arrive
    // at its target.
    move->m_AllTime = 0;  // no duration
    m_Object->SetLocalPosition({});
    engine::CallMethods(*m_Object, "PlayAnew");
    Frames(2);
    EXPECT_EQ(X(), 8);
}

}  // namespace
