/*
 * Checks that the waiting message shows the text for its number and closes when its time is over
 * or soon after it is hidden.
 */
#include "ui/lobby/UILoginWaitTips.h"

#include <gtest/gtest.h>

#include "ui/ShippedScene.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

TEST(UILoginWaitTipsTest, ShowsMessageUntilHiddenOrTimedOut) {
    ShippedScene scene;
    const auto text = [&scene]() -> std::string {
        scene.Settle();
        const engine::Object* window = scene.ui.GetInterface("UILoginWaitTips");
        return window ? window->Find("tip/m_WaitTips")->Get<engine::Text>()->GetText() : "closed";
    };
    constexpr int kUsual = 0, kMaintenance = 10071;
    // A duration of zero opens nothing, whatever the message.
    UILoginWaitTips::Open(0, kMaintenance);
    EXPECT_EQ(text(), "closed");
    UILoginWaitTips::Open(5, kUsual);
    EXPECT_EQ(text(), "正在连接服务器…");
    engine::Loop::Run(5);
    EXPECT_EQ(text(), "closed");

    UILoginWaitTips::Open(5, kMaintenance);
    UILoginWaitTips::Hide();
    // Hiding is not immediate: the text is still there at first and gone 0.5 later.
    EXPECT_EQ(text(), "服务器正在维护，请稍后再试");
    engine::Loop::Run(0.5f);
    EXPECT_EQ(text(), "closed");
}

}  // namespace
