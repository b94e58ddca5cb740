#include <gmock/gmock.h>

#include "WrittenLog.h"
#include "display/RegisterDisplayComponents.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "ui/battle/Components.h"
#include "ui/framework/Components.h"
#include "ui/framework/UIBase.h"
#include "ui/lobby/Components.h"

namespace {

constexpr const char* kFolder = "Assets/Res/UI/Prefab/";

TEST(TemplatesTest, HoldWhatTheirScreensLookFor) {
    engine::Start({.headless = true});
    RegisterDisplayComponents(engine::Classes::Get());
    RegisterFrameworkComponents(engine::Classes::Get());
    RegisterLobbyComponents(engine::Classes::Get());
    RegisterBattleUIComponents(engine::Classes::Get());
    engine::Object* canvas = engine::Object::Create("Canvas");
    canvas->Add<engine::Canvas>();

    WrittenLog log;
    int screens = 0;
    for (const std::string& file : engine::Files::List(std::string("content/") + kFolder)) {
        if (!file.ends_with(".prefab")) continue;
        std::string error;
        const auto loaded = engine::Assets::LoadNow<engine::Template>(kFolder + file, &error);
        ASSERT_TRUE(loaded) << error;
        loaded->Root()->SetActive(false);
        auto* screen = engine::Copy(loaded->Root(), canvas)->Get<UIBase>();
        if (!screen) continue;
        screen->BindOnce();
        ++screens;
    }
    EXPECT_GT(screens, 0);
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("the template has no")));
}

}  // namespace
