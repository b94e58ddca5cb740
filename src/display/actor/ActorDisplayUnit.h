#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "display/Fwd.h"
#include "display/actor/ActorAnimation.h"
#include "display/assets/NameRes.h"
#include "engine/maths/Colour.h"

/// The figure of a unit, with the anchors for effects, and the looks of hits and death. The figure
/// is the first child of the unit's template, unless the root itself has the animation.
class ActorDisplayUnit : public NameRes {
  public:
    /// Number of sorting orders reserved for each unit. Its parts use 0 to 31 in the template.
    static constexpr int kSortingOrders = 32;

    void Init(ActorDisplay* actorDisplay);
    void PreHandle() {}
    void AttachToActor(bool isController);
    void OnReset();
    void OnDead() { m_bDie = true; }
    void BeAttacked();
    void ClearAttackEffect();
    void OnChangeAlpha(float alpha);  // has no visible effect yet
    /// Pauses or resumes the animation. Only ShowFigure() hides the unit.
    void SetVisiable(bool visiable);
    bool IsVisiable() const { return m_bVisiable; }
    void ShowFigure(bool bShow);
    /// Returns null when the figure has no such anchor. Ignores "[pos]" in names.
    engine::Object* GetAnchor(std::string_view strAnchorName) const;
    ActorDisplay* GetActorDisplay() const { return m_Owner; }
    ActorAnimation* GetActorAnimation() const { return m_ActorAnimation.get(); }

    /// Sets the layer of active parts only: hidden parts keep their template's.
    void SetSortingLayer(int layer);
    /// Adds `order` to the sorting order of all parts, which keeps them together.
    void SetSortingOrder(int order);
    int GetSortingOrder() const { return m_SortingOrder; }

    void InitOutLine(engine::Colour colour);
    void RemoveOutLine();

    // Not supported by any figure.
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
        int order = 0;          // as in the template
        bool isHidden = false;  // by ShowFigure()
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

    static constexpr float m_bAttackWhiteMaxTime = 0.8f;  // seconds from red to normal

    engine::Ref<ActorDisplay> m_Owner;
    engine::Ref<engine::Object> renderTrans;                        // root of the figure
    std::array<engine::Ref<engine::Object>, 21> m_AnchorTransform;  // by m_AnchorNames
    ActorAnimationType m_CurAnimationType{};
    std::unique_ptr<ActorAnimation> m_ActorAnimation;
    engine::Ref<engine::SkeletonAnimation> m_Skeleton;
    engine::Ref<engine::MeshRenderer> m_MeshRenderer;
    engine::Ref<engine::Outline> m_OutLine;                    // null until first used
    std::vector<engine::Ref<engine::SpriteRenderer>> m_Parts;  // sprites that hits tint
    std::vector<Drawn> m_Drawn;
    std::vector<engine::Ref<DynMeshRender>> m_Batched;  // sprites drawn by DynMeshRenderMgr
    int m_SortingOrder = 0;

    float m_CurAlpha = 1;
    bool m_bVisiable = true;
    bool m_bAttack = false;  // the last hit is still showing
    float m_bAttackWhiteTime = 0;
    float m_DissolveTime = 0;
    bool m_bDie = false;
};
