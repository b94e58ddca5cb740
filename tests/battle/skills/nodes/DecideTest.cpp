#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

constexpr int kKeen = 3009;  // a buff that the lamp has

struct DecideTest : CastScene {
    /// Runs one node 300 ms after the cast. Each output notes its own name in the flow.
    void Run(const std::string& kind, const std::string& keys) {
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 12000);
        std::string nodes = Node(kind, 3, keys);
        std::vector<GraphLink> links;
        const auto known = NodeKind::Find(kind)->makeTemplate();
        for (const char* output :
             {"mOutput", "mOutput0", "mOutput1", "mOutput2", "mOutput3", "mOutput4", "mNoHitOutput",
              "mSuccessOutput", "mOutputTimeout", "mOutputOne", "mLoopEndOutput"}) {
            if (!known->FindOutput(output)) continue;
            const int id = 4 + static_cast<int>(links.size());
            nodes += Node("SetFlowVarNode", id,
                          Key("mEInSetVarMode", "E_GLOBAL_VAR") + Key("mInParam", "attacker") +
                              Key("mESetVarMode", "E_GLOBAL_VAR") + Key("mOutParam", output));
            links.push_back({3, output, id});
        }
        Graph("Glint", nodes, links);
        SetUp();
        BuffsOf(*lamp).AttachBuff({.normalBuffId = kKeen, .heroBuffId = kKeen, .giver = lamp});
        ASSERT_TRUE(Cast(kGlint));
        Step(2);
        chance->drawn.clear();
    }
    /// The outputs that fired so far.
    std::string Fired() const {
        std::string fired;
        for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
            for (const auto& var : cast->GetRunTimeFlow()->GetFlowVarContainer().GetVars())
                if (var.key[0] == 'm') fired.append(var.key) += " ";
        return fired;
    }
};

const std::string kTarget = Key("mVarName", "target"), kCaster = Key("mVarName", "attacker");

TEST_F(DecideTest, BranchesByWhatAUnitIs) {
    const struct {
        const char* kind;
        std::string keys, fired;
    } cases[] = {
        {"HpCompareNode", kTarget + Key("nOtherHp", 199), "mOutput "},
        {"HpCompareNode", kTarget + Key("nOtherHp", 200), "mOutput1 "},
        {"HpCompareNode", kTarget + Key("nOtherHp", 10001) + Key("nHpType", 1), "mOutput2 "},
        {"MpCompareNode", kTarget, "mOutput1 "},
        {"BuffCompareNode", kCaster + Key("iBuffGroupID", kKeen), "mOutput "},
        {"BuffCompareNode", kTarget + Key("iBuffGroupID", kKeen), "mOutput1 "},
        {"BuffLayerCompareNode", kCaster + Key("iBuffGroupID", kKeen), "mOutput1 "},
        {"BuffLayerCompareNode", kTarget + Key("iBuffGroupID", kKeen), "mOutput3 "},
        {"BuffLayerCompareNode", kCaster + Key("iBuffGroupID", kKeen) + Key("iBuffLayer", 0),
         "mOutput "},
        {"BuffLayerCompareNode", kCaster + Key("iBuffGroupID", kKeen) + Key("iBuffLayer", 2),
         "mOutput2 "},
        {"MpCompareNode", kTarget + Key("nOtherMp", -1), "mOutput "},
        {"MpCompareNode", kTarget + Key("nOtherMp", 1), "mOutput2 "},
        {"SkillEnergyCompareNode", kTarget + Key("nCompareVal", -1), "mOutput "},
        {"SkillEnergyCompareNode", kTarget + Key("nCompareVal", 0), "mOutput1 "},
        {"SkillPtCompareNode", kCaster + Key("nSkillGroupId", kGlint) + Key("nCompareVal", -1),
         "mOutput "},
        {"SkillPtCompareNode", kCaster + Key("nSkillGroupId", kGlint) + Key("nCompareVal", 1),
         "mOutput2 "},
        {"SkillEnergyCompareNode", kTarget + Key("nCompareVal", 1), "mOutput2 "},
        {"SkillPtCompareNode", kCaster + Key("nSkillGroupId", kGlint), "mOutput1 "},
        {"TargetTypeCompareNode", kTarget, "mOutput2 "},
        {"TargetTypeCompareNode", kCaster, "mOutput3 "},
        {"ActorMoveTypeCompareNode", kTarget, "mOutput "},
        {"SkillTargetCompareNode", kCaster, "mOutput "},
        {"SkillTargetCompareNode", kTarget, "mOutput1 "},
        {"SkillTargetIFFCompareNode", kCaster, "mOutput "},
        {"SkillTargetIFFCompareNode", kTarget, "mOutput1 "},
        {"AvatarCompareNode", Key("mAvatarId4", kSmallLamp), "mOutput "},
        {"AvatarCompareNode", Key("mAvatarId4", 1), "mOutput1 "},
        {"CasterHasTargetNode", "", "mOutput2 "},
        {"NormalAtkCritRandomNode", kTarget, "mOutput1 "},
        {"BuffPeriodCompareNode", kCaster + Key("iBuffGroupID", kKeen), "mOutput "},
        {"BuffPeriodCompareNode", kTarget + Key("iBuffGroupID", kKeen), "mOutputTimeout "},
        {"ActorUniqueNode", Key("mActorName", "target"), "mOutput "},
        {"ActorUniqueNode", Key("mActorName", "target") + Key("mPhase", 20), ""},
        {"HpCompareNode", Key("mVarName", "nobody"), ""}};
    for (const auto& [kind, keys, fired] : cases) {
        Run(kind, keys);
        Step(3);
        EXPECT_EQ(Fired(), fired) << kind << " " << keys;
        EXPECT_EQ(chance->drawn, "") << kind;
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("HpCompareNodemVarNameisnull:nobody"));
}

TEST_F(DecideTest, DrawsAsOftenAsItSays) {
    const struct {
        const char* kind;
        std::string keys;
        std::vector<int> next;
        std::string drawn, fired;
    } cases[] = {{"ProbRandomNode",
                  Key("mRandom", 5000) + Key("mRandomMax", 4),
                  {50, 3},
                  "0..100=50 0..4=3 ",
                  "mOutput3 "},
                 {"ProbRandomNode", Key("mRandom", 5000), {51}, "0..100=51 ", "mNoHitOutput "},
                 {"ProbRandomNode",
                  Key("mRandom", 5000) + Key("mRandomMax", 4),
                  {0, 0},
                  "0..100=0 0..4=0 ",
                  "mOutput0 "},
                 {"ProbRandomNode",
                  Key("mRandom", 5000) + Key("mRandomMax", 4),
                  {0, 1},
                  "0..100=0 0..4=1 ",
                  "mOutput1 "},
                 {"SingleAttrProbTriggerNode", "", {0}, "0..10000=0 ", ""},
                 {"AttrProbTriggerEventNode", "", {}, "", ""},
                 {"AttrProbLoopRelease",
                  Key("mMaxNum", 2),
                  {0, 10000},
                  "0..10000=0 10000..20000=10000 ",
                  "mLoopEndOutput "}};
    for (const auto& [kind, keys, next, drawn, fired] : cases) {
        Run(kind, keys);
        chance->next = next;
        Step(3);
        EXPECT_EQ(chance->drawn, drawn) << kind;
        EXPECT_EQ(Fired(), fired) << kind;
    }
}

TEST_F(DecideTest, TellsOfAKillWhereThereIsOne) {
    for (const bool isWeak : {false, true}) {
        Run("KillNode", Key("mInputName", "target") + Key("mOutHitName", "struck"));
        if (isWeak) SetHP(crumb, 1);
        Step(1);
        EXPECT_EQ(Fired(), isWeak ? "mOutput mOutput2 mOutput3 " : "mOutput ");
    }
}

/// Two kinds wait for what a buff of the skill reports.
TEST_F(DecideTest, HearsWhatItsBuffsFeel) {
    const auto feel = [this] {
        BattleActorEventArgs_SkillEvent event;
        event.skillGroupID = kGlint;
        event.eventType = SkillEventType::SKILLFLOW_BUFFEFFECT_FEEDBACK;
        event.param1 = 50;
        event.targetActor = neighbour;
        battle->GetSkillMgr()->OnSendInputSkillEvent(Skill(kGlint), event);
    };
    Run("BuffEventFeedBackNode", Key("iTimeout", 1000));
    Step(1);
    EXPECT_EQ(Fired(), "");
    feel();
    Step(1);
    EXPECT_EQ(Fired(), "mOutput ");

    Run("ManaFlareNode", Key("mTimeout", 1000) + Key("mHitInterVal", 200) +
                             Key("mOtherDmgCoef", 5000) + Key("mOutOneName", "felt"));
    Step(1);
    feel();
    Step(1);
    EXPECT_EQ(Fired(), "mOutputOne ");
}

}  // namespace
