#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "display/Names.h"
#include "display/actor/ActorAnimation.h"
#include "display/assets/NameRes.h"
#include "engine/maths/Colour.h"

/// The body of a unit: its figure, the anchors of effects on it, and how it looks when it is struck
/// or dies. The figure is the first child of the unit's template, unless the root itself carries
/// the animation.
class ActorDisplayUnit : public NameRes {
  public:
    /// Parts of a figure may use so many sorting orders, from 0; each unit has them for itself.
    static constexpr int kSortingOrders = 32;

    void Init(ActorDisplay* actorDisplay);
    void PreHandle() {}
    void AttachToActor(bool isController);
    void OnReset();
    void OnDead() { m_bDie = true; }
    void BeAttacked();
    void ClearAttackEffect();
    void OnChangeAlpha(float alpha);
    void SetVisiable(bool visiable);
    bool IsVisiable() const { return m_bVisiable; }
    /// None when the figure has no such place. "[pos]" in a name is passed over.
    engine::Object* GetAnchor(std::string_view strAnchorName) const;
    ActorDisplay* GetActorDisplay() const { return m_Owner; }
    ActorAnimation* GetActorAnimation() const { return m_ActorAnimation.get(); }

    /// Of the parts that are on; hidden ones name theirs in the template.
    void SetSortingLayer(int layer);
    /// Lifts all its parts by so much, so that they lie together between those of other units.
    void SetSortingOrder(int order);
    int GetSortingOrder() const { return m_SortingOrder; }

    void InitOutLine(engine::Colour colour);
    void RemoveOutLine();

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
    struct Drawn {
        engine::Ref<engine::Renderer> renderer;
        int order = 0;  // as in the template
    };

    void FindFigure();
    void FindAnchors(engine::Object& below);
    void MakeAnimation();
    void FindParts();
    void PlayAllOnce();
    bool ShowsHits() const;
    void Tint(engine::Colour colour);
    void UpdateAttackEffect(float elapsed);
    void UpdateDeadEffect(float elapsed);
    void SetDissolve(float threshold);

    static constexpr float m_bAttackWhiteMaxTime = 0.8f;  // seconds from red to its own colours

    engine::Ref<ActorDisplay> m_Owner;
    engine::Ref<engine::Object> renderTrans;                        // the root of what is drawn
    std::array<engine::Ref<engine::Object>, 21> m_AnchorTransform;  // by name
    ActorAnimationType m_CurAnimationType{};
    std::unique_ptr<ActorAnimation> m_ActorAnimation;
    engine::Ref<engine::SkeletonAnimation> m_Skeleton;
    engine::Ref<engine::MeshRenderer> m_MeshRenderer;
    engine::Ref<engine::Outline> m_OutLine;                    // none before the first
    std::vector<engine::Ref<engine::SpriteRenderer>> m_Parts;  // its pictures, where hits show
    std::vector<Drawn> m_Drawn;
    int m_SortingOrder = 0;

    float m_CurAlpha = 1;
    bool m_bVisiable = true;
    bool m_bAttack = false;  // it still shows that it was struck
    float m_bAttackWhiteTime = 0;
    float m_DissolveTime = 0;
    bool m_bDie = false;
};
