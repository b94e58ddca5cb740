#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "ui_framework/UIIWindow.h"

class UIDependLoader;

/// Told the name of the window once it is shown, or cannot be: nobody waits for ever.
using ShowUICallback = engine::Callback<void(const std::string& name)>;

/// What the window manager knows of one registered window: its place, and its instance while there
/// is one.
class UIWindowInfo {
  public:
    UIWindowInfo(std::string name, UICanvasLayer layer, UIMemoryUsage memoryUsage);
    ~UIWindowInfo();

    /// At once when there is an instance. Else it is loaded, and the latest of the calls made
    /// until then says with what it opens.
    void Show(std::any param, ShowUICallback callBack);
    void Hide();
    void Destroy();
    /// Makes the instance of a template that somebody else has loaded.
    void OnPreLoadFinish(const engine::AssetPtr& asset);
    /// For an instance that is ended without Destroy().
    void ForgetInstance() { m_GameObj = nullptr; }

    const std::string& GetName() const { return m_Name; }
    const std::string& GetPath() const { return m_Path; }
    UICanvasLayer GetCanvasLayer() const { return m_Layer; }
    UIMemoryUsage MemoryUsage() const { return m_MemoryUsage; }
    const std::any& GetParam() const { return m_Param; }
    const std::string& GetOpenerName() const { return m_OpenerName; }
    void SetOpenerName(std::string_view name) { m_OpenerName = name; }
    engine::Object* RootGameObj() const { return m_GameObj; }
    /// None while there is no instance.
    UIIWindow* GetUIIWindow() const;

  private:
    void OnLoaded(engine::AssetPtr window, UILoadedAssets widgets);
    void OnLoadFailed();
    void Tell(const std::vector<ShowUICallback>& callBacks) const;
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
    std::shared_ptr<UIDependLoader> m_Loader;  // none unless it is loading
    std::any m_Param;
    std::string m_OpenerName;
    std::vector<ShowUICallback> m_ShowCallbacks;
    bool m_IsAskedFor = false;  // by a tap of the player
    bool m_IsVisiable = false;  // or to be, once it is loaded
    bool m_IsHiding = false;
};
