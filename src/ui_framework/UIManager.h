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

/// Opens and closes all windows by the names in UIWindowRegistry.h, and owns the texts and settings
/// of the screens.
///
///     UIManager::Instance()->ShowWindow("UIMailTips", mailID);    // the window reads Param<int>()
///     UIManager::Instance()->DisableWindow("UIMailTips");
///     UIManager::PostMessage(UIMsgIDDef::ON_READMAIL_RSP, mailID);
///
/// The template of a window is "Assets/Res/UI/Prefab/<name>.prefab". Its class is not registered
/// here: the component on the template's root is the window.
class UIManager {
  public:
    UIManager();
    ~UIManager();
    /// Never null: before OnCreate() and after OnDestory() it returns a manager without windows.
    static UIManager* Instance();
    /// False before OnCreate() and after OnDestory(), and in developers' scenes.
    static bool Exists() { return m_instance; }

    // --- life cycle; called by the root of the client ---
    /// `canvasLayers`: the parents of the windows, one for each UICanvasLayer.
    void OnCreate(engine::Camera* camera,
                  const std::vector<engine::Ref<engine::Object>>& canvasLayers);
    /// Call it after the startup assets have loaded.
    void OnInit();
    void OnUpdate();
    void OnDestory();

    // --- opening and closing ---
    /// Opens a window, or opens it again with the new parameter if it is already shown. An empty
    /// `openerName` keeps the previous opener.
    void ShowWindow(UIWindowName name, std::any param = {}, std::string_view openerName = {},
                    ShowUICallback callBack = {});
    /// Hides the window but keeps its instance.
    void HideWindow(UIWindowName name);
    /// The usual way to close a window: hides or destroys it, depending on its UIMemoryUsage.
    void DisableWindow(UIWindowName name);
    void DestroyWindow(UIWindowName name);

    void HideAllWindow() { HideAllWindowExcept({}); }
    void HideAllWindowExcept(const std::vector<std::string>& viewName);
    /// For a change of scene: hides UltimatePremium windows and destroys all others.
    void DestroyAllWindows();
    /// Leaves `exceptName` and UltimatePremium windows on the screen, but they receive no messages
    /// until they are opened again.
    void DestroyAllWindows(UIWindowName exceptName);
    /// Destroys UltimatePremium windows, too.
    void DestroyAllWindowsExcept(const std::vector<std::string>& viewName);
    /// Destroys everything on that canvas, windows or not, at the end of the frame.
    void DestroyAllWindowsByLayer(UICanvasLayer layer);

    // --- queries ---
    /// True from ShowWindow() until the window is closed, even while it is still loading.
    bool IsWindowVisable(UIWindowName name) const;
    /// Returns the window if its object is active, otherwise null.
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
    /// Creates the window from a template that the caller has loaded, so that it opens at once.
    void OnWindowPreloadFinished(UIWindowName name, const engine::AssetPtr& obj);
    /// The template path of a window or widget.
    static std::string PathOf(std::string_view name);

    // --- messages ---
    /// Sends a message to every shown window, last opened first. Handlers may open or close any.
    template <class... Args>
    static void PostMessage(UIMessage<Args...> message, UIMessageArg<Args>... args) {
        if (MessageBlocker::IsBlocking()) return;
        const std::vector<UIWindowInfo*> shown = Instance()->m_ShowWindowsList;
        for (auto window = shown.rbegin(); window != shown.rend(); ++window)
            if (UIIWindow* listener = Instance()->GetListener(*window))
                listener->PostMessage(message, args...);
    }
    /// Suppresses all messages to windows while it exists. Used while the player's data is being
    /// replaced; the windows are redrawn afterwards.
    class MessageBlocker {
      public:
        MessageBlocker() { ++s_Count; }
        ~MessageBlocker() { --s_Count; }
        MessageBlocker(const MessageBlocker&) = delete;
        MessageBlocker& operator=(const MessageBlocker&) = delete;
        static bool IsBlocking() { return s_Count > 0; }

      private:
        static inline int s_Count = 0;
    };
    /// Redraws all shown windows after a reconnect to the logic server, which has sent all data of
    /// the player again. Outside of battles, they then ignore taps for a moment.
    void OnNetResume();

    // --- canvases and cameras; sizes are in units of the design, 750 x 1334 ---
    engine::Camera* GetCamera() const { return m_Camera; }
    /// The camera of the running battle, set by BattleCamera; null between battles.
    static inline engine::Ref<engine::Camera> battleCamera;
    engine::Object* GetLayerRoot(UICanvasLayer layer) const;
    /// Starts the CameraFade of the UI camera, if it has one.
    void StarCameraFade() const;
    void ShowBackCavas();
    void HideBackCavas();
    engine::Vec3 SceenPosToWorldPos(engine::Vec3 pos) const;
    /// Converts a point on the canvas to a point one unit in front of the battle's camera; the zero
    /// vector between battles.
    engine::Vec3 UIScreenToWorldPoint(engine::Vec3 uiPostion) const;
    /// The size of the whole canvas.
    engine::Vec2 GetScreen() const;
    engine::Vec2 GetCurScreenSize() const { return GetScreen(); }
    /// How much wider the design is than the canvas.
    float GetFScaleWith() const;
    float GetIpadScaleWith() const;

    // --- texts in the player's language ---
    std::string GetLanguageByKey(int key) const;
    template <class First, class... Args>
    std::string GetLanguageByKey(int key, const First& first, const Args&... args) const {
        return engine::Format(GetLanguageByKey(key), first, args...);
    }
    /// The message for the reason that a server gives when it refuses a request.
    std::string GetErrorMsgByKey(std::string_view key) const;
    /// Replaces the escape sequences "\n" and "\t" of text files with the characters.
    static std::string GetReplacedLabelString(std::string replacedStr);
    std::string GetAttrName(int type) const;
    std::string GetRaceName(MobaResDBMeta::RaceType type) const;
    std::string GetRaceKouHao(MobaResDBMeta::RaceType type) const;  // its motto
    /// Length for name limits: "?" and characters outside ASCII count as 2.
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
    /// Returns the window if it is still shown and has an instance, otherwise null.
    UIIWindow* GetListener(UIWindowInfo* window) const;
    std::string TextOfRace(MobaResDBMeta::RaceType type, int keyOfHumans) const;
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
