/*
 * Finds the units that a field touches and applies the effects of its row to them. FindActor
 * collects units on the map by the field's current shape, drops those that may not be targeted,
 * and then applies the row's filter. DoEffect and DoOneEffect take such a list and attach or
 * remove buffs, run a phase of the caster's skill, or pull units. Nothing is stored here between
 * calls; the input comes from the field, its row and the caster. DoEffect may shorten the caller's
 * list, which is how a field learns whom a spell shield kept out.
 */
#include "battle/skills/phases/SkillFieldEffect.h"

#include <algorithm>
#include <climits>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "battle/skills/phases/SkillField.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"

namespace {

// Cuts from the end, so the order of the list decides who stays; a count of 0 or less empties it.
void KeepFirst(TList<BattleActor*>& list, int count) {
    while (list.Count() > std::max(count, 0)) list.RemoveAt(list.Count() - 1);
}

// --- search ---

bool FindInShape(TList<BattleActor*>& list, const SkillField& field, BattleActor& caster) {
    const ResMobaSkillFieldExport& row = *field.GetDesc();
    const int team = static_cast<int>(caster.GetTeamType());
    const int tag = static_cast<int>(SkillUtils::GetLegionTypeFromSkillTargetType(
        static_cast<SkillTargetType>(row.iTargetType())));
    LogicVector3 center = field.GetStartPos();
    // Local copies, which the shape control changes to the current size while the row keeps the
    // full one. For a circle the first is the radius.
    int along = row.GetShapeParam(0);
    int across = row.GetShapeParam(1);
    switch (static_cast<SkillFieldShape>(row.chSkillFieldShape())) {
        case SkillFieldShape::SKILLFIELD_SHAPE_RECT:
            // The length along the facing goes in as width and the size across it as height; the
            // map search below takes the two in the opposite order.
            field.GetSkillFieldShapeControl().GetRectShapeParam(center, field.GetFaceDir(), along,
                                                                across);
            BattleMapUtils::FindMapActorsByRect(list, caster.GetBattle(), center,
                                                field.GetFaceDir(), across, along, team, tag, true);
            return true;
        case SkillFieldShape::SKILLFIELD_SHAPE_CIRCLE:
            field.GetSkillFieldShapeControl().GetCrileShapeRadisu(along);
            BattleMapUtils::FindMapActorsByCircle(list, caster.GetBattle(), center, along, team,
                                                  tag, true);
            return true;
        default:
            LogUtils::LogError("该法术场形状寻敌无实现！！！");
            return false;
    }
}

/// True when the unit has taken and dealt no damage for these times in ms, or keeps no record.
bool IsOutOfCombat(const BattleActor& actor, int sinceDamage, int sinceAttack) {
    const BattleActorBlackboard* blackboard = actor.GetActorBlackboard();
    const int now = actor.GetBattle()->GetBattleAccuTime();
    return !blackboard || (now - blackboard->GetLastDamageTime() >= sinceDamage &&
                           now - blackboard->GetLastAttackTime() >= sinceAttack);
}

/// Replaces the list by the units that `type` selects, seen from the first unit found.
void FindForFirst(TList<BattleActor*>& list, const SkillField& field, SkillTargetType type,
                  int radius) {
    // The list must not be empty, which Filter has checked. The unit is saved before the list is
    // cleared for the new search.
    BattleActor* first = list[0];
    list.Clear();
    // A list made by team is final: neither the radius nor the checks below apply to it.
    if (SkillDamagePhaseMgr::ListTeamMembers(type, field.GetCaster(), first, list)) return;
    // The circle still lies around the field, but legions and conditions are now judged from the
    // first unit's side, not from the caster's.
    BattleMapUtils::FindMapActorsByCircle(
        list, first->GetBattle(), field.GetStartPos(), radius,
        static_cast<int>(first->GetTeamType()),
        static_cast<int>(SkillDamagePhaseMgr::SearchedLegions(type)), true);
    list.Retain([=](BattleActor* actor) {
        return SkillUtils::IsSkillTargetConditions(type, first, actor) && actor->CanBeSelect();
    });
}

void Filter(TList<BattleActor*>& list, const SkillField& field, bool isTriggerOnce) {
    const ResMobaSkillFieldExport& row = *field.GetDesc();
    // What the two parameters mean depends on the filter type; a type without a case keeps the
    // whole list.
    const int F0 = row.GetTargetFilterParam(0);
    const int F1 = row.GetTargetFilterParam(1);
    if (list.Count() == 0) return;
    switch (static_cast<SkillFieldTargetFilterType>(row.chTargetFilterType())) {
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_DURADAMAGE:
            // INT_MIN lets the attack check pass at any time, so only damage taken counts. With F0
            // = 3000, a unit last hit 2000 ms ago is dropped and one hit 3000 ms ago stays.
            return list.Retain(
                [=](BattleActor* actor) { return IsOutOfCombat(*actor, F0, INT_MIN); });
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_DURADAMAGEORATTACK:
            return list.Retain([=](BattleActor* actor) { return IsOutOfCombat(*actor, F0, F1); });
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_DURANOTDAMAGEANDHURT:
            return list.Retain([=](BattleActor* actor) { return IsOutOfCombat(*actor, F0, F0); });
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_NEAR: {
            // Without a radius the whole filter is off, including the limit F1.
            if (F0 < 1) return;
            const LogicVector3 center = field.GetStartPos();
            list.Retain([=](BattleActor* actor) {
                // Widened before the multiplication: 50000 squared is 2500000000, more than a
                // 32-bit int holds.
                return BattleUtils::GetPositionDistanceSq(center, actor->GetPosition()) <=
                       static_cast<int64_t>(F0) * F0;
            });
            // Sorted before the cut, because KeepFirst goes by the order of the list.
            list.Sort(BattleActorUtils::CompareFunc_Distance(center));
            return KeepFirst(list, F1);
        }
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_NOBUFF:
            return list.Retain([=](BattleActor* actor) {
                return !actor->GetBuffMgr() || !actor->GetBuffMgr()->IsHaveBuffGroupId(F0);
            });
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_TRIGERRECTACTOR:
            // F0 is the radius and F1 a target type. Fields that track the units inside pass false
            // and keep their list unchanged.
            if (isTriggerOnce) FindForFirst(list, field, static_cast<SkillTargetType>(F1), F0);
            return;
        case SkillFieldTargetFilterType::SKILLFIELD_FILTER_MAGIC:
            return KeepFirst(list, F0);
    }
}

// --- effects ---

void DoBuff(SkillFieldEffectStatus status, const SkillField& field,
            const SkillFieldTriggerEffectExport& effect, const TList<BattleActor*>& list) {
    // Parameter 0 is the buff for entering, parameter 2 the one for staying, and parameter 1 the
    // duration of either. An id below 1 means no buff.
    const int onEnter = effect.GetTriggerParam(0);
    const int onUpdate = effect.GetTriggerParam(2);
    // Leaving removes both buffs. It needs neither a living unit nor the caster, who may be gone
    // by then.
    if (status == SkillFieldEffectStatus::LEAVE) {
        for (const BattleActor* actor : list) {
            ActorBuffMgr* buffs = actor->GetBuffMgr();
            if (buffs && onEnter >= 1) buffs->RemoveBuffByBuffID(onEnter);
            if (buffs && onUpdate >= 1) buffs->RemoveBuffByBuffID(onUpdate);
        }
        return;
    }
    BuffInParam buff;
    buff.normalBuffId = buff.heroBuffId =
        status == SkillFieldEffectStatus::ENTER ? onEnter : onUpdate;
    if (buff.normalBuffId < 1) return;
    buff.giver = field.GetCaster();
    buff.skillTargetPos = field.GetStartPos();
    buff.dura = effect.GetTriggerParam(1);
    for (const BattleActor* actor : list)
        if (actor->IsALive() && actor->GetBuffMgr()) actor->GetBuffMgr()->AttachBuff(buff);
}

void ShowBlood(const BattleActor& caster, SkillDmgType type, int amount) {
    if (amount > 0)
        BattleDisplayUtils::GetActorDispayEvent().OnBlood(caster.GetBattleActorExport(), type,
                                                          amount);
}

void DoPhase(SkillFieldEffectStatus status, const SkillField& field,
             const SkillFieldTriggerEffectExport& effect, const TList<BattleActor*>& list) {
    BattleActor* caster = field.GetCaster();
    // A phase leaves nothing to undo when a unit goes, and it cannot run without its caster.
    if (status == SkillFieldEffectStatus::LEAVE || !caster) return;
    // An index into the phases of the skill that cast the field. The skill is looked up on the
    // caster at each trigger, so it must still be there then.
    const int index = effect.GetTriggerParam(status == SkillFieldEffectStatus::ENTER ? 0 : 2);
    const MobaSkill* skill = caster->GetActorSkillMgr()->GetSkillByGroupID(field.GetSkillGroupID());
    if (!skill)
        return LogUtils::LogError("法术场触发技能阶段，技能找不到,skillGroupid:{0}",
                                  field.GetSkillGroupID());
    const auto* phase = skill->GetSkillDataCopy()->GetSkillPhaseDescByIndex(index);
    if (!phase)
        return LogUtils::LogError("DoEffect_SkillPhaseresSkillPhaseDescphaseisnull,index:{0}",
                                  index);

    SkillEffectInParam input;
    input.skillPhaseDesc = phase;
    input.castActor = caster;
    input.skillDataCopy = skill->GetSkillDataCopy();
    input.castSkillPos = input.skillTargetPos = input.hitTargetPos = field.GetStartPos();
    // Counts the whole list, and effectIndex is the place in it, so skipped units leave gaps: if
    // the second of three units is dead, the phase sees a count of 3 and the indexes 0 and 2.
    input.effectTargetCnt = list.Count();
    HitLimit limit(*phase);
    int phyBlood = 0, magicBlood = 0;
    for (int i = 0; i < list.Count(); ++i) {
        input.targetActor = list[i];
        input.effectIndex = i;
        // Life is checked right before each hit, as an earlier one may have killed the unit, and
        // before Admit, so that dead units do not reach the limit.
        if (!input.targetActor->IsALive() || !limit.Admit(*input.targetActor)) continue;
        SkillEffectOutParam output;
        caster->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoEffect(input, output);
        // Summed over the targets, so that the display gets at most one event per damage type and
        // trigger.
        phyBlood += output.phyBlood;
        magicBlood += output.magicBlood;
    }
    ShowBlood(*caster, SkillDmgType::SKILLDMGTYPE_PHY, phyBlood);
    ShowBlood(*caster, SkillDmgType::SKILLDMGTYPE_MGC, magicBlood);
}

/// Pulls the unit towards the middle: harder the nearer it is, not at all at the rim.
void Pull(const SkillField& field, BattleActor& actor, int radius, int strength) {
    constexpr int kFrame = 100;  // ms
    LogicVector3 offset = field.GetStartPos() - actor.GetPosition();
    // Only the ground plane counts: a difference in y affects neither the distance nor the
    // movement.
    offset.y = 0;
    const int64_t R = radius, rest = R * R - offset.magnitudeSq();
    // A radius of 0 must stop here, before the divisions below. Units outside the circle are not
    // moved.
    if (R <= 0 || rest < 0) return;
    const int64_t bonus =
        actor.GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_ATTRACTION_EFFECT_ADD);
    // The bonus belongs to the pulled unit and counts in ten-thousandths: 2000 turns a strength of
    // 3000 into 3600.
    const int64_t force = (10000 + bonus) * strength / 10000;
    // The factor falls with the square of the distance. With R = 4000, a distance of 2000 and a
    // force of 3000, rest is 12000000, the factor 12000000 / 4000 * 10000 / 4000 = 7500, and the
    // pull 2250. Dividing by R in two steps keeps the values in between small.
    const auto pull = static_cast<int>(force * (rest / R * 10000 / R) / 10000);
    offset.NormalizeD4();
    // The pull is a speed per second and one call moves the unit for kFrame, so 2250 becomes a
    // step of 225, whatever the row's check period is.
    offset.ProductD4(pull * kFrame / 1000);
    actor.SetBeAttractionImpact(true);
    actor.SetPosition(actor.GetPosition() + offset, BattleActorPosChangeReason::PASSIVEMOVE);
}

void DoPull(SkillFieldEffectStatus status, const SkillField& field,
            const SkillFieldTriggerEffectExport& effect, const TList<BattleActor*>& list) {
    for (BattleActor* actor : list) {
        // Leaving only clears the mark that Pull sets; the unit stays where it was pulled to.
        if (status == SkillFieldEffectStatus::LEAVE)
            actor->SetBeAttractionImpact(false);
        else
            Pull(field, *actor, effect.GetTriggerParam(0), effect.GetTriggerParam(1));
    }
}

void RemoveShielded(BattleActor& caster, TList<BattleActor*>& list) {
    for (int i = 0; i < list.Count();) {
        BattleActor* actor = list[i];
        // A shield does not hold off fields of the unit's own legion, so such units stay in the
        // list, as do dead ones.
        if (!actor->IsALive() || actor->GetLegionType() == caster.GetLegionType() ||
            !actor->GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SPELLSHIELD)) {
            // Advances only when nothing was removed, because RemoveAt moves the next unit into
            // the current place.
            ++i;
            continue;
        }
        list.RemoveAt(i);
        actor->OnSkillSpellShield(&caster, true);
    }
}

}  // namespace

void SkillFieldEffect::FindActor(TList<BattleActor*>& actorList, const SkillField& skillField,
                                 const BattleActor* excludeActor, bool isTriggerOnce) {
    actorList.Clear();
    BattleActor* caster = skillField.GetCaster();
    // Without a caster, its team or a known shape, the result is an empty list and not an error
    // for the callers.
    if (!caster || !caster->GetBattleTeam() || !FindInShape(actorList, skillField, *caster)) return;
    const ResMobaSkillFieldExport& row = *skillField.GetDesc();
    const auto type = static_cast<SkillTargetType>(row.iTargetType());
    // The skill may be missing; the check of the unit types that it can attack is then left out.
    const MobaSkill* skill =
        caster->GetActorSkillMgr()->GetSkillByGroupID(skillField.GetSkillGroupID());
    // A unit in stealth, as seen by the caster's legion, is kept only if the row's chStealth is
    // above 0.
    actorList.Retain([&](BattleActor* actor) {
        return actor != excludeActor && SkillUtils::IsSkillTargetConditions(type, caster, actor) &&
               actor->CanBeSelect() && !actor->IsDivineShield() &&
               (!skill || BattleActorUtils::IsCanAtkTargetByType(caster, skill, actor)) &&
               (row.chStealth() > 0 || !actor->IsInStealthByView(caster->GetLegionType()));
    });
    // Runs last, so that a limit by count or the choice of the first unit sees only units that may
    // be targeted.
    Filter(actorList, skillField, isTriggerOnce);
}

void SkillFieldEffect::DoEffect(SkillFieldEffectStatus effectStatus, const SkillField& skillField,
                                TList<BattleActor*>& actorList) {
    const ResMobaSkillFieldExport& row = *skillField.GetDesc();
    // Checked once before all effects of the row, so a shield keeps off the whole trigger and not
    // just one effect. Leaving skips this, since effects must be undone for shielded units too.
    if (effectStatus != SkillFieldEffectStatus::LEAVE && row.chIMMSpell() > 0 &&
        skillField.GetCaster())
        RemoveShielded(*skillField.GetCaster(), actorList);
    for (int i = 0; i < row.GetTriggerEffect_Length(); ++i) {
        const SkillFieldTriggerEffectExport& effect = *row.GetTriggerEffect(i);
        switch (static_cast<SkillFieldParamType>(effect.chSkillFieldParamType())) {
            case SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF:
                DoBuff(effectStatus, skillField, effect, actorList);
                break;
            case SkillFieldParamType::SKILLFIELD_PARAM_TYPE_SKILL_PHASE:
                // With nobody to hit, the lookup of skill and phase is skipped, and with it the
                // errors that it may log.
                if (actorList.Count() > 0) DoPhase(effectStatus, skillField, effect, actorList);
                break;
            case SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BACKHOLD:
                DoPull(effectStatus, skillField, effect, actorList);
                break;
        }
    }
}

// Applies one separate effect, such as that of a remove event, as if the units had just entered,
// so parameter 0 selects the buff or phase. Spell shields are not consulted here, and a pull
// effect does nothing.
void SkillFieldEffect::DoOneEffect(const SkillField& skillField,
                                   const SkillFieldTriggerEffectExport& triggerEffect,
                                   TList<BattleActor*>& actorList) {
    if (actorList.Count() == 0) return;
    if (triggerEffect.chSkillFieldParamType() == SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF)
        DoBuff(SkillFieldEffectStatus::ENTER, skillField, triggerEffect, actorList);
    if (triggerEffect.chSkillFieldParamType() ==
        SkillFieldParamType::SKILLFIELD_PARAM_TYPE_SKILL_PHASE)
        DoPhase(SkillFieldEffectStatus::ENTER, skillField, triggerEffect, actorList);
}
