#include "battle/actors/ActorTypes.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "tables/battle/Attributes.h"

namespace {

constexpr int kUndertow = 14011, kTarPool = 16012;

const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", "glow") +
                          Key("mEnemyEffectPath", "glare") + Key("mAudioPath", "hum") + "</s></f>";
const std::string kHit = Node("HitNode", 4, Key("mHitName", "struck"));

struct AreaTest : CastScene {
    /// Node 3 of Glint's graph, and a hit of "struck" behind its outputs.
    void GraphOf(const std::string& kind, const std::string& keys,
                 const std::vector<std::string>& outputs) {
        std::vector<GraphLink> links;
        for (const std::string& output : outputs) links.push_back({3, output, 4});
        Graph("Glint", Node(kind, 3, keys + kSkin) + kHit, links);
        SetUp();
    }
    /// Whatever it costs.
    void CastFree(int group) {
        Learn(group);
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = crumb;
        Skill(group)->CastSkill(aim, SkillInputCastType::AUTO);
    }
};

TEST_F(AreaTest, TarPoolHurtsTenTimesWhoeverStaysInIt) {
    lamp->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_ATK, 20, ATTRADDTYPE::ATTRADD_BASE);
    CastFree(kTarPool);
    EXPECT_EQ(Watch(24), "500: 192 192 200; 1000: 184 184 200; 1500: 176 176 200; 2000: 168 168 200; ");
    neighbour->SetPosition(strayPos, BattleActorPosChangeReason::PASSIVEMOVE);
    Step(50);
    EXPECT_EQ(Healths(), " 120 168 200");
    EXPECT_EQ(Pooled(), 0);
}

TEST_F(AreaTest, UndertowPullsHurtsOnceAndHolds) {
    CastFree(kUndertow);
    EXPECT_EQ(Watch(20), "800: 130 130 200; ");
    EXPECT_LT(neighbour->GetPosition().x, 3000);
    EXPECT_EQ(stray->GetPosition().x, strayPos.x);
    EXPECT_FALSE(neighbour->IsCanAIMove());
    EXPECT_FALSE(neighbour->IsBeAttractionImpact());
    Step(10);
    EXPECT_TRUE(neighbour->IsCanAIMove());
    EXPECT_EQ(Pooled(), 0);
}

}  // namespace
