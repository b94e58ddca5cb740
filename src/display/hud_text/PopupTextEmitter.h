#pragma once

#include <string>
#include <vector>

#include "display/Fwd.h"
#include "display/hud_text/HUDTextDisplay.h"
#include "engine/maths/Colour.h"

/// Queues the texts of one unit and shows them at a readable pace. Of a burst of hits, only the
/// first six are shown.
class PopupTextEmitter {
  public:
    /// Called every frame. Uses game time, so nothing appears while the game is paused.
    void Update();

    /// Shows `effectText`, or the damage of the hit if that is empty. `offset`, `xoff` and
    /// `offsetMod` have no effect here and below.
    void AddHitText(engine::Vec3 popPos, const ActorDisplayHitInfo& hitInfo,
                    const std::string& effectText, engine::Colour color, float duration,
                    float offset, int xoff, float offsetMod);
    /// Not used by the game: HUDTextDisplay ignores the types for money.
    void AddMoneyText(engine::Vec3 popPos, HUDFontType fontType, int val, engine::Colour color,
                      float duration, float offset, int xoff, float offsetMod);
    /// Passes the text to HUDTextDisplay at once, whatever its type.
    void AddMoneyText(HUDFontType fontType, engine::Vec3 popPos, const std::string& val,
                      engine::Colour color, float duration);
    void AddKillText(const ActorDisplayHitInfo& /*hitInfo*/, float /*duration*/, float /*offset*/,
                     int /*killNum*/, int /*xoff*/, float /*offsetMod*/) {}

    /// Called when the unit dies. Its hits are still shown.
    void Clear();
    void OnUnInit();
    bool IsVisiableHud() const { return true; }

  private:
    struct HUDTextEntry {
        engine::Ref<HUDTextDisplay> hudTextDisplay;
        HUDTextDisplay::Text text;
        float offset = 0;
        int xoff = 0;
        float offsetMod = 0;
        float nextPopupIntval = 0;  // seconds until the next text in the queue
    };

    static constexpr float kMinInterval = 0.1f;

    /// A queue in which each text sets the delay until the next one.
    struct PacedQueue {
        std::vector<HUDTextEntry> entries;
        double lastPopupTime = 0;
        float popupIntval = kMinInterval;
        void Update(double now);
    };

    void PushHudText(HUDTextEntry entry);
    static bool Release(std::vector<HUDTextEntry>& entries);

    std::vector<HUDTextEntry> m_OtherTextEntries;
    PacedQueue m_MoneyTextEntries, m_HudStatusTextEntries;
    double lstHitTextPopupTime = 0;
    int m_DisplayHeroTextEntriesCount = 0;  // texts released since the last one was added
};
