/*
 * Sets up the screen for portrait use without sleep, derives the application's folders from the
 * platform and makes the folder for settings. OnCreate() must run before the paths are read, as
 * they are empty until then.
 */
#include "app/AppMgr.h"

#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"

using engine::Application;
using engine::Files;
using engine::PlatformKind;

// Clears the pointer just when it still refers to this object; a later OnCreate() of another one
// may have replaced it.
AppMgr::~AppMgr() {
    if (m_instance == this) m_instance = nullptr;
}

void AppMgr::OnCreate() {
    m_instance = this;
    engine::Screen::neverSleep = true;
    engine::Screen::orientation = engine::Orientation::Portrait;
    engine::Screen::turnsUpsideDown = false;
    InitAssetPath();
    // Needs the path from InitAssetPath(). A failure is logged and the start goes on.
    if (!Files::MakeFolder(m_PersistentPath))
        LogUtils::LogError("Create Dir fail :", m_PersistentPath);
}

void AppMgr::InitAssetPath() {
    const std::string besideData = Files::DataFolder() + "/../PersistentData/pc/";
    const std::string persistent = Files::PersistentFolder() + "/";
    const bool isPhone = Application::Platform() != PlatformKind::Desktop;
    const bool inPackage = Application::Platform() == PlatformKind::Android;

    // Depends on the editor, whereas the folder of downloaded bundles below depends on the
    // platform. A desktop program outside the editor thus keeps settings in the persistent folder
    // but bundles beside its data.
    m_PersistentPath = Application::InEditor() ? besideData : persistent;
    m_StreamAssetsPath = Files::StreamingFolder() + "/";
    // On Android the path serves as the URL unchanged, without a scheme in front.
    m_StreamAssetsPathURL = (inPackage ? "" : "file://") + m_StreamAssetsPath;
    m_ExtAssetBundlePath = (isPhone ? persistent : besideData) + "AssetBundles/";
    m_ExtAssetBunldePathURL = "file://" + m_ExtAssetBundlePath;
    m_InnerAssetBunldePath = m_StreamAssetsPath + "AssetBundles/";
    m_InnerAssetBunldePathURL = m_StreamAssetsPathURL + "AssetBundles/";
}
