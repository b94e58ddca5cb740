/*
 * Keeps the perks granted for the running battle in the file-wide s_Perks and runs their handlers.
 * A granted id is looked up as a table row, swapped for a stronger collection perk of its group if
 * one was recorded, and merged into a unit found by target, trigger, kind and merge group. Events
 * then reach the units through TriggerEffect, while GetEffectAttr asks those stored under the
 * custom trigger. OnInitBattleEffect has to come before other grants, because it stores the battle
 * that handlers receive and records the replacements that later ids are compared with.
 */
#include "battle/skills/perks/BattleEffect.h"

#include <algorithm>
#include <array>
#include <climits>
#include <vector>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/perks/BattlePerks.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/Gems.h"

namespace {

constexpr int kTriggers = static_cast<int>(BattleEffectTrigger::EFFECT_TRIGGER_MAX);
constexpr int kSkillKinds = static_cast<int>(SkillDescType::SKILL_DESCATTRTYPE_MAX);

using TriggerGroups = std::array<BattleEffectTriggerGroup, kTriggers>;

/// The strongest collection perk of a group.
struct EffectReplaceGroup {
    int iReplaceEffectID = 0;
    int iReplaceGroupLevel = 0;
};

// What the perks of one battle share. Perks bound to a kind of skills are kept apart from the
// rest, so TriggerEffect finds both by index and filters no unit by skill kind.
struct Perks {
    Battle* battle = nullptr;
    TriggerGroups ofOwner;
    std::array<TriggerGroups, kSkillKinds> ofSkills;
    TMap<int, EffectReplaceGroup> replacements;
    std::vector<BasePerkState> bases;
    PerkCounts counts;
};
Perks s_Perks;

/// The perks that answer queries.
BattleEffectTriggerGroup& GetQueryPerks() {
    return s_Perks.ofOwner[static_cast<int>(BattleEffectTrigger::EFFECT_TRIGGER_CUSTOM)];
}

/// Logs an error and returns null for a row with an invalid trigger, skill kind or perk kind.
BattleEffectTriggerGroup* FindGroup(const ResGemRandomGroupDescExport& row) {
    // The unsigned cast turns a negative value into a huge one, so the upper bound below rejects
    // it too: -1 becomes 4294967295.
    const auto trigger = static_cast<uint32_t>(row.chEffectTriggerType());
    const bool isOfSkills =
        static_cast<GemUseTargetType>(row.chTargetType()) == GemUseTargetType::GEM_ATTR_SKILL;
    // A skill kind only when the row targets skills; for other rows this parameter belongs to the
    // handler, so its range is not checked.
    const auto skillKind = static_cast<uint32_t>(row.GetEffectParams(0)->iValue());
    // Rows without a handler are refused here, which is why RunAll, Query and Register call the
    // handler they find without a null check.
    if (trigger >= kTriggers || (isOfSkills && skillKind >= kSkillKinds) ||
        !FindPerkHandler(static_cast<BattleEffectType>(row.chEffectType()))) {
        LogUtils::LogError("no such battle perk:{0}, type:{1}, trigger:{2}", row.iRandomID(),
                           row.chEffectType(), row.chEffectTriggerType());
        return nullptr;
    }
    return &(isOfSkills ? s_Perks.ofSkills[skillKind] : s_Perks.ofOwner)[trigger];
}

// Returns the first element whose field equals the value, or appends a default one with just that
// field set, so the order of granting is kept.
template <class List, class Field>
auto& FindOrAdd(List& list, Field field, auto value) {
    const auto found = std::ranges::find(list, value, field);
    if (found != list.end()) return *found;
    auto& added = list.emplace_back();
    added.*field = value;
    return added;
}

// Additive parameters sum up, others keep the largest value: merging 5 and then 3 gives 8 or 5. A
// new unit starts at 0, so a negative value can only get in by adding.
void MergeParams(BattleEffectUnit& unit, const ResGemRandomGroupDescExport& row) {
    for (int i = 0; i < row.GetEffectParams_Length(); ++i) {
        const GemEffectParamExport& param = *row.GetEffectParams(i);
        int& value = unit.battleEffectParams[i];
        if (param.iIsAddtive() > 0)
            value = (value == INT_MIN ? 0 : value) + param.iValue();
        else
            value = std::max(value, param.iValue());
    }
}

void Run(PerkHandler handler, const BattleEffectInput& input, BattleEffectOutput& output,
         BattleEffectUnit& unit) {
    PerkCall call{input, output, unit, s_Perks.battle};
    handler(call);
}

void RunAll(BattleEffectTriggerGroup& group, const BattleEffectInput& input) {
    if (group.empty()) return;  // fast path: called at every hit
    // Uses indexes and a fresh size() because a handler may grant perks: appending to a deque
    // invalidates iterators but not the references held here. A unit appended to the list being
    // walked is run in the same pass.
    for (size_t i = 0; i < group.size(); ++i) {
        const PerkHandler handler = FindPerkHandler(group[i].effectType);
        auto& units = group[i].battleEffectUnitList;
        for (size_t j = 0; j < units.size(); ++j) {
            BattleEffectOutput ignored;
            Run(handler, input, ignored, units[j]);
        }
    }
}

/// Adds the attributes of a collection's perk. Only these perks replace weaker ones of their group.
void RememberCollectionPerk(int id) {
    const auto* row = BattleRowOf<ResGemRandomGroupDescExport>(id);
    if (!row) return;
    // Done before the level check, so a perk too weak to be recorded still gives its attributes.
    AttachEffectAttr(*row, GetJusticeHero(s_Perks.battle), GetJusticeBase(s_Perks.battle));
    EffectReplaceGroup* existing = s_Perks.replacements.Find(row->iReplaceGroupID());
    // On equal levels the one recorded first stays.
    if (existing && existing->iReplaceGroupLevel >= row->iReplaceGroupLevel()) return;
    s_Perks.replacements.Set(row->iReplaceGroupID(), {id, row->iReplaceGroupLevel()});
}

}  // namespace

BattleActor* GetJusticeHero(const Battle* battle) {
    return battle ? BattleUtils::GetBaseByLegionType(battle, LegionType::LEGION_JUSTICE,
                                                     BattleActorType::HERO)
                  : nullptr;
}

BattleActor* GetJusticeBase(const Battle* battle) {
    return battle ? BattleUtils::GetBaseByLegionType(battle, LegionType::LEGION_JUSTICE,
                                                     BattleActorType::BASE)
                  : nullptr;
}

PerkCounts& GetPerkCounts() {
    return s_Perks.counts;
}

// Creates the wall's record on first use. The records are in a vector, so a reference may dangle
// once another wall gets its record.
BasePerkState& GetBasePerkState(const BattleActor* base) {
    return FindOrAdd(s_Perks.bases, &BasePerkState::objectID, base->GetObjectID());
}

// For a perk on skills, Param(0) reads slot 1 and Param(2) reads slot 3; for others, Param and Raw
// agree.
int PerkCall::Param(int index) const {
    return Raw(index + (unit.useTargetType == GemUseTargetType::GEM_ATTR_SKILL ? 1 : 0));
}

void BattleEffect::OnInitBattleEffect(Battle* battle) {
    // Stored first, as RememberCollectionPerk finds the hero and the wall through it.
    s_Perks.battle = battle;
    const BattleSceneParams& scene = battle->GetCreateParams()->stSceneParams;
    // Has to precede the scene's ids, which can only be replaced by collection perks already
    // recorded.
    GrantGrowth(battle, RememberCollectionPerk);
    AddBattleEffect(scene.InitGemAttrs);
    AddBattleEffect(scene.InitHalidomIDs);
}

void BattleEffect::AddBattleEffect(std::span<const int32_t> ids) {
    for (const int id : ids) {
        const ResGemRandomGroupDescExport* row =
            id == 0 ? nullptr : BattleRowOf<ResGemRandomGroupDescExport>(id);
        if (!row) continue;
        int replaceID = 0;
        // The replacement got its attributes when it was recorded, so only a perk that stays
        // itself gets them here.
        if (GetReplaceEffectID(id, replaceID))
            row = BattleRowOf<ResGemRandomGroupDescExport>(replaceID);
        else
            AttachEffectAttr(*row, GetJusticeHero(s_Perks.battle), GetJusticeBase(s_Perks.battle));
        Register(*row);
    }
}

void BattleEffect::Register(const ResGemRandomGroupDescExport& row) {
    if (row.chEffectType() == 0) return;  // only has attributes
    BattleEffectTriggerGroup* group = FindGroup(row);
    if (!group) return;
    const auto kind = static_cast<BattleEffectType>(row.chEffectType());
    auto& set = FindOrAdd(*group, &BattleEffectUnitSet::effectType, kind);
    auto& unit =
        FindOrAdd(set.battleEffectUnitList, &BattleEffectUnit::effectGroupID, row.iEffectGroupID());
    unit.useTargetType = static_cast<GemUseTargetType>(row.chTargetType());
    MergeParams(unit, row);
    // Updated before the handler runs below, because GetEffectAttr answers with defaults while
    // this is false.
    s_HasQueryPerks = !GetQueryPerks().empty();
    if (static_cast<BattleEffectTrigger>(row.chEffectTriggerType()) !=
        BattleEffectTrigger::EFFECT_TRIGGER_ATTACH)
        return;
    // Happens at each grant, so a second row merged into the same unit calls the handler again
    // with the merged parameters. The attacker is null when there is no hero.
    BattleEffectOutput ignored;
    Run(FindPerkHandler(kind), {.attacker = GetJusticeHero(s_Perks.battle)}, ignored, unit);
}

// Runs the general perks first, then those bound to the input's skill kind. An input that leaves
// the kind unset selects index 0.
void BattleEffect::TriggerEffect(BattleEffectTrigger trigger, const BattleEffectInput& input) {
    const auto index = static_cast<uint32_t>(trigger);
    const auto skillKind = static_cast<uint32_t>(input.skillDescType);
    if (index >= kTriggers) return;
    RunAll(s_Perks.ofOwner[index], input);
    if (skillKind < kSkillKinds) RunAll(s_Perks.ofSkills[skillKind][index], input);
}

// Searches just the general perks, so one bound to a kind of skills gives no answer here. Without
// a matching kind the defaults are returned.
BattleEffectOutput BattleEffect::Query(const BattleEffectInput& input) {
    BattleEffectOutput output;
    auto& group = GetQueryPerks();
    const auto set =
        std::ranges::find(group, input.battleEffectType, &BattleEffectUnitSet::effectType);
    if (set == group.end()) return output;
    const PerkHandler handler = FindPerkHandler(input.battleEffectType);
    auto& units = set->battleEffectUnitList;
    for (size_t i = 0; i < units.size(); ++i) Run(handler, input, output, units[i]);
    return output;
}

// Only a strictly higher level replaces: against a recorded level 3, a level 2 row is replaced and
// a level 3 row is kept. replaceID is written only when the result is true.
bool BattleEffect::GetReplaceEffectID(int id, int& replaceID) {
    const auto* row = BattleRowOf<ResGemRandomGroupDescExport>(id);
    const EffectReplaceGroup* group =
        row ? s_Perks.replacements.Find(row->iReplaceGroupID()) : nullptr;
    if (!group || row->iReplaceGroupLevel() >= group->iReplaceGroupLevel) return false;
    replaceID = group->iReplaceEffectID;
    return true;
}

// The flag is cleared along with the perks, since the two must agree.
void BattleEffect::ResetState() {
    s_Perks = {};
    s_HasQueryPerks = false;
}

void BattleEffect::State(StateVisitor& visit) {
    visit("ofOwner", s_Perks.ofOwner);
    visit("ofSkills", s_Perks.ofSkills);
    for (const BasePerkState& base : s_Perks.bases) {
        visit("immunityDamageCnt", base.immunityDamageCnt);
        visit("isAddFirstLessHpBuff", base.isAddFirstLessHpBuff);
    }
}

void BattleEffectUnit::State(StateVisitor& visit) const {
    visit("effectGroupID", effectGroupID);
    visit("battleEffectParams", battleEffectParams);
    visit("recordParam1", recordParam1);
}

void BattleEffectUnitSet::State(StateVisitor& visit) const {
    visit("effectType", effectType);
    visit("battleEffectUnitList", battleEffectUnitList);
}
