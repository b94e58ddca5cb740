/*
 * Steps a rotation from start to end at a speed in degrees per second, and works out the tilt that
 * lays a figure along the slope of the map. CheckClimpRotate prepares the tilt in
 * m_XQuatRotateParam, taking the heading from m_YQuatRotateParam, and UpdateRotate advances the
 * parameters it is given. OnCreate supplies the display and OnInit the owner; without an owner, no
 * tilt is prepared.
 */
#include "display/actor/ActorDisplayRotate.h"

#include <cmath>
#include <limits>

#include "battle/actors/moves/MoveTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplay.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

using engine::Rotation;
using engine::Vec3;

namespace {

// Stands for no earlier position, so the first slope check after OnInit samples the ground even if
// the unit has not moved.
constexpr int kNoPosition = std::numeric_limits<int>::max();

/// Normalised linear interpolation, which is close to the spherical one for small angles.
Rotation Lerp(Rotation a, Rotation b, float t) {
    // A quaternion and its negative are the same rotation. Flipping b when the dot product is
    // negative keeps the blend on the shorter way round.
    const float sign = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1.0f : 1.0f;
    const auto mix = [&](float from, float to) { return from + (to * sign - from) * t; };
    return engine::Normalized({mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)});
}

Vec3 ProjectOnPlane(Vec3 vector, Vec3 normal) {
    // Needs a normal of length 1. For (0, 0, 1) and normal (0, 0.8, 0.6) the dot product is 0.6,
    // which leaves (0, -0.48, 0.64).
    return vector - normal * engine::Dot(vector, normal);
}

}  // namespace

void ActorDisplayRotate::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
    m_OwnerActor = nullptr;
}

void ActorDisplayRotate::OnDestory() {
    m_ActorDisplay = nullptr;
    m_OwnerActor = nullptr;
}

void ActorDisplayRotate::OnInit(BattleActorExport* actor) {
    m_OwnerActor = actor;
    m_XQuatRotateParam.rotateSpeed = 90;
    m_XQuatRotateParam.bFinished = true;
    m_YQuatRotateParam.rotateSpeed = static_cast<float>(actor->GetMonsterRotateSpeed());
    m_YQuatRotateParam.bFinished = true;
    m_LastLogicPos = {kNoPosition, kNoPosition, kNoPosition};
}

void ActorDisplayRotate::SetRotateParam(const LogicVector3& targetPos) {
    m_MoveTarget = targetPos;
    if (m_OwnerActor) m_ActorDisplay->SetRatation({});
}

void ActorDisplayRotate::SetRotateDirParam(const LogicVector3& /*faceToD4*/) {
    if (m_OwnerActor) m_ActorDisplay->SetRatation({});
}

bool ActorDisplayRotate::UpdateRotate(QuatRotateParam& param, float elaspedTime) {
    if (param.bFinished) return false;
    param.dura += elaspedTime;
    // Degrees turned so far, divided by the whole angle: 0.5 s at 90 degrees per second is 45 of
    // 60 degrees, or 0.75. Angles below 1 degree finish at once, which also avoids dividing by
    // zero.
    const float progress =
        param.rotateAngle >= 1 ? param.dura * param.rotateSpeed / param.rotateAngle : 1;
    param.bFinished = progress >= 1;
    param.current = param.bFinished ? param.end : Lerp(param.start, param.end, progress);
    return true;
}

void ActorDisplayRotate::CheckClimpRotate() {
    if (!m_OwnerActor || !m_OwnerActor->GetSlopeRotate()) return;
    if (m_OwnerActor->GetActorAgentMoveType() == ActorMoveType::FLIGHT) {
        m_XQuatRotateParam.current = {};
        m_XQuatRotateParam.bFinished = true;
        return;
    }
    const Vec3 now = m_ActorDisplay->GetTransform()->LocalEuler();
    Vec3 target = now;
    const LogicVector3 logicPos = m_OwnerActor->GetPosition();
    // At an unchanged position target stays equal to now, so the check below returns and a running
    // tilt is not restarted.
    if (logicPos != m_LastLogicPos) {
        m_LastLogicPos = logicPos;
        LogicVector3 normal;
        const BattleExport* battle = m_OwnerActor->GetBattleExport();
        if (!battle || !battle->GetMapPosNormal(
                           LogicVector3::FromFloat(m_ActorDisplay->GetPosition()), normal))
            normal = LogicVector3::up;
        const Vec3 ahead = m_YQuatRotateParam.current * Vec3(0, 0, 1);
        target =
            Rotation::Look(engine::Normalized(ProjectOnPlane(ahead, normal.ToFloat()))).Euler();
    }
    if (std::abs(now.x - target.x) <= 1) return;
    const float yaw = m_YQuatRotateParam.current.Euler().y;
    QuatRotateParam& tilt = m_XQuatRotateParam;
    // Start and end share the yaw, so the tilt changes only the other two angles.
    tilt.start = tilt.current = Rotation::FromEuler(now.x, yaw, now.z);
    tilt.end = Rotation::FromEuler(target.x, yaw, target.z);
    tilt.rotateAngle = engine::AngleBetween(tilt.start, tilt.end);
    tilt.bFinished = false;
    tilt.dura = 0;
}
