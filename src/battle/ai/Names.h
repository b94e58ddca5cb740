#pragma once

// A unit's mind and its behaviour tree.

// Mind
class ActorAICmdSystem;
class ActorAIConfig;
class ActorAISense;
class ActorAISkillDecision;
class ActorAISystem;
class ActorAIVision;

// What commands, conditions and actions tell each other
struct AIBuildAutoCancelParam;
struct AINodeInputParam;
struct AINodeOutputParam;
struct AtkBackFormationParam;
struct EscapeParam;
struct FollowOneTeamGroupParam;
struct KeepAtkDistanceParam;

// Tree
class BevNode;
class BevNodePrecondition;
class BevNodeTerminal;
struct ActorCaculatePathRequest;
struct BevNodeInputParam;
struct BevNodeOutputParam;
