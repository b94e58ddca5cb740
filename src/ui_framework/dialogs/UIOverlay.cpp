/*
 * Loads a template on demand and places a copy of it below a parent object. The flags in State
 * tell whether the overlay is wanted and whether a load is running, so Show, Hide and the load
 * callbacks can come in different orders.
 */
#include "ui_framework/dialogs/UIOverlay.h"

#include "engine/assets/Assets.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"

struct UIOverlay::State {
    engine::Ref<engine::Object> parent, shown;
    bool isRequested = false, isLoading = false;

    void OnLoaded(const engine::AssetPtr& asset) {
        // Cleared before the checks, so that a later Show can load again even if nothing is shown
        // now.
        isLoading = false;
        const auto loaded = engine::AssetAs<engine::Template>(asset);
        // Hide may have been called during the load; then the result is dropped.
        if (!loaded || !isRequested || !parent) return;
        shown = engine::Copy(loaded->Root(), parent);
        shown->SetLocalPosition({});
        shown->SetActive(true);
        UIRenderSortOrderTools::FreshSortOrder(parent);
    }
};

UIOverlay::UIOverlay(std::string_view name)
    : m_Path(UIManager::PathOf(name)), m_State(std::make_shared<State>()) {}

bool UIOverlay::IsRequested() const {
    return m_State->isRequested;
}

void UIOverlay::Show(engine::Object* parent) {
    m_State->parent = parent;
    m_State->isRequested = true;
    // The exchange marks the load as running and returns the old value. A second Show during a
    // load therefore only updates the parent, which OnLoaded then uses.
    if (m_State->shown || std::exchange(m_State->isLoading, true)) return;
    // The callbacks hold the State and not `this`, so they may run after the UIOverlay is
    // destroyed.
    const auto onLoaded = [state = m_State](const std::string&, const engine::AssetPtr& asset,
                                            float, const std::any&) { state->OnLoaded(asset); };
    const auto onFailed = [state = m_State](const std::string& path, engine::LoadStatus,
                                            const std::string& message, const std::any&) {
        state->isLoading = state->isRequested = false;
        LogUtils::LogError("{0} load fail", path);
        LogUtils::LogError(message);
    };
    engine::Assets::Load(m_Path, onLoaded, onFailed);
}

void UIOverlay::Hide() {
    // This does not stop a running load, but OnLoaded will show nothing. If Show is called before
    // the load ends, that same load serves the new request.
    m_State->isRequested = false;
    if (m_State->shown) engine::Destroy(m_State->shown);
    m_State->shown = {};
}
