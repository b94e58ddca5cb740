/*
 * Tests how a skill is aimed: the indicators on the ground, the search for a target, the position
 * a cast goes to and the lock on an enemy. SetUpSkill gives a Small Lamp a private copy of its
 * skill row with the wanted aiming type, area and reach; the tests then drive the input classes
 * with that skill and a few Crumbs. Distances are battle units of 10000 to the metre on the battle
 * side, and metres on the display side. The mesh test needs no battle and uses the engine loop
 * alone.
 */
#include <gmock/gmock.h>

#include <list>

#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/ai/ActorAIParams.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "display/ShownBattle.h"
#include "display/input/BattleIndicator.h"
#include "display/input/IndicatorMeshes.h"
#include "display/input/LineHelper.h"
#include "display/input/SkillUILogic.h"
#include "display/input/UISkillOpMode.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/drawing/LineRenderer.h"
#include "engine_core/Clock.h"
#include "session/AppSettings.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

using engine::Vec3;

/// A Small Lamp aims at Crumbs, with skills that the tests define.
struct AimTest : testing::Test, ShownBattle {
    static constexpr int kGroup = 21004;

    AimTest() {
        engine::Clock::SetRealTime(0);
        // Loaded in advance, so that the indicators and the model are there when a test first asks
        // for them.
        Preload(BattleIndicator::kCircular);
        Preload(BattleIndicator::kLine);
        Preload("Assets/Res/Model/SmallLamp.prefab");
    }
    ~AimTest() override {
        // The indicators are reached through static functions and belong to no fixture, so they
        // have to be removed by hand.
        BattleIndicator::UnLoadIndicator();
        AppSettings::Reset();
    }
    /// Changes how the lamp's only skill is aimed, and its area.
    MobaSkillExport* SetUpSkill(SkillPointType point, SkillPointAreaType area, int reach = 65000) {
        // Each call places a new lamp at the origin and replaces `lamp`, so read that member after
        // the call, not before.
        lamp = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0});
        if (!Of(lamp)) Enter(*lamp);
        MobaSkill* skill = SkillsOf(*lamp).GetSkillByGroupID(kGroup);
        // A copy, so that the changes do not reach the table row that other units of this kind
        // use.
        ResSkillDescExport& row = m_Rows.emplace_back(*skill->GetSkillData().GetResSkillDesc());
        row.m_chSkillPointType = static_cast<int8_t>(point);
        row.m_chSkillPointAreaType = static_cast<int8_t>(area);
        // The reach goes into both the attack distance and the first area parameter. The default
        // of 65000 is 6.5 m.
        row.m_iAttackDistance = reach;
        row.m_SkillPointAreaParam[0] = reach;
        // The skill is given the address of the copy, which therefore has to stay in place.
        skill->GetSkillData().ResetData(&row);
        Show(0.05f);
        return skill->GetMobaSkillExport();
    }
    BattleActor* lamp = nullptr;

  private:
    // A list, because its elements do not move when SetUpSkill is called again and adds another.
    std::list<ResSkillDescExport> m_Rows;
};

TEST_F(AimTest, IndicatorMarksAreAtTheEdgeOfTheSkillRange) {
    BattleIndicator::ShowCircularRing({1, 0, 2}, 6, 180);
    const engine::Object* ring = engine::Object::FindActive("circularSkillIndicator");
    ASSERT_TRUE(ring);
    EXPECT_EQ(ring->Position(), Vec3(1, 0, 2));
    // A radius of 6 over 180 degrees: the first mark is at the left end and the middle one
    // straight ahead.
    EXPECT_EQ(ring->Child(0)->LocalPosition(), Vec3(-6, 0, 0));
    EXPECT_EQ(ring->Child(ring->ChildCount() / 2)->LocalPosition(), Vec3(0, 0, 6));
    // Each mark points along the arc.
    EXPECT_NEAR(std::abs(ring->Child(ring->ChildCount() / 2)->Forward().x), 1, 1e-4);
    BattleIndicator::HideCircularRing();
    EXPECT_FALSE(engine::Object::FindActive("circularSkillIndicator"));

    BattleIndicator::ShowLine({}, 3);
    const engine::Object* row = engine::Object::FindActive("lineSkillIndicator");
    ASSERT_TRUE(row);
    // The marks are one metre apart and centred, so with 7 of them the middle is index 3 and the
    // first is at x = -3.
    const int middle = row->ChildCount() / 2;
    EXPECT_EQ(row->Child(0)->LocalPosition(), Vec3(static_cast<float>(-middle), 0, 3));
    EXPECT_EQ(row->Child(middle)->LocalPosition(), Vec3(0, 0, 3));
}

TEST(IndicatorMeshTest, SlicedMeshStretchesOnlyBetweenFixedSections) {
    // This test has no fixture to clean up, so it resets the loop before and after.
    engine::Loop::Reset();
    engine::Object* object = engine::Object::Create("area");
    const auto* filter = object->Add<engine::MeshFilter>();
    auto* area = object->Add<BattleIndicatorAreaRect>();
    area->Width = 11;
    area->FreshSlicedMesh();
    // Six columns of two vertices make 12, and the five quads between them need 5 * 6 = 30
    // indices.
    ASSERT_EQ(filter->mesh->VertexCount(), 12);
    EXPECT_EQ(filter->mesh->indices.size(), 30u);
    const float columns[] = {-5.5f, -3.5f, -1.5f, 1.5f, 3.5f, 5.5f};
    // The two vertices of a column are neighbours in the list, so every second one gives the next
    // x.
    for (size_t i = 0; i < 6; ++i) EXPECT_EQ(filter->mesh->positions[2 * i].x, columns[i]);

    area->bUseHeight = true;
    area->Height = 10;
    area->FreshSlicedMesh();
    EXPECT_EQ(filter->mesh->VertexCount(), 28);
    // 78 indices are 13 quads. The last vertex below is the far right corner, at half the width
    // and half the height.
    EXPECT_EQ(filter->mesh->indices.size(), 78u);
    EXPECT_EQ(filter->mesh->positions[14], Vec3(-5.5f, 0, -4));
    EXPECT_EQ(filter->mesh->positions[27], Vec3(5.5f, 0, 5));

    auto* sector = object->Add<SectorMeshMask>();
    // The sector writes to the same filter as the rectangle. The number of corners does not simply
    // grow with the angle: it is 5 at 180 degrees but 4 at 200.
    for (const auto& [angle, corners] : {std::pair{90.0f, 3}, {180.0f, 5}, {200.0f, 4}}) {
        sector->MaskAngle = angle;
        sector->FreshSlicedMesh();
        EXPECT_EQ(filter->mesh->VertexCount(), corners) << angle;
    }
    engine::Loop::Reset();
}

TEST_F(AimTest, LineFadesOutAndCallsBackOnce) {
    engine::Object* object = engine::Object::Create("line");
    const auto* drawn = object->Add<engine::LineRenderer>();
    auto* line = object->Add<LineHelper>();
    const BattleActor* crumb = PutShown({0, 0, 30000});
    Show(0.05f);
    int finishedCount = 0;
    line->SetOnShowFinishedEvent([&finishedCount] { ++finishedCount; });
    line->DrawLine(Of(crumb), {2, 0, 3}, true, true, 2);
    // One second of the two that the line lasts, so the alpha has fallen to about a half.
    for (int i = 0; i < 10; ++i) Show(0.1f);
    EXPECT_NEAR(drawn->SharedMaterial()->GetColour("_Color").a, 0.5f, 0.05f);
    EXPECT_EQ(drawn->points[1], Vec3(2, 0, 3));
    // Now 2.2 s have passed and the line has ended by itself.
    for (int i = 0; i < 12; ++i) Show(0.1f);
    EXPECT_FALSE(object->IsOn());
    // Hiding a line that has already finished must not call back a second time.
    line->SetVisible(false);
    EXPECT_EQ(finishedCount, 1);
}

TEST_F(AimTest, IndicatorShapeMatchesTheSkillArea) {
    using enum SkillPointAreaType;
    for (const auto area : {SKILLPOINTAREA_NONE, ASKILLPOINTAREA_RECTANGLE, SKILLPOINTAREA_CIRCLE,
                            SKILLPOINTAREA_CIRCULAR}) {
        const MobaSkillExport* skill = SetUpSkill(SkillPointType::SKILLPOINTTYPE_TARGET, area);
        const auto mode = UISkillOpUtils::GetSkillOpType(*skill);
        // The rectangle has no mode type of its own and reports NONE, yet it still shows the line
        // indicator.
        const bool isLine = area == ASKILLPOINTAREA_RECTANGLE;
        EXPECT_EQ(UISkillOpUtils::GetUISkillOpType(mode.get()),
                  isLine ? UISkillOpType::NONE : UISkillOpType::CIRCULAR);
        mode->OnInit(BattleActorExport::Of(lamp), skill);
        mode->OnTouchBegin({});
        const engine::Object* shape =
            engine::Object::FindActive(isLine ? "lineSkillIndicator" : "circularSkillIndicator");
        ASSERT_TRUE(shape);
        // The reach of 6.5 m is drawn at 6 m.
        EXPECT_FLOAT_EQ(shape->Child(shape->ChildCount() / 2)->LocalPosition().z, 6)
            << "whole metres";
        // The end of the touch hides the shape. The next round finds its own by name, so none may
        // be left over.
        mode->OnTouchEnd({});
        EXPECT_FALSE(shape->IsActive());
    }
}

TEST_F(AimTest, TargetSearchIgnoresRangeOnlyIfCasterCanWalk) {
    const MobaSkillExport* skill =
        SetUpSkill(SkillPointType::SKILLPOINTTYPE_TARGET, SkillPointAreaType::SKILLPOINTAREA_NONE);
    BattleActorExport* caster = BattleActorExport::Of(lamp);
    SelectEnemyMgr enemies;
    EXPECT_FALSE(enemies.FindTargetBySkill(caster, skill));
    // 19 m away, far beyond the reach of 6.5 m.
    const BattleActor* far = PutShown({0, 0, 190000});
    Show(0.05f);
    EXPECT_EQ(enemies.FindTargetBySkill(caster, skill), BattleActorExport::Of(far))
        << "a standing unit may walk there";
    // The plain search keeps to the range it is given, and the one after it finds nobody because
    // the Crumb is no friend, although 20 m would be enough.
    EXPECT_FALSE(enemies.FindTargetActor(caster, skill, 65000, TeamLegionType::LEGION_ENEMY));
    EXPECT_FALSE(enemies.FindTargetActor(caster, skill, 200000, TeamLegionType::LEGION_FRIEND));
    // The limit itself still counts as in range; one unit less does not.
    EXPECT_TRUE(SelectEnemyMgr::IsTargetVaild(caster, BattleActorExport::Of(far), 190000));
    EXPECT_FALSE(SelectEnemyMgr::IsTargetVaild(caster, BattleActorExport::Of(far), 189999));
}

TEST_F(AimTest, UnitsAreSortedByDistanceOrHealth) {
    const BattleActor *far = PutShown({0, 80000, 90000}), *near = PutShown({0, 0, 40000});
    lamp = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0});
    // The near unit gets one more health and the far one is left with 1, so that sorting by health
    // gives the opposite order to sorting by distance.
    AttrsOf(*near).AttrOpeAdd(ResAttrType::EN_ATTR_HP, 1, ATTRADDTYPE::ATTRADD_BASE);
    AttrsOf(*far).AttrOpeSet(ResAttrType::EN_ATTR_HP, 1, ATTRADDTYPE::ATTRADD_BASE);
    TList<BattleActorExport*> units;
    // Added in the wrong order on purpose of the check: each of the three sorts below has to swap
    // the two.
    for (const BattleActor* unit : {far, near}) units.Add(BattleActorExport::Of(unit));
    units.Sort(ActorDistanceComparer{BattleActorExport::Of(lamp)});
    EXPECT_EQ(SelectEnemy::GetSelectTarget(units), BattleActorExport::Of(near));
    units.Sort(ActorHPComparer());
    EXPECT_EQ(units[0], BattleActorExport::Of(far));
    // Measured from a point, not a unit: the near Crumb is 1000 away from it, the far one at least
    // 49000.
    units.Sort(ActorDistanceCompare2{{0, 0, 41000}});
    EXPECT_EQ(units[0], BattleActorExport::Of(near));
}

/// The target of each kind of skill after a tap, and after dragging the aim 1 m aside.
TEST_F(AimTest, SkillTypeDeterminesTapAndDragTargets) {
    using enum SkillPointType;
    using enum SkillPointAreaType;
    constexpr LogicVector3 kAside{10000, 0, 0}, kCrumbPos{0, 0, 40000}, kNowhere{-1, -1, -1};
    const struct {
        SkillPointType point;
        SkillPointAreaType area;
        // A tap on a direction skill aims at 52000 along z, past the Crumb at 40000 but within the
        // reach of 65000. The circular area adds 2000 in height. A skill that needs a target is
        // not cast when dragged aside, as nobody stands there.
        LogicVector3 tapped, dragged;  // kNowhere: no cast
    } cases[] = {
        {SKILLPOINTTYPE_SLFEPOS, SKILLPOINTAREA_CIRCLE, {}, {}},
        {SKILLPOINTTYPE_DIRECTION, ASKILLPOINTAREA_RECTANGLE, {0, 0, 52000}, kAside},
        {SKILLPOINTTYPE_AREA, ASKILLPOINTAREA_RECTANGLE, kCrumbPos, kAside},
        {SKILLPOINTTYPE_AREA, SKILLPOINTAREA_CIRCLE, kCrumbPos, kAside},
        {SKILLPOINTTYPE_AREATARGET, SKILLPOINTAREA_CIRCLE, kCrumbPos, kAside},
        {SKILLPOINTTYPE_AREA, SKILLPOINTAREA_CIRCULAR, {0, 2000, 40000}, kAside},
        {SKILLPOINTTYPE_TARGET, SKILLPOINTAREA_CIRCULAR, kCrumbPos, kNowhere},
    };
    PutShown(kCrumbPos);
    for (const auto& [point, area, tapped, dragged] : cases)
        for (const bool isManual : {false, true}) {
            const MobaSkillExport* skill = SetUpSkill(point, area);
            BattleActorExport* caster = BattleActorExport::Of(lamp);
            SkillUILogic logic(caster);
            // The skill is touched before the aim is asked for, as in play.
            logic.TouchSkill(skill);
            BattleActorEventArgs_CastSkill cast;
            AutoSelectEnemy aim(logic);
            // The dragged position is passed in both cases, but must have no effect on a tap.
            const bool isCast = aim.TryGetSkillTarget(cast, skill, caster, kAside, isManual);
            // A refused cast becomes kNowhere, so that one comparison covers both the result and
            // the position.
            EXPECT_EQ(isCast ? cast.skillCastPos : kNowhere, isManual ? dragged : tapped)
                << static_cast<int>(point) << " " << static_cast<int>(area) << " " << isManual;
        }
}

TEST_F(AimTest, CastOrderIsSentOnlyWithATarget) {
    StepToStart();
    // The round without a target has to come first, since the Crumb stays for the rest of the
    // test.
    for (const bool hasTarget : {false, true}) {
        const MobaSkillExport* skill = SetUpSkill(SkillPointType::SKILLPOINTTYPE_TARGET,
                                                  SkillPointAreaType::SKILLPOINTAREA_NONE);
        if (hasTarget) PutShown({0, 0, 40000});
        Show(0.05f);
        BattleActorExport* caster = BattleActorExport::Of(lamp);
        SkillUILogic logic(caster);
        logic.FireSkill(skill, caster, {}, false);
        // The order goes through the battle's own input, and needs some battle frames to reach the
        // unit's AI.
        Step(3);
        const CmdCastSkillParam& order = *AIOf(*lamp).GetAINodeInputParam()->cmdCastSkillParam;
        EXPECT_EQ(order.mobaSkill, hasTarget ? skill->GetOwner() : nullptr);
    }
}

TEST_F(AimTest, TargetLockCyclesAndEndsWhenTheTargetDies) {
    SetUpSkill(SkillPointType::SKILLPOINTTYPE_TARGET, SkillPointAreaType::SKILLPOINTAREA_NONE);
    BattleActorExport* caster = BattleActorExport::Of(lamp);
    SkillUILogic logic(caster);
    LockEnemy& lock = logic.GetLockEnemyLogic();
    TList<BattleActorExport*> around;
    // Three units side by side, one metre apart.
    for (int i = 0; i < 3; ++i) around.Add(BattleActorExport::Of(PutShown({i * 10000, 0, 40000})));
    lock.LockDogfaceOther();
    for (int turn = 0; turn < 6; ++turn) {  // one after another, twice
        // Turns 0 to 5 expect units 0, 1, 2, 0, 1, 2: after the last one the choice starts again
        // from the first.
        EXPECT_EQ(lock.GetLockTarget(around), around[turn % 3]) << turn;
        lock.OnFixedUpdate(*caster);
    }
    lock.SetLockTarget(around[0]);
    // An update with a living target must keep the lock; only after the kill below may the same
    // call release it.
    lock.OnFixedUpdate(*caster);
    EXPECT_TRUE(lock.GetLockedTarget());
    Kill(*around[0]->GetBattleActor());
    lock.OnFixedUpdate(*caster);
    EXPECT_FALSE(lock.GetLockedTarget());
}

}  // namespace
