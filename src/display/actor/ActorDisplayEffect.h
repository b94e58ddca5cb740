#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "display/Fwd.h"
#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

/// The effects attached to a unit. Hides and fades them, and tells them of the unit's animations.
class ActorDisplayEffect {
  public:
    /// Anchors that effects bind to: objects with these names in the figure's template.
    static constexpr std::array<std::string_view, 21> m_AnchorNames = {
        "e_spine",     "e_top",       "e_fire_l",    "e_fire_r",     "e_t01",
        "e_fire",      "e_bottom",    "e_weapon_01", "e_weapon_02",  "e_weapon_04",
        "e_weapon_05", "e_weapon_06", "e_weapon_07", "e_rotate",     "t_01",
        "e_hurt",      "e_spine_hit", "e_top_buff",  "e_drop_equip", "e_head_display",
        "e_soul_spine"};

    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit();
    void OnClear() {}
    void OnUpdate();

    void AddEffect(EffectPlayer* effect);
    void RemoveEffect(EffectPlayer* effect);
    void EffectPlayerDestory(EffectPlayer* effect);
    void OnShowEffect(bool bFlag);
    void OnChangeAlpha(float alpha);
    void OnAnimationEvent(std::string_view animationName, bool bEnter);
    /// Arranges the effects above the head side by side.
    void UpdateEffect_Etop();
    void RestEffectBind(ActorDisplay* actorDisplay);
    void SetPosition(engine::Vec3 oldPos, engine::Vec3 targetPos,
                     BattleActorPosChangeReason reason);
    void UpdateRecycleTpEffect();

    void SetIdentityColor(engine::Colour color) { m_IdentityColor = color; }
    void SetIdentityAvgColor(engine::Colour color) { m_IdentifyAvgColor = color; }
    ActorDisplay* GetActorDisplay() const { return m_ActorDisplay; }
    engine::Colour GetIdentityColor() const { return m_IdentityColor; }
    engine::Colour GetIdentityAvgColor() const { return m_IdentifyAvgColor; }

  private:
    engine::Ref<ActorDisplay> m_ActorDisplay;
    engine::Colour m_IdentityColor = engine::kWhite;
    engine::Colour m_IdentifyAvgColor = engine::kWhite;
    std::vector<engine::Ref<EffectPlayer>> m_EffectPlayerList;  // in the order of adding
    std::vector<EffectPlayer*> m_TempEffectPlayerList;
    double m_TpEffectPlayerStartTime = 0;  // unscaled seconds
    engine::Ref<EffectPlayer> m_TpEffectPlayer;
};
