/*
 * Opens the notice window in the shipped scene and checks what it shows when the notice is absent,
 * slow, damaged or valid. Each opening may start a download from a local web server, so the retry
 * test opens and closes the window repeatedly and counts the requests.
 */
#include "ui/lobby/UIGonggao.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <mutex>

#include "WebServer.h"
#include "engine/controls/PointerEvent.h"
#include "engine/framework/Web.h"
#include "session/BuildFlags.h"
#include "ui/ShippedScene.h"

namespace {

class UIGonggaoTest : public testing::Test {
  protected:
    static constexpr const char* kScreen = "UIGonggao";

    // The version info and the web state are global and would otherwise leak the notice address
    // into the next test.
    ~UIGonggaoTest() override {
        BuildFlags::m_VersionInfo.reset();
        engine::Web::Reset();
    }
    std::string Text(const char* path) const {
        return scene.ui.GetInterface(kScreen)->Find(path)->Get<engine::Text>()->GetText();
    }
    std::string Notice() const {
        return Text("chuangkou/ditu/Image/m_TxtBiaoti") + ": " +
               Text("Scroll View/Viewport/m_TxtNeirong");
    }
    void OpenAndClose() {
        scene.ui.ShowWindow(kScreen);
        scene.Settle();
        EXPECT_TRUE(engine::Pointer::Tap("UIGonggao/chuangkou/m_BtnClose"));
        EXPECT_FALSE(scene.ui.GetUIWindow(kScreen));
    }
    // Checks the condition before each opening and once more at the end, so a timeout of ten
    // seconds yields false instead of hanging.
    template <class Condition>
    bool OpenUntil(Condition condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition() && std::chrono::steady_clock::now() < end) OpenAndClose();
        return condition();
    }

    ShippedScene scene;
};

TEST_F(UIGonggaoTest, ShowsDefaultTextWithoutNotice) {
    scene.ui.ShowWindow(kScreen);
    scene.Settle();
    EXPECT_EQ(Notice(), "公告: 目前没有公告。");
}

TEST_F(UIGonggaoTest, RetriesNoticeDownloadUntilItSucceeds) {
    const std::string answers[] = {
        WebServer::MakeResponse("", "500 Broken"), WebServer::MakeResponse("{damaged"),
        WebServer::MakeResponse(R"({"code":404})"),
        WebServer::MakeResponse(R"({"biaoti":"大潮","neirong":"今夜有大潮。"})")};
    std::mutex slowness;
    std::atomic<int> requests = 0;
    // Declared after the answers, the mutex and the counter, because its handler uses them and
    // must be gone before they are destroyed.
    const WebServer server([&](const std::string&) {
        // Counts before it waits for the lock, so the test can see a request whose answer is still
        // held back.
        const int now = requests++;
        const std::lock_guard wait(slowness);
        // Requests 0 to 2 fail in different ways; request 3 and later ones get the valid notice.
        return answers[std::min(now, 3)];
    });
    BuildFlags::m_VersionInfo.emplace().GonggaoUri = server / "notice.json";
    {
        const std::lock_guard slow(slowness);
        EXPECT_TRUE(OpenUntil([&] { return requests == 1; }));
        for (int i = 0; i < 5; ++i) OpenAndClose();
        EXPECT_EQ(requests, 1) << "the first request is still running";
    }
    EXPECT_TRUE(OpenUntil([&] { return Notice() == "大潮: 今夜有大潮。"; }));
    for (int i = 0; i < 5; ++i) OpenAndClose();
    // Three failures and one success make four; the five openings after the success add none.
    EXPECT_EQ(requests, 4);
}

}  // namespace
