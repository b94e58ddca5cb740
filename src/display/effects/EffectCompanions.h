#pragma once

/// Optional components beside the EffectPlayer of an effect, which adapt the effect to its unit.

#include <string>
#include <vector>

#include "display/Fwd.h"
#include "display/actor/ActorDisplayTypes.h"
#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// The effect that belongs to a kind of buff.
struct BuffEffectNode {
    BuffEffectType buffType{};
    engine::Ref<engine::Object> obj;
};

/// Shows the effect only during certain animations of its unit, or only to one side.
class EffectLogic : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void SetEffectPlayer(EffectPlayer* player);
    void SetAllRenderVisable(bool visable);
    void OnEffectStartPlay(LegionType castLegionType);
    void OnEnterAnim(std::string_view anim) { OnAnim(anim, true); }
    void OnExitAnim(std::string_view anim) { OnAnim(anim, false); }

    void FirstFrame() override;

    std::vector<std::string> VisualAnims;
    bool m_bAwlaysShowFlag = false;          // cannot be hidden
    bool m_bAwlaysShowParticleFlag = false;  // its particles keep running while it is hidden
    bool m_bLegionShowFlag = false;          // visible to the caster's own side only

  private:
    void OnAnim(std::string_view anim, bool visable);
    engine::Ref<EffectPlayer> effectPlayer;
};

/// Fades the effect in or out when an animation calls it.
class EffectPlayer_AnimAlpha : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnStartAnimAlpha(bool bInAlpha);
    void OnStopAnimAlpha();
    void OnAnimaAlphaFinished() { OnStopAnimAlpha(); }

    void FirstFrame() override;
    void Frame() override;
    void Disabled() override { OnStopAnimAlpha(); }  // do not resume the fade later

    engine::Curve m_InAlphaCurve, m_OutAlphaCurve;  // over seconds

  private:
    void FadeIn() { OnStartAnimAlpha(true); }
    void FadeOut() { OnStartAnimAlpha(false); }

    engine::Ref<EffectPlayer> m_EffectPlayer;
    float m_CurAlpha = 1;
    bool m_bTrigger = false;
    bool m_bInAlpha = false;
    double m_StartTime = -1;
};

/// Shows one mark for each stack of a buff.
class EffectPlayer_BuffLayer : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void Frame() override;

    std::vector<engine::Ref<engine::Object>> m_BuffLayerNodes;
    int m_BuffGroupID = 0;

  private:
    engine::Ref<EffectPlayer> m_EffectPlayer;
};

/// Fades the effect as it is stretched along its z axis.
class EffectPlayer_DistanceAlpha : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Frame() override;

    float m_StartScaleValue = 1, m_EndScaleValue = 1;

  private:
    engine::Ref<EffectPlayer> m_EffectPlayer;
};

struct MathEffectDisplaySizeData {
    static void Describe(engine::Fields& f);
    ActorDisplaySizeType sizeType{};
    float scale = 1;
    engine::Vec3 offsetPos;
};

/// The scale of the effect for each size class of units.
class EffectPlayer_MatchActorDisplaySize : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Returns null for a size that is not listed.
    const MathEffectDisplaySizeData* GetMathEffectDisplaySizeData(
        ActorDisplaySizeType sizeType) const;

    std::vector<MathEffectDisplaySizeData> m_MathEffectDisplaySizeData;
};
