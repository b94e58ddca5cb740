#include "ui_framework/dialogs/UIOverlay.h"

#include "engine/assets/Assets.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"

struct UIOverlay::State {
    engine::Ref<engine::Object> parent, shown;
    bool isWanted = false, isLoading = false;

    void Place(const engine::AssetPtr& asset) {
        isLoading = false;
        const auto loaded = engine::AssetAs<engine::Template>(asset);
        if (!loaded || !isWanted || !parent) return;
        shown = engine::Copy(loaded->Root(), parent);
        shown->SetLocalPosition({});
        shown->SetActive(true);
        UIRenderSortOrderTools::FreshSortOrder(parent);
    }
};

UIOverlay::UIOverlay(std::string_view name)
    : m_Path(UIManager::PathOf(name)), m_State(std::make_shared<State>()) {}

bool UIOverlay::IsWanted() const {
    return m_State->isWanted;
}

void UIOverlay::Show(engine::Object* parent) {
    m_State->parent = parent;
    m_State->isWanted = true;
    if (m_State->shown || std::exchange(m_State->isLoading, true)) return;
    const auto place = [state = m_State](const std::string&, const engine::AssetPtr& asset, float,
                                         const std::any&) { state->Place(asset); };
    const auto giveUp = [state = m_State](const std::string& path, engine::LoadStatus,
                                          const std::string&, const std::any&) {
        state->isLoading = state->isWanted = false;
        LogUtils::LogError("{0} load fail", path);
    };
    engine::Assets::Load(m_Path, place, giveUp);
}

void UIOverlay::Hide() {
    m_State->isWanted = false;
    if (m_State->shown) engine::Destroy(m_State->shown);
    m_State->shown = {};
}
