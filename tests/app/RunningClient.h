#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "TemporaryFolder.h"
#include "app/Client.h"
#include "app/GameEntry.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/core/Clock.h"
#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Settings.h"
#include "engine/core/TextAssets.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "session/AppSettings.h"
#include "session/BuildSwitches.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UITap.h"

/// The whole client without a window, with the content that it ships. What a test puts into
/// `content` takes the place of that.
class RunningClient : public testing::Test {
  protected:
    RunningClient() {
        engine::Start({.headless = true});
        engine::Clock::SetRealTime(0);
        UITap::secondsToLook = 0;
        if (testing::UnitTest::GetInstance()->current_test_info()) LeaveOutPaintings();
        engine::TextAssets::SetRoots(
            {content, "content", engine::Files::ProgramFolder() + "/content"});
        engine::Assets::ForgetLoaded();
        engine::LoginSdk::GetScript().agreesToPrivacy = true;
    }
    ~RunningClient() override {
        engine::Loop::Reset();
        engine::TextAssets::SetUpdates("");
        engine::Assets::Reset();
        engine::Settings::Reload();
        engine::Application::Reset();
        engine::Input::Reset();
        BuildSwitches::Reset();
        AppSettings::Reset();
    }

    /// Frames until it is so; false when that takes longer than any change of scene.
    static bool Until(const std::function<bool()>& isSo) {
        for (int frame = 0; frame < 100 && !isSo(); ++frame) engine::Loop::Step(1 / 30.0f);
        return isSo();
    }
    static bool IsShown(std::string_view window) {
        return UIManager::Instance()->GetUIWindow(window) != nullptr;
    }
    static bool IsAtLogin() { return IsShown("UILoginMain") && !IsShown("UICommonLoading"); }
    static bool IsAsked() { return GameEntry::Dialog()->IsOpen(); }
    static std::string Question() {
        return engine::Object::FindActive("message")->Get<engine::Text>()->GetText();
    }

    std::string Log() const {
        std::string text;
        for (const std::string& file : engine::Files::List(m_Folder / "Log"))
            text += engine::Files::Read(m_Folder / "Log/" + file).value_or("");
        return text;
    }
    int CountInLog(std::string_view words) const {
        const std::string log = Log();
        int count = 0;
        for (size_t at = 0; (at = log.find(words, at)) != log.npos; ++at) ++count;
        return count;
    }

    TemporaryFolder m_Folder;
    const std::string content = m_Folder / "content";

  private:
    /// The largest pictures take longer to load than all else together, and no test looks at them:
    /// empty ones of the same size do. Benchmarks load the real ones.
    void LeaveOutPaintings() const {
        for (const char* painting : {"Scene/Background/Raw/sand", "UI/Raw/Common/harbour",
                                     "UI/Raw/Common/logo", "UI/Raw/Lobby/quay"}) {
            const std::string file = engine::Format("/Assets/Res/{0}.svg", painting);
            const std::string drawn = engine::Files::Read("content" + file).value_or("");
            engine::Files::Write(content + file, drawn.substr(0, drawn.find('>')) + "/>");
        }
    }
};
