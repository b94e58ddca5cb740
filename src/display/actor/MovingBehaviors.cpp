/*
 * Moves figures that walk, that are pushed aside in the air, or that return to their formation. A
 * setter with the new parameters starts a move by clearing m_bMoveFinished; OnUpdate then advances
 * the figure by the elapsed seconds and sets the flag once the move is over. The battle counts in
 * integers of 1/10000 m, the display in float metres. Only the figure is moved here, and the
 * battle's position in m_Owner stays the reference it is set back to.
 */
#include <cmath>

#include "base/LogicVector3.h"
#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/DisplayBehaviors.h"
#include "engine/maths/Maths.h"
#include "tables/battle/BattleTypes.h"

using engine::Vec3;

namespace {

constexpr auto kAutoMove = BattleActorPosChangeReason::AUTOMOVE;

// Called in each frame of a move, so the run clip keeps up when the unit's speed changes on the
// way.
void SetRunSpeed(const ActorDisplay& display, const BattleActorExport& owner) {
    if (ActorAnimation* animation = display.GetActorAnimation())
        animation->SetRunSpeed(owner.GetMoveAnimSpeed());
}

/// Moves the display to the unit's position in the battle, which advances in frames of 100 ms. Each
/// rendered frame closes its share of the gap, so the display follows without overshooting.
class MovingBehavior : public ActorDisplayBehavior {
  public:
    MovingBehavior() : ActorDisplayBehavior(ActorBehaviorType::Moving) {}

    void OnEnter() override {
        // The frame delay is in milliseconds: 100 gives 0.1 s. Without a battle the former value
        // stays.
        if (const BattleExport* battle = m_Owner->GetBattleExport())
            perFrameTime = static_cast<float>(battle->GetFrameDelay()) / 1000;
        OnReEnter();
    }
    void OnReEnter() override {
        m_ActorDisplay->GetActorDisplayStatus()->SwitchStatus(ActorDisplayStatusType::Moving);
    }
    void SetMoveParam(const LogicVector3& /*targetPos*/, bool /*bBlock*/,
                      bool /*bNewTarget*/) override {
        // The parameters are not needed, as OnUpdate reads the current position from m_Owner each
        // time. Clearing the flag is enough to wake it.
        m_bMoveFinished = false;
    }
    void SynLogicBlockState() override {
        // Jumps to the battle position at once instead of closing the gap over several frames.
        m_ActorDisplay->SetPosition(m_Owner->GetPosition().ToFloat(), kAutoMove);
    }
    void SetMovingStatusChange(ActorDisplayMoveStatus status) override {
        // In this phase of a skill, the clip that is playing must not be replaced by running or
        // idling.
        if (status == ActorDisplayMoveStatus::NONE || m_Owner->IsSkillBeforeRoll()) return;
        static const std::string run(ActorAnimationNameDef::runAnim);
        static const std::string idle(ActorAnimationNameDef::idleAnim);
        BattleDisplayUtils::GetActorDispayEvent().ActorAnimationCrossFade(
            m_Owner, status == ActorDisplayMoveStatus::REMOVEING ? run : idle);
    }

    void OnUpdate(float elaspedTime) override {
        const BattleExport* battle = m_Owner->GetBattleExport();
        if (!battle || battle->GetCurBattlePhase() == BATTLEPHASE::BATTLE_PAUSE) return;
        // In a cyclone the unit circles around its position and must not be pulled there.
        if (m_ActorDisplay->GetDisplayBehaviorMgr()->HasBehaviorStatuRun(
                ActorBehaviorType::Cyclone))
            return;
        const Vec3 from = m_ActorDisplay->GetPosition();
        const Vec3 to = m_Owner->GetPosition().ToFloat();
        // The gap is checked even after a finished move, so the figure also follows a change of
        // position that no SetMoveParam announced.
        if (m_bMoveFinished && IsNear(from, to)) return;
        SetRunSpeed(*m_ActorDisplay, *m_Owner);
        m_bMoveFinished = elaspedTime >= perFrameTime || from == to;
        // The share applies to the gap that is left. With 0.1 s per battle frame and 0.025 s
        // elapsed, a gap of 0.6 m shrinks by 0.15 m, and the next 0.45 m by 0.1125 m. A rendered
        // frame as long as a battle frame goes straight to the target, so the share stays below 1.
        Vec3 next = m_bMoveFinished ? to : from + (to - from) * (elaspedTime / perFrameTime);
        // Replaces the interpolated height by that of the ground at the new place, so the figure
        // follows slopes.
        next.y = static_cast<float>(battle->GetMapY(LogicVector3::FromFloat(next))) / 10000;
        m_ActorDisplay->SetPosition(next, kAutoMove);
    }

  private:
    /// Ignores the height, which comes from the ground.
    static bool IsNear(Vec3 a, Vec3 b) {
        return std::abs(a.x - b.x) < 0.001f && std::abs(a.z - b.z) < 0.001f;
    }

    bool m_bMoveFinished = true;
    /// Seconds to close a gap. 1 until the unit first walks.
    float perFrameTime = 1;
};

/// Flying units push each other aside. The battle sends the acceleration, and the display moves the
/// unit in the same way: faster while units overlap, and then slower until it stops.
class StandBehavior : public ActorDisplayBehavior {
  public:
    StandBehavior() : ActorDisplayBehavior(ActorBehaviorType::Stand) {}

    void OnEnter() override {
        // Drops speed and time left from an earlier push, which would otherwise carry over into
        // the next one.
        Halt();
        m_ActorDisplay->GetActorDisplayStatus()->SwitchStatus(ActorDisplayStatusType::Stand);
    }
    void OnReEnter() override { OnEnter(); }
    void OnExit() override { Halt(); }

    void SetHoldPosMoveParam(const LogicVector3& /*targetPos*/, const LogicVector3& dir,
                             bool bIntersect, bool bResetTime, const LogicVector3& AcceSpeed,
                             int fixedMoveTime) override {
        m_Dir = dir;
        // The length of 10000 is what the products with this direction rely on.
        m_Dir.NormalizeD4();
        m_ActorDisplay->SetPosition(m_Owner->GetPosition().ToFloat(), kAutoMove);
        bInterSect = bIntersect;
        m_AcceSpeedDir = AcceSpeed;
        m_FixedMoveTime = fixedMoveTime / 1000;
        // When the overlap ends, the two speeds gained by Push become the start speed of Glide:
        // 3000 along and 4000 across give 5000.
        if (!bIntersect)
            m_InitSpeedTotal = static_cast<int64_t>(std::hypot(m_InitSpeedH, m_InitSpeedV));
        if (bResetTime) m_ElapseTime = 0;
        m_bMoveFinished = false;
    }

    void OnUpdate(float elaspedTime) override {
        if (m_bMoveFinished || m_Owner->GetActorMoveType() != ResActorMoveType::ACTORMOVETYPE_AIR)
            return;
        // Push divides by both lengths and DistanceCovered by the acceleration, so neither may be
        // 0.
        if (m_AcceSpeedDir.magnitudeD4() == 0 || m_Dir.magnitudeD4() == 0) return;
        // The times before and after this frame give the speeds at its two ends, from which the
        // distance is computed.
        const float before = m_ElapseTime;
        m_ElapseTime += elaspedTime;
        const Vec3 offset = bInterSect ? Push(before) : Glide(before);
        m_ActorDisplay->SetPosition(m_ActorDisplay->GetPosition() + offset, kAutoMove);
    }

  private:
    static Vec3 Along(LogicVector3 dir, int64_t length) {
        return dir.ProductD4(static_cast<int>(length)).ToFloat();
    }
    /// Returns the distance, in 1/10000 m, that is covered between two speeds.
    static int64_t DistanceCovered(int64_t oldSpeed, int64_t newSpeed, int64_t acceleration) {
        // Uses s = (v1² - v0²) / 2a. From 0 to 5000 at 10000 this is 2500 * 10000 / 20000 = 1250,
        // or 0.125 m. The acceleration must not be 0, and is negative when slowing down.
        return (newSpeed * newSpeed / 10000 - oldSpeed * oldSpeed / 10000) * 10000 /
               (2 * acceleration);
    }
    static int64_t SpeedGain(float seconds, int64_t acceleration) {
        return static_cast<int64_t>(seconds * static_cast<float>(acceleration));
    }

    Vec3 Push(float before) {
        // Splits the acceleration into a part along m_Dir and the rest across it. With a size of
        // 20000 at 60 degrees, dot is 10000, cosine 5000 (1/10000 units) and part 10000.
        const int64_t dot = LogicVector3::DotD4(m_AcceSpeedDir, m_Dir);
        const int64_t size = m_AcceSpeedDir.magnitudeD4();
        const int64_t cosine = dot * 100000000 / (size * m_Dir.magnitudeD4());
        const int64_t part = std::abs(size * cosine * 10000 / 100000000);
        const LogicVector3 along =
            dot == 0 ? LogicVector3() : LogicVector3(m_Dir).ProductD4(static_cast<int>(part));
        LogicVector3 across = m_AcceSpeedDir - along;
        // An acceleration against m_Dir counts as negative and lowers the speed along it.
        const int64_t speedUpH = dot < 0 ? -along.magnitudeD4() : along.magnitudeD4();
        // Has to be read before across is normalized, which replaces its length by 10000.
        const int64_t speedUpV = across.magnitudeD4();

        across.NormalizeD4();
        const Vec3 offset = Accelerate(m_InitSpeedH, speedUpH, before, m_Dir) +
                            Accelerate(m_InitSpeedV, speedUpV, before, across);
        // Ends the push when no speed is left or the time is up. The offset is already computed,
        // so the last frame still counts.
        if ((m_InitSpeedV <= 0 && m_InitSpeedH < 1) ||
            m_ElapseTime >= static_cast<float>(m_FixedMoveTime)) {
            m_ElapseTime = 0;
            m_InitSpeedH = m_InitSpeedV = 0;
            m_bMoveFinished = true;
        }
        return offset;
    }
    /// Accelerates over the whole time since the push began, as the battle does.
    Vec3 Accelerate(int64_t& speed, int64_t acceleration, float before,
                    const LogicVector3& dir) const {
        if (acceleration == 0) return {};
        const int64_t oldSpeed = speed + SpeedGain(before, acceleration);
        // The speed is a reference to the member, so the gain is kept for the next frame and for
        // the start of the glide.
        speed += SpeedGain(m_ElapseTime, acceleration);
        return Along(dir, DistanceCovered(oldSpeed, speed, acceleration));
    }

    Vec3 Glide(float before) {
        const int64_t slowdown = m_AcceSpeedDir.magnitudeD4();
        // Both speeds are derived anew from the unchanged start speed. From 5000 with a slowdown
        // of 10000, the frame from 0.1 s to 0.2 s goes from 4000 to 3000 and covers 350, or 0.035
        // m.
        const int64_t oldSpeed = m_InitSpeedTotal - SpeedGain(before, slowdown);
        const int64_t newSpeed = m_InitSpeedTotal - SpeedGain(m_ElapseTime, slowdown);
        if (newSpeed < 1 || m_ElapseTime > static_cast<float>(m_FixedMoveTime)) {
            // Clears only members; the two local speeds still give the distance of this last
            // frame.
            Halt();
            m_bMoveFinished = true;
        }
        return Along(m_Dir, DistanceCovered(oldSpeed, newSpeed, -slowdown));
    }

    // Leaves m_bMoveFinished alone, so a caller that ends the move has to set it too.
    void Halt() {
        m_InitSpeedTotal = m_InitSpeedH = m_InitSpeedV = 0;
        m_ElapseTime = 0;
    }

    LogicVector3 m_Dir;           // length 10000
    // While gliding only its length is used, as the slowdown along m_Dir.
    LogicVector3 m_AcceSpeedDir;  // 1/10000 m/s per second
    // 1/10000 m/s: total while gliding; along and across m_Dir while overlapping
    int64_t m_InitSpeedTotal = 0, m_InitSpeedH = 0, m_InitSpeedV = 0;
    float m_ElapseTime = 0;   // seconds
    bool bInterSect = false;  // the units still overlap
    int m_FixedMoveTime = 0;  // whole seconds
    bool m_bMoveFinished = true;
};

/// Returns the unit to its place in the formation after an attack.
class FormationBehavior : public ActorDisplayBehavior {
  public:
    FormationBehavior() : ActorDisplayBehavior(ActorBehaviorType::AtkBackFormation) {}

    void SetBehaviorParam_AtkBackFormationParam(const LogicVector3& targetPos) override {
        m_MoveTarget = targetPos;
        m_bMoveFinished = false;
    }
    void OnExit() override {
        // Leaving early could strand the figure on its way, so it is set to the battle position.
        m_ActorDisplay->SetPosition(m_Owner->GetPosition().ToFloat(), kAutoMove);
    }
    void OnUpdate(float elaspedTime) override {
        if (m_bMoveFinished) return;
        SetRunSpeed(*m_ActorDisplay, *m_Owner);
        const Vec3 from = m_ActorDisplay->GetPosition(), to = m_MoveTarget.ToFloat();
        // A move speed of 10000 becomes 6000, and 0.05 s then gives a step of 0.105 m.
        const float step =
            static_cast<float>(m_Owner->GetMoveSpeed() * 3 / 5) * elaspedTime * 3.5f / 10000;
        const float distance = engine::Distance(from, to);
        // Also true for a distance of 0, which keeps the division below from dividing by 0.
        m_bMoveFinished = step >= distance;
        Vec3 next = m_bMoveFinished ? to : from + (to - from) * (step / distance);
        // The height comes from the unit's battle position, not from the target.
        next.y = m_Owner->GetPosition().ToFloat().y;
        m_ActorDisplay->SetPosition(next, kAutoMove);
    }

  private:
    LogicVector3 m_MoveTarget;
    bool m_bMoveFinished = true;
};

}  // namespace

// The classes above are local to this source, so other code can create them only through these
// functions.
std::unique_ptr<ActorDisplayBehavior> CreateMovingBehavior() {
    return std::make_unique<MovingBehavior>();
}

std::unique_ptr<ActorDisplayBehavior> CreateStandBehavior() {
    return std::make_unique<StandBehavior>();
}

std::unique_ptr<ActorDisplayBehavior> CreateFormationBehavior() {
    return std::make_unique<FormationBehavior>();
}
