/*
 * Loads one prefab through callbacks, copies it under the BK layer of the UI and keeps the
 * HUDTextDisplay found on the copy. GetHUDTextDisplay() starts the load when there is no display
 * and returns null until OnLoaded() has run, so callers have to ask again later.
 */
#include "display/hud_text/HUDTextMgr.h"

#include "engine/objects/Classes.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"

namespace {

constexpr char HudTextDisplayPath[] = "Assets/Res/UI/Prefab/HUDTextDisplay.prefab";

void ReportError(std::string_view what) {
    LogUtils::LogError("HUDTextMgr.PreloadHUDTextDisplay {0} path:{1}", what, HudTextDisplayPath);
}

}  // namespace

void HUDTextMgr::PrefabLoad() {
    if (m_HUDTextDisplay || m_IsLoading) return;
    m_IsLoading = true;
    // This component may be gone when a callback runs, so both callbacks test the reference first.
    // An asset that arrives too late is unloaded at once.
    const engine::Ref<HUDTextMgr> self(this);
    engine::Assets::Load(
        HudTextDisplayPath,
        [self](const std::string&, const engine::AssetPtr& asset, float, const std::any&) {
            if (self)
                self->OnLoaded(asset);
            else
                engine::Assets::Unload(asset);
        },
        [self](const std::string&, engine::LoadStatus, const std::string&, const std::any&) {
            ReportError("asset fail");
            if (self) self->m_IsLoading = false;
        });
}

void HUDTextMgr::OnLoaded(const engine::AssetPtr& asset) {
    m_IsLoading = false;
    // After a failed attempt the next request loads again, so an asset kept from that attempt is
    // released here.
    if (m_HUdTextObj) engine::Assets::Unload(m_HUdTextObj);
    m_HUdTextObj = asset;
    const auto loaded = engine::AssetAs<engine::Template>(asset);
    if (!loaded) return ReportError("asset is null");
    engine::Object* shown =
        engine::Copy(loaded->Root(), UIManager::Instance()->GetLayerRoot(UICanvasLayer::BK));
    if (!shown) return ReportError("hudTextGo is null");
    m_HUDTextDisplay = shown->Get<HUDTextDisplay>();
    if (!m_HUDTextDisplay) return ReportError("m_HUDTextDisplay is null");
    m_HUDTextDisplay->Preload();
}

HUDTextDisplay* HUDTextMgr::GetHUDTextDisplay() {
    if (!m_HUDTextDisplay) PrefabLoad();
    return m_HUDTextDisplay;
}

void HUDTextMgr::Destroyed() {
    if (m_HUdTextObj) engine::Assets::Unload(m_HUdTextObj);
    m_HUdTextObj = nullptr;
    if (ins == this) ins = nullptr;
}
