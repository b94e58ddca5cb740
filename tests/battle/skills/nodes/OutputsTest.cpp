/*
 * Checks when the nodes of skill graphs fire their outputs. Fired builds a graph around one node
 * kind, casts it in a new battle and goes on in steps of 100 ms. Outputs that the kind has are
 * linked to SetFlowVarNodes, which write a global flow variable named after the output. The marks
 * are read back from the active casts, so the result tells in which step a variable was first
 * seen. The test compares these texts with a table of node kinds and settings.
 */
#include "battle/skills/CastScene.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

/// A node starts 300 ms after the cast of a lamp at a Crumb. Each of its outputs leaves a mark.
struct OutputsTest : CastScene {
    // Sets how long Fired watches a cast: 1200 ms more than this, or 1500 ms in total. The latest
    // mark expected below is at 1300.
    static constexpr int kStart = 300;

    /// When the outputs fire first, in ms: "mOutput 300; mOutputFinish 1200; ".
    std::string Fired(const std::string& kind, const std::string& keys) {
        // Node 3 is the one under test. Node 4 waits 90 s, far longer than the cast is watched,
        // and so keeps the flow busy after node 3 has finished. Marks are read from active casts,
        // so an early end of the flow would hide them.
        std::string nodes = Node(kind, 3, keys) + Node("DelayNode", 4, Key("mDelayTime", 90000));
        std::vector<GraphLink> links{{2, "mOutputHit", 4}};
        // A template of the kind tells which outputs exist; the other names are skipped. An output
        // that is missing from the list goes unnoticed.
        const auto known = NodeKind::Find(kind)->makeTemplate();
        for (const char* output : {"mOutput",
                                   "mOutput1",
                                   "mOutput2",
                                   "mOutputOne",
                                   "mOutputHit",
                                   "mOutputFinish",
                                   "mOutputFinish2",
                                   "mOutputFinish3",
                                   "mOutputTimeout",
                                   "mTimeoutOutput",
                                   "mPrograssOutput",
                                   "mProgressOutput",
                                   "mOutput2Start",
                                   "mOutputOneReturn",
                                   "mInterValOutput",
                                   "mInnerInterValOutput",
                                   "mCenterPosOutput",
                                   "mEndOutput",
                                   "mVertexOutput",
                                   "mCenterVertexOutput",
                                   "mPassiveOnOutput",
                                   "mPassiveOffOutput",
                                   "mInnerRingOutput",
                                   "mInnerRingOutputOne",
                                   "mInnerAndOutOutputOne",
                                   "mSegmentOutput",
                                   "mLoopSingleOutput",
                                   "mLoopEndOutput",
                                   "mKillOutput"}) {
            if (!known->FindOutput(output)) continue;
            // One link exists already, so the first mark gets ID 5, right after the DelayNode.
            const int id = 4 + static_cast<int>(links.size());
            nodes += Node("SetFlowVarNode", id,
                          Key("mEInSetVarMode", "E_GLOBAL_VAR") + Key("mInParam", "attacker") +
                              Key("mESetVarMode", "E_GLOBAL_VAR") + Key("mOutParam", output));
            links.push_back({3, output, id});
        }
        Graph("Glint", nodes, links);
        // gtest has run SetUp before the test body. Running it again gives this kind a new battle,
        // after its graph is written.
        SetUp();
        EXPECT_TRUE(Cast(kGlint));
        std::string fired;
        for (int time = 100; time <= kStart + 1200; time += 100) {
            Step();
            for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
                for (const auto& var : cast->GetRunTimeFlow()->GetFlowVarContainer().GetVars()) {
                    const std::string name(var.key);
                    // Marks begin with "m", unlike variables such as "target" or "one". The space
                    // ends the name in the search; without it "mOutput" would count as seen once
                    // "mOutputFinish" is there. Marks of the same step stand in the order of
                    // GetVars, not of the list above.
                    if (name[0] == 'm' && fired.find(name + " ") == std::string::npos)
                        fired += name + " " + std::to_string(time) + "; ";
                }
        }
        return fired;
    }
};

TEST_F(OutputsTest, NodesGoOnWhenTheirTimeHasCome) {
    // The stray stands 11500 to the side, between the 10500 used as mInnerRingRadius and the 12000
    // of the circle.
    strayPos = {-11500, 0, 50000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 12000);
    const std::string target = Key("mVarName", "target"), one = Key("mOutOneName", "one"),
                      looks = Key("mHitInterVal", 500) + Key("mTimeout", 1000) + one;
    // Many kinds count the frame in which they start: AreaTrapNode starts at 300, its mHitInterVal
    // of 500 is over at 700 and its mTimeout of 1000 at 1200. ChainLockNode and RangeRestrainNode
    // end one step later, at 1300 for 1000 and at 1000 for 700. MultiSegmentFlyNode covers 10000
    // in a step at speed 100000, so its segment of 50000 takes the five steps from 300 to 700.
    const struct {
        const char* kind;
        std::string keys, fired;
    } cases[] = {
        {"AreaTrapNode", target + looks,
         "mOutputFinish3 700; mOutputFinish2 700; mOutputFinish 1200; "},
        {"BlackHoleNode",
         Key("mBlackHoleType", "STATIC_POS") + Key("mInputName", "target") +
             Key("mDuration", 1000) + Key("mHitInterVal", 400) + Key("mSerchRadius", 20000) +
             Key("mInnerAttackRadius", 5000) + Key("mOutputPosInterVal", 300) +
             Key("mOutName", "one"),
         "mCenterPosOutput 500; mInterValOutput 600; mInnerInterValOutput 600; mEndOutput 1200; "},
        {"BuffEventFeedBackNode", Key("iTimeout", 700), "mOutputTimeout 900; "},
        {"BuffPeriodCompareNode", target + Key("iBuffGroupID", 3009) + Key("iTimeout", 700),
         "mOutputTimeout 900; "},
        {"ChainLockNode", looks, "mOutputFinish 1300; "},
        {"ExorcismNode",
         Key("mTimeout", 1000) + Key("mOneDura", 300) + Key("mSpawnInterVal", 300) +
             Key("mMaxCnt", 1) + Key("mRange", 60000) + Key("mChaseRange", 90000) + one,
         "mOutputOneReturn 500; mOutputFinish 1200; "},
        {"HexagonJailNode", Key("mInnerRadius", 50000) + Key("mTimeout", 1000),
         "mCenterVertexOutput 300; mVertexOutput 300; mPassiveOnOutput 300; mOutputFinish 1200; "
         "mPassiveOffOutput 1200; "},
        {"ManaFlareNode", looks, "mOutputFinish 1200; "},
        {"OutRingRangeSearchNode",
         Key("mCenterPosName", "target") + Key("mInRingRadius", 5000) + one,
         "mOutput 300; mOutputOne 300; "},
        {"RangeSearchNode",
         Key("mCenterPosName", "target") + Key("mBIncludeInnerRing", "true") +
             Key("mInnerRingRadius", 10500) + Key("mInnerRingOutOneName", "inner") + one,
         "mOutput 300; mInnerRingOutput 300; mOutputOne 300; mInnerAndOutOutputOne 300; "
         "mInnerRingOutputOne 300; "},
        {"RangeRestrainNode", Key("m_InParam", "target") + Key("mTimeout", 700),
         "mOutputFinish 1000; "},
        {"RockShieldNode", Key("mTimeout", 700) + Key("mRadius", 40000) + Key("mNum", 1) + one,
         "mOutputOne 300; mOutputFinish 900; "},
        {"BeatBackAutoMoveNode",
         Key("mActorName", "target") + Key("mSpeed", 50000) + Key("mMoveTime", 300) +
             Key("mAdditionalTime", 400),
         "mOutput 500; mTimeoutOutput 900; "},
        {"SpeedMoveNode",
         Key("mActorName", "attacker") + Key("mTargetName", "target") + Key("mSpeed", 100000) +
             Key("mPrograss", 5000),
         "mPrograssOutput 500; mOutput 700; "},
        {"WindFieldNode", Key("mTimeout", 700), "mOutputFinish 900; "},
        {"WolfRiderHookNode", Key("mTargetName", "target"), "mOutputHit 500; mOutputFinish 800; "},
        {"MultiSegmentFlyNode",
         Key("mInputStartName", "attacker") + Key("mInputDirStartName", "attacker") +
             Key("mInputDirEndName", "target") + Key("mSegmentLength", 50000) +
             Key("mFirstSpeed", 100000) + Key("mBaseSegmentCount", 1),
         "mSegmentOutput 700; mOutput 700; "},
        {"BulletLoopRelease",
         Key("mMaxNum", 3) + Key("mIntervalTime", 200) + Key("mMode", "TIMEDELAY"),
         "mLoopSingleOutput 300; mLoopEndOutput 800; "},
        {"SetOtherNodeFinishNode", "", "mOutputFinish 300; "},
        {"SyncTpPositionNode", Key("mTargetName", "attacker"), "mOutput 300; "},
        {"ChangeAnimationNameNode", "", "mOutput 300; "},
    };
    for (const auto& [kind, keys, fired] : cases) EXPECT_EQ(Fired(kind, keys), fired) << kind;
    const std::string hit =
        Key("mHitName", "target") + Key("mOutHitName", "hit") + Key("mOutHitDeadName", "killed");
    EXPECT_EQ(Fired("HitNode", hit), "mOutput 300; ");
    // With 50000 the hit kills, so mKillOutput fires beside mOutput. Fired runs SetUp again, so
    // the next cast uses the new row.
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 12000, 50000);
    EXPECT_EQ(Fired("HitNode", hit), "mKillOutput 300; mOutput 300; ");
}

}  // namespace
