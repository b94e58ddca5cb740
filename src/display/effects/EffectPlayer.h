#pragma once

#include <array>
#include <string>
#include <vector>

#include "display/Fwd.h"
#include "display/actor/ActorDisplayTypes.h"
#include "display/assets/NameRes.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Event.h"
#include "engine_core/Vector.h"

/// What can hide an effect. It is visible while nothing does.
enum class EffectFlagMode : int32_t { ACTOR = 0, EFFECT_LOGIC = 1, MAX = 2 };

/// Controls an effect, from its root. Restarts the effect's parts each time it is played, keeps it
/// at the object that it is bound to, and shows it while it is in view.
class EffectPlayer : public NameRes {
  public:
    static void Describe(engine::Fields& f);

    // --- for EffectMgr ---
    void SetParam(float speed, float scale, bool bNotRotation, const std::string& anchor,
                  ActorDisplay* actorDisplay, LegionType castLegionType,
                  ActorDisplaySizeType displaySizeType);
    void SetBindAnchorOffset(engine::Vec3 offset);
    /// Plays the effect 0.3 above a position.
    void Play(engine::Vec3 pos, engine::Rotation qRot,
              ActorDisplayEffect* parentActorDisplayEffect);
    /// Plays the effect bound to an object, whose pose it copies late in each frame.
    void Play(engine::Object* parent, engine::Vec3 pos,
              ActorDisplayEffect* parentActorDisplayEffect);
    void PlayLineRenderEffect(engine::Vec3 startPos, engine::Vec3 endPos,
                              ActorDisplayEffect* parentActorDisplayEffect);
    void UpdateLod(int iUseLod);
    void SetVisiableByMapFog(bool enable);
    void Recycle();
    void OnRecycle() override;

    // --- for the unit it is on ---
    void ShowEffect(bool bShow, EffectFlagMode mode);
    bool IsEnableVisable(EffectFlagMode mode) const {
        return m_bEnableVisable[static_cast<size_t>(mode)];
    }
    void SetEffectAlpha(float alpha, bool isMatAlpha);
    void ResetBind(engine::Object* trans);
    void OnAnimationEvent(std::string_view animationName, bool bEnter);

    // --- for the display nodes of skills ---
    void SyncPosition(engine::Vec3 pos);
    void SyncRotation(engine::Rotation qua);
    void ChangeMainColor(engine::Colour color);
    void ChangeMainColorAlpha(float alpha);
    void SetLinkPointNum(int num);
    void SetLinkEnable(bool bEnabled);
    void SetLinkPointPosition(int index, engine::Vec3 pos);

    /// Finds the effect's parts, once. Created() does not run for effects that are made inactive.
    void PreHandle();
    /// Activates all parts of the effect and restarts their animations.
    void Replay(bool bClearOldParticle);
    void SetIdentityColor(engine::Colour color, engine::Colour AvgColor);

    const std::string& GetBindAnchor() const { return m_BindAnchor; }
    bool IsETopOffsetSupport() const { return m_bETopOffsetSupport; }
    ActorDisplay* GetActorDisplay() const { return m_ActorDisplay; }
    LegionType GetCastLegionType() const { return m_CastLegionType; }
    bool RootNotSyncRotation() const { return _rootNotSyncRotation; }

    void Created() override;
    void Frame() override;
    void LateFrame() override;
    void Destroyed() override;

    engine::Event<EffectPlayer*> effectPlayerDestoryCallBack;
    bool bFlipRight = false;  // the unit faced right when it was played
    bool bPosEffect = false;
    bool bHideInFog = false;

    // --- set by the template ---
    bool _rootNotSyncRotation = false;
    bool bFlip = false;  // mirrored with its unit
    /// Arranges several effects over one head side by side.
    bool m_bETopOffsetSupport = true;
    bool ignoreParentScale = false;
    bool m_FixedVisiableByMapFog = false;  // also visible out of view
    float m_EffectWidth = 0;               // length along its +z axis
    bool m_bEnableParticleDelay = false;
    float m_bParticleDeplayTime = 0;  // seconds
    bool bAngleAlwaysZero = true;     // played at a position, it ignores the rotation
    bool bEmissionDisable = true;     // stops emitting particles when returned
    engine::Ref<engine::LineRenderer> m_LinkLineRender;
    std::vector<engine::Ref<engine::LineRenderer>> m_LineRenderArr;
    engine::Ref<EffectPlayer_MatchActorDisplaySize> m_MatchActorDisplaySize;

  private:
    struct Trail {
        engine::Ref<engine::TrailRenderer> renderer;
        float time;  // as in the template, seconds
    };
    struct Drawn {
        engine::Ref<engine::Renderer> renderer;
        int order;  // as in the template
    };

    void Begin(ActorDisplayEffect* holder);
    void Start(ActorDisplayEffect* holder);
    void UpdateBind();
    void UpdateOrder();
    void UpdateVisiable();
    void UpdateDynGroundSpriteRenders();
    void SetEffectRendererEnable(bool rendererFlag);
    void HideParts();
    void ShowParts();
    void HideNewParts();

    void PlayParticleEffect();
    void PlayOnceTimeParticleEffect();
    void UpdateParticleDeplyDisplay();
    void ResetTrailRender();
    void StopTrailRender();
    void UpdateTrail();

    void MatchSize();
    void TintByClone();
    void ResetMainColor();

    // --- its parts ---
    bool isPreHandle = false;
    std::vector<engine::Ref<engine::ParticleSystem>> particleSys;
    std::vector<engine::Ref<engine::EffectAnimation>> ncCom;
    std::vector<engine::Ref<engine::CurveAnimation>> ncCureAnimation;
    std::vector<engine::Ref<engine::Tween>> m_Tweens;  // those that play automatically
    std::vector<engine::Ref<AnimtonEffect>> m_Animtons;
    std::vector<Trail> trailRender;
    std::vector<engine::Ref<engine::Renderer>> renders;
    std::vector<engine::Ref<DynGroundSpriteRender>> m_DynGroundSpriteRender;
    std::vector<Drawn> m_InBand;  // drawn between the parts of their unit
    engine::Ref<engine::Object> m_LodRootObj, m_LodRootObj1;
    engine::Ref<EffectLogic> effectLogic;
    engine::Ref<LightningEffect> m_LightningEffect;
    engine::Ref<EffectIdentityColorHelper> indentityColorHelper;
    std::vector<engine::Ref<EffectMaterialScript>> effMats;

    // --- position ---
    engine::Ref<engine::Object> m_BindPoint;   // null: at a fixed position
    engine::Ref<engine::Object> m_RootParent;  // root of m_BindPoint
    engine::Vec3 m_Offset, m_BindOffset;
    std::string m_BindAnchor;
    engine::Ref<ActorDisplay> m_ActorDisplay;  // the unit that it is bound to
    engine::Ref<ActorDisplay> m_Holder;        // the unit that hides and fades it
    LegionType m_CastLegionType{};
    ActorDisplaySizeType m_DisplaySizeType{};
    int m_SortingOrder = 0;  // of its unit

    // --- visibility ---
    std::array<bool, static_cast<size_t>(EffectFlagMode::MAX)> m_bEnableVisable{};
    bool m_VisiableByMapFog = false;  // shown only while in view
    bool m_IsHidden = false;
    std::vector<engine::Ref<engine::Component>> m_HiddenParts;
    std::vector<engine::Ref<engine::Object>> m_HiddenParticles;
    bool m_IsTinted = false;
    int m_delayFrame = 0;  // frames until trails are drawn again
    bool m_IsDelayed = false;
    float m_bParticleDelay_Timer = 0;
};
