/*
 * Takes one window through loading, copying from its template, opening, hiding and destruction.
 * Show() activates an existing instance or starts a loader, whose result reaches OnLoaded() or
 * OnLoadFailed(); a window hidden meanwhile is still created but stays inactive. Activate() binds
 * the window, activates its object and then calls OnOpen() and OnShow(). These hooks may open or
 * close the window again, so m_IsVisiable and m_GameObj are updated before the closing hook runs
 * and checked between the opening ones.
 */
#include "ui_framework/UIWindowInfo.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "texts/General.h"
#include "ui_framework/UIDependMgr.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/dialogs/UICommonTips.h"

namespace {

/// Calls a hook of the window. An exception in one hook does not prevent the next ones.
template <class Owner>
void Call(UIIWindow& window, void (Owner::*hook)()) {
    try {
        (window.*hook)();
    } catch (...) {
        engine::ReportCaught(&window);
    }
}

}  // namespace

// m_Path is built from the member m_Name, because the parameter has been moved from by then. This
// relies on m_Name being declared before m_Path in the class.
UIWindowInfo::UIWindowInfo(std::string name, UICanvasLayer layer, UIMemoryUsage memoryUsage)
    : m_Name(std::move(name)),
      m_Path(UIManager::PathOf(m_Name)),
      m_Layer(layer),
      m_MemoryUsage(memoryUsage) {}

UIWindowInfo::~UIWindowInfo() {
    // The loader's callbacks are bound to this object, so they must not arrive after it is gone.
    if (m_Loader) m_Loader->Cancel();
}

UIIWindow* UIWindowInfo::GetUIIWindow() const {
    return m_GameObj ? m_GameObj->Get<UIIWindow>() : nullptr;
}

void UIWindowInfo::Show(std::any param, ShowUICallback callBack) {
    m_IsVisiable = true;
    // If ignoreDuration were 0.5, a tap at 10.0 would give 10.5: a window activated at 10.3 counts
    // as expected, one activated at 10.6 does not.
    m_ExpectedUntil =
        UITap::IsInProgress() ? engine::Clock::InputTime() + UITap::ignoreDuration : 0;
    m_Param = std::move(param);
    m_ShowCallbacks.push_back(std::move(callBack));
    // While a loader is running, neither branch applies: the call only replaces the parameter and
    // adds its callback to those waiting.
    if (m_GameObj) {
        // Taken out first, since a hook or a callback may call Show() again and add to
        // m_ShowCallbacks.
        const auto callbacks = std::exchange(m_ShowCallbacks, {});
        Activate();
        RunCallbacks(callbacks);
    } else if (!m_Loader) {
        RecycleAllLoadedAssets();  // an instance may be gone without Destroy()
        m_Loader = UIDependMgr::LoadDependence(
            m_Name, m_Path, UIDependLoader::Success::Of<&UIWindowInfo::OnLoaded>(this),
            engine::Callback<void()>::Of<&UIWindowInfo::OnLoadFailed>(this));
    }
}

void UIWindowInfo::OnLoaded(engine::AssetPtr window, UILoadedAssets widgets) {
    m_Loader = nullptr;
    m_CacheMainWindow = std::move(window);
    m_CacheDependenceAssets = std::make_shared<UILoadedAssets>(std::move(widgets));
    MakeInstance(m_CacheMainWindow);
    // Covers a failed copy as well as a template whose root has no window component.
    if (!GetUIIWindow()) return OnLoadFailed();
    const auto callbacks = std::exchange(m_ShowCallbacks, {});
    if (m_IsVisiable) Activate();
    RunCallbacks(callbacks);
}

void UIWindowInfo::OnLoadFailed() {
    m_Loader = nullptr;
    LogUtils::LogError("UIWindowInfo.LoadAsset fail, path:", m_Path);
    // Destroy() clears m_ShowCallbacks, so they are saved before the window is destroyed.
    const auto callbacks = std::exchange(m_ShowCallbacks, {});
    UIManager::Instance()->DestroyWindow(m_Name);
    RunCallbacks(callbacks);
    // Without a callback, the window was most likely opened by a tap: tell the player.
    const bool hasCallback =
        std::ranges::any_of(callbacks, [](const ShowUICallback& callBack) { return !!callBack; });
    if (!hasCallback && m_Name != "UICommonTips") UICommonTips::Show(Texts::NotOpenYet);
}

void UIWindowInfo::RunCallbacks(const std::vector<ShowUICallback>& callBacks) const {
    for (const ShowUICallback& callBack : callBacks) engine::Guarded([&] { callBack(m_Name); });
}

void UIWindowInfo::MakeInstance(const engine::AssetPtr& asset) {
    const auto loaded = engine::AssetAs<engine::Template>(asset);
    engine::Object* root = UIManager::Instance()->GetLayerRoot(m_Layer);
    if (!loaded || !root) return;
    loaded->Root()->SetActive(false);  // copies start inactive: Bind() must run before Created()
    m_GameObj = engine::Copy(loaded->Root(), root);
    m_GameObj->SetLayer(root->Layer());
    m_GameObj->SetLocalPosition({});
    m_GameObj->SetLocalRotation({});
    m_GameObj->SetLocalScale({1, 1, 1});
}

// The asset is not stored in m_CacheMainWindow, so RecycleAllLoadedAssets() leaves it to the
// caller.
void UIWindowInfo::OnPreLoadFinish(const engine::AssetPtr& asset) {
    if (!asset)
        LogUtils::LogError("UIOnPreLoadFinishisnull,name:{0}", m_Name);
    else if (!m_GameObj)
        MakeInstance(asset);
}

void UIWindowInfo::Activate() {
    UIIWindow* window = GetUIIWindow();
    if (!window) return;
    // Each step may close the window.
    const auto isOpen = [&] { return m_IsVisiable && GetUIIWindow() == window; };
    m_GameObj->AddBox()->FillParent();
    // Other windows on this canvas may have opened while this one was hidden.
    if (!m_GameObj->IsActive()) m_GameObj->SetAsLastSibling();
    window->m_Name = m_Name;
    window->m_Param = m_Param;
    window->m_AllTapsPause.Stop();
    window->m_RepeatedTapsPause.Stop();
    const bool isExpected = engine::Clock::InputTime() < m_ExpectedUntil;
    if (window->IgnoresEarlyTaps())
        isExpected ? window->IgnoreRepeatedTaps() : window->IgnoreAllTaps();
    window->m_CacheDependenceWidgets = m_CacheDependenceAssets;
    Call(*window, &UIBase::BindOnce);
    window->OnFreshRenderLayer(window->Owner());
    if (isOpen()) m_GameObj->SetActive(true);
    if (isOpen()) Call(*window, &UIIWindow::OnOpen);
    if (isOpen()) Call(*window, &UIIWindow::OnShow);
}

void UIWindowInfo::Hide() {
    m_IsVisiable = false;
    UIIWindow* window = GetUIIWindow();
    // A window that was never activated is not bound yet and gets no OnHide().
    if (!window || !window->IsBound() || m_IsHiding) return;
    m_IsHiding = true;  // OnHide() may close the window again
    m_GameObj->SetActive(false);
    Call(*window, &UIIWindow::OnHide);
    // Always reached, because Call() catches what OnHide() throws.
    m_IsHiding = false;
}

void UIWindowInfo::Destroy() {
    m_ShowCallbacks.clear();
    if (m_Loader) std::exchange(m_Loader, nullptr)->Cancel();
    m_IsVisiable = false;
    // Must be read before m_GameObj is emptied, since GetUIIWindow() looks there.
    UIIWindow* window = GetUIIWindow();
    // From here on the window can be shown again, even by its own OnHide(), as a new instance.
    engine::Object* ended = std::exchange(m_GameObj, nullptr);
    if (window) window->Destroy();
    // When OnHide() itself destroys the window during Hide(), m_IsHiding prevents a second
    // OnHide().
    if (window && window->IsBound() && !m_IsHiding) {
        ended->SetActive(false);
        Call(*window, &UIIWindow::OnHide);
    }
    // This takes effect at the end of the frame: the window may be the caller.
    engine::Destroy(ended);
    RecycleAllLoadedAssets();
}

void UIWindowInfo::RecycleAllLoadedAssets() {
    if (m_CacheDependenceAssets)
        for (const auto& [path, widget] : *m_CacheDependenceAssets) engine::Assets::Unload(widget);
    m_CacheDependenceAssets = nullptr;
    engine::Assets::Unload(std::exchange(m_CacheMainWindow, nullptr));
}
