/*
 * Checks the shipped templates against the code that uses them. One test loads each template, runs
 * Bind() on bare screens and cells, then binds a copy and looks in the log for missing nodes. The
 * other compares the text IDs written in templates and scenes with the English language file.
 * Component classes have to be registered before a template is loaded, since nodes refer to them
 * by name.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <regex>
#include <set>

#include "LogCapture.h"
#include "app/Components.h"
#include "display/Components.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/Loop.h"
#include "engine_core/TextAssets.h"
#include "ui/battle/Components.h"
#include "ui/lobby/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

constexpr const char* kFolder = "Assets/Res/UI/Prefab/";

/// Registered names of windows that do not exist yet. Nothing opens them.
constexpr std::string_view kNeverOpened[] = {"UIBlackView",           "UILoading",
                                             "UICommonTips4",         "UICommonTips5",
                                             "UICommonTips71",        "UICommonBatchItemView",
                                             "UIShopBuyCardShowTips", "UIVelluneHarlunLive"};

/// The templates of all screens, and of windows in folders of their own.
std::set<std::string> Templates() {
    // A set, because a window's template can be found both in the folder and through the registry.
    std::set<std::string> paths;
    for (const std::string& file : engine::Files::List(std::string("content/") + kFolder))
        if (file.ends_with(".prefab")) paths.insert(kFolder + file);
    for (const UIWindowRow& row : kUIWindows) {
        if (!std::ranges::count(kNeverOpened, row.name)) paths.insert(UIManager::PathOf(row.name));
    }
    return paths;
}

/// `templateskeleton` calls Bind() of a screen or a cell before there is a template, and so without
/// an object. Cells are named after their classes.
void ExpectSkeletons(const engine::Object& node) {
    const engine::ClassInfo* info = engine::Classes::Get().Find(node.Name());
    // A node name that is no class, or a class that cannot be created, gives a null component. The
    // cast below then gives null too, and only the children are visited.
    const std::unique_ptr<engine::Component> component(info && info->make ? info->make() : nullptr);
    if (auto* screen = dynamic_cast<UIBase*>(component.get())) {
        std::vector<engine::TemplateBinding> bindings;
        UIBinder binder(*screen, bindings);
        EXPECT_NO_THROW(screen->Bind(binder)) << info->name;
    }
    for (const engine::Object* child : node.Children()) ExpectSkeletons(*child);
}

TEST(TemplatesTest, ContainEveryNodeThatScreensBind) {
    engine::Start({.headless = true});
    RegisterDisplayComponents(engine::Classes::Get());
    RegisterAppComponents(engine::Classes::Get());
    RegisterFrameworkComponents(engine::Classes::Get());
    RegisterLobbyComponents(engine::Classes::Get());
    RegisterBattleUIComponents(engine::Classes::Get());
    engine::Object* canvas = engine::Object::Create("Canvas");
    canvas->Add<engine::Canvas>();

    LogCapture log;
    int windows = 0;
    for (const std::string& path : Templates()) {
        std::string error;
        const auto loaded = engine::Assets::LoadNow<engine::Template>(path, &error);
        EXPECT_TRUE(loaded) << path << ": " << error;
        if (!loaded) continue;
        // Switched off before it is copied, so that the screen is bound without being shown.
        loaded->Root()->SetActive(false);
        ExpectSkeletons(*loaded->Root());
        auto* screen = engine::Copy(loaded->Root(), canvas)->Get<UIBase>();
        if (!screen) continue;
        screen->BindOnce();
        windows += dynamic_cast<UIIWindow*>(screen) != nullptr;
    }
    // Guards against templates that load but have lost their window component. It is a lower
    // bound, since the folder may also contain windows that are not in the registry.
    EXPECT_GE(windows, std::ssize(kUIWindows) - std::ssize(kNeverOpened));
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("the template has no")));
    engine::Loop::Reset();
}

TEST(TemplatesTest, UseOnlyExistingTextIDs) {
    const auto texts = engine::TextAssets::Read("Assets/Res/data/UI/LanguageKey_English.txt");
    ASSERT_TRUE(texts);
    const std::regex label("languangeID=\"([0-9]+)\"");
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/Assets/Res")) {
        const std::string path = file.path();
        if (!path.ends_with(".prefab") && !path.ends_with(".scene")) continue;
        // Needs a name of its own: the regex iterators point into this string while the loop runs.
        const std::string written = engine::Files::Read(path).value_or("");
        // The line break and the " = " around the number make it match a whole key, so that 11 is
        // not found within 111.
        for (std::sregex_iterator at(written.begin(), written.end(), label), end; at != end; ++at)
            EXPECT_NE(texts->find("\n" + at->str(1) + " = "), texts->npos)
                << path << ": there is no text " << at->str(1);
    }
}

}  // namespace
