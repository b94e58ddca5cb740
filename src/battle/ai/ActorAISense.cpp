/*
 * Passes news of a fight from one unit to its allies and lets each of them decide whether to take
 * the enemy as its target. OnBroadCast runs on the unit in the fight and calls OnReceiver directly
 * on the allies it selects. The receivers lock the target for a limited time through their vision
 * and don't broadcast again here, so an alert travels one step. Monsters select by group ID,
 * soldiers by what their vision finds.
 */
#include "battle/ai/ActorAISense.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/BattleUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

constexpr int kMonsterLockTime = 2500;  ///< ms
constexpr int kSoldierLockTime = 2000;

}  // namespace

void ActorAIMonsterSense::OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) {
    const int group = m_Owner->GetPvcGroupID();
    // A negative group ID means no group. Without this test, all monsters with the same negative
    // ID would alert each other.
    if (!m_Owner->IsALive() || group < 0) return;
    for (BattleActor* ally : m_Owner->GetBattleTeam()->GetMember(BattleActorType::MONSTER))
        if (ally != m_Owner && ally->IsALive() && ally->GetPvcGroupID() == group)
            ally->GetAISystem()->GetActorAISense()->OnReceiver(type, m_Owner, enemy);
}

void ActorAIMonsterSense::OnReceiver(Actor_BroadCastType, BattleActor*, BattleActor* enemy) {
    if (!enemy) return;
    ActorAISystem& ai = *m_Owner->GetAISystem();
    // A monster that has a valid target keeps it, so an alert can't pull it away from its current
    // fight.
    if (!ai.m_ActorAIVision->IsTargetValid(nullptr) &&
        enemy->GetLegionType() != m_Owner->GetLegionType())
        ai.m_ActorAIVision->LockTargetByTime(enemy, kMonsterLockTime,
                                             AILockTargetType::LOCK_DURALTIME);
    // Runs whether or not the target was locked, so a monster that kept its own target is woken
    // too.
    if (m_Owner->GetAIAttackType() != AIAttackType::AIATKTYPE_AUTO) ai.WakeUp();
}

void ActorDogfaceAISense::OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) {
    if (type != Actor_BroadCastType::ACTORBORADCAST_BEATTACK || !m_Owner->IsALive()) return;
    const BattleTeamGroup* group = m_Owner->GetBattleTeamGroup();
    // Only groups with this flag set pass on hits; for the others the alert ends here.
    if (!group || !group->m_bCtrlTeamGroup) return;
    // The list is a member that is refilled for each alert, so its contents mean nothing between
    // calls.
    m_BattleActorList.Clear();
    m_Owner->GetAISystem()->m_ActorAIVision->GetEnemyActorList(
        m_BattleActorList, BattleActorType::DOGFACE, TeamLegionType::LEGION_FRIEND);
    for (BattleActor* ally : m_BattleActorList)
        if (ally->IsALive())
            ally->GetAISystem()->GetActorAISense()->OnReceiver(type, m_Owner, enemy);
}

/// Ignored by units that have orders, already fight their own target, or have a nearer one.
void ActorDogfaceAISense::OnReceiver(Actor_BroadCastType type, BattleActor* broadcaster,
                                     BattleActor* enemy) {
    if (type != Actor_BroadCastType::ACTORBORADCAST_BEATTACK || !enemy) return;
    ActorAISystem& ai = *m_Owner->GetAISystem();
    ActorAIVision& vision = *ai.m_ActorAIVision;
    // With a valid target, the unit switches only if it isn't in battle yet and the new enemy is
    // strictly nearer. Squares are enough for comparing: at distances 3 and 4, 9 >= 16 is false
    // and the check goes on, while at equal distances the old target stays.
    if (vision.IsTargetValid(nullptr)) {
        if (ai.IsInBattle()) return;
        if (BattleUtils::GetBattleActorDistanceSq(m_Owner, enemy) >=
            BattleUtils::GetBattleActorDistanceSq(m_Owner, vision.GetTarget()))
            return;
    }
    // Orders to move, attack or attack-move take precedence over helping an ally.
    if (ai.IsBevMoveForwardTrigger() || ai.IsBevAttackTrigger() || ai.IsBevAFloorTrigger()) return;
    // The broadcaster must be of the same legion, and the enemy must be both attackable and in
    // sight of this unit, since the broadcaster may see farther than the receiver.
    if (broadcaster->GetLegionType() == m_Owner->GetLegionType() &&
        BattleActorUtils::IsCanAtkTargetByType(m_Owner, enemy) && vision.IsTargetInVisual(enemy))
        vision.LockTargetByTime(enemy, kSoldierLockTime, AILockTargetType::LOCK_DURALTIME);
}
