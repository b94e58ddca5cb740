#pragma once

#include <string>
#include <vector>

#include "display/Names.h"
#include "display/hud_text/HUDTextDisplay.h"
#include "engine/maths/Colour.h"

/// The texts of one unit on their way to the screen, at a pace that can be read: of a burst of hits
/// only the first six are seen.
class PopupTextEmitter {
  public:
    /// Once a frame. The pace is that of the game: nothing comes while it stands still.
    void Update();

    /// The damage of the hit, or `effectText` when there is one. The last three travel along.
    void AddHitText(engine::Vec3 popPos, const ActorDisplayHitInfo& hitInfo,
                    const std::string& effectText, engine::Colour color, float duration,
                    float offset, int xoff, float offsetMod);
    void AddMoneyText(engine::Vec3 popPos, HUDFontType fontType, int val, engine::Colour color,
                      float duration, float offset, int xoff, float offsetMod);
    /// At once, also for money.
    void AddMoneyText(HUDFontType fontType, engine::Vec3 popPos, const std::string& val,
                      engine::Colour color, float duration);
    void AddKillText(const ActorDisplayHitInfo& /*hitInfo*/, float /*duration*/, float /*offset*/,
                     int /*killNum*/, int /*xoff*/, float /*offsetMod*/) {}

    /// The unit has died. What was done to it is still shown.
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
        float nextPopupIntval = 0;  // seconds its queue waits after it
    };

    static constexpr float kSoonest = 0.1f;

    /// Texts that follow each other after as long as each of them wants.
    struct PacedQueue {
        std::vector<HUDTextEntry> entries;
        double lastPopupTime = 0;
        float popupIntval = kSoonest;
        void Update(double now);
    };

    void PushHudText(HUDTextEntry entry);
    static bool Release(std::vector<HUDTextEntry>& entries);

    std::vector<HUDTextEntry> m_OtherTextEntries;
    PacedQueue m_MoneyTextEntries, m_HudStatusTextEntries;
    double lstHitTextPopupTime = 0;
    int m_DisplayHeroTextEntriesCount = 0;  // released without a new one coming
};
