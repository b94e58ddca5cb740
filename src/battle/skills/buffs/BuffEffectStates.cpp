/*
 * Puts units into states such as stuns, pushes, stealth and mind control, and takes them out
 * again. The handlers share one order: count the flag, stop if the effect is undone, break the
 * current cast where the state demands it, give the status its parameters, and enter it last. For
 * most states, undoing only lowers the flag. Fear and MindCtr need more: they keep notes in the
 * buff's out parameters, so that undoing reverses just what was done, or finds the team the unit
 * came from.
 */
#include "base/MathUtils.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BuffStatuses.h"
#include "battle/actors/states/PushStatuses.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffEffectCall.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/damage/ActorHealth.h"
#include "tables/Enumerations.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"

// States that buffs put units in. The flag keeps the state active: once entered, a status ends by
// itself, one frame after the last buff has cleared the flag.

namespace {

using Call = BuffEffectCall;
using enum ActorBehaviorType;
using enum BuffEffectType;
using enum SkillPassiveBreakType;

void Break(const Call& call) {
    call.owner->OnBreakCastSkill(SKILLPASSIVEBREAKTYPE_DEBUFF);
}

void Enter(const Call& call, ActorBehaviorType status) {
    call.owner->GetActorBehaviorMgr()->OnEnterStatus(status);
}

// The class and the enum value must belong to the same status; this helper does not check that
// they match.
template <class Status>
Status* Get(const Call& call, ActorBehaviorType status) {
    return call.owner->GetActorBehaviorMgr()->GetBehaviorStatu<Status>(status);
}

/// Returns the direction from `position` to the owner, along the ground.
LogicVector3 GetDirectionFrom(const Call& call, const LogicVector3& position) {
    LogicVector3 direction = call.owner->GetPosition() - position;
    // The height is dropped before normalizing, so that a difference in height does not shorten
    // the part along the ground.
    direction.y = 0;
    direction.NormalizeD4();
    return direction;
}

void ChangeTeam(BattleActor* actor, BattleTeam* team, BattleTeamGroup* group) {
    // Read before anything changes, because the display must be told which team the unit has left.
    const BattleTeamType oldType = actor->GetTeamType();
    actor->GetBattleTeam()->RemoveMemberBySwitchTeam(actor);
    BattleDisplayUtils::GetActorDispayEvent().OnRemoveFromBattleTeam(actor->GetBattleActorExport(),
                                                                     oldType);
    // Team and group are switched before the carried body is updated and before the new team takes
    // the unit in, so both steps find the unit already on its new side.
    actor->ChangeBattleTeam(team);
    actor->SetBattleTeamGroup(group);
    if (auto* bodies = actor->GetBattle()->GetBattleDeadBodyMgr())
        bodies->ModifyCarryDeadBody(actor);
    team->AddMemberBySwitchTeam(actor);
    BattleDisplayUtils::GetActorDispayEvent().OnAdd2BattleTeam(actor->GetBattleActorExport(),
                                                               team->GetTeamType());
}

/// Records the team to which the unit returns: its team before the first mind control.
void RecordInitTeam(const BattleActor& actor, bool isControlled, BuffOutParam& home) {
    // Under control, the present team is that of a controller. If a unit of team 1 is taken by
    // team 2 and then by team 3, the second buff copies team 1 from the first one's record instead
    // of noting team 2.
    if (isControlled)
        for (Buff* buff : actor.GetBuffMgr()->GetBuffList()) {
            const BuffOutParam& recorded = buff->GetBuffOutParam();
            // Buffs that have ended, or that never noted a team, cannot tell where the unit
            // belongs.
            if (buff->IsBuffEnd() || !recorded.hasInitTeam) continue;
            home.initTeamType = recorded.initTeamType;
            home.bIsNullTeamGroup = recorded.bIsNullTeamGroup;
            home.initTeamGroupType = recorded.initTeamGroupType;
            home.hasInitTeam = true;
            return;
        }
    // Reached when the unit was not controlled, or when no buff has a usable record. The group's
    // type is stored only if there is a group, so bIsNullTeamGroup must be checked before reading
    // it.
    const BattleTeamGroup* group = actor.GetBattleTeamGroup();
    home.initTeamType = actor.GetTeamType();
    home.bIsNullTeamGroup = !group;
    if (group) home.initTeamGroupType = group->m_TeamGroupType;
    home.hasInitTeam = true;
}

}  // namespace

namespace BuffEffects {

void Control(const Call& call) {
    // Counted before the status is entered, since a status without a raised flag would end again.
    call.SetFlag();
    if (!call.IsOn()) return;
    switch (call.kind) {
        case BUFFEFFECTTYPE_SWIM:
        case BUFFEFFECTTYPE_FROZEN:
        case BUFFEFFECTTYPE_IMPRISON:
            // Skills that react to being controlled get their chance here, before the cast is
            // broken and the status begins.
            call.owner->GetActorSkillMgr()->OnEventTrigCastSkill(
                SkillTrigCastType::SKILLTRIGTYPE_BE_CONTROL, {});
            // Imprisonment leaves a running cast alone; the other two states break it.
            if (call.kind == BUFFEFFECTTYPE_IMPRISON) return Enter(call, Imprison);
            Break(call);
            return Enter(call, call.kind == BUFFEFFECTTYPE_SWIM ? SWim : Frozen);
        case BUFFEFFECTTYPE_SILENT:
            // Silence breaks the cast with its own reason, not the DEBUFF that Break passes, and
            // enters no status.
            return call.owner->OnBreakCastSkill(SKILLPASSIVEBREAKTYPE_SOFTBUFF);
        case BUFFEFFECTTYPE_DRAG:
            Break(call);
            return Enter(call, Drag);
        case BUFFEFFECTTYPE_XSPACE:
            Break(call);
            return Enter(call, XSpace);
        case BUFFEFFECTTYPE_CHANGEAVATARING:
            // There is no status to enter for this kind: the broken cast and the flag are all it
            // does.
            return Break(call);
        case BUFFEFFECTTYPE_SEALS:
            return Enter(call, Stand);
        case BUFFEFFECTTYPE_ANTISTEALTH:
            return Enter(call, Antistealth);
        default:
            return;
    }
}

void ChangeAvatar(const Call& call) {
    call.SetFlag();
    if (!call.IsOn()) return;
    // The parameters must be in place before the status is entered, here as in the handlers below.
    Get<BehaviorStatusAvatar>(call, Avatar)->SetAvatarParam(call.Param(0));
    Enter(call, Avatar);
}

void PolyMorph(const Call& call) {
    call.SetFlag();
    if (!call.IsOn()) return;
    Break(call);
    // The enum name is needed because the plain name means this function here. The same holds for
    // the other handlers named after their status.
    Get<BehaviorStatusPolyMorph>(call, ActorBehaviorType::PolyMorph)
        ->SetPolyMorphParam(call.Param(0), call.Param(1));
    Enter(call, ActorBehaviorType::PolyMorph);
}

void Sneer(const Call& call) {
    call.SetFlag();
    if (!call.IsOn()) return;
    Break(call);
    Get<BehaviorStatusSneer>(call, ActorBehaviorType::Sneer)
        ->SetSneerParam(call.giver, call.buff->GetContinueTime());
    Enter(call, ActorBehaviorType::Sneer);
}

void Fear(const Call& call) {
    int& fears = call.buff->GetBuffOutParam().fears;
    if (!call.IsOn()) {
        // The flag is lowered only as often as this buff has raised it. An application without a
        // giver raises nothing, so undoing it must not take away the fear of another buff: after 2
        // counted applications, a third undo does nothing.
        if (fears > 0) call.SetFlag(false);
        if (fears > 0) --fears;
        return;
    }
    // Without a giver there is no direction to flee in, so neither the count nor the flag is
    // touched.
    if (!call.giver) return;
    ++fears;
    call.SetFlag(true);
    Break(call);
    Get<BehaviorStatusFear>(call, ActorBehaviorType::Fear)
        ->SetFearParam(GetDirectionFrom(call, call.giver->GetPosition()));
    Enter(call, ActorBehaviorType::Fear);
}

void NetTrap(const Call& call) {
    call.SetFlag();
    // The flag has been counted even without a giver, so that undoing stays balanced, but the
    // status is not entered.
    if (!call.IsOn() || !call.giver) return;
    // The net interrupts only flying units; others go on casting.
    if (call.owner->IsFlying()) Break(call);
    Get<BehaviorStatusNetTrap>(call, ActorBehaviorType::NetTrap)
        ->SetNetTrapParam(call.giver->GetPosition());
    Enter(call, ActorBehaviorType::NetTrap);
}

void Cyclone(const Call& call) {
    using enum BuffPropertyType;
    call.SetFlag();
    if (!call.IsOn()) return;
    Break(call);
    // Useful buffs are dispelled along with the harmful ones, so the unit also loses its own
    // advantages.
    for (const auto type :
         {BUFFPROPERTYTYPE_UNUSEFUL, BUFFPROPERTYTYPE_HARMFUL, BUFFPROPERTYTYPE_USEFUL})
        call.owner->GetBuffMgr()->DispelAllBuffByType(
            type, call.buff, LegionType::LEGION_MAX,
            BuffPropertySubType::BUFFPROPERTYSUBTYPE_DEFAULT);
    Get<BehaviorStatusCyclone>(call, ActorBehaviorType::Cyclone)
        ->SetCycloneParam(call.buff, call.Param(0), call.Param(1), call.Param(2), call.Param(3),
                          call.Param(4));
    Enter(call, ActorBehaviorType::Cyclone);
}

/// Returns the direction of a push along the field: away from the giver. But a unit that would pass
/// through the giver's wall is pushed towards its own spawn point: the giver may have run past the
/// unit before the push.
int GetPushDirection(const Call& call, int speed) {
    constexpr int kSecond = 1000;  // ms
    const int ownerZ = call.owner->GetPosition().z;
    // Only the sign matters in the end, as the caller normalizes the result.
    const int away = ownerZ - call.giver->GetPosition().z;
    const BattleActor* wall = call.giver->GetBattleTeam()->GetLegionAliveBase();
    if (!wall) return away;
    // The sign tells on which side of the wall the unit has its spawn point.
    const int home = call.owner->GetSpawnTransform().position.z - wall->GetPosition().z;
    // The push lasts one frame longer than its buff.
    const int64_t time =
        int64_t{call.buff->GetRemainContinueTime()} + BattleClock::m_PFrameDelayTime;
    // Calculated in 64 bits, as speed times milliseconds can exceed an int. A speed of 5000 for
    // 400 ms covers 2000.
    const int64_t distance = std::abs(int64_t{speed}) * time / kSecond;
    const int64_t end = int64_t{ownerZ} - wall->GetPosition().z + (away < 0 ? -distance : distance);
    // Example with the wall at 0, the spawn point at 20000, the unit at 1000 and the giver at
    // 1500: away is -500, so a push of 2000 would end at -1000, across the wall, and home is
    // returned instead. With the giver at 500 the push ends at 3000, and away stands.
    return (end < 0) == (home < 0) ? away : home;
}

void BeatBack(const Call& call) {
    using enum BuffEftBeatBackType;
    call.SetFlag();
    if (!call.IsOn() || !call.giver) return;
    Break(call);
    // Starts from 10000 and adds the giver's bonus and the owner's own: 1500 and 500 make 12000.
    // It scales the speeds but not the accelerations.
    const int strength =
        10000 +
        call.giver->GetActorAttrMgr()->GetAttr_UpAdd(
            call.buff->GetSkillDescType(), ResSkillAttrType::EN_SKILLATTR_SKILL_REPEL_ATTR) +
        GetActorAttr(call.owner, ResAttrType::EN_ATTR_BEATBACK_EFFECT_ADD);
    const auto speedOf = [&](int param) { return MathUtils::Mul(call.Param(param), strength); };
    // An unknown mode keeps these defaults, so the unit enters the status with zero speed.
    LogicVector3 direction = LogicVector3::forward;
    LogicVector3 speed;
    LogicVector3 acceleration;
    const auto mode = static_cast<BuffEftBeatBackType>(call.Param(0));
    if (mode == BUFFBEATBACKTYPE_CASTER || mode == BUFFBEATBACKTYPE_SKILLPOS) {
        direction = GetDirectionFrom(call, mode == BUFFBEATBACKTYPE_CASTER
                                               ? call.giver->GetPosition()
                                               : call.buff->GetBuffInParam().skillTargetPos);
        speed = {speedOf(1), speedOf(2), 0};
        acceleration = {call.Param(3), call.Param(4), 0};
    } else if (mode == BUFFBEATBACKTYPE_CASTERFIXEDDISTANCE) {
        // Here the whole speed lies in z and there is no acceleration. It must be set before the
        // direction, which depends on how far the push will carry.
        speed = {0, 0, speedOf(1)};
        direction = {0, 0, GetPushDirection(call, speed.z)};
        direction.NormalizeD4();
    }
    Get<BehaviorStatusBeatBack>(call, ActorBehaviorType::BeatBack)
        ->SetBeatBackParam(direction, speed, acceleration);
    Enter(call, ActorBehaviorType::BeatBack);
}

void Stealth(const Call& call) {
    call.SetFlag();
    if (call.IsOn()) Enter(call, ActorBehaviorType::Stealth);
    // A pet hides and reappears with its owner. The flag is counted in the pet's own manager, so
    // this part has to run on undoing too. The owner must be a full actor.
    BattleActor* pet = AsFullActor(call.owner)->GetActorPet();
    if (!pet) return;
    pet->GetBuffMgr()->SetBuffCtrlEffect(call.kind, call.IsOn());
    if (call.IsOn()) pet->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Stealth);
}

void MindCtr(const Call& call) {
    const ActorBuffMgr& buffs = *call.owner->GetBuffMgr();
    // Read before the flag is counted, because afterwards this buff itself would make the unit
    // look controlled already.
    const bool wasControlled = buffs.IsMindCtrl();
    call.SetFlag();
    // Commands stay disabled as long as any mind control is left, and return with the last one.
    call.owner->GetAISystem()->EnableCmd(!buffs.IsMindCtrl());
    BuffOutParam& home = call.buff->GetBuffOutParam();
    if (call.IsOn()) {
        Break(call);
        // The home team must be noted before ChangeTeam, which overwrites the present team and
        // group.
        RecordInitTeam(*call.owner, wasControlled, home);
        if (call.giver) ChangeTeam(call.owner, call.giver->GetBattleTeam(), nullptr);
        return;
    }
    if (buffs.IsMindCtrl()) return;  // only the last buff returns the unit
    // Any of the buffs may be the last to end. Each has noted the home team, so this one's record
    // is enough.
    BattleTeam* team = call.owner->GetBattle()->GetTeam(home.initTeamType);
    BattleTeamGroup* group =
        home.bIsNullTeamGroup ? nullptr : team->GetBattleTeamGroup(home.initTeamGroupType);
    // Without a giver, the unit never changed teams. If its own team has regained control of it, it
    // only lacks its group.
    const bool lacksGroup = group && !call.owner->GetBattleTeamGroup();
    if (team != call.owner->GetBattleTeam() || lacksGroup) ChangeTeam(call.owner, team, group);
}

}  // namespace BuffEffects
