#pragma once

// A unit's AI and its behaviour tree.

// AI
class ActorAICmdSystem;
class ActorAIConfig;
class ActorAISense;
class ActorAISkillDecision;
class ActorAISystem;
class ActorAIVision;

// Parameters of orders, conditions and actions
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
