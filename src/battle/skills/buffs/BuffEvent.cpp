/*
 * Runs the reaction that a buff's table row prescribes when something happens to the buff's owner.
 * OnEvent drops rows meant for another trigger, finds the handler in kEvents by the row's type,
 * and passes it one Event that bundles the buff, its owner and giver, the row and the hit or cast
 * data. The handlers keep no state of their own: they read numbered parameters from the row and
 * act through the buff, the buff managers, the skills or the damage calculator. The same parameter
 * number means something different in each handler.
 */
#include "battle/skills/buffs/BuffEvent.h"

#include <algorithm>

#include "base/MathUtils.h"
#include "base/PooledList.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/EffectChain.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"

namespace {

// Lives only for one handler call, as row and input are references to the caller's objects.
// OnEvent fills it by position, so the order of the fields must match the braces there.
struct Event {
    Buff* buff;
    BattleActor* owner;
    BattleActor* giver;  // giver of the buff; may be null
    const ResBuffEventExport& row;
    BuffEventTrigType trigger;
    const BuffEventInParam& input;

    int Param(int index) const { return row.GetParam(index); }
    /// True when the giver has this buff, or `buffID` is 0.
    bool GiverHasBuff(int buffID) const {
        // An ID below 1 passes even without a giver, so a handler that uses the giver afterwards
        // must still test it for null. A positive ID with a null giver gives false.
        return buffID < 1 || (giver && giver->GetBuffMgr()->IsHaveBuffId(buffID));
    }
};

// Needs a non-null target, while the giver may be null. The duration is not set here, so it stays
// at -1 and the row's own duration applies. Callers with a single buff ID pass it twice, so that
// both kinds of unit get the same buff.
void Attach(BattleActor* target, BattleActor* giver, int normalBuffID, int heroBuffID,
            const LogicVector3& skillTargetPos = {}) {
    target->GetBuffMgr()->AttachBuff({.normalBuffId = normalBuffID,
                                      .heroBuffId = heroBuffID,
                                      .giver = giver,
                                      .skillTargetPos = skillTargetPos});
}

bool IsCastCountReached(const Event& event) {
    MobaSkill* skill = event.owner->GetSkillByGroupID(event.Param(0));
    // The count only has to reach the limit, not equal it: with a limit of 3, counts of 3 and 4
    // both end the buff. An unknown skill group is logged and leaves the buff running.
    if (skill) return skill->GetMobaSkillRunStatus().m_CastCnt >= event.Param(1);
    LogUtils::LogError("Buff表技能释放次数移除找不到技能,技能组ID:{0}", event.Param(0));
    return false;
}

bool IsHealthReached(const Event& event) {
    const int ratio = GetHealthRatio(event.owner);
    const int limit = event.Param(1);
    // Param(0) picks the comparison and Param(1) is the limit. With Param(0) = 1 and a limit of
    // 3000, a ratio of 3000 ends the buff and 3001 does not. An unknown comparison keeps the buff.
    switch (event.Param(0)) {
        case 0:
            return ratio < limit;
        case 1:
            return ratio <= limit;
        case 2:
            return ratio > limit;
        case 3:
            return ratio >= limit;
        case 4:
            return ratio == limit;
        default:
            return false;
    }
}

bool IsEndedBy(const Event& event) {
    using enum BuffEventTrigType;
    switch (event.trigger) {
        case BUFFEVENTTRIGTYPE_BEDAMAGE:
            // Param(0) names the actor type whose hits the buff survives. A hit without an
            // attacker does not end it either.
            return event.input.attacker &&
                   static_cast<int>(event.input.attacker->GetActorType()) != event.Param(0);
        case BUFFEVENTTRIGTYPE_SKILLCASTCNT:
            return IsCastCountReached(event);
        case BUFFEVENTTRIGTYPE_ATTRHPCHANGE:
            return IsHealthReached(event);
        // These triggers never end the buff through RemoveSelf, whatever the row's parameters say.
        case BUFFEVENTTRIGTYPE_NORMALSKILLREDAMGE:
        case BUFFEVENTTRIGTYPE_CASTQWERSKILL:
        case BUFFEVENTTRIGTYPE_BUFFTRIG:
        case BUFFEVENTTRIGTYPE_BUFFEND:
        case BUFFEVENTTRIGTYPE_LAYER_CHANGE:
            return false;
        // A trigger not listed above ends the buff without any condition, so a new enum value gets
        // this behaviour unless it is given a case.
        default:
            return true;
    }
}

void RemoveSelf(const Event& event) {
    if (IsEndedBy(event)) event.buff->OnStop(BuffEndType::BUFFENDTYPE_BECLEAR);
}

// Param(0) = 0 stacks the buff and 1 takes one layer off; other values leave it alone.
void ChangeLayer(const Event& event) {
    if (event.Param(0) == 0) event.buff->StackBuffBySelf();
    if (event.Param(0) == 1) event.buff->RemoveBuffOneLayer();
}

void ResetLayer(const Event& event) {
    if (event.Param(0) != static_cast<int>(BuffEventEffectType::BUFFEVENTEFFECTTYPE_HP)) return;
    // With Param(1) = 4 and a maximum health below 1, the fixed value replaces the call to
    // GetHealthValue.
    const bool isNone = event.Param(1) == 4 && GetHPMax(event.owner) < 1;
    const int value = isNone ? 10000 : GetHealthValue(event.owner, event.Param(1));
    // The lower bound of 1 keeps a small or negative product from asking for zero layers: a
    // product of 0 still sets one layer.
    event.buff->ChangeBuffLayer(std::max(MathUtils::Mul(value, event.Param(2)), 1));
}

// Param(3) is an optional buff the giver must hold. Param(0) chooses the pair: 0 puts the buff on
// the owner with itself as giver, 1 on the attacker with the owner as giver, and 2 on the owner
// with the original giver, which may be null.
void CastBuff(const Event& event) {
    if (!event.GiverHasBuff(event.Param(3))) return;
    const int target = event.Param(0);
    if (target == 0) Attach(event.owner, event.owner, event.Param(1), event.Param(2));
    if (target == 1 && event.input.attacker)
        Attach(event.input.attacker, event.owner, event.Param(1), event.Param(2));
    if (target == 2) Attach(event.owner, event.giver, event.Param(1), event.Param(2));
}

// The skill is looked up on the giver, but the damage goes from the owner to the attacker. So both
// the giver and the attacker must exist, and the target conditions are checked between owner and
// attacker.
void ReDamage(const Event& event) {
    BattleActor* attacker = event.input.attacker;
    if (!attacker || !event.giver) return;
    const MobaSkill* skill = event.giver->GetSkillByGroupID(event.Param(0));
    if (!skill) {
        LogUtils::LogError("OnReDamagesrcMobaSkillisnull,skillGroupId:{0}", event.Param(0));
        return;
    }
    if (!SkillUtils::IsSkillTargetConditions(skill->GetSkillData().GetSkillTargetType(),
                                             event.owner, attacker) ||
        !attacker->CanBeSelect())
        return;
    // Mode 1 deals the fixed amount in Param(2), and mode 2 scales the incoming iReDamageValue by
    // it. Any other mode still calls the calculator, with 0 damage.
    int damage = 0;
    if (event.Param(1) == 1) damage = event.Param(2);
    if (event.Param(1) == 2) damage = MathUtils::Mul(event.input.iReDamageValue, event.Param(2));
    event.owner->GetBattle()->GetDamageCalculator()->DoSkillReDamage(skill->GetSkillDataCopy(),
                                                                     damage, event.owner, attacker);
}

/// Reports to the giver's running cast that its buff has taken effect.
void FeedBackToSkill(const Event& event, const char* notFound) {
    // Dereferences the giver unchecked, which relies on the test at the top of FeedBackCaster.
    MobaSkill* skill = event.giver->GetSkillByGroupID(event.Param(1));
    if (!skill) {
        LogUtils::LogError(notFound, event.Param(1));
        return;
    }
    const SkillDataCopy* cast = event.input.skillDataCopy;
    BattleActorEventArgs_SkillEvent feedback;
    feedback.skillGroupID = skill->GetSkillData().GetSkillGroupID();
    feedback.eventType = SkillEventType::SKILLFLOW_BUFFEFFECT_FEEDBACK;
    // The mana cost comes from the cast that raised the event, not from the giver's skill found
    // above. Without such a cast it is 0.
    feedback.param1 = cast ? cast->GetCostMp() : 0;
    feedback.targetActor = event.owner;
    skill->OnSendInputSkillEvent(feedback);
}

void FeedBackCaster(const Event& event) {
    using enum BuffEventFeedBackCaterType;
    // A dead giver gets no feedback, not even the buffs of the last case.
    if (!event.giver || !event.giver->IsALive()) return;
    switch (static_cast<BuffEventFeedBackCaterType>(event.Param(0))) {
        // This case and the next take the same path and differ only in the text logged when the
        // skill is not found.
        case BUFFEVENTFEEDBACKCATERTYPE_MANAFLARE:
            return FeedBackToSkill(event, "BuffEffectFeedBackCaster_DoEffectskillisnull:{0}");
        case BUFFEVENTFEEDBACKCATERTYPE_SKILL:
            return FeedBackToSkill(event, "BuffEffectFeedBackCaster_DoEffect2skillisnull:{0}");
        case BUFFEVENTFEEDBACKCATERTYPE_ADDBUFF:
            // Params 1 to 3 are up to three buff IDs here, while the cases above read Param(1) as
            // a skill group. Slots of 0 or less are skipped, so gaps are allowed.
            for (int i = 1; i <= 3; ++i)
                if (const int buffID = event.Param(i); buffID > 0)
                    Attach(event.giver, event.giver, buffID, buffID, event.giver->GetPosition());
    }
}

void BuffAttacker(const Event& event) {
    if (!event.input.attacker) return;
    // Param(2) is consulted only when Param(0) is 1. It goes to IsContainBuff, which Infect calls
    // with a group ID, whereas GiverHasBuff matches through IsHaveBuffId.
    if (event.Param(0) == 1 && !event.owner->GetBuffMgr()->IsContainBuff(event.Param(2))) return;
    Attach(event.input.attacker, event.owner, event.Param(1), event.Param(1),
           event.owner->GetPosition());
}

void TurnIntoBuff(const Event& event) {
    // With Param(0) = 3, a stack of 2 does nothing and a stack of 3 converts.
    if (event.buff->GetStackAmount() < event.Param(0)) return;
    // Read before Attach, so that the removal below does not depend on the state of event.buff
    // after the new buff has gone on.
    const int buffID = event.buff->GetBuffID();
    Attach(event.owner, event.owner, event.Param(1), event.Param(1));
    event.owner->GetBuffMgr()->RemoveBuffByBuffID(buffID);
}

void CastSkill(const Event& event) {
    // The separate null test is needed because GiverHasBuff accepts a null giver when Param(1) is
    // below 1.
    if (!event.giver || !event.GiverHasBuff(event.Param(1))) return;
    MobaSkill* skill = event.giver->GetSkillByID(event.Param(0));
    // A skill the giver does not have yet is requested from its skill manager. If that yields
    // nothing, or the skill is cooling down, no cast happens.
    if (!skill) skill = event.giver->GetActorSkillMgr()->OnAddEquipSkill(event.Param(0));
    if (!skill || skill->IsInCDing()) return;
    SkillTriggerParam param;
    param.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    param.skillCastPos = event.owner->GetPosition();
    param.targetActor = event.owner;
    skill->CastSkill(param, SkillInputCastType::AUTO);
}

void Infect(const Event& event) {
    // Unlike GiverHasBuff, this has no exemption for 0: the giver must exist and hold the buff in
    // Param(1).
    if (!event.giver || !event.giver->GetBuffMgr()->IsHaveBuffId(event.Param(1))) return;
    const int buffID = event.buff->GetBuffID();
    const int groupID = event.buff->GetBuffGroupID();
    PooledList<BattleActor*> nearby;
    // Param(0) is the size of the circle around the owner, and the team filter is taken from the
    // owner, not from the giver.
    BattleMapUtils::FindMapActorsByCircle(*nearby, event.owner->GetBattle(),
                                          event.owner->GetPosition(), event.Param(0),
                                          static_cast<int>(event.owner->GetTeamType()),
                                          static_cast<int>(TeamLegionType::LEGION_FRIEND), true);
    // The list is complete before the first Attach. Units that already hold a buff of this group
    // are skipped, and new copies keep the original giver.
    for (BattleActor* actor : *nearby)
        if (actor != event.owner && !actor->GetBuffMgr()->IsContainBuff(groupID))
            Attach(actor, event.giver, buffID, buffID);
}

/// Indexed by BuffEventType.
constexpr void (*kEvents[])(const Event&) = {
    nullptr,        RemoveSelf,   ChangeLayer,  ResetLayer, CastBuff, ReDamage,
    FeedBackCaster, BuffAttacker, TurnIntoBuff, CastSkill,  Infect,
};

}  // namespace

void BuffEvent::OnEvent(Buff* buff, const ResBuffEventExport& eventRow, BuffEventTrigType trigType,
                        const BuffEventInParam& param) {
    // The unsigned cast turns a negative type into a huge index, so the single bound check below
    // covers both ends. Type 0 has a null entry and does nothing.
    const auto type = static_cast<uint32_t>(eventRow.chType());
    if (trigType != static_cast<BuffEventTrigType>(eventRow.chTrigType()) ||
        type >= std::size(kEvents) || !kEvents[type])
        return;
    // Must stay a named local, so that the chain entry lasts until the handler returns and covers
    // whatever the handler sets off. A cut chain stops before any effect.
    const EffectChain chain(EffectChain::Kind::Buff, buff->GetBuffID());
    if (chain.IsCut()) return;
    kEvents[type]({buff, buff->GetOwner(), buff->GetGiver(), eventRow, trigType, param});
}
