#pragma once

#include <cstdint>

// A unit's mind and its behaviour tree.

// Mind
class ActorAICmdSystem;
class ActorAIConfig;
class ActorAISense;
class ActorAISkillDecision;
class ActorAISkillFilter;
class ActorAISystem;
class ActorAIUtils;
class ActorAIVision;
class ActorAIVisionCulled;
class ActorDogfaceAISense;
class ActorAIMonsterSense;
class ActorAIBuildingVision;
class ActorAICommonVision;
class ActorAIDogfaceVision;
class ActorAIHeroVision;
struct TeamAIPRDRecord;
struct TeamAIRaceSkillRecord;

// What commands, conditions and actions tell each other
struct AIBuildAutoCancelParam;
struct AINodeInputParam;
struct AINodeOutputParam;
struct AtkBackFormationParam;
struct AttackObstacleParam;
struct BackFormationParam;
struct BackSpwanParam;
struct EscapeParam;
struct FollowOneTeamGroupParam;
struct FollowSelfTeamGroupParam;
struct FollowTargetParam;
struct KeepAtkDistanceParam;
struct MoveOutParam;
struct MoveToBuildingParam;
struct RefugeToSpring;
struct SeekTargetPosParam;
struct SkillSeekTargetParam;
struct SpawnBackTeam;
struct TpParam;

// Tree
class BevNode;
class BevNodeFactory;
class BevNodePrecondition;
class BevNodeTerminal;
class BevTreeSerializer;
struct ActorCaculatePathRequest;
struct BevNodeInputParam;
struct BevNodeOutputParam;
struct BevTreeEditorBevDcl;
