/*
 * Runs one graph node per case and checks which of its outputs fire, and when. RunNode links each
 * output that the node has to another node, which stores a flow variable under the output's name;
 * FiredOutputs reads these names back from the active casts. RunNode stops after two frames, one
 * before the node starts, so tests change health, attributes or draws after it and then call Step.
 * The next RunNode sets up a new battle and discards such changes. An output that fires again adds
 * nothing, since its variable exists already.
 */
#include <sstream>

#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAIVision.h"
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

/// All outputs of the nodes below.
const char* const kOutputs =
    "mOutput mOutput0 mOutput1 mOutput2 mOutput3 mOutput4 mOutput5 mNoHitOutput mSuccessOutput "
    "mOutputOne mOutputHit mOutputTimeout mTimeoutOutput mOutputFinish mOutputFinish2 "
    "mOutputFinish3 mLoopSingleOutput mLoopEndOutput mKillOutput mSpellFieldOutput mHitOutput "
    "mSegmentOutput mPrograssOutput mEndMovTriggerActorOutput mInterValOutput "
    "mInnerInterValOutput mCenterPosOutput mEndOutput mOutputOneAttack mOutputOneReturn "
    "mVertexOutput mCenterVertexOutput mPassiveOnOutput mPassiveOffOutput mCollideOutput "
    "mInnerRingOutput mInnerRingOutputOne mInnerAndOutOutputOne mOutputSame mOutputOpposite "
    "mOutputExitField mOutput2Start mProgressOutput";

struct DecideTest : CastScene {
    // Has to be set before RunNode, because the units are put in place during its SetUp.
    bool targetsHero = false;

    // Lets the base class place its units first and then points `crumb` at a hero. Code that works
    // on `crumb`, such as SetHP in RunNode, then acts on the hero.
    void PutAll() override {
        CastScene::PutAll();
        if (targetsHero) crumb = PutHero(BattleTeamType::RED, {0, 0, 50000});
    }
    /// Runs one node 300 ms after the cast. Outputs that fire set a flow variable with their name.
    void RunNode(const std::string& kind, const std::string& keys) {
        // A radius of 12000 takes in the neighbour, 1 m from the Crumb, when a node searches
        // around the Crumb.
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 12000);
        std::string nodes = Node(kind, 3, keys) + Node("DelayNode", 4, Key("mDelayTime", 90000));
        // FiredOutputs looks only at active casts, so the variables would be lost if the cast
        // ended with the node. The delay of 90000 ms outlasts all frames stepped in these tests.
        std::vector<GraphLink> links{{2, "mOutputHit", 4}};  // keeps the cast running
        // A template of the same kind tells which outputs exist, so that names from the list which
        // this kind lacks are skipped instead of linked.
        const auto nodeTemplate = NodeKind::Find(kind)->makeTemplate();
        std::istringstream outputs(kOutputs);
        for (std::string output; outputs >> output;) {
            if (!nodeTemplate->FindOutput(output)) continue;
            // `links` already has one entry, so the first ID is 5, past the tested node 3 and the
            // delay 4. Each link added raises the next ID by one.
            const int id = 4 + static_cast<int>(links.size());
            // Copies the caster's variable into one named after the output. The copied value is of
            // no interest; the variable's presence records that the output fired.
            nodes += Node("SetFlowVarNode", id,
                          Key("mEInSetVarMode", "E_GLOBAL_VAR") + Key("mInParam", "attacker") +
                              Key("mESetVarMode", "E_GLOBAL_VAR") + Key("mOutParam", output));
            links.push_back({3, output, id});
        }
        WriteGraph("Glint", nodes, links);
        SetUp();
        // This and the next two settings form the state that the cases rely on: the lamp has the
        // buff, its skill has 3 points, and the Crumb has 75 % of its health. They follow SetUp
        // because they belong to the new battle.
        BuffsOf(*lamp).AttachBuff({.normalBuffId = kKeen, .heroBuffId = kKeen, .giver = lamp});
        Skill(kGlint)->GetEnergySkillData().energyPoint = 3;
        SetHP(crumb, 150);  // of 200
        ASSERT_TRUE(Cast(kGlint));
        // Leaves the cast at 200 ms, so the next Step starts the node. Clearing the log afterwards
        // keeps draws of the cast and these two frames out of the comparison.
        Step(2);
        random->drawn.clear();
    }
    std::string FiredOutputs() const {
        std::string fired;
        // Variables count as outputs if their name begins with `m`. Names that tests give to
        // results, such as `found`, `struck` or `end`, must therefore begin with another letter,
        // or they would be reported as outputs.
        for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
            for (const auto& var : cast->GetRunTimeFlow()->GetFlowVarContainer().GetVars())
                if (var.key[0] == 'm') fired.append(var.key) += " ";
        return fired;
    }
};

const std::string kTarget = Key("mVarName", "target"), kCaster = Key("mVarName", "attacker");

// A node that compares a number fires mOutput if the unit's value is above the limit, mOutput1 if
// it is equal and mOutput2 if it is below. With 150 health, the limits 149, 150 and 151 show all
// three. With nHpType 1 the limit counts in ten-thousandths of the maximum: 150 / 200 * 10000 =
// 7500, so the values are equal. An omitted limit acts as 0 for MP and energy, and as 1 for buff
// layers.
TEST_F(DecideTest, CompareNodesBranchByUnitState) {
    const std::string keen = Key("iBuffGroupID", kKeen),
                      charges = kCaster + Key("nSkillGroupId", kGlint);
    // Nodes that ask a yes-or-no question, such as whether a unit has a buff, answer on mOutput
    // and mOutput1. The layer comparison has mOutput3 as well, for a unit without the buff. A
    // variable name that no unit has fires nothing and leaves a message in the log.
    const struct {
        const char* kind;
        std::string keys, fired;
    } cases[] = {
        {"HpCompareNode", kTarget + Key("nOtherHp", 149), "mOutput "},
        {"HpCompareNode", kTarget + Key("nOtherHp", 150), "mOutput1 "},
        {"HpCompareNode", kTarget + Key("nOtherHp", 7500) + Key("nHpType", 1), "mOutput1 "},
        {"HpCompareNode", kTarget + Key("nOtherHp", 151), "mOutput2 "},
        {"MpCompareNode", kTarget + Key("nOtherMp", -1), "mOutput "},
        {"MpCompareNode", kTarget, "mOutput1 "},
        {"MpCompareNode", kTarget + Key("nOtherMp", 1), "mOutput2 "},
        {"SkillEnergyCompareNode", kTarget + Key("nCompareVal", -1), "mOutput "},
        {"SkillEnergyCompareNode", kTarget, "mOutput1 "},
        {"SkillEnergyCompareNode", kTarget + Key("nCompareVal", 1), "mOutput2 "},
        {"SkillPtCompareNode", charges + Key("nCompareVal", 2), "mOutput "},
        {"SkillPtCompareNode", charges + Key("nCompareVal", 3), "mOutput1 "},
        {"SkillPtCompareNode", charges + Key("nCompareVal", 4), "mOutput2 "},
        {"BuffCompareNode", kCaster + keen, "mOutput "},
        {"BuffCompareNode", kTarget + keen, "mOutput1 "},
        {"BuffLayerCompareNode", kCaster + keen + Key("iBuffLayer", 0), "mOutput "},
        {"BuffLayerCompareNode", kCaster + keen, "mOutput1 "},
        {"BuffLayerCompareNode", kCaster + keen + Key("iBuffLayer", 2), "mOutput2 "},
        {"BuffLayerCompareNode", kTarget + keen, "mOutput3 "},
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
        {"BuffPeriodCompareNode", kCaster + keen, "mOutput "},
        {"ActorUniqueNode", Key("mActorName", "target"), "mOutput "},
        {"ActorUniqueNode", Key("mActorName", "target") + Key("mPhase", 20), ""},
        {"HpCompareNode", Key("mVarName", "nobody"), ""}};
    for (const auto& [kind, keys, fired] : cases) {
        RunNode(kind, keys);
        // Covers 300 to 500 ms, so a wrong output that came one or two frames late would show up
        // as well.
        Step(3);
        EXPECT_EQ(FiredOutputs(), fired) << kind << " " << keys;
        // None of these nodes may draw a number. That includes NormalAtkCritRandomNode, which
        // takes mOutput1 here without a draw.
        EXPECT_EQ(random->drawn, "") << kind;
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("HpCompareNodemVarNameisnull:nobody"));

    RunNode("CasterHasTargetNode", "");
    // Locks the target after RunNode but before the node starts. Without a target, the same node
    // took mOutput2 in the table above.
    AIOf(*lamp).GetActorAIVision()->LockTarget(crumb, AILockTargetType::LOCK_NORMAL);
    Step();
    EXPECT_EQ(FiredOutputs(), "mOutput1 ");
}

// Each pair of limits would lead to different outputs. The hero's 150 health is above 1 but far
// below 1,000,000, so mOutput shows that the limit for heroes was used. The type comparison takes
// mOutput for this hero, where the ordinary Crumb gave mOutput2.
TEST_F(DecideTest, CompareNodesUseSeparateLimitsForHeroes) {
    targetsHero = true;
    for (const auto& [kind, keys] :
         {std::pair("HpCompareNode", Key("nHeroHp", 1) + Key("nOtherHp", 1'000'000)),
          {"MpCompareNode", Key("nHeroMp", -1) + Key("nOtherMp", 1)},
          {"TargetTypeCompareNode", ""}}) {
        RunNode(kind, kTarget + keys);
        Step();
        EXPECT_EQ(FiredOutputs(), "mOutput ") << kind;
    }
}

/// The chance by attributes is 50 %: 30 % of the lamp for skills of that kind, 20 % of this skill.
TEST_F(DecideTest, RandomNodesDrawAndBranchByProbability) {
    using enum ResSkillAttrType;
    // ProbRandomNode turns 5000 into 50 and draws from 0 to 100. A draw of 50 still passes, while
    // 51 goes to mNoHitOutput without a second draw. After a pass, a draw up to mRandomMax gives
    // the number of the output, so 3 fires mOutput3.
    const std::string half = Key("mRandom", 5000) + Key("mRandomMax", 4),
                      byAttributes = Key("mResSkillDescType", "SKILL_DESCATTRTYPE_FIREBALL") +
                                     Key("mResSkillAttrType", "EN_SKILLATTR_STUN_TIME");
    // The nodes that use attributes need a draw below the chance: 3000 + 2000 = 5000 lets 4999
    // pass but not 5000. Without the attribute keys the chance is 0, and even a draw of 0 fails.
    // AttrProbTriggerEventNode without keys does not draw at all.
    const struct {
        const char* kind;
        std::string keys;
        // AttrProbLoopRelease takes two numbers because it draws once per turn, the second time
        // from 10000 to 20000. The chance of 5000 lies below that range, so the second turn fails
        // even with its smallest number, and the loop then ends through mLoopEndOutput.
        std::vector<int> next;
        std::string drawn, fired;
    } cases[] = {
        {"ProbRandomNode", half, {51}, "0..100=51 ", "mNoHitOutput "},
        {"ProbRandomNode", half, {50, 0}, "0..100=50 0..4=0 ", "mOutput0 "},
        {"ProbRandomNode", half, {50, 1}, "0..100=50 0..4=1 ", "mOutput1 "},
        {"ProbRandomNode", half, {50, 3}, "0..100=50 0..4=3 ", "mOutput3 "},
        {"SingleAttrProbTriggerNode", "", {0}, "0..10000=0 ", ""},
        {"SingleAttrProbTriggerNode", byAttributes, {4999}, "0..10000=4999 ", "mSuccessOutput "},
        {"SingleAttrProbTriggerNode", byAttributes, {5000}, "0..10000=5000 ", ""},
        {"AttrProbTriggerEventNode", "", {}, "", ""},
        {"AttrProbLoopRelease",
         Key("mMaxNum", 2),
         {0, 10000},
         "0..10000=0 10000..20000=10000 ",
         "mLoopEndOutput "},
        {"AttrProbLoopRelease",
         byAttributes + Key("mMaxNum", 2),
         {4999, 10000},
         "0..10000=4999 10000..20000=10000 ",
         "mLoopSingleOutput mLoopEndOutput "}};
    for (const auto& [kind, keys, next, drawn, fired] : cases) {
        RunNode(kind, keys);
        // The attributes have to be added after RunNode, whose SetUp would discard them, and
        // before the Step in which the node reads them.
        AttrsOf(*lamp).AttrOpeAdd(SkillDescType::SKILL_DESCATTRTYPE_FIREBALL,
                                  EN_SKILLATTR_STUN_TIME, 3000, ATTRADDTYPE::ATTRADD_UPADD);
        Skill(kGlint)->AttrOpeAdd(EN_SKILLATTR_STUN_TIME, 2000, ATTRADDTYPE::ATTRADD_UPADD);
        random->next = next;
        Step(3);
        EXPECT_EQ(random->drawn, drawn) << kind;
        EXPECT_EQ(FiredOutputs(), fired) << kind;
    }
}

TEST_F(DecideTest, HitAndKillNodesReportKillsOnSeparateOutputs) {
    // Marks the cases in which the target dies before the node runs. These go through Kill instead
    // of setting the health to 0.
    constexpr int kDead = 0;
    const std::string names = Key("mOutHitName", "struck") + Key("mOutHitDeadName", "place");
    // HitNode announces a kill on mKillOutput and then fires mOutput as for any hit. KillNode
    // fires mOutput alone if the target survives and adds mOutput2 and mOutput3 if it dies; with
    // mOneKillMaxOutPutCnt at 0, only mOutput3 is left of these. A target that is already dead
    // fires nothing unless mDeadValid is set.
    const struct {
        const char* kind;
        std::string keys;
        // Health of the Crumb just before the strike: it survives with 200 and dies with 1.
        int health;
        const char* fired;
    } cases[] = {{"HitNode", Key("mHitName", "target") + names, 200, "mOutput "},
                 {"HitNode", Key("mHitName", "target") + names, 1, "mKillOutput mOutput "},
                 {"KillNode", Key("mInputName", "target") + names, 200, "mOutput "},
                 {"KillNode", Key("mInputName", "target") + names, 1, "mOutput mOutput2 mOutput3 "},
                 {"KillNode", Key("mInputName", "target") + names + Key("mOneKillMaxOutPutCnt", 0),
                  1, "mOutput3 "},
                 {"HitNode", Key("mHitName", "target") + names, kDead, ""},
                 {"HitNode", Key("mHitName", "target") + Key("mDeadValid", "true") + names, kDead,
                  "mOutput "}};
    for (const auto& [kind, keys, health, fired] : cases) {
        RunNode(kind, keys);
        if (health == kDead)
            Kill(*crumb);
        else
            SetHP(crumb, health);
        Step();
        EXPECT_EQ(FiredOutputs(), fired) << kind;
    }
}

/// Two kinds of nodes wait for a report of the skill's buffs.
TEST_F(DecideTest, WaitingNodesReactToBuffFeedback) {
    // Reads the skill, the manager and the neighbour at the time of the call. This matters because
    // the second RunNode replaces the battle that the first report went to.
    const auto sendFeedback = [this] {
        BattleActorEventArgs_SkillEvent event;
        event.skillGroupID = kGlint;
        event.eventType = SkillEventType::SKILLFLOW_BUFFEFFECT_FEEDBACK;
        event.param1 = 50;
        event.targetActor = neighbour;
        battle->GetSkillMgr()->OnSendInputSkillEvent(Skill(kGlint), event);
    };
    RunNode("BuffEventFeedBackNode", Key("iTimeout", 1000));
    // The node has to be running before the report is sent. This step starts it, and the check
    // after it shows that it fires nothing by itself.
    Step(1);
    EXPECT_EQ(FiredOutputs(), "");
    sendFeedback();
    Step(1);
    EXPECT_EQ(FiredOutputs(), "mOutput ");

    RunNode("ManaFlareNode", Key("mTimeout", 1000) + Key("mHitInterVal", 200) +
                                 Key("mOtherDmgCoef", 5000) + Key("mOutOneName", "found"));
    Step(1);
    // Sent one frame after the start, long before the timeout of 1000 ms, so an output in the next
    // frame comes from the report and not from the timeout.
    sendFeedback();
    Step(1);
    EXPECT_EQ(FiredOutputs(), "mOutputOne ");
}

/// Times are in ms since the cast. A node is ticked when it starts, so at 600 it is 400 ms old.
TEST_F(DecideTest, TimedNodesFireOutputsAtTheExpectedTimes) {
    // The distances to the Crumb are 11500 for the stray and 10000 for the neighbour. Both lie
    // within the phase's radius of 12000, but an inner radius of 10500 separates them, so the
    // search with an inner ring has a unit for each of its outputs.
    strayPos = {-11500, 0, 50000};  // slightly farther from the Crumb than its neighbour
    const std::string found = Key("mOutOneName", "found"),
                      look = Key("mHitInterVal", 500) + Key("mTimeout", 1000) + found,
                      lightning = Key("mStartInputName", "attacker") + Key("mFirstName", "target") +
                                  Key("mHitTargetName", "found") + Key("mDoTimes", 1) +
                                  Key("mEffectTimeLen", 300);
    // A node's first tick, at 300, already counts 100 ms, so a time T in the keys appears at 200 +
    // T: 700 gives 900 and 1000 gives 1200. Times between two frames show up in the later one. The
    // dash, for example, covers 4.55 m at 10 m per second, takes 455 ms and ends at 700 instead of
    // 655.
    const struct {
        const char* kind;
        // EmissionFlueNode shows how several times add up over the 5 m to the Crumb. The first
        // flight takes 50000 / 250000 s = 200 ms and ends at 200 + 200 = 400. After a delay of 200
        // ms the second one starts at 600 and takes 50000 / 125000 s = 400 ms, so it is halfway at
        // 800, which is the mProgress of 5000, and ends at 1000.
        std::string keys, fired;
    } cases[] = {
        {"SetOtherNodeFinishNode", "", "300: mOutputFinish "},
        {"ChangeAnimationNameNode", "", "300: mOutput "},
        {"SyncTpPositionNode", Key("mTargetName", "attacker"), "300: mOutput "},
        {"OutRingRangeSearchNode",
         Key("mCenterPosName", "target") + Key("mInRingRadius", 5000) + found,
         "300: mOutput mOutputOne "},
        {"RangeSearchNode",
         Key("mCenterPosName", "target") + Key("mBIncludeInnerRing", "true") +
             Key("mInnerRingRadius", 10500) + Key("mInnerRingOutOneName", "inner") + found,
         "300: mOutput mInnerRingOutput mOutputOne mInnerAndOutOutputOne mInnerRingOutputOne "},
        {"BulletLoopRelease",
         Key("mMaxNum", 3) + Key("mIntervalTime", 200) + Key("mMode", "TIMEDELAY"),
         "300: mLoopSingleOutput 800: mLoopEndOutput "},
        {"BuffEventFeedBackNode", Key("iTimeout", 700), "900: mOutputTimeout "},
        {"BuffPeriodCompareNode", kTarget + Key("iBuffGroupID", kKeen) + Key("iTimeout", 700),
         "900: mOutputTimeout "},
        {"WindFieldNode", Key("mTimeout", 700), "900: mOutputFinish "},
        {"ManaFlareNode", look, "1200: mOutputFinish "},
        // These two end one frame after their time.
        {"RangeRestrainNode", Key("mTimeout", 700), "1000: mOutputFinish "},
        {"ChainLockNode", look, "1300: mOutputFinish "},
        {"AreaTrapNode", kTarget + look, "700: mOutputFinish3 mOutputFinish2 1200: mOutputFinish "},
        {"BlackHoleNode",
         Key("mInputName", "target") + Key("mOutName", "found") + Key("mDuration", 1000) +
             Key("mHitInterVal", 400) + Key("mOutputPosInterVal", 300),
         "500: mCenterPosOutput 600: mInterValOutput mInnerInterValOutput 1200: mEndOutput "},
        {"HexagonJailNode", Key("mInnerRadius", 50000) + Key("mTimeout", 1000),
         "300: mCenterVertexOutput mVertexOutput mPassiveOnOutput "
         "1200: mOutputFinish mPassiveOffOutput "},
        {"RockShieldNode", Key("mRadius", 40000) + Key("mNum", 1) + Key("mTimeout", 700) + found,
         "300: mOutputOne 900: mOutputFinish "},
        // The only seeker is called back as soon as it starts.
        {"ExorcismNode",
         Key("mTimeout", 1000) + Key("mOneDura", 300) + Key("mSpawnInterVal", 300) +
             Key("mMaxCnt", 1) + found,
         "500: mOutputOneReturn 1200: mOutputFinish "},
        {"BeatBackAutoMoveNode",
         Key("mActorName", "target") + Key("mMoveTime", 300) + Key("mAdditionalTime", 400),
         "500: mOutput 900: mTimeoutOutput "},
        {"RectRayNode", Key("mStartVarName", "attacker") + Key("mTimeout", 700),
         "900: mOutputFinish "},
        {"AreaMagmaNode", kTarget, "300: mOutputFinish "},
        {"EffectOnActorNode", Key("graphicObjParent", "target") + Key("mFinishTime", 700),
         "900: mOutputFinish "},
        {"EffectOnPosNode", Key("mPosVarName", "target") + Key("mFinishTime", 700),
         "900: mOutputFinish "},
        // Ends when the lightning has faded, or earlier by mTimeout.
        {"ChainLightningNode", lightning + Key("mTimeout", 1000),
         "300: mOutputHit 800: mOutputFinish "},
        {"ChainLightningNode", lightning + Key("mTimeout", 200),
         "300: mOutputHit 500: mOutputFinish "},
        {"OmnislashNode",
         Key("mFirstName", "target") + Key("mHitTargetName", "found") + Key("mDoTimes", 9) +
             Key("mTimeout", 100) + Key("mEffectFlySpeed", 100000),
         "700: mOutputHit 800: mOutputFinish "},
        {"EmissionFlueNode",
         Key("mFlyTargetName", "target") + Key("mGrapFlypeed", 250000) +
             Key("mActorFlypeed", 125000) + Key("mActorFlyDelay", 200) +
             Key("mOutOneName2", "end") + Key("mProgress", 5000),
         "400: mOutput 600: mOutput2Start 800: mProgressOutput 1000: mOutput2 "},
        // These travel 5 m: a dash, which ends 0.45 m in front of its target, a hook, and a shot.
        {"SpeedMoveNode",
         Key("mActorName", "attacker") + Key("mTargetName", "target") + Key("mSpeed", 100000) +
             Key("mPrograss", 5000) + Key("mOutOneName", "found"),
         "500: mPrograssOutput 600: mOutput2 700: mEndMovTriggerActorOutput mOutput "},
        {"WolfRiderHookNode", Key("mTargetName", "target"), "500: mOutputHit 800: mOutputFinish "},
        {"MultiSegmentFlyNode",
         Key("mInputStartName", "attacker") + Key("mInputDirStartName", "attacker") +
             Key("mInputDirEndName", "target") + Key("mSegmentLength", 50000) +
             Key("mFirstSpeed", 100000),
         "700: mSegmentOutput mOutput "},
    };
    for (const auto& [kind, keys, expected] : cases) {
        RunNode(kind, keys);
        std::string times;
        // RunNode has used the first two frames, so the first Step here ends at 300 ms. The loop
        // runs on to 1500, past the last expected output at 1300, to catch any that come too late.
        for (int time = 300; time <= 1500; time += 100) {
            // A variable stored later is listed after the earlier ones, so the text beyond this
            // length is what the frame added. An output shows up only with its first firing: the
            // loop of three turns lists mLoopSingleOutput once, at 300.
            const size_t before = FiredOutputs().size();
            Step();
            if (const std::string fired = FiredOutputs(); fired.size() > before)
                times += std::to_string(time) + ": " + fired.substr(before);
        }
        EXPECT_EQ(times, expected) << kind;
    }
}

}  // namespace
