/*
 * Interpolates a direction over time at a fixed angular speed, and applies a facing to a unit and
 * its display.
 */
#include "battle/skills/nodes/Turning.h"

#include "base/QuaternionD4.h"
#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"

using MOBA::QuaternionD4;

Turning::Turning(const LogicVector3& from, const LogicVector3& to, int speed)
    : m_From(from), m_To(to) {
    // Leaves the duration at 0, which At() takes as a finished turn.
    if (speed < 1) return;
    const int angle = QuaternionD4::AngularDistance(QuaternionD4::DefaultDir.getRotationTo(from),
                                                    QuaternionD4::DefaultDir.getRotationTo(to));
    // Degrees over degrees per second, in ms: 90 at speed 360 gives 250.
    m_Duration = angle * 1000 / speed;
}

LogicVector3 Turning::At(int time) const {
    if (m_Duration < 1) return m_To;
    // Progress in 1/10000: 100 ms of 250 gives 4000. The product is 64-bit because an int
    // overflows beyond 214,748 ms.
    const int64_t blend = int64_t{time} * 10000 / m_Duration;
    // From the end of the turn on, the exact end direction is returned without interpolation.
    if (blend > 9999) return m_To;
    return QuaternionD4::Lerp(QuaternionD4::DefaultDir.getRotationTo(m_From),
                              QuaternionD4::DefaultDir.getRotationTo(m_To),
                              static_cast<int>(blend)) *
           LogicVector3::forward;
}

void Turning::State(StateVisitor& visit) const {
    visit("m_From", m_From);
    visit("m_To", m_To);
    visit("m_Duration", m_Duration);
}

void FaceInSkill(BattleActor& actor, const LogicVector3& dir) {
    actor.SetFaceDir(dir, BattleActorFaceChangeReason::SKILLMOVE);
    BattleDisplayUtils::GetActorDispayEvent().OnSkillNodeChangeDir(actor.GetBattleActorExport(),
                                                                   dir);
}
