#pragma once

#include <string>

#include "display/Names.h"
#include "display/hud_text/PopupTextEmitter.h"
#include "engine_core/Vector.h"

/// The texts that rise over a unit: where they start, and how far they drift apart. It paces them
/// in real time, whatever the speed of the game.
class ActorPopupTextEmitterCtrl {
  public:
    void OnCreate(ActorDisplay* actorDisplay) { m_actorDisplay = actorDisplay; }
    void OnUpdate() { m_popupTextEmitter.Update(); }
    void OnDie() { m_popupTextEmitter.Clear(); }
    void OnDestory();

    bool IsVisiableConditional() const;
    /// Away from the attacker, by chance: 0 to 29 to one side, -30 to -1 to the other; 1 without an
    /// attacker or a camera.
    static int GetPopuXside(const BattleActorExport* attacker, const BattleActorExport* behit);
    /// In the world of the UI's camera; zero without one.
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
