/*
 * Checks calls to the platform's activity, which throw unless a script supplies the answer as
 * text. Scripts stay until Reset.
 */
#include "engine/device/Activity.h"

#include <gtest/gtest.h>

#include "engine/device/Application.h"

namespace engine {
namespace {

TEST(ActivityTest, CallsFailUnlessScripted) {
    EXPECT_THROW(Activity::CallFloat("GetBatteryLevel"), ActivityError);
    Activity::Script("GetBatteryLevel", [](const auto&) { return "0.5"; });
    // Returns the third argument, so "206" is converted to a number while "hello" makes CallInt
    // throw.
    Activity::Script("checkWords", [](const Activity::Arguments& texts) { return texts.at(2); });
    EXPECT_FLOAT_EQ(Activity::CallFloat("GetBatteryLevel"), 0.5f);
    EXPECT_EQ(Activity::CallInt("checkWords", {"30", "world", "206"}), 206);
    EXPECT_THROW(Activity::CallInt("checkWords", {"30", "world", "hello"}), ActivityError);
    Activity::Reset();
    EXPECT_THROW(Activity::Call("checkWords"), ActivityError);
}

TEST(ActivityTest, RestartsTheProgram) {
    // Needs no script, unlike the calls above.
    Activity::Call("ReStartApp");
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_EQ(Application::QuitReason(), "restart");
    Application::Reset();
}

}  // namespace
}  // namespace engine
