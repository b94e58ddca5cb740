/*
 * Creates the display behaviour for each state of a unit and implements the simpler ones. Most of
 * them build on StatusBehavior, whose OnEnter switches the figure to one status, and add steps for
 * entering, updating or leaving. They read position, speed and effects of the battle unit from
 * m_Owner but move only the figure in m_ActorDisplay. The two can therefore drift apart for a
 * while, and several states close the gap on exit or in their last step.
 */
#include "display/actor/DisplayBehaviors.h"

#include "battle/actors/ActorTypes.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayRotate.h"
#include "display/actor/ActorDisplayStatus.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"

using engine::Vec3;
using Status = ActorDisplayStatusType;

namespace {

/// Only shows a status; something else moves the unit.
class StatusBehavior : public ActorDisplayBehavior {
  public:
    StatusBehavior(ActorBehaviorType type, Status status)
        : ActorDisplayBehavior(type), m_Status(status) {}

    void OnEnter() override { ApplyStatus(); }

  protected:
    void ApplyStatus() { m_ActorDisplay->GetActorDisplayStatus()->SwitchStatus(m_Status); }
    Vec3 LogicPos() const { return m_Owner->GetPosition().ToFloat(); }
    void MoveDisplay(Vec3 pos) {
        m_ActorDisplay->SetPosition(pos, BattleActorPosChangeReason::AUTOMOVE);
    }
    bool IsInAir() const {
        return m_Owner->GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_AIR;
    }

  private:
    Status m_Status;
};

// Re-entry switches the status again, so a skill that starts while another is shown asks for the
// skill status anew. StatusBehavior itself does this only on entry.
class SkillBehavior : public StatusBehavior {
  public:
    SkillBehavior() : StatusBehavior(ActorBehaviorType::SKill, Status::SKill) {}
    void OnReEnter() override { ApplyStatus(); }
};

/// Stunned, frozen or imprisoned: pauses the figure until none of these is left.
class ImmobilizedBehavior : public ActorDisplayBehavior {
  public:
    using ActorDisplayBehavior::ActorDisplayBehavior;

    void OnEnter() override {
        if (ActorAnimation* animation = m_ActorDisplay->GetActorAnimation()) animation->Pause();
    }
    void OnExit() override {
        ActorAnimation* animation = m_ActorDisplay->GetActorAnimation();
        // Several of these states can overlap, so leaving one must not wake a figure that another
        // still holds. If a stun ends during a freeze, IsInDeBuff is still true and the figure
        // stays paused until the freeze exits. By that last exit the battle must have dropped the
        // debuff.
        if (animation && !m_Owner->IsInDeBuff()) animation->Resume();
    }
};

class BeatBackBehavior : public StatusBehavior {
  public:
    BeatBackBehavior() : StatusBehavior(ActorBehaviorType::BeatBack, Status::BeatBack) {}
    /// Shows the unit walking or standing again. The battle does not start these states again,
    /// because they go on during a knockback.
    void OnExit() override {
        // In a cyclone the figure is away from its battle position on purpose, so it is not pulled
        // back there.
        if (!m_Owner->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_CYCLONE))
            MoveDisplay(LogicPos());
        ActorDisplayStatus& status = *m_ActorDisplay->GetActorDisplayStatus();
        // A status that replaced the knockback in the meantime stays.
        if (!status.IsStatus(Status::BeatBack)) return;
        const ActorDisplayBehaviorMgr& behaviors = *m_ActorDisplay->GetDisplayBehaviorMgr();
        // Moving is asked first and wins if both states are running.
        if (behaviors.HasBehaviorStatuRun(ActorBehaviorType::Moving))
            status.SwitchStatus(Status::Moving);
        else if (behaviors.HasBehaviorStatuRun(ActorBehaviorType::Stand))
            status.SwitchStatus(Status::Stand);
    }
};

class XSpaceBehavior : public StatusBehavior {
  public:
    XSpaceBehavior() : StatusBehavior(ActorBehaviorType::XSpace, Status::XSpace) {}
    void OnExit() override {
        // The idle clip is started directly on the animation; the status is not switched here.
        if (ActorAnimation* animation = m_ActorDisplay->GetActorAnimation())
            animation->Play(ActorAnimationNameDef::idleAnim, false);
    }
};

/// A net pulls flying units to the ground.
class NetTrapBehavior : public StatusBehavior {
  public:
    NetTrapBehavior() : StatusBehavior(ActorBehaviorType::NetTrap, Status::NetTrap) {}
    void OnEnter() override {
        // Takes over x and z at once but keeps the height, so that OnUpdate can lower the figure
        // visibly instead of letting it jump to the ground.
        if (IsInAir()) MoveDisplay({LogicPos().x, m_ActorDisplay->GetPosition().y, LogicPos().z});
        ApplyStatus();
    }
    void OnUpdate(float elaspedTime) override {
        const Vec3 now = m_ActorDisplay->GetPosition(), ground = LogicPos();
        if (!IsInAir() || now.y <= ground.y) return;
        const float fall = kSpeed * elaspedTime;
        // The last step lands exactly on the battle position and never below it. With 0.05 s per
        // frame the fall is 0.5 m: a figure 2 m up sinks to 1.5 m, one 0.3 m up is set on the
        // ground.
        MoveDisplay(now.y - ground.y <= fall ? ground : now - Vec3(0, fall, 0));
    }

  private:
    static constexpr float kSpeed = 10;  // metres per second
};

class FearBehavior : public StatusBehavior {
  public:
    FearBehavior() : StatusBehavior(ActorBehaviorType::Fear, Status::Fear) {}
    void SetFearParam(const LogicVector3& dir) override {
        // A turn still in progress would go on changing the direction that is set next.
        m_ActorDisplay->GetActorDisplayRotate()->StopRotateParam();
        m_ActorDisplay->SetRatation(engine::Rotation::Look(dir.ToFloat()));
    }
    void OnUpdate(float elaspedTime) override {
        if (IsInAir()) return;
        const Vec3 now = m_ActorDisplay->GetPosition(), to = LogicPos();
        const Vec3 offset(to.x - now.x, 0, to.z - now.z);
        // The speed is in 1/10000 m per second: 20000 over 0.05 s gives a step of 0.1 m.
        const float step = static_cast<float>(m_Owner->GetMoveSpeed()) * elaspedTime / 10000;
        // A zero offset takes the first branch too, which keeps the division away from a length of
        // 0. Steps on the way keep the figure's height; only the arrival takes the height from the
        // battle.
        MoveDisplay(offset.Length() <= step ? to : now + offset * (step / offset.Length()));
    }
    void OnExit() override {
        // Also aligns flying units, which OnUpdate leaves alone, and keeps the height at which
        // they are shown.
        MoveDisplay({LogicPos().x, m_ActorDisplay->GetPosition().y, LogicPos().z});
    }
};

/// Hides the unit after a while.
class DeadBehavior : public StatusBehavior {
  public:
    DeadBehavior() : StatusBehavior(ActorBehaviorType::Dead, Status::Dead) {}
    void OnEnter() override {
        // Starts the count afresh, so the same object can be entered for a second death.
        m_AccTime = 0;
        m_MaxPlayTime = m_Owner->IsHero() ? 5000 : m_Owner->GetDeadDisplayTime();
        m_bFinished = false;
        // Otherwise a stunned or frozen unit would not play its death clip.
        if (ActorAnimation* animation = m_ActorDisplay->GetActorAnimation()) animation->Resume();
        ApplyStatus();
    }
    void OnUpdate(float elaspedTime) override {
        if (m_bFinished) return;
        // Whole milliseconds are counted: a frame of 16.7 ms adds 16.
        m_AccTime += static_cast<int>(elaspedTime * 1000);
        if (m_AccTime < m_MaxPlayTime) return;
        // Set before hiding, so that the figure is hidden once per death and later updates do
        // nothing.
        m_bFinished = true;
        m_ActorDisplay->ShowObject(false);
    }

  private:
    int m_AccTime = 0, m_MaxPlayTime = 5000;  // ms
    bool m_bFinished = false;
};

}  // namespace

// The caller owns the result. States without a case get the plain base behaviour, which carries
// the type but switches no status here.
std::unique_ptr<ActorDisplayBehavior> CreateDisplayBehavior(ActorBehaviorType type) {
    using enum ActorBehaviorType;
    switch (type) {
        case Stand:
            return CreateStandBehavior();
        case Moving:
            return CreateMovingBehavior();
        case SKill:
            return std::make_unique<SkillBehavior>();
        // These share a class, but each object keeps its own type, so the states can still be told
        // apart.
        case SWim:
        case Frozen:
        case Imprison:
            return std::make_unique<ImmobilizedBehavior>(type);
        case BeatBack:
            return std::make_unique<BeatBackBehavior>();
        case Drag:
            return std::make_unique<StatusBehavior>(type, Status::Drag);
        case Sneer:
            return std::make_unique<StatusBehavior>(type, Status::Sneer);
        case XSpace:
            return std::make_unique<XSpaceBehavior>();
        case NetTrap:
            return std::make_unique<NetTrapBehavior>();
        case Fear:
            return std::make_unique<FearBehavior>();
        case Cyclone:
            return CreateCycloneBehavior();
        case AtkBackFormation:
            return CreateFormationBehavior();
        case Reborn:
            return std::make_unique<StatusBehavior>(type, Status::Reborn);
        case Dead:
            return std::make_unique<DeadBehavior>();
        default:
            return std::make_unique<ActorDisplayBehavior>(type);  // only shown by effects
    }
}
