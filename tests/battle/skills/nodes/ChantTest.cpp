/*
 * Casts one skill whose graph begins with a chant or attack node and checks when the outputs fire,
 * judged by the health that hit nodes behind them take away. Write puts the graph and the timing
 * row in place and then sets up the battle, so it has to run before Cast; a further SetUp gives
 * the same graph a fresh battle. Time advances in frames of 100 ms and a strike takes 35 of 200
 * health. WatchHealth lists the frames in which health changed, timed from the start of the watch
 * and not from the cast.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

/// Glint is a chant here: 300 ms of fore-swing, 1000 ms in total.
struct ChantTest : CastScene {
    // Strikes the unit stored as `target`. The ID is fixed at 3, so a graph that uses this node
    // links to 3 and gives that ID to no other node.
    static inline const std::string kHit = Node("HitNode", 3, Key("mHitName", "target"));
    static inline const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" +
                                            Key("mEffectPath", "glow") + Key("mAudioPath", "hum") +
                                            "</s></f>" + Key("mAnimName", "chant");

    // `nodes` must contain a node with ID 2, because StartNode 1 is linked to it here. `links`
    // holds only the connections after that one.
    void Write(const std::string& nodes, std::vector<GraphLink> links,
               SkillBeforeRollType foreSwing = {}, SkillAutoBreakType brokenBy = {}) {
        links.insert(links.begin(), {1, "mOutput", 2});
        rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                        GraphText("<StartNode ID='1'/>" + nodes, links));
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 10000);
        // Works on a copy of the existing row, so the fields not set below keep their values.
        ResSkillDescExport row = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_chHasChat = row.m_chHasAtkRoll = 1;
        row.m_chSkillBeforeRollType = static_cast<int8_t>(foreSwing);
        row.m_chSkillAutoBeakType = static_cast<int8_t>(brokenBy);
        row.m_iSkillBeforeRollTime = 300;
        row.m_iSkillAtkTime = 400;
        row.m_iSkillChatTime = 1000;
        rows.Write<ResSkillDescExport>({row});
        SetUp();
    }
    /// Interrupts the cast, as a stun does.
    void Interrupt() {
        lamp->OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_DEBUFF);
    }
    // Both phases have to be over, since a cast could be left hanging in either of them.
    bool IsIdle() const {
        return !AIOf(*lamp).IsSkillChatting() && !AIOf(*lamp).IsSkillBeforeRoll();
    }
};

TEST_F(ChantTest, PulsesUntilCompletedOrInterrupted) {
    Write(Node("ChantNode", 2, Key("mInterTime", "300") + kSkin) + kHit, {{2, "mOutput1", 3}});
    ASSERT_TRUE(Cast(kGlint));
    // Pulses come at multiples of mInterTime: 300, 600 and 900. The next one would be due at 1200,
    // after the chant's 1000 ms, so health stays at 200 - 3 * 35 = 95.
    EXPECT_EQ(WatchHealth(24), "300: 165 200 200; 600: 130 200 200; 900: 95 200 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    EXPECT_TRUE(IsIdle());

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_FALSE(IsIdle());
    Interrupt();
    EXPECT_TRUE(IsIdle());
    // The pulse due at 600 ms must not come after the interruption at 400 ms.
    EXPECT_EQ(WatchHealth(10), "");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    EndInEachFrame(12);
}

/// 1000 ms, scaled to 150 %, minus a fifth by the rune.
TEST_F(ChantTest, TeamRuneShortensTheChant) {
    Write(Node("ChantNode", 2, Key("mChatTimeScale", 150) + kSkin) + kHit, {{2, "mOutput2", 3}});
    TeamCreateDataParam data;
    // The value counts in ten-thousandths: 1000 ms * 1.5 = 1500 ms, and 1500 ms * (1 - 0.2) = 1200
    // ms, when mOutput2 reports the completed chant.
    data.stTeamRuneAttrs[static_cast<size_t>(ResTeamRuneAttrType::TEAMRUNE_LOWERTPTIME)][0] = {
        ATTRADDTYPE::ATTRADD_BASE, -2000};
    lamp->GetBattleTeam()->GetTeamRuneMgr()->OnInit(&data);
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(20), "1200: 165 200 200; ");
    End();  // before `data` is destroyed
}

TEST_F(ChantTest, AttackFiresItsOutputsAtTheConfiguredTimes) {
    std::string nodes =
        Node("AttackNode", 2, Key("mHitTime", 400) + Key("mFinishTime", 500) + kSkin);
    std::vector<GraphLink> links;
    for (const char* output :
         {"mOutputStart", "mOutputQianyao", "mOutputHit", "mOutputFinish", "mOutputBreaken"}) {
        // Taken before the link is added, so the five outputs get the hit nodes 3 to 7 in list
        // order.
        const int id = 3 + static_cast<int>(links.size());
        nodes += Node("HitNode", id, Key("mHitName", "target"));
        links.push_back({2, output, id});
    }
    Write(nodes, links);
    ASSERT_TRUE(Cast(kGlint));
    // mOutputStart has already fired inside Cast, before any frame. The end of the fore-swing
    // follows at 300 ms, the hit at 400 ms and the finish one frame after its 500 ms.
    // mOutputBreaken stays silent in a cast that runs to its end, so four strikes leave 200 - 4 *
    // 35 = 60.
    EXPECT_EQ(Healths(), " 165 200 200");
    EXPECT_EQ(WatchHealth(24), "300: 130 200 200; 400: 95 200 200; 600: 60 200 200; ");
    EXPECT_TRUE(IsIdle());
    EXPECT_EQ(PoolObjectsInUse(), 0);

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(3);
    Skill(kGlint)->StopSkill();  // fires the output for the break, then the one for the end
    // Two strikes up to 300 ms left 130. The stop adds two more within the call itself, without
    // another frame: 130 - 2 * 35 = 60.
    EXPECT_EQ(Healths(), " 60 200 200");
    EXPECT_TRUE(IsIdle());
    EndInEachFrame(7);
}

/// The attack ends after 500 ms plus 300 ms that the caster's skills gain during it. The hit
/// follows one frame later.
TEST_F(ChantTest, SkillAttributeExtendsAttackDuration) {
    Write(Node("AttackNode", 2,
               Key("mFinishTime", 500) +
                   Key("mSkillDurationLabelType", "SKILL_DESCATTRTYPE_FIREBALL") +
                   Key("mSkillDurationAttrType", "EN_SKILLATTR_STUN_TIME")) +
              kHit,
          {{2, "mOutputFinish", 3}});
    ASSERT_TRUE(Cast(kGlint));
    Step(2);
    // Added while the attack is running, so a duration fixed at the start would miss it. The
    // strike is due 500 + 300 + 100 = 900 ms after the cast, which is 700 in a watch that begins
    // at 200.
    AttrsOf(*lamp).AttrOpeAdd(SkillDescType::SKILL_DESCATTRTYPE_FIREBALL,
                              ResSkillAttrType::EN_SKILLATTR_STUN_TIME, 300,
                              ATTRADDTYPE::ATTRADD_UPADD);
    EXPECT_EQ(WatchHealth(10), "700: 165 200 200; ");
}

/// The cast strikes once when the player stops it, and twice when an enemy interrupts it.
TEST_F(ChantTest, DistinguishesPlayerStopFromInterruption) {
    Write(Node("ChantNode", 2, "") + kHit + Node("HitNode", 4, Key("mHitName", "target")) +
              Node("HitNode", 5, Key("mHitName", "target")),
          {{2, "mOutput3", 3}, {2, "mOutput4", 4}, {2, "mOutput4", 5}});
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    BattleActorEventArgs_SkillEvent stop;
    stop.eventType = SkillEventType::SKILLFLOW_AUTOSTOPCHAT;
    Skill(kGlint)->OnSendInputSkillEvent(stop);
    // The player's stop takes effect in the next frame, through mOutput3.
    EXPECT_EQ(WatchHealth(20), "100: 165 200 200; ");
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    Interrupt();
    // An interruption fires mOutput4 at once, so no step is needed. Its two links give 200 - 2 *
    // 35 = 130.
    EXPECT_EQ(Healths(), " 130 200 200");
}

/// The fore-swing ends after 200 ms instead of the row's 300 ms. With mbSkillEndNotify, the whole
/// cast ends with it.
TEST_F(ChantTest, AGraphCanEndItsForeSwing) {
    // With "false" the attack goes on. Its 2000 ms are longer than the 1000 ms stepped here, so
    // one cast is still active at the end; with "true" none is.
    for (const auto& [endsAll, castsLeft] : {std::pair("false", 1), {"true", 0}}) {
        Write(Node("AttackNode", 2, Key("mFinishTime", 2000)) +
                  Node("DelayNode", 3, Key("mDelayTime", 200)) +
                  Node("DynamicQianyaoNode", 4, Key("mbSkillEndNotify", endsAll)) +
                  Node("HitNode", 5, Key("mHitName", "target")) +
                  Node("HitNode", 6, Key("mHitName", "target")),
              {{2, "mOutputStart", 3},
               {3, "mOutput", 4},
               {4, "mOutput", 5},
               {2, "mOutputQianyao", 6}},
              SkillBeforeRollType::SKILLBEFOREROLLTYPE_DYNTIME);
        ASSERT_TRUE(Cast(kGlint));
        Step();
        EXPECT_FALSE(IsIdle());
        EXPECT_EQ(WatchHealth(1), "100: 165 200 200; ");
        EXPECT_TRUE(IsIdle());
        // Watches past 300 ms, the time in the row, where a fore-swing that ended a second time
        // would strike again.
        EXPECT_EQ(WatchHealth(8), "");
        EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), castsLeft);
    }
}

/// The interruption moves the caster. That interrupts the same chant again.
TEST_F(ChantTest, MoveStartedByAnInterruptionCleansUp) {
    Write(
        Node("ChantNode", 2, Key("mInterTime", "0")) +
            Node("FlashMoveNode", 3, Key("mActorName", "attacker") + Key("mTargetName", "target")),
        {{2, "mOutput4", 3}}, {}, SkillAutoBreakType::SKILLAUTOBREAKTYPE_LV3);
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    Interrupt();
    // The caster has arrived without another frame, so the move runs while the interruption is
    // still being handled.
    EXPECT_EQ(PositionOf(*lamp).z, PositionOf(*crumb).z);
    Step(3);
    EXPECT_TRUE(IsIdle());
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(ChantTest, ChantOnAUnitBreaksWhenItMovesOutOfRange) {
    Write(Node("RangeChantNode", 2, Key("mTargetName", "target") + kSkin) + kHit,
          {{2, "mOutput2", 3}});
    // The limit is inclusive: at 90000, which is 9 m, the chant completes, and one unit more
    // breaks it without a strike.
    for (const int reach : {90000, 90001}) {
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        Step(5);
        Teleport(*crumb, {0, 0, reach});
        EXPECT_EQ(WatchHealth(20), reach == 90000 ? "500: 165 200 200; " : "");
        EXPECT_TRUE(IsIdle());
        EXPECT_EQ(PoolObjectsInUse(), 0);
    }
}

TEST_F(ChantTest, AWaveTravelsWhileTheChantLasts) {
    // Puts the stray 3 m along the 5 m to the Crumb. After 600 of 1000 ms the wave has covered
    // three fifths of the way, so an early end strikes the stray, while a completed chant strikes
    // the Crumb and its neighbour.
    strayPos = {0, 0, 30000};
    // Searches around the wave's position and hits each unit found. The IDs are parameters because
    // the graph needs one such pair for the completed chant and one for the broken one.
    const auto strike = [](int search, int hit) {
        return Node("RangeSearchNode", search,
                    Key("mCenterPosName", "wave") + Key("mOutOneName", "struck")) +
               Node("HitNode", hit, Key("mHitName", "struck"));
    };
    Write(Node("TechShockWaveChatNode", 2,
               Key("mTargetPosName", "wave") + Key("mInterTime", "250") + kSkin) +
              strike(3, 4) + strike(5, 6),
          {{2, "mOutput2", 3}, {3, "mOutputOne", 4}, {2, "mOutput3", 5}, {5, "mOutputOne", 6}});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(15), "1000: 165 165 200; ");

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(6);
    Interrupt();
    EXPECT_EQ(Healths(), " 200 200 165");
    EXPECT_TRUE(IsIdle());

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(5);
    // The chant notices the silence in the next frame, at 600 ms, so the wave strikes in the same
    // place as after the interruption above.
    BuffsOf(*lamp).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SILENT, true);
    EXPECT_EQ(WatchHealth(15), "100: 200 200 165; ");
    EndInEachFrame(12);
}

}  // namespace
