#pragma once

#include "display/hud_text/HUDTextDisplay.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Component.h"

/// Gets the battle's one HUDTextDisplay. Until it is loaded, texts are not shown.
class HUDTextMgr : public engine::Component {
  public:
    static HUDTextMgr* Instance() { return ins; }

    /// One load at a time.
    void PrefabLoad();
    /// None until it is there; asks for it then.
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
