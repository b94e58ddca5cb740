/*
 * Moves a unit's display through a whirlwind: up from the ground, out to a circle, around it, back
 * to the centre and down. SetCycloneParam must come before OnEnter, which computes the ground, top
 * and circle points from its values. Each OnUpdate turns the display first and then lets Move
 * place it and choose the next phase. OnExit returns the display to the unit's own position and
 * direction.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BuffExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/DisplayBehaviors.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

using engine::Rotation;
using engine::Vec3;

namespace {

constexpr float kPerFrames = 30;      // rotation speeds are in degrees per 30 frames
constexpr float kMoveOutTime = 0.1f;  // seconds from the top to the circle, and back
constexpr float kLandedTime = 0.2f;   // seconds between landing and the end of the buff

/// Returns the progress, from 0 to 1, of a movement that takes `length` seconds.
float GetProgress(float time, float length) {
    // Avoids a division by zero: a movement without length is complete as soon as any time has
    // passed.
    if (length <= 0) return time > 0 ? 1 : 0;
    return engine::Clamp01(time / length);
}

class CycloneBehavior : public ActorDisplayBehavior {
  public:
    CycloneBehavior() : ActorDisplayBehavior(ActorBehaviorType::Cyclone) {}

    void SetCycloneParam(BuffExport* buffExport, int cycloneHight, int vecY, int rotateRadius_Out,
                         int rotateSpeed_Self, int rotateSpeed_Out) override {
        m_BuffExport = buffExport;
        m_CycloneHight = static_cast<float>(cycloneHight) / 10000;
        m_RotateRadius_Out = static_cast<float>(rotateRadius_Out) / 10000;
        m_RotateSpeed_Self = static_cast<float>(rotateSpeed_Self);
        m_RotateSpeed_Out = static_cast<float>(rotateSpeed_Out);
        // Height and speed share a unit, so their quotient is in seconds: 20000 / 40000 lifts for
        // 0.5 seconds. A speed of 0 means no lift time, and the display reaches the top in one
        // step.
        m_LiftTime = vecY == 0 ? 0 : static_cast<float>(cycloneHight) / static_cast<float>(vecY);
        m_ContinueTime = buffExport ? static_cast<float>(buffExport->GetContinueTime()) / 1000 : 0;
    }

    void OnEnter() override {
        m_Ground = m_Owner->GetPosition().ToFloat();
        // The height comes from the map, not from the unit's own y.
        m_Ground.y = GroundAt(m_Owner->GetPosition());
        m_Top = m_Ground + Vec3(0, m_CycloneHight, 0);
        m_Circle = m_Top + Vec3(0, 0, m_RotateRadius_Out);
        m_TimeCounter = 0;
        m_MoveMode = MoveMode::Rise;
        m_ActorDisplay->GetActorDisplayStatus()->SwitchStatus(ActorDisplayStatusType::Cyclone);
    }

    void OnExit() override {
        const Vec3 at = m_Owner->GetPosition().ToFloat();
        MoveDisplay({at.x, GroundAt(LogicVector3::FromFloat(m_Ground)), at.z});
        // The spinning has turned only the display, so the unit's face direction still holds the
        // right heading.
        m_ActorDisplay->SetRatation(Rotation::Look(m_Owner->GetFaceDir().ToFloat()));
    }

    void OnUpdate(float elaspedTime) override {
        // Without a buff there is no end time to plan for, so the display stays where it is.
        if (!m_BuffExport) return;
        m_TimeCounter += elaspedTime;
        if (m_MoveMode == MoveMode::Revolution)
            Revolve();
        else
            Spin();
        Move();
    }

  private:
    enum class MoveMode { None, Rise, Trans2Out, Revolution, Trans2Back, Down };

    // Rising and moving out are timed from the start, the rest from the end of the buff. With 3
    // seconds and a lift of 0.5, the display is at the top at 0.5, on the circle at 0.6, leaves it
    // at 2.2, is back at the top at 2.3 and lands at 2.8. Each call changes the phase at most
    // once, so a short buff still passes through them one by one.
    void Move() {
        const float remaining = m_ContinueTime - m_TimeCounter;
        switch (m_MoveMode) {
            case MoveMode::Rise:
                if (MoveBetween(m_Ground, m_Top, GetProgress(m_TimeCounter, m_LiftTime)) >= 1)
                    m_MoveMode = MoveMode::Trans2Out;
                break;
            case MoveMode::Trans2Out:
                if (MoveBetween(m_Top, m_Circle,
                                GetProgress(m_TimeCounter - m_LiftTime, kMoveOutTime)) >= 1)
                    m_MoveMode = MoveMode::Revolution;
                break;
            case MoveMode::Revolution:
                if (remaining <= m_LiftTime + kLandedTime + kMoveOutTime)
                    m_MoveMode = MoveMode::Trans2Back;
                break;
            case MoveMode::Trans2Back:
                // Progress falls from 1 to 0 here, and the far end is the display's current
                // position, so the steps compound: at a distance of 1, progress values of 0.6 and
                // 0.3 leave 0.6 and then 0.18. At 0 the display is exactly at the top.
                if (MoveBetween(
                        m_Top, m_ActorDisplay->GetPosition(),
                        GetProgress(remaining - (m_LiftTime + kLandedTime), kMoveOutTime)) <= 0)
                    m_MoveMode = MoveMode::Down;
                break;
            case MoveMode::Down:
                // The same path as Rise, run backwards because progress falls as the buff runs
                // out.
                if (MoveBetween(m_Ground, m_Top,
                                GetProgress(remaining - kLandedTime, m_LiftTime)) <= 0)
                    m_MoveMode = MoveMode::None;
                break;
            // Landed: the display no longer moves, but OnUpdate keeps spinning it until the
            // behavior ends.
            case MoveMode::None:
                break;
        }
    }
    float MoveBetween(Vec3 from, Vec3 to, float progress) {
        MoveDisplay(engine::Lerp(from, to, progress));
        return progress;
    }
    void MoveDisplay(Vec3 pos) {
        m_ActorDisplay->SetPosition(pos, BattleActorPosChangeReason::AUTOMOVE);
    }
    // The turn for one update, whatever its length: a speed of 360 gives 12 degrees, so 30 updates
    // make a full circle.
    static Rotation Turn(float speed) {
        return Rotation::FromAngleAxis(speed / kPerFrames, {0, -1, 0});
    }
    void Spin() {
        engine::Object& object = *m_ActorDisplay->GetTransform();
        object.SetRotation(Turn(m_RotateSpeed_Self) * object.WorldRotation());
    }
    void Revolve() {
        const Rotation turn = Turn(m_RotateSpeed_Out);
        engine::Object& object = *m_ActorDisplay->GetTransform();
        object.SetRotation(turn * object.WorldRotation());
        // Turns the offset from m_Ground around a vertical axis, which keeps both height and
        // radius. The rotation above uses the same turn, so the figure keeps the same side towards
        // the centre.
        MoveDisplay(m_Ground + turn * (m_ActorDisplay->GetPosition() - m_Ground));
    }
    // Map heights are in 1/10000 of the display's unit. Without a battle the ground is at 0.
    float GroundAt(const LogicVector3& pos) const {
        const BattleExport* battle = m_Owner->GetBattleExport();
        return battle ? static_cast<float>(battle->GetMapY(pos)) / 10000 : 0;
    }

    BuffExport* m_BuffExport = nullptr;
    float m_CycloneHight = 0, m_RotateRadius_Out = 0;
    float m_RotateSpeed_Self = 0, m_RotateSpeed_Out = 0;
    float m_LiftTime = 0, m_ContinueTime = 0, m_TimeCounter = 0;  // seconds
    MoveMode m_MoveMode = MoveMode::Rise;
    Vec3 m_Ground, m_Top, m_Circle;
};

}  // namespace

// The class is local to this source, so this function is the way to create one.
std::unique_ptr<ActorDisplayBehavior> CreateCycloneBehavior() {
    return std::make_unique<CycloneBehavior>();
}
