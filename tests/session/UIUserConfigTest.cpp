#include "session/UIUserConfig.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "session/UIMainContext.h"

namespace {

TEST(UIUserConfigTest, GuideStepsAreStoredPerPlayer) {
    const TemporaryFolder folder;
    UIUserConfig steps;
    EXPECT_EQ(steps.GetGuideStep(2), 2) << "no player is known yet";
    UIMainContext::playerID = 10086;
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(2), 0);
    steps.SetGuideStep(2);
    steps.SaveConfig();

    UIMainContext::playerID = 5;
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(2), 0);
    UIMainContext::playerID = 10086;
    steps.OnInit();
    EXPECT_EQ(steps.GetGuideStep(2), 1);
    EXPECT_EQ(steps.GetGuideStep(3), 0);
    UIMainContext::playerID = 0;
}

}  // namespace
