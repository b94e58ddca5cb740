/*
 * Casts skills that affect an area over time and checks when units are hit, moved or held, and
 * that no pooled object stays in use afterwards. WriteNodeGraph links the node under test to a hit
 * on the units it reports, Cast starts the skill, and WatchHealth advances in steps of 100 ms and
 * returns the healths of crumb, neighbour and stray at each change, timed from its own call. The
 * expected times of hits at intervals fit a node that starts 200 ms into the cast. A length of
 * 10000 is 1 m.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/RangeRestrainMgr.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"

namespace {

constexpr int kUndertow = 14011, kTarPool = 16012;

/// Tests of areas. Units that an area reports lose half of the lamp's attack: 35.
struct AreaTest : CastScene {
    static inline const std::string kSkin =
        "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", "glow") +
        Key("mEnemyEffectPath", "glare") + Key("mAudioPath", "hum") + "</s></f>";

    int reach = 12000;  // radius of the phase used for searches

    /// Writes Glint's graph with a node 3 of this kind, whose outputs lead to a hit on "struck".
    void WriteNodeGraph(const std::string& kind, const std::string& keys,
                        const std::vector<std::string>& outputs) {
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, reach);
        std::vector<GraphLink> links;
        // All outputs share hit node 4. With an empty list the node runs but hits nobody, which
        // suits tests that look only at positions or buffs.
        for (const std::string& output : outputs) links.push_back({3, output, 4});
        WriteGraph("Glint",
                   Node(kind, 3, keys + kSkin) + Node("HitNode", 4, Key("mHitName", "struck")),
                   links);
        // SetUp comes last because it builds the scene anew from what was written. Set reach,
        // neighbourPos and strayPos before calling this method, and change attributes, directions
        // or buffs of units after it, or the change is lost.
        SetUp();
    }
    /// Casts the skill regardless of its costs.
    void CastFree(int group) {
        Learn(group);
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = crumb;
        Skill(group)->CastSkill(aim, SkillInputCastType::AUTO);
    }
};

TEST_F(AreaTest, TarPoolDamagesUnitsInsideTenTimes) {
    // An attack of 8 lets the units survive all ten hits: 10 * 8 = 80 leaves the crumb at 120. The
    // neighbour leaves after four hits and keeps 200 - 4 * 8 = 168.
    AttrsOf(*lamp).AttrOpeSet(ResAttrType::EN_ATTR_ATK, 8, ATTRADDTYPE::ATTRADD_BASE);
    CastFree(kTarPool);
    EXPECT_EQ(WatchHealth(24),
              "500: 192 192 200; 1000: 184 184 200; 1500: 176 176 200; 2000: 168 168 200; ");
    Teleport(*neighbour, strayPos);
    Step(50);
    EXPECT_EQ(Healths(), " 120 168 200");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(AreaTest, UndertowPullsDamagesAndRootsEnemies) {
    // With 2000 ms the root from the hit at about 800 ms still holds when the watch ends at 2000
    // ms, and is over after ten more steps, at 3000 ms.
    rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
        if (row.m_iBuffID == Ids::Buffs::Held) row.m_iContinueTime = 2000;
    });
    SetUp();
    CastFree(kUndertow);
    EXPECT_EQ(WatchHealth(20), "800: 130 130 200; ");
    EXPECT_LT(PositionOf(*neighbour).x, 3000);
    EXPECT_EQ(PositionOf(*stray).x, strayPos.x);
    EXPECT_FALSE(BuffsOf(*neighbour).IsCanMove());
    // The pull is already over here, so it is the buff alone that stops the neighbour from moving.
    EXPECT_FALSE(neighbour->IsBeAttractionImpact());
    Step(10);
    EXPECT_TRUE(BuffsOf(*neighbour).IsCanMove());
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

const std::string kTrap =
    Key("mVarName", "target") + Key("mHitInterVal", 500) + Key("mOutOneName", "struck");

TEST_F(AreaTest, TrapCanMoveGrowFollowAndPickRandomTargets) {
    // With a start at 200 ms and an interval of 500 ms, hits fall at 700 and 1200 ms. A timeout of
    // 1000 ms also ends at 1200 ms, and the hit due at that moment still counts. The moving trap
    // is 4.5 m short of its target at the first check, far more than its radius of 1.2 m, so only
    // the second one hits. In the growing trap, a ratio of 70000 adds seven times the radius:
    // 12000 + 7 * 12000 = 96000.
    const struct {
        std::string keys, expected;
    } cases[] = {
        {Key("mTimeout", 1000), "700: 165 165 200; 1200: 130 130 200; "},
        {Key("mTimeout", 1000) + Key("mImmedWork", "true"),
         "300: 165 165 200; 700: 130 130 200; 1200: 95 95 200; "},
        // Moves 9 m up the field in 1 s, from behind the lamp
        {Key("mTimeout", 1000) + Key("mMoveSpeed", 90000) + Key("mCenterPosOffsetZ", -90000),
         "1200: 165 165 200; "},
        // Grows from a radius of 1.2 m to 9.6 m
        {Key("mTimeout", 1000) + Key("mbRangeAdd", "true") + Key("mAddTimeInterVal", 900) +
             Key("mAddRatio", 70000),
         "700: 165 165 200; 1200: 130 130 165; "},
        {Key("mTimeout", 2000) + Key("mbRandom", "true") + Key("mRandomMaxCnt", 1) +
             Key("mRandomMaxTimes", 1),
         "700: 200 165 200; 1200: 165 165 200; "},
    };
    for (const auto& trap : cases) {
        WriteNodeGraph("AreaTrapNode", kTrap + trap.keys, {"mOutputFinish2"});
        ASSERT_TRUE(Cast(kGlint));
        // Index 1 picks the neighbour for the first hit. It has then used up its one allowed hit,
        // so the second goes to the crumb, and nobody is left for the remaining time.
        random->next = {1};
        EXPECT_EQ(WatchHealth(40), trap.expected) << trap.keys;
        EXPECT_EQ(PoolObjectsInUse(), 0);
    }
    WriteNodeGraph("AreaTrapNode", kTrap + Key("mTimeout", 2000) + Key("mbFollow", "true"),
                   {"mOutputFinish2"});
    ASSERT_TRUE(Cast(kGlint));
    Step(5);
    Teleport(*crumb, strayPos);
    // The trap has moved with the crumb: the hit at 700 ms of the cast, 200 ms into this watch,
    // strikes the crumb and the stray but no longer the neighbour.
    EXPECT_EQ(WatchHealth(4), "200: 165 200 165; ");
    Kill(*crumb);
    Step(20);
    // A trap still running would have hit the stray again at 1200 ms, so the death of the followed
    // unit ends it.
    EXPECT_EQ(AttrsOf(*stray).GetHP(), 165);
    CheckCleanup(14);
}

/// The lamp attacks at twice its normal speed.
TEST_F(AreaTest, TrapIntervalScalesWithAttackSpeedIfConfigured) {
    for (const auto& [keepsPace, expected] :
         {std::pair("true", "500: 165 165 200; 700: 130 130 200; "),
          {"false", "700: 165 165 200; 1200: 130 130 200; "}}) {
        WriteNodeGraph("AreaTrapNode",
                       kTrap + Key("mTimeout", 1000) + Key("mbAttackInfluenceFrequency", keepsPace),
                       {"mOutputFinish2"});
        BattleActorAttrMgr& attrs = AttrsOf(*lamp);
        constexpr int kHits = 10000;  // in 10000 s
        attrs.AttrOpeSet(ResAttrType::EN_ATTR_ATK_SPEED, kHits, ATTRADDTYPE::ATTRADD_BASE);
        // This adds 100 % to a base of one attack per second. The interval of 500 ms becomes 250
        // ms, so the first hit is due at 450 ms and shows in the step that ends at 500, the second
        // at 700. No hits follow, so the faster trap still strikes just twice.
        attrs.AttrOpeAdd(ResAttrType::EN_ATTR_ATK_SPEED, kHits, ATTRADDTYPE::ATTRADD_UPADD);
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(20), expected);
    }
}

TEST_F(AreaTest, MagmaPoolEndsWhenItsTargetLeaves) {
    WriteNodeGraph("AreaMagmaNode",
                   Key("mVarName", "target") + Key("mHitInterVal", 500) + Key("mRadius", 50000) +
                       Key("mOutOneName", "struck"),
                   {"mOutputFinish2"});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(15), "700: 165 165 200; 1200: 130 130 200; ");
    Teleport(*crumb, strayPos);
    // The next hit would be due 200 ms into this watch. The neighbour has not moved, so its
    // unchanged health shows that the pool itself has ended.
    EXPECT_EQ(WatchHealth(20), "");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(10);
}

/// The hole pulls once, for 0.1 s. At its rim, where the neighbour stands, 1 m/s is halved. A bonus
/// of 10000 doubles the pull.
TEST_F(AreaTest, BlackHolePullDependsOnDistanceAndAttribute) {
    for (const auto& [bonus, place] : {std::pair(0, 10000 - 500), {10000, 10000 - 1000}}) {
        // An interval of 300 ms fits only once into 500 ms. From x 10000, that one pull moves the
        // neighbour 10000 / 2 * 0.1 = 500, or 1000 with the bonus, which is set on the pulled unit
        // and not on the caster.
        WriteNodeGraph("BlackHoleNode",
                       Key("mInputName", "target") + Key("mDuration", 500) +
                           Key("mAttackRadius", 10000) + Key("mAttractionStrength", 10000) +
                           Key("mAttractionInterVal", 300),
                       {});
        AttrsOf(*neighbour)
            .AttrOpeAdd(ResAttrType::EN_ATTR_ATTRACTION_EFFECT_ADD, bonus,
                        ATTRADDTYPE::ATTRADD_BASE);
        ASSERT_TRUE(Cast(kGlint));
        Step(12);
        EXPECT_EQ(PositionOf(*neighbour).x, place);
    }
}

TEST_F(AreaTest, MovingBlackHoleReachesItsTargetAndReleasesAllUnits) {
    WriteNodeGraph("BlackHoleNode",
                   Key("mBlackHoleType", "DYNAMIC_TARGET") + Key("mMoveSpeed", 300000) +
                       Key("mDuration", 1500) + Key("mArriveStayTime", 5000) +
                       Key("mSerchRadius", 90000) + Key("mInputName", "target") +
                       Key("mAttractionStrength", 10000) + Key("mHitInterVal", 600) +
                       Key("mOutName", "struck"),
                   {"mInterValOutput"});
    ASSERT_TRUE(Cast(kGlint));
    random->next = {0};  // to the stray, the first in map order
    EXPECT_EQ(WatchHealth(9), "800: 200 200 165; ");
    EXPECT_TRUE(stray->IsBeAttractionImpact());
    // This reaches 3900 ms of the cast. The stay time of 5000 ms would last longer, so it is the
    // duration of 1500 ms that ends the hole and must free the units.
    Step(30);
    for (const BattleActor* actor : {crumb, neighbour, stray})
        EXPECT_FALSE(actor->IsBeAttractionImpact());
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(14);
}

TEST_F(AreaTest, JailWallsReportCollisionsUntilAHeroBreaksThem) {
    // The wall on the upper side is at z 43301.
    reach = 65000;
    WriteNodeGraph("HexagonJailNode",
                   Key("mInnerRadius", 50000) + Key("mTimeout", 5000) +
                       Key("mIsFlashThreshold", 15000) + Key("mPassiveCheckInterval", 9000) +
                       Key("mOutOneName", "struck"),
                   {"mCollideOutput"});
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    // Moves the crumb along z in a single step and returns the hit of that step, if there is one.
    // The jail compares the positions before and after: 50000 to 37000 crosses the wall at 50000 *
    // 0.866 = 43301, while 30000 to 60000 is longer than the threshold of 15000 and is ignored.
    // The move from 60000 to 45000 is exactly 15000 and still counts.
    const auto move = [this](int z) {
        Teleport(*crumb, {0, 0, z});
        return WatchHealth(1);
    };
    EXPECT_EQ(move(37000), "100: 165 200 200; ") << "through the wall";
    EXPECT_EQ(move(30000), "") << "inside";
    EXPECT_EQ(move(60000), "") << "farther than it can walk";
    EXPECT_EQ(move(45000), "100: 130 200 200; ") << "at the wall";
    BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 43000});
    Teleport(*crumb, {0, 0, 60000});
    // The hero stands 301 from the wall during this step, which breaks it. It is then moved away,
    // so that the last two moves test the wall alone. Only 1100 ms pass in the whole test, so the
    // jail has not timed out.
    Step();
    Teleport(*hero, {0, 0, 90000});
    EXPECT_EQ(move(50000), "");
    EXPECT_EQ(move(43000), "") << "through the broken wall";
    CheckCleanup(10);
}

TEST_F(AreaTest, SeekersStrikeUntilTheyAreCalledBack) {
    reach = 52000;
    WriteNodeGraph("ExorcismNode",
                   Key("mTimeout", 1000) + Key("mOneDura", 700) + Key("mSpawnInterVal", 300) +
                       Key("mSpeedReturn", 100000) + Key("mMaxCnt", 2) + Key("mRange", 60000) +
                       Key("mChaseRange", 90000) + Key("mOutOneName", "struck"),
                   {"mOutputOneAttack"});
    ASSERT_TRUE(Cast(kGlint));
    // Without a speed, each leg takes one frame, so each seeker strikes every 200 ms.
    EXPECT_EQ(WatchHealth(12), "600: 165 200 200; 800: 130 200 200; ");
    EXPECT_EQ(BlackboardOf(*lamp).GetExorcismTotalNum(), 2)
        << "the number by which their healing is divided";
    Step(60);
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(12);
}

TEST_F(AreaTest, RockShieldHitsUnitsOnItsOrbitAndGrantsTimedBuffs) {
    constexpr int kChilled = 3002, kSticky = 3005;
    neighbourPos = {40000, 0, 0};
    strayPos = {-40000, 0, 0};
    reach = 2000;
    // One turn takes 2 * pi * 40000 / 62832 = 4 s. The two rocks are opposite each other, so after
    // a quarter turn, at 200 + 1000 = 1200 ms, they reach both units at once. The next rock would
    // arrive 2 s later, but the shield ends at 2200 ms.
    WriteNodeGraph("RockShieldNode",
                   Key("mTimeout", 2000) + Key("mCollideCheckInterval", 100) +
                       Key("mRadius", 40000) + Key("mNum", 2) + Key("mLinearSpeed", 62832) +
                       Key("mOutOneName", "struck") + Key("mBuffId", kSticky) +
                       Key("mBuffTimeout", 2500) + Key("mBuffId2", kChilled) +
                       Key("mBuffTimeout2", 5000),
                   {"mOutputOne"});
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_TRUE(BuffsOf(*lamp).GetBuffByBuffID(kSticky));
    EXPECT_EQ(WatchHealth(4), "");
    // A buff of 2500 ms would still be here after 800 ms. The checks fit times in ten-thousandths
    // of mTimeout: a quarter of 2000 ms for this buff, half of it for the other.
    EXPECT_FALSE(BuffsOf(*lamp).GetBuffByBuffID(kSticky));
    EXPECT_TRUE(BuffsOf(*lamp).GetBuffByBuffID(kChilled));
    EXPECT_EQ(WatchHealth(8), "400: 200 165 165; ") << "after a quarter turn";
    EXPECT_FALSE(BuffsOf(*lamp).GetBuffByBuffID(kChilled));
    EXPECT_EQ(WatchHealth(32), "");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    WriteNodeGraph("RockShieldNode", Key("mTimeout", 900) + Key("mRadius", 50000) + Key("mNum", 3),
                   {});
    CheckCleanup(12);
}

/// The later the boomerang slows down, the farther it flies.
TEST_F(AreaTest, ABoomerangHitsOnceAndComesBack) {
    strayPos = {0, 0, 170000};
    // On its way back the boomerang passes the crumb and the neighbour again, but each of them
    // loses 35 only once. With the short delay it turns before it reaches the stray at 17 m.
    for (const auto& [delay, struck] : {std::pair(500, "400: 165 165 200; 1100: 165 165 165; "),
                                        {100, "400: 165 200 200; 500: 165 165 200; "}}) {
        WriteNodeGraph("CyclotronNode",
                       Key("mFlyTargetName", "target") + Key("mInitSpeed", 20000) +
                           Key("mAddSpeed", 20000) + Key("mAddSpeedDelay", delay) +
                           Key("mOutOneName", "struck"),
                       {"mHitOutput"});
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(50), struck);
        EXPECT_EQ(PoolObjectsInUse(), 0);
    }
    CheckCleanup(20);
}

TEST_F(AreaTest, WindFieldReportsUnitsFacingTheWindOrLeaving) {
    reach = 60000;
    const std::string keys =
        Key("mTimeout", 2000) + Key("mCheckInterval", 500) + Key("mOutOneName", "struck");
    WriteNodeGraph("WindFieldNode", keys, {"mOutputOpposite"});
    // The neighbour now looks back towards the lamp, against the wind. This must follow
    // WriteNodeGraph, whose SetUp resets the units.
    Turn(*neighbour, {0, 0, -10000});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(8), "300: 200 165 200; 700: 200 130 200; ");

    WriteNodeGraph("WindFieldNode", keys, {"mOutputExitField"});
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    Teleport(*neighbour, strayPos);
    // Leaving is noticed at the next check, at 700 ms of the cast, and not at the moment of the
    // teleport. It is reported once.
    EXPECT_EQ(WatchHealth(30), "300: 200 165 200; ");
    CheckCleanup(8);
}

TEST_F(AreaTest, ARingHoldsEnemiesWhileItLasts) {
    WriteNodeGraph(
        "RangeRestrainNode",
        Key("m_InParam", "target") + Key("mTimeout", 500) + Key("mCircularBlockRadio", 30000), {});
    const auto isHeld = [this](LegionType legion) {
        // The ring's centre is the crumb at z 50000, so its rim is at z 80000. The probe at 80500
        // is 500 away from it, within the margin of 1000.
        return battle->GetRangeRestrainMgr()->IsNearMinRangeRestrain(legion, {0, 0, 80500}, 1000);
    };
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_TRUE(isHeld(LegionType::LEGION_EVIL));
    EXPECT_FALSE(isHeld(LegionType::LEGION_JUSTICE));
    Step(10);
    EXPECT_FALSE(isHeld(LegionType::LEGION_EVIL));
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

}  // namespace
