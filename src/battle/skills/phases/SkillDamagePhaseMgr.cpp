/*
 * Finds the actors or skill fields that a phase reaches and applies the effects of the phase's
 * row. DoSearchTarget first tries ListTeamMembers, which serves target types that name whole
 * teams; for the others FindInArea collects actors by shape, and a filter then removes the
 * unsuitable ones. PhaseArea works out sizes and centres for both actors and fields, so the two
 * searches share their geometry. The effect methods do not depend on a search having run: DoEffect
 * checks its single target again by itself.
 */
#include "battle/skills/phases/SkillDamagePhaseMgr.h"

#include "base/MathUtils.h"
#include "base/QuaternionD4.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/phases/SkillField.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"

namespace {

using enum SkillTargetType;

void AddAlive(const BattleTeam& team, BattleActorType type, TList<BattleActor*>& list) {
    for (BattleActor* member : team.GetMember(type))
        if (member->IsALive()) list.Add(member);
}

/// Converts an offset in an area, whose z axis points along `dir`, to an offset on the map.
LogicVector3 Turned(const LogicVector3& dir, const LogicVector3& v) {
    return QuaternionD4Extension::RotateVec(QuaternionD4::DefaultDir.getRotationTo(dir), v);
}

/// A phase's area, placed by a node's search. rangeCoefficient does not shift a circle's centre.
struct PhaseArea {
    const ResSkillPhaseDescExport& phase;
    const PhaseSearch& search;

    int P(int index) const { return phase.GetAreaParam(index); }
    // Negative coefficients count as 0, so an area can grow but not shrink. A value of 300 with a
    // coefficient of 2000 becomes 360. The product is taken in 64 bits to keep it from
    // overflowing.
    int Grown(int value) const {
        const int64_t coefficient = std::max(search.rangeCoefficient, 0);
        return value + static_cast<int>(value * coefficient / 10000);
    }
    // The offset is added after the growth and is not enlarged itself: 400 with a coefficient of
    // 5000 and an offset of 50 gives 650.
    int Radius() const { return Grown(P(0)) + search.offset_Radius; }
    int Width() const { return Grown(P(0)); }
    // A length from the search replaces the row's length and also turns the offset off. With a row
    // length of 800, an offset of 50 and no growth the result is 850; with param1 at 1000 it is
    // 1000.
    int Length() const {
        const int length = search.param1 > 0 ? search.param1 : P(1);
        return Grown(length) + (search.param1 > 0 ? 0 : search.offset_Radius);
    }
    LogicVector3 CircleCenter() const {
        return search.center + Turned(search.dir, {P(2), 0, P(3)});
    }
    // The shift grows along with the size, which keeps the near edge in place. A length of 1000
    // shifted by 500 starts at the search centre, and so does the enlarged 1200 shifted by 600.
    LogicVector3 RectCenter() const {
        return search.center + Turned(search.dir, {Grown(P(2)), 0, Grown(P(3))});
    }
};

}  // namespace

// Returns true if the type is one of those handled here, even when nobody was added; false means
// that an area search is needed. DoSearchTarget returns at once on true, so these members are only
// checked for being alive, not for stealth or selectability.
bool SkillDamagePhaseMgr::ListTeamMembers(SkillTargetType type, BattleActor* owner,
                                          BattleActor* target, TList<BattleActor*>& targetList) {
    const auto addOtherLegions = [&](BattleActorType kind) {
        for (const BattleTeam* team : owner->GetBattle()->GetTeamList())
            if (team->GetLegionType() != owner->GetLegionType()) AddAlive(*team, kind, targetList);
        return true;
    };
    const auto addTargetLegion = [&](bool withDogfaces) {
        // Without a target there is no legion to list. The type still counts as handled, so no
        // area search follows.
        const auto* teams = target ? BattleUtils::GetTeamListByLegionType(owner->GetBattle(),
                                                                          target->GetLegionType())
                                   : nullptr;
        if (!teams) return true;
        for (const BattleTeam* team : *teams) {
            AddAlive(*team, BattleActorType::HERO, targetList);
            if (withDogfaces) AddAlive(*team, BattleActorType::DOGFACE, targetList);
        }
        return true;
    };
    switch (type) {
        case SKILL_TARGETTYPE_ALLTARGETLEGIONHERO:
            return addTargetLegion(false);
        case SKILL_TARGETTYPE_ALLTARGETLEGIONHERODOGFACE:
            return addTargetLegion(true);
        case SKILL_TARGETTYPE_ALLTARGETTEAMHERO:
            if (target && target->GetBattleTeam())
                AddAlive(*target->GetBattleTeam(), BattleActorType::HERO, targetList);
            return true;
        case SKILL_TARGETTYPE_CASTERHOLEGIONALLHERO:
            return addOtherLegions(BattleActorType::HERO);
        case SKILL_TARGETTYPE_ALLENEMYTOWER:
            return addOtherLegions(BattleActorType::TOWER);
        default:
            return false;
    }
}

// ALLTARGETLEGIONACTOR depends on the target's legion, so the area search takes in all legions and
// leaves the choice to the filter in DoSearchTarget.
TeamLegionType SkillDamagePhaseMgr::SearchedLegions(SkillTargetType type) {
    return type == SKILL_TARGETTYPE_ALLTARGETLEGIONACTOR
               ? TeamLegionType::LEGION_ALLL
               : SkillUtils::GetLegionTypeFromSkillTargetType(type);
}

void SkillDamagePhaseMgr::DoSearchTarget(const SkillDataCopy* skillDataCopy,
                                         const ResSkillPhaseDescExport& resSkillPhaseDesc,
                                         BattleActor* owner, const PhaseSearch& search,
                                         TList<BattleActor*>& targetList) {
    const auto type = static_cast<SkillTargetType>(resSkillPhaseDesc.chTargetType());
    if (ListTeamMembers(type, owner, search.target, targetList)) return;
    FindInArea(resSkillPhaseDesc, owner, search, targetList);
    // Added before the filter, so the search's target has to meet the same conditions as the
    // others. The Contains check keeps it from being listed twice.
    if (resSkillPhaseDesc.chHasContainTarget() > 0 && search.target &&
        !targetList.Contains(search.target))
        targetList.Add(search.target);

    BattleActor* referred = SkillUtils::GetSkillTargetOwner(type, owner, search.target);
    const MobaSkill* skill = skillDataCopy ? owner->GetSkillByID(skillDataCopy->iSkillID) : nullptr;
    // The order matters: the type condition comes first, and the stealth test uses `referred` only
    // for actors that passed it. Without skill data the check of attackable actor types is
    // skipped.
    targetList.Retain([&](BattleActor* actor) {
        return SkillUtils::IsSkillTargetConditions(type, referred, actor) && actor->CanBeSelect() &&
               (!skillDataCopy || BattleActorUtils::IsCanAtkTargetByType(
                                      skillDataCopy->skillAtkActorType, actor, skill)) &&
               (resSkillPhaseDesc.chStealth() > 0 ||
                !actor->IsInStealthByView(referred->GetLegionType())) &&
               (resSkillPhaseDesc.chIsSearchStasisTrap() > 0 || !actor->IsStasisTrap());
    });
}

void SkillDamagePhaseMgr::FindInArea(const ResSkillPhaseDescExport& phase, BattleActor* owner,
                                     const PhaseSearch& search, TList<BattleActor*>& targetList) {
    const PhaseArea area{phase, search};
    const TeamLegionType legions =
        SearchedLegions(static_cast<SkillTargetType>(phase.chTargetType()));
    const int tag = static_cast<int>(legions);
    const int team = static_cast<int>(owner->GetTeamType());
    Battle* battle = owner->GetBattle();
    switch (static_cast<SkillPointAreaType>(phase.chAreaType())) {
        // Without an area the legion decides: friendly phases take the owner and enemy ones the
        // search's target. Other legions add nobody.
        case SkillPointAreaType::SKILLPOINTAREA_NONE:
            if (legions == TeamLegionType::LEGION_FRIEND) targetList.Add(owner);
            if (legions != TeamLegionType::LEGION_ENEMY) break;
            if (search.target)
                targetList.Add(search.target);
            else
                LogUtils::LogError("空放技能 阶段表未配置区域");
            break;
        case SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE:
            BattleMapUtils::FindMapActorsByRect(targetList, battle, area.RectCenter(), search.dir,
                                                area.Width(), area.Length(), team, tag, true);
            break;
        case SkillPointAreaType::SKILLPOINTAREA_CIRCLE:
            BattleMapUtils::FindMapActorsByCircle(targetList, battle, area.CircleCenter(),
                                                  area.Radius(), team, tag, true);
            break;
        case SkillPointAreaType::SKILLPOINTAREA_CIRCULAR:
            // The sector starts at the search centre itself, without the row's shift, because the
            // second parameter is its angle here. The angle is not enlarged.
            BattleMapUtils::FindMapActorsByCircular(targetList, battle, search.center, search.dir,
                                                    area.Radius(), area.P(1), team, tag, true);
            break;
        default:
            break;
    }
}

void SkillDamagePhaseMgr::DoSearchSkillField(const ResSkillPhaseDescExport& resSkillPhaseDesc,
                                             BattleActor* owner, const PhaseSearch& search,
                                             TList<SkillField*>& targetList) {
    // Fields are searched without the enlargement, while offset_Radius and param1 still count.
    // PhaseArea keeps a reference to this copy, so the copy has to outlive it.
    PhaseSearch unscaledSearch = search;
    unscaledSearch.rangeCoefficient = 0;
    const PhaseArea area{resSkillPhaseDesc, unscaledSearch};
    const auto isWithin = [&](const LogicVector3& center, const SkillField& field) {
        // Squared in 64 bits, since a radius of 50000 gives 2500000000, which is more than an int
        // holds.
        const int64_t radius = area.Radius();
        return BattleUtils::GetPositionDistanceSq(center, field.GetStartPos()) <= radius * radius;
    };
    const auto isInside = [&](const SkillField& field) {
        switch (static_cast<SkillPointAreaType>(resSkillPhaseDesc.chAreaType())) {
            case SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE: {
                // The rectangle is extended by the field's first shape parameter, so a field can
                // count although its start position lies slightly outside. The circle and the
                // sector test the start position alone.
                const int edge = field.GetDesc()->GetShapeParam(0);
                return MathUtils::InRect(field.GetStartPos(), area.RectCenter(), unscaledSearch.dir,
                                         area.Width() + edge, area.Length() + 2 * edge);
            }
            case SkillPointAreaType::SKILLPOINTAREA_CIRCLE:
                return isWithin(area.CircleCenter(), field);
            case SkillPointAreaType::SKILLPOINTAREA_CIRCULAR: {
                LogicVector3 toField = field.GetStartPos() - unscaledSearch.center;
                toField.NormalizeD4();
                // The cosine falls as the angle grows, so a larger dot product means a smaller
                // angle. With an angle of 120, a field may lie up to 60 to either side of the
                // direction.
                return isWithin(unscaledSearch.center, field) &&
                       LogicVector3::DotD4(toField, unscaledSearch.dir) >=
                           MathUtils::CosD4(area.P(1) / 2);
            }
            // Phases without an area find no fields.
            default:
                return false;
        }
    };
    for (SkillField* field : owner->GetBattle()->GetSkillMgr()->GetActiveSkillField())
        if (field->IsActive() && isInside(*field)) targetList.Add(field);
}

// --- effects ---

namespace {

// The cast to an unsigned byte lets one comparison cover both ends: -1 becomes 255 and is refused
// like any type that is too large.
bool IsValidType(const ResSkillEffectExport& effect) {
    return static_cast<uint8_t>(effect.chEffectType()) <
           static_cast<uint8_t>(SkillEffectType::SET_MAX);
}

}  // namespace

// Returns false only if there is a target and it does not fit the phase's target type; without a
// target the check is skipped. An invalid or unhandled effect is logged and the remaining ones
// still run, so true does not mean that each effect worked. The effects share one outParam.
bool SkillDamagePhaseMgr::DoEffect(const SkillEffectInParam& input, SkillEffectOutParam& outParam) {
    const ResSkillPhaseDescExport& phase = *input.skillPhaseDesc;
    const auto type = static_cast<SkillTargetType>(phase.chTargetType());
    if (input.targetActor &&
        !SkillUtils::IsSkillTargetConditions(
            type, SkillUtils::GetSkillTargetOwner(type, input.castActor, input.targetActor),
            input.targetActor))
        return false;
    for (int i = 0; i < phase.GetSkillEffect_Length(); ++i) {
        const ResSkillEffectExport& effect = *phase.GetSkillEffect(i);
        if (!IsValidType(effect))
            LogUtils::LogError("PhaseDoEffectoutofarray:{0},id:{1}", effect.chEffectType(),
                               phase.iResID());
        else if (!SkillEffect::DoEffect(effect, input, outParam) &&
                 effect.chEffectType() != SkillEffectType::SKILLEFFECT_NONE)
            LogUtils::LogError("阶段效果无handler:id{0}", effect.chEffectType());
    }
    return true;
}

// Runs only the effects of type OPDEADBODY and passes over the other valid ones without logging.
void SkillDamagePhaseMgr::DoEffect_DeadBody(const SkillDataCopy* skillDataCopy,
                                            const ResSkillPhaseDescExport& resSkillPhaseDesc,
                                            BattleActor* owner, int iDeadBodyObjectID) {
    SkillEffectInParam input;
    input.skillPhaseDesc = &resSkillPhaseDesc;
    // The owner is both caster and target, and the body is known only by its object ID.
    input.castActor = input.targetActor = owner;
    input.skillDataCopy = skillDataCopy;
    input.iDeadBodyObjectID = iDeadBodyObjectID;
    // Needed for the call only: the effects of the row share it, and it is dropped at the end.
    SkillEffectOutParam output;
    for (int i = 0; i < resSkillPhaseDesc.GetSkillEffect_Length(); ++i) {
        const ResSkillEffectExport& effect = *resSkillPhaseDesc.GetSkillEffect(i);
        if (!IsValidType(effect))
            LogUtils::LogError("PhaseDoEffect_DeadBodyoutofarray:{0},id:{1}", effect.chEffectType(),
                               resSkillPhaseDesc.iResID());
        else if (effect.chEffectType() == SkillEffectType::OPDEADBODY)
            SkillEffect::DoEffect(effect, input, output);
    }
}
