#pragma once

#include <any>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine_core/Format.h"
#include "engine_core/Vector.h"
#include "ui_framework/UIWindowInfo.h"
#include "ui_framework/messages/UIMessage.h"

class UIDeviceConfig;
class UILanguageConfig;
class UIMaskWorldConfig;
class UIRdNameConfig;
class UIRdPlayerNameConfig;
class UIServersListConfig;
class UITipsQueueMgr;
class UIUserConfig;

namespace MobaResDBMeta {
enum class RaceType : int32_t;
}

namespace engine {
class Camera;
}

/// Opens and closes every window, by the name under which it is registered (UIWindowRegistry.h),
/// and owns the texts and settings of the screens.
///
///     UIManager::Instance()->ShowWindow("UIMailTips", mail);      // a window reads Param<Mail>()
///     UIManager::Instance()->DisableWindow("UIMailTips");
///     UIManager::PostMessage(UIMsgIDDef::ON_READMAIL_RSP, mailID);
///
/// The template of a window is "Assets/Res/UI/Prefab/<name>.prefab". Its class needs to be known
/// nowhere else: the component on the template's root is the window.
class UIManager {
  public:
    UIManager();
    ~UIManager();
    /// Never none: before the client has one and after it has ended, this one knows no windows.
    static UIManager* Instance();
    /// Whether the client has one. Scenes of developers have none.
    static bool Exists() { return m_instance; }

    // --- life; called by the root of the client ---
    /// `canvasLayers`: the objects below which windows stand, one for each UICanvasLayer.
    void OnCreate(engine::Camera* camera,
                  const std::vector<engine::Ref<engine::Object>>& canvasLayers);
    /// Once the assets of the start are loaded.
    void OnInit();
    void OnUpdate();
    void OnDestory();

    // --- opening and closing ---
    /// A window that is shown already gets the new parameter and is opened again. None as opener
    /// keeps the one known before.
    void ShowWindow(UIWindowName name, std::any param = {}, std::string_view openerName = {},
                    ShowUICallback callBack = {});
    /// Keeps the instance.
    void HideWindow(UIWindowName name);
    /// The usual way to close a window: what is left of it depends on its UIMemoryUsage.
    void DisableWindow(UIWindowName name);
    void DestroyWindow(UIWindowName name);

    void HideAllWindow() { HideAllWindowExcept({}); }
    void HideAllWindowExcept(const std::vector<std::string>& viewName);
    /// For a change of scene: only UltimatePremium windows stay, hidden.
    void DestroyAllWindows();
    void DestroyAllWindows(UIWindowName exceptName);
    /// UltimatePremium ones too.
    void DestroyAllWindowsExcept(const std::vector<std::string>& viewName);
    /// Everything on that canvas, windows or not, at the end of the frame.
    void DestroyAllWindowsByLayer(UICanvasLayer layer);

    // --- asking ---
    /// Whether it was asked for and not closed since. It may still be loading.
    bool IsWindowVisable(UIWindowName name) const;
    /// Only while its object is active.
    UIIWindow* GetUIWindow(UIWindowName name) const;
    template <class T>
    T* GetUIWindow(UIWindowName name) const {
        return dynamic_cast<T*>(GetUIWindow(name));
    }
    UIWindowInfo* GetWindowInfo(UIWindowName name) const;
    std::vector<std::string> GetAllActiveWindow() const;  // in the order of the registry
    std::vector<std::string> GetAllOpenWindow() const;    // in the order in which they were opened
    engine::Object* GetInterface(UIWindowName name) const;
    std::string GetUIPath(UIWindowName name) const;
    UICanvasLayer GetCanvasLayer(UIWindowName name) const;
    std::string GetOpenerName(UIWindowName name) const;
    void SetOpenerName(UIWindowName name, std::string_view openerName);
    std::any GetParam(UIWindowName name) const;
    /// Makes the window of a template that somebody else has loaded, so that it opens at once.
    void OnWindowPreloadFinished(UIWindowName name, const engine::AssetPtr& obj);
    /// The template of a window or widget.
    static std::string PathOf(std::string_view name);

    // --- telling ---
    /// To every window that is shown, the one opened last first. Handlers may open and close any.
    template <class... Args>
    static void PostMessage(UIMessage<Args...> message, UICarried<Args>... args) {
        if (Silence::IsKept()) return;
        const std::vector<UIWindowInfo*> shown = Instance()->m_ShowWindowsList;
        for (auto window = shown.rbegin(); window != shown.rend(); ++window)
            if (UIIWindow* listener = Instance()->Listening(*window))
                listener->PostMessage(message, args...);
    }
    /// While one of these lives, windows are told nothing: what they would look at is only half
    /// there. Whoever replaces it lets them draw anew.
    class Silence {
      public:
        Silence() { ++s_Count; }
        ~Silence() { --s_Count; }
        Silence(const Silence&) = delete;
        Silence& operator=(const Silence&) = delete;
        static bool IsKept() { return s_Count > 0; }

      private:
        static inline int s_Count = 0;
    };
    /// The link to the logic server is back, and everything that the player has came with it: all
    /// that are shown draw anew.
    void OnNetResume();

    // --- canvases and cameras; sizes are in units of the design, 750 x 1334 ---
    engine::Camera* GetCamera() const { return m_Camera; }
    /// That of the battle, while there is one: BattleCamera enters itself.
    static inline engine::Ref<engine::Camera> battleCamera;
    engine::Object* GetLayerRoot(UICanvasLayer layer) const;
    /// Covers the screen with the colours of the camera's CameraFade, where it has one.
    void StarCameraFade() const;
    void ShowBackCavas();
    void HideBackCavas();
    engine::Vec3 SceenPosToWorldPos(engine::Vec3 pos) const;
    /// Where the battle's camera sees what lies under a point of the canvas; the zero vector
    /// between battles.
    engine::Vec3 UIScreenToWorldPoint(engine::Vec3 uiPostion) const;
    /// Of the whole canvas.
    engine::Vec2 GetScreen() const;
    engine::Vec2 GetCurScreenSize() const { return GetScreen(); }
    /// By how much the design is wider than the canvas.
    float GetFScaleWith() const;
    float GetIpadScaleWith() const;

    // --- texts in the player's language ---
    std::string GetLanguageByKey(int key) const;
    template <class First, class... Args>
    std::string GetLanguageByKey(int key, const First& first, const Args&... args) const {
        return engine::Format(GetLanguageByKey(key), first, args...);
    }
    /// For the reason that a server gives when it refuses.
    std::string GetErrorMsgByKey(std::string_view key) const;
    /// With "\n" and "\t", as they are written in text files, turned into the characters.
    static std::string GetReplacedLabelString(std::string replacedStr);
    std::string GetAttrName(int type) const;
    std::string GetRaceName(MobaResDBMeta::RaceType type) const;
    std::string GetRaceKouHao(MobaResDBMeta::RaceType type) const;  // its motto
    /// For limits on names: a character outside ASCII counts 2, and "?" too.
    static int GetStringLength(std::string_view str);

    // --- stores ---
    UILanguageConfig* GetLanguageConfig() const { return m_UILanguageConfig.get(); }
    UIDeviceConfig* GetDeviceConfig() const { return m_UIDeviceConfig.get(); }
    UIUserConfig* GetUserConfig() const { return m_UIUserConfig.get(); }
    UIServersListConfig* GetServersListConfig() const { return m_UIServersListConfig.get(); }
    UIRdNameConfig* GetRdNameConfig() const { return m_UIRdNameConfig.get(); }
    UIRdPlayerNameConfig* GetRdPlayerNameConfig() const { return m_UIRdPlayerNameConfig.get(); }
    UIMaskWorldConfig* GetMaskWorldConfig() const { return m_UIMaskWorldConfig.get(); }
    UITipsQueueMgr* GetUITipsQueueMgr() const { return m_UITipsQueueMgr.get(); }

  private:
    /// None when the window was closed meanwhile or has no instance.
    UIIWindow* Listening(UIWindowInfo* window) const;
    std::string TextOfRace(MobaResDBMeta::RaceType type, int keyOfLast) const;
    void Hide(UIWindowInfo& window);
    void Disable(UIWindowInfo& window);
    void Destroy(UIWindowInfo& window);

    static UIManager* m_instance;

    engine::Ref<engine::Camera> m_Camera;
    std::vector<engine::Ref<engine::Object>> m_CanvasLayer;
    std::vector<std::unique_ptr<UIWindowInfo>> m_UIWindows;  // in the order of the registry
    std::vector<UIWindowInfo*> m_ShowWindowsList;  // in the order in which they were opened

    const std::unique_ptr<UILanguageConfig> m_UILanguageConfig;
    const std::unique_ptr<UIDeviceConfig> m_UIDeviceConfig;
    const std::unique_ptr<UIUserConfig> m_UIUserConfig;
    const std::unique_ptr<UIServersListConfig> m_UIServersListConfig;
    const std::unique_ptr<UIRdNameConfig> m_UIRdNameConfig;
    const std::unique_ptr<UIRdPlayerNameConfig> m_UIRdPlayerNameConfig;
    const std::unique_ptr<UIMaskWorldConfig> m_UIMaskWorldConfig;
    const std::unique_ptr<UITipsQueueMgr> m_UITipsQueueMgr;
};
