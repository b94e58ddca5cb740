#pragma once

#include <any>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "ui_framework/UIBase.h"
#include "ui_framework/UIWindowName.h"

/// Assets by path.
using UILoadedAssets = std::map<std::string, engine::AssetPtr, std::less<>>;

/// A screen, dialog or pop-up: the component on the root of its template. Only the window manager
/// makes and ends it.
///
/// The first show calls Bind() and what follows it (see UIBase), then the object becomes active and
/// Created() runs, then OnOpen() and OnShow(). Every further show calls these two alone. A new
/// login, which replaces all that the server knows of the player, calls OnShow() of every window
/// that is open. So what a window keeps, and is opened with, are ids and no records.
class UIIWindow : public UIBase {
  public:
    ~UIIWindow() override;

    /// The player opens it: to choose the page that it begins with, and for what happens once, such
    /// as a sound.
    virtual void OnOpen() {}
    /// Draws all that it shows, as it is now.
    virtual void OnShow() {}
    /// Also when it ends. Overriding ones call this one too.
    virtual void OnHide();
    /// Whether a tap may cost something. See UITap.h.
    virtual bool AsksPrice() const { return false; }

    /// What the latest ShowWindow() handed over; none when that was nothing or no T.
    template <class T>
    const T* Param() const {
        const T* param = std::any_cast<T>(&m_Param);
        if (!param && m_Param.has_value()) ReportParam(typeid(T));
        return param;
    }
    bool HearsTaps() const;
    /// It hears no taps for a moment from now on: see UITap.h.
    void LetPlayerLook();
    /// The name under which it was opened.
    const std::string& Name() const { return m_Name; }
    /// Hides or ends it, as its row in the registry says.
    void Close();

    /// Puts a shared background behind this window, until it is hidden.
    void AddCommmonBack(UIWindowName uiPrefabDefine);

    /// The widget templates that were loaded with the window, by path.
    engine::AssetPtr GetDependenceWidget(std::string_view widgetName) const;
    bool IsHaveDependenceWidget(std::string_view widgetName) const {
        return GetDependenceWidget(widgetName) != nullptr;
    }
    void AddDependenceWidget(const std::string& widgetName, engine::AssetPtr widget);

    /// Values that are forgotten when the window is hidden.
    template <class T>
    void SetCacheValue(const std::string& key, T value) {
        m_CacheDatas[key] = std::move(value);
    }
    template <class T>
    T GetCacheValue(std::string_view key) const {
        const auto found = m_CacheDatas.find(key);
        const T* value = found == m_CacheDatas.end() ? nullptr : std::any_cast<T>(&found->second);
        return value ? *value : T();
    }

  private:
    friend class UIWindowInfo;
    void ReportParam(const std::type_info& wanted) const;

    std::string m_Name;
    std::any m_Param;
    double m_HearsFrom = 0;  // as Clock::SeenTime() tells it
    std::string m_CommomBack;
    std::shared_ptr<UILoadedAssets> m_CacheDependenceWidgets;  // shared with its UIWindowInfo
    std::map<std::string, std::any, std::less<>> m_CacheDatas;
};

/// The base of windows without logic of their own.
class UIWindowEmpty : public UIIWindow {};
