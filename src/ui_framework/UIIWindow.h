#pragma once

#include <any>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/controls/TapPause.h"
#include "ui_framework/UIBase.h"
#include "ui_framework/UIWindowName.h"

/// Assets by path.
using UILoadedAssets = std::map<std::string, engine::AssetPtr, std::less<>>;

/// A screen, dialog or pop-up: the component on the root of its template. Only UIManager creates
/// and destroys windows.
///
/// The first show calls Bind() and the hooks after it (see UIBase), activates the object, which
/// runs Created(), and then calls OnOpen() and OnShow(). Later shows call only these two. A new
/// login replaces all data of the player and calls OnShow() of every open window. So windows must
/// store ids, not records. The same applies to their parameters.
class UIIWindow : public UIBase {
  public:
    ~UIIWindow() override;

    /// Called when the window is opened: select its first page here, or play a sound.
    virtual void OnOpen() {}
    /// Draws the whole window from the current data.
    virtual void OnShow() {}
    /// Called when the window is hidden or destroyed. Overrides must call this one, too.
    virtual void OnHide();
    /// Return true if a tap could pay for something or close the window unread. Right after
    /// opening, the window then ignores taps that the player meant for something else; see UITap.h.
    virtual bool IgnoresEarlyTaps() const { return false; }

    /// The parameter of the latest ShowWindow(); null when there was none or it is no T.
    template <class T>
    const T* Param() const {
        const T* param = std::any_cast<T>(&m_Param);
        if (!param && m_Param.has_value()) ReportParam(typeid(T));
        return param;
    }
    bool AcceptsTaps() const;
    /// For a moment, ignores further taps at the place of the last one; see UITap.h.
    void IgnoreRepeatedTaps();
    /// For a moment, ignores all taps; see UITap.h.
    void IgnoreAllTaps();
    /// The name under which the window was opened.
    const std::string& Name() const { return m_Name; }
    /// Hides or destroys the window, depending on its UIMemoryUsage.
    void Close();

    /// Puts a shared background behind this window, until it is hidden.
    void AddCommmonBack(UIWindowName uiPrefabDefine);

    /// Returns a widget template that was loaded with the window, by path.
    engine::AssetPtr GetDependenceWidget(std::string_view widgetName) const;
    bool IsHaveDependenceWidget(std::string_view widgetName) const {
        return GetDependenceWidget(widgetName) != nullptr;
    }
    void AddDependenceWidget(const std::string& widgetName, engine::AssetPtr widget);

    /// Stores a value until the window is hidden.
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
    void ReportParam(const std::type_info& expected) const;

    std::string m_Name;
    std::any m_Param;
    engine::TapPause m_AllTapsPause, m_RepeatedTapsPause;
    std::string m_CommomBack;
    std::shared_ptr<UILoadedAssets> m_CacheDependenceWidgets;  // shared with its UIWindowInfo
    std::map<std::string, std::any, std::less<>> m_CacheDatas;
};

/// The base of windows without logic of their own.
class UIWindowEmpty : public UIIWindow {};
