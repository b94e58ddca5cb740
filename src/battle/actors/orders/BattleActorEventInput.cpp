/*
 * Reports an order to a StateVisitor: first its command, then the fields that matter for it.
 * VisitState() hands the alternative held by the variant to VisitFields(), where an overload for
 * exactly that type wins over the empty template. The order itself is only read.
 */
#include "battle/actors/orders/BattleActorEventInput.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

namespace {

// Other orders have no effect, so their fields are not reported.
template <class Args>
void VisitFields(StateVisitor& /*visit*/, const Args& /*args*/) {}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_MoveForward& args) {
    visit("targetPos", args.targetPos);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_Attack& args) {
    // Passed on as a handle and not resolved, so this works even if the target is gone.
    visit("targetActor", args.targetActor);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_AFloor& args) {
    visit("targetPos", args.targetPos);
    visit("bPlayerOp", args.bPlayerOp);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_CastSkill& args) {
    visit("skillGroupID", args.skillGroupID);
    visit("inputTarget", args.inputTarget);
    visit("skillCastPos", args.skillCastPos);
    visit("target", args.target);
    visit("rangeType", args.rangeType);
    visit("bSeekTarget", args.bSeekTarget);
    visit("extParam1", args.extParam1);
    visit("extParamPos", args.extParamPos);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_SkillEvent& args) {
    // The same field name occurs in a cast order; the command reported before it tells the two
    // apart.
    visit("skillGroupID", args.skillGroupID);
    visit("eventType", args.eventType);
    visit("param1", args.param1);
    visit("param_pos", args.param_pos);
    visit("param_dir", args.param_dir);
    visit("targetActor", args.targetActor);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_EquipOp& args) {
    visit("iObjectId", args.iObjectId);
    visit("opType", args.opType);
    visit("barType", args.barType);
    visit("toBarType", args.toBarType);
    visit("iParam1", args.iParam1);
}

void VisitFields(StateVisitor& visit, const BattleActorEventArgs_SkillModtify& args) {
    visit("iObjectId", args.iObjectId);
    visit("opType", args.opType);
    visit("iParam1", args.iParam1);
}

}  // namespace

void VisitState(const BattleActorEventInput& input, StateVisitor& visit) {
    // The command is the position in the variant: MoveForward is third and gives 2. Orders without
    // fields, such as MoveStart and MoveEnd, differ in nothing else.
    visit("cmd", CmdOf(input));
    // The lambda is compiled for every alternative, so a new order type without an overload builds
    // without complaint and reports its command alone.
    std::visit([&](const auto& args) { VisitFields(visit, args); }, input);
}
