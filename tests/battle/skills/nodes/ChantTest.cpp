#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

/// Glint is chanted: 300 ms of fore-swing, 1000 ms in all.
struct ChantTest : CastScene {
    static inline const std::string kHit = Node("HitNode", 3, Key("mHitName", "target"));
    static inline const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" +
                                            Key("mEffectPath", "glow") + Key("mAudioPath", "hum") +
                                            "</s></f>" + Key("mAnimName", "chant");

    void Write(const std::string& nodes, std::vector<GraphLink> links) {
        links.insert(links.begin(), {1, "mOutput", 2});
        rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                        GraphText("<StartNode ID='1'/>" + nodes, links));
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 10000);
        ResSkillDescExport row =
            *GameCoreDataMgr::Instance()->GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_chHasChat = row.m_chHasAtkRoll = 1;
        row.m_iSkillBeforeRollTime = 300;
        row.m_iSkillAtkTime = 400;
        row.m_iSkillChatTime = 1000;
        rows.Write<ResSkillDescExport>({row});
        SetUp();
    }
    /// By a stun.
    void Break() { lamp->OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_DEBUFF); }
    bool IsFree() const {
        return !MindOf(*lamp).IsSkillChatting() && !MindOf(*lamp).IsSkillBeforeRoll();
    }
};

TEST_F(ChantTest, PulsesUntilItIsCompleteOrBroken) {
    Write(Node("ChantNode", 2, Key("mInterTime", "300") + kSkin) + kHit, {{2, "mOutput1", 3}});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(Watch(24), "300: 165 200 200; 600: 130 200 200; 900: 95 200 200; ");
    EXPECT_EQ(Pooled(), 0);
    EXPECT_TRUE(IsFree());

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    EXPECT_FALSE(IsFree());
    Break();
    EXPECT_TRUE(IsFree());
    EXPECT_EQ(Watch(10), "");
    EXPECT_EQ(Pooled(), 0);
    EndInEachFrame(12);
}

TEST_F(ChantTest, AnAttackIsAClockWithMarks) {
    std::string nodes =
        Node("AttackNode", 2, Key("mHitTime", 400) + Key("mFinishTime", 500) + kSkin);
    std::vector<GraphLink> links;
    for (const char* output :
         {"mOutputStart", "mOutputQianyao", "mOutputHit", "mOutputFinish", "mOutputBreaken"}) {
        const int id = 3 + static_cast<int>(links.size());
        nodes += Node("HitNode", id, Key("mHitName", "target"));
        links.push_back({2, output, id});
    }
    Write(nodes, links);
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(Healths(), " 165 200 200");
    EXPECT_EQ(Watch(24), "300: 130 200 200; 400: 95 200 200; 600: 60 200 200; ");
    EXPECT_TRUE(IsFree());
    EXPECT_EQ(Pooled(), 0);

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(3);
    Skill(kGlint)->StopSkill();  // it tells of the break, and then of its end
    EXPECT_EQ(Healths(), " 60 200 200");
    EXPECT_TRUE(IsFree());
    EndInEachFrame(7);
}

TEST_F(ChantTest, WhatABreakStartsMayMoveTheCaster) {
    Write(Node("ChantNode", 2, Key("mInterTime", "0")) +
              Node("FlashMoveNode", 3, Key("mTargetPosName", "target")),
          {{2, "mOutput4", 3}});
    ASSERT_TRUE(Cast(kGlint));
    Step(4);
    Break();
    Step(3);
    EXPECT_TRUE(IsFree());
    EXPECT_EQ(Pooled(), 0);
}

TEST_F(ChantTest, OnAUnitItBreaksWhenThatIsOutOfReach) {
    Write(Node("RangeChantNode", 2, Key("mTargetName", "target") + kSkin) + kHit,
          {{2, "mOutput2", 3}});
    for (const int reach : {90000, 90001}) {
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        Step(5);
        Walk(*crumb, {0, 0, reach});
        EXPECT_EQ(Watch(20), reach == 90000 ? "500: 165 200 200; " : "");
        EXPECT_TRUE(IsFree());
        EXPECT_EQ(Pooled(), 0);
    }
}

TEST_F(ChantTest, AWaveTravelsWhileTheChantLasts) {
    strayPos = {0, 0, 30000};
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
    EXPECT_EQ(Watch(15), "1000: 165 165 200; ");

    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(6);
    Break();
    EXPECT_EQ(Healths(), " 200 200 165");
    EXPECT_TRUE(IsFree());
    EndInEachFrame(12);
}

}  // namespace
