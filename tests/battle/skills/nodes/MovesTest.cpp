/*
 * Checks frame by frame how skill nodes move units by dashes, pushes, hooks, grapple lines, jumps
 * and blinks. A test usually writes a graph as XML, runs SetUp again, casts the skill and compares
 * the path that Track prints with a fixed string. In these graphs a move stores the unit it met
 * under a name, and a HitNode linked to its output strikes the unit of that name. LandInEachFrame
 * repeats some of the casts and cuts them off at each frame. A length of 100 is one centimetre,
 * speeds are per second, and a frame lasts 100 ms.
 */
#include <set>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/battle/Buffs.h"

namespace {

constexpr int kHookRush = 15011;

// Holds the units that are hidden right now. As a set it counts a unit hidden twice only once, and
// a single show removes it again.
struct HiddenUnits : ActorDispayEventDispatcher {
    std::set<BattleActorExport*> actors;

    void ShowSkillStatusVisiable(BattleActorExport* actor, bool isVisible) override {
        if (isVisible)
            actors.erase(actor);
        else
            actors.insert(actor);
    }
};

// GoogleTest has already run SetUp when a test body starts. The bodies call it again after
// changing start positions, phase or graph, and loops call it before each cast, so that no case
// inherits moved units or blocked cells.
struct MovesTest : CastScene {
    // Gives a node an effect and a sound. Each graph that goes through LandInEachFrame contains
    // it, so the casts cut off there include a node that has both.
    static inline const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" +
                                            Key("mEffectPath", "dust") +
                                            Key("mAudioPath", "swish") + "</s></f>";
    static inline const std::string kHit = Node("HitNode", 4, Key("mHitName", "met"));

    // The hit node is part of each dash graph but needs an edge to node 4. Only the first test
    // passes one, from mOutput2; the other dashes just move.
    static std::string DashNode(const std::string& keys) {
        return Node("SpeedMoveNode", 3,
                    Key("mActorName", "attacker") + Key("mOutOneName", "met") + kSkin + keys) +
               kHit;
    }
    void SetUp() override {
        CastScene::SetUp();
        for (BattleActor* actor : {lamp, crumb}) {
            LogicVector3 position = PositionOf(*actor);
            // LandInEachFrame compares whole positions, height included, with places at ground
            // height, so the units have to start on the ground.
            position.y = battle->GetMapMgr()->GetCurrentMap()->GetPosY(position);
            Teleport(*actor, position);
            RowsOf(*actor).SetCrowdSize(1);  // the game's own units occupy no cells
        }
    }
    MapAstarFind& Grid() const { return *battle->GetMapMgr()->GetMapAstarFind(); }
    /// Returns a unit's z position in each of the next frames, in cm.
    std::string Track(const BattleActor* actor, int frames) {
        // The integer division drops the rest: 9990 becomes 99. A 99 or 199 in an expected path
        // therefore means just under 1 m or 2 m.
        std::string track;
        for (int i = 0; i < frames; ++i) {
            Step();
            track += std::to_string(PositionOf(*actor).z / 100) + " ";
        }
        return track;
    }
    /// Casts this graph and ends the cast in each of its frames, with part of the way blocked.
    /// Units that were moved must then stand where the map allows it.
    void LandInEachFrame(int frames, const LogicVector3& blocked) {
        // Graph, phase and start positions must be set before. The scene is rebuilt for each frame
        // and each way of ending, 24 times for 12 frames, so the tests call this last.
        EndInEachFrame(frames);
        EXPECT_EQ(CompareWithDisplay(frames), "");
        for (int frame = 0; frame < frames; ++frame)
            for (const bool dies : {false, true}) {
                SetUp();
                HiddenUnits hidden;
                BattleDisplayUtils::Register(&hidden, &display);
                int x, z;
                Grid().GetCellIndexByPos(blocked, x, z);
                Grid().MarkMapCellStaticStatus(x, z, 5, 1);
                Cast(kGlint);
                // Pass 0 ends the cast before any frame has run.
                Step(frame);
                if (dies)
                    Kill(*lamp);
                else
                    Skill(kGlint)->StopSkill();
                Step(dies ? 20 : 2);
                EXPECT_TRUE(hidden.actors.empty()) << "ended in frame " << frame;
                for (const BattleActor* actor : {lamp, crumb}) {
                    LogicVector3 legal;
                    // A unit on allowed ground is expected to get its own position back here, so a
                    // difference means that it was left in blocked cells. The text compared
                    // contains y, which is why the ground height is filled in afterwards.
                    BattleMapUtils::GetMapAroundLegalPos(battle, 1, PositionOf(*actor), legal,
                                                         true);
                    legal.y = BattleMapUtils::GetMapPosY(legal);
                    EXPECT_EQ(PositionOf(*actor).ToString(), legal.ToString())
                        << "ended in frame " << frame << (dies ? " by death" : "");
                }
                // The display was given the address of hidden, which is destroyed at the end of
                // this pass, so it must be unregistered first.
                BattleDisplayUtils::Register(nullptr, &display);
            }
    }
};

// At 100000 the lamp covers 100 cm a frame, beginning in the third. The last step is shorter and
// ends at 45500, which is 4500 short of the Crumb at 50000.
TEST_F(MovesTest, DashStopsWhenTouchingItsTarget) {
    strayPos = {0, 0, 20000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 8000);
    WriteGraph(
        "Glint",
        DashNode(Key("mTargetName", "target") + Key("mSpeed", 100000) + Key("mCrossBlock", "true")),
        {{3, "mOutput2", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(Track(lamp, 10), "0 0 99 199 299 399 455 455 455 455 ");
    // The values belong to the Crumb, the neighbour and the stray. One hit takes 35 of 200, and
    // the stray is hit because it stands on the way at 20000.
    EXPECT_EQ(Healths(), " 165 200 165");
    LandInEachFrame(12, {0, 0, 25000});
}

// With the wall from 24000 on, the dash ends at about 22000 instead of 45500. With mCrossBlock on,
// the same wall changes nothing.
TEST_F(MovesTest, ADashEndsAtAWallUnlessItPassesWalls) {
    for (const char* passes : {"false", "true"}) {
        WriteGraph("Glint", DashNode(Key("mTargetName", "target") + Key("mSpeed", 100000) +
                                     Key("mCrossBlock", passes)));
        SetUp();
        MapAstarFind& cells = *battle->GetMapMgr()->GetMapAstarFind();
        int x, z;
        cells.GetCellIndexByPos({0, 0, 26000}, x, z);
        cells.MarkMapCellStaticStatus(x, z, 1, 1);  // from 24000 on
        ASSERT_TRUE(Cast(kGlint));
        // The conversion to std::string makes this compare the text; two const char pointers would
        // be compared by address.
        EXPECT_EQ(Track(lamp, 8), passes == std::string("true") ? "0 0 99 199 299 399 455 455 "
                                                                : "0 0 99 199 220 220 220 220 ");
    }
}

/// By a wall that appears in front of it, or by a net.
TEST_F(MovesTest, ADashCanBeStoppedOnItsWay) {
    // Both events look up the map and the lamp through the fixture when they are called, so they
    // act on the scene of the current case.
    const auto rise = [this] {
        int x, z;
        Grid().GetCellIndexByPos({0, 0, 28000}, x, z);
        Grid().MarkMapCellStaticStatus(x, z, 1, 1);
    };
    const auto net = [this] {
        BuffsOf(*lamp).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, true);
    };
    // The wall appears while the lamp is at 199, and the step to 299 that would cross it is not
    // taken. A net at the same moment lets that one step finish and then holds the lamp. After 2
    // frames the net comes before the first step, so the lamp stays at 0.
    const struct {
        int frame;  // when it happens
        std::function<void()> event;
        const char* track;
    } cases[] = {{4, rise, "0 0 99 199 199 199 199 199 "},
                 {4, net, "0 0 99 199 299 299 299 299 "},
                 {2, net, "0 0 0 0 0 0 0 0 "}};
    WriteGraph("Glint", DashNode(Key("mTargetName", "target") + Key("mSpeed", 100000)));
    for (const auto& [frame, event, track] : cases) {
        // The wall of the first case must be gone by the second, which passes 28000 on its way to
        // 299.
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        std::string actual = Track(lamp, frame);
        event();
        EXPECT_EQ(actual + Track(lamp, 8 - frame), track);
    }
}

TEST_F(MovesTest, DashRunsToItsTargetOrStraightAheadForItsDuration) {
    // No speed is given, so the duration sets the pace: 45500 in 200 ms makes 22750 a frame, and
    // the first step falls in the third frame.
    WriteGraph("Glint", DashNode(Key("mTargetName", "target") + Key("mMoveTime", 200)));
    SetUp();
    Teleport(*crumb, {50000, 0, 0});
    ASSERT_TRUE(Cast(kGlint));
    Step(3);
    EXPECT_EQ(PositionOf(*lamp).x, 45500 / 2) << "half the distance after half the time";
    EXPECT_EQ(DirectionOf(*lamp), LogicVector3::right);

    // With mbMoveToTarget off, speed and duration set the end: 80000 for 500 ms is 40000, five
    // steps of 80 cm, short of the 45500 where a dash to the Crumb stops.
    WriteGraph("Glint", DashNode(Key("mTargetName", "target") + Key("mbMoveToTarget", "false") +
                                 Key("mSpeed", 80000) + Key("mMoveTime", 500)));
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(Track(lamp, 9), "0 0 80 160 240 320 400 400 400 ");
}

// The lamp goes out at 120 cm a frame, turns during the fourth and is home in the seventh. It
// passes the stray both ways, yet the stray loses the same 70 as the Crumb. The neighbour, 2 m to
// the side, loses nothing.
TEST_F(MovesTest, HookRushHitsEachUnitOnceAndReturnsEvenIfInterrupted) {
    neighbourPos = {20000, 0, 50000};
    strayPos = {0, 0, 20000};
    for (int frame = 0; frame < 12; ++frame) {
        SetUp();
        const LogicVector3 home = PositionOf(*lamp);
        Learn(kHookRush);
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = crumb;
        Skill(kHookRush)->CastSkill(aim, SkillInputCastType::AUTO);
        // Pass 0 lets the rush finish and checks path and health. The others stop it after 1 to 11
        // frames, which covers the way out, the way back and the time after it.
        if (frame == 0) {
            EXPECT_EQ(Track(lamp, 8), "120 240 360 334 214 94 0 0 ");
            EXPECT_EQ(Healths(), " 130 200 130");
        } else {
            Step(frame);
            Skill(kHookRush)->StopSkill();
        }
        Step();
        EXPECT_EQ(PositionOf(*lamp), home) << "interrupted in frame " << frame;
    }
}

TEST_F(MovesTest, PushMovesTheUnitBackwardsAndSlowsDown) {
    WriteGraph("Glint", Node("BeatBackAutoMoveNode", 3,
                             Key("mActorName", "target") + Key("mSpeed", 50000) +
                                 Key("mAccSpeed", -50000) + Key("mMoveTime", 1000) + kSkin));
    SetUp();
    // Facing the lamp makes backwards mean away from it, toward larger z.
    Turn(*crumb, {0, 0, -10000});
    ASSERT_TRUE(Cast(kGlint));
    // The speed falls by 50000 a second and reaches zero just as the 1000 ms end. Steps shrink by
    // 5 cm each, from 47.5 to 2.5, giving 547.5, 590, 627.5 and so on to 750, printed without
    // fractions.
    EXPECT_EQ(Track(crumb, 13), "500 500 547 590 627 660 687 710 727 740 747 750 750 ");
    LandInEachFrame(15, {0, 0, 30000});
}

TEST_F(MovesTest, HookPullsItsTargetTowardTheCaster) {
    WriteGraph("Glint", Node("WolfRiderHookNode", 3, Key("mTargetName", "target") + kSkin));
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    // Two pulls of 200 cm bring the Crumb to 100, 1 m in front of the lamp.
    EXPECT_EQ(Track(crumb, 8), "500 500 500 500 500 300 100 100 ");
    LandInEachFrame(10, {0, 0, 26000});
}

TEST_F(MovesTest, HookDoesNotPullImmuneUnits) {
    using enum BuffEffectType;
    WriteGraph("Glint", Node("WolfRiderHookNode", 3, Key("mTargetName", "target") + kSkin));
    for (const auto effect :
         {BUFFEFFECTTYPE_SUPERBODY, BUFFEFFECTTYPE_PHYIMM, BUFFEFFECTTYPE_XSPACE}) {
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        // The effect starts after the cast call, so the hook has to look for immunity while it
        // runs; a check made only during the call would miss it.
        BuffsOf(*crumb).SetBuffCtrlEffect(effect, true);
        EXPECT_EQ(Track(crumb, 8), "500 500 500 500 500 500 500 500 ") << static_cast<int>(effect);
    }
}

/// The neighbour in front of the hero does not end it, and is hit once.
TEST_F(MovesTest, GrappleLineStopsAtAHeroInItsWay) {
    neighbourPos = {0, 0, 12000};
    WriteGraph("Glint",
               Node("EmissionFlueNode", 3,
                    Key("mFlyTargetName", "target") + Key("mGrapFlypeed", 100000) +
                        Key("mActorFlypeed", 100000) + Key("mOutOneName", "met")) +
                   kHit + Node("HitNode", 5, Key("mHitName", "met")),
               {{3, "mHitHeroOutput", 4}, {3, "mHitOtherOutput", 5}});
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 8000);
    SetUp();
    const BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 25000});
    const int health = AttrsOf(*hero).GetHP();
    ASSERT_TRUE(Cast(kGlint));
    // The line advances 100 cm a frame, so the hero at 250 lies within its third step, and the
    // lamp flies to that step's end at 300.
    EXPECT_EQ(Track(lamp, 12), "0 0 0 0 0 0 99 199 300 300 300 300 ");
    EXPECT_LT(AttrsOf(*hero).GetHP(), health);
    EXPECT_EQ(Healths(), " 200 165 200");
}

TEST_F(MovesTest, CasterFliesAlongTheGrappleLine) {
    WriteGraph("Glint",
               Node("EmissionFlueNode", 3,
                    Key("mFlyTargetName", "target") + Key("mGrapFlypeed", 200000) +
                        Key("mActorFlypeed", 100000) + Key("mOutOneName", "met") + kSkin) +
                   kHit,
               {{3, "mHitOtherOutput", 4}});
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 8000);
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    // At 200 cm a frame the line needs three steps for the 500 cm to the Crumb, so the lamp leaves
    // in the seventh frame, then flies at its own 100 cm a frame.
    EXPECT_EQ(Track(lamp, 12), "0 0 0 0 0 0 100 200 300 400 500 500 ");
    EXPECT_EQ(Healths(), " 165 200 200");
    LandInEachFrame(15, {0, 0, 25000});
}

TEST_F(MovesTest, VanishedCasterHitsEachOnceAndReappearsBehindFirstTarget) {
    strayPos = {20000, 0, 50000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 15000);
    WriteGraph(
        "Glint",
        Node("OmnislashNode", 3,
             Key("mFirstName", "target") + Key("mHitTargetName", "met") + Key("mDoTimes", 9) +
                 Key("mTimeout", 5000) + Key("mStopRange", 5000) + kSkin) +
            kHit,
        {{3, "mOutputHit", 4}});
    SetUp();
    Turn(*crumb, {0, 0, -10000});
    HiddenUnits hidden;
    BattleDisplayUtils::Register(&hidden, &display);
    ASSERT_TRUE(Cast(kGlint));
    // WatchHealth counts its times from the start of each call, so the second hit, at 100 below,
    // comes 600 ms after the cast.
    EXPECT_EQ(WatchHealth(5), "500: 165 200 200; ");
    EXPECT_EQ(hidden.actors.size(), 1u);
    // Nine strikes are allowed by mDoTimes, but the move ends after three because each unit is
    // struck once.
    EXPECT_EQ(WatchHealth(10), "100: 165 165 200; 200: 165 165 165; ");
    EXPECT_TRUE(hidden.actors.empty());
    // The Crumb at 50000 faces the origin, so 4500 further on is behind its back.
    EXPECT_EQ(PositionOf(*lamp).z, 54500);
    EXPECT_EQ(DirectionOf(*lamp), DirectionOf(*crumb));
    BattleDisplayUtils::Register(nullptr, &display);

    SetUp();
    const LogicVector3 first = PositionOf(*crumb);
    ASSERT_TRUE(Cast(kGlint));
    Step(6);
    // This puts the first target 40000 from its old place, far beyond the mStopRange of 5000.
    Teleport(*crumb, {0, 0, 90000});
    Step(10);
    EXPECT_EQ(PositionOf(*lamp), first)
        << "the old place of the first target, which is too far away now";
    LandInEachFrame(12, {0, 0, 62000});
}

TEST_F(MovesTest, JumpingAttacksSearchFromTheLastTargetsNewPosition) {
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 15000);
    for (const auto& [kind, strike] : {std::pair("OmnislashNode", "mOutputHit"),
                                       {"ChainLightningNode", "mOutputHit"},
                                       {"ReboundFlyNode", "mOutputHitOne"}}) {
        // One output feeds both the hit and a blink that brings the struck unit to the lamp. A
        // search from the Crumb's old place would still find the neighbour and cost it health.
        WriteGraph(
            "Glint",
            Node(kind, 3,
                 Key("mFirstName", "target") + Key("mStartInputName", "attacker") +
                     Key("mHitTargetName", "met") + Key("mDoTimes", 9) + Key("mTimeout", 5000)) +
                kHit +
                Node("FlashMoveNode", 5, Key("mActorName", "met") + Key("mTargetName", "attacker")),
            {{3, strike, 4}, {3, strike, 5}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        Step(20);
        EXPECT_EQ(Healths(), " 165 200 200") << kind;  // the neighbour is far away now
    }
}

/// A missing target position must not move the unit to the middle of the map.
TEST_F(MovesTest, MissingOrOffMapTargetDoesNotMoveUnitToMapCentre) {
    const std::string blink = Key("mActorName", "attacker") + Key("mTargetName", "nobody");
    WriteGraph(
        "Glint",
        Node("FlashMoveNode", 3, blink) +
            Node("BeatBackAutoMoveNode", 4,
                 Key("mActorName", "target") + Key("mSpeed", 100000) + Key("mMoveTime", 500)),
        {{3, "mOutput", 4}});
    SetUp();
    // Both units stand far from the origin, so a jump to a zero position would show in x or z.
    Teleport(*lamp, {30000, 0, 160000});
    Teleport(*crumb, {30000, 0, 180000});
    Turn(*crumb, {0, 0, -10000});
    ASSERT_TRUE(Cast(kGlint));
    Step(15);
    EXPECT_EQ(PositionOf(*lamp).z, 160000);
    EXPECT_EQ(PositionOf(*crumb).x, 30000);
    // The push still runs after the blink without a target: 100000 for 500 ms adds 50000 to
    // 180000.
    EXPECT_EQ(PositionOf(*crumb).z, 230000);  // off the map
}

TEST_F(MovesTest, BlinkMovesToTheTargetAndRecordsThePosition) {
    WriteGraph(
        "Glint",
        Node("FlashMoveNode", 3, Key("mActorName", "attacker") + Key("mTargetName", "target")) +
            Node("SyncTpPositionNode", 4, Key("mTargetName", "attacker")),
        {{3, "mOutput", 4}});
    // The edge from node 3 to node 4 makes the record follow the blink, so it holds the lamp's new
    // place.
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_EQ(PositionOf(*lamp), PositionOf(*crumb));
    EXPECT_EQ(BlackboardOf(*lamp).GetTPPosRecord(), PositionOf(*crumb));
}

}  // namespace
