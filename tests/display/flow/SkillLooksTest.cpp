#include <set>

#include "app/GameSceneCtrl.h"
#include "app/RunningClient.h"
#include "app/battle/BattleDebug.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "engine/device/Audio.h"
#include "tables/battle/BattleTypes.h"

namespace {

/// Each skill of the keeper, alone in the first stage.
class SkillLooksTest : public RunningClient {
  protected:
    SkillLooksTest() {
        StartClient();
        EXPECT_TRUE(Until(IsAtLogin)) << Log();
    }
    static void EnterWith(int skillGroup) {
        auto* debug = engine::Object::Create("debug")->Add<BattleDebug>();
        debug->initSkillId = skillGroup * 100 + 1;
        debug->EnterBattle();
        EXPECT_TRUE(Until([] {
            return BattleCore::CurBattle() && !GameSceneCtrl::Instance()->IsLoadingScene();
        }));
    }
    /// What was not seen or heard of it in so many seconds.
    static std::set<std::string> Missed(std::set<std::string> looks, const std::string& sound,
                                        float seconds) {
        looks.insert(sound);
        for (float time = 0; time < seconds && !looks.empty(); time += 1 / 30.f) {
            // Some cost what Sparks bring in.
            BattleActor* keeper = BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetHero();
            keeper->GetActorBlackboard()->AddSkillEnergy(1);
            engine::Loop::Step(1 / 30.f);
            std::erase_if(looks, [](const std::string& name) {
                return engine::Object::FindActive(name) != nullptr;
            });
            for (const std::string& path : engine::Audio::Playing()) looks.erase(path);
        }
        return looks;
    }
};

TEST_F(SkillLooksTest, EachIsSeenAndHeardAsItself) {
    const struct {
        int group;
        std::set<std::string> effects;
        const char* sound;
    } skills[] = {
        {11011, {"lamp_flash", "spark_shot", "spark_hit"}, "spark"},
        {12011, {"lamp_flash", "ember_flame", "ember_hit"}, "ember_fan"},
        {12012, {"lamp_flash", "arc_bolt", "arc_hit"}, "arc"},
        {13011, {"lamp_flash", "beam_ray", "beam_hit"}, "beam"},
        {13012, {"lamp_flash", "frost_ball", "frost_burst"}, "frost_lob"},
        {14011, {"undertow"}, "undertow"},
        {15011, {"rush_rope", "rush_hit"}, "hook_rush"},
        {16011, {"sweep"}, "sweep"},
        {16012, {"tar"}, "tar_pool"},
        {17011, {"lamp_set", "glint_shot"}, "small_lamp"},
        {18011, {}, "ward"},
        {18012, {"mend"}, "mend"},
    };
    for (const auto& [group, effects, sound] : skills) {
        EnterWith(group);
        EXPECT_EQ(Missed(effects, std::string("event:/Battle/") + sound, 20),
                  std::set<std::string>())
            << group;
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        EXPECT_TRUE(Until([] { return IsShown("UIMainEnter") && !IsShown("UICommonLoading"); }));
    }
}

TEST_F(SkillLooksTest, TheWallFallsBeforeTheResultOpens) {
    EnterWith(11011);
    BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetBase()->OnDie(nullptr);
    int pictures = 0;
    EXPECT_TRUE(Until([&] {
        pictures += !IsShown("UIBattleResult") && engine::Object::FindActive("wall_falls");
        return IsShown("UIBattleResult");
    }));
    EXPECT_GT(pictures, 10);
}

}  // namespace
