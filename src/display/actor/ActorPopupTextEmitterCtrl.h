#pragma once

#include <string>

#include "display/Fwd.h"
#include "display/hud_text/PopupTextEmitter.h"
#include "engine_core/Vector.h"

/// Sends the floating texts of a unit to its PopupTextEmitter, with their position on the screen.
/// The offsets that it adds have no effect: HUDTextDisplay moves each text in a random direction.
class ActorPopupTextEmitterCtrl {
  public:
    void OnCreate(ActorDisplay* actorDisplay) { m_actorDisplay = actorDisplay; }
    void OnUpdate() { m_popupTextEmitter.Update(); }
    void OnDie() { m_popupTextEmitter.Clear(); }
    void OnDestory();

    bool IsVisiableConditional() const;
    /// Returns a random offset away from the attacker: 0 to 29 to one side, -30 to -1 to the other.
    /// Returns 1 without an attacker or a camera.
    static int GetPopuXside(const BattleActorExport* attacker, const BattleActorExport* behit);
    /// Returns the position for the UI camera, or zero without a camera.
    engine::Vec3 GetPopupPos() const;

    void BeHit(const ActorDisplayHitInfo& hi);
    void OnHPMPAffect(const ActorDisplayHitInfo& hi);
    void OnBlood(const ActorDisplayHitInfo& hi);
    void OnTrigerBuffEffect(const ActorDisplayHitInfo& hi, const std::string& strTipsText);
    void OnDogfaceBeKill(const ActorDisplayHitInfo& hi, int killNum);

  private:
    void Show(const ActorDisplayHitInfo& hi, const std::string& text, engine::Colour colour,
              float offsetMod);

    engine::Ref<ActorDisplay> m_actorDisplay;
    PopupTextEmitter m_popupTextEmitter;
    // Seconds
    double fLastHitPopupTime = 0;
    double fLastKillPopupTime = 0;
    double fLastHPMPAffectPopupTime = 0;
    double fLastBloodAffectPopupTime = 0;
};
