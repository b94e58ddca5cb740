#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/Object.h"
#include "engine_core/Callback.h"

/// Animates an element's place, scale and rotation within its parent, by curves over seconds.
class UIAnimationCurve : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Play();
    void Created() override;
    void FirstFrame() override;
    void Frame() override;

  private:
    engine::Curve m_OffsetCurveX = engine::Curve::Linear(0, 0, 3, 40);
    engine::Curve m_OffsetCurveY = engine::Curve::Linear(0, 0, 3, 40);
    engine::Curve m_OffsetScale = engine::Curve::Linear(1, 1, 1, 1);
    engine::Curve m_OffsetRotate = engine::Curve::Linear(0, 0, 0, 0);  // degrees
    engine::Ref<engine::Object> m_ControlOther;                        // shown while it plays

    double m_StartTime = 0;
    float m_TotalTime = 0;
    bool m_bPlaying = false;
    engine::Vec3 m_StartLocalPosition, m_StartLocalScale;
    engine::Rotation m_StartLocalRotation;
};

/// Moves an element to a place on the screen or to an object.
class UIAnimationEffect : public engine::Component {
  public:
    using Callback = engine::Callback<void(engine::Object*)>;

    struct AnimationPos {
        static void Describe(engine::Fields& f);
        bool m_IsEnable = false;
        engine::Ref<engine::Object> m_TargetTransform;  // followed if set
        engine::Curve m_PosX, m_PosY;                   // fraction of the way, by fraction of time
        float m_SpreadX = 0, m_SpreadY = 0;             // random deviation between start and end
    };
    struct AnimationScale {
        static void Describe(engine::Fields& f);
        bool m_IsEnable = false;
        float m_ScaleParam = 1;
        engine::Curve m_ScaleX, m_ScaleY;  // added to the scale, times `m_ScaleParam`
    };

    static void Describe(engine::Fields& f);

    void Play(bool bPlay);
    void SetDelayTime(float seconds) { m_DelayTime = seconds; }
    void SetTargetPos(const engine::Vec3& worldPos);
    /// Shifts the inner keys of the curves at random. Repeated calls add up.
    void SetSpreadLine(float minX, float maxX, float minY, float maxY);
    void HideFirstFrame();

    void Created() override;
    void Frame() override;

    /// Called once each: when the element first appears, and when its time is over.
    Callback StartCallback, CallBack;

  private:
    void Show(float progress);

    AnimationPos m_AnimationPos;
    AnimationScale m_AnimationScale;
    float m_DelayTime = 0, m_AllTime = 0;  // seconds
    float m_CurrentTime = 0;
    engine::Vec2 m_StartPos, m_EndPos;  // relative to the anchors
    engine::Vec3 m_StartScale;
    bool m_bPlay = false;
    bool m_bFirstFrame = true;
    engine::Ref<engine::CanvasGroup> m_CanvasGroup;
};

/// Sends out copies of an element one after another when it is enabled.
class UIAnimtonEffectRoot : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void OnPlay();
    void Enabled() override { CallLater("OnPlay", m_DelayTime); }
    void Disabled() override;

  private:
    int m_CopyNum = 0;
    engine::Ref<UIAnimationEffect> m_UIAnimationEffect;
    float m_IntervalTime = 0, m_DelayTime = 0;  // seconds
    std::vector<engine::Ref<engine::Object>> m_Cache;
};
