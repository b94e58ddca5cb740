#pragma once

#include "display/hud_text/HUDTextDisplay.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Component.h"

/// Loads the battle's HUDTextDisplay. No texts are shown until it is loaded.
class HUDTextMgr : public engine::Component {
  public:
    static HUDTextMgr* Instance() { return ins; }

    /// Does nothing while loading.
    void PrefabLoad();
    /// Returns null, and starts loading, until the display is loaded.
    HUDTextDisplay* GetHUDTextDisplay();

    void Created() override { ins = this; }
    void Destroyed() override;

  private:
    void OnLoaded(const engine::AssetPtr& asset);

    static inline HUDTextMgr* ins = nullptr;

    engine::AssetPtr m_HUdTextObj;
    engine::Ref<HUDTextDisplay> m_HUDTextDisplay;
    bool m_IsLoading = false;
};
