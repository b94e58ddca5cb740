// Shows a template as a player would see it, in a PNG file:
//
//     templatepicture UIMessageBox box.png --size 750x1624 --language english
//
// A window is opened as the game opens it, without a parameter; anything else is put on the
// screen as it is.

#include <iostream>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Parse.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "ui/framework/Components.h"
#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/Components.h"

namespace {

struct Wish {
    std::string name, file;
    int width = 750, height = 1334;
    float seconds = 0.5f;  // windows fade in
};

std::optional<Wish> ReadWish(const std::vector<std::string_view>& arguments) {
    Wish wish;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view argument = arguments[i];
        const std::string_view value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (argument == "--size") {
            const auto parts = engine::Split(value, 'x');
            if (parts.size() != 2) return {};
            wish.width = engine::ParseInt(parts[0]).value_or(0);
            wish.height = engine::ParseInt(parts[1]).value_or(0);
            ++i;
        } else if (argument == "--after") {
            wish.seconds = engine::ParseFloat(value).value_or(0);
            ++i;
        } else if (wish.name.empty()) {
            wish.name = argument;
        } else {
            wish.file = argument;
        }
    }
    if (wish.file.empty() || wish.width <= 0 || wish.height <= 0) return {};
    return wish;
}

engine::Canvas* AddCanvas(engine::Camera* camera, int order) {
    auto* root = engine::Object::Create("Canvas");
    root->Add<engine::CanvasScaler>();
    auto* canvas = root->Add<engine::Canvas>();
    canvas->camera = camera;
    canvas->SetSortingOrder(order);
    canvas->FitToScreen();
    return canvas;
}

}  // namespace

int main(int count, char** arguments) {
    const auto wish = ReadWish({arguments + 1, arguments + count});
    if (!wish) {
        std::cerr << "templatepicture NAME FILE [--size WxH] [--after SECONDS]\n";
        return 2;
    }
    engine::Start({.headless = true, .width = wish->width, .height = wish->height});
    RegisterFrameworkComponents(engine::Classes::Get());
    RegisterLobbyComponents(engine::Classes::Get());

    auto* camera = engine::Object::Create("UICamera")->Add<engine::Camera>();
    camera->orthographic = true;
    std::vector<engine::Ref<engine::Object>> layers;
    for (int layer = 0; layer < 8; ++layer)
        layers.push_back(AddCanvas(camera, layer * 100)->Owner());

    std::string error;
    const auto loaded =
        engine::Assets::LoadNow<engine::Template>(UIManager::PathOf(wish->name), &error);
    if (!loaded) {
        std::cerr << error << "\n";
        return 1;
    }
    engine::Copy(loaded->Root(), layers[0].Get());
    engine::Loop::Run(wish->seconds);
    return engine::SavePicture(wish->file) ? 0 : 1;
}
