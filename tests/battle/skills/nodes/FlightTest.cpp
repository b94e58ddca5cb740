/*
 * Checks where flights, shots and bullets go, whom they hit and when. Tests write a small graph
 * for a skill, cast it, and compare either the end points held by nodes with id 9, the positions
 * of bullets, or a log of health changes. The expected numbers fit frames of 100 ms, a graph that
 * starts at the hit after 300 ms, and flights that already move in their first frame: 50000 units
 * at 100000 per second end at 700 ms. Tables, phases and screen sizes are changed before SetUp,
 * units and skills after it.
 */
#include <regex>

#include "battle/core/Battle.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"

namespace {

constexpr int kEmberFan = 12011, kFrostLob = 13012;

std::string Skin(const std::string& effect) {
    return "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", effect) +
           Key("mTrailerEffectPath", "smoke") + "</s></f>";
}

// Adds a way to read where paths lead. A graph that uses it must pass its result to the node in
// hold, under the name "flyInfo" or "place".
struct FlightTest : CastScene {
    /// Returns what each node 9 has received so far: the end of a path, or a position.
    std::string Ends() const {
        std::string ends;
        for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
            for (const BaseNode* node : cast->GetRunTimeFlow()->GetActiveNodeList())
                if (node->GetNodeId() == 9) {
                    // A path is looked up first. Without one, the node must have a "place",
                    // because that pointer is used unchecked.
                    const auto* path = node->GetNodeVar<VarFlyInfo>("flyInfo");
                    const LogicVector3 end =
                        path ? path->value.end : node->GetNodeVar<VarPosition>("place")->value;
                    ends += std::to_string(end.x) + "," + std::to_string(end.z) + " ";
                }
        return ends;
    }

    // Waits 9 s, far longer than these tests run, so that each firing leaves an active node whose
    // variables Ends can read.
    const std::string hold = Node("DelayNode", 9, Key("mDelayTime", 9000));
};

// An interval of 250 ms is rounded up to full frames: the paths start in frames 3, 5 and 7.
TEST_F(FlightTest, SerialFlightPathsStartOneAfterAnother) {
    WriteGraph("Glint",
               Node("AllocSerialFlyNode", 3,
                    Key("mTarget", "target") + Key("mCount", 3) + Key("mInterTime", 250)) +
                   hold,
               {{3, "mOutput", 9}});
    ASSERT_TRUE(Cast(kGlint));
    std::string counts;
    for (int frame = 1; frame <= 9; ++frame) {
        Step();
        // Each end has exactly one comma, so this counts the paths.
        counts += std::to_string(std::ranges::count(Ends(), ','));
    }
    EXPECT_EQ(counts, "001122333");
    EXPECT_EQ(Ends(), "0,90000 0,90000 0,90000 ") << "as far as the skill reaches";

    // The length can also be that of a phase.
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 70000);
    WriteGraph(
        "Glint",
        Node("AllocSerialFlyNode", 3, Key("mTarget", "target") + Key("mBUsePhaseLen", "true")) +
            hold,
        {{3, "mOutput", 9}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_EQ(Ends(), "0,70000 ");
}

// Directions are in tenths of a degree and turn to the left: 900 leads from straight ahead to
// (-10000, 0). With two directions in use, the third entry of the list, 1800, must not appear.
TEST_F(FlightTest, EachLoopRoundGetsItsOwnDirection) {
    // Only two of the three rounds have a direction.
    WriteGraph("Glint",
               Node("BulletLoopRelease", 3, Key("mMaxNum", 3)) +
                   Node("LoopIndexDirNode", 4,
                        Key("m_ScatterNum", 2) + Key("m_OutParam", "place") +
                            Key("mDirList", "0,900,1800")) +
                   hold,
               {{3, "mLoopSingleOutput", 4}, {4, "mDirExecCommonOutput", 9}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_EQ(Ends(), "0,10000 -10000,0 ");

    // Random rounds: the first is certain and goes straight ahead; of the three that turn, the last
    // fails its draw.
    WriteGraph("Glint",
               Node("AttrProbLoopRelease", 3,
                    Key("mbDefault", "true") + Key("m_OutParam", "place") + Key("mMaxNum", 3) +
                        Key("mDirList", "900,1800,2700")) +
                   hold,
               {{3, "mLoopSingleOutput", 9}});
    SetUp();
    // The chance belongs to the skill of the current battle, so it is set after SetUp. A draw must
    // be below 25000: 10000 and 20000 pass, 25000 itself fails.
    Skill(kGlint)->AttrOpeAdd(ResSkillAttrType::EN_SKILLATTR_MIN, 25000, ATTRADDTYPE::ATTRADD_BASE);
    ASSERT_TRUE(Cast(kGlint));
    Step(2);
    // Queued just before the node runs in frame 3, so that earlier draws of the cast cannot use
    // the numbers up.
    random->next = {10000, 20000, 25000};
    Step(2);
    EXPECT_EQ(Ends(), "0,10000 -10000,0 0,-10000 ");
}

// The target stands exactly to the right, but the path leads up the field, turned by the drawn
// angle. This one is in whole degrees: -30 turns right, and a length of 10000 gives 10000 * sin 30
// = 5000 and 10000 * cos 30 = 8660.
TEST_F(FlightTest, SidewaysPathIsReplacedByAShortOneUpTheField) {
    WriteGraph("Glint", Node("AllocSerialFlyNode", 3, Key("mTargetPos", "target")) + hold,
               {{3, "mOutput", 9}});
    crumb = Put(BattleTeamType::RED, kCrumb, {50000, 0, 0});
    ASSERT_TRUE(Cast(kGlint));
    random->next = {-30};
    Step(4);
    EXPECT_EQ(Ends(), "5000,8660 ");
}

// Five paths share 60 degrees, so they lie 15 degrees apart from -30 to 30. At a length of 60000
// the outer ones end near x = 60000 * sin 30 = 30000; the small differences come from rounded
// directions.
TEST_F(FlightTest, AFanCoversTheAngleOfItsSkill) {
    rows.Edit<ResSkillDescExport>([](ResSkillDescExport& row) {
        if (row.m_iGroupID == kEmberFan) row.m_SkillPointAreaParam[0] = 600;  // 60 degrees
    });
    SetUp();
    WriteGraph("EmberFan",
               Node("AllocFanParallelFlyNode", 3,
                    Key("mTarget", "target") + Key("mNum", 5) + Key("mFlyInfoName", "flyInfo")) +
                   hold,
               {{3, "mOutput", 9}});
    Learn(kEmberFan);
    ASSERT_TRUE(Cast(kEmberFan));
    Step(4);
    EXPECT_EQ(Ends(), "-29994,51972 -15522,57960 0,60000 15522,57960 29988,51972 ");
}

/// A shot through three units in a row. Each unit hit loses half the lamp's attack, and the first
/// one loses it again at the end of the shot.
struct ShotTest : FlightTest {
    // Runs before the SetUp of the fixture, so the first battle already has these positions. The
    // units stand at z 50000, 65000 and 80000.
    ShotTest() {
        neighbourPos = {0, 0, 65000};
        strayPos = {0, 0, 80000};
        WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000);
    }
    // The first of two equal keys counts, so the given keys come before the defaults and can
    // replace them, as a case with speed 0 does. Node 5 hits whomever the shot meets. Node 6 hits
    // the target when the shot ends, which makes the end visible in the health log.
    void WriteFlightGraph(const std::string& keys) {
        WriteGraph("Glint",
                   Node("AllocSerialFlyNode", 3, Key("mTarget", "target")) +
                       Node("FlySearchNode", 4,
                            keys + Key("mFlyInfoName", "flyInfo") + Key("mFlypeed", 100000) +
                                Key("mFlyMaxDistance", 90000) + Key("mHitActorName", "hits")) +
                       Node("HitNode", 5, Key("mHitName", "hits")) +
                       Node("HitNode", 6, Key("mHitName", "target")),
                   {{3, "mOutput", 4}, {4, "mHitOutput", 5}, {4, "mOutput", 6}});
    }
};

// The log names the time and the health of crumb, neighbour and stray at each change. The shot
// advances 10000 per frame: it is at 50000 at 700 ms, passes 65000 at 900, reaches 80000 at 1000
// and its full 90000 at 1100. There the end costs the first unit 35 more. A delay of 500 moves
// that to 1600, and one of 150 to 1300, the next full frame after 1250.
TEST_F(ShotTest, HitsEachUnitOnceAndEndsByPiercesOrDistance) {
    const struct {
        std::string keys, expected;
    } cases[] = {
        {"", "700: 165 200 200; 900: 165 165 200; 1000: 165 165 165; 1100: 130 165 165; "},
        // It ends when no pierces are left, and reports its end before its last hits.
        {Key("bPenetrate", "true") + Key("mBasePenetrationCount", 2),
         "700: 165 200 200; 900: 130 165 200; "},
        // mEndDelayTime counts from the end of the full path.
        {Key("bPenetrate", "true") + Key("mBasePenetrationCount", 1) + Key("mEndDelayTime", 500),
         "700: 165 200 200; 1600: 130 200 200; "},
        {Key("mOnlyHero", "true") + Key("mEndDelayTime", 150), "1300: 165 200 200; "},
        {Key("mFlypeed", 0), "300: 130 165 165; "},
    };
    for (const auto& shot : cases) {
        WriteFlightGraph(shot.keys);
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(40), shot.expected) << shot.keys;
        EXPECT_EQ(PoolObjectsInUse(), 0);
    }
}

/// The shot hits neither units farther behind nor others reached in the same frame.
TEST_F(ShotTest, StopsAtUnitsThatBlockPiercing) {
    neighbourPos = {0, 0, 52000};
    WriteFlightGraph(Key("bPenetrate", "true") + Key("mBasePenetrationCount", 9));
    SetUp();
    // Set after SetUp, which places the units anew. The first unit stops the shot despite nine
    // pierces, so its hit and the end fall into one frame: 200 - 35 - 35 = 130.
    AttrsOf(*crumb).AttrOpeAdd(ResAttrType::EN_ATTR_BLOCK_PIERCE, 1, ATTRADDTYPE::ATTRADD_BASE);
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(20), "700: 130 200 200; ");
}

// No node hits at the end of the shot, so each change comes from the tested output. The first one
// fires once, the second once per unit.
TEST_F(ShotTest, ReportsTheFirstHitAndEachHit) {
    for (const auto& [output, key, expected] :
         {std::tuple("mFirstHitOutput", "mFirstHitActorName", "700: 165 200 200; "),
          {"mOutputOne", "mOutOneName",
           "700: 165 200 200; 900: 165 165 200; 1000: 165 165 165; "}}) {
        WriteGraph("Glint",
                   Node("AllocSerialFlyNode", 3, Key("mTarget", "target")) +
                       Node("FlySearchNode", 4,
                            Key("mFlyInfoName", "flyInfo") + Key("mFlypeed", 100000) +
                                Key("mFlyMaxDistance", 90000) + Key(key, "one")) +
                       Node("HitNode", 5, Key("mHitName", "one")),
                   {{3, "mOutput", 4}, {4, output, 5}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(20), expected) << output;
    }
}

// The shot ends at 1100 ms and its delay at 1400, so 20 frames cover the flight, the hits, the
// wait and the time after it.
TEST_F(ShotTest, CleansUpWheneverItsCastEnds) {
    WriteFlightGraph(Key("mEndDelayTime", 300) + Skin("flame"));
    EndInEachFrame(20);
}

/// A bullet that takes 1 s for the 4 m to its target, and hits the units behind it.
struct BulletTest : FlightTest {
    BulletTest() {
        WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000);
        params.stSceneParams.iScreenHight = 200000;  // the upper edge is at z 100000
    }
    // The given keys come first so that they override the defaults, such as the speed. The target
    // is moved after SetUp, which would put it back, and before the cast, so that the shot aims at
    // its new place.
    void Shoot(const std::string& keys, const LogicVector3& target, int bullets = 1) {
        WriteGraph("Glint",
                   Node("ScatterAttackNode", 3,
                        Key("m_ScatterMode", "Serch_Target") + Key("mSName", "target") +
                            Key("m_EndOutputName", "target") + Key("mOnceFireCount", bullets) +
                            Key("mDuration", 0)) +
                       Node("BulletNode", 4,
                            keys + Key("mStartName", "attacker") + Key("mTargetName", "target") +
                                Key("mSpeed", 40000) + Key("mHitOutputName", "hit")) +
                       Node("HitNode", 5, Key("mHitName", "hit")),
                   {{3, "mOutput", 4}, {4, "mRealTimeSearchHitOutput", 5}});
        SetUp();
        Teleport(*crumb, target);
        ASSERT_TRUE(Cast(kGlint));
    }
    /// Returns the position of each bullet: "x,z ".
    std::string Bullets() const {
        // Matches the x line of a position, skips one line and takes the z line. It is static
        // because building a regex is slow.
        static const std::regex kPosition(R"(m_CurPos\.x = (.+)\n.+\n.+m_CurPos\.z = (.+)\n)");
        // Needs a name of its own: the iterator points into this string, and a temporary would be
        // gone after the first step.
        const std::string state = State();
        std::string positions;
        for (std::sregex_iterator found(state.begin(), state.end(), kPosition), end; found != end;
             ++found)
            positions += found->str(1) + "," + found->str(2) + " ";
        return positions;
    }
};

/// Halfway through its flight, a curved bullet is at half the control point plus a quarter of the
/// target: (20000, 8000) on the way to (40000, 0) gives (20000, 4000).
TEST_F(BulletTest, CurvesByItsConfiguredOffsets) {
    // With offsets towards the target, the control point is (8000, -20000), so half of it plus
    // (10000, 0) gives (14000, -10000). Scales are in ten-thousandths of the distance: 10000 and
    // 2500 of 40000 give (40000, -10000). Offsets in turn are used once as given and once with x
    // mirrored, before the next pair follows. With two pairs the fifth bullet is therefore back at
    // the first.
    const std::string curve = Key("mBCurve", "true");
    const std::string offset =
        curve + Key("mCurveFixOffsetX", 20000) + Key("mCurveFixOffsetZ", 8000);
    const std::string scale = curve + Key("mCurveOffsetType", "Scale") +
                              Key("mCurveHorizontalScale", 10000) +
                              Key("mCurveVerticalScale", 2500);
    const std::string inTurn =
        curve + Key("mCurveOffsetType", "Polling") + Key("mCurvePollingOffsetX1", 20000) +
        Key("mCurvePollingOffsetZ1", 2000) + Key("mCurvePollingOffsetX2", 8000) +
        Key("mCurvePollingOffsetZ2", 4000);
    const std::string third =
        Key("mCurvePollingOffsetX3", 4000) + Key("mCurvePollingOffsetZ3", 6000);
    const LogicVector3 right(40000, 0, 0), left(-40000, 0, 0);
    const struct {
        std::string keys;
        LogicVector3 target;
        const char* halfWay;
        int bullets = 1;
    } cases[] = {
        {offset, right, "20000,4000 "},
        // 8000 towards the target, and 20000 to the right of that direction
        {offset + Key("mBCurveFixTowardTargetOffset", "true"), right, "14000,-10000 "},
        // Down the field on both sides
        {scale, right, "30000,-5000 "},
        {scale, left, "-30000,-5000 "},
        {inTurn, right, "20000,1000 0,1000 14000,2000 6000,2000 20000,1000 ", 5},
        {inTurn + third, right, "20000,1000 0,1000 14000,2000 6000,2000 12000,3000 8000,3000 ", 6},
    };
    for (const auto& [keys, target, halfWay, bullets] : cases) {
        Shoot(keys, target, bullets);
        // Frames 3 to 7 move the bullet five times, which is 500 ms of its 1 s.
        Step(7);
        EXPECT_EQ(Bullets(), halfWay) << keys;
    }
    Shoot(offset + Key("mBCurveFixRandOffset", "true"), right);
    // The offsets become the limits of the draws. A control point of (-20000, 0) cancels the
    // quarter of the target: 10000 - 10000 = 0.
    random->next = {-20000, 0};
    Step(7);
    EXPECT_EQ(Bullets(), "0,0 ");
    EXPECT_EQ(random->drawn, "-20000..20000=-20000 -8000..8000=0 ");
}

// A tracing bullet is halfway to the new place of its target, not on a bent path from where it was
// when the target moved. Its position thus follows from the share of the flight that has passed.
TEST_F(BulletTest, FollowsAMovingTargetOnlyIfTracing) {
    for (const auto& [traces, halfWay] :
         {std::pair("false", "0,20000 "), {"true", "15000,20000 "}}) {
        Shoot(Key("mBTraceTarget", traces), {0, 0, 40000});
        Step(4);
        Teleport(*crumb, {30000, 0, 40000});
        Step(3);
        EXPECT_EQ(Bullets(), halfWay);
    }
}

/// The bullet can pierce one unit. If the neighbour on its way uses that up, it never reaches its
/// target. Otherwise it hits the neighbour in each frame in which it passes.
TEST_F(BulletTest, UnitsBeforeTheTargetUseUpPiercesIfConfigured) {
    // Healths lists crumb, neighbour and stray. If the neighbour uses up the pierce, it loses 35
    // once and the target stays at 200. Otherwise it is hit in two frames, 200 - 70 = 130, and the
    // target is still reached.
    neighbourPos = {0, 0, 20000};
    for (const auto& [pays, healths] :
         {std::pair("true", " 200 165 200"), {"false", " 165 130 200"}}) {
        Shoot(Key("mBFlySerch", "RealTimeSearch") + Key("mBPenetration", "true") +
                  Key("mPenetrationBaseCount", 1) + Key("mBNodeActorUnique", "true") +
                  Key("mBBeforeRearchCostPenetration", pays),
              {0, 0, 50000});
        Step(30);
        EXPECT_EQ(Healths(), healths) << pays;
    }
}

// The bullet reaches the target at 1400 ms. Naming the target as excluded must keep the log empty,
// although the bullet is aimed at it.
TEST_F(BulletTest, DoesNotHitTheExcludedUnit) {
    for (const auto& [name, expected] : {std::pair("", "1400: 165 200 200; "), {"target", ""}}) {
        Shoot(Key("mBFlySerch", "RealTimeSearch") + Key("mBNodeActorUnique", "true") +
                  Key("mBNeedUnique", "true") + Key("mUniqueName", name),
              {0, 0, 50000});
        EXPECT_EQ(WatchHealth(30), expected) << name;
    }
}

TEST_F(BulletTest, IgnoresSidewaysMovementIfConfigured) {
    Shoot(Key("mBIgnoreMoveX", "true") + Key("mBTraceTarget", "true"), {30000, 0, 40000});
    Step(7);
    EXPECT_EQ(Bullets(), "0,20000 ");
}

/// The bullet leaves the screen on the right, at z 15000, and turns 4000 beyond the edge.
TEST_F(BulletTest, BouncesOrTurnsBackAtTheEdgeOfTheScreen) {
    params.stSceneParams.iScreenWidth = 40000;
    const std::string bounce = Key("mSpeed", 100000) + Key("mFlyMaxDis", 100000) +
                               Key("mBRebound", "true") + Key("mReboundBaseCount", 1),
                      back = bounce + Key("mBBacktrack", "true");
    for (const auto& [keys, halfWay] :
         {std::pair(bounce, "-18000,46500 "),
          {back, "-16000,-12000 "},
          {back + Key("mBBacktrackTowardCasterDir", "true"), "24000,-32000 "}}) {
        Shoot(keys, {40000, 0, 30000});
        Step(4);
        // Moves the lamp before the bullet turns in the next frame. Heading for the lamp then
        // means straight down from (24000, 18000), which ends at z 18000 - 50000 = -32000.
        Teleport(*lamp, {24000, 0, 0});
        Step(6);
        EXPECT_EQ(Bullets(), halfWay) << keys;
    }
}

// The bullet flies up through all three units, turns at the upper edge and meets them again in
// reverse order.
TEST_F(BulletTest, PierceCountIsRestoredOnTurningBackIfConfigured) {
    neighbourPos = {0, 0, 65000};
    strayPos = {0, 0, 80000};
    params.stSceneParams.iScreenWidth = 40000;
    const std::string keys = Key("mSpeed", 100000) + Key("mBPenetration", "true") +
                             Key("mPenetrationBaseCount", 5) + Key("mBNodeActorUnique", "true") +
                             Key("mBRebound", "true") + Key("mReboundBaseCount", 1) +
                             Key("mBBacktrack", "true");
    // Reaching the target also uses up one of the five pierces.
    const std::string once =
        "800: 165 200 200; 900: 165 165 200; 1000: 165 165 165; 1600: 165 165 130; ";
    // Three hits and reaching the target use four pierces, and the stray takes the fifth on the
    // way back. With the count restored, the neighbour and the crumb are hit again as well.
    Shoot(keys, {0, 0, 50000});
    EXPECT_EQ(WatchHealth(50), once);
    Shoot(keys + Key("mBBacktrackRestPenetrationCnt", "true"), {0, 0, 50000});
    EXPECT_EQ(WatchHealth(50), once + "1800: 165 130 130; 1900: 130 130 130; ");
}

TEST_F(FlightTest, FrostLobHitsAndSlowsUnitsWhereItLands) {
    WriteGraph("FrostLob",
               Node("CurveFlyNode", 3,
                    Key("graphicObjParent", "attacker") + Key("graphicObjParentTo", "target") +
                        Key("mSpeed", 100000) + Key("mOutOneName", "land")) +
                   Node("RangeSearchNode", 4,
                        Key("mCenterPosName", "land") + Key("mOutListName", "hits")) +
                   Node("HitNode", 5, Key("mHitName", "hits")),
               {{3, "mOutput", 4}, {4, "mOutput", 5}});
    // Changed before SetUp, so that the new battle works with these values.
    rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
        if (row.m_iBuffID != Ids::Buffs::Chilled) return;
        row.m_iContinueTime = 3000;
        row.m_EffectInfos[0].m_Params[2] = -5000;  // half the speed
    });
    SetUp();
    Learn(kFrostLob);
    // Read before the cast, while the unit is not yet slowed.
    const int speed = AttrsOf(*crumb).GetMoveSpeed();
    ASSERT_TRUE(Cast(kFrostLob));
    EXPECT_EQ(WatchHealth(20), "700: 130 130 200; ");
    EXPECT_EQ(AttrsOf(*crumb).GetMoveSpeed(), speed / 2);
    // The slowing starts at 700 ms and lasts 3000, so it still holds after 20 frames and is over
    // after 40.
    Step(20);
    EXPECT_EQ(AttrsOf(*crumb).GetMoveSpeed(), speed);
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

// The flight of 50000 units takes 500 ms, and without a speed it lands at once. The end delay
// keeps the node alive but must not hold back its output, so it does not show in the landing
// times.
TEST_F(FlightTest, CurvedFlightsLandAfterDelayAndFlightTime) {
    const std::string ends =
        Key("graphicObjParent", "attacker") + Key("graphicObjParentTo", "target");
    const struct {
        std::string kind, keys, landing;
        int draws;  // one per effect
    } cases[] = {
        {"CurveFlyNode", Key("mSpeed", 100000), "700", 0},
        {"CurveFlyNode", Key("mSpeed", 100000) + Key("mDelayTime", 300), "900", 0},
        {"CurveFlyNode", "", "300", 0},
        {"RandomCurveBulletNode", Key("mTotalTime", 400), "600", 2},
    };
    for (const auto& flight : cases) {
        WriteGraph(
            "Glint",
            Node(flight.kind, 3, flight.keys + ends + Skin("ball") + Key("mEndDelayTime", 300)) +
                Node("HitNode", 4, Key("mHitName", "target")),
            {{3, "mOutput", 4}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(20), flight.landing + ": 130 200 200; ")
            << flight.kind << flight.keys;
        // Each draw is noted as "low..high=value", so the equals signs count the draws.
        EXPECT_EQ(std::ranges::count(random->drawn, '='), flight.draws);
        EndInEachFrame(12);
    }
}

// The flight would last 9 s. It is still active after 10 frames, so its end within 4 more must
// come from the death of the target.
TEST_F(FlightTest, RandomCurveBulletEndsWhenItsTargetDies) {
    WriteGraph("Glint", Node("RandomCurveBulletNode", 3,
                             Key("graphicObjParent", "attacker") +
                                 Key("graphicObjParentTo", "target") + Key("mTotalTime", 9000)));
    ASSERT_TRUE(Cast(kGlint));
    Step(10);
    EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 1);
    Kill(*crumb);
    Step(4);
    EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 0);
}

// The edge is at x 70000. The first segment ends at 50000, the second would end at 100000 and
// turns back to 0, and the third keeps the new direction to -50000. The second starts where the
// target stands, yet the target is hit only once.
TEST_F(FlightTest, FlightSegmentsTurnBackAtTheScreenEdge) {
    WriteGraph(
        "Glint",
        Node("MultiSegmentFlyNode", 3,
             Key("mInputStartName", "attacker") + Key("mInputDirStartName", "attacker") +
                 Key("mInputDirEndName", "target") + Key("mSegmentLength", 50000) +
                 Key("mFirstSpeed", 100000) + Key("mSpeed", 250000) + Key("mBaseSegmentCount", 3) +
                 Key("mOutName", "place") + Key("mFlySerch", "true") + Key("mHitOutName", "hit")) +
            hold + Node("HitNode", 5, Key("mHitName", "hit")),
        {{3, "mSegmentOutput", 9}, {3, "mHitOutput", 5}});
    params.stSceneParams.iScreenWidth = 140000;
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000);
    SetUp();
    // Placed after SetUp, which would put the target back to its usual position.
    crumb = Put(BattleTeamType::RED, kCrumb, {50000, 0, 0});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(20), "700: 165 200 200; ");
    EXPECT_EQ(Ends(), "50000,0 0,0 -50000,0 ");
}

TEST_F(FlightTest, BallBouncesToTheNearestNewTarget) {
    strayPos = {25000, 0, 50000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 18000);
    const std::string keys = Key("mFirstName", "target") + Key("mFlySpeed", 100000) +
                             Key("mHitTargetName", "met") + Key("mTimeout", 1500) + Skin("ball");
    // Each hit costs 35, and the finish costs the first target another 35. The finish comes with
    // the timeout at 300 + 1500 = 1800, even if the ball has no bounces or new targets left long
    // before. With nine bounces allowed, it still meets each unit once.
    for (const auto& [times, expected] :
         {std::pair(1, "700: 165 200 200; 1800: 130 200 200; "),
          std::pair(
              9, "700: 165 200 200; 800: 165 165 200; 1000: 165 165 165; 1800: 130 165 165; ")}) {
        WriteGraph("Glint",
                   Node("ReboundFlyNode", 3, keys + Key("mDoTimes", times)) +
                       Node("HitNode", 4, Key("mHitName", "met")) +
                       Node("HitNode", 5, Key("mHitName", "target")),
                   {{3, "mOutputHitOne", 4}, {3, "mOutputFinish", 5}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(30), expected) << times;
    }
    // Uses the graph written last, the one with nine bounces.
    EndInEachFrame(20);
}

// Angles are in ten-thousandths of a degree, so 450000 is 45 degrees. Fixed directions go round
// clockwise from that angle. Specified ones start in the middle and alternate left and right: 0,
// -15, 15, -30, 30. A strafe sweeps from left to right, here from -20 to 20 degrees, unless it
// begins in the middle.
TEST_F(FlightTest, ScatterModesAimShotsAtTheExpectedPoints) {
    const std::string aim = Key("m_StartInputName", "attacker") + Key("m_EndInputName", "target") +
                            Key("m_EndOutputName", "place");
    const auto mode = [](const std::string& name, int count) {
        return Key("m_ScatterMode", name) + Key("m_ScatterBaseNum", count);
    };
    const struct {
        std::string keys, ends;
    } cases[] = {
        {mode("FIXED_DIRECTIONAL", 4) + Key("m_OffsetAngle", 450000),
         "7071,7071 7071,-7071 -7071,-7071 -7071,7071 "},
        {mode("SPECIFIED_DIRECTIONAL", 5) + Key("m_OffsetAngle", 150000),
         "0,10000 -2587,9660 2587,9660 -4999,8661 4999,8661 "},
        {mode("SPECIFIED_DIRECTIONAL", 2) + Key("m_OffsetAngle", 900000) + Key("mBAddDis", "true"),
         "0,150000 -149985,15 "},
        {mode("Serch_Target", 5) + Key("mBStrafe", "true") + Key("mStrafeOffsetAngle", 100000),
         "-3419,9398 -1737,9848 0,10000 1737,9848 3419,9398 "},
        {mode("Serch_Target", 5) + Key("mBStrafe", "true") + Key("mStrafeOffsetAngle", 100000) +
             Key("mBBegainByMid", "true"),
         "0,10000 -1737,9848 1737,9848 -3419,9398 3419,9398 "},
        {mode("Modify_Pos", 1) + Key("mModifyInputName", "target") + Key("mModifyPosZ", 60000) +
             Key("m_OutputStartName", "from") + Key("m_OutputEndName", "place"),
         "0,-140000 "},
        {mode("Multiple_Fixed_Pos", 3) + Key("mMultiplePosX", 0) +
             Key("m_MultipleOutputStartName", "place") + Key("m_MultipleOutputEndName", "to"),
         "-20000,10000 0,10000 20000,10000 "},
    };
    for (const auto& shot : cases) {
        WriteGraph("Glint", Node("ScatterAttackNode", 3, shot.keys + aim) + hold,
                   {{3, "mOutput", 9}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        // Strafing shots may come one after another, so the ends are read only after enough frames
        // for all of them.
        Step(12);
        EXPECT_EQ(Ends(), shot.ends) << shot.keys;
    }
}

// Each round fires three shots of 35, so it costs 105, and a duration of 600 with an interval of
// 200 gives four rounds. The second finds only 95 health left, and the rest of its damage is not
// passed on. The third goes to the neighbour, although the stray stands nearer.
TEST_F(FlightTest, RepeatedShotsSwitchToTheNextTargetAfterAKill) {
    neighbourPos = {90000, 0, 40000};
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 200000);
    WriteGraph("Glint",
               Node("ScatterAttackNode", 3,
                    Key("m_ScatterMode", "Serch_Target") + Key("mSName", "target") +
                        Key("m_EndOutputName", "shot") + Key("mInterVal", 200) +
                        Key("mOnceFireCount", 3) + Key("mDuration", 600)) +
                   Node("HitNode", 4, Key("mHitName", "shot")),
               {{3, "mOutput", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(30), "400: 95 200 200; 600: 0 200 200; 800: 0 95 200; 1000: 0 0 200; ");
}

// The flights start or end at a named point of a unit and have a look, so a display could
// influence their path or timing. Both battles must nevertheless be equal.
TEST_F(FlightTest, FlightDoesNotDependOnTheDisplay) {
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000);
    const std::string ends = Key("graphicObjParent", "attacker") +
                             Key("graphicObjParentTo", "target") + Key("bindPointName", "hand");
    const std::string start = Key("mAnchor", "hand") + Skin("ball");
    WriteGraph(
        "Glint",
        Node("AllocSerialFlyNode", 3, Key("mTarget", "target") + Key("mAnchor", "hand")) +
            Node("FlySearchNode", 4,
                 Key("mFlyInfoName", "flyInfo") + Key("mFlypeed", 100000) +
                     Key("mFlyMaxDistance", 60000) + Key("mHitActorName", "hits") + start) +
            Node("HitNode", 5, Key("mHitName", "hits")) +
            Node("MultiSegmentFlyNode", 6,
                 Key("mInputStartName", "attacker") + Key("mInputDirStartName", "attacker") +
                     Key("mInputDirEndName", "target") + Key("mBUseTargetDis", "true") +
                     Key("mFirstSpeed", 90000) + Key("mFlySerch", "true") +
                     Key("mHitOutName", "hit") + start) +
            Node("HitNode", 11, Key("mHitName", "hit")) +
            Node("CurveFlyNode", 7,
                 ends + start + Key("mSpeed", 80000) + Key("mOutOneName", "place")) +
            Node("RandomCurveBulletNode", 8, ends + start + Key("mTotalTime", 300)) +
            Node("ReboundFlyNode", 10, Key("mFirstName", "target") + Key("mTimeout", 900) + start) +
            hold,
        {{3, "mOutput", 4},
         {4, "mHitOutput", 5},
         {2, "mOutputHit", 6},
         {6, "mHitOutput", 11},
         {2, "mOutputHit", 7},
         {7, "mOutput", 9},
         {2, "mOutputHit", 8},
         {2, "mOutputHit", 10}});
    EXPECT_EQ(CompareWithDisplay(15), "");
    // Only nodes 5 and 11 take health, 35 each: 200 - 70 = 130. This makes sure that the compared
    // battles contained real hits.
    EXPECT_EQ(Healths(), " 130 200 200");
}

// Nine flames lie close together, so several pass over the same unit. One hit of this skill costs
// 70, and the log runs for 60 frames so that a second one would show.
TEST_F(FlightTest, FanFlamesHitEachUnitOnlyOnce) {
    WriteGraph("EmberFan",
               Node("AllocFanParallelFlyNode", 3,
                    Key("mTarget", "target") + Key("mNum", 9) + Key("mFlyInfoName", "flyInfo")) +
                   Node("FlySearchNode", 4,
                        Key("mFlyInfoName", "flyInfo") + Key("mFlypeed", 100000) +
                            Key("mFlyMaxDistance", 60000) + Key("mHitActorName", "hits")) +
                   Node("HitNode", 5, Key("mHitName", "hits")),
               {{3, "mOutput", 4}, {4, "mHitOutput", 5}});
    // Removes all buffs and must come before SetUp. Burning would add later changes to the health
    // log.
    rows.Write<ResBuffDescExport>({});  // so that they do not burn
    SetUp();
    Learn(kEmberFan);
    ASSERT_TRUE(Cast(kEmberFan));
    EXPECT_EQ(WatchHealth(60), "700: 130 130 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

}  // namespace
