/*
 * Carries out the death, food, teleport and revival steps that unit kinds call from their own
 * handlers. MoveNear() finds a legal place, then sets height and facing and tells the AI.
 * Teleport() adds the fog update and passes a failure on, so that the caller knows whether the
 * unit moved. ReviveAt() resets the unit's managers one after another, then settles the food and
 * tells the display. No state is kept here: it lives in the actor, its managers and its team.
 */
#include "battle/actors/kinds/KindRules.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapFogMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "foundation/LogUtils.h"

namespace KindRules {

void ShowDeath(BattleActor& actor, BattleActor* attacker) {
    BattleDisplayUtils::GetActorDispayEvent().OnDie(actor.GetBattleActorExport(),
                                                    BattleActorExport::Of(attacker));
}

void AddFood(BattleActor& actor, int sign) {
    // With 3 food, sign 1 adds 3 and sign -1 adds -3, so a death and a later revival cancel out.
    actor.GetBattleTeam()->AddFood(actor.GetFood() * sign);
}

bool MoveNear(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir,
              BattleActorPosChangeReason reason) {
    Battle* battle = actor.GetBattle();
    LogicVector3 pos = target;
    // Nothing on the actor has changed yet, so a failed search leaves it in its old place with its
    // old facing.
    if (!BattleMapUtils::GetMapAroundLegalPos(battle, actor.GetCrowdSize(), target, pos, true)) {
        LogUtils::LogError("SkillEffectTp_DoEffectcannotfindlegalpositionback_pos:{0}",
                           target.ToString());
        return false;
    }
    // The height is read at the position found, which may differ from the target. Only flying
    // soldiers get their flight height on top.
    pos.y = battle->GetMapMgr()->GetCurrentMap()->GetPosY(pos);
    if (actor.IsDogface() && actor.IsFlying()) pos.y += actor.GetFightY();
    actor.SetPosition(pos, reason);
    actor.SetFaceDir(dir, BattleActorFaceChangeReason::BACKSPAWN);
    actor.GetAISystem()->SetBevTpTrigger(true);
    return true;
}

bool Teleport(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir) {
    if (!MoveNear(actor, target, dir, BattleActorPosChangeReason::TP)) return false;
    actor.GetBattleActorFog()->OnTransfer();
    // Asked after the move, so the answer holds for the new place. The display wants the opposite
    // value: whether the unit is hidden.
    const bool isVisible = actor.GetBattle()->GetMapMgr()->GetMapFogMgr()->IsMapVisiable(&actor);
    actor.GetBattleActorExport()->SetActorInMapFog(!isVisible);
    return true;
}

void ShowTeleport(BattleActor& actor, const LogicVector3& oldPos, bool bTp, BattleActor* caster) {
    // The new position is read from the actor, so call this after the move, with an `oldPos` saved
    // before it.
    BattleDisplayUtils::GetActorDispayEvent().OnActorTpSuccess(actor.GetBattleActorExport(), oldPos,
                                                               actor.GetPosition(), bTp,
                                                               BattleActorExport::Of(caster));
}

void ReviveAt(BattleActor& actor, const LogicVector3& pos, const LogicVector3& dir, int health) {
    actor.GetBuffMgr()->OnRevival();
    actor.GetActorAttrMgr()->FillHpMpPrecent(health);
    actor.GetAISystem()->Reset();
    actor.GetActorSkillMgr()->OnActorRevival();
    // Set as given, without the search that MoveNear() makes, so the caller must pass a usable
    // position.
    actor.SetPosition(pos, BattleActorPosChangeReason::SPAWN);
    actor.SetFaceDir(dir, BattleActorFaceChangeReason::SPAWN);
    actor.GetActorBehaviorMgr()->Clear();
    actor.GetActorBehaviorMgr()->Init();
    actor.GetActorEventMgr()->OnActorRevival();
    actor.GetBattleTeam()->OnActorRevival(&actor);
    // Gives back what a soldier's OnDie() or OnSuicide() took. A unit whose death leaves the food
    // alone would gain some here.
    AddFood(actor, 1);
    BattleDisplayUtils::GetActorDispayEvent().OnActorRevival(actor.GetBattleActorExport());
}

}  // namespace KindRules
