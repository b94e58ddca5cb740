/*
 * Turns presses of skill and attack buttons into orders for the battle. SkillUILogic checks
 * cooldown, cost and cast conditions, then passes the cast to LockEnemy if a unit is locked and to
 * AutoSelectEnemy otherwise. Either one fills a CastSkill event with a unit or a position and
 * queues it on the caster, while normal attacks go to the battle as an event for the team. Both
 * read m_SkillTarget, which TouchSkill sets during aiming and TouchLeave clears, so casts run
 * between the two. LockEnemy also needs OnFixedUpdate to drop units that die or move away.
 */
#include "display/input/SkillUILogic.h"

#include <algorithm>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/input/UISkillOpMode.h"
#include "display/scene/BattleUIHelper.h"
#include "session/AppSettings.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "texts/Battle.h"

using enum SkillPointType;
using enum SkillPointAreaType;
using CastSkill = BattleActorEventArgs_CastSkill;

namespace {

constexpr engine::Colour kHighlightColour{0.11f, 0.9f, 0.21f, 1};

void ShowTip(const BattleActorExport* actor, int text) {
    if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(actor))
        display->OnPopupEffectTips(text);
}

void AimAt(CastSkill& evt, const BattleActorExport* target) {
    evt.inputTarget = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    evt.target = target->GetBattleActor();
}

// Works on a copy of the event. The parameters of a window replace both extra fields, including
// the extParamPos that TryGetSkillTarget sets for SKILLPOINTTYPE_TARGETPOINT.
void Send(CastSkill evt, const MobaSkillExport& skill, BattleActorExport& actor,
          const SkillUILogic_SkillExParam* skillParam) {
    evt.skillGroupID = skill.GetSkillGroupID();
    if (skillParam) {
        evt.extParam1 = skillParam->extParam1;
        evt.extParamPos = skillParam->extParamPos;
    }
    actor.AddEventCmd(evt);
}

// The event names a team, but neither an attacker nor a target. A target found by the callers
// therefore only decides whether the order goes out.
void SendAttack(BattleTeamType teamType) {
    if (BattleExport* battle = BattleExport::GetInstance())
        battle->AddBattleEvent({teamType, BattleEventArgs_Attack{}});
}

/// True when a normal attack can hit `target`. Without a target, it must hit ground units.
bool CanAttack(const BattleActorExport& actor, const BattleActorExport* target) {
    constexpr int kAttacks = 3;
    using enum SkillAtkActorType;
    for (int i = 0; i < kAttacks; ++i) {
        const MobaSkillExport* attack = actor.GetNormalSkillByIndex(i);
        if (!attack) continue;
        const SkillAtkActorType attackType = attack->GetSkillAtkActorType();
        const ResActorMoveType moveType =
            target ? target->GetActorMoveType() : ResActorMoveType::ACTORMOVETYPE_GROUND;
        // Each one-sided test only rules out the opposite type. A ground attack fails against
        // ACTORMOVETYPE_AIR, and an air attack fails when there is no target, since the type is
        // then ground.
        if (attackType == SKILLATKACTORTYPE_AIRANDGROUND ||
            (attackType == SKILLATKACTORTYPE_GROUND &&
             moveType != ResActorMoveType::ACTORMOVETYPE_AIR) ||
            (attackType == SKILLATKACTORTYPE_AIR &&
             moveType != ResActorMoveType::ACTORMOVETYPE_GROUND))
            return true;
    }
    return false;
}

}  // namespace

// --- the most likely target ---

void AutoSelectEnemy::FireSkill(const MobaSkillExport* skill, BattleActorExport* actor,
                                const LogicVector3& pos, bool isManual,
                                const SkillUILogic_SkillExParam* skillParam) {
    CastSkill evt;
    if (TryGetSkillTarget(evt, skill, actor, pos, isManual)) Send(evt, *skill, *actor, skillParam);
}

// The point type is tried first, then manual aim, then the shape of the area, and the first case
// that fits wins. Besides filling evt, this can change m_SkillTarget.
bool AutoSelectEnemy::TryGetSkillTarget(CastSkill& evt, const MobaSkillExport* skill,
                                        BattleActorExport* actor, const LogicVector3& pos,
                                        bool isManual) {
    if (!skill || !actor) return false;
    SelectEnemyMgr& enemies = mSkillUILogic.mSelectEnemyMgr;
    BattleActorExport* const aimed = mSkillUILogic.m_SkillTarget;
    const SkillPointType point = skill->GetSkillPointType();
    const SkillPointAreaType area = skill->GetSkillPointAreaType();
    // Start with a cast at `pos` without a unit. The cases below replace only the fields they
    // need, so a bare `return true` means a cast at that point.
    evt.target = {};
    evt.skillCastPos = pos;
    evt.inputTarget = SkillCastInputMode::EN_SKILLINPUT_POS;

    if (point == SKILLPOINTTYPE_SLFEPOS) {
        evt.skillCastPos = actor->GetPosition();
        return true;
    }
    if (point == SKILLPOINTTYPE_SLFE) {
        AimAt(evt, actor);
        return true;
    }
    if (point == SKILLPOINTTYPE_TARGET) {
        const bool isSector = area == SKILLPOINTAREA_CIRCULAR;
        const BattleActorExport* target = nullptr;
        // Only sector skills use a unit chosen beforehand. With manual aim it is the selected one,
        // which may be null and also replaces m_SkillTarget; otherwise it is the aimed one, or
        // else the result of a search within the first point parameter.
        if (!isSector)
            target = enemies.FindTargetBySkill(actor, skill);
        else if (isManual)
            target = mSkillUILogic.m_SkillTarget = ActorSelect::GetSkillSelectedActor();
        else
            target = aimed ? aimed
                           : enemies.FindTargetActor(actor, skill, skill->GetSkillPointParam(0),
                                                     TeamLegionType::LEGION_ENEMY);
        if (!target) return false;
        AimAt(evt, target);
        if (isSector) evt.skillCastPos = target->GetPosition();
        return true;
    }
    if (point == SKILLPOINTTYPE_TARGETPOINT) {
        const BattleActorExport* target =
            MobaSkillExport::GetSkillTargetByTargetType(skill->GetSkillTargetType(), actor, actor);
        if (!target) return false;
        // The cast goes to the unit that the target type yields, and `pos` travels along as the
        // extra point.
        evt.skillCastPos = target->GetPosition();
        evt.extParamPos = pos;
        return true;
    }
    // A dragged aim stays at `pos`. Only circles with SKILLPOINTTYPE_AREATARGET are checked: at
    // least one fitting unit has to be within the first point parameter of `pos`, or nothing is
    // cast.
    if (isManual) {
        if (area != SKILLPOINTAREA_CIRCLE || point != SKILLPOINTTYPE_AREATARGET) return true;
        const SkillTargetType kind = skill->GetSkillTargetType();
        return enemies
                   .FindTargetActorsBySkillHitRegin(
                       actor, pos, skill->GetSkillPointParam(0),
                       MobaSkillExport::GetLegionTypeFromSkillTargetType(kind), kind)
                   .Count() > 0;
    }
    if (area == ASKILLPOINTAREA_RECTANGLE && point == SKILLPOINTTYPE_DIRECTION) {
        LogicVector3 way = actor->GetFaceDir();
        if (aimed) {
            way = aimed->GetPosition() - actor->GetPosition();
            way.y = 0;
            way.NormalizeD4();
        }
        way.y = 0;
        // With an attack distance of 60000 and a range difference of 1000, the distance used is
        // 59000, so the point stays inside the range.
        evt.skillCastPos = actor->GetPosition() + way.ProductD4(skill->GetAttackDistance() -
                                                                UISkillOpUtils::GetMaxRangeDiff());
        return true;
    }
    // Rectangles with a direction have returned above. These shapes need a unit: without one, the
    // cast fails instead of falling back to `pos`.
    if (area == SKILLPOINTAREA_CIRCLE ||
        (area == ASKILLPOINTAREA_RECTANGLE && point == SKILLPOINTTYPE_AREA))
        return AimAtArea(evt, *skill, *actor);
    if (area != SKILLPOINTAREA_NONE && aimed) {
        evt.skillCastPos = aimed->GetPosition();
        evt.skillCastPos.y = actor->GetBattleExport()->GetMapY(evt.skillCastPos);
    }
    return true;
}

/// Aims at the position of a valid target.
bool AutoSelectEnemy::AimAtArea(CastSkill& evt, const MobaSkillExport& skill,
                                const BattleActorExport& actor) {
    // Keeps the unit found during aiming if the skill can target it, and searches again otherwise.
    // Only its position goes into evt: the input mode stays EN_SKILLINPUT_POS and evt.target stays
    // empty.
    const BattleActorExport* target = mSkillUILogic.m_SkillTarget;
    if (!SelectEnemyUtils::IsSkillTarget(skill, &actor, target))
        target = mSkillUILogic.mSelectEnemyMgr.FindTargetBySkill(&actor, &skill);
    if (!target) return false;
    evt.skillCastPos = target->GetPosition();
    return true;
}

void AutoSelectEnemy::FireNormalSkill(const BattleActorExport* actor) {
    if (!ActorDisplayMgr::GetActorDisplay(actor)) return;
    // The search distance is fixed, whatever the range of the attack. Without an enemy, CanAttack
    // assumes a ground unit, so the order can still be sent.
    const BattleActorExport* target = mSkillUILogic.mSelectEnemyMgr.FindTargetActor(
        actor->GetPosition(), actor->GetTeamType(), SelectEnemyMgr::NoTargetSearchDis,
        TeamLegionType::LEGION_ENEMY);
    if (CanAttack(*actor, target)) SendAttack(actor->GetTeamType());
}

// --- the locked unit ---

void LockEnemy::FireSkill(const MobaSkillExport* skill, BattleActorExport* actor,
                          const LogicVector3& pos, bool isManual,
                          const SkillUILogic_SkillExParam* skillParam) const {
    if (!mLockTarget || !ActorDisplayMgr::GetActorDisplay(actor) || skill->IsNormalSkillType())
        return;
    CastSkill evt;
    if (Aim(evt, *skill, *actor, pos, isManual)) Send(evt, *skill, *actor, skillParam);
}

bool LockEnemy::Aim(CastSkill& evt, const MobaSkillExport& skill, BattleActorExport& actor,
                    const LogicVector3& pos, bool isManual) const {
    const SkillPointType point = skill.GetSkillPointType();
    const SkillPointAreaType area = skill.GetSkillPointAreaType();
    const bool isMoving = actor.HasBehaviorStatuRun(ActorBehaviorType::Moving);
    // Distance only matters while the caster moves. With an attack distance of 60000 and the
    // locked unit 80000 away, a moving caster is out of reach, while a standing one still casts,
    // with bSeekTarget set below.
    const bool isOutOfReach =
        isMoving && actor.GetBattleActorDistance(mLockTarget) > skill.GetAttackDistance();
    evt.target = mLockTarget->GetBattleActor();
    evt.skillCastPos = pos;
    evt.inputTarget = SkillCastInputMode::EN_SKILLINPUT_POS;

    if (point == SKILLPOINTTYPE_SLFEPOS) {
        evt.skillCastPos = actor.GetPosition();
        return true;
    }
    if (point == SKILLPOINTTYPE_SLFE) {
        AimAt(evt, &actor);
        return true;
    }
    const bool isAtTarget = point == SKILLPOINTTYPE_TARGET;
    if (isAtTarget) AimAt(evt, mLockTarget);
    if (isAtTarget && area != SKILLPOINTAREA_CIRCULAR) return true;
    if (area == SKILLPOINTAREA_NONE) {
        ShowTip(&actor, Texts::OutOfRange);
        return true;
    }
    // Dragging overrides the lock, except for sector skills, which stay on the locked unit.
    if (!isAtTarget && isManual) return true;
    // TouchSkill leaves m_SkillTarget null when the skill cannot target the locked unit. Shapes
    // other than circles then stay at `pos`.
    if (!isAtTarget && area != SKILLPOINTAREA_CIRCLE && !mSkillUILogic.m_SkillTarget) return true;
    if (isOutOfReach) {
        if (area != SKILLPOINTAREA_CIRCLE) ShowTip(&actor, Texts::OutOfRange);
        return false;
    }
    evt.bSeekTarget = !isMoving;
    evt.skillCastPos = mLockTarget->GetPosition();
    return true;
}

void LockEnemy::FireNormalSkill(const BattleActorExport* actor) const {
    if (mLockTarget && ActorDisplayMgr::GetActorDisplay(actor) && CanAttack(*actor, mLockTarget))
        SendAttack(actor->GetTeamType());
}

void LockEnemy::SetLockType(LockType type) {
    if (!BattleExport::GetInstance() || mLockType == type) return;
    mLockType = type;
    // A new type starts the round over and forgets who has had a turn. Setting the same type again
    // returns early and keeps the round going.
    mSelectActorInfo.clear();
}

// Takes turns by selectCount. With a list of A and B, the first call finds no count below A's 0
// and takes A; the second finds B's 0 below A's 1 and takes B. If OnFixedUpdate has not reset the
// counts by then, the third returns A again. Units from earlier lists stay remembered, so the
// result need not be in `actorList`.
BattleActorExport* LockEnemy::GetLockTarget(const TList<BattleActorExport*>& actorList) {
    auto& infos = mSelectActorInfo;
    for (BattleActorExport* actor : actorList)
        if (!std::ranges::count(infos, actor, &SelectActorInfo::actor)) infos.push_back({actor});
    if (infos.empty()) return nullptr;
    const auto next = std::ranges::find_if(infos, [&infos](const SelectActorInfo& info) {
        return info.selectCount < infos.front().selectCount;
    });
    SelectActorInfo& chosen = next == infos.end() ? infos.front() : *next;
    chosen.selectCount = 1;
    return chosen.actor;
}

// Remembered units are dereferenced on every call, so each has to stay valid until its entry is
// removed here or by SetLockType.
void LockEnemy::OnFixedUpdate(const BattleActorExport& controlActor) {
    constexpr int mUnLockDis = 200000;
    const auto isGone = [&controlActor](const BattleActorExport* actor) {
        LogicVector3 way = actor->GetPosition() - controlActor.GetPosition();
        way.y = 0;
        return !actor->IsALive() || way.magnitudeD4() > mUnLockDis;
    };
    if (mLockTarget && isGone(mLockTarget)) OnTargetInVaild();
    auto& infos = mSelectActorInfo;
    // Remove lost units before looking for a zero: a dead unit still waiting for its turn would
    // otherwise hold up the next round.
    std::erase_if(infos, [&](const SelectActorInfo& info) { return isGone(info.actor); });
    if (std::ranges::count(infos, 0, &SelectActorInfo::selectCount)) return;

    // All have had their turn: sort them and start over.
    if (mLockType == LockType::LockType_Null) return infos.clear();
    // Preferred units move to the front, and both groups keep their order: soldier A, hero B,
    // soldier C become B, A, C with LockType_HeroBuilding.
    std::stable_partition(infos.begin(), infos.end(), [this](const SelectActorInfo& info) {
        return mLockType == LockType::LockType_HeroBuilding ? info.actor->IsHero()
                                                            : info.actor->IsDogface();
    });
    for (SelectActorInfo& info : infos) info.selectCount = 0;
}

// --- buttons ---

bool SkillUILogic::IsLocked() const {
    return AppSettings::skillSelectTarget == SkillSelectTargeteSettings::SKILL_SELECT_LOCK &&
           m_LockEnemy.GetLockedTarget();
}

void SkillUILogic::TouchSkill(const MobaSkillExport* skill) {
    if (!skill || skill->IsNormalSkillType()) return;
    if (!IsLocked()) {
        m_SkillTarget = mSelectEnemyMgr.FindTargetBySkill(m_ControlActor, skill);
        return;
    }
    BattleActorExport* locked = m_LockEnemy.GetLockedTarget();
    // The lock is not swapped for another unit: if the skill cannot target it, there is no aimed
    // unit at all.
    m_SkillTarget =
        SelectEnemyUtils::IsSkillTarget(*skill, m_ControlActor, locked) ? locked : nullptr;
}

void SkillUILogic::FireSkill(const MobaSkillExport* skill, BattleActorExport* actor,
                             const LogicVector3& pos, bool isManual,
                             const SkillUILogic_SkillExParam* skillParam) {
    using enum SkillCastStatus;
    // `skill` must not be null here. The early returns also skip TouchLeave, so the aimed unit is
    // kept after a refused cast.
    if (skill->IsInCDing()) return;
    SkillCostType missing{};
    if (!skill->IsNormalSkillType() && !skill->IsConsumeConditions(missing))
        return ShowTip(actor, Texts::NotEnoughEnergy);
    const SkillCastStatus status = skill->GetSkillTrigCastCondtion(pos);
    if (status == DISTANCE_NOTENOUGH || status == SELFSTATE_INAVALIABLE ||
        status == DEADBODY_NOTFIND)
        return;
    if (IsLocked())
        m_LockEnemy.FireSkill(skill, actor, pos, isManual, skillParam);
    else
        m_AutoSelectEnemy.FireSkill(skill, actor, pos, isManual, skillParam);
    TouchLeave();
}

void SkillUILogic::FireNormalSkill(const BattleActorExport* actor) {
    if (IsLocked())
        m_LockEnemy.FireNormalSkill(actor);
    else
        m_AutoSelectEnemy.FireNormalSkill(actor);
    TouchLeave();
}

void SkillUILogic::FireSkillByHeroDeath(BattleTeamType teamType) const {
    if (m_ControlActor) SendAttack(teamType);
}

// Asks AutoSelectEnemy even while a unit is locked. Null can also mean a valid cast at a position,
// because area skills succeed there without setting a unit. For sector skills with manual aim, the
// call changes m_SkillTarget.
BattleActorExport* SkillUILogic::GetSkillTarget(const MobaSkillExport* skill,
                                                BattleActorExport* actor, const LogicVector3& pos,
                                                bool isManual) {
    CastSkill evt;
    if (!m_AutoSelectEnemy.TryGetSkillTarget(evt, skill, actor, pos, isManual)) return nullptr;
    return evt.target.ins ? evt.target.ins->GetBattleActorExport() : nullptr;
}

bool SkillUILogic::IsSkillNeedSelectTarget(const MobaSkillExport* skill) {
    if (!skill) return false;
    const SkillPointAreaType area = skill->GetSkillPointAreaType();
    switch (skill->GetSkillPointType()) {
        case SKILLPOINTTYPE_SLFE:
        case SKILLPOINTTYPE_SLFEPOS:
            return false;
        case SKILLPOINTTYPE_TARGET:
            return true;
        case SKILLPOINTTYPE_AREA:
            // A rectangle with SKILLPOINTTYPE_AREA needs a target, while one with
            // SKILLPOINTTYPE_DIRECTION does not, by the default case.
            return area != SKILLPOINTAREA_CIRCULAR;
        default:
            return area != ASKILLPOINTAREA_RECTANGLE && area != SKILLPOINTAREA_CIRCULAR;
    }
}

// --- highlighting ---

void SkillUILogic::OnUpdateCircleSelectTargetIdentifyColor(const MobaSkillExport* skill,
                                                           const BattleActorExport* actor,
                                                           const LogicVector3& pos) {
    const SkillTargetType kind = skill->GetSkillPtAreaChangeColorTagetType();
    if (kind == SkillTargetType{}) return;
    // This is the shared list of mSelectEnemyMgr, so no other search may run before the loops
    // below are done.
    const auto& targets = mSelectEnemyMgr.FindTargetActorsBySkillHitRegin(
        actor, pos, skill->GetSkillPointParam(0),
        MobaSkillExport::GetLegionTypeFromSkillTargetType(kind), kind);
    // Units that have left the area get their colour back and are dropped first. The list then
    // remembers whom to restore on the next update or reset.
    m_EnterSkillHitReginActorList.Retain([&targets](BattleActorExport* unit) {
        if (targets.Contains(unit)) return true;
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(unit))
            display->ResetMaterialBaseColor();
        return false;
    });
    for (BattleActorExport* unit : targets) {
        if (!m_EnterSkillHitReginActorList.Contains(unit)) m_EnterSkillHitReginActorList.Add(unit);
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(unit))
            display->ChangeMaterialColor(kHighlightColour);
    }
}

void SkillUILogic::OnResetCircleSelectTargetIdentifyColor() {
    for (const BattleActorExport* unit : m_EnterSkillHitReginActorList)
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(unit))
            display->ResetMaterialBaseColor();
    m_EnterSkillHitReginActorList.Clear();
}

LockEnemy* UILockTarget::GetLockEnemyLogic() {
    const BattleUIHelper* helper = BattleUIHelper::Ins();
    SkillUILogic* logic = helper ? helper->m_SkillUILogic.get() : nullptr;
    return logic ? &logic->GetLockEnemyLogic() : nullptr;
}

void SummonSkillUILogic::UseItem(const BattleEventArgs_UseItem& item) const {
    // The unit must be set and in a battle, as neither is checked.
    m_ControlActor->GetBattleExport()->AddBattleEvent({m_ControlActor->GetTeamType(), item});
}
