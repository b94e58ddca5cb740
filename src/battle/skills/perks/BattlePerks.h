#pragma once

#include <deque>

#include "battle/Names.h"
#include "battle/skills/perks/BattleEffect.h"

/// A granted perk, merged from all rows of one kind, trigger, target and merge group.
struct BattleEffectUnit {
    int effectGroupID = 0;
    GemUseTargetType useTargetType{};
    int battleEffectParams[8] = {};
    int recordParam1 = 0;  ///< damage to the wall that the perk has answered already

    void State(StateVisitor& visit) const;
};

/// The perks of one kind, in the order in which they were granted. They keep their places: a perk
/// may grant others while it runs.
struct BattleEffectUnitSet {
    BattleEffectType effectType{};
    std::deque<BattleEffectUnit> battleEffectUnitList;

    void State(StateVisitor& visit) const;
};
using BattleEffectTriggerGroup = std::deque<BattleEffectUnitSet>;

/// One call of a perk.
struct PerkCall {
    const BattleEffectInput& in;
    BattleEffectOutput& out;
    BattleEffectUnit& unit;
    Battle* battle;

    /// A perk of one kind of skills names that kind first. Those that do without its name ask
    /// Param(), all others Raw().
    int Param(int index) const;
    int Raw(int index) const { return unit.battleEffectParams[index]; }
};

using PerkHandler = void (*)(PerkCall&);
/// None for a kind outside the table.
PerkHandler FindPerkHandler(BattleEffectType kind);

/// What perks remember of a wall.
struct GuardedBase {
    int objectID = 0;
    int immunityDamageCnt = 0;  ///< hits kept off it
    bool isAddFirstLessHpBuff = false;
};
GuardedBase& GetGuardedBase(const BattleActor* base);

/// How often in this battle, for the log.
struct PerkCounts {
    int secKillNum = 0;
    int tpNum = 0;
};
PerkCounts& GetPerkCounts();

/// The player's, dead or alive; none outside a stage.
BattleActor* GetJusticeHero(const Battle* battle);
BattleActor* GetJusticeBase(const Battle* battle);

/// What the player's collections, skins and equipment add when the battle starts. The perks of
/// collections are answered one by one, to be kept in mind for others of their group.
void GrantGrowth(Battle* battle, void (*onCollectionPerk)(int id));
/// The attributes of a perk's row.
void AttachEffectAttr(const ResGemRandomGroupDescExport& row, BattleActor* hero, BattleActor* wall);
