#pragma once

#include <deque>

#include "battle/Fwd.h"
#include "battle/skills/perks/BattleEffect.h"

/// A granted perk, merged from all rows of the same kind, trigger, target and merge group.
struct BattleEffectUnit {
    int effectGroupID = 0;
    GemUseTargetType useTargetType{};
    int battleEffectParams[8] = {};
    int recordParam1 = 0;  ///< damage to the wall to which the perk has already reacted

    void State(StateVisitor& visit) const;
};

/// The perks of one kind, in the order in which they were granted. A deque, as perks must not move
/// in memory: a running perk may grant others.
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

    /// Returns a parameter. Perks for one kind of skills have that kind as their first parameter;
    /// Param() skips it, Raw() does not.
    int Param(int index) const;
    int Raw(int index) const { return unit.battleEffectParams[index]; }
};

using PerkHandler = void (*)(PerkCall&);
/// Null for an unknown kind.
PerkHandler FindPerkHandler(BattleEffectType kind);

/// State that perks keep per wall.
struct BasePerkState {
    int objectID = 0;
    int immunityDamageCnt = 0;  ///< number of blocked hits
    bool isAddFirstLessHpBuff = false;
};
BasePerkState& GetBasePerkState(const BattleActor* base);

/// Counters of the running battle, for the log.
struct PerkCounts {
    int secKillNum = 0;
    int tpNum = 0;
};
PerkCounts& GetPerkCounts();

/// The first hero and the first wall of the players' legion, dead or alive; null if there is none.
BattleActor* GetJusticeHero(const Battle* battle);
BattleActor* GetJusticeBase(const Battle* battle);

/// Grants what the player's collections, skins and equipment add at the start of a battle. Calls
/// `onCollectionPerk` for each perk of a collection.
void GrantGrowth(Battle* battle, void (*onCollectionPerk)(int id));
/// Adds the attributes of a perk's row.
void AttachEffectAttr(const ResGemRandomGroupDescExport& row, BattleActor* hero, BattleActor* wall);
