#include "battle/skills/CastScene.h"

namespace {

constexpr int kArc = 12012;

std::string Node(const std::string& kind, int id, const std::string& keys) {
    return "<" + kind + " ID='" + std::to_string(id) + "'>" + keys + "</" + kind + ">";
}
std::string Key(const std::string& name, const std::string& value) {
    return "<f name='" + name + "' val='" + value + "'/>";
}

const std::string kSkin = "<f name='mAvatarCustomResTemplates'><s>" + Key("mEffectPath", "beam") +
                          Key("mAudioPath", "hum") + Key("mTrailerEffectPath", "glow") + "</s></f>";
const std::string kHit = Node("HitNode", 4, Key("mHitName", "struck"));

struct BeamTest : CastScene {
    std::string Lost(const std::vector<BattleActor*>& actors) const {
        std::string lost;
        for (const BattleActor* actor : actors)
            lost += " " + std::to_string(200 - actor->GetActorAttrMgr()->GetHP());
        return lost;
    }
};

TEST_F(BeamTest, ArcLeapsToTheNearestThatItHasNotStruckUntilItHasFive) {
    strayPos = {58000, 0, 50000};
    SetUp();
    std::vector<BattleActor*> others;
    for (const int x : {46000, 22000, 34000})
        others.push_back(Put(BattleTeamType::RED, kCrumb, {x, 0, 50000}));
    Learn(kArc);
    ASSERT_TRUE(Cast(kArc));
    EXPECT_EQ(Healths(), " 144 200 200");
    EXPECT_EQ(Watch(40), "300: 144 144 200; ");
    EXPECT_EQ(Lost(others), " 56 56 56");
    EXPECT_EQ(Pooled(), 0);
}

TEST_F(BeamTest, LightningGivesBackAllThatItShows) {
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 30000);
    Graph("Glint",
          Node("ChainLightningNode", 3,
               Key("mStartInputName", "attacker") + Key("mFirstName", "target") +
                   Key("mHitTargetName", "struck") + Key("mDoTimes", "5") +
                   Key("mTimeout", "3000") + kSkin) +
              kHit,
          {{3, "mOutputHit", 4}});
    EndInEachFrame(12);
}

}  // namespace
