/*
 * Checks how one time scale results from the speeds and pauses that several sources set. Both the
 * manager and the clock are shared by the whole process, so tests that change them finish with
 * ForceResume, which brings the scale back to 1.
 */
#include "display/scene/GameSpeedManager.h"

#include <gtest/gtest.h>

#include "battle/BattleScene.h"
#include "engine_core/Clock.h"

namespace {

using Type = GameSpeedCtlType;

TEST(GameSpeedManager, AnyPauseWinsAndOtherwiseTheLastSpeedApplies) {
    GameSpeedManager& speeds = GameSpeedManager::Instance();
    speeds.SetSpeed(Type::BattleMain, 1.5f);
    speeds.SetSpeed(Type::BattleGM, 3);
    EXPECT_EQ(engine::Clock::TimeScale(), 3);
    speeds.Pause(Type::UIPause);
    EXPECT_EQ(engine::Clock::TimeScale(), 0);
    speeds.Resume(Type::UIPause);
    EXPECT_EQ(engine::Clock::TimeScale(), 3);
    // With true as the last argument the source gives up its speed, whatever value is passed, and
    // the 1.5 set earlier by BattleMain applies again.
    speeds.SetSpeed(Type::BattleGM, 3, true);
    EXPECT_EQ(engine::Clock::TimeScale(), 1.5f);
    speeds.ForceResume();
    EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST(GameSpeedManager, DoesNotPauseNetworkBattles) {
    for (const bool isNetMode : {false, true}) {
        BattleScene scene;
        scene.isNetMode = isNetMode;
        scene.Start();
        GameSpeedManager::Instance().Pause(Type::UIPause);
        EXPECT_EQ(engine::Clock::TimeScale(), isNetMode ? 1 : 0);
        GameSpeedManager::Instance().ForceResume();
    }
}

TEST(GameSpeedManager, FindsTheLevelOfASpeed) {
    const GameSpeedManager& speeds = GameSpeedManager::Instance();
    EXPECT_EQ(speeds.GetSpeedLevelBySpeed(1), 0);
    EXPECT_EQ(speeds.GetSpeedLevelBySpeed(1.8f), 1);
    // A speed far above 1.8 still gives level 1.
    EXPECT_EQ(speeds.GetSpeedLevelBySpeed(5), 1);
}

}  // namespace
