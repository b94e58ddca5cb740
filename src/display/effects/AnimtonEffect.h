#pragma once

// Not used by the game yet.

#include "engine/animation/Curve.h"
#include "engine/objects/Classes.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

/// Moves, rotates and scales its object along curves, which run from 0 to 1.
class AnimtonEffect : public engine::Component {
  public:
    struct Axes {
        static void Describe(engine::Fields& f);
        bool m_IsEnable = false;
        engine::Curve m_X, m_Y, m_Z;

        engine::Vec3 At(float time) const { return {m_X.At(time), m_Y.At(time), m_Z.At(time)}; }
    };

    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> m_TargetTransform;  // the end position
    Axes m_AnimationPos;                            // share of the way
    Axes m_AnimationRotate;                         // full turns, in world space
    Axes m_AnimationScale;                          // added to the scale, times `m_ScaleParam`
    float m_ScaleParam = 1;
    float m_DelayTime = 0, m_AllTime = 0;  // seconds
    bool m_AwakeEable = true;              // plays automatically
    /// Called once, when the animation is over.
    engine::Callback<void(engine::Object*)> CallBack;

    void SetDelayTime(float seconds) { m_DelayTime = seconds; }
    void Play(bool play);
    /// Restarts from the initial position, rotation and scale.
    void PlayAnew();

    void Created() override;
    void Frame() override;

  private:
    void Show(float progress);

    engine::Vec3 m_StartPos, m_EndPos, m_StartScale, m_StartRotate;
    float m_CurrentTime = 0;
    bool m_bPlay = false;
};

/// Lists the AnimtonEffects of a figure.
class AnimtonEffectGroup : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    std::vector<engine::Ref<AnimtonEffect>> m_AnimtonEffects;
};

/// Marks effects whose parts start without a delay.
class NcDisableDelayActive : public engine::Component {};
