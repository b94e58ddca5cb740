/*
 * Tests nodes that strike along lines or from unit to unit: chains, lasers, bolts, rays and
 * tethers. Each test writes a graph in which node 3 is under test and its outputs lead to hit
 * nodes, calls SetUp so that the scene uses it, casts, and compares the healths of crumb,
 * neighbour and stray over time. TetherTest adds delay nodes that stay active as marks of the
 * output by which a tether ended. Reflections are computed directly with LaserBeams, without a
 * cast.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "battle/skills/nodes/LaserBeams.h"
#include "tables/battle/Buffs.h"

namespace {

constexpr int kArc = 12012, kBeam = 13011;

struct BeamTest : CastScene {
    static inline const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" +
                                            Key("mEffectPath", "beam") + Key("mAudioPath", "hum") +
                                            Key("mTrailerEffectPath", "glow") + "</s></f>";
    static inline const std::string kHit = Node("HitNode", 4, Key("mHitName", "struck"));

    /// The screen shows x from -100000 to 100000 and z from -50000 to 100000.
    BeamTest() {
        params.stSceneParams.iScreenWidth = 200000;
        // The upper edge is 10000 + 180000 / 2 = 100000. The lower edge is not the mirror image,
        // -80000, but -50000, on which the expected texts of the reflection test depend.
        params.stSceneParams.iScreenHight = 180000;
        params.stSceneParams.stScreenCenter.z = 10000;
    }
    /// Returns a node with two bolts: one to the Crumb, one to a point 5 m to its right.
    static std::string BoltNode(const std::string& keys) {
        // Directions are in tenths of a degree: 3150 is 315 degrees, or 45 degrees to the right.
        // The second length is 50000 * 1.41421 = 70711, the diagonal to (50000, 50000). The third
        // length has no direction and makes no bolt.
        return Node("LightingBoltNode", 3,
                    Key("m_InParam", "attacker") + Key("m_OutParam", "struck") +
                        Key("mBoltDirList", "0,3150") + Key("mBoltDirLen", "50000,70711,1") + keys +
                        kSkin) +
               kHit;
    }
    // Returns the loss of each unit from its initial 200, for units that WatchHealth does not
    // list.
    std::string HealthLost(const std::vector<BattleActor*>& actors) const {
        std::string lost;
        for (const BattleActor* actor : actors)
            lost += " " + std::to_string(200 - AttrsOf(*actor).GetHP());
        return lost;
    }
};

TEST_F(BeamTest, ArcJumpsToTheNearestNewTargetUpToFiveTargets) {
    strayPos = {58000, 0, 50000};
    SetUp();
    std::vector<BattleActor*> others;
    // The units stand in a row at x 0, 10000, 22000, 34000, 46000 and 58000. These three are
    // created out of order, so a jump by order of creation would differ from one by distance. The
    // stray at 58000 is the sixth and must stay unhurt.
    for (const int x : {46000, 22000, 34000})
        others.push_back(Put(BattleTeamType::RED, kCrumb, {x, 0, 50000}));
    Learn(kArc);
    ASSERT_TRUE(Cast(kArc));
    EXPECT_EQ(Healths(), " 130 200 200");
    EXPECT_EQ(WatchHealth(40), "300: 130 130 200; ");
    EXPECT_EQ(HealthLost(others), " 70 70 70");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(BeamTest, ChainLightningCleansUpAndJumpsOnFromKilledUnits) {
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 30000);
    WriteGraph("Glint",
               Node("ChainLightningNode", 3,
                    Key("mStartInputName", "attacker") + Key("mFirstName", "target") +
                        Key("mHitTargetName", "struck") + Key("mDoTimes", "5") +
                        Key("mTimeout", "3000") + kSkin) +
                   kHit,
               {{3, "mOutputHit", 4}});
    CheckCleanup(12);

    // It also jumps on from units that it kills.
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 30000, 50000);
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(40), "300: 0 200 200; 500: 0 0 200; 600: 0 0 0; ");
}

TEST_F(BeamTest, JumpingAttacksSkipImmuneUnits) {
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 30000);
    for (const auto& [kind, strike] : {std::pair("ChainLightningNode", "mOutputHit"),
                                       {"OmnislashNode", "mOutputHit"},
                                       {"ReboundFlyNode", "mOutputHitOne"}}) {
        WriteGraph("Glint",
                   Node(kind, 3,
                        Key("mStartInputName", "attacker") + Key("mFirstName", "target") +
                            Key("mHitTargetName", "struck") + Key("mDoTimes", "2") +
                            Key("mTimeout", "3000")) +
                       kHit,
                   {{3, strike, 4}});
        SetUp();
        // Both immunities are set, so the test does not depend on the kind of damage. They must
        // follow SetUp, which resets the units.
        for (const auto immunity :
             {BuffEffectType::BUFFEFFECTTYPE_PHYIMM, BuffEffectType::BUFFEFFECTTYPE_MGCIMM})
            BuffsOf(*neighbour).SetBuffCtrlEffect(immunity, true);
        ASSERT_TRUE(Cast(kGlint));
        Step(40);
        // The neighbour is 1 m from the crumb and the stray 2 m, so without the immunity the
        // second of the two strikes would go to the neighbour.
        EXPECT_EQ(Healths(), " 165 200 165") << kind;
    }
}

TEST_F(BeamTest, BeamHitsAllOnItsLineThreeTimes) {
    strayPos = {0, 0, 70000};
    SetUp();
    Learn(kBeam);
    // Each hit takes the full attack. With 60, three hits leave 20, while the usual 70 would kill
    // on the third hit and hide its exact damage.
    AttrsOf(*lamp).AttrOpeSet(ResAttrType::EN_ATTR_ATK, 60, ATTRADDTYPE::ATTRADD_BASE);
    SkillTriggerParam aim;
    aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    aim.targetActor = crumb;
    Skill(kBeam)->CastSkill(aim, SkillInputCastType::AUTO);  // a lamp cannot pay the costs
    // The lamp gathers light first.
    EXPECT_EQ(WatchHealth(20), "200: 140 200 140; 300: 80 200 80; 500: 20 200 20; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(BeamTest, ALaserTurnsAboutItsMiddle) {
    strayPos = {60000, 0, 25000};
    neighbourPos = {-30000, 0, 55000};
    WriteGraph("Glint",
               Node("MultiSegmentLaserNode", 3,
                    Key("mInputName", "target") + Key("mBaseCount", "1") + Key("mWidth", "5000") +
                        Key("mBRot", "true") + Key("mBClockwise", "true") +
                        Key("mRotSpeed", "900000") + Key("mImmedWork", "true") +
                        Key("mHitInterVal", "500") + Key("mOutName", "struck") + kSkin) +
                   kHit,
               {{3, "mInterValOutputFinish", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    random->next = {25000, 25000};
    // The positions fit a laser with its middle at (0, 0, 25000) that turns by 45 degrees between
    // hits. It first lies along x, through the stray at z 25000. After 45 degrees it passes the
    // neighbour, 30000 to the left of the middle and 30000 above it, and after 90 degrees the
    // crumb straight above.
    EXPECT_EQ(WatchHealth(30), "300: 200 200 130; 700: 200 130 130; 1200: 130 130 130; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(14);
}

/// The laser hits at its start and at its end.
TEST_F(BeamTest, LaserHitsUnitsWithinItsConfiguredWidth) {
    for (const auto& [width, expected] : {std::pair(5000, "300: 130 200 200; 700: 60 200 200; "),
                                          {30000, "300: 130 130 200; 700: 60 60 200; "}}) {
        // The interval of 9000 ms never elapses within 500 ms, so the two hits come from
        // mImmedWork and from the finish output, which has its own hit node. The neighbour is
        // 10000 beside the line: outside a width of 5000, but inside one of 30000, which reaches
        // 15000 to each side.
        WriteGraph("Glint",
                   Node("MultiSegmentLaserNode", 3,
                        Key("mBSingleMode", "true") + Key("mSingleModeInputStartName", "attacker") +
                            Key("mSingleModeInputEndName", "target") + Key("mWidth", width) +
                            Key("mDuration", 500) + Key("mImmedWork", "true") +
                            Key("mHitInterVal", 9000) + Key("mOutName", "struck")) +
                       kHit + Node("HitNode", 5, Key("mHitName", "struck")),
                   {{3, "mInterValOutputFinish", 4}, {3, "mOutputFinish", 5}});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(12), expected) << width;
    }
}

TEST_F(BeamTest, BeamsReflectAtScreenEdges) {
    const ScreenRect screen(*battle);
    // Extends a beam to the edges of the screen, adds two reflections and returns all segments in
    // thousands. With alsoAtStart, the beam is also extended and reflected backwards, and the
    // segments of both ends alternate in the list.
    const auto beams = [&](bool alsoAtStart) {
        SegmentLaserInfo beam;
        beam.endPos = {50000, 0, 20000};
        LaserBeams::ExtendBeam(screen, beam, alsoAtStart);
        LaserBeams::List all{beam};
        LaserBeams::AddReflections(screen, all, 2, alsoAtStart);
        std::string text;
        const auto at = [](const LogicVector3& v) {
            // Rounds to the nearest thousand. Integer division cuts towards zero, so the offset
            // first makes the number positive: -49800 gives 950700 / 1000 - 1000 = -50, where
            // (-49800 + 500) / 1000 would give -49.
            const auto rounded = [](int k) {
                return std::to_string((k + 1'000'500) / 1000 - 1000);
            };
            return rounded(v.x) + "," + rounded(v.z);
        };
        for (const auto& each : all) text += at(each.startPos) + ">" + at(each.endPos) + " ";
        return text;
    };
    // The beam rises 0.4 for each 1 in x, so it meets the right edge at (100, 40). Reflected, it
    // needs 150 in x for the remaining 60 up to the top, which gives (-50, 100), and then falls by
    // 20 until it meets the left edge at (-100, 80).
    EXPECT_EQ(beams(false), "0,0>100,40 100,40>-50,100 -50,100>-100,80 ");
    EXPECT_EQ(beams(true),
              "-100,-40>100,40 100,40>-50,100 -100,-40>-75,-50 -50,100>-100,80 -75,-50>100,20 ");
}

TEST_F(BeamTest, BoltTipsHitEachUnitTheyPassOnce) {
    // The neighbour is 25000 from the bolt to the crumb and 25000 / 1.414 = 17678 from the
    // diagonal one, both more than the radius of 15000. The stray stands right on the diagonal.
    neighbourPos = {25000, 0, 50000};
    strayPos = {30000, 0, 30000};
    WriteGraph("Glint", BoltNode(Key("m_BoltRadius", "15000") + Key("m_BoltSpeed", "50000")),
               {{3, "mBoltHitOutput", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(40), "800: 200 200 130; 1100: 130 200 130; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(18);
}

TEST_F(BeamTest, LinkedBoltsHitUnitsBetweenThem) {
    // The expected hits fit a link between tips that have flown equally far. When the first bolt
    // ends at the crumb after 50000, the second tip is at (35355, 35355). At x 18000 the link is
    // then at z 42544, close to the stray, while it passes the neighbour at more than 9000. A link
    // between the final ends would run along z 50000 and hit the neighbour instead.
    neighbourPos = {25000, 0, 50000};
    strayPos = {18000, 0, 43000};
    WriteGraph("Glint",
               BoltNode(Key("m_bLinkBolt", "true") + Key("mHitBoxH", "10000") +
                        Key("m_BoltSpeed", "100000")),
               {{3, "mHitOutput", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(40), "800: 130 200 130; ");
}

TEST_F(BeamTest, LightningFiresItsHitAndFinishOutputs) {
    const std::string keys = Key("mHitName", "target");
    WriteGraph("Glint",
               Node("LightningNode", 3,
                    Key("mHitTargetName", "target") + Key("mTimeout", "1000") + kSkin) +
                   Node("HitNode", 4, keys) + Node("HitNode", 5, keys),
               {{3, "mOutputHit", 4}, {3, "mOutputFinish", 5}});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(40), "300: 130 200 200; 500: 60 200 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(8);
}

TEST_F(BeamTest, RayTurnsWithItsCasterAndHitsUnitsInIt) {
    neighbourPos = {50000, 0, 0};
    WritePhase(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 60000);
    WriteGraph("Glint",
               Node("RectRayNode", 3,
                    Key("mStartVarName", "attacker") + Key("mRotateSpeed", "180") +
                        Key("mTimeout", "2500") + Key("mHitInterVal", "1000") +
                        Key("mOutOneName", "struck") + kSkin) +
                   kHit,
               {{3, "mOutputOne", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(13), "1200: 165 200 200; ");
    // Sends one input event that asks to turn right, with param1 as the flag for turning, and lets
    // one step pass. At 180 degrees per second a step turns by at most 18 degrees, so after three
    // calls the lamp must still be between its old direction and the right.
    const auto steer = [this](bool turn) {
        BattleActorEventArgs_SkillEvent aim;
        aim.eventType = SkillEventType::INPUT_CHANGEDIR;
        aim.param1 = turn;
        aim.param_dir = LogicVector3::right;
        Skill(kGlint)->OnSendInputSkillEvent(aim);
        Step();
    };
    steer(true);
    steer(false);
    steer(true);
    EXPECT_GT(DirectionOf(*lamp).x, 0);
    EXPECT_GT(DirectionOf(*lamp).z, 0);
    // The second hit falls 1000 ms after the first: 100 ms left of the first watch, 300 ms of
    // steering and 600 ms here. By now the ray points right, so it hits the neighbour and no
    // longer the crumb.
    EXPECT_EQ(WatchHealth(40), "600: 165 165 200; ");
    EXPECT_EQ(DirectionOf(*lamp).ToString(), LogicVector3::right.ToString());
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(8);
}

TEST_F(BeamTest, NothingDividesByZero) {
    // Holds the input names of all the kinds below, so that each node finds its units and gets as
    // far as its calculations with the zero values.
    const std::string names = Key("mFirstName", "target") + Key("mStartInputName", "attacker") +
                              Key("mInputName", "target") + Key("mHitTargetName", "target") +
                              Key("m_InParam", "attacker") + Key("mStartVarName", "attacker") +
                              Key("mVarName", "target");
    const std::string zeros = Key("mEffectFlySpeed", "0") + Key("mDuration", "0") +
                              Key("mBRot", "true") + Key("mBRefracted", "true") +
                              Key("mBaseCount", "2") + Key("mBoltDirList", "0,900") +
                              Key("mBoltDirLen", "0,0") + Key("mCanTurn", "true");
    for (const std::string kind :
         {"ChainLightningNode", "MultiSegmentLaserNode", "LightingBoltNode", "LightningNode",
          "RectRayNode", "ShacklesNode", "ChainLockNode"}) {
        WriteGraph("Glint", Node(kind, 3, names + zeros));
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        Step(12);
        EXPECT_EQ(PoolObjectsInUse(), 0) << kind;
    }
    // The word means "variable". A message with it would show that a node lacked an input, and
    // then the zero values would not have been tested.
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("变量")));
}

// Runs tethers between the lamp and the crumb and checks whether they last until their timeout or
// break before it.
struct TetherTest : BeamTest {
    /// Writes a buff of 5 s for each of these effects, with the effect's number as its id.
    TetherTest() {
        std::vector<ResBuffDescExport> buffs;
        for (const auto effect :
             {BuffEffectType::BUFFEFFECTTYPE_SNEER, BuffEffectType::BUFFEFFECTTYPE_NETTRAP,
              BuffEffectType::BUFFEFFECTTYPE_MINDCTR}) {
            ResBuffDescExport& buff = buffs.emplace_back();
            buff.m_iBuffID = static_cast<int>(effect);
            buff.m_iGroupID = static_cast<int>(effect);
            buff.m_iContinueTime = 5000;
            buff.m_iStackAmount = 1;
            buff.m_iDoAmount = 1;
            buff.m_EffectInfos[0].m_chType = static_cast<int8_t>(effect);
        }
        rows.Write(buffs);
    }
    void AttachEffect(BattleActor* actor, BuffEffectType effect) {
        const int id = static_cast<int>(effect);
        EXPECT_TRUE(
            BuffsOf(*actor).AttachBuff({.normalBuffId = id, .heroBuffId = id, .giver = lamp}));
    }
    /// Returns the Crumb's health, and whether the tether held until its end.
    std::string RunTether(const std::string& kind, const std::string& keys,
                          const std::function<void()>& meanwhile) {
        // The delay of 9000 ms is much longer than the run, so the delay node that was started is
        // still active at the end and tells which output fired.
        const std::string hold = Key("mDelayTime", "9000");
        WriteGraph("Glint",
                   Node(kind, 3,
                        Key("mVarName", "target") + Key("mHitInterVal", "400") +
                            Key("mTimeout", "900") + keys + kSkin) +
                       Node("HitNode", 4, Key("mHitName", "target")) + Node("DelayNode", 5, hold) +
                       Node("DelayNode", 6, hold),
                   {{3, "mOutputFinish3", 4}, {3, "mOutputFinish", 5}, {3, "mOutputFinish2", 6}});
        SetUp();
        EXPECT_TRUE(Cast(kGlint));
        // The tether starts after these two steps, so meanwhile acts before its first hit.
        // Undisturbed, it hits after 400 and 800 ms and ends after 900 ms, within the twelve steps
        // that follow: 200 - 2 * 70 = 60.
        Step(2);
        meanwhile();
        Step(12);
        std::string result = std::to_string(AttrsOf(*crumb).GetHP());
        for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
            for (const BaseNode* node : cast->GetRunTimeFlow()->GetActiveNodeList()) {
                if (node->GetNodeId() == 5) result += " held";
                if (node->GetNodeId() == 6) result += " broke";
            }
        return result;
    }
};

TEST_F(TetherTest, HoldsUntilRangeOrStatusBreaksIt) {
    const auto nothing = [] {};
    const auto taunted = [this] {
        AIOf(*lamp).GetActorAIVision()->LockTarget(crumb, AILockTargetType::LOCK_NORMAL);
        AttachEffect(lamp, BuffEffectType::BUFFEFFECTTYPE_SNEER);
    };
    const auto netted = [this] { AttachEffect(crumb, BuffEffectType::BUFFEFFECTTYPE_NETTRAP); };
    const auto charmed = [this] { AttachEffect(crumb, BuffEffectType::BUFFEFFECTTYPE_MINDCTR); };
    const auto apart = [this] {
        Step(2);
        // Without a buffer length the limit is 90000 + 10000 = 100000, and 115000 breaks the
        // tether. A buffer of 20000 is added on top and makes it 120000, which holds.
        Teleport(*crumb, {0, 0, 115000});  // the lamp's range is 90000, a tether's 10000 more
    };
    EXPECT_EQ(RunTether("ShacklesNode", "", nothing), "60 held");
    EXPECT_EQ(RunTether("ShacklesNode", "", apart), "200 broke");
    EXPECT_EQ(RunTether("ShacklesNode", Key("mBufferLength", 20000), apart), "60 held");
    EXPECT_EQ(RunTether("ShacklesNode", "", taunted), "200 broke");
    EXPECT_EQ(RunTether("ContinuityAtkNode", "", taunted), "60 held");
    EXPECT_EQ(RunTether("ShacklesNode", "", netted), "60 held");
    EXPECT_EQ(RunTether("ShacklesNode", Key("mBreakByNetTrap", "true"), netted), "200 broke");
    EXPECT_EQ(RunTether("MindCtrlNode", "", nothing), "200 broke");
    // This kind lasts only while the crumb bears the control effect, which is why it breaks when
    // nothing is done. It causes no hits at its interval, so the health stays at 200.
    EXPECT_EQ(RunTether("MindCtrlNode", "", charmed), "200 held");
}

TEST_F(TetherTest, BreaksWhenEitherUnitIsDisabledImmuneOrDead) {
    using enum BuffEffectType;
    // The units are given as pointers to members and looked up when the lambda runs, because
    // RunTether sets up the scene first and a pointer taken here could be out of date. A net on
    // the lamp breaks the tether by itself, while one on the crumb does so only with
    // mBreakByNetTrap.
    for (const auto& [who, effect] : {std::pair(&TetherTest::lamp, BUFFEFFECTTYPE_SWIM),
                                      {&TetherTest::lamp, BUFFEFFECTTYPE_FEAR},
                                      {&TetherTest::lamp, BUFFEFFECTTYPE_NETTRAP},
                                      {&TetherTest::lamp, BUFFEFFECTTYPE_MINDCTR},
                                      {&TetherTest::crumb, BUFFEFFECTTYPE_XSPACE},
                                      {&TetherTest::crumb, BUFFEFFECTTYPE_PHYIMM}})
        EXPECT_EQ(RunTether("ShacklesNode", "",
                            [&, who = who, effect = effect] {
                                BuffsOf(*(this->*who)).SetBuffCtrlEffect(effect, true);
                            }),
                  "200 broke")
            << static_cast<int>(effect);
    EXPECT_EQ(RunTether("ShacklesNode", "", [this] { Kill(*crumb); }), "200 broke");
}

TEST_F(TetherTest, TurnsItsCasterAndCleansUpAfterwards) {
    WriteGraph("Glint",
               Node("ShacklesNode", 3,
                    Key("mVarName", "target") + Key("mTimeout", "900") + Key("mCanTurn", "true") +
                        Key("mRotateSpeed", "90") + Key("mAudioPath", "rattle") + kSkin));
    ASSERT_TRUE(Cast(kGlint));
    Teleport(*crumb, {50000, 0, 0});
    Step(5);
    // Three of the five steps turn the lamp: 90 * 0.3 = 27 degrees, whose sine gives 4540 for a
    // direction of length 10000. The range from 3900 to 4700 allows for about 23 to 28 degrees.
    EXPECT_NEAR(DirectionOf(*lamp).x, 4300, 400);  // a little less than 27 degrees
    CheckCleanup(12);
}

TEST_F(TetherTest, ChainsHitNearbyUnitsUpToTheirLimit) {
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 60000);
    // Writes a chain that hits every 500 ms. The limit counts the units of one strike and not of
    // the whole cast: below, a limit of 5 allows six hits in three strikes.
    const auto chain = [this](int maxHits) {
        WriteGraph("Glint",
                   Node("ChainLockNode", 3,
                        Key("mOutName", "struck") + Key("mHitInterVal", "500") +
                            Key("mTimeout", "1300") + Key("mHitMaxNum", maxHits) + kSkin) +
                       kHit,
                   {{3, "mOutputHit", 4}});
    };
    chain(1);
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(5), "300: 165 200 200; ");
    chain(5);
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(5), "300: 165 165 200; ");
    Teleport(*crumb, strayPos);
    Teleport(*stray, {0, 0, 30000});
    // Targets are chosen anew at each strike. The crumb has left and keeps 165, the stray has come
    // within reach and loses 35 twice, and the neighbour is hit in all three strikes.
    EXPECT_EQ(WatchHealth(40), "300: 165 130 165; 800: 165 95 130; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    CheckCleanup(16);
}

}  // namespace
