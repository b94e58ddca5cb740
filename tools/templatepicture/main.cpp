// Shows a template as a player would see it, in a PNG file:
//
//     templatepicture UIMessageBox box.png --size 750x1624 --language ENGLISH
//
// A window is opened as the game opens it, without a parameter; anything else just stands there.

#include <filesystem>
#include <iostream>
#include <optional>
#include <string_view>
#include <vector>

#include "codec/ResourceMgrExport.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Files.h"
#include "engine/core/Parse.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "platform/VersionUpdateMgr.h"
#include "ui/framework/Components.h"
#include "ui/framework/UILanguageConfig.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/Components.h"

namespace {

struct Wish {
    std::string name, file;
    int width = 750, height = 1334;
    LanguageDefine language = LanguageDefine::SIM_CHINESE;
    float seconds = 0.5f;  // until windows have faded in
};

/// Names in tables and in the list of servers are in this language.
struct Names : ResourceMgrExport {
    explicit Names(LanguageDefine language) : m_Language(language) { Install(this); }
    ~Names() override { Install(nullptr); }
    LanguageDefine GetLanguage() const override { return m_Language; }
    LanguageDefine m_Language;
};

bool ReadOption(std::string_view option, std::string_view value, Wish& wish) {
    if (option == "--after") {
        wish.seconds = engine::ParseFloat(value).value_or(0);
        return wish.seconds > 0;
    }
    if (option == "--language") {
        const bool isEnglish = value == "ENGLISH";
        if (isEnglish) wish.language = LanguageDefine::ENGLISH;
        return isEnglish || value == "SIM_CHINESE";
    }
    if (option != "--size") return false;
    const auto parts = engine::Split(value, 'x');
    wish.width = engine::ParseInt(parts.front()).value_or(0);
    wish.height = engine::ParseInt(parts.back()).value_or(0);
    return parts.size() == 2 && wish.width > 0 && wish.height > 0;
}

std::optional<Wish> ReadWish(const std::vector<std::string_view>& arguments) {
    if (arguments.size() < 2 || arguments.size() % 2 != 0) return {};
    Wish wish{.name = std::string(arguments[0]), .file = std::string(arguments[1])};
    for (size_t i = 2; i < arguments.size(); i += 2)
        if (!ReadOption(arguments[i], arguments[i + 1], wish)) return {};
    return wish;
}

engine::Object* AddCanvas(engine::Camera* camera, int order) {
    auto* root = engine::Object::Create("Canvas");
    root->Add<engine::CanvasScaler>();
    auto* canvas = root->Add<engine::Canvas>();
    canvas->camera = camera;
    canvas->SetSortingOrder(order);
    canvas->FitToScreen();
    return root;
}

bool Show(const Wish& wish, UIManager& ui) {
    std::string error;
    const auto loaded =
        engine::Assets::LoadNow<engine::Template>(UIManager::PathOf(wish.name), &error);
    if (!loaded) {
        std::cerr << error << "\n";
        return false;
    }
    if (loaded->Root()->Get<UIIWindow>())
        ui.ShowWindow(wish.name);
    else
        engine::Copy(loaded->Root(), ui.GetLayerRoot(UICanvasLayer::Mainmenu));
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    const auto wish = ReadWish({arguments + 1, arguments + count});
    if (!wish) {
        std::cerr << "templatepicture NAME FILE [--size WIDTHxHEIGHT] [--after SECONDS]\n"
                     "                [--language SIM_CHINESE|ENGLISH]\n";
        return 2;
    }
    const auto folder = std::filesystem::temp_directory_path() / "templatepicture";
    engine::Files::SetPersistentFolder(folder);
    engine::Start({.headless = true, .width = wish->width, .height = wish->height});
    RegisterFrameworkComponents(engine::Classes::Get());
    RegisterLobbyComponents(engine::Classes::Get());

    auto* camera = engine::Object::Create("UICamera")->Add<engine::Camera>();
    camera->orthographic = true;
    std::vector<engine::Ref<engine::Object>> layers;
    for (int layer = 0; layer < 8; ++layer) layers.push_back(AddCanvas(camera, layer * 100));
    const Names names(wish->language);
    VersionUpdateMgr versions;
    versions.OnCreate();
    UIManager ui;
    ui.OnCreate(camera, layers);
    ui.OnInit();
    ui.GetLanguageConfig()->ChangeLanguage(wish->language);
    engine::Loop::Run(0.2f);  // the texts load

    const bool isShown = Show(*wish, ui);
    engine::Loop::Run(wish->seconds);
    const bool isWritten = isShown && engine::SavePicture(wish->file);
    ui.OnDestory();
    return isWritten ? 0 : 1;
}
