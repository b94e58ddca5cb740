/*
 * Covers what happens to units between life, death and return: revival, free positions, walking,
 * dead bodies and the day clock. The fixture is both the test and the scene, and writes a table
 * with one passive kind of unit before the battle starts. Some tests create their own manager or
 * agent and advance it by hand in frames of 100 ms, while the dead body tests use the battle's
 * manager and step the whole scene.
 */
#include <gtest/gtest.h>

#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/BattleClock.h"
#include "battle/map/ActorCrowdMoveAgent.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/protocol/ServerStates.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"

namespace {

/// A stage with units that can do nothing by themselves.
struct Population : testing::Test, BattleScene {
    static constexpr int kUnit = 1;

    // Rows must be written before Start, which is why this happens in the constructor and not in
    // SetUp.
    Population() {
        ResMobaMonsterDescExport unit;
        unit.m_iResID = kUnit;
        unit.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
        unit.m_iDeadStayTime = 5000;
        rows.Write<ResMobaMonsterDescExport>({unit});
    }
    // The first battle only proves that a unit can be placed, since later tests use the result of
    // Add unchecked. The second Start clears that unit away.
    void SetUp() override {
        Start();
        ASSERT_TRUE(Add({}));
        Start();
        StepToStart();
    }
    BattleActor* Add(const LogicVector3& pos, BattleTeamType team = BattleTeamType::RED) {
        return Put(team, kUnit, pos);
    }
    int Now() const { return battle->GetBattleAccuTime(); }
};

TEST_F(Population, RevivesHeroesOneAfterAnother) {
    BattleActor* heroes[] = {Add({}), Add({})};
    BattleClock& clock = *battle->GetBattleClock();
    while (Now() < 930'000) clock.OnFixedUpdate();
    // A manager of its own, not the battle's, so that the loop below alone decides when it
    // advances.
    BattleRevivalMgr revival;
    revival.OnInit(battle);
    for (BattleActor* hero : heroes) {
        SetLevel(*hero, 5);
        revival.OnAddRevivalEvent(hero, BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD, 0, 10000);
    }
    std::vector<int> returns;
    for (int wait = 100; wait <= 60'000; wait += 100) {
        clock.OnFixedUpdate();
        revival.OnFixedUpdate(100);
        // The size check comes first and keeps the index inside the two heroes. At most one return
        // is noted per frame.
        if (returns.size() < 2 && revival.GetRevivalNeedTime(heroes[returns.size()]) == 0)
            returns.push_back(wait);
    }
    // The second hero returns 18900 ms after the first. If both waits ran side by side, the second
    // value would be 19000 or 19100.
    EXPECT_EQ(returns, (std::vector{19'000, 37'900}));
}

TEST_F(Population, WallPositionIsFreeForAnyUnitSize) {
    LogicVector3 position;
    const LogicVector3 wall{0, 0, -39000};
    for (const int crowdSize : {0, 1, 3}) {
        EXPECT_TRUE(BattleMapUtils::GetMapAroundLegalPos(battle, crowdSize, wall, position, true));
        EXPECT_EQ(position, wall) << crowdSize;
    }
}

TEST_F(Population, UnitWalksStraightToItsTargetAndStops) {
    BattleActor* unit = Add({});
    // 30000 per second is 3000 per frame: the unit is at 3000, then 6000, and the third step is
    // cut to 1000 so that it does not run past 7000.
    AttrsOf(*unit).AttrOpeSet(ResAttrType::EN_ATTR_MOVE_SPEED, 30000, ATTRADDTYPE::ATTRADD_BASE);
    ActorCrowdMoveAgent agent(unit);
    agent.Init();
    ActorMovePosParam order;
    order.moveEndPos = order.curTargetPos = {7000, 0, 0};
    agent.MoveToPos(order);
    // The unit turns as soon as the order is given, before the first update.
    EXPECT_EQ(DirectionOf(*unit), LogicVector3::right);
    for (const int x : {3000, 6000, 7000}) {
        agent.OnFixedUpdate(100);
        EXPECT_EQ(PositionOf(*unit).x, x);
    }
}

TEST_F(Population, SkillsFindDeadBodiesUntilTheyExpire) {
    BattleActor* unit = Add({1000, 0, 0});
    BattleDeadBodyMgr& bodies = *battle->GetBattleDeadBodyMgr();
    // Only reports the death to the manager. The body is offered after 4000 ms and gone after 5000
    // ms, the unit's m_iDeadStayTime.
    bodies.OnBattleActorDead(unit);
    const auto hasBodies = [&](int radius) {
        return bodies.GetRegionActorDeadBodyCount({}, radius, LegionType::LEGION_EVIL) > 0;
    };
    EXPECT_FALSE(hasBodies(1000));  // still falling
    Step(40);
    // The body lies exactly 1000 away, so the radius includes its edge.
    EXPECT_TRUE(hasBodies(1000));
    EXPECT_FALSE(hasBodies(999));
    Step(10);
    EXPECT_FALSE(hasBodies(1000));

    // Adding two bodies twice would make four, but the last argument limits the carrier to three.
    bodies.AddCarryDeadBody(unit, 2, 3);
    bodies.AddCarryDeadBody(unit, 2, 3);
    EXPECT_EQ(bodies.GetCarrayDeadBodyCntByActorObjectID(IdOf(*unit)), 3);
    EXPECT_TRUE(bodies.IsCarryDeadBodyCntFull(IdOf(*unit)));
    bodies.OnOpDeadBody(bodies.GetDeadBodyInfoList()[0].iObjectID);
    EXPECT_EQ(bodies.GetCarrayDeadBodyCntByActorObjectID(IdOf(*unit)), 2) << "one is used up";
}

TEST_F(Population, TargetTypeDecidesWhichDeadBodiesSkillsFind) {
    using enum SkillDeadbodyTargetType;
    // GREEN shares the legion of BLUE, from whose side the search is made, and so provides the
    // ally's body.
    AddTeam(LegionType::LEGION_JUSTICE, BattleTeamType::GREEN);
    BattleDeadBodyMgr& bodies = *battle->GetBattleDeadBodyMgr();
    // Places are 10000 apart and the search radius is 0, so each query can find only the body at
    // its own place.
    const auto at = [](int i) { return LogicVector3(i * 10000, 0, 0); };
    for (int i = 0;
         const auto team : {BattleTeamType::BLUE, BattleTeamType::GREEN, BattleTeamType::RED})
        bodies.OnBattleActorDead(Add(at(i++), team));
    Step(40);
    bodies.AddUIDeadBody(at(3), 5000);
    bodies.AddCarryDeadBody(Add(at(4), BattleTeamType::GREEN), 1, 2);
    // An own body, an ally's, an enemy's, one that a skill has placed, and a carried one.
    for (const auto& [type, offered] : {std::pair(SKILLDEADBODYTARGETTYPE_MYTEAM, "o"),
                                        {SKILLDEADBODYTARGETTYPE_MYLEGION, "oa"},
                                        {SKILLDEADBODYTARGETTYPE_ALLACTOR, "oae"},
                                        {SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY, "oaelc"}}) {
        // Collects one letter for each place where a body is found; the letter's index in "oaelc"
        // is the index of the place.
        std::string found;
        for (int i = 0; i < 5; ++i)
            if (bodies.IsExitActorDeadBodyInRange(at(i), 0, LegionType::LEGION_JUSTICE,
                                                  BattleTeamType::BLUE, type))
                found += "oaelc"[i];
        EXPECT_EQ(found, offered);
    }
}

/// Bodies are checked in the order of their deaths.
TEST_F(Population, PrefersHigherLevelBodyOnlyIfNotFartherAway) {
    BattleDeadBodyMgr& bodies = *battle->GetBattleDeadBodyMgr();
    const struct {
        int level, distance;
    } fallen[] = {{2, 3000},
                  {3, 2000},  // this one
                  {5, 3000},  // too far away, but after it lower levels do not count
                  {4, 1000}};
    for (const auto& [level, distance] : fallen) {
        BattleActor* unit = Add({distance, 0, 0});
        SetLevel(*unit, level);
        bodies.OnBattleActorDead(unit);
    }
    Step(40);
    int raised = 0;
    EXPECT_TRUE(bodies.GeActorDeadBodyByDeadBodyTargetTypeSortLevel(
        {}, 3000, LegionType::LEGION_EVIL, BattleTeamType::RED,
        SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_MYTEAM, raised));
    // The nearest body would give 1000 and the one of the highest level 3000, so 2000 can only
    // come from comparing both in order.
    EXPECT_EQ(bodies.GetGetDeadBodyCenterByObjectID(raised).x, 2000);
}

TEST_F(Population, EclipsePausesTheDayClock) {
    BattleNightDayMgr day;
    day.OnInit(battle);
    // The scene must step too, because the eclipse is timed by the battle's clock while the
    // manager is updated by hand.
    const auto step = [&](int frames) {
        for (; frames > 0; --frames) {
            Step();
            day.OnFixedUpdate(100);
        }
    };
    step(10);
    EXPECT_EQ(day.GetCurDuraTime(), 1000);
    day.SetSalarEclipseTrigger(true, 5000, Now());
    step(10);
    EXPECT_TRUE(day.GetSalarEclipseTrigger());
    EXPECT_EQ(day.GetCurDuraTime(), 1000);
    // Together with the ten frames before, 7000 ms have passed, more than the 5000 ms of the
    // eclipse, so the day clock has moved on.
    step(60);
    EXPECT_FALSE(day.GetSalarEclipseTrigger());
    EXPECT_GT(day.GetCurDuraTime(), 1000);
}

}  // namespace
