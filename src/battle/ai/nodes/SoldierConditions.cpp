#include <algorithm>

#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/kinds/Companions.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/nodes/Mind.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

// Conditions of soldiers, and of a few units that fight like them.

using Input = const BevNodeInputParam&;
using enum Bev_AIAutoControlType;

namespace {

constexpr auto kAtActor = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
constexpr auto kAtPos = SkillCastInputMode::EN_SKILLINPUT_POS;
constexpr auto kCastSkill = Bev_Command::BEVCMD_CASTSKILL;

// --- states ---

bool Always(Input) {
    return true;
}
bool DeBuff(Input input) {
    return input.owner->IsInDeBuff();
}
bool SoftBuff(Input input) {
    return input.owner->IsInSoftBuff();
}

// --- orders to move, pick up items and take refuge ---

bool CmdMovePosRoot(Input input) {
    return Mind(input).ai.IsBevMoveForwardTrigger();
}
bool CmdMovePos(Input input) {
    return Mind(input).ai.IsBevMoveForwardTrigger() && input.owner->IsCanCmdMove();
}
bool CmdPickEquipment(Input input) {
    return Mind(input).ai.GetCmdPickItemTrigger();
}
bool CmdRefuedRoot(Input input) {
    const Mind mind(input);
    return mind.owner.IsALive() && !mind.owner.IsInSneer() && mind.records.refugeToSpring.bTrigger;
}

class CmdRefuedMoveToSpring : public BevNodePrecondition {
  public:
    int64_t m_EnterSpringDis = 80000;

    bool ExternalCondition(Input input) override {
        const Mind mind(input);
        const BattleActor* spring = mind.owner.GetBattleTeam()->GetRecoverPoint();
        return mind.owner.IsALive() && mind.records.refugeToSpring.bTrigger && spring &&
               mind.SquaredDistanceTo(spring->GetPosition()) > Square(m_EnterSpringDis);
    }
    void State(StateVisitor&) const override {}
};

// --- orders to attack ---

/// The target of the order, or the current target when the unit cannot attack that one.
BattleActor* OrderedTarget(const Mind& mind) {
    BattleActor* target = mind.ai.GetAttackTarget();
    return target && BattleActorUtils::IsCanAtkBySkillType(&mind.owner, target) ? target
                                                                                : mind.Target();
}

bool EndAttackOrder(Mind& mind) {
    mind.ai.SetBevAttackTrigger(false);
    return false;
}

bool CmdAtkRoot(Input input) {
    Mind mind(input);
    BattleActor* target = mind.ai.GetAttackTarget();
    if (!mind.ai.IsBevAttackTrigger()) return false;
    if (mind.IsTargetValid(target) && !mind.MayAttack(target)) return false;
    mind.EnterBattleNear(target);
    return true;
}

bool CmdAtkAtk(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCastAINormalSkill()) return false;
    BattleActor* target = OrderedTarget(mind);
    return mind.IsTargetValid(target) && mind.MayAttack(target) && mind.PrepareNormalSkill(target);
}

bool CmdAtkSkill(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCastAISkill()) return false;
    BattleActor* target = OrderedTarget(mind);
    if (!mind.IsTargetValid(target) || !mind.MayAttack(target) || !mind.ai.IsInBattle())
        return false;
    MobaSkill* skill = mind.decision.DecisionSkill(false, target, 0);
    if (!skill) return false;
    const int gap =
        std::max(0, BattleUtils::GetBattleActorDistance(&mind.owner, target) - target->GetRadius());
    if (skill->GetSkillTargetType() != SkillTargetType::SKILL_TARGETTYPE_SELF &&
        skill->GetAttackDistance(nullptr) < gap)
        return false;
    return mind.PrepareSkill(skill);
}

bool CmdAtkMove(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCmdMove()) return false;
    BattleActor* target = OrderedTarget(mind);
    if (!mind.IsTargetValid(target)) return EndAttackOrder(mind);
    return !ActorAIUtils::IsTargetInAttackRange(&mind.owner, target) && !mind.Touches(target);
}

bool CmdNunAtkMove(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCmdMove()) return false;
    BattleActor* target = mind.ai.GetAttackTarget();
    const bool shouldMove = mind.IsTargetValid(target) && mind.Sees(target) &&
                            !mind.Touches(target) && !mind.IsInNormalRange(target);
    return shouldMove || EndAttackOrder(mind);
}

bool CmdAtkNoTarget(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCmdMove()) return false;
    BattleActor* target = mind.ai.GetAttackTarget();
    if (!mind.IsTargetValid(target) || !mind.MayAttack(target) || !mind.Sees(target))
        return EndAttackOrder(mind);
    return !mind.CanHit(target) && !mind.decision.DecisionSkill(false, target, 0);
}

bool IsInAITeam(const BattleActor& owner) {
    return !owner.GetBattleTeam()->IsPlayer();
}

bool AIAtackDefend(Input input) {
    const Mind mind(input);
    if (!IsInAITeam(mind.owner) || mind.owner.IsMonster() ||
        mind.owner.GetWeaponType() != ResWeaponType::RESWEAPONTYPE_LONGDISTANCE)
        return false;
    BattleActor* target = mind.ai.GetAttackTarget();
    return !mind.IsTargetValid(target) || !ActorAIUtils::IsTargetInAttackRange(&mind.owner, target);
}

bool AISpwanBackTeam(Input input) {
    const Mind mind(input);
    return IsInAITeam(mind.owner) && !mind.owner.IsMonster() && mind.ai.GetSpawnBackTeamTrigger();
}

// --- orders to move and attack on the way ---

constexpr int kSearchInterval = 1000;  ///< ms
constexpr int kChasePause = 4000;
constexpr int64_t kNearOrderSqr = Square(600000);
constexpr int64_t kNearGroupSqr = Square(800000);
constexpr int64_t kMaxChaseSqr = Square(600000);

bool CmdAFloorRoot(Input input) {
    return Mind(input).ai.IsBevAFloorTrigger();
}
bool MayCmdMove(Input input) {
    return input.owner->IsCanCmdMove();
}

/// Limits how far units of AI teams chase a target.
bool CheckAIChase(Mind& mind, const BattleActor& target) {
    ActorAISystem& ai = mind.ai;
    if (BattleUtils::GetPositionDistanceSq(target.GetPosition(), ai.GetBevAFloorTargetPos()) <
        kNearOrderSqr)
        return true;
    const BattleTeamGroup* group = mind.owner.GetBattleTeamGroup();
    if (!group) return true;
    if (mind.SquaredDistanceTo(group->GetNearestActorPosToAVGPos()) <= kNearGroupSqr) {
        if (!ai.GetBevAFloorIsStartChase()) {
            if (mind.Now() - ai.GetBevAFloorLastChaseEndTime() < kChasePause) return false;
            ai.SetBevAFloorChaseStartPos(mind.owner.GetPosition());
            ai.SetBevAFloorStartChase(true);
            return true;
        }
        if (mind.SquaredDistanceTo(ai.GetBevAFloorChaseStartPos()) <= kMaxChaseSqr) return true;
    }
    ai.SetBevAFloorLastChaseEndTime();
    ai.SetBevAFloorStartChase(false);
    return false;
}

bool CmdAFloorAtkRoot(Input input) {
    Mind mind(input);
    ActorAISystem& ai = mind.ai;
    BattleActor* enemy = ai.GetBevAFloorFreeTarget();
    if (enemy && enemy->GetLegionType() == mind.owner.GetLegionType())
        ai.SetBevAFloorFreeTarget(nullptr);
    if (!enemy || mind.Now() - ai.GetBevAFloorSearchTargetTime() > kSearchInterval) {
        ai.SetBevAFloorSearchTargetTime(mind.Now());
        enemy = mind.vision.GetAFloorNearestEnemy(ai.IsPlayerOpBevAFloor());
        if (enemy && !mind.MayAttack(enemy)) return false;
        if (enemy) {
            ai.SetBevAFloorFreeTarget(enemy);
            ai.SetBevAFloorLockTarget(enemy);
            mind.vision.LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
        }
    }
    mind.ClearInvalidLock();
    BattleActor* target = ai.GetBevAFloorLockTarget();
    if (!mind.CanHit(target)) {
        if (!mind.CanHit(enemy)) {
            ai.SetBevAFloorFreeTarget(nullptr);
            return false;
        }
        target = enemy;
    }
    if (!mind.MayAttack(target)) return false;
    if (IsInAITeam(mind.owner) && !CheckAIChase(mind, *target)) return false;
    mind.EnterBattleNear(target);
    return true;
}

/// The locked target if the unit can hit it, else the enemy that it has met.
BattleActor* GetAttackMoveTarget(Mind& mind) {
    mind.ClearInvalidLock();
    BattleActor* locked = mind.ai.GetBevAFloorLockTarget();
    return mind.CanHit(locked) ? locked : mind.ai.GetBevAFloorFreeTarget();
}

bool CmdAFloorAtkAtk(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCastAINormalSkill()) return false;
    BattleActor* target = GetAttackMoveTarget(mind);
    if (!mind.IsTargetValid(target) || !mind.MayAttack(target)) return false;
    MobaSkill* skill = mind.decision.DecisionSkillNormalSkill(target);
    if (!skill || skill->IsEmptySkill() || !mind.IsInNormalRange(target)) return false;
    mind.ai.SetInputParamCmdNormalSkill(skill, kAtActor, {}, target);
    return true;
}

bool CmdAFloorAtkSkill(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCastAISkill()) return false;
    BattleActor* locked = mind.ai.GetBevAFloorLockTarget();
    BattleActor* target = locked && locked->IsALive() ? locked : mind.ai.GetBevAFloorFreeTarget();
    return mind.IsTargetValid(target) && mind.MayAttack(target) && mind.ai.IsInBattle() &&
           mind.DecideSkill(false, target);
}

bool CmdAFloorAtkMove(Input input) {
    Mind mind(input);
    if (!mind.owner.IsCanCmdMove()) return false;
    BattleActor* target = GetAttackMoveTarget(mind);
    if (!mind.IsTargetValid(target)) {
        mind.ai.SetBevAFloorFreeTarget(nullptr);
        mind.ai.SetBevAFloorLockTarget(nullptr);
        return false;
    }
    return !mind.Touches(target) && !mind.IsInNormalRange(target);
}

bool CantNotAtkTarget(Input input) {
    Mind mind(input);
    BattleActor* locked = mind.ai.GetBevAFloorLockTarget();
    if (!mind.owner.IsCanCmdMove() || !mind.ai.IsBevAFloorTrigger() ||
        !mind.IsTargetValid(locked) || !mind.Sees(locked))
        return false;
    if (mind.CanHit(mind.ai.GetBevAFloorFreeTarget())) return true;
    BattleActor* enemy = mind.vision.GetAFloorNearestEnemy(mind.ai.IsPlayerOpBevAFloor());
    if (!enemy) return false;
    mind.ai.SetBevAFloorFreeTarget(enemy);
    mind.vision.LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
    return true;
}

// --- healers ---

bool CmdAFloorNunRoot(Input input) {
    return Mind(input).vision.GetHPNotFullFriend();
}
bool NunSkill(Input input) {
    Mind mind(input);
    return mind.owner.IsCanCastAISkill() && mind.DecideSkill(!mind.ai.IsInBattle(), nullptr);
}
bool SkillNunSeekTarget(Input input) {
    const Mind mind(input);
    return mind.owner.IsCanAIMove() && mind.decision.DecisionSkillSeekTarget();
}

// --- orders to cast ---

/// The skill of a pending cast order, or null.
MobaSkill* OrderedSkill(const Mind& mind) {
    const ActorAICmdSystem& orders = mind.ai.m_ActorAICmdSystem;
    if (!orders.HasCurFrameCmd(kCastSkill) && !orders.HasDelayFrameCmd(kCastSkill)) return nullptr;
    MobaSkill* skill = mind.records.cmdCastSkillParam->mobaSkill;
    return skill && !skill->IsNormalSkillType() && !skill->IsPassiveSkill() ? skill : nullptr;
}

bool MayCastOnOrder(const Mind& mind, MobaSkill* skill) {
    return skill && static_cast<int>(mind.owner.IsCanCastCmdSkill(skill)) == 0;
}

SkillCastStatus StatusOfOrder(const Mind& mind, const MobaSkill& skill) {
    const CmdCastSkillParam order = *mind.records.cmdCastSkillParam;
    return mind.decision.IsSkillCanUseEx(order.lockTarget, skill.GetSkillID(), order.skillCastPos,
                                         order.inputTargeType);
}

bool CmdSkillRoot(Input input) {
    return OrderedSkill(Mind(input));
}

bool CmdSkill(Input input) {
    const Mind mind(input);
    MobaSkill* skill = OrderedSkill(mind);
    const CmdCastSkillParam order = *mind.records.cmdCastSkillParam;
    if (!MayCastOnOrder(mind, skill) || (order.lockTarget && !mind.MayAttack(order.lockTarget)) ||
        StatusOfOrder(mind, *skill) != SkillCastStatus::OK)
        return false;
    mind.ai.SetInputParamCmdSkill(skill, order.inputTargeType, order.skillCastPos,
                                  order.lockTarget);
    return true;
}

bool CmdSkillMove(Input input) {
    const Mind mind(input);
    MobaSkill* skill = OrderedSkill(mind);
    if (!MayCastOnOrder(mind, skill)) return false;
    if (StatusOfOrder(mind, *skill) != SkillCastStatus::OK &&
        StatusOfOrder(mind, *skill) == SkillCastStatus::DISTANCE_NOTENOUGH)
        return true;
    mind.ai.m_ActorAICmdSystem.RemoveDelayCmd(kCastSkill);
    return false;
}

// --- automatic behaviour ---

bool AtkAutoRoot(Input input) {
    const Mind mind(input);
    return mind.vision.IsTargetValid(nullptr) && mind.MayAttack(mind.Target());
}

bool Skill(Input input) {
    if (!input.owner->GetActorSkillMgr()->HasEverHadAutoSkills()) return false;
    Mind mind(input);
    return mind.IsAutoEnabled(BEV_AUTO_CASTSKILL) && mind.owner.IsCanCastAISkill() &&
           mind.DecideSkill(!mind.ai.IsInBattle(), mind.Target());
}

/// In and out of combat. Prefers the unit that the player tapped.
bool NotBattleSkill(Input input) {
    Mind mind(input);
    if (!mind.IsAutoEnabled(BEV_AUTO_CASTSKILL)) return false;
    if (mind.ai.lockTrget && !mind.ai.lockTrget->IsALive()) mind.ai.lockTrget = nullptr;
    MobaSkill* skill = nullptr;
    if (mind.ai.lockTrget) skill = mind.decision.DecisionSkill(true, mind.ai.lockTrget, 1);
    if (!skill) skill = mind.decision.DecisionSkill(true, mind.Target(), 0);
    if (!skill) return false;
    BattleActor* target = mind.decision.GetSkillTriggerParam().targetActor;
    return (!target || mind.MayAttack(target)) && mind.PrepareSkill(skill);
}

bool SkillSeekTarget(Input input) {
    Mind mind(input);
    if (!mind.IsAutoEnabled(BEV_AUTO_SKILLSEEKTARGET) || !mind.owner.IsCanAIMove() ||
        !mind.decision.DecisionSkillSeekTarget())
        return false;
    const BattleActor* target = mind.decision.GetSkillTriggerParam().targetActor;
    if (mind.ai.IsBackFormationTrigger())
        return target && mind.IsWithinTrace(mind.ai.GetBackFormationPos(), *target);
    mind.AnchorFormation();
    return true;
}

bool SeekTarget(Input input) {
    Mind mind(input);
    if (!mind.IsAutoEnabled(BEV_AUTO_SEEKTARGET) || !mind.IsRevealed() ||
        !mind.owner.IsCanAIMove() || !mind.vision.IsTargetValid(nullptr))
        return false;
    if (!mind.IsTaunted()) mind.ClearInvalidLock();
    BattleActor* target = mind.LockedTargetOr(mind.Target());
    if (!mind.MayAttack(target) || ActorAIUtils::IsNormalSkillEmpty(&mind.owner, target) ||
        mind.Touches(target) || mind.IsInNormalRange(target))
        return false;
    mind.AnchorFormation();
    return mind.IsWithinTrace(mind.ai.GetBackFormationPos(), *target);
}

bool NormalSkill(Input input) {
    Mind mind(input);
    // Most frames are between two attacks. Then only a locked target needs to be checked.
    if (!mind.ai.GetBevAFloorLockTarget() &&
        mind.owner.GetActorSkillMgr()->AreNormalSkillsCoolingDown())
        return false;
    if (!mind.IsAutoEnabled(BEV_AUTO_NORMALSKILL) || !mind.IsRevealed() ||
        !mind.owner.IsCanCastAINormalSkill() || !mind.vision.IsTargetValid(nullptr) ||
        !mind.MayAttack(mind.Target()))
        return false;
    if (!mind.IsTaunted()) mind.ClearInvalidLock();
    BattleActor* const ownTarget = mind.Target();  // checked above
    BattleActor* target = mind.LockedTargetOr(ownTarget);
    if (target != ownTarget && !mind.IsTargetValid(target)) target = ownTarget;
    return (target == ownTarget || mind.MayAttack(target)) && mind.PrepareNormalSkill(target);
}

bool BackFormation(Input input) {
    const Mind mind(input);
    if (!mind.IsAutoEnabled(BEV_AUTO_BACKFORMATIONPOS) || !mind.owner.IsCanAIMove() ||
        !mind.ai.IsBackFormationTrigger())
        return false;
    const LogicVector3 pos = mind.ai.GetBackFormationPos();
    if (mind.vision.IsTargetValid(nullptr) && mind.IsWithinTrace(pos, *mind.Target())) return false;
    return pos != mind.owner.GetPosition();
}

bool AtkBackFormation(Input input) {
    const Mind mind(input);
    return mind.IsAutoEnabled(BEV_AUTO_BACKFORMATIONPOS) && mind.owner.IsFlying() &&
           mind.owner.IsCanCmdMove() && mind.ai.IsAtkBackFormationTrigger();
}

bool AutoMovePos(Input input) {
    const Mind mind(input);
    return mind.ai.GetBevMoveToBuildingTrigger() && mind.owner.IsCanAIMove();
}

/// True until the wall is near.
bool DirectionalMove(Input input) {
    const Mind mind(input);
    const BattleActor* base = mind.Target();
    if (!base || base->GetActorType() != BattleActorType::BASE || !base->IsALive()) return true;
    return mind.owner.GetActorResData()->GetEnterBattleDistance() + base->GetRadius() <
           BattleUtils::GetBattleActorDistance(&mind.owner, base, true);
}

bool Escape(Input input) {
    const Mind mind(input);
    return mind.IsAutoEnabled(BEV_AUTO_ESCAPE) && !mind.IsTaunted() && mind.owner.IsCanAIMove() &&
           mind.records.escapeParam.bTrigger;
}

bool KeepAtkDistance(Input input) {
    const Mind mind(input);
    return mind.IsAutoEnabled(BEV_AUTO_KEEPATKDISTANCE) && mind.owner.IsCanAIMove() &&
           mind.ai.IsBevKeepAtkDistanceTrigger();
}

bool MoveOut(Input input) {
    const Mind mind(input);
    return mind.owner.IsCanAIMove() && mind.records.moveOutParamParam.trigger;
}

// --- special units ---

constexpr int kArrivalDistance = 10001;
constexpr int kInsideRange = 20000;
constexpr int kToAirSkill = 130801109;
constexpr int kToGroundSkill = 130801009;
constexpr int64_t kMinFlightSqr = Square(900000);

bool ScoutCheck(Input input) {
    return !input.owner ||
           BattleUtils::GetBattleActorDistance(
               input.owner, AsFullActor(input.owner)->GetExtraMovPoint()) < kArrivalDistance;
}

BattleActor* GetAliveCaller(const BattleActor& owner) {
    BattleActor* caller = owner.GetCallerActor();
    return caller && caller->IsALive() ? caller : nullptr;
}

/// Also destroys an aircraft without a mother ship.
bool BackMotherShip(Input input) {
    const Mind mind(input);
    const BattleActor* caller = GetAliveCaller(mind.owner);
    if (!caller) {
        mind.owner.OnSuicide(nullptr, true);
        return false;
    }
    if (!mind.owner.IsCanAIMove() || mind.owner.IsInSneer()) return false;
    if (mind.vision.IsTargetValid(nullptr)) {
        BattleActor* target = mind.Target();
        const int range = ActorAIUtils::GetActorNormalAttackRange(&mind.owner, target);
        const int reach = mind.owner.GetBattleTeam()->GetActorAIConfig()->GetFollowDistanceMin() +
                          std::max(0, range - kInsideRange);
        if (BattleUtils::GetBattleActorDistance(caller, target) < reach) return false;
    }
    mind.ai.SetBevAFloorLockTarget(nullptr);
    return true;
}

/// Aircraft attack the target of their mother ship's order.
void FollowCallersOrder(const Mind& mind, const BattleActor& caller) {
    const ActorAISystem& orders = *caller.GetAISystem();
    if (!orders.IsBevAttackTrigger()) return;
    mind.vision.LockTarget(orders.GetAttackTarget(), AILockTargetType::LOCK_NORMAL);
    mind.ai.SetBevAFloorLockTarget(orders.GetAttackTarget());
}

bool AircraftNormalSkill(Input input) {
    Mind mind(input);
    const BattleActor* caller = GetAliveCaller(mind.owner);
    if (!caller || !mind.IsAutoEnabled(BEV_AUTO_NORMALSKILL) || !mind.IsRevealed() ||
        !mind.owner.IsCanCastAINormalSkill())
        return false;
    FollowCallersOrder(mind, *caller);
    return mind.vision.IsTargetValid(nullptr) && mind.PrepareNormalSkill(mind.Target());
}

bool AircraftSeekTarget(Input input) {
    Mind mind(input);
    const BattleActor* caller = GetAliveCaller(mind.owner);
    if (!caller || !mind.IsAutoEnabled(BEV_AUTO_SEEKTARGET) || !mind.IsRevealed() ||
        !mind.owner.IsCanAIMove())
        return false;
    FollowCallersOrder(mind, *caller);
    mind.ClearInvalidLock();
    BattleActor* locked = mind.ai.GetBevAFloorLockTarget();
    BattleActor* target = mind.CanHit(locked) ? locked : mind.Target();
    return mind.vision.IsTargetValid(target) &&
           !ActorAIUtils::IsNormalSkillEmpty(&mind.owner, target ? target : mind.Target()) &&
           !mind.Touches(target) && !mind.IsInNormalRange(target);
}

bool SkillBirthCastSkill(Input input) {
    Mind mind(input);
    BattleActor* base = ActorAIUtils::GetNearstOppBase(&mind.owner);
    return base && base->IsALive() && mind.DecideSkill(false, base);
}

/// Prepares the skill that switches a unit between air and ground.
bool PrepareMoveTypeSkill(const Mind& mind, int skillID) {
    MobaSkill* skill = nullptr;
    for (MobaSkill* candidate : mind.owner.GetActorSkillMgr()->GetAllSkillsList())
        if (candidate->GetSkillID() == skillID &&
            candidate->GetSkillData().GetTrigCastCondType() ==
                SkillTrigCastCondType::SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE)
            skill = candidate;
    const LogicVector3 pos = mind.owner.GetPosition();
    if (!skill || !mind.decision.IsSkillCanUse(nullptr, skillID, pos, kAtPos)) return false;
    mind.ai.SetInputParamCmdSkill(skill, kAtPos, pos, &mind.owner);
    return true;
}

bool SwitchActorMoveTypeToAir(Input input) {
    const Mind mind(input);
    if (mind.owner.GetActorMoveType() != ResActorMoveType::ACTORMOVETYPE_GROUND ||
        !mind.owner.GetBattleTeam() || !IsInAITeam(mind.owner) || mind.ai.IsInBattle())
        return false;
    const bool hasMoveOrder = mind.ai.IsBevMoveForwardTrigger();
    if (!hasMoveOrder && mind.Target() && mind.Target()->IsALive()) return false;
    if (hasMoveOrder || mind.ai.IsBevAFloorTrigger()) {
        const LogicVector3 pos = hasMoveOrder ? mind.records.moveForwardParam.targetPos
                                              : mind.ai.GetBevAFloorTargetPos();
        if (mind.SquaredDistanceTo(pos) < kMinFlightSqr) return false;
    }
    return PrepareMoveTypeSkill(mind, kToAirSkill);
}

bool SwitchActorMoveTypeToCanAttackTarget(Input input) {
    const Mind mind(input);
    if (!IsInAITeam(mind.owner)) return false;
    BattleActor* target =
        mind.ai.IsBevAttackTrigger() ? mind.ai.GetAttackTarget() : mind.ai.GetBevAFloorLockTarget();
    if (!mind.ai.IsBevAttackTrigger() && !mind.IsTargetValid(target))
        target = mind.Target() ? mind.Target() : mind.vision.GetSuitableTarget();
    if (!mind.IsTargetValid(target) || mind.CanHit(target) ||
        mind.SquaredDistanceTo(target->GetPosition()) >
            Square(mind.owner.GetActorResData()->GetEnterBattleDistance()))
        return false;
    const bool isOnGround = target->GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_GROUND;
    return PrepareMoveTypeSkill(mind, isOnGround ? kToGroundSkill : kToAirSkill);
}

/// A shadow tries each of its summoner's casts once.
bool CallerLastSkill(Input input) {
    const Mind mind(input);
    ShadowCastSkill cast;
    if (!AsFullActor(&mind.owner)->GetShadowCallerSkillInfo(0, cast)) return false;
    AsFullActor(&mind.owner)->RemoveShadowCallerSkillInfo(0);
    MobaSkill* skill = mind.owner.GetActorSkillMgr()->GetSkillByBarType(cast.m_SkillBarType);
    if (!skill) return false;
    const SkillPointType aim = skill->GetSkillData().GetSkillPointType();
    const bool isAtPosition = aim == SkillPointType::SKILLPOINTTYPE_DIRECTION ||
                              aim == SkillPointType::SKILLPOINTTYPE_AREA ||
                              aim == SkillPointType::SKILLPOINTTYPE_SLFEPOS ||
                              aim == SkillPointType::SKILLPOINTTYPE_TARGETOPPOSITEDIR;
    SkillTriggerParam trigger;
    trigger.inputTargetType = isAtPosition ? kAtPos : kAtActor;
    trigger.skillCastPos = cast.m_SkillTargetPos;
    trigger.targetActor = mind.owner.GetBattle()->GetActorMgr()->GetInst(cast.m_SkillTargetObjId);
    mind.ai.SetInputParamCmdSkill(skill, trigger.inputTargetType, trigger.skillCastPos,
                                  trigger.targetActor);
    return SkillUtils::CheckAutoSkillCastStatus(skill, trigger) == SkillCastStatus::OK;
}

constexpr BevField kSpringFields[] = {
    {"m_EnterSpringDis", "", SetBevField<&CmdRefuedMoveToSpring::m_EnterSpringDis>}};

template <bool (*Check)(Input)>
constexpr BevConditionClass Row(std::string_view name, std::string_view category) {
    return {name, BevCondition<Check>::Instance, category, BevCondAttriType::COMMON_DOGFACE};
}

constexpr BevConditionClass kConditions[] = {
    Row<Always>("MOBA.BevDogfaceCondAutoRoot", "通用-待机自动根"),
    Row<AtkAutoRoot>("MOBA.BevDogfaceCondAtkAutoRoot", "通用-待机自动攻击根"),
    Row<DeBuff>("MOBA.BevDogfaceCondDeBuff", "通用-被硬控制条件"),
    Row<SoftBuff>("MOBA.BevDogfaceCondSoftBuff", "通用-被软控制条件"),
    Row<CmdMovePosRoot>("MOBA.BevDogfaceCondCmdMovePosRoot", "通用-指令移动根"),
    Row<CmdMovePos>("MOBA.BevDogfaceCondCmdMovePos", "通用-指令移动"),
    Row<CmdPickEquipment>("MOBA.BevDogfaceCondCmdPickEquipment", "通用-指令拾取"),
    Row<CmdRefuedRoot>("MOBA.BevDogfaceCondCmdRefuedRoot", "通用_泉水避难根"),
    {"MOBA.BevDogfaceCondCmdRefuedMoveToSpring", NewCondition<CmdRefuedMoveToSpring>,
     "通用_避难移动到泉水", BevCondAttriType::COMMON_DOGFACE, "", kSpringFields},
    Row<CmdAtkRoot>("MOBA.BevDogfaceCondCmdAtkRoot", "通用-指令攻击根"),
    Row<CmdAtkAtk>("MOBA.BevDogfaceCondCmdAtkAtk", "通用-指令攻击_攻击"),
    Row<CmdAtkSkill>("MOBA.BevDogfaceCondCmdAtkSkill", "通用-指令攻击_释放技能"),
    Row<CmdAtkMove>("MOBA.BevDogfaceCondCmdAtkMove", "通用-指令攻击_移动"),
    Row<CmdNunAtkMove>("MOBA.BevDogfaceCondCmdNunAtkMove", "通用-指令攻击_修女移动"),
    Row<CmdAtkNoTarget>("MOBA.BevDogfaceCondCmdAtkNoTarget", "通用-指令攻击_无对象"),
    Row<AIAtackDefend>("MOBA.BevDogfaceCondAIAtack_Defend", "通用-指令攻击_AI固守阵地"),
    Row<AISpwanBackTeam>("MOBA.BevDogfaceCondAISpwanBackTeam", "通用-AI出生回归队伍"),
    Row<CmdAFloorRoot>("MOBA.BevDogfaceCondCmdAFloorRoot", "通用-指令A地板根"),
    Row<MayCmdMove>("MOBA.BevDogfaceCondCmdAFloorMove", "通用-指令A地板_移动"),
    Row<CmdAFloorAtkRoot>("MOBA.BevDogfaceCondCmdAFloorAtkRoot", "通用-指令A地板_攻击根"),
    Row<CmdAFloorAtkAtk>("MOBA.BevDogfaceCondCmdAFloorAtkAtk", "通用-指令A地板_攻击_普攻"),
    Row<CmdAFloorAtkSkill>("MOBA.BevDogfaceCondCmdAFloorAtkSkill", "通用-指令A地板_攻击_释放技能"),
    Row<CmdAFloorAtkMove>("MOBA.BevDogfaceCondCmdAFloorAtkMove", "通用-指令A地板_攻击_移动"),
    Row<CantNotAtkTarget>("MOBA.BevDogfaceCondCantNotAtkTarget", "通用-无法攻击目标对象A地板"),
    Row<CmdAFloorNunRoot>("MOBA.BevDogfaceCondCmdAFloorNunRoot", "通用-指令A地板_修女根"),
    Row<NunSkill>("MOBA.BevDogfaceCondNunSkill", "通用-指令A地板_修女治疗"),
    Row<SkillNunSeekTarget>("MOBA.BevDogfaceCondSkillNunSeekTarget", "通用-指令A地板_修女治疗寻人"),
    Row<CmdSkillRoot>("MOBA.BevDogfaceCondCmdSkillRoot", "通用-指令释放技能根"),
    Row<CmdSkill>("MOBA.BevDogfaceCondCmdSkill", "通用-指令释放技能"),
    Row<CmdSkillMove>("MOBA.BevDogfaceCondCmdSkillMove", "通用-指令释放技能_移动"),
    Row<Skill>("MOBA.BevDogfaceCondSkill", "通用-自动释放技能条件"),
    Row<NotBattleSkill>("MOBA.BevDogfaceCondNotBattleSkill", "通用-任意状态释放技能条件"),
    Row<SkillSeekTarget>("MOBA.BevDogfaceCondSkillSeekTarget", "通用-自动释放技能寻敌条件"),
    Row<SeekTarget>("MOBA.BevDogfaceCondSeekTarget", "通用-自动攻击寻敌条件"),
    Row<NormalSkill>("MOBA.BevDogfaceCondNormalSkill", "通用-自动攻击条件"),
    Row<BackFormation>("MOBA.BevDogfaceCondBackFormation", "通用-自动回归阵型位置条件"),
    Row<AtkBackFormation>("MOBA.BevDogfaceCondAtkBackFormation", "通用-攻击空军回归阵型位置条件"),
    Row<AutoMovePos>("MOBA.BevDogfaceCondAutoMovePos", "通用建筑工移动"),
    Row<DirectionalMove>("MOBA.BevDogfaceCondDirectionalMove", "通用-自动方向移动条件"),
    Row<Escape>("MOBA.BevDogfaceCondEscape", "通用-逃跑"),
    Row<KeepAtkDistance>("MOBA.BevDogfaceCondKeepAtkDistance", "通用-拉开攻击距离"),
    Row<MoveOut>("MOBA.BevDogfaceCondMoveOut", "通用-散开"),
    Row<ScoutCheck>("MOBA.BevDogfaceCondScoutCheck", "特殊-是否侦查完成"),
    Row<BackMotherShip>("MOBA.BevDogfaceCondBackMotherShip", "小飞机回母舰"),
    Row<AircraftNormalSkill>("MOBA.BevDogfaceCondAircraftNormalSkill", "小飞机自动攻击"),
    Row<AircraftSeekTarget>("MOBA.BevDogfaceCondAircraftSeekTarget", "小飞机自动攻击寻敌"),
    Row<CallerLastSkill>("MOBA.BevDogfaceCondCallerLastSkill", "影子-释放召唤者主动技能条件"),
    Row<SkillBirthCastSkill>("MOBA.BevDogfaceCondSkillBirthCastSkill",
                             "BOSS大龙出生朝敌方基地放技能"),
    Row<SwitchActorMoveTypeToAir>("MOBA.BevDogfaceCondSwitchActorMoveTypeToAir",
                                  "通用-切换空地-飞行状态"),
    Row<SwitchActorMoveTypeToCanAttackTarget>(
        "MOBA.BevDogfaceCondSwitchActorMoveTypeToCanAttackTarget", "通用-切换空地-可攻击目标状态"),
};

}  // namespace

std::span<const BevConditionClass> BevDogfaceConditions() {
    return kConditions;
}
