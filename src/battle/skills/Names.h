/*
 * Declares the names of the classes and structs for skills, damage, buffs and battle perks, plus a
 * few from other folders, and defines none of them. A header that handles these types by pointer
 * or reference can include this list instead of their full definitions, which keeps headers from
 * including each other in a circle. Code that creates an object, reads a member or needs a size
 * must still include the definition.
 */
#pragma once

// Classes of skills, damage and buffs.

// Graphs of skills, and what runs them
class BaseNode;
// Repeating a declaration is legal, so this list can be included together with another that has
// the same names. An entry whose class has been renamed still compiles, as it then declares a type
// that nothing defines.
class BaseNodeTemplate;
class BattleObjectPoolMgr;
class FlowTemplate;
class FlowTemplateMgr;
class OnePointNode;
class RuntimeFlowBase;
class SkillRunTimeFlow;
class SocketOutput;
class TwoPointNode;
class VarBase;
class VarBattleActor;
class VarBattleActorList;
class VarContainer;
class VarFlyInfo;
class VarInt;
class VarPosition;
class VarString;
struct AvatarCustomResNodeTemplate;
struct AvatarCustomResNodeTemplates;
struct FlowNodeEventOutParam;
struct FlowNodeEventParam;
struct FlowPreLoadResInfo;
struct FlyInfo;
struct NodeKind;
struct OnePointNodeInfo;
struct RuntimeFlowParam;
struct TwoPointNodeInfo;
struct VarDictionary;

// Learned skills and running casts
class ActorUnique;
class ActorUniqueMgr;
class BattleActorSkillMgr;
class BattleActorSkillSystem;
class EnergySkillData;
class MobaSkill;
class MobaSkillAttr;
class MobaSkillData;
class MobaSkillRunStatus;
class SkillAttkRollBuff;
class SkillAvatar;
class SkillCDData;
class SkillMgr;
class SkillRunTimeData;
class SkillRuntime;
class SkillSwitchData;
struct SkillContactGroup;
struct SkillDataCopy;
struct SkillEventTriggerParam;
struct SkillTriggerParam;

// Phases and fields
class SkillDamagePhaseMgr;
class SkillField;
class SkillFieldShapeControl;
class SkillField_Common;
class SkillField_OnlyAdd;
class SkillField_TiggerHP;
class SkillField_TirggerOnce;
class SkillField_TriggerOnce_DelayEffect;
class SkillUtils;
struct PhaseSearch;
struct SkillFieldCastParam;

// Damage and healing
class DamageCalculator;
class DamageCoef;
class SkillEffect;
struct DamageCalcInputParam;
struct Hit;
struct SkillEffectInParam;
struct SkillEffectOutParam;

// Buffs
class ActorBuffMgr;
class Buff;
class BuffAIAutoStatusSet;
class BuffAttrRecord;
class BuffEffect;
class BuffEffectSet;
class BuffEvent;
struct BuffEffectDmgAbsorb;
struct BuffEventInParam;
struct BuffInParam;
struct BuffOutParam;
struct BuffRunTimeInfo;

// Battle perks
class BattleEffect;
struct BattleEffectInput;
struct BattleEffectOutput;
struct BattleEffectUnit;

// Of the other folders
class Battle;
class BattleActor;
class BattleActorExport;
class BuffExport;
class MobaSkillExport;
struct BaseNodeExport;
struct RTFlowDisplayCmdArgs;
struct BattleActorEventArgs_SkillEvent;
