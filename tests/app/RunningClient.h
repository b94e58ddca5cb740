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
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/LoginSdk.h"
#include "engine/framework/DialogComponent.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/Settings.h"
#include "engine_core/TextAssets.h"
#include "session/AppSettings.h"
#include "session/BuildFlags.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/controls/UITap.h"

/// The whole client without a window, with the shipped content. Files that a test writes to
/// `content` replace those.
class RunningClient : public testing::Test {
  protected:
    RunningClient();
    ~RunningClient() override;

    /// Runs frames until `condition` is true. Returns false after longer than any scene change
    /// takes.
    static bool WaitUntil(const std::function<bool()>& condition);
    static bool IsShown(std::string_view window);
    static bool IsAtLogin();
    static bool IsDialogOpen();
    static std::string DialogText();

    std::string Log() const;
    int CountInLog(std::string_view words) const;

    TemporaryFolder m_Folder;
    const std::string content = m_Folder / "content";
};
