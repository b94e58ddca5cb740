#pragma once

// Classes of skills, damage and buffs.

// Skill graphs and the flows that run them
class BaseNode;
class BaseNodeTemplate;
class BattleObjectPoolMgr;
class FlowTemplate;
class OnePointNode;
class RuntimeFlowBase;
class SkillRunTimeFlow;
class SocketOutput;
class TwoPointNode;
class VarBase;
class VarContainer;
class VarFlyInfo;
class VarInt;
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

// Learned skills and running casts
class ActorUnique;
class BattleActorSkillSystem;
class EnergySkillData;
class MobaSkill;
class MobaSkillAttr;
class MobaSkillData;
class SkillAttkRollBuff;
class SkillCDData;
class SkillMgr;
class SkillRuntime;
struct SkillDataCopy;
struct SkillEventTriggerParam;
struct SkillTriggerParam;

// Phases and fields
class SkillDamagePhaseMgr;
class SkillField;
struct PhaseSearch;

// Damage and healing
class DamageCalculator;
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
struct BuffEventInParam;
struct BuffInParam;

// Battle perks
class BattleEffect;
struct BattleEffectInput;
struct BattleEffectOutput;
struct BattleEffectUnit;

// From other folders
struct RTFlowDisplayCmdArgs;
