#pragma once

#include <string>

#include "display/Names.h"
#include "engine/core/Vector.h"

/// The texts that rise over a unit: where they start, and how far they drift apart.
class ActorPopupTextEmitterCtrl {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnUpdate();
    void OnDie();
    void OnDestory();

    bool IsVisiableConditional() const;
    /// -1 or 1; without a camera 1.
    int GetPopuXside(BattleActorExport* attacker, BattleActorExport* behit) const;
    engine::Vec3 GetPopupPos() const;

    void BeHit(const ActorDisplayHitInfo& hi);
    void OnHPMPAffect(const ActorDisplayHitInfo& hi);
    void OnBlood(const ActorDisplayHitInfo& hi);
    void OnTrigerBuffEffect(const ActorDisplayHitInfo& hi, const std::string& strTipsText);
    void OnDogfaceBeKill(const ActorDisplayHitInfo& hi, int killNum);

  private:
    engine::Ref<ActorDisplay> m_actorDisplay;
    // Real seconds.
    float fLastHitPopupTime = 0;
    float fLastKillPopupTime = 0;
    float fLastHPMPAffectPopupTime = 0;
    float fLastBloodAffectPopupTime = 0;
};
