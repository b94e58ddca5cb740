/*
 * Resets the orders' input and reports it to a StateVisitor. Some Clear() methods here keep part
 * of their fields, and State() visits kept values as well, whether or not an order is pending.
 */
#include "battle/actors/orders/CmdParams.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/casts/MobaSkill.h"

namespace {

// The skill is reported by its group ID instead of its pointer, with 0 when no skill is set.
int GroupOf(const MobaSkill* skill) {
    return skill ? skill->GetSkillGroupID() : 0;
}

}  // namespace

void CmdCastSkillParam::Clear() {
    // The cast position has to survive the reset, so it is saved before the assignment below
    // overwrites the whole struct with defaults.
    const LogicVector3 pos = skillCastPos;
    *this = {};
    skillCastPos = pos;
}

void CmdCastSkillParam::State(StateVisitor& visit) const {
    visit("mobaSkill", GroupOf(mobaSkill));
    visit("inputTargeType", inputTargeType);
    visit("skillCastPos", skillCastPos);
    visit("lockTarget", lockTarget);
    visit("bSeekTarget", bSeekTarget);
    visit("extParam1", extParam1);
    visit("extParamPos", extParamPos);
}

// Keeps skillCastPos and returns everything else to its default, so no pointer to a skill or
// target remains.
void CmdCastNormalSkillParam::Clear() {
    const LogicVector3 pos = skillCastPos;
    *this = {};
    skillCastPos = pos;
}

void CmdCastNormalSkillParam::State(StateVisitor& visit) const {
    visit("mobaSkill", GroupOf(mobaSkill));
    visit("inputTargeType", inputTargeType);
    visit("skillCastPos", skillCastPos);
    visit("lockTarget", lockTarget);
}

// After Clear() the two positions still hold the values of the last order, and they are visited
// even when bTrigger is false.
void CmdMoveForwardParam::State(StateVisitor& visit) const {
    visit("bTrigger", bTrigger);
    visit("targetPos", targetPos);
    visit("transferDoorTargetPos", transferDoorTargetPos);
}

void CmdRetreatParam::State(StateVisitor& visit) const {
    visit("bTrigger", bTrigger);
    visit("targetPos", targetPos);
}

void CmdPickItem::State(StateVisitor& visit) const {
    visit("bTrigger", bTrigger);
}

void CmdAttackParam::State(StateVisitor& visit) const {
    visit("bTrigger", bTrigger);
    visit("targetActor", targetActor);
}

// The search time, the player flag and the chase fields are kept, so the next order starts with
// the values left by this one. A new field must be added here if it is to be reset.
void CmdAFloorParam::Clear() {
    bTrigger = false;
    targetActor = lockTargetActor = nullptr;
    targetPos = transferDoorTargetPos = {};
}

void CmdAFloorParam::State(StateVisitor& visit) const {
    visit("bTrigger", bTrigger);
    visit("targetPos", targetPos);
    visit("targetActor", targetActor);
    visit("lockTargetActor", lockTargetActor);
    visit("lastSearchTime", lastSearchTime);
    visit("bPlayerOp", bPlayerOp);
    visit("transferDoorTargetPos", transferDoorTargetPos);
    visit("chaseStartPos", chaseStartPos);
    visit("lastChaseEndTime", lastChaseEndTime);
    visit("bStartChase", bStartChase);
}
