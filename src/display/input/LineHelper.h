#pragma once

#include "display/Fwd.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

/// Draws a line from a unit to a position or another unit, follows both, and fades out.
class LineHelper : public engine::Component {
  public:
    enum class LineEnum : int32_t { ACTOR_TO_ACTOR = 0, ACTOR_TO_POINT = 1 };
    using LineShowFinished = engine::Callback<void()>;

    static void Describe(engine::Fields& f);

    void DrawLine(engine::Vec3 startPos, engine::Vec3 endPos, bool isAtk);
    void DrawLine(const ActorDisplay& actor, engine::Vec3 endPos, bool isAtk);
    /// `ShowTime`: real seconds; below 0 the line stays until it is hidden.
    void DrawLine(const ActorDisplay* startActor, engine::Vec3 endPos, bool isAtk, bool bVisiable,
                  float ShowTime);
    void DrawLine(const ActorDisplay* startActor, const ActorDisplay* endActor, bool bVisiable,
                  float ShowTime);
    void SetVisible(bool visible);
    /// Called once, when a visible line is hidden.
    void SetOnShowFinishedEvent(LineShowFinished functionEvent);
    void OnClear() { m_ShowFinishedEvent = {}; }

    void Created() override;
    void Frame() override;
    void Disabled() override;

    // --- set by its template ---
    engine::Colour m_ColorMove, m_ColorAtk;
    float m_SegmentNum = 0.5f;  // repetitions of its image per metre

  private:
    void Fade();

    LineShowFinished m_ShowFinishedEvent;
    engine::Ref<engine::LineRenderer> _lineRender;
    float m_ShowTime = 0.5f;
    double m_StartShowTime = 0;
    engine::Colour m_CurColor;
    engine::Vec3 m_startPos, m_endPos;
    engine::Ref<engine::Object> m_startTrans, m_endTrans;
    LineEnum m_LineEnum = LineEnum::ACTOR_TO_POINT;
};
