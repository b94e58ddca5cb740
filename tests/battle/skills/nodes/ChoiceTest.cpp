/*
 * Runs graph nodes that choose units, places or an extra cast, and reads the choice from who loses
 * health. UnitsHurtBy writes a graph, sets up a battle, gives the three units different levels and
 * health, casts, and returns the names of those struck by the third frame. The nodes passed to it
 * start at ID 3, since they follow the lamp's hit, which WriteGraph supplies. Tests that depend on
 * timing make the same preparations themselves and compare the text of WatchHealth instead.
 * Positions and radii count 10000 to the metre.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/growth/Gems.h"

namespace {

struct ChoiceTest : CastScene {
    // Shape of the search area for the phase written next. A test that changes it has to do so
    // before it calls UnitsHurtBy.
    SkillPointAreaType area = SkillPointAreaType::SKILLPOINTAREA_CIRCLE;

    /// Returns the units hurt when these nodes follow the lamp's hit. `draws`: the random numbers.
    std::string UnitsHurtBy(const std::string& nodes, std::vector<GraphLink> links,
                            int size = 100000, std::vector<int> draws = {}) {
        WritePhase(area, size);
        WriteGraph("Glint", nodes, std::move(links));
        // Has to come after the phase and the graph are written. Levels, health and the unit
        // pointers are handled only after it, because each SetUp starts a new battle with new
        // units.
        SetUp();
        SetLevel(*crumb, 5);
        SetLevel(*neighbour, 3);
        SetLevel(*stray, 7);
        const std::tuple<BattleActor*, const char*, int> units[] = {
            {crumb, "crumb ", 150}, {neighbour, "neighbour ", 100}, {stray, "stray ", 200}};
        for (const auto& [actor, name, health] : units)
            AttrsOf(*actor).AttrOpeSet(ResAttrType::EN_ATTR_HP, health, ATTRADDTYPE::ATTRADD_BASE);
        EXPECT_TRUE(Cast(kGlint));
        Step(2);
        // The nodes under test run in the third frame, at 300 ms. Clearing the log and queuing the
        // draws only now keeps the cast and the first two frames from using up numbers or adding
        // to the log.
        random->drawn.clear();
        random->next = std::move(draws);
        Step(1);
        std::string struck;
        // Names come out in the fixed order Crumb, neighbour, stray, whatever the order of the
        // strikes, and a unit struck several times is named once.
        for (const auto& [actor, name, health] : units)
            if (AttrsOf(*actor).GetHP() < health) struck += name;
        return struck;
    }
};

// For the level sort, mSortParam1 is the highest level allowed, and the highest one left comes
// first: 5 picks the Crumb, 6 with two entries picks levels 5 and 3, and 2 leaves nobody. For the
// health sort, -1 puts the lowest first, the neighbour with 100, and no value puts the highest
// first, the stray with 200. mSortOutCnt may exceed the list: 9 returns all three.
TEST_F(ChoiceTest, SortedTargetListReturnsTheFirstEntries) {
    const struct {
        std::string keys, struck;
    } kCases[] = {
        {Key("mUseLevelSort", "true") + Key("mSortParam1", "5"), "crumb "},
        {Key("mUseLevelSort", "true") + Key("mSortParam1", "6") + Key("mSortOutCnt", "2"),
         "crumb neighbour "},
        {Key("mUseLevelSort", "true") + Key("mSortParam1", "2"), ""},
        {Key("mUseHpSort", "true") + Key("mSortParam1", "-1") + Key("mSortOutCnt", "9"),
         "crumb neighbour stray "},
        {Key("mUseHpSort", "true") + Key("mSortParam1", "-1"), "neighbour "},
        {Key("mUseHpSort", "true"), "stray "},
        {Key("mUseRandomIndex", "true"), "crumb "},
    };
    // The queued draw matters in the random case, where 1 is the index into the list and selects
    // the Crumb.
    for (const auto& [keys, struck] : kCases)
        EXPECT_EQ(UnitsHurtBy(
                      Node("RangeSearchNode", 3, Key("mOutListName", "all")) +
                          Node("TargetListSortNode", 4,
                               Key("mInputParamName", "all") + Key("mOutParamName", "one") + keys) +
                          Node("HitNode", 5, Key("mHitName", "one")),
                      {{3, "mOutput", 4}, {4, "mOutput", 5}}, 100000, {1}),
                  struck)
            << keys;
    // The chosen unit needs no variable name if the next node uses another unit.
    EXPECT_EQ(UnitsHurtBy(Node("RangeSearchNode", 3, Key("mOutListName", "all")) +
                              Node("TargetListSortNode", 4,
                                   Key("mInputParamName", "all") + Key("mUseHpSort", "true")) +
                              Node("HitNode", 5, Key("mHitName", "target")),
                          {{3, "mOutput", 4}, {4, "mOutput", 5}}),
              "crumb ");
    // The next search does not exclude the unnamed unit either.
    EXPECT_EQ(UnitsHurtBy(Node("RangeSearchNode", 3, Key("mOutListName", "all")) +
                              Node("TargetListSortNode", 4,
                                   Key("mInputParamName", "all") + Key("mUseHpSort", "true")) +
                              Node("RangeSearchNode", 5, Key("mOutOneName", "one")) +
                              Node("HitNode", 6, Key("mHitName", "one")),
                          {{3, "mOutput", 4}, {4, "mOutput", 5}, {5, "mOutputOne", 6}}),
              "crumb neighbour stray ");
    // Without a node that uses the choice, no random number is drawn.
    UnitsHurtBy(Node("RangeSearchNode", 3, Key("mOutListName", "all")) +
                    Node("TargetListSortNode", 4,
                         Key("mInputParamName", "all") + Key("mUseRandomIndex", "true")),
                {{3, "mOutput", 4}});
    // The text 0..2= stands for a draw over the indices 0, 1 and 2 of the three units found.
    EXPECT_THAT(random->drawn, testing::Not(testing::HasSubstr("0..2=")));
}

// Only the loop turn with index 4 gets past the compare node. For three units 4 mod 3 = 1, and
// index 1 by distance is the neighbour, which stands slightly farther from the lamp than the Crumb
// at index 0.
TEST_F(ChoiceTest, LoopIndexPicksTargetsByDistanceAndWrapsAround) {
    EXPECT_EQ(UnitsHurtBy(Node("RangeSearchNode", 3, Key("mOutListName", "all")) +
                              Node("BulletLoopRelease", 4, Key("mMaxNum", "5")) +
                              Node("LoopIndexCmpNode", 5, Key("mIndex", "4")) +
                              Node("TargetListSortNode", 6,
                                   Key("mInputParamName", "all") + Key("mOutParamName", "one") +
                                       Key("mUseLoopIndex", "true")) +
                              Node("HitNode", 7, Key("mHitName", "one")),
                          {{3, "mOutput", 4},
                           {4, "mLoopSingleOutput", 5},
                           {5, "mOutput1", 6},
                           {6, "mOutput", 7}}),
              "neighbour ");
}

/// Hits the units within 1 m of each place.
const std::string kAtPlace =
    Node("RangeSearchNode", 4, Key("mCenterPosName", "place") + Key("mOutOneName", "one")) +
    Node("HitNode", 5, Key("mHitName", "one"));

// The shared nodes in kAtPlace have the IDs 4 and 5, so the node under test has to be 3 and store
// its result as `place`.
TEST_F(ChoiceTest, RandomPositionsLieInAFanOrFullCircle) {
    const auto unitsAtRandomPositions = [&](const std::string& kind, const std::string& keys,
                                            std::vector<int> draws) {
        return UnitsHurtBy(Node(kind, 3,
                                Key("mPosVarName", "attacker") + Key("mOutVarName", "place") +
                                    Key("mRange", "100000") + keys) +
                               kAtPlace,
                           {{3, "mPosOutput", 4}, {4, "mOutputOne", 5}}, 9000, std::move(draws));
    };
    // Each unit is now 5 m from the lamp: the Crumb ahead, the other two on opposite sides. A
    // distance of 50000 therefore reaches a different unit in each of these directions.
    neighbourPos = {-50000, 0, 0};
    strayPos = {50000, 0, 0};
    // One angle is drawn for the whole fan and then one distance for each place. The two places
    // come out 90 degrees apart, half of the fan's 180, where the Crumb and the stray stand.
    EXPECT_EQ(
        unitsAtRandomPositions("LogicRandomPosNode", Key("mAngle", "180") + Key("mNumber", "2"),
                               {90, 50000, 50000}),
        "crumb stray ");
    EXPECT_THAT(random->drawn, testing::StartsWith("0..180=90 0..100000=50000 0..100000=50000"));
    // This kind draws no angle, just a distance for each of the four places. Those with 1000 lie
    // 0.1 m from the lamp and reach nobody; those with 50000 reach the Crumb and the stray.
    EXPECT_EQ(unitsAtRandomPositions("LogicRandomRadianPosNode", Key("mNumber", "4"),
                                     {1000, 1000, 50000, 50000}),
              "crumb stray ");
    EXPECT_THAT(random->drawn, testing::StartsWith("0..100000=1000 0..100000=1000 0..100000="));
    // An unnamed place does not rotate the area of the next search.
    strayPos = {70000, 0, 0};
    // A circle looks the same after a turn, so it takes a rectangle to show whether the area was
    // rotated.
    area = SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE;
    EXPECT_EQ(UnitsHurtBy(Node("LogicRandomPosNode", 3,
                               Key("mPosVarName", "attacker") + Key("mRange", "100000") +
                                   Key("mAngle", "180") + Key("mNumber", "1")) +
                              Node("RangeSearchNode", 4, Key("mOutOneName", "one")) +
                              Node("HitNode", 5, Key("mHitName", "one")),
                          {{3, "mPosOutput", 4}, {4, "mOutputOne", 5}}, 120000, {90, 50000}),
              "crumb neighbour ");
}

TEST_F(ChoiceTest, SeekPointLiesInTheConfiguredDirection) {
    // Opposite the Crumb, so a point sought backwards would strike the neighbour instead.
    neighbourPos = {0, 0, -50000};
    const auto at = [&](const std::string& keys) {
        return UnitsHurtBy(Node("ActorFaceDirSeekPointNode", 3,
                                Key("m_InParam", "attacker") + Key("m_OutPointParamName", "place") +
                                    Key("m_SeekLength", "50000") + keys) +
                               kAtPlace,
                           {{3, "mOutput", 4}, {4, "mOutputOne", 5}}, 9000);
    };
    // A point 5 m ahead of the lamp is where the Crumb stands. The default and the explicit seek
    // type agree on it, while an unknown target name or a missing direction gives no point and so
    // no strike.
    EXPECT_EQ(at(""), "crumb ");
    EXPECT_EQ(at(Key("m_seekType", "TargetToDirWithoutObs")), "crumb ");
    EXPECT_EQ(at(Key("m_seekType", "TargetToDirWithoutObs") + Key("m_InTargetParam", "nobody")),
              "");
    EXPECT_EQ(at(Key("m_seekType", "PointToDirWithoutObs")), "");
    EXPECT_THAT(log.Text(), testing::HasSubstr("In Param Dir is null ."));
}

/// Searches around the Crumb, whose neighbour is 1 m away. Each chosen unit is hit.
TEST_F(ChoiceTest, RangeSearchChoosesTargetsAndRepeatsAsConfigured) {
    // Without this key the search leaves out the unit it is centred on, so the first case strikes
    // the neighbour alone.
    const std::string both = Key("mBContainInputTarget", "true");
    const struct {
        std::string keys, struck;
        // The default takes in the neighbour at 10000. The fallback case narrows it to 1000, where
        // the search finds nobody else and passes on the Crumb itself.
        int radius = 12000;
    } cases[] = {
        {"", "300: 200 165 200; "},
        {both, "300: 165 165 200; "},
        {Key("mBfallbackTarget", "true"), "300: 165 200 200; ", 1000},
        {both + Key("mBDynamicTrajectory", "true") + Key("mBaseCnt", 1), "300: 165 200 200; "},
        {both + Key("mBaseCnt", 3) + Key("mOutputOneInterval", 300),
         "300: 165 200 200; 600: 165 165 200; "},
        {both + Key("mBaseCnt", 3) + Key("mOutputOneInterval", 300) + Key("mActorUnique", "false"),
         "300: 165 200 200; 600: 130 200 200; 900: 95 200 200; "}};
    // mBaseCnt limits the number of choices, which are mOutputOneInterval apart. By default a unit
    // is chosen once, so a count of 3 ends after two strikes, at 300 and 600. With mActorUnique
    // off, the Crumb is chosen three times and drops to 200 - 3 * 35 = 95.
    for (const auto& [keys, struck, radius] : cases) {
        WritePhase(area, radius);
        WriteGraph("Glint",
                   Node("RangeSearchNode", 3,
                        Key("mCenterPosName", "target") + Key("mOutOneName", "one") + keys) +
                       Node("HitNode", 4, Key("mHitName", "one")),
                   {{3, "mOutputOne", 4}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        random->next = {0, 0, 0};  // always chooses the first unit
        EXPECT_EQ(WatchHealth(12), struck) << keys;
    }
}

/// Units up to 1 m away are ignored; the neighbour is one of them.
TEST_F(ChoiceTest, RingSearchIgnoresUnitsInsideTheInnerRadius) {
    // The Crumb is the centre itself, at distance 0, and is ignored along with its neighbour. The
    // stray is the one unit between the inner radius and the outer 100000.
    EXPECT_EQ(UnitsHurtBy(Node("OutRingRangeSearchNode", 3,
                               Key("mCenterPosName", "target") + Key("mInRingRadius", 10000) +
                                   Key("mOutOneName", "one")) +
                              Node("HitNode", 4, Key("mHitName", "one")),
                          {{3, "mOutputOne", 4}}),
              "stray ");
}

/// The Crumb is passed on alone, then together with its neighbour, and then both again.
TEST_F(ChoiceTest, UniqueFilterPassesEachUnitOncePerPhase) {
    // Filter and hit use the same variable. The filter narrows that variable itself, so the hit
    // strikes only the units let through.
    const auto pass = [](int id, const char* units) {
        return Node("ActorUniqueNode", id, Key("mActorName", units)) +
               Node("HitNode", id + 1, Key("mHitName", units));
    };
    // A radius of 6 m around the lamp takes in the Crumb and its neighbour, but not the stray.
    WritePhase(area, 60000);
    WriteGraph("Glint",
               Node("RangeSearchNode", 3, Key("mOutListName", "all")) + pass(4, "target") +
                   pass(6, "all") + pass(8, "all"),
               {{3, "mOutput", 4},
                {4, "mOutput", 5},
                {4, "mOutput", 6},
                {6, "mOutput", 7},
                {6, "mOutput", 8},
                {8, "mOutput", 9}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    // Node 4 passes the Crumb, node 6 then has only the neighbour left, and node 8 has nobody.
    // Each of the two units is therefore struck once, although the Crumb was offered three times.
    EXPECT_EQ(WatchHealth(10), "300: 165 165 200; ");
}

TEST_F(ChoiceTest, AnExtraCastFollowsAfterItsDelay) {
    // Chances count in ten-thousandths. The value -1 lies below even a draw of 0, and 10000 is the
    // full chance.
    constexpr int kKeen = 3009, kNever = -1, kAlways = 10000;
    const auto run = [&](int chanceOfIt, bool hasBuff) {
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 1000);
        WriteGraph("Glint",
                   Node("ProbabilityExtCastSkillNode", 3,
                        Key("mExtCasteDelayTime", "200") + Key("mBCastByBuff", "true") +
                            Key("mBuffGroupID", std::to_string(kKeen)) +
                            Key("mProbability", std::to_string(chanceOfIt))) +
                       Node("HitNode", 4, Key("mHitName", "target")),
                   {{3, "mOutput", 4}});
        SetUp();
        if (hasBuff)
            BuffsOf(*lamp).AttachBuff({.normalBuffId = kKeen, .heroBuffId = kKeen, .giver = lamp});
        EXPECT_TRUE(Cast(kGlint));
        return WatchHealth(10);
    };
    // The second strike comes at 300 + 200 = 500 ms. No third one follows within the 1000 ms
    // watched, so the extra cast does not set off another. The last call shows that a full chance
    // is not enough without the buff.
    EXPECT_EQ(run(kAlways, true), "300: 165 200 200; 500: 130 200 200; ");
    EXPECT_EQ(run(kNever, true), "300: 165 200 200; ");
    EXPECT_EQ(run(kAlways, false), "300: 165 200 200; ");
}

// The node names neither a chance nor a buff here, so the perk alone makes the difference between
// the two runs.
TEST_F(ChoiceTest, PerkCanTriggerAnExtraCast) {
    constexpr int kPerk = 1;
    ResGemRandomGroupDescExport perk;
    perk.m_iRandomID = kPerk;
    perk.m_chEffectType = static_cast<int8_t>(BattleEffectType::BATLE_EFFECT_EXT_CASTSKILL);
    perk.m_EffectParamss[0].m_iValue = 10001;  // above the largest possible draw
    // Written before SetUp, like the phase and the graph, while the perk itself is added after it
    // in the loop below.
    rows.Write<ResGemRandomGroupDescExport>({perk});
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 1000);
    WriteGraph("Glint",
               Node("ProbabilityExtCastSkillNode", 3, Key("mExtCasteDelayTime", "200")) +
                   Node("HitNode", 4, Key("mHitName", "target")),
               {{3, "mOutput", 4}});
    for (const bool hasPerk : {false, true}) {
        SetUp();
        if (hasPerk) BattleEffect::AddBattleEffect(std::array{kPerk});
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(10),
                  hasPerk ? "300: 165 200 200; 500: 130 200 200; " : "300: 165 200 200; ");
    }
}

}  // namespace
