/*
 * Requests scene changes through GameSceneCtrl on a started client and checks which scene, windows
 * and log lines result. The fixture waits for the login screen first, so that is where the tests
 * begin. ChangeScene only sets a change going; frames run by engine::Loop or WaitUntil carry it
 * on, so whatever a test does before them happens in the middle of the change. The last test steps
 * a preload of its own instead.
 */
#include "app/BaseScenePreloadCtrl.h"
#include "app/RunningClient.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "session/GameSceneCtrl.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

class SceneChangeTest : public RunningClient {
  protected:
    SceneChangeTest() {
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }
};

TEST_F(SceneChangeTest, LastRequestedSceneWins) {
    const auto scenes = GameSceneCtrl::Instance();
    scenes->ChangeScene(SceneType::LOBBY, "login");
    engine::Loop::Step(0.1f);
    EXPECT_TRUE(scenes->IsLoadingScene());
    scenes->ChangeScene(SceneType::LOGIN, "login");
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_EQ(scenes->GetCurrentScene(), SceneType::LOGIN);
    EXPECT_FALSE(IsDialogOpen());
    EXPECT_FALSE(UIManager::Instance()->IsWindowVisable("UIMainEnter"));

    // Start and earlier changes have logged this phase already, so only the difference counts. If
    // there were 3 lines before, two requests in a row must lead to 4, not 5.
    const int changes = CountInLog("m_LoadScenePhase:Load_Begin");
    for (int tap = 0; tap < 2; ++tap) scenes->ChangeScene(SceneType::LOGIN, "login");
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    engine::Loop::Run(1);
    EXPECT_EQ(CountInLog("m_LoadScenePhase:Load_Begin"), changes + 1);
}

TEST_F(SceneChangeTest, KeepsThePictureUntilTheLoadingWindowIsOpen) {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
    // The reference makes the loop lower the counter in Screen itself. One frame runs per kept
    // frame, and the loading window must be visible once nothing is kept any longer.
    for (int& kept = engine::Screen::keptFrames; kept > 0; --kept) engine::Loop::Step(0.02f);
    EXPECT_TRUE(IsShown("UICommonLoading")) << "the screen is black";
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
}

TEST_F(SceneChangeTest, EmptySceneNameKeepsTheCurrentScene) {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::PVCBATTLE, "");
    EXPECT_TRUE(IsAtLogin());
    EXPECT_TRUE(WaitUntil([] { return IsShown("UICommonTips"); }));
}

TEST_F(SceneChangeTest, FinishesWhenTheLoadingWindowIsDestroyedEarly) {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
    EXPECT_TRUE(UIManager::Instance()->IsWindowVisable("UICommonLoading"));
    UIManager::Instance()->DestroyAllWindows();
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
}

TEST_F(SceneChangeTest, ClosesWindowsOpenedDuringTheChange) {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
    for (const char* window : {"UIBattleResult", "UIBattleShop"})
        UIManager::Instance()->ShowWindow(window);
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_FALSE(UIManager::Instance()->IsWindowVisable("UIBattleResult"));
    EXPECT_EQ(engine::Clock::TimeScale(), 1) << "a shop pauses the game";
}

TEST_F(SceneChangeTest, ReturnsToLoginWhenASceneOrItsWindowFailsToLoad) {
    // Damages the window of the lobby, not its scene. So "nowhere" fails as a scene and "lobby"
    // fails at its window, and both must lead to the same dialog.
    engine::Files::Write(content + "/" + UIManager::PathOf("UIMainEnter"), "nonsense");
    for (const char* scene : {"nowhere", "lobby"}) {
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, scene);
        ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();
        EXPECT_TRUE(engine::Pointer::Tap("cancel"));
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }
}

TEST_F(SceneChangeTest, AsksForALoginAfterMoreThanFiveMinutesAway) {
    const auto returnAfter = [](double seconds) {
        UIManager::Instance()->DisableWindow("UILoginMain");  // as on any other screen
        engine::Application::OnFocus().Raise(false);
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        engine::Application::OnFocus().Raise(true);
        engine::Loop::Run(0.9f);
        EXPECT_FALSE(GameSceneCtrl::Instance()->IsLoadingScene());
        return WaitUntil(IsAtLogin);
    };
    // The limit itself still counts as a short absence: 300 s changes nothing, while 300.1 s leads
    // to the login.
    EXPECT_FALSE(returnAfter(300));
    EXPECT_TRUE(returnAfter(300.1));
}

/// Loads two files, one of which is requested twice.
class Preload : public BaseScenePreloadCtrl {
    void CollectAllAssetRes() override {
        AddWaitToPreloadAssetPaths("Assets/Res/data/UI/maskworld.txt");
        AddWaitToPreloadAssetPaths("Assets/Res/data/UI/serverlist.xml");
        AddWaitToPreloadAssetPaths("Assets/Res/data/UI/serverlist.xml");
    }
};

TEST_F(SceneChangeTest, IgnoresAnswersToAnEarlierPreload) {
    engine::Assets::SetDelay(3);
    Preload preload;
    std::string calls;
    const auto start = [&] {
        preload.PreLoadSceneAssets(
            [&] { calls += "all"; }, {},
            [&](int maxCnt, int curCnt) { calls += engine::Format("{0}/{1} ", curCnt, maxCnt); });
    };
    start();
    engine::Loop::Run(0.1f);
    start();
    engine::Loop::Run(0.1f);
    EXPECT_EQ(calls, "");
    engine::Loop::Run(0.1f);
    // The file requested twice counts once, so the total is 2. The second file is reported by
    // "all" alone, without a "2/2", and answers to the first start() would have added more text.
    EXPECT_EQ(calls, "1/2 all");
}

}  // namespace
