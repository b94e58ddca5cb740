/*
 * Declares the names of enumerations and rows so that headers can use them without including their
 * definitions. The enumerations stand in MobaResDBMeta and the rows in the global namespace; a
 * declaration in the wrong namespace would silently create another type. Each enumeration gives
 * its underlying type, which is enough to store it, pass it by value and cast it, while the rows
 * are incomplete and serve only for pointers and references. The groups follow the headers with
 * the definitions, so a type that moves to another header should move here as well.
 */
#pragma once

/// Forward declarations of rows and enumerations for headers of the battle and its display. For
/// their definitions, include the headers named here.

#include <cstdint>

namespace MobaResDBMeta {
// tables/Enumerations.h
enum class ResDataSet : int32_t;
// The underlying type must be the same as in the definition, or the compiler rejects the two. The
// names of the values are unknown until the definition is included, so a header can store such a
// value but not compare it with a named one.
enum class ResMoneyAddType : int32_t;
enum class SkillEffectDoDamageType : int32_t;
// Comes from Enumerations.h, although the types below that begin with Buff are in Buffs.h.
enum class BuffEndType : int32_t;
enum class BarracksType : int32_t;
enum class GoldMineMiningType : int32_t;
enum class RepaireCostType : int32_t;
enum class ResTeamRuneAttrType : int32_t;
enum class SoulCharacterType : int32_t;

// tables/battle/Attributes.h
enum class ResAttrType : int32_t;
enum class ATTRADDTYPE : int32_t;
enum class ResSkillAttrType : int32_t;
enum class SkillDescType : int32_t;
enum class BattleEffectType : int32_t;

// tables/battle/BattleTypes.h
enum class BattleActorType : int32_t;
enum class SkillAttackType : int32_t;
enum class ResActorMoveType : int32_t;
enum class ResActrorAITargetType : int32_t;
enum class LegionType : int32_t;
enum class TeamLegionType : int32_t;
enum class BattleTeamType : int32_t;
enum class BattleTeamGroupType : int32_t;
enum class RaceType : int32_t;
enum class BattleSceneType : int32_t;
enum class BattleLevelType : int32_t;
// The spelling is part of the type's name: changed only here, it would declare a second type that
// nothing defines, and the error would show up where the two meet.
enum class BattleRusult : int32_t;
enum class NightDayType : int32_t;
enum class EquipBarType : int32_t;

// tables/battle/Buffs.h
enum class BuffPropertyType : int32_t;
enum class BuffPropertySubType : int32_t;
enum class BuffMergeType : int32_t;
enum class BuffEffectTrigType : int32_t;
enum class BuffAttachEffectType : int32_t;
enum class BuffEffectType : int32_t;
enum class BuffEventTrigType : int32_t;
enum class BUFFACTION : int32_t;

// tables/battle/CombatConstants.h
enum class PRDFlag : int32_t;

// tables/battle/Monsters.h
enum class BattleActorSubType : int32_t;
enum class BattleActorSummonedType : int32_t;
enum class ResWeaponType : int32_t;
enum class AIAttackType : int32_t;
enum class MonsterLevel : int32_t;

// tables/battle/SkillFields.h
enum class SkillFieldType : int32_t;
enum class SkillFieldRemoveEventType : int32_t;

// tables/battle/SkillTypes.h
enum class SkillType : int32_t;
enum class SkillSubType : int32_t;
enum class SkillBarType : int32_t;
enum class SkillElementType : int32_t;
enum class SkillDmgType : int32_t;
enum class RaceSkillType : int32_t;
enum class SkillAtkActorType : int32_t;
enum class SkillTargetType : int32_t;
enum class SkillDistanceType : int32_t;
enum class SkillPointType : int32_t;
enum class SkillPointAreaType : int32_t;
enum class SkillAreaType : int32_t;
enum class SkillInputOpType : int32_t;
enum class SkillCooldownType : int32_t;
enum class SkillCDStartType : int32_t;
enum class SkillCostType : int32_t;
enum class SkillEnergyPointChargingTriggerType : int32_t;
enum class SkillEnergyPointChargingDisplayType : int32_t;
enum class SkillCtrCastType : int32_t;
enum class SkillBattleCastType : int32_t;
enum class SkillTrigCastType : int32_t;
enum class SkillTrigCastCondType : int32_t;
enum class SkillCastMutexType : int32_t;
enum class SkillBeforeRollType : int32_t;
enum class SkillBeforeRollMoveFaceType : int32_t;
enum class SkillAttkRollBuffType : int32_t;
enum class SkillPassiveBreakType : int32_t;
enum class SkillAutoBreakType : int32_t;
enum class SkillAutoBreakBehaviType : int32_t;
enum class SkillAIControlType : int32_t;
enum class SkillAICastType : int32_t;
enum class SkillLastTargetCondType : int32_t;

// tables/growth/Gems.h
enum class GemUseTargetType : int32_t;
// Defined with the gems, while BattleEffectType is defined with the attributes; code that needs
// the values of both needs both headers.
enum class BattleEffectTrigger : int32_t;

// tables/growth/GiftBags.h
enum class CardQualityType : int32_t;

// tables/lobby/LevelOfDetail.h
enum class LODType : int32_t;
enum class LODEffectType : int32_t;
enum class LODTargetType : int32_t;

}  // namespace MobaResDBMeta

// tables/battle/BattleShop.h
class PassivePreconditionExport;
class BattleShopDescExport;

// tables/battle/Buffs.h
class ResBuffEffectExport;
// Has no entry in TableLists.h, so it is not loaded as a table of its own there, unlike
// ResBuffDescExport below.
class ResBuffEventExport;
class ResBuffDescExport;

// tables/battle/CombatConstants.h
class ResAttackArmorDescExport;
class ResBattleSettingDescExport;

// tables/battle/Heroes.h
class ResHeroDescExport;

// tables/battle/Monsters.h
class MonsterDeadEventDescExport;
class ResMobaMonsterDescExport;

// tables/battle/SkillFields.h
class SkillFieldTriggerEffectExport;
class ResMobaSkillFieldExport;

// tables/battle/SkillPhases.h
class ResSkillEffectExport;
class ResSkillPhaseDescExport;

// tables/battle/Skills.h
class ResSkillCostExport;
// This and the next two have no entry in TableLists.h either; ResSkillDescExport has one.
class ResSkillTargetCullExport;
class ResSkillTargetFilterExport;
class ResSkillDescExport;

// tables/battle/Stages.h
class ResMobaSceneDescExport;

// tables/growth/Gems.h
class ResGemRandomGroupDescExport;

// tables/growth/HeroSkins.h
class ResSystemHeroSkinDescExport;

// tables/growth/SkillUpgrades.h
class ResSkillUpgradeDescExport;

// tables/lobby/LevelOfDetail.h
class ResLODSetDescExport;
