#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "ui_framework/UIIWindow.h"

class UIDependLoader;

/// Called with the name of the window once it has loaded or failed to load, even if it was hidden
/// meanwhile. Not called if it is destroyed before.
using ShowUICallback = engine::Callback<void(const std::string& name)>;

/// One registered window: its settings, its loaded assets and, while there is one, its instance.
class UIWindowInfo {
  public:
    UIWindowInfo(std::string name, UICanvasLayer layer, UIMemoryUsage memoryUsage);
    ~UIWindowInfo();

    /// Opens an existing instance at once. Otherwise loads the window, which then opens with the
    /// parameter of the latest call.
    void Show(std::any param, ShowUICallback callBack);
    void Hide();
    void Destroy();
    /// Creates the instance from a template that the caller has loaded.
    void OnPreLoadFinish(const engine::AssetPtr& asset);
    /// Call it when the instance is destroyed without Destroy().
    void ForgetInstance() { m_GameObj = nullptr; }

    const std::string& GetName() const { return m_Name; }
    const std::string& GetPath() const { return m_Path; }
    UICanvasLayer GetCanvasLayer() const { return m_Layer; }
    UIMemoryUsage MemoryUsage() const { return m_MemoryUsage; }
    const std::any& GetParam() const { return m_Param; }
    const std::string& GetOpenerName() const { return m_OpenerName; }
    void SetOpenerName(std::string_view name) { m_OpenerName = name; }
    engine::Object* RootGameObj() const { return m_GameObj; }
    /// Null while there is no instance.
    UIIWindow* GetUIIWindow() const;

  private:
    void OnLoaded(engine::AssetPtr window, UILoadedAssets widgets);
    void OnLoadFailed();
    void RunCallbacks(const std::vector<ShowUICallback>& callBacks) const;
    void MakeInstance(const engine::AssetPtr& asset);
    void Activate();
    void RecycleAllLoadedAssets();

    const std::string m_Name;
    const std::string m_Path;
    const UICanvasLayer m_Layer;
    const UIMemoryUsage m_MemoryUsage;

    engine::Ref<engine::Object> m_GameObj;
    engine::AssetPtr m_CacheMainWindow;
    std::shared_ptr<UILoadedAssets> m_CacheDependenceAssets;
    std::shared_ptr<UIDependLoader> m_Loader;  // null unless loading
    std::any m_Param;
    std::string m_OpenerName;
    std::vector<ShowUICallback> m_ShowCallbacks;
    double m_ExpectedUntil = 0;  // in Clock::InputTime(); how long the player waits after their tap
    bool m_IsVisiable = false;   // shown, or to be shown once loaded
    bool m_IsHiding = false;
};
