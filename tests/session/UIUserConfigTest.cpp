/*
 * Checks that finished guide steps are kept in one ini file per player, in a folder named after
 * the player ID. OnInit loads the file of the current player, so it has to follow each change of
 * playerID.
 */
#include "session/UIUserConfig.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "engine_core/Files.h"
#include "session/UIMainContext.h"

namespace {

TEST(UIUserConfigTest, GuideStepsAreStoredPerPlayer) {
    const TemporaryFolder folder;
    engine::Files::Write(folder / "config/10086/UserConfig.ini", "[Guide]\nStep2 = 0\n");
    UIUserConfig steps;
    EXPECT_EQ(steps.GetGuideStep(2), 2) << "no player is known yet";
    UIMainContext::playerID = 10086;
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(2), 0);
    steps.SetGuideStep(2);
    steps.SaveConfig();

    UIMainContext::playerID = 5;
    steps.OnInit();
    // Player 5 has no file, and must not inherit the step just finished by 10086.
    EXPECT_EQ(steps.GetGuideStep(2), 0);
    UIMainContext::playerID = 10086;
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(2), 1);
    EXPECT_EQ(steps.GetGuideStep(3), 0);

    {
        UIUserConfig otherClient;
        otherClient.OnInit();
        otherClient.SetGuideStep(3);
    }
    // In memory, steps still has step 3 as unfinished; saving must not overwrite what otherClient
    // stored.
    steps.SaveConfig();
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(3), 1) << "another client has finished it";
    UIMainContext::playerID = 0;
}

}  // namespace
