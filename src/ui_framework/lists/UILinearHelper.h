#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Layout.h"
#include "engine/drawing/LineRenderer.h"
#include "engine_core/Callback.h"

/// A line between two points. It fades in when its colour is not opaque.
class UILinearHelper : public engine::Component {
  public:
    using LineShowFinished = engine::Callback<void()>;

    static void Describe(engine::Fields& f);
    virtual void DrawLineStart(const engine::Vec3& p1, const engine::Vec3& p2,
                               engine::Colour color);
    virtual void SetUILineColor(engine::Colour color);
    virtual void SetUILinePoint(const engine::Vec3& start, const engine::Vec3& end);
    virtual void SetVisible(bool visible);
    /// Called once, when the line is hidden.
    void SetOnShowFinishedEvent(LineShowFinished event);

    void Created() override;
    void Frame() override;

  private:
    void ApplyColour(engine::Colour colour);

    LineShowFinished m_ShowFinishedEvent;
    engine::Ref<engine::LineRenderer> _lineRender;
    float m_ShowTime = 0.5f;     // seconds
    float m_SegmentNum = 0.5f;   // repetitions of the line's pattern per unit
    double m_StartShowTime = 0;  // real time
    engine::Colour m_CurColor;
    engine::Vec3 m_StartPos, m_EndPos;
};

/// Fades the children of a grid in, one after the other and row by row.
class UIListAlphaTween : public engine::Component {
  public:
    void StartAlphaTween();

  private:
    engine::Ref<engine::GridLayout> mGridLayoutGroup;
};
