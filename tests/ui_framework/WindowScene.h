#pragma once

#include <string>
#include <string_view>

#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Loop.h"
#include "engine_core/TextAssets.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/controls/UITap.h"

/// A window manager with its eight canvases, and with templates that the test writes.
class WindowScene {
    TemporaryFolder m_Folder;  // declared before `ui`, which still saves files when it is destroyed

  public:
    WindowScene() {
        engine::Start({.headless = true});
        engine::Loop::Reset();
        UITap::ignoreDuration = 0;
        engine::TextAssets::SetRoots({m_Folder.Path()});
        engine::Assets::ClearCache();
        auto* camera = engine::Object::Create("UICamera")->Add<engine::Camera>();
        camera->orthographic = true;
        std::vector<engine::Ref<engine::Object>> layers;
        for (int layer = 0; layer < 8; ++layer) {
            engine::Object* root = engine::Object::Create("Canvas" + std::to_string(layer));
            root->Add<engine::InputRaycaster>();
            auto* canvas = root->Add<engine::Canvas>();
            canvas->camera = camera;
            canvas->SetSortingOrder(layer * 100);
            canvas->FitToScreen();
            layers.push_back(root);
        }
        ui.OnCreate(camera, layers);
    }
    ~WindowScene() {
        ui.OnDestory();
        engine::Loop::Reset();
        engine::TextAssets::SetRoots({});
        engine::Assets::Reset();
    }

    /// `content` is the XML inside the root node.
    void AddTemplate(std::string_view name, std::string_view content) {
        AddFile(UIManager::PathOf(name),
                engine::Format("<node name=\"{0}\">{1}</node>", name, content));
    }
    void AddFile(const std::string& path, std::string_view text) {
        engine::Files::Write(m_Folder / path, text);
    }
    /// Opens a window with this content.
    engine::Object* Open(std::string_view content) {
        constexpr std::string_view kName = "UIBattleWelcome";
        AddTemplate(kName, engine::Format("<UIWindowEmpty/>{0}", content));
        ui.ShowWindow(kName);
        Settle();
        return ui.GetInterface(kName);
    }
    /// Runs until everything requested has loaded.
    static void Settle() { engine::Loop::Run(0.2f); }

    UIManager ui;
};
