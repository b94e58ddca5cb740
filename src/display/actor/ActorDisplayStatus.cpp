/*
 * Chooses the clip for a figure from the pair of its old and new status. SwitchStatus looks up the
 * change in constant tables, shows its clip unless a skill of the owner blocks it, and then stores
 * the new status unless the wind-up is protected from it. The two decisions are separate: a clip
 * can be held back while the status changes, and the reverse. OnReSwitchStatus uses a table of its
 * own that depends on the current status alone.
 */
#include "display/actor/ActorDisplayStatus.h"

#include <string_view>

#include "battle/ai/AITypes.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "tables/battle/SkillTypes.h"

using enum ActorDisplayStatusType;

namespace {

// Casting blocks a clip until the cast has finished or been broken off; WindingUp blocks it only
// during the part before the roll.
enum class BlockedWhile { Never, Casting, WindingUp };

/// The clip for a change of status. Without a clip, the figure does not change.
struct Change {
    std::string_view clip = {};
    bool fades = false;
    BlockedWhile blockedWhile = BlockedWhile::Never;
};

// None has an empty clip, so the figure goes on with what it is playing.
constexpr Change None, Idle{"idle"}, Run{"run"}, Death{"death01"}, FadeIdle{"idle", true},
    FadeStun{"stun", true}, FadeDeath{"death01", true}, FadeRun{"run", true};
constexpr Change FadeIdleAfterCast{"idle", true, BlockedWhile::Casting},
    FadeRunAfterWindUp{"run", true, BlockedWhile::WindingUp},
    RunAfterWindUp{"run", false, BlockedWhile::WindingUp},
    FadeStunAfterWindUp{"stun", true, BlockedWhile::WindingUp};

/// The changes from one status, by new status.
struct Changes {
    // The tables below fill these by position, so a new member or another order must be matched in
    // each of them.
    Change stand, moving, stunned, fear, cyclone, dead;
};

constexpr Changes kFromStand{Idle, Run, FadeStun, Run, Idle, FadeDeath};
// Moving to Moving is None, so repeated orders to move do not restart the run clip.
constexpr Changes kFromMoving{FadeIdle, None, FadeStun, Run, Idle, Death};
// A unit that is told to stand shows idle only if its cast is over, and one told to move or
// stunned changes clip only after the wind-up. Fear, cyclone and death cut in at once.
constexpr Changes kFromSkill{
    FadeIdleAfterCast, FadeRunAfterWindUp, FadeStunAfterWindUp, Run, Idle, Death};
constexpr Changes kFromStun{FadeIdle, RunAfterWindUp, FadeStun, Run, Idle, Death};
constexpr Changes kFromXSpace{Idle, RunAfterWindUp, FadeStun, Run, Idle, Death};
constexpr Changes kFromFear{Idle, None, FadeStun, Run, Idle, Death};
constexpr Changes kFromCyclone{Idle, None, FadeIdle, Idle, Idle, Death};
constexpr Changes kFromReborn{FadeIdle, Run, None, None, None, Death};
// From Dead no status brings a new clip, though SwitchStatus can still store that status.
constexpr Changes kFromDead{};

const Changes& ChangesFrom(ActorDisplayStatusType status) {
    switch (status) {
        case Stand:
            return kFromStand;
        case Moving:
            return kFromMoving;
        case SKill:
            return kFromSkill;
        case SWim:
        case BeatBack:
        case Drag:
        case Sneer:
            return kFromStun;
        case XSpace:
            return kFromXSpace;
        case NetTrap:
        case Fear:
            return kFromFear;
        case Cyclone:
            return kFromCyclone;
        case Reborn:
            return kFromReborn;
        case Dead:
            break;
    }
    return kFromDead;
}

/// Returns the change to a new status. Skills start their clips themselves.
Change ChangeTo(const Changes& from, ActorDisplayStatusType status) {
    switch (status) {
        case Stand:
            return from.stand;
        case Moving:
            return from.moving;
        case SWim:
        case BeatBack:
        case Drag:
            return from.stunned;
        case Fear:
            return from.fear;
        case Cyclone:
            return from.cyclone;
        case Dead:
            return from.dead;
        // SKill, XSpace, NetTrap, Sneer and Reborn change no clip here, but SwitchStatus can still
        // store them as the current status.
        default:
            return None;
    }
}

// Depends only on the current status, because the clip that was playing has been replaced.
// Statuses without a case of their own, such as Stand and SKill, fade to idle.
Change ChangeForRestart(ActorDisplayStatusType status) {
    switch (status) {
        case Moving:
            return FadeRun;
        case SWim:
        case BeatBack:
        case Drag:
            return FadeStun;
        case Fear:
            return Run;
        case Cyclone:
            return Idle;
        case Reborn:
            return None;
        case Dead:
            return Death;
        default:
            return FadeIdle;
    }
}

void Show(ActorAnimation& animation, const Change& change) {
    if (change.clip.empty()) return;
    if (change.fades)
        animation.CrossFade(change.clip, ActorAnimation::kFade, false);
    else
        animation.Play(change.clip, false);
}

bool IsBlocked(const BattleActorExport* owner, BlockedWhile blockedWhile) {
    // Without an owner there is no skill to wait for, so nothing is blocked.
    if (!owner || blockedWhile == BlockedWhile::Never) return false;
    if (blockedWhile == BlockedWhile::WindingUp) return owner->IsSkillBeforeRoll();
    const Bev_SkillCastState cast = owner->GetAICastSkillState();
    return cast != Bev_SkillCastState::BEVSKILL_CAST_FINISHED &&
           cast != Bev_SkillCastState::BEVSKILL_CAST_BEBREAKFINISHED;
}

/// True when the wind-up of a skill continues in spite of the new status.
bool IsProtected(const BattleActorExport& owner, ActorDisplayStatusType status) {
    using enum SkillAttkRollBuffType;
    // Standing never interrupts a wind-up. Moving, SWim and Sneer leave it alone only if the owner
    // has the matching buff, and other statuses, such as Fear or Dead, take effect at once.
    switch (status) {
        case Stand:
            return true;
        case Moving:
            return owner.GetSkillAttkRollBuff(SKILLATKROLLBUFFTYPE_MOVE);
        case SWim:
            return owner.GetSkillAttkRollBuff(SKILLATKROLLBUFFTYPE_SWIM);
        case Sneer:
            return owner.GetSkillAttkRollBuff(SKILLATKROLLBUFFTYPE_SNEER);
        default:
            return false;
    }
}

}  // namespace

void ActorDisplayStatus::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
    m_OwnerActor = nullptr;
    m_ActorDisplayStatusType = Stand;
}

void ActorDisplayStatus::OnDestory() {
    m_OwnerActor = nullptr;
    m_ActorDisplay = nullptr;
}

void ActorDisplayStatus::OnInit(BattleActorExport* actor) {
    m_OwnerActor = actor;
    // Set directly before the switch: a figure reused after death would otherwise look up the
    // change from Dead, which has no clip, and would not return to idle.
    m_ActorDisplayStatusType = Stand;
    SwitchStatus(Stand);
}

void ActorDisplayStatus::SwitchStatus(ActorDisplayStatusType type) {
    ActorAnimation* animation = m_ActorDisplay ? m_ActorDisplay->GetActorAnimation() : nullptr;
    if (!animation) return;
    const Change change = ChangeTo(ChangesFrom(m_ActorDisplayStatusType), type);
    // A blocked clip is dropped, not queued. It is up to a later switch or OnReSwitchStatus to
    // show another.
    if (!IsBlocked(m_OwnerActor, change.blockedWhile)) Show(*animation, change);
    // IsInSkillBeforeRock is false without an owner, so the owner is dereferenced only when it
    // exists. Keep this order of the two tests.
    if (!IsInSkillBeforeRock() || !IsProtected(*m_OwnerActor, type))
        m_ActorDisplayStatusType = type;
}

void ActorDisplayStatus::OnReSwitchStatus() {
    if (ActorAnimation* animation = m_ActorDisplay ? m_ActorDisplay->GetActorAnimation() : nullptr)
        Show(*animation, ChangeForRestart(m_ActorDisplayStatusType));
}

bool ActorDisplayStatus::IsInSkillBeforeRock() const {
    return m_OwnerActor && m_OwnerActor->IsSkillBeforeRoll();
}
