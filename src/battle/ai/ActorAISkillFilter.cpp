/*
 * Picks the unit that a skill is aimed at, and keeps the timed marks that stop a skill group from
 * being cast on this unit again. DoFilterSkillTarget first tries the remembered target, then the
 * proposed one alone, then a search of the owner's surroundings. Candidates pass through
 * CullTargets, which removes units the skill cannot be used on, and then through the rules in the
 * skill's row, which choose among those left. The helpers in the unnamed namespace each change the
 * list in place, and an empty list means that there is no target. Marks are added from outside and
 * expire in UpdateSkillMutexFilter.
 */
#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISkillDecision.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

using enum SkillTargetFilterType;
using enum BuffPropertyType;

namespace {

using Targets = TList<BattleActor*>;

/// The distance to the target's edge.
int EdgeDistance(const BattleActor& owner, const BattleActor& target, bool ignoreX) {
    // With a distance of 500 and a target radius of 80 the gap is 420. With a distance of 50 the
    // difference would be -30, so it is raised to 0 and an overlapping target still passes a
    // minimum distance of 0.
    return std::max(
        0, BattleUtils::GetBattleActorDistance(&owner, &target, ignoreX) - target.GetRadius());
}

// A null actor leaves the list empty, which callers use to report that no unit fits.
void KeepOnly(Targets& list, BattleActor* actor) {
    list.Clear();
    if (actor) list.Add(actor);
}

/// The first unit with the lowest or highest measure.
template <class Accept, class Measure>
BattleActor* FindExtreme(const Targets& list, bool isHighest, Accept&& accept, Measure&& measure) {
    // For the highest value the measure is negated, so one comparison serves both directions:
    // health values 300 and 500 become -300 and -500, and -500 wins as the smaller. An equal value
    // does not replace the current best, so the earlier unit in the list wins a tie. Dead units
    // are skipped, and the result is null when no unit is accepted.
    BattleActor* best = nullptr;
    int64_t bestMeasure = 0;
    for (BattleActor* actor : list) {
        if (!actor->IsALive() || !accept(*actor)) continue;
        const int64_t value = isHighest ? -measure(*actor) : measure(*actor);
        if (best && value >= bestMeasure) continue;
        best = actor;
        bestMeasure = value;
    }
    return best;
}

/// Ended buffs stay in the list until the end of the frame.
template <class Matches>
bool HasBuff(const BattleActor& actor, Matches&& matches) {
    // A unit without a buff manager counts as having no buffs.
    const ActorBuffMgr* buffs = actor.GetBuffMgr();
    if (!buffs) return false;
    for (const Buff* buff : buffs->GetBuffList())
        if (!buff->IsBuffEnd() && matches(buff->GetBuffResData())) return true;
    return false;
}

/// The last living ally or enemy with such a buff.
template <class Matches>
BattleActor* LastWithBuff(const Targets& list, const BattleActor& owner, bool isFriend,
                          Matches&& matches) {
    // Each match overwrites the one before, so list order decides which unit is returned. Sides
    // are told apart by legion, so the owner itself counts as an ally if it is in the list.
    BattleActor* last = nullptr;
    for (BattleActor* actor : list)
        if (actor->IsALive() && (actor->GetLegionType() == owner.GetLegionType()) == isFriend &&
            HasBuff(*actor, [&](const ResBuffDescExport& row) { return matches(*actor, row); }))
            last = actor;
    return last;
}

// Both the useless and the harmful type count as negative. IsMindControl is narrower and accepts
// one subtype of the harmful type.
bool IsNegativeBuff(const ResBuffDescExport& row) {
    return row.chBuffType() == BUFFPROPERTYTYPE_UNUSEFUL ||
           row.chBuffType() == BUFFPROPERTYTYPE_HARMFUL;
}

bool IsMindControl(const ResBuffDescExport& row) {
    return row.chBuffType() == BUFFPROPERTYTYPE_HARMFUL &&
           row.chSubBuffType() == BuffPropertySubType::BUFFPROPERTYSUBTYPE_MINDCONTROL;
}

// This only reorders the list and removes nothing. DoFilterSkillTarget later takes the nearest
// unit, so after this rule the order matters there only between units at equal distance. An
// unlisted kind leaves the list as it is.
void FilterByKind(Targets& list, int kind) {
    switch (SkillTargetFilterActorType{kind}) {
        case SkillTargetFilterActorType::SKILLTARGETFILTERACTORTYPE_HERO:
            return list.Sort(BattleActorUtils::CompareFunc_ActorTypeHero);
        case SkillTargetFilterActorType::SKILLTARGETFILTERACTORTYPE_DOGFACE:
            return list.Sort(BattleActorUtils::CompareFunc_ActorTypeDogface);
        case SkillTargetFilterActorType::SKILLTARGETFILTERACTORTYPE_BUILD:
            return list.Sort(BattleActorUtils::CompareFunc_ActorTypeBuild);
        case SkillTargetFilterActorType::SKILLTARGETFILTERACTORTYPE_WEAPONTYPENEAR:
            return list.Sort(BattleActorUtils::CompareFunc_WaponTypeNear);
        case SkillTargetFilterActorType::SKILLTARGETFILTERACTORTYPE_WEAPONTYPEFAR:
            return list.Sort(BattleActorUtils::CompareFunc_WaponTypeLong);
    }
}

/// Healing skills compare the share of health, depending on the team's settings.
void FilterByHealth(Targets& list, const BattleActor& owner, const MobaSkill& skill,
                    bool isHighest) {
    // The ratio is in parts of 10000 and is used only for healing skills of teams with
    // CureTarget_MinHpPercent. Take one unit with 300 of 1200 health and another with 250 of 500.
    // By ratio they score 2500 and 5000, so the first is lowest; by plain health the second is.
    const MobaSkillData& data = skill.GetSkillData();
    const bool isByRatio = data.GetAICastSkillType() == SkillAICastType::SKILLAICASTTYPE_REHP &&
                           owner.GetBattleTeam()->GetActorAIConfig()->GetCureTargetPriority() ==
                               CureTargetPriority::CureTarget_MinHpPercent;
    const auto health = [&](const BattleActor& actor) {
        BattleActorAttrMgr& attributes = *actor.GetActorAttrMgr();
        // The 64-bit type matters because health is multiplied by 10000 below, which could
        // overflow an int for large health values.
        const int64_t now = attributes.GetHP();
        return isByRatio ? Div(now * 10000, int64_t{attributes.GetHPMax()}) : now;
    };
    const auto isInRange = [&](const BattleActor& actor) {
        const int gap = EdgeDistance(owner, actor, false);
        return gap >= data.GetAttackMinDistance() && gap <= data.GetAttackDistance();
    };
    // Units already within casting range are preferred. Only if none is in range does the second
    // search look at the whole list, which can happen when seeking, since the list then reaches as
    // far as the warning radius. If no unit is alive, the list ends up empty.
    BattleActor* best = FindExtreme(list, isHighest, isInRange, health);
    KeepOnly(list, best ? best
                        : FindExtreme(
                              list, isHighest, [](const BattleActor&) { return true; }, health));
}

// Allies come first: a stealable negative buff is taken off a friend before a stealable useful one
// is taken from an enemy. At most one unit remains, and none if neither search finds a buff.
void FilterByStolenBuff(Targets& list, const BattleActor& owner) {
    BattleActor* actor =
        LastWithBuff(list, owner, true, [](const BattleActor&, const ResBuffDescExport& row) {
            return row.chSpellSteal() && IsNegativeBuff(row);
        });
    if (!actor)
        actor =
            LastWithBuff(list, owner, false, [](const BattleActor&, const ResBuffDescExport& row) {
                return row.chSpellSteal() && row.chBuffType() == BUFFPROPERTYTYPE_USEFUL;
            });
    KeepOnly(list, actor);
}

// Collects up to three candidates, one per category, and puts the category named by `first` at the
// front. The other two follow as fallbacks, and missing ones are left out.
void FilterByDispelledBuff(Targets& list, const BattleActor& owner, int first) {
    BattleActor* enemy =
        LastWithBuff(list, owner, false, [](const BattleActor&, const ResBuffDescExport& row) {
            // Mind control on an enemy is also a reason to dispel it, although the buff is of the
            // harmful type.
            return row.chDispel() &&
                   (row.chBuffType() == BUFFPROPERTYTYPE_USEFUL || IsMindControl(row));
        });
    BattleActor* ally = LastWithBuff(list, owner, true,
                                     [&](const BattleActor& actor, const ResBuffDescExport& row) {
                                         // The owner is not chosen for mind control on itself, but
                                         // its other negative buffs still count.
                                         return row.chDispel() && IsNegativeBuff(row) &&
                                                !(&actor == &owner && IsMindControl(row));
                                     });
    BattleActor* summoned = nullptr;
    for (BattleActor* actor : list) {
        const bool isSummoned = actor->IsCreaturesSummoned() || actor->IsStillSummoned();
        // Unlike the two buff searches, this keeps the first match. It needs no buff, so a
        // summoned enemy with a dispellable buff can be picked twice and then appears twice in the
        // list.
        if (!summoned && actor->IsALive() && isSummoned && !actor->IsSceneObject() &&
            actor->GetLegionType() != owner.GetLegionType())
            summoned = actor;
    }
    // The list may be cleared only now, because the three searches above read from it. If `first`
    // matches no case below, it stays empty.
    list.Clear();
    const auto add = [&](std::initializer_list<BattleActor*> actors) {
        for (BattleActor* actor : actors)
            if (actor) list.Add(actor);
    };
    switch (SkillTargetFilterDispelMagicType{first}) {
        case SkillTargetFilterDispelMagicType::SKILLTARGETFILTERDISPELMAGICTYPE_ENEMYUSEFULBUFF:
            return add({enemy, ally, summoned});
        case SkillTargetFilterDispelMagicType::SKILLTARGETFILTERDISPELMAGICTYPE_MYUNUSEFUL:
            return add({ally, enemy, summoned});
        case SkillTargetFilterDispelMagicType::SKILLTARGETFILTERDISPELMAGICTYPE_SUMMONED:
            return add({summoned, enemy, ally});
    }
}

void FilterByCast(Targets& list, int costType) {
    // Keeps units that are casting right now and whose last automatic skill has the given cost
    // type. The blackboard still holds an id after a cast, so IsInSkill is needed to tell a
    // current cast from a past one. Ids below 1 mean that there is no skill to look up.
    list.Retain([&](BattleActor* actor) {
        const int id = actor->GetActorBlackboard()->GetLastCastAutoSkillID();
        const MobaSkill* skill = actor->IsInSkill() && id >= 1 ? actor->GetSkillByID(id) : nullptr;
        return skill && skill->IsSkillCostType(static_cast<SkillCostType>(costType));
    });
}

bool IsHampered(const BattleActor& actor) {
    // A unit without a buff manager is not hampered, so FilterByHampering keeps it. It does not
    // count there as proof that an unhampered unit exists, though.
    const ActorBuffMgr* buffs = actor.GetBuffMgr();
    return buffs &&
           (buffs->IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_DELSPEED) ||
            buffs->IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM) ||
            buffs->IsHaveBuffBySubType(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SILENT));
}

/// True when the skill's row has rules to choose between targets.
bool HasTargetFilter(const MobaSkill& skill) {
    // A skill row has two filter slots. An empty slot or one of type 0 does not count as a rule.
    for (int i = 0; i < 2; ++i)
        if (const auto* filter = skill.GetSkillData().GetSkillTargetFilter(i);
            filter && filter->chType() != 0)
            return true;
    return false;
}

/// Removes units that are already slowed, stunned or silenced, unless all are.
void FilterByHampering(Targets& list) {
    bool isAnyUnhampered = false;
    for (const BattleActor* actor : list)
        isAnyUnhampered = isAnyUnhampered || (actor->GetBuffMgr() && !IsHampered(*actor));
    if (isAnyUnhampered) list.Retain([](const BattleActor* actor) { return !IsHampered(*actor); });
    list.Sort(BattleActorUtils::CompareFunc_NoRdfuceProfitBuff);
}

}  // namespace

// The owner is kept, so the object can be used again without OnCreate. The m_HasSkillMutex flag in
// the AI system is not touched here; the next UpdateSkillMutexFilter brings it in line with the
// empty list.
void ActorAISkillFilter::Clear() {
    m_TargetList.Clear();
    m_ActorSkillMutexFilter.Clear();
    m_LastSkillTarget.SetInVaild();
}

void ActorAISkillFilter::OnFixedUpdate(int /*elapsedTime*/) {
    UpdateSkillMutexFilter();
}

BattleActor* ActorAISkillFilter::DoFilterSkillTarget(MobaSkill* skill, bool bSeek,
                                                     BattleActor* target) {
    // This must come before m_TargetList is filled, because IsLastTargetValid uses the same list
    // as scratch space. A remembered target that is still valid wins even over the `target` passed
    // in.
    if (IsLastTargetValid(skill)) return m_LastSkillTarget.Get();
    // Without choosing rules, checking `target` alone gives the same answer as checking it among
    // others, and it saves the search. With rules the full list is needed, since a rule may prefer
    // another unit.
    if (target && !HasTargetFilter(*skill)) {  // other targets only matter if it is invalid
        KeepOnly(m_TargetList, target);
        CullTargets(skill, bSeek, m_TargetList);
        if (m_TargetList.Count() > 0) return target;
        // The proposed target failed. Only skills that can be cast without it may go on and look
        // for a replacement.
        if (!skill->GetSkillData().IsCanCastNotTarget()) return nullptr;
    }
    m_TargetList.Clear();
    m_Owner->GetAISystem()->m_ActorAIVision->GetEnemyActorsByAreaType(
        FindActorAreaType::WARINING_AREA, m_TargetList, BattleActorType::ACTORTYPE_MAX,
        SkillUtils::GetLegionTypeFromSkillTargetType(skill->GetSkillTargetType()), skill);
    // The search may not return the proposed target, for example if it is outside the area. It is
    // added so that it goes through the same checks as the rest, and the Contains test avoids a
    // duplicate.
    if (target && !m_TargetList.Contains(target)) m_TargetList.Add(target);
    CullTargets(skill, bSeek, m_TargetList);
    // The choosing rules run after the checks. In the other order a rule such as lowest health
    // could keep a single unit that the checks then remove, leaving no target although others were
    // usable.
    DoSkillTargetFilter(skill, m_TargetList);
    if (m_TargetList.Count() == 0) return nullptr;
    // If the proposed target survived, it is returned even when another unit is nearer. It is not
    // remembered in m_LastSkillTarget; only the nearest unit found below is.
    if (target && m_TargetList.Contains(target)) return target;
    if (target && !skill->GetSkillData().IsCanCastNotTarget()) return nullptr;

    const bool ignoreX = SkillUtils::IsIgnorePositionX(skill);
    const auto distance = [&](const BattleActor* actor) {
        return BattleUtils::GetBattleActorDistanceSq(m_Owner, actor, ignoreX);
    };
    // Only a strictly smaller distance replaces the current choice, so between equally near units
    // the order left by the rules decides.
    BattleActor* nearest = m_TargetList[0];
    for (BattleActor* actor : m_TargetList)
        if (distance(actor) < distance(nearest)) nearest = actor;
    m_LastSkillTarget = nearest;
    return nearest;
}

/// Keeps valid targets. Each is checked on its own.
void ActorAISkillFilter::CullTargets(MobaSkill* skill, bool bSeek, Targets& targetList) const {
    // Seeking replaces the casting range with the owner's warning radius, because the unit can
    // still walk up to the target. The type, status and GetAICastMinDistance checks apply in both
    // modes.
    const SkillTargetType targetType = skill->GetSkillTargetType();
    targetList.Retain([&](const BattleActor* actor) {
        return SkillUtils::IsSkillTargetConditions(targetType, m_Owner, actor) &&
               SkillUtils::IsAttackTargetMoveType(skill, actor);
    });
    if (bSeek)
        DoSkillSeekTargetMaxDistanceCull(skill, targetList);
    else
        DoSkillDistanceCull(skill, targetList);
    SkillUtils::DoSkillTargetStatusCull(skill, targetList,
                                        skill->GetSkillData().GetSkillCastMutexType());
    DoSkillTargetMinDistanceCull(skill, targetList);
}

bool ActorAISkillFilter::IsLastTargetValid(MobaSkill* skill) {
    // Only skills with the SKLLAREA condition reuse their last target. For others this returns
    // false at once and leaves m_TargetList alone.
    const MobaSkillData& data = skill->GetSkillData();
    BattleActor* last = m_LastSkillTarget.Get();
    if (data.GetLastTargetCondType() != SkillLastTargetCondType::SKILLLASTTARGETCONDTYPE_SKLLAREA ||
        !last || !m_Owner->GetAISystem()->m_ActorAIVision->IsTargetValid(last))
        return false;
    KeepOnly(m_TargetList, last);
    // The status check runs with SKILLCASTMUTEX_NONE here, whereas CullTargets passes the mutex
    // type of the skill.
    SkillUtils::DoSkillTargetStatusCull(skill, m_TargetList,
                                        SkillCastMutexType::SKILLCASTMUTEX_NONE);
    // Squared distances are compared, and the target's radius is not subtracted. With an attack
    // distance of 500, a target of radius 80 at 540 fails here (291600 > 250000), while
    // DoSkillDistanceCull would accept its gap of 460.
    const int64_t distance = BattleUtils::GetBattleActorDistanceSq(m_Owner, last);
    return m_TargetList.Count() > 0 && distance >= Square(data.GetAttackMinDistance()) &&
           distance <= Square(data.GetAttackDistance());
}

// Both limits are inclusive and refer to the gap up to the target's edge. With an attack distance
// of 500, a target of radius 80 can be at a distance of up to 580.
void ActorAISkillFilter::DoSkillDistanceCull(MobaSkill* mobaSkill, Targets& targetList) const {
    const MobaSkillData& data = mobaSkill->GetSkillData();
    const bool ignoreX = SkillUtils::IsIgnorePositionX(mobaSkill);
    targetList.Retain([&](const BattleActor* actor) {
        const int gap = EdgeDistance(*m_Owner, *actor, ignoreX);
        return gap >= data.GetAttackMinDistance() && gap <= data.GetAttackDistance();
    });
}

void ActorAISkillFilter::DoSkillSeekTargetMaxDistanceCull(MobaSkill* skill,
                                                          Targets& targetList) const {
    // There is no lower limit here, so a target that is too close for casting can still be sought.
    const int maxDistance = m_Owner->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_WARNRADIUS);
    const bool ignoreX = SkillUtils::IsIgnorePositionX(skill);
    targetList.Retain([&](const BattleActor* actor) {
        return EdgeDistance(*m_Owner, *actor, ignoreX) <= maxDistance;
    });
}

void ActorAISkillFilter::DoSkillTargetMinDistanceCull(MobaSkill* skill, Targets& targetList) const {
    // Despite the method's name this is an upper limit: the unit casts on its own only when the
    // target is at most this far away. Values below 1 switch the limit off. The target's radius is
    // not subtracted, unlike in EdgeDistance.
    const int maxDistance = skill->GetSkillData().GetAICastMinDistance();
    if (maxDistance < 1) return;
    targetList.Retain([&](const BattleActor* actor) {
        return BattleUtils::GetBattleActorDistance(m_Owner, actor) <= maxDistance;
    });
}

void ActorAISkillFilter::DoSkillTargetFilter(MobaSkill* skill, Targets& targetList) const {
    // The second rule works on what the first one left. After a rule that keeps a single unit, the
    // second can only confirm, reorder or remove that unit. The loop stops as soon as the list is
    // empty.
    for (int i = 0; i < 2 && targetList.Count() > 0; ++i)
        if (const auto* filter = skill->GetSkillData().GetSkillTargetFilter(i))
            _DoSkillTargetFilterType(skill, filter, targetList);
}

void ActorAISkillFilter::_DoSkillTargetFilterType(MobaSkill* skill,
                                                  const ResSkillTargetFilterExport* filter,
                                                  Targets& targetList) const {
    // The meaning of the parameter depends on the rule: a unit kind, a direction (0 lowest, 1
    // highest), a dispel category, a count or a cost type. A rule type without a case leaves the
    // list unchanged.
    const int param = filter->iParam();
    const bool isHighest = param == 1;
    switch (SkillTargetFilterType{filter->chType()}) {
        case SKILLTARGETFILTERTYPE_ACTORTYPE:
            return FilterByKind(targetList, param);
        case SKILLTARGETFILTERTYPE_HP:
            if (param == 0 || param == 1)
                return FilterByHealth(targetList, *m_Owner, *skill, isHighest);
            LogUtils::LogError("_DoSkillTargetFilterTypeSKILLTARGETFILTERTYPE_HPparamerror:{0}",
                               param);
            // An invalid direction empties the list, so the skill finds no target instead of a
            // random one.
            return targetList.Clear();
        case SKILLTARGETFILTERTYPE_DISTANCE:
            if (param == 0 || param == 1)
                return KeepOnly(targetList,
                                FindExtreme(
                                    targetList, isHighest, [](const BattleActor&) { return true; },
                                    [&](const BattleActor& actor) {
                                        return BattleUtils::GetBattleActorDistanceSq(m_Owner,
                                                                                     &actor);
                                    }));
            LogUtils::LogError(
                "_DoSkillTargetFilterTypeSKILLTARGETFILTERTYPE_DISTANCEparamerror:{0}", param);
            return targetList.Clear();
        case SKILLTARGETFILTERTYPE_SPELLSTEAL:
            return FilterByStolenBuff(targetList, *m_Owner);
        case SKILLTARGETFILTERTYPE_DISPELMAGIC:
            return FilterByDispelledBuff(targetList, *m_Owner, param);
        case SKILLTARGETFILTERTYPE_CYCLONE:
            // The skill needs more than max(param, 1) targets. A parameter of 0 or 1 requires at
            // least two, and 3 requires at least four. If there are enough, the whole list is
            // kept.
            if (targetList.Count() <= std::max(param, 1)) targetList.Clear();
            return;
        case SKILLTARGETFILTERTYPE_RELEASESPECIFICTYPEMAGIC:
            return FilterByCast(targetList, param);
        case SKILLTARGETFILTERTYPE_NOREDUCEPROFIT_BUFF:
            return FilterByHampering(targetList);
    }
}

void ActorAISkillFilter::AddSkillMutexFilter(int skillGroupID, int dura) {
    // Existing marks of the same group are not replaced. Each runs out on its own, so the group
    // stays blocked until the last of them is gone.
    m_ActorSkillMutexFilter.Add({skillGroupID, m_Owner->GetBattle()->GetBattleAccuTime(), dura});
    // ActorAISystem::OnFixedUpdate updates the skill decision only while this flag is set. Without
    // it the new mark might not be removed when its time is up.
    m_Owner->GetAISystem()->m_HasSkillMutex = true;
}

bool ActorAISkillFilter::HasSkillMutexFilter(int skillGroupID) const {
    // Times are not compared here. A mark counts until UpdateSkillMutexFilter removes it, so it
    // can outlast its duration by up to one update.
    for (const ActorSkillMutexFilter& mark : m_ActorSkillMutexFilter)
        if (mark.skillGroupID == skillGroupID) return true;
    return false;
}

void ActorAISkillFilter::UpdateSkillMutexFilter() {
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    m_ActorSkillMutexFilter.Retain([now](const ActorSkillMutexFilter& mark) {
        // A mark set at 1000 for 300 ms is kept at 1299 and removed at 1300. A duration of 0 or
        // less is gone at the next update.
        return now - mark.startMarkTime < mark.markDura;
    });
    m_Owner->GetAISystem()->m_HasSkillMutex = m_ActorSkillMutexFilter.Count() > 0;
}

void ActorAISkillFilter::ActorSkillMutexFilter::State(StateVisitor& visit) const {
    visit("skillGroupID", skillGroupID);
    visit("startMarkTime", startMarkTime);
    visit("markDura", markDura);
}

void ActorAISkillFilter::State(StateVisitor& visit) const {
    // m_TargetList is left out because it is scratch space that is filled anew for each use.
    visit("m_LastSkillTarget", m_LastSkillTarget);
    visit("m_ActorSkillMutexFilter", m_ActorSkillMutexFilter);
}
