// Shows a template as a player would see it, in the running client:
//
//     templatepicture UIMessageBox --picture box.png --size 750x1624 --language en
//
// A window is opened over the login screen, without a parameter; anything else stands alone.

#include <filesystem>
#include <iostream>

#include "app/Client.h"
#include "app/CommandLine.h"
#include "engine/assets/Assets.h"
#include "engine/core/Files.h"
#include "engine/device/LoginSdk.h"
#include "engine/objects/Loop.h"
#include "ui/framework/UIDeviceConfig.h"
#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr const char* kLogin = "UILoginMain";
constexpr float kToSettle = 0.5f;  // seconds: texts load, windows grow into view

bool ReachLogin() {
    constexpr float kMostSeconds = 20, kStep = 0.1f;
    for (float seconds = 0; seconds < kMostSeconds; seconds += kStep) {
        engine::Run(kStep);
        if (UIManager::Instance()->GetUIWindow(kLogin)) return true;
    }
    std::cerr << "The client does not reach the login screen\n";
    return false;
}

bool Show(const std::string& name) {
    std::string error;
    const auto loaded = engine::Assets::LoadNow<engine::Template>(UIManager::PathOf(name), &error);
    if (!loaded) {
        std::cerr << error << "\n";
        return false;
    }
    UIManager& ui = *UIManager::Instance();
    if (loaded->Root()->Get<UIIWindow>()) {
        ui.ShowWindow(kLogin);  // anew, in the chosen language
        engine::Loop::Run(kToSettle);
        ui.ShowWindow(name);
    } else {
        engine::Copy(loaded->Root(), ui.GetLayerRoot(UICanvasLayer::Mainmenu));
    }
    engine::Loop::Run(kToSettle);
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    const auto line =
        count < 2 ? std::nullopt : CommandLine::Parse({arguments + 2, arguments + count});
    if (!line || line->picture.empty()) {
        std::cerr << "templatepicture NAME --picture FILE [--size WxH] [--language zh|en]\n";
        return 2;
    }
    engine::Files::SetPersistentFolder(std::filesystem::temp_directory_path() / "templatepicture");
    engine::LoginSdk::GetScript().agreesToPrivacy = true;
    engine::StartOptions options = line->start;
    options.headless = true;
    engine::Start(options);
    if (!StartClient() || !ReachLogin()) return 1;

    UIManager::Instance()->GetDeviceConfig()->SetLanguage(line->language);
    UIManager::Instance()->DestroyWindow(kLogin);
    engine::Loop::Run(kToSettle);
    const bool isFine = Show(arguments[1]) && engine::SavePicture(line->picture);
    engine::Loop::Reset();
    return isFine ? 0 : 1;
}
