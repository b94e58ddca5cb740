/*
 * Shows the update windows in a test scene, feeds them messages or parameters, and reads back
 * their labels and the quit state. A test shows a window, lets the scene settle, and then looks
 * nodes up by window name and path. Network and quitting are process-wide application state, so
 * the fixture resets them when a test ends.
 */
#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Application.h"
#include "platform/VersionUpdateMgr.h"
#include "ui/ShippedScene.h"
#include "ui/lobby/UIUpdateMainView.h"
#include "ui/lobby/UIVersionUpdateMain.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Login.h"

using engine::Application;
using engine::Pointer;

namespace {

class UpdateWindowsTest : public testing::Test {
  protected:
    // Members are built before this body runs and destroyed after the destructor body, so the
    // manager is created and shut down while the scene still exists.
    UpdateWindowsTest() { versions.OnCreate(); }
    ~UpdateWindowsTest() override {
        versions.OnDestory();
        Application::Reset();
    }
    // The lookups are chained without checks: the window must have been shown, the path must exist
    // and its node must carry a Text.
    std::string Text(const char* window, const char* path) {
        return scene.ui.GetInterface(window)->Find(path)->Get<engine::Text>()->GetText();
    }
    std::string Progress(const char* label) {
        return Text("UIVersionUpdateMain", (std::string("progress/") + label).c_str());
    }
    bool IsActive(const char* window, const char* path) {
        return scene.ui.GetInterface(window)->Find(path)->IsActive();
    }
    ShippedScene scene;
    VersionUpdateMgr versions;
};

TEST_F(UpdateWindowsTest, UpdateWindowStaysOpenOnlyWithoutNetwork) {
    scene.ui.ShowWindow("UILoadingLog");
    scene.Settle();
    EXPECT_THAT(scene.ui.GetAllOpenWindow(), testing::IsEmpty());

    // The first round ended with no window open, so whatever is open from here on comes from the
    // missing network.
    Application::SetNetwork(engine::Reachability::None);
    scene.ui.ShowWindow("UILoadingLog");
    scene.Settle();
    // The update window and the message box are not requested here but follow from UILoadingLog,
    // so they get a second round to settle.
    scene.Settle();
    EXPECT_TRUE(scene.ui.GetUIWindow("UIVersionUpdateMain"));
    EXPECT_TRUE(Pointer::Tap("UIMessageBox/chuangkou/gr/m_BtnSure"));
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(UpdateWindowsTest, ShowsDownloadSizeProgressAndFirstError) {
    scene.ui.ShowWindow("UIVersionUpdateMain", false);  // without a network, it stays open
    scene.Settle();
    // Covers both sides of the first unit change and a fraction: 5 << 29 is 2.5 times 2^30. That
    // value exceeds a 32-bit int, hence the int64_t.
    const std::pair<int64_t, const char*> sizes[] = {
        {1023, "1023 B"}, {1024, "1 KB"}, {1 << 20, "1 MB"}, {int64_t{5} << 29, "2.5 GB"}};
    for (const auto& [size, shown] : sizes) {
        UIManager::PostMessage(UIMsgIDDef::VersionUpdate_DownSize_Notify, size);
        EXPECT_THAT(Progress("m_TxtDownSize"), testing::HasSubstr(shown));
    }
    // In double arithmetic 0.29 * 100 lands just below 29, so cutting off the decimals of such a
    // product would show 28%.
    UIManager::PostMessage(UIMsgIDDef::VersionUpdate_DowningOneFile, 290, 1000);
    EXPECT_EQ(Progress("m_TxtProgressPercent"), "29%");
    // A total of zero must not be divided by; the label keeps the last valid percentage.
    UIManager::PostMessage(UIMsgIDDef::VersionUpdate_DowningOneFile, 290, 0);
    EXPECT_EQ(Progress("m_TxtProgressPercent"), "29%");

    UIManager::PostMessage(UIMsgIDDef::VersionUpdate_DownOneFile_Error, "a.pak",
                           VersionErrorcode(7));
    const std::string first = Progress("m_TxtDownTips");
    EXPECT_THAT(first, testing::HasSubstr("a.pak"));
    // A later general error must not replace the text that names the damaged file.
    UIManager::PostMessage(UIMsgIDDef::VersionUpdate_Error, VersionErrorcode(8));
    EXPECT_EQ(Progress("m_TxtDownTips"), first);
}

TEST_F(UpdateWindowsTest, NewsCanBeClosedButDecliningClientUpdateQuits) {
    constexpr const char* kScreen = "UIUpdateMainView";
    // Has to exist before the parsing, because the damaged entry is reported during that call.
    const LogCapture log;
    // The second entry has nothing but a title. It is dropped and logged, while the complete one
    // before it survives.
    const auto notices = UIUpdateMainView::ParseUpdateNotice(
        R"({"notice": [{"templateid": "3", "title": "新潮", "content": "灯更亮了。", "version": "1.1"},
                       {"title": "damaged"}]})");
    ASSERT_EQ(notices.size(), 1u);
    EXPECT_THAT(log.Text(), testing::HasSubstr("ParseUpdateNoticeFailed"));

    int updates = 0;
    // The callback holds a reference to the counter. The single check after the second window also
    // proves that closing the news did not call it.
    UIUpdateMainView::InputParam param{"1.1", {}, [&] { ++updates; }, notices[0]};
    scene.ui.ShowWindow(kScreen, param);
    scene.Settle();
    EXPECT_EQ(Text(kScreen, "panel/m_annouceTitle"), "新潮");
    EXPECT_FALSE(IsActive(kScreen, "panel/m_RightBtn"));
    EXPECT_TRUE(Pointer::Tap({20, 20}));
    EXPECT_FALSE(scene.ui.GetUIWindow(kScreen));

    // The same parameters now describe a client update: the right button appears and runs the
    // callback, and the window stays open, since the left button can still be tapped.
    param.updateType = UIUpdateMainView::UpdateType::Application;
    scene.ui.ShowWindow(kScreen, param);
    scene.Settle();
    EXPECT_TRUE(Pointer::Tap("UIUpdateMainView/panel/m_RightBtn"));
    EXPECT_EQ(updates, 1);
    EXPECT_TRUE(Pointer::Tap("UIUpdateMainView/panel/m_LeftBtn"));
    EXPECT_TRUE(Application::IsQuitting());
}

}  // namespace
