/*
 * Checks opening links, quitting and the device id. The state of Application is static, so the
 * fixture resets it after each test.
 */
#include "engine/device/Application.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine_core/Settings.h"

namespace engine {
namespace {

class ApplicationTest : public testing::Test {
  protected:
    ApplicationTest() { Start({.headless = true}); }
    ~ApplicationTest() override { Application::Reset(); }
};

TEST_F(ApplicationTest, OpensWebAddressesOnly) {
    const std::string notice = "HTTPS://example.org/notice?a=1&b=$(2)";
    EXPECT_TRUE(Application::OpenLink(notice));
    // Refused are a missing or misplaced scheme, other schemes, white space and text like a
    // command line option. None of them may replace the last opened link.
    for (const char* refused : {"", "http", "file:///etc/passwd", "javascript:alert(1)", "-v",
                                "http://a b", "http://a\nb", "example.org/http://"})
        EXPECT_FALSE(Application::OpenLink(refused)) << refused;
    EXPECT_EQ(Application::LastOpenedLink(), notice);
}

TEST_F(ApplicationTest, RunReturnsFirstQuitReason) {
    int calls = 0;
    // Kept in a variable, as Remove needs the callback that was added.
    const Callback<void()> countCall = [&calls] { ++calls; };
    Application::OnQuit().Add(countCall);
    Application::Quit(Application::kRestart);
    Application::Quit("later");
    EXPECT_EQ(engine::Run(), "restart");
    EXPECT_EQ(calls, 1);
    Application::OnQuit().Remove(countCall);
}

TEST_F(ApplicationTest, DeviceIdPersistsAcrossRestarts) {
    const TemporaryFolder folder;
    Settings::Reload();
    const std::string id = Application::DeviceId();
    EXPECT_EQ(id.size(), 32u);
    // Stands in for a restart: the id has to come from what was stored.
    Settings::Reload();
    EXPECT_EQ(Application::DeviceId(), id);
    Settings::Reload();
}

}  // namespace
}  // namespace engine
