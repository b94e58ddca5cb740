#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/Object.h"
#include "engine_core/Callback.h"

/// Moves, scales and turns an element along curves over seconds, from where it stood at first.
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
    engine::Ref<engine::Object> m_ControlOther;                        // seen while it plays

    double m_StartTime = 0;
    float m_TotalTime = 0;
    bool m_bPlaying = false;
    engine::Vec3 m_StartLocalPosition, m_StartLocalScale;
    engine::Rotation m_StartLocalRotation;
};

/// Lets an element fly to a place on the screen, or to something of the world.
class UIAnimationEffect : public engine::Component {
  public:
    using Callback = engine::Callback<void(engine::Object*)>;

    struct AnimationPos {
        static void Describe(engine::Fields& f);
        bool m_IsEnable = false;
        engine::Ref<engine::Object> m_TargetTransform;  // followed when there is one
        engine::Curve m_PosX, m_PosY;                   // shares of the way, over shares of time
        float m_SpreadX = 0, m_SpreadY = 0;             // by chance, between start and end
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
    /// Shifts the inner keys of the curves. Shifted ones stay so: the next time adds to it.
    void SetSpreadLine(float minX, float maxX, float minY, float maxY);
    void HideFirstFrame();

    void Created() override;
    void Frame() override;

    /// Called once each: when it is first seen, and when its time is over.
    Callback StartCallback, CallBack;

  private:
    void Show(float share);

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

/// Sends copies of an element one after the other while it is on.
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
