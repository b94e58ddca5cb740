/*
 * Runs the client from its start to the login screen and checks what appears on the way, with
 * intact files and with a text or table file that cannot be used. Where a test needs a fault or an
 * unanswered question, it sets this up before StartClient, so that loading meets it. It then waits
 * for a state, such as the login screen or an open dialog, and taps a button by name to move on.
 * The damaged tables are parameters of one fixture, whose tests run once for each kind of damage.
 */
#include "app/RunningClient.h"
#include "engine/assets/Assets.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "session/GameSceneCtrl.h"
#include "session/LogicCoreBehavior.h"
#include "tables/TableLists.h"
#include "ui_framework/UIWindowRegistry.h"

using engine::Pointer;

namespace {

// The same path serves as the file below the content folder, as the load that is made to fail and
// as the expected end of the dialog's text.
constexpr char kTable[] = "Assets/Res/data/bin/HeroDesc_Res.bytes";

class StartTest : public RunningClient {};

TEST_F(StartTest, LoadsEachTableOnceAndReachesTheLoginScreen) {
    ASSERT_TRUE(StartClient());
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_FALSE(IsDialogOpen());
    const engine::Object* login = UIManager::Instance()->GetInterface("UILoginMain");
    const auto textOf = [&](const char* path) {
        return login->Find(path)->Get<engine::Text>()->GetText();
    };
    EXPECT_EQ(textOf("account/serverRoot/m_TxtServerName"), "第一港");
    EXPECT_EQ(textOf("m_TxtVersion"), "1.0.0.0");
    for (const std::string_view table : kTableFiles)
        EXPECT_EQ(engine::Assets::CountOf(engine::Format("Assets/Res/data/bin/{0}.bytes", table)),
                  1)
            << table;
    EXPECT_FALSE(LogicCoreBehavior::instance->IsOpenGM());

    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
    // The login screen must be gone at once, or the next wait could succeed on the screen of the
    // first start.
    EXPECT_FALSE(IsAtLogin());
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_EQ(CountInLog("MaxLoadCnt"), 2);  // the second is for the managers
    EXPECT_EQ(CountInLog("LogicCoreBehavior OnInit Finished!"), 1);
}

TEST_F(StartTest, LoadsNothingBeforeThePlayerAgreesToThePrivacyTerms) {
    engine::LoginSdk::GetScript().agreesToPrivacy.reset();
    ASSERT_TRUE(StartClient());
    engine::Loop::Run(2);
    // Leaves the client for a long time while the question is open: coming back must neither close
    // it nor start a scene.
    engine::Application::OnFocus().Raise(false);
    engine::Clock::SetRealTime(1000);
    engine::Application::OnFocus().Raise(true);
    engine::Loop::Run(2);
    EXPECT_TRUE(IsDialogOpen());
    EXPECT_EQ(GameSceneCtrl::Instance()->GetCurrentScene(), SceneType::NONE);
    EXPECT_TRUE(Pointer::Tap("confirm"));
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();

    // The answer is not cleared this time, so the tap on confirm above has to be remembered across
    // the restart.
    engine::Loop::Reset();
    ASSERT_TRUE(StartClient());
    EXPECT_FALSE(IsDialogOpen());
}

TEST_F(StartTest, CanvasHasAMinimumSizeInEveryWindowShape) {
    const std::pair<int, int> sizes[] = {{750, 1334},  {750, 1624},  {1536, 2048},
                                         {1100, 1000}, {1920, 1080}, {375, 667}};
    ASSERT_TRUE(StartClient());
    for (const auto& [width, height] : sizes) {
        engine::Screen::SetResolution(width, height);
        // Lets the client take in the new size without any time passing. With the window's shape
        // kept, 375 x 667 has to grow to at least 750 x 1334.
        engine::Loop::Step(0);
        const engine::Vec2 canvas = UIManager::Instance()->GetScreen();
        EXPECT_GE(canvas.x, 749.9f) << width;
        EXPECT_GE(canvas.y, 999.9f) << width;
    }
}

TEST_F(StartTest, OffersARetryWhenTheTextFileIsEmpty) {
    const std::string texts = "Assets/Res/data/UI/LanguageKey_SimChinese.txt";
    engine::Files::Write(content + "/" + texts, "");
    ASSERT_TRUE(StartClient());
    ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();
    EXPECT_TRUE(DialogText().ends_with(texts)) << DialogText();
    EXPECT_GT(CountInLog(texts), 0) << Log();
    EXPECT_FALSE(IsAtLogin());

    engine::Files::Delete(content + "/" + texts);
    EXPECT_TRUE(Pointer::Tap("confirm"));
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_FALSE(IsDialogOpen());
}

struct Damage {
    const char* name;
    std::optional<std::string> bytes;  // empty: the file is missing
};

/// Returns a table with one row of one byte.
std::string WithOtherColumns() {
    std::string table(137, '\0');
    table[8] = 1;
    return table;
}

class DamagedTableTest : public StartTest, public testing::WithParamInterface<Damage> {};

TEST_P(DamagedTableTest, OffersARetryUntilTheTableLoads) {
    const std::string file = content + "/" + kTable;
    // This asks whether there is a value, not whether it has any length, so an empty string still
    // writes a file.
    if (GetParam().bytes)
        engine::Files::Write(file, *GetParam().bytes);
    else
        engine::Assets::FailOn(kTable);
    ASSERT_TRUE(StartClient());
    ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();
    EXPECT_TRUE(DialogText().ends_with(kTable)) << DialogText();

    EXPECT_TRUE(Pointer::Tap("confirm"));  // retries, which fails again
    // The tap closes the dialog at once, so the next wait can only end with a newly opened one.
    EXPECT_FALSE(IsDialogOpen());
    ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();

    engine::Files::Delete(file);
    engine::Assets::FailOn(kTable, false);
    EXPECT_TRUE(Pointer::Tap("confirm"));
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
}

TEST_P(DamagedTableTest, CancelContinuesWithoutTheTable) {
    if (GetParam().bytes)
        engine::Files::Write(content + "/" + kTable, *GetParam().bytes);
    else
        engine::Assets::FailOn(kTable);
    ASSERT_TRUE(StartClient());
    ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();
    EXPECT_TRUE(Pointer::Tap("cancel"));
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    EXPECT_FALSE(IsDialogOpen());
}

// Four kinds of damage and two tests make eight runs. The names become part of the test names, so
// they must be unique and consist of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(Tables, DamagedTableTest,
                         testing::Values(Damage{"Missing", {}}, Damage{"Empty", ""},
                                         Damage{"CutOff", "\x01\x02\x03"},
                                         Damage{"OfAnotherClient", WithOtherColumns()}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
