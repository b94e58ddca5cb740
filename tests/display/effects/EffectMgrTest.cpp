/*
 * Checks the life of an effect from play to reuse: where it is placed, what is reset when it comes
 * back from the pool, when a play is refused, and how it is hidden, shown and outlived by its
 * unit. Tests first change root or player, then call Play or PlayOn, which cache the template on
 * first use and start a copy. Time moves only through engine::Loop::Step, and a step of 0 runs a
 * frame's updates without advancing the clock. Play and Resycle also move the count of living
 * effects, which several tests compare.
 */
#include "display/effects/EffectMgr.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "display/ShownBattle.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/batch/DynMeshRender.h"
#include "display/effects/AnimtonEffect.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/EffectPool.h"
#include "engine/animation/Tween.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "session/AppSettings.h"

namespace {

using engine::Object;
using engine::Vec3;

// Prints the actual position on a mismatch. The ASSERT leaves just this helper, so the calling
// test goes on after a null effect.
void ExpectAt(const EffectPlayer* effect, Vec3 position) {
    ASSERT_TRUE(effect);
    const Vec3 at = effect->Owner()->Position();
    EXPECT_TRUE(at == position) << at.x << " " << at.y << " " << at.z;
}

/// A battle with one Crumb, and an effect whose template each test sets up.
class EffectMgrTest : public testing::Test {
  protected:
    static constexpr char kEffect[] = "test/effect.prefab";
    static constexpr auto kAlways = EffectPlayLodType::AWLAYS;

    EffectMgrTest() {
        AppSettings::gameQuality = GameQualitySettings::HIGHT_QUALITY;
        root = Object::CreateTemplate("effect");
        player = root->Add<EffectPlayer>();
        Object::Create("battle")->Add<EffectMgr>();
        // Battle positions are 10000 to one display unit, so this unit stands at (10, 0, 5) on
        // screen.
        crumb = shown.PutShown({100000, 0, 50000});
    }
    // Empties the static pool and restores the static settings, which some tests change, so that
    // the next test starts afresh.
    ~EffectMgrTest() override {
        EffectMgr::ClearPool();
        AppSettings::Reset();
    }

    // Plays at a fixed place, tied to no unit. Returns null if the manager refuses the effect.
    EffectPlayer* Play(Vec3 at = {}) {
        CacheTemplate();
        return EffectMgr::PlayEffect(kEffect, true, LegionType::LEGION_EVIL, at, {}, 1, kAlways,
                                     false);
    }
    // With isBound the effect goes on following the actor's anchor; without it, the effect stays
    // where the anchor was at the time of the call.
    EffectPlayer* PlayOn(const BattleActor* actor, const char* anchor, bool isBound = true) {
        CacheTemplate();
        return EffectMgr::PlayEffect(kEffect, shown.Of(actor), anchor, isBound, {}, 1, kAlways);
    }

    ShownBattle shown;
    Object* root;
    EffectPlayer* player;
    BattleActor* crumb;

  private:
    // Runs at the first play rather than in the constructor, so that a test can finish its
    // template first. Later plays in the same test find the entry and leave it alone.
    void CacheTemplate() {
        if (!shown.assets.HasCacheObject(kEffect))
            shown.assets.AddCacheObjectDic(kEffect, std::make_shared<engine::Template>(root));
    }
};

// Effects placed at a point are raised by 0.3, so y = 2 becomes 2.3, while one bound to the unit
// is raised by 0.12. The same two heights must still hold after the unit has moved.
TEST_F(EffectMgrTest, BoundEffectFollowsItsUnitAndUnboundStays) {
    ExpectAt(Play({1, 2, 3}), {1, 2.3f, 3});

    ActorDisplay* unit = shown.Of(crumb);
    EffectPlayer* bound = PlayOn(crumb, "none");
    ExpectAt(bound, {10, 0.12f, 5});
    EffectPlayer* left = PlayOn(crumb, "none", false);
    unit->Owner()->SetPosition({4, 0, 2});
    // The bound effect catches up with its unit during a frame, not at SetPosition.
    engine::Loop::Step(0);
    ExpectAt(bound, {4, 0.12f, 2});
    ExpectAt(left, {10, 0.3f, 5});
}

TEST_F(EffectMgrTest, ReusedEffectIsResetToItsInitialState) {
    Object* part = Object::Create("part", root);
    part->Add<engine::SpriteRenderer>();
    auto* trail = part->Add<engine::TrailRenderer>();
    trail->time = 0.5f;
    player->m_FixedVisiableByMapFog = true;  // visible without a camera

    EffectPlayer* first = Play();
    // Colour and visibility are changed here so that the checks after the second play can tell a
    // reset effect from one that kept its old state.
    first->ChangeMainColor({1, 0, 0, 1});
    first->ShowEffect(false, EffectFlagMode::EFFECT_LOGIC);
    EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), 1);
    EffectMgr::Resycle(first);
    EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), 0);
    EXPECT_FALSE(first->Owner()->IsActive());

    ASSERT_EQ(Play({1, 0, 0}), first);
    // The first instance is in use again, so another play at this point must not hand it out a
    // second time.
    EXPECT_NE(Play(), first);
    const auto* picture = first->Owner()->GetInChildren<engine::SpriteRenderer>();
    ASSERT_TRUE(picture && picture->IsOn());
    // The cast is needed because picture is held as a pointer to const and Overrides takes a
    // non-const renderer. The colour is only read.
    EXPECT_TRUE(const_cast<engine::SpriteRenderer*>(picture)->Overrides().GetColour("_Color") ==
                engine::kWhite);
    const auto* shownTrail = first->Owner()->GetInChildren<engine::TrailRenderer>();
    // A reused trail starts switched off and has to be back after two frames, with the time of 0.5
    // set in the template.
    EXPECT_FALSE(shownTrail->IsOn());
    engine::Loop::Step(0.01f);
    engine::Loop::Step(0.01f);
    EXPECT_TRUE(shownTrail->IsOn());
    EXPECT_EQ(shownTrail->time, 0.5f);
}

TEST_F(EffectMgrTest, TweensReplayWhenAnEffectIsReused) {
    auto* tween = Object::Create("tween", root)->Add<engine::TweenScale>();
    // Grows from 0 to the default scale of 1.
    tween->from = {};
    // Shares its object with the first tween. During its delay of 5 seconds it must leave the
    // scale alone, or the width would not start at 0 and reach 1.
    auto* vanish = tween->Owner()->Add<engine::TweenScale>();
    vanish->to = {};
    vanish->delay = 5;
    auto* curves = Object::Create("curves", root)->Add<AnimtonEffect>();
    curves->m_AllTime = 1;
    curves->m_AnimationScale.m_IsEnable = true;
    // The curve's value is added to the object's own scale of 1, so the width runs from 1 to 2.
    curves->m_AnimationScale.m_X = engine::Curve::Linear(0, 0, 1, 1);
    // The second round plays the recycled effect. Tweens that did not start over would show their
    // final widths, 1 and 2, right after the play.
    for (int time = 0; time < 2; ++time) {
        EffectPlayer* effect = Play();
        const auto width = [&](const char* part) {
            return effect->Owner()->Child(part)->LocalScale().x;
        };
        EXPECT_EQ(width("tween"), 0);
        EXPECT_EQ(width("curves"), 1);
        // Twelve steps make 1.2 seconds, past the end of the one-second curve but well short of
        // the 5-second delay.
        for (int i = 0; i < 12; ++i) engine::Loop::Step(0.1f);
        EXPECT_EQ(width("tween"), 1);
        EXPECT_EQ(width("curves"), 2);
        EffectMgr::Resycle(effect);
    }
}

TEST_F(EffectMgrTest, SkipsEffectsOffCameraOrAtLowestQuality) {
    const auto play = [](EffectPlayLodType lod, bool isBuilding) {
        return EffectMgr::PlayEffect(kEffect, true, LegionType::LEGION_EVIL, {}, {}, 1, lod,
                                     isBuilding) != nullptr;
    };
    // Play also caches the template, which the direct PlayEffect calls below depend on.
    ASSERT_TRUE(Play());
    EXPECT_FALSE(play(EffectPlayLodType::CAMEAR, false));  // without a camera
    EXPECT_TRUE(play(EffectPlayLodType::MAPFOG, false));
    AppSettings::gameQuality = GameQualitySettings::LOWST_QUALITY;
    EXPECT_FALSE(play(kAlways, false));
    EXPECT_TRUE(play(kAlways, true));
    // The three are the first Play, the MAPFOG one and the building at lowest quality. Refused
    // plays are not counted.
    EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), 3);
}

TEST_F(EffectMgrTest, MissingEffectIsLoggedOnce) {
    LogCapture log;
    for (int i = 0; i < 3; ++i)
        EXPECT_FALSE(EffectMgr::PlayEffect("no/such.prefab", true, LegionType::LEGION_EVIL, {}, {},
                                           1, kAlways, false));
    const std::string text = log.Text();
    EXPECT_NE(text.find("no/such.prefab"), text.npos);
    // The first and last occurrence are the same when there is exactly one. The check before this
    // is needed because a text without the name gives npos for both.
    EXPECT_EQ(text.find("no/such.prefab"), text.rfind("no/such.prefab"));
}

TEST_F(EffectMgrTest, DestroyedGroundMarkIsLoggedEveryFrame) {
    LogCapture log;
    Object::Create("mark", root)->Add<DynGroundSpriteRender>();
    EffectPlayer* effect = Play();
    engine::Destroy(effect->Owner()->Child("mark"));
    for (int i = 0; i < 3; ++i) engine::Loop::Step(0);
    const std::string text = log.Text(), line = "m_DynGroundSpriteRender data is null";
    // Different first and last positions mean at least two entries. With no entry both would be
    // npos, and the check would fail as well.
    EXPECT_NE(text.find(line), text.rfind(line));
}

TEST_F(EffectMgrTest, LastThreeOverheadEffectsAreShownSideBySide) {
    constexpr char kCamera[] = "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab";
    shown.Preload(kCamera);
    engine::Copy(shown.assets.GetResAsset<engine::Template>(kCamera)->Root());
    std::vector<EffectPlayer*> effects;
    for (int i = 0; i < 4; ++i) effects.push_back(PlayOn(crumb, "e_top"));
    const float middle = shown.Of(crumb)->GetAnchor("e_top")->Position().x;
    const auto positions = [&] {
        engine::Loop::Step(0);
        std::vector<float> positions;
        // Positions are taken relative to the anchor, so the slots can be written as -1.25, 0 and
        // 1.25.
        for (const EffectPlayer* effect : effects)
            positions.push_back(effect->Owner()->Position().x - middle);
        return positions;
    };
    using testing::ElementsAre, testing::FloatNear, testing::_;
    // The fourth effect pushes out the oldest, which is hidden but not recycled. Its position does
    // not matter, hence the wildcard in the next check.
    EXPECT_FALSE(effects[0]->IsEnableVisable(EffectFlagMode::ACTOR));
    EXPECT_THAT(positions(), ElementsAre(_, FloatNear(-1.25f, 1e-4f), FloatNear(0, 1e-4f),
                                         FloatNear(1.25f, 1e-4f)));
    // With one of the shown three gone, the oldest returns at -1.25, the next moves from -1.25 to
    // 0, and the newest keeps 1.25. The pointer is erased as well, so that positions does not read
    // the recycled effect.
    EffectMgr::Resycle(effects[2]);
    effects.erase(effects.begin() + 2);
    EXPECT_THAT(positions(), ElementsAre(FloatNear(-1.25f, 1e-4f), FloatNear(0, 1e-4f),
                                         FloatNear(1.25f, 1e-4f)));
}

TEST_F(EffectMgrTest, ReshownEffectKeepsFinishedPartsHidden) {
    Object::Create("burst", root)->Add<engine::ParticleSystem>();
    Object::Create("rest", root)->Add<engine::SpriteRenderer>();
    EffectPlayer* effect = PlayOn(crumb, "e_top");
    Object* burst = effect->Owner()->Child("burst");
    burst->SetActive(false);  // like an animation at its end
    // Hiding and showing go through the unit, which passes them on to the effect bound to it.
    shown.Of(crumb)->GetActorDisplayEffect()->OnShowEffect(false);
    EXPECT_FALSE(effect->Owner()->Child("rest")->Get<engine::SpriteRenderer>()->IsOn());
    shown.Of(crumb)->GetActorDisplayEffect()->OnShowEffect(true);
    EXPECT_TRUE(effect->Owner()->Child("rest")->Get<engine::SpriteRenderer>()->IsOn());
    // Showing must restore what was visible before, not switch on all the children.
    EXPECT_FALSE(burst->IsOn());
}

TEST_F(EffectMgrTest, DelayedPartsStayHiddenWhileTheirUnitIsHidden) {
    Object::Create("tail", root)->Add<engine::TrailRenderer>();
    Object::Create("sparks", root)->Add<engine::ParticleSystem>();
    player->m_bEnableParticleDelay = true;
    player->m_bParticleDeplayTime = 0.05f;
    const Object* effect = PlayOn(crumb, "e_top")->Owner();
    const auto areVisible = [effect] {
        return std::pair(effect->Child("tail")->Get<engine::TrailRenderer>()->IsOn(),
                         effect->Child("sparks")->IsOn());
    };
    ActorDisplayEffect* unit = shown.Of(crumb)->GetActorDisplayEffect();
    unit->OnShowEffect(false);
    // The steps add up to 0.09 seconds, so the delay of 0.05 runs out while the unit is hidden.
    // The end of the delay must not make the parts visible.
    for (int i = 0; i < 3; ++i) engine::Loop::Step(0.03f);
    EXPECT_EQ(areVisible(), std::pair(false, false));
    unit->OnShowEffect(true);
    // No frame is stepped in between: since the delay is already over, showing the unit must bring
    // both parts back at once.
    EXPECT_EQ(areVisible(), std::pair(true, true));
}

TEST_F(EffectMgrTest, RevivedUnitShowsItsLastingEffectsAgain) {
    Object::Create("glow", root)->Add<engine::SpriteRenderer>();
    const auto* glow = PlayOn(crumb, "e_top")->Owner()->Child("glow")->Get<engine::Renderer>();
    shown.units.OnDie(BattleActorExport::Of(crumb), nullptr);
    // Death hides the effect but does not recycle it, so the same renderer can be checked again
    // after the revival.
    EXPECT_FALSE(glow->IsOn());
    shown.units.OnActorRevival(BattleActorExport::Of(crumb));
    EXPECT_TRUE(glow->IsOn());
}

/// The unit or the pool may be destroyed before the effect is returned.
TEST_F(EffectMgrTest, EffectCanBeRecycledAfterItsUnitAndPoolAreGone) {
    // A Ref tests false once its object is gone, so it can still be checked at the end, when a
    // plain pointer would dangle.
    const engine::Ref<EffectPlayer> effect = PlayOn(crumb, "e_top");
    engine::DestroyNow(shown.Of(crumb)->Owner());
    engine::Loop::Step(0.01f);
    EffectMgr::ClearPool();
    EffectMgr::Resycle(effect);
    // Gives the destruction of the effect a frame to take effect before the check.
    engine::Loop::Step(0);
    EXPECT_FALSE(effect);
}

}  // namespace
