/*
 * Checks what the player would see of units: movement, animation clips, hit flashes, drawing
 * order, visibility and the reuse of displays. Most tests place units in a ShownBattle, trigger
 * status changes on its display manager as the battle would, and render frames of fixed length
 * before looking at the result. Battle positions are integers, with 10000 to one unit of display
 * space. Templates must be cached or altered before a unit is placed, since its display is built
 * from them at that moment.
 */
#include <gmock/gmock.h>

#include "LogCapture.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "display/ShownBattle.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplayPool.h"
#include "display/actor/ActorDisplayVisibleCtrl.h"
#include "display/actor/HealthBars.h"
#include "display/batch/DynMeshRender.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tables/Ids.h"
#include "tables/battle/SkillTypes.h"

namespace {

using testing::ElementsAre;
using testing::FloatNear;

class ActorDisplayTest : public testing::Test {
  protected:
    const engine::SkeletonAnimation* Figure(const BattleActor* actor) {
        return shown.Of(actor)->Owner()->GetInChildren<engine::SkeletonAnimation>(true);
    }
    // The flash tints a sprite through a colour override. Green falls as the tint turns red, and 1
    // means no tint.
    static float GreenOf(engine::SpriteRenderer* picture) {
        return picture->Overrides().GetColour(engine::PropertyId("_Color")).g;
    }
    ShownBattle shown;
};

TEST_F(ActorDisplayTest, MovesAThirdOfTheRemainingDistancePerFrame) {
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    shown.units.OnEnterStatus(BattleActorExport::Of(crumb), ActorBehaviorType::Moving);
    // The target is 30000 / 10000 = 3. The display covers a third of what is left in each frame: 3
    // / 3 = 1, then 1 + 2 / 3 = 1.667, then 1.667 + 1.333 / 3 = 2.111.
    ShownBattle::Teleport(*crumb, {30000, 0, 0});
    std::vector<float> x;
    for (int i = 0; i < 3; ++i) {
        shown.Show(1 / 30.f);
        x.push_back(shown.Of(crumb)->GetPosition().x);
    }
    EXPECT_THAT(
        x, ElementsAre(FloatNear(1, 1e-3f), FloatNear(1.667f, 1e-3f), FloatNear(2.111f, 1e-3f)));
}

TEST_F(ActorDisplayTest, CycloneMovesUnitToItsRadiusAndBack) {
    constexpr int kHeld = Ids::Buffs::Held;
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    BattleActorExport* facade = BattleActorExport::Of(crumb);
    // The buff has to be attached first, because the cyclone's parameters are tied to an entry of
    // the unit's buff list.
    ShownBattle::BuffsOf(*crumb).AttachBuff({kHeld, kHeld, crumb, {}, 3000});
    shown.units.SetBehaviorParam_Cyclone(facade, facade->GetBuffList()[0], 20000, 40000, 10000, 0,
                                         360);
    shown.units.OnEnterStatus(facade, ActorBehaviorType::Cyclone);
    std::vector<float> distances;  // every half second, over the ground
    for (int frame = 1; frame <= 75; ++frame) {
        shown.Show(1 / 30.f);
        const engine::Vec3 position = shown.Of(crumb)->GetPosition();
        // Samples fall on frames 15, 30, 45, 60 and 75, that is 0.5 s to 2.5 s. The expected
        // distance of 1 matches the 10000 passed above, and the unit is back at its start by the
        // last sample.
        if (frame % 15 == 0) distances.push_back(std::hypot(position.x, position.z));
    }
    EXPECT_THAT(distances, testing::Pointwise(FloatNear(1e-3f), {0.f, 1.f, 1.f, 1.f, 0.f}));
}

TEST_F(ActorDisplayTest, SlidingUnitMovesAtConstantSpeed) {
    constexpr int kSkitter = 20002, kRendersPerBattleFrame = 6;
    shown.Preload("Assets/Res/Model/Skitter.prefab");
    BattleActor* skitter = shown.PutShown({0, 0, 0}, kSkitter);
    shown.units.OnEnterStatus(BattleActorExport::Of(skitter), ActorBehaviorType::Moving);
    const engine::Object* figure = shown.Of(skitter)->Owner()->Child(0);
    float last = 0;
    for (int frame = 0; frame < 60; ++frame) {
        // The battle moves the unit once per six rendered frames, by 1500 / 10000 = 0.15. Shown
        // evenly, that is 0.15 / 6 = 0.025 per frame.
        if (frame % kRendersPerBattleFrame == 0)
            ShownBattle::Teleport(*skitter, {0, 0, (frame / kRendersPerBattleFrame + 1) * -1500});
        // Units are updated before the loop here, the reverse of Show, so that the figure is
        // measured after it has followed its unit.
        shown.units.OnUpdate(1 / 60.f);
        engine::Loop::Step(1 / 60.f);  // updates the figures after their units
        const float moved = last - figure->Position().z;
        // Sets last to the figure's current z, since moved is the difference between the two.
        last -= moved;
        // The first 50 frames are left out, as the figure needs time to reach a steady speed.
        if (frame >= 50) {
            EXPECT_NEAR(moved, 0.025f, 0.001f) << frame;
        }
    }
}

TEST_F(ActorDisplayTest, UnitsWalkOrStandAgainAfterAKnockback) {
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    BattleActorExport* facade = BattleActorExport::Of(crumb);
    std::vector<std::string> clips;
    // The earlier status is not left while the knockback lasts, so leaving BeatBack has to bring
    // back the clip that belongs to it: "run" for Moving, "idle" for Stand.
    for (const auto before : {ActorBehaviorType::Moving, ActorBehaviorType::Stand}) {
        shown.units.OnEnterStatus(facade, before);
        shown.units.OnEnterStatus(facade, ActorBehaviorType::BeatBack);
        clips.push_back(shown.Of(crumb)->GetActorAnimation()->GetCurAnimName());
        shown.units.OnLeaveStatus(facade, ActorBehaviorType::BeatBack);
        clips.push_back(shown.Of(crumb)->GetActorAnimation()->GetCurAnimName());
        shown.units.OnLeaveStatus(facade, before);
    }
    EXPECT_THAT(clips, ElementsAre("stun", "run", "stun", "idle"));
}

TEST_F(ActorDisplayTest, BossFootstepsShakeTheCamera) {
    constexpr int kOldReef = 20007;
    const auto camera = engine::Assets::LoadNow<engine::Template>(
        "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab");
    // The shake is read from the local position of the object that carries the camera, so a copy
    // of the battle camera has to exist before the boss walks.
    const engine::Object* eye =
        engine::Copy(camera->Root())->GetInChildren<engine::Camera>()->Owner();
    shown.Preload("Assets/Res/Model/OldReef.prefab");
    BattleActor* reef = shown.PutShown({0, 0, 0}, kOldReef);
    shown.units.OnEnterStatus(BattleActorExport::Of(reef), ActorBehaviorType::Moving);
    std::string shaken;  // one letter for each tenth of a second
    for (int i = 0; i < 24; ++i) {
        shown.Show(0.05f);
        // Looks twice in each tenth of a second, so a shake that is at rest at one of the two
        // moments is still noticed.
        bool moves = eye->LocalPosition().Length() > 0.001f;
        shown.Show(0.05f);
        moves |= eye->LocalPosition().Length() > 0.001f;
        shaken += moves ? 'x' : '.';
    }
    // Letters 12 to 14, counted from 0, are marked: the camera shakes between 1.2 s and 1.5 s and
    // rests otherwise.
    EXPECT_EQ(shaken, "............xxx.........");
}

TEST_F(ActorDisplayTest, SecondHitDoesNotRestartTheRedFlash) {
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    engine::Object* body = shown.Of(crumb)->Owner()->Find("figure/body");
    std::vector<float> green;
    for (int i = 0; i < 9; ++i) {
        // Green rises by 0.125 per 0.1 s and is back at 1 after 0.8 s. The second hit comes at i =
        // 3, where the value must go on to 0.5; a restarted flash would show 0.125 again.
        if (i == 0 || i == 3)
            shown.units.BeAttacked(BattleActorExport::Of(crumb), nullptr, 1, 0, false,
                                   SkillDmgType::SKILLDMGTYPE_PHY, 0, 0);
        shown.Show(0.1f);
        green.push_back(GreenOf(body->Get<engine::SpriteRenderer>()));
    }
    EXPECT_THAT(green,
                testing::Pointwise(testing::FloatNear(1e-3f),
                                   {0.125f, 0.25f, 0.375f, 0.5f, 0.625f, 0.75f, 0.875f, 1.f, 1.f}));
}

TEST_F(ActorDisplayTest, SpriteSequenceUnitAnimatesAndFlashesWhenHit) {
    constexpr char kPath[] = "Assets/Res/Model/Crumb.prefab";
    const auto crumbs = shown.assets.GetResAsset<engine::Template>(kPath);
    const auto* body = crumbs->Root()->Find("figure/body")->Get<engine::SpriteRenderer>();
    engine::Object* root = engine::Object::CreateTemplate("pictures");
    auto* figure = engine::Object::Create("figure", root)->Add<SpriteSequenceAnimation>();
    figure->Owner()->Add<engine::SpriteRenderer>()->sprite = body->sprite;
    for (const char* name : {"idle", "run", "attack"}) {
        auto* action = engine::Object::Create(name, figure->Owner())->Add<SpriteSequenceAction>();
        // The second frame is a copy of the same picture, which gives the action two separate
        // sprite objects without another asset.
        action->frames = {body->sprite, std::make_shared<engine::Sprite>(*body->sprite)};
        figure->m_Actions.emplace_back(action);
    }
    // Replaces the cached template under the same path, so the next crumb is built from sprite
    // sequences instead of a skeleton.
    shown.assets.RemoveCacheObjectDic(kPath);
    shown.assets.AddCacheObjectDic(kPath, std::make_shared<engine::Template>(root));

    BattleActor* crumb = shown.PutShown({0, 0, 0});
    const auto* seen = shown.Of(crumb)->Owner()->GetInChildren<SpriteSequenceAnimation>();
    ASSERT_TRUE(seen);
    shown.units.OnEnterStatus(BattleActorExport::Of(crumb), ActorBehaviorType::Moving);
    EXPECT_EQ(seen->GetCurActionName(), "run");
    shown.Of(crumb)->GetActorAnimation()->Play("attack", true);
    EXPECT_EQ(seen->GetCurActionName(), "attack");

    // The flash must work without a skeleton as well, with the same first step of 0.125 after 0.1
    // s.
    shown.units.BeAttacked(BattleActorExport::Of(crumb), nullptr, 1, 0, false, {}, 0, 0);
    shown.Show(0.1f);
    EXPECT_NEAR(GreenOf(seen->GetSpriteRenderer()), 0.125f, 1e-3f);
}

TEST_F(ActorDisplayTest, AnimationSpeedIsKeptAfterPauseAndResume) {
    ActorAnimation& figure = *shown.Of(shown.PutShown({0, 0, 0}))->GetActorAnimation();
    figure.Play("attack01", true);
    // The speed belongs to the clip being played: it has to survive the pause, yet must not carry
    // over to "idle", which starts at 1.
    figure.SetCurAnimSpeed(2);
    figure.Pause();
    figure.Resume();
    EXPECT_EQ(figure.GetAnimationSpeed("attack01"), 2);
    figure.Play("idle", false);
    EXPECT_EQ(figure.GetAnimationSpeed("idle"), 1);
}

TEST_F(ActorDisplayTest, UnitPoolReusesFreedDisplayUnits) {
    const std::string path = "Assets/Res/Model/Crumb.prefab";
    EXPECT_EQ(ActorDisplayUnitPool::GetFreeResNum(path), 0);
    ActorDisplayUnitPool::PreLoad(path, 2);
    ActorDisplayUnit* figure = ActorDisplayUnitPool::GetActorDisplay(path);
    ASSERT_TRUE(figure && figure->GetAnchor("e_top"));
    EXPECT_EQ(ActorDisplayUnitPool::GetFreeResNum(path), 1);
    ActorDisplayUnitPool::FreeActorDisplay(figure);
    // Two units are free at this point, the one just returned and the other preloaded one. Getting
    // the same pointer back shows that the unit freed last is handed out first.
    EXPECT_EQ(ActorDisplayUnitPool::GetActorDisplay(path), figure);
    // The pool is reached through static functions, so it is emptied here and does not carry units
    // into another test.
    ActorDisplayUnitPool::Uninit();
}

TEST_F(ActorDisplayTest, DisplaysAreReusedAcrossWaves) {
    constexpr int kOfAWave = 7;
    // Collects the displays by address across the waves. Seven units stand at the same time and
    // need seven displays, so a final count of 7 means that the later waves created no new ones.
    std::set<const ActorDisplay*> copies;
    for (int wave = 0; wave < 10; ++wave) {
        std::vector<BattleActor*> crumbs;
        for (int i = 0; i < kOfAWave; ++i) crumbs.push_back(shown.PutShown({i * 6000, 0, 0}));
        shown.Show(0.1f);
        for (const BattleActor* crumb : crumbs) {
            ASSERT_TRUE(shown.Of(crumb));
            // A reused display was inactive and showed "death01" when its last unit left, so both
            // have to be reset when it is taken again.
            EXPECT_TRUE(shown.Of(crumb)->Owner()->IsActive());
            EXPECT_EQ(Figure(crumb)->Current(), "idle");
            copies.insert(shown.Of(crumb));
        }
        for (BattleActor* crumb : crumbs) {
            BattleActorExport* facade = BattleActorExport::Of(crumb);
            // Frozen is not left before the unit dies, so the death clip has to play despite a
            // status that holds the figure still.
            shown.units.OnEnterStatus(facade, ActorBehaviorType::Frozen);
            shown.units.OnEnterStatus(facade, ActorBehaviorType::Dead);
            EXPECT_EQ(Figure(crumb)->Current(), "death01") << "even though it was frozen";
            shown.units.OnDie(facade, nullptr);
        }
        // Six seconds let the bodies disappear. The displays stay assigned to their units until
        // OnExitBattle, which makes them available to the next wave.
        for (int i = 0; i < 60; ++i) shown.Show(0.1f);
        for (BattleActor* crumb : crumbs) {
            EXPECT_FALSE(shown.Of(crumb)->Owner()->IsActive());
            shown.units.OnExitBattle(BattleActorExport::Of(crumb));
        }
    }
    EXPECT_EQ(copies.size(), size_t{kOfAWave});
}

TEST_F(ActorDisplayTest, UnitsLowerOnTheScreenAreDrawnFullyInFront) {
    const std::vector<BattleActor*> crumbs = {
        shown.PutShown({0, 0, 0}), shown.PutShown({0, 0, -5000}), shown.PutShown({0, 0, 5000}),
        shown.PutShown({1000, 0, 0})};
    shown.Show(0.01f);
    std::vector<std::pair<int, int>> orders;  // lowest and highest of each, back to front
    // Back to front means falling z: 5000, 0, 0, -5000. Units 0 and 3 share the same z and must
    // still not interleave.
    for (const int index : {2, 0, 3, 1}) {
        int low = INT_MAX, high = INT_MIN;
        for (const auto* part :
             shown.Of(crumbs[index])->Owner()->GetAllInChildren<engine::Renderer>(true)) {
            low = std::min(low, part->SortingOrder());
            high = std::max(high, part->SortingOrder());
        }
        orders.emplace_back(low, high);
    }
    // Comparing the lowest order of one unit with the highest of the unit behind it rules out that
    // parts of the two mix.
    for (size_t i = 1; i < orders.size(); ++i) EXPECT_GT(orders[i].first, orders[i - 1].second);
}

TEST_F(ActorDisplayTest, SkillsHideUnitsAndShowThemAgain) {
    const auto crumbs = shown.assets.GetResAsset<engine::Template>("Assets/Res/Model/Crumb.prefab");
    auto* figure = crumbs->Root()->GetInChildren<engine::SkeletonAnimation>(true);
    figure->start = "idle";
    // Gives the template a second kind of renderer, so hiding has to reach both kinds. It is done
    // before the unit is placed, because the display copies the template.
    figure->Owner()->Add<DynMeshSpriteRender>();
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    // Captures crumb by reference, so after the variable is assigned a new unit below, this looks
    // at that one.
    const auto isDrawn = [&] {
        const engine::Object& unit = *shown.Of(crumb)->Owner();
        return std::ranges::any_of(unit.GetAllInChildren<engine::Renderer>(),
                                   &engine::Renderer::IsActiveAndOn) ||
               std::ranges::any_of(unit.GetAllInChildren<DynMeshRender>(),
                                   &DynMeshRender::IsEnable);
    };
    shown.units.OnEnterStatus(BattleActorExport::Of(crumb), ActorBehaviorType::Moving);
    // Hidden while moving, the unit must come back with "run" and not with the template's start
    // clip "idle".
    crumb->ShowSkillStatusVisiable(false);
    EXPECT_FALSE(isDrawn());
    crumb->ShowSkillStatusVisiable(true);
    EXPECT_TRUE(isDrawn());
    EXPECT_EQ(Figure(crumb)->Current(), "run");

    crumb->ShowSkillStatusVisiable(false);
    const ActorDisplay* display = shown.Of(crumb);
    shown.units.OnExitBattle(BattleActorExport::Of(crumb));
    crumb = shown.PutShown({0, 0, 0});
    // The test is meaningful only if the new unit really gets the display that was hidden, hence
    // the check for the same address.
    EXPECT_EQ(shown.Of(crumb), display);
    EXPECT_TRUE(isDrawn()) << "although the previous unit was hidden when it left";

    crumb->ShowSkillStatusVisiable(false);
    ShownBattle::Kill(*crumb);
    for (int i = 0; i < 10; ++i) shown.Show(0.1f);
    // Ending the skill's hiding must not bring back a dead unit whose body has gone after one
    // second.
    crumb->ShowSkillStatusVisiable(true);
    crumb->ShowMeshRenderVisiable(true);
    EXPECT_FALSE(isDrawn()) << "its body has disappeared";
}

TEST_F(ActorDisplayTest, VisibilityIsAppliedOnlyWhenChangedOrForced) {
    using Kind = ActorDisplayCompentType;
    ActorDisplay& crumb = *shown.Of(shown.PutShown({0, 0, 0}));
    const auto* figure = crumb.GetCurActorDisplayUnit();
    const ActorDisplayVisibleCtrl::Visibility seen{.bCameraVisable = true, .bLogicVisble = true};
    ActorDisplayVisibleCtrl::Update(crumb, Kind::MODEL, seen);
    EXPECT_TRUE(figure->IsVisiable());
    // Hides the figure without the controller's knowledge. A repeated Update with the same input
    // leaves it hidden, which shows that the controller compares inputs and not the figure's real
    // state.
    crumb.ShowObject(false);
    ActorDisplayVisibleCtrl::Update(crumb, Kind::MODEL, seen);
    EXPECT_FALSE(figure->IsVisiable()) << "nothing has changed";
    // Forces the next Update to apply its input although nothing has changed.
    crumb.GetDisplayCompentInfo(Kind::MODEL).bForceUpdate = true;
    ActorDisplayVisibleCtrl::Update(crumb, Kind::MODEL, seen);
    EXPECT_TRUE(figure->IsVisiable());

    // A unit with the stealth flag is drawn at an alpha of 0.3, and clearing the flag has to
    // restore 1.
    crumb.GetDisplayCompentData().bHasStealBuff = true;
    ActorDisplayVisibleCtrl::Update(crumb, Kind::STEALVIEW, {});
    EXPECT_FLOAT_EQ(crumb.GetAlpha(), 0.3f);
    crumb.GetDisplayCompentData().bHasStealBuff = false;
    ActorDisplayVisibleCtrl::Update(crumb, Kind::STEALVIEW, {});
    EXPECT_FLOAT_EQ(crumb.GetAlpha(), 1);
    // Runs through the kinds up to MAX with a default Visibility, after which the figure must be
    // hidden.
    for (int kind = 0; kind < static_cast<int>(Kind::MAX); ++kind)
        ActorDisplayVisibleCtrl::Update(crumb, static_cast<Kind>(kind), {});
    EXPECT_FALSE(figure->IsVisiable());
}

TEST_F(ActorDisplayTest, OnlyTheBaseReportsACopperMinerCount) {
    const auto infoOf = [this](int resID) {
        // The count starts at 7 so that the 0 expected for the base proves that the call wrote it.
        // A result of -1 means that the unit reports no count.
        CreateMinerInfo info{.curNum = 7};
        const BattleActorExport* unit = BattleActorExport::Of(shown.PutShown({0, 0, 0}, resID));
        EXPECT_FALSE(unit->GetCreateGoldMinerInfo(info)) << "no unit has a mine";
        return unit->GetCreateCopperMinerInfo(info) ? info.curNum : -1;
    };
    EXPECT_EQ(infoOf(ShownBattle::kCrumb), -1);
    EXPECT_EQ(infoOf(10001001), 0);
}

/// Its template may lack the number and the part for shields.
TEST_F(ActorDisplayTest, WallHealthBarWorksWithOnlyAFillImage) {
    constexpr int kWall = 10001001;
    engine::Object* bar = engine::Object::Create("bar");
    // The bar stays inactive while it is put together, so the health bar component is not
    // activated before its child objects exist.
    bar->SetActive(false);
    engine::Object* node = engine::Object::Create("node", bar);
    engine::Object* back = engine::Object::Create("hpBg", node);
    engine::Object* fill = engine::Object::Create("m_ImgHp", back);
    node->AddBox();
    back->AddBox()->SetSizeDelta({200, 20});
    fill->Add<engine::Image>();
    auto* head = bar->Add<HPMyTeam_Wall>();
    bar->SetActive(true);
    head->OnInit(BattleActorExport::Of(shown.PutShown({0, 0, 0}, kWall)), nullptr);
    head->SetHP(50, 150, 50, 0, 0);
    // The value fits a bar that is a quarter full: 50 of 150 + 50 = 200. That leaves 50 of the
    // background's width of 200, and the size is relative to the parent, so 50 - 200 = -150.
    EXPECT_EQ(fill->Box()->SizeDelta().x, -150);
}

TEST_F(ActorDisplayTest, MissingTemplateIsLoggedOnceAndUnitHasNoDisplay) {
    LogCapture log;
    shown.assets.RemoveCacheObjectDic("Assets/Res/Model/Crumb.prefab");
    for (int i = 0; i < 3; ++i) {
        BattleActor* crumb = shown.PutShown({0, 0, 0});
        EXPECT_FALSE(shown.Of(crumb));
        // The status calls must cope with a unit that has no display, since the battle goes on
        // sending them.
        shown.units.OnEnterStatus(BattleActorExport::Of(crumb), ActorBehaviorType::Moving);
        shown.units.OnDie(BattleActorExport::Of(crumb), nullptr);
        shown.units.OnExitBattle(BattleActorExport::Of(crumb));
    }
    shown.Show(0.1f);
    const std::string text = log.Text();
    EXPECT_THAT(text, testing::HasSubstr("Assets/Res/Model/Crumb.prefab"));
    // Three units fail in the same way, but the log must hold two lines in total and not two for
    // each unit.
    EXPECT_EQ(std::ranges::count(text, '\n'), 2) << text;  // one for the template, one for the unit
}

}  // namespace
