#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "display/Names.h"
#include "display/actor/ActorAnimation.h"
#include "engine/maths/Colour.h"
#include "foundation/scene/NameRes.h"

/// The body of a unit: its figure, the anchors of effects on it, and how it looks when it is struck
/// or dies.
class ActorDisplayUnit : public NameRes {
  public:
    static void Describe(engine::Fields& f);

    void Init(ActorDisplay* actorDisplay);
    void PreHandle() {}
    void AttachToActor(bool isController);
    void OnReset();
    void OnDead();
    void BeAttacked();
    void ClearAttackEffect();
    void OnChangeAlpha(float alpha);
    void SetVisiable(bool visiable);
    bool IsVisiable() const { return m_bVisiable; }
    /// None when the figure has no such place. "[pos]" in a name is passed over.
    engine::Object* GetAnchor(std::string_view strAnchorName) const;
    ActorDisplay* GetActorDisplay() const { return m_Owner; }
    ActorAnimation* GetActorAnimation() const { return m_ActorAnimation.get(); }

    // Looks that no figure has.
    bool GetColliderEnable() const { return false; }
    void SetColliderEnable(bool /*enable*/) {}
    void SetFakeShadowEnable(bool /*enable*/) {}
    void SetIdentityColor(engine::Colour /*color*/) {}
    void SetIdentityAvgColor(engine::Colour /*color*/) {}
    void ChangeSkinMeshMaterialColor(engine::Colour /*color*/) {}
    void ResetSkinMeshMaterialColor() {}
    void SetCloneEffect(engine::Colour /*rimColor*/, float /*rimPower*/, float /*brightness*/,
                        float /*alphaScale*/) {}

    void Created() override;
    void Frame() override;
    void Destroyed() override;

  private:
    engine::Ref<ActorDisplay> m_Owner;
    std::unique_ptr<ActorAnimation> m_ActorAnimation;
    bool m_bVisiable = true;
};
