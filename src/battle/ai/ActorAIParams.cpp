/*
 * Resets the AI parameters of a unit and reports them to a state visitor. AINodeInputParam passes
 * Clear on to each of its parts, and those decide what to keep: some reset fully, others only drop
 * their trigger. Cast parameters are reached through pointers, so clearing or visiting them works
 * on whatever object was posted last. That object must still exist at that time.
 */
#include "battle/ai/ActorAIParams.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/battle/Monsters.h"

// Resets all fields but the attacker's position, which is copied from the old value before the
// assignment. The weapon type becomes DISTANCE rather than the zero value that a new object has.
void EscapeParam::Clear() {
    *this = {.attackerPos = attackerPos, .weaponType = ResWeaponType::RESWEAPONTYPE_DISTANCE};
}

// Resets only the record of hits. The trigger, its time and the attacker stay, so an escape that
// was already requested goes on.
void EscapeParam::RestHit() {
    beHitTime = 0;
    beHitDamage = 0;
}

// The target position keeps its last value, so it means something only while the trigger is set.
void KeepAtkDistanceParam::Clear() {
    bTrigger = false;
    triggerTime = 0;
}

void AINodeInputParam::Clear() {
    moveForwardParam.Clear();
    attackParam.Clear();
    afloorParam.Clear();
    // This clears the sender's object once an order was posted, and the unit's own one before
    // that. The pointer itself isn't reset, so the next read still goes to the same object.
    cmdCastSkillParam->Clear();
    cmdCastNormalSkillParam->Clear();
    tpParam.Clear();
    escapeParam.Clear();
    retreatParam.Clear();
    backSpwanParam.Clear();
    followTargetParam.Clear();
    followSelfTeamGroupParam.Clear();
    followOneTeamGroupParam.Clear();
    backFormationParam.Clear();
    skillSeekTargetParam.Clear();
    seekTargetPosParam.Clear();
    moveOutParamParam.Clear();
    keepAtkDistanceParam.Clear();
    moveToBuildingParam.Clear();
    atkBackFormationParam.Clear();
    attackObstacleParam.Clear();
    cmdPickItem.Clear();
    spawnBackTeam.Clear();
    refugeToSpring.Clear();
}

void AINodeInputParam::State(StateVisitor& visit) const {
    visit("moveForwardParam", moveForwardParam);
    visit("attackParam", attackParam);
    visit("afloorParam", afloorParam);
    // Dereferenced so that the contents are visited. The address would differ between runs with
    // equal state.
    visit("cmdCastSkillParam", *cmdCastSkillParam);
    visit("cmdCastNormalSkillParam", *cmdCastNormalSkillParam);
    visit("retreatParam", retreatParam);
    visit("cmdPickItem", cmdPickItem);
    // From here on, the parts are visited field by field, and some fields are left out, such as
    // the time and damage of hits in escapeParam and the group pointer in followOneTeamGroupParam.
    // A new field has to be added by hand to be visited.
    visit("tpParam", tpParam.bTrigger);
    visit("escapeParam", escapeParam.bTrigger);
    visit("escapeParam.attackerPos", escapeParam.attackerPos);
    visit("backSpwanParam", backSpwanParam.trigger);
    visit("totalMoveDistance", backSpwanParam.totalMoveDistance);
    visit("followTargetParam", followTargetParam.target);
    visit("followSelfTeamGroupParam", followSelfTeamGroupParam.trigger);
    visit("followOneTeamGroupParam", followOneTeamGroupParam.trigger);
    visit("followDisMin", followOneTeamGroupParam.followDisMin);
    visit("followDisMax", followOneTeamGroupParam.followDisMax);
    visit("backFormationParam", backFormationParam.bTrigger);
    visit("backFormationParam.targetPos", backFormationParam.targetPos);
    visit("skillSeekTargetParam", skillSeekTargetParam.bTrigger);
    visit("skillSeekTargetParam.targetActor", skillSeekTargetParam.targetActor);
    // The skill is represented by its ID, with 0 when there is none, so the null test has to come
    // before the call.
    const MobaSkill* skill = skillSeekTargetParam.mobaSkill;
    visit("skillSeekTargetParam.mobaSkill", skill ? skill->GetSkillID() : 0);
    visit("seekTargetPosParam", seekTargetPosParam.bTrigger);
    visit("moveOutParamParam", moveOutParamParam.trigger);
    visit("moveOutParamParam.targetPos", moveOutParamParam.targetPos);
    visit("keepAtkDistanceParam", keepAtkDistanceParam.bTrigger);
    visit("keepAtkDistanceParam.targetPos", keepAtkDistanceParam.targetPos);
    visit("keepAtkDistanceParam.triggerTime", keepAtkDistanceParam.triggerTime);
    visit("moveToBuildingParam", moveToBuildingParam.bTrigger);
    visit("moveToBuildingParam.targetPos", moveToBuildingParam.targetPos);
    visit("atkBackFormationParam", atkBackFormationParam.bTrigger);
    visit("atkBackFormationParam.targetPos", atkBackFormationParam.targetPos);
    visit("atkBackFormationParam.targetObjID", atkBackFormationParam.targetObjID);
    visit("attackObstacleParam", attackObstacleParam.targetObstacleActor);
    visit("spawnBackTeam", spawnBackTeam.bTrigger);
    visit("refugeToSpring", refugeToSpring.bTrigger);
}

// Visits all seven fields. A field added to the struct needs its own line here.
void AINodeOutputParam::State(StateVisitor& visit) const {
    visit("curCastSkillGroupID", curCastSkillGroupID);
    visit("curSkillSeqID", curSkillSeqID);
    visit("moveFaceType", moveFaceType);
    visit("curCastState", curCastState);
    visit("curChatSkillGroupID", curChatSkillGroupID);
    visit("curSkillChatState", curSkillChatState);
    visit("bSkillChatCanCmdMove", bSkillChatCanCmdMove);
}
