#include "platform/EnvironmentSDKMgr.h"

#include <gtest/gtest.h>

#include "engine/device/Activity.h"
#include "engine/device/Application.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/texts/UILanguageConfig.h"
#include "ui_framework/texts/UIMaskWorldConfig.h"

namespace {

using enum MobaResDBMeta::ChatChannelType;

TEST(EnvironmentSDKMgrTest, FiltersChatTextWithServiceAndMaskedWords) {
    WindowScene scene;
    scene.AddFile("Assets/Res/data/UI/maskworld.txt", "rude\n");
    scene.ui.GetMaskWorldConfig()->LoadConfig();
    scene.AddFile("Assets/Res/data/UI/LanguageKey_SimChinese.txt", "[Language]\n322 = Not this");
    scene.ui.GetLanguageConfig()->OnInit();
    UIMainContext::playerLevel = 12;
    static std::string answer, request;
    engine::Activity::Script("checkWordsWithJson", [](const engine::Activity::Arguments& question) {
        request = question[0] + " " + question[1] + " " + question[2];
        return answer;
    });
    EnvironmentSDKMgr& moderation = EnvironmentSDKMgr::Instance();
    std::string sent;
    bool isSenderReadOnly = false;

    answer = R"({"code": 202})";
    EXPECT_TRUE(moderation.CheckEnvironment("Hi", CHATCHANNEL_HALL, sent, isSenderReadOnly));
    EXPECT_EQ(request, "") << "this device has no such service";

    engine::Application::SetPlatform(engine::PlatformKind::Android);
    const struct {
        const char *text, *answer;
        bool maySend;
        const char* sent;
    } cases[] = {
        {"Hi", R"({"code": 200})", true, "Hi"},
        {"Hi", R"({"code": 201})", true, "Hi"},
        {"Hi", R"({"code": 202})", false, "Hi"},
        {"Hi", R"({"code": 206, "message": "Ho"})", true, "Ho"},
        {"Hi", R"({"code": 206})", true, "Hi"},
        {"Hi", R"({"code": 504, "message": "Ho"})", true, "Hi"},
        {"Hi", "no JSON", true, "Hi"},
        {"So Rude", R"({"code": 206, "message": "Ho"})", true, "so **"},
        {"", R"({"code": 202})", true, ""},
    };
    for (const auto& row : cases) {
        answer = row.answer;
        EXPECT_EQ(
            moderation.CheckEnvironment(row.text, CHATCHANNEL_MATCH_TEAM, sent, isSenderReadOnly),
            row.maySend)
            << answer;
        EXPECT_EQ(sent, row.sent) << answer;
        EXPECT_EQ(isSenderReadOnly, answer == R"({"code": 201})");
        EXPECT_EQ(scene.ui.IsWindowVisable("UICommonTips"), !row.maySend);
        scene.ui.DestroyWindow("UICommonTips");
        EXPECT_EQ(moderation.CheckSearch(row.text, sent), row.maySend) << answer;
    }
    EXPECT_EQ(request, "12 friend So Rude");

    engine::Activity::Script("checkWords", [](const engine::Activity::Arguments& question) {
        request = question[0] + " " + question[1] + " " + question[2];
        return std::string("202");
    });
    EXPECT_EQ(moderation.CheckChatContext("Hi", CHATCHANNEL_CUSTOM_ROOM),
              EnvironmentSDKMgr::kRRetValue::kRRetMatchShield);
    EXPECT_EQ(request, "12 room Hi");
    engine::Activity::Reset();
    engine::Application::Reset();
}

}  // namespace
