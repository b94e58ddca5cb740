/*
 * Checks how components placed beside an effect's player change what is drawn: lightning lines,
 * visibility tied to clips, hiding from a legion, fades and fitting to a unit's size. The fixture
 * caches a template with a picture child, and each test adds its components to root before the
 * first play. Results are read from the played copy, reached through its Owner, not from root.
 * Tests of reuse return an effect with Resycle and compare pointers, to be sure that the next play
 * took the pooled instance.
 */
#include "display/effects/EffectCompanions.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "display/ShownBattle.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/LightningEffect.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "session/AppSettings.h"

namespace {

using engine::Object;
using engine::Vec3;

/// A Crumb, and a template to which each test adds the components it needs.
class EffectCompanionsTest : public testing::Test {
  protected:
    static constexpr char kEffect[] = "test/effect.prefab";
    // Lets effects play although these tests put no camera in the scene.
    static constexpr auto kAlways = EffectPlayLodType::AWLAYS;

    EffectCompanionsTest() {
        // At the lowest quality, effects that do not belong to a building are refused and
        // PlayEffect returns null.
        AppSettings::gameQuality = GameQualitySettings::HIGHT_QUALITY;
        root = Object::CreateTemplate("effect");
        root->Add<EffectPlayer>();
        Object::Create("picture", root)->Add<engine::SpriteRenderer>();
        Object::Create("battle")->Add<EffectMgr>();
        crumb = shown.PutShown({0, 0, 0});
        shown.assets.AddCacheObjectDic(kEffect, std::make_shared<engine::Template>(root));
    }
    // The pool and the settings are static, so they would carry over into the next test. This body
    // runs before the members are destroyed, so the pool is emptied while shown still exists.
    ~EffectCompanionsTest() override {
        EffectMgr::ClearPool();
        AppSettings::Reset();
    }

    EffectPlayer* PlayOnCrumb() {
        return EffectMgr::PlayEffect(kEffect, shown.Of(crumb), "e_top", true, {}, 1, kAlways);
    }
    static EffectPlayer* PlayLine(Vec3 from, Vec3 to) {
        return EffectMgr::PlayLineRenderEffect(kEffect, true, LegionType::LEGION_EVIL, from, to,
                                               kAlways);
    }
    static bool IsDrawn(const EffectPlayer* effect) {
        return effect->Owner()->Child("picture")->Get<engine::SpriteRenderer>()->IsOn();
    }

    ShownBattle shown;
    Object* root;
    BattleActor* crumb;
};

TEST_F(EffectCompanionsTest, PooledLightningBoltUsesItsNewEndpointsAtOnce) {
    root->Add<LightningEffect>()->msLength = 0.3f;
    Object::Create("line", root)->Add<engine::LineRenderer>();
    const auto ends = [](const EffectPlayer* bolt) {
        const auto* line = bolt->Owner()->Child("line")->Get<engine::LineRenderer>();
        // ASSERT needs a function returning void, and this lambda returns the two ends, so EXPECT
        // is used.
        EXPECT_TRUE(line->IsOn());
        EXPECT_GT(line->PointCount(), 3);
        return std::pair(line->points.front(), line->points.back());
    };
    EffectPlayer* bolt = PlayLine({0, 0, 0}, {4, 0, 0});
    ASSERT_TRUE(bolt);
    // No frame is stepped since the play, so the call itself has to fill in the points.
    EXPECT_EQ(ends(bolt), std::pair(Vec3(0, 0, 0), Vec3(4, 0, 0)));
    EffectMgr::Resycle(bolt);
    EXPECT_FALSE(bolt->Owner()->Child("line")->Get<engine::LineRenderer>()->IsOn());

    // The pointer must match, or the next line would read a bolt that is not in play. Ends left
    // over from the first use, x = 0 and x = 4, would fail there.
    ASSERT_EQ(PlayLine({1, 0, 1}, {1, 0, 9}), bolt);
    EXPECT_EQ(ends(bolt), std::pair(Vec3(1, 0, 1), Vec3(1, 0, 9)));
}

TEST_F(EffectCompanionsTest, LineWithoutLightningEffectIsLoggedAndRecycled) {
    LogCapture log;
    EffectPlayer* effect = PlayLine({}, {1, 0, 0});
    EXPECT_NE(log.Text().find("m_ChainLightning is null"), std::string::npos);
    EffectMgr::Resycle(effect);
    EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), 0);
}

TEST_F(EffectCompanionsTest, EffectShowsAndHidesWithItsListedClips) {
    root->Add<EffectLogic>()->VisualAnims = {"run"};
    EffectPlayer* effect = PlayOnCrumb();
    // The rows run in order on one effect, each starting from the state the last one left. Only
    // "run" is listed: its end hides the picture and its beginning shows it, while "idle" leaves
    // either state as it is.
    const struct {
        const char* clip;
        bool begins, isDrawn;
    } cases[] = {{"idle", false, true},
                 {"run", false, false},
                 {"idle", true, false},
                 {"run", true, true},
                 {"run", false, false}};
    EXPECT_TRUE(IsDrawn(effect));
    for (const auto& [clip, begins, isDrawn] : cases) {
        effect->OnAnimationEvent(clip, begins);
        EXPECT_EQ(IsDrawn(effect), isDrawn) << clip << begins;
    }
}

/// Playing an effect activates everything below it.
TEST_F(EffectCompanionsTest, EffectForOneLegionHidesParticlesFromTheOther) {
    root->Add<EffectLogic>()->m_bLegionShowFlag = true;
    Object::Create("sparks", root)->Add<engine::ParticleSystem>();
    EffectPlayer* effect = PlayOnCrumb();
    EXPECT_FALSE(IsDrawn(effect));
    EXPECT_FALSE(effect->Owner()->Child("sparks")->IsActive());
}

TEST_F(EffectCompanionsTest, EffectFadesAsItsLengthGrows) {
    root->Add<EffectPlayer_DistanceAlpha>();
    EffectPlayer* effect =
        EffectMgr::PlayEffect(kEffect, true, LegionType::LEGION_EVIL, {}, {}, 1, kAlways, false);
    auto* own = effect->Owner()->Get<EffectPlayer_DistanceAlpha>();
    // The length is the z scale. Alpha falls from 1 at length 1 to 0 at the end value: for end 3
    // and length 2 it is (3 - 2) / (3 - 1) = 0.5, and length 5 stays at 0 instead of going
    // negative. With end 1 that range is empty, so length 1 must still give 1.
    const struct {
        float end, length, alpha;
    } cases[] = {{1, 1, 1}, {1, 1.1f, 0}, {3, 2, 0.5f}, {3, 5, 0}};
    for (const auto& [end, length, alpha] : cases) {
        own->m_EndScaleValue = end;
        effect->Owner()->SetLocalScale({1, 1, length});
        engine::Loop::Step(0.01f);
        auto* picture = effect->Owner()->Child("picture")->Get<engine::SpriteRenderer>();
        const engine::Properties& drawn = picture->Overrides();
        // A picture without the property counts as opaque.
        EXPECT_EQ(drawn.Has("_AlphaCtrl") ? drawn.Float("_AlphaCtrl") : 1, alpha) << length;
    }
}

TEST_F(EffectCompanionsTest, ReusedEffectIsOpaqueAfterAnInterruptedFade) {
    // The curve rises while the effect fades out, so alpha is 1 minus its value: 0.9 after 0.1
    // seconds.
    engine::Curve::Parse("0:0 1:1", root->Add<EffectPlayer_AnimAlpha>()->m_OutAlphaCurve);
    EffectPlayer* effect = PlayOnCrumb();
    const auto alphaAfterAFrame = [&] {
        engine::Loop::Step(0.1f);
        auto* picture = effect->Owner()->Child("picture")->Get<engine::SpriteRenderer>();
        return picture->Overrides().GetColour("_Color").a;
    };
    // Runs a frame before the fade begins without using up any time.
    engine::Loop::Step(0);
    effect->Owner()->Get<EffectPlayer_AnimAlpha>()->OnStartAnimAlpha(false);
    EXPECT_NEAR(alphaAfterAFrame(), 0.9f, 0.01f);
    EffectMgr::Resycle(effect);
    ASSERT_EQ(PlayOnCrumb(), effect);
    // A fade still running from the first use would give less than 1 here.
    EXPECT_EQ(alphaAfterAFrame(), 1);
}

TEST_F(EffectCompanionsTest, EffectScaleAndOffsetMatchTheUnitSize) {
    auto* fit = root->Add<EffectPlayer_MatchActorDisplaySize>();
    // The entry for the other size comes first, so taking the first one instead of matching the
    // type would give a scale of 5.
    fit->m_MathEffectDisplaySizeData = {
        {ActorDisplaySizeType::ACTORDISPLAYSIZETYPE_2, 5, {}},
        {ActorDisplaySizeType::ACTORDISPLAYSIZETYPE_1, 2, {0, 0, 3}}};
    root->Get<EffectPlayer>()->m_MatchActorDisplaySize = fit;
    root->Get<EffectPlayer>()->ignoreParentScale = true;
    const Object* effect = PlayOnCrumb()->Owner();
    const Vec3 anchor = shown.Of(crumb)->GetAnchor("e_top")->Position();
    EXPECT_EQ(effect->LocalScale(), Vec3(2, 2, 2));
    // The offset is not multiplied by the scale of 2, which would make it 6.
    EXPECT_NEAR(effect->Position().z - anchor.z, 3, 1e-4f);
}

}  // namespace
