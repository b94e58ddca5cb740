#pragma once

#include <memory>
#include <string_view>

#include "battle/Names.h"
#include "battle/skills/flow/FlowTypes.h"

// Every kind of node that a graph can name. A kind that is not built yet is logged and left out.
//
// To build one: write its template and its node (flow/NodeTemplate.h, flow/BaseNode.h tell how),
// include their header in nodes/AllNodes.h, and call the row here BUILT.
#define NODE_KINDS(BUILT, LATER)                     \
    BUILT(ArrowMarkPosNode, NODE_GRAPHICS)           \
    BUILT(AvatarCompareDisplayNode, NODE_GRAPHICS)   \
    BUILT(ChangeAnimationNameNode, NODE_NONE)        \
    BUILT(DropEffectHudTextNode, NODE_GRAPHICS)      \
    BUILT(EffectChainActorNode, NODE_GRAPHICS)       \
    BUILT(EffectChainActorToPosNode, NODE_GRAPHICS)  \
    BUILT(EffectFlyTargetNode, NODE_GRAPHICS)        \
    BUILT(EffectFromPosFlyTargetNode, NODE_GRAPHICS) \
    BUILT(EffectFromTargetFlyPosNode, NODE_GRAPHICS) \
    BUILT(EffectOnActorNode, NODE_GRAPHICS)          \
    BUILT(EffectOnPosNode, NODE_GRAPHICS)            \
    BUILT(EffectOnScreenNode, NODE_GRAPHICS)         \
    BUILT(HideActorNode, NODE_GRAPHICS)              \
    BUILT(MoveCameraNode, NODE_GRAPHICS)             \
    BUILT(RandomNode, NODE_GRAPHICS)                 \
    BUILT(RandomPosNode, NODE_GRAPHICS)              \
    BUILT(ScoutDisplayNode, NODE_GRAPHICS)           \
    BUILT(ShakeCamera, NODE_GRAPHICS)                \
    BUILT(ShowBeforeRollTime, NODE_GRAPHICS)         \
    BUILT(SkillRangeNode, NODE_GRAPHICS)             \
    BUILT(UIEventMsgNode, NODE_GRAPHICS)             \
    BUILT(ActorFaceDirSeekPointNode, NODE_LOGIC)     \
    BUILT(ActorMoveTypeCompareNode, NODE_LOGIC)      \
    BUILT(ActorUniqueNode, NODE_LOGIC)               \
    BUILT(AircraftSpawnNode, NODE_LOGIC)             \
    BUILT(AllocFanParallelFlyNode, NODE_LOGIC)       \
    BUILT(AllocSerialFlyNode, NODE_LOGIC)            \
    BUILT(AreaMagmaNode, NODE_LOGIC)                 \
    BUILT(AreaTrapNode, NODE_LOGIC)                  \
    BUILT(AttackNode, NODE_LOGIC)                    \
    BUILT(AttrProbLoopRelease, NODE_LOGIC)           \
    BUILT(AttrProbTriggerEventNode, NODE_LOGIC)      \
    BUILT(AvatarCompareNode, NODE_LOGIC)             \
    BUILT(BeatBackAutoMoveNode, NODE_LOGIC)          \
    BUILT(BuffCompareNode, NODE_LOGIC)               \
    BUILT(BuffEventFeedBackNode, NODE_LOGIC)         \
    BUILT(BuffLayerCompareNode, NODE_LOGIC)          \
    BUILT(BuffPeriodCompareNode, NODE_LOGIC)         \
    BUILT(BulletLoopRelease, NODE_LOGIC)             \
    BUILT(BulletNode, NODE_LOGIC)                    \
    BUILT(CarrierLoadActorNode, NODE_LOGIC)          \
    BUILT(CarrierUnLoadActorNode, NODE_LOGIC)        \
    BUILT(CasterHasTargetNode, NODE_LOGIC)           \
    BUILT(ChainLightningNode, NODE_LOGIC)            \
    BUILT(ChainLockNode, NODE_LOGIC)                 \
    BUILT(ChantNode, NODE_LOGIC)                     \
    BUILT(ContinuityAtkNode, NODE_LOGIC)             \
    BUILT(CurveFlyNode, NODE_LOGIC)                  \
    BUILT(CyclotronNode, NODE_LOGIC)                 \
    BUILT(DebugFlowNode, NODE_LOGIC)                 \
    BUILT(DelayNode, NODE_NONE)                      \
    BUILT(DynamicQianyaoNode, NODE_LOGIC)            \
    BUILT(EmissionFlueNode, NODE_LOGIC)              \
    BUILT(ExorcismNode, NODE_LOGIC)                  \
    BUILT(FlashMoveNode, NODE_LOGIC)                 \
    BUILT(FlySearchNode, NODE_LOGIC)                 \
    BUILT(HexagonJailNode, NODE_LOGIC)               \
    BUILT(HitNode, NODE_LOGIC)                       \
    BUILT(HpCompareNode, NODE_LOGIC)                 \
    BUILT(KillNode, NODE_LOGIC)                      \
    BUILT(LightingBoltNode, NODE_LOGIC)              \
    BUILT(LightningNode, NODE_LOGIC)                 \
    BUILT(LogicRandomPosNode, NODE_NONE)             \
    BUILT(LogicRandomRadianPosNode, NODE_NONE)       \
    BUILT(LoopDelayNode, NODE_NONE)                  \
    BUILT(LoopIndexCmpNode, NODE_NONE)               \
    BUILT(LoopIndexDirNode, NODE_LOGIC)              \
    BUILT(ManaFlareNode, NODE_LOGIC)                 \
    BUILT(MindCtrlNode, NODE_LOGIC)                  \
    BUILT(MpCompareNode, NODE_LOGIC)                 \
    BUILT(NormalAtkCritRandomNode, NODE_LOGIC)       \
    BUILT(OmnislashNode, NODE_LOGIC)                 \
    BUILT(OpDeadBodyNode, NODE_LOGIC)                \
    BUILT(OutRingRangeSearchNode, NODE_LOGIC)        \
    BUILT(ProbRandomNode, NODE_LOGIC)                \
    BUILT(RandomCurveBulletNode, NODE_LOGIC)         \
    BUILT(RangeChantNode, NODE_LOGIC)                \
    BUILT(RangeRestrainNode, NODE_NONE)              \
    BUILT(RangeSearchNode, NODE_LOGIC)               \
    BUILT(ReboundFlyNode, NODE_LOGIC)                \
    BUILT(RectRayNode, NODE_LOGIC)                   \
    BUILT(RepeatNode, NODE_NONE)                     \
    BUILT(RockShieldNode, NODE_LOGIC)                \
    BUILT(ScatterAttackNode, NODE_LOGIC)             \
    BUILT(SetFlowVarNode, NODE_NONE)                 \
    BUILT(SetOtherNodeFinishNode, NODE_LOGIC)        \
    BUILT(ShacklesNode, NODE_LOGIC)                  \
    BUILT(SingleAttrProbTriggerNode, NODE_LOGIC)     \
    BUILT(SkillEnergyCompareNode, NODE_LOGIC)        \
    BUILT(SkillFlowFinishNode, NODE_LOGIC)           \
    BUILT(SkillPtCompareNode, NODE_LOGIC)            \
    BUILT(SkillStopDebugNode, NODE_NONE)             \
    BUILT(SkillTargetCompareNode, NODE_LOGIC)        \
    BUILT(SkillTargetIFFCompareNode, NODE_LOGIC)     \
    BUILT(SpeedMoveNode, NODE_LOGIC)                 \
    BUILT(StartNode, NODE_NONE)                      \
    BUILT(SwitchSkillToggleNode, NODE_LOGIC)         \
    BUILT(SyncTpPositionNode, NODE_LOGIC)            \
    BUILT(TargetListSortNode, NODE_LOGIC)            \
    BUILT(TargetTypeCompareNode, NODE_LOGIC)         \
    BUILT(TechShockWaveChatNode, NODE_LOGIC)         \
    BUILT(WindFieldNode, NODE_LOGIC)                 \
    BUILT(WolfRiderHookNode, NODE_LOGIC)             \
    BUILT(MultiSegmentFlyNode, NODE_LOGIC)           \
    BUILT(MultiSegmentLaserNode, NODE_LOGIC)         \
    BUILT(BlackHoleNode, NODE_LOGIC)                 \
    BUILT(ProbabilityExtCastSkillNode, NODE_LOGIC)

/// What is to be known about a kind without knowing its classes.
struct NodeKind {
    std::string_view name;  // the tag in the file
    SkillNodeType type{};
    /// Null while the kind is not built.
    std::unique_ptr<BaseNodeTemplate> (*makeTemplate)() = nullptr;
    BaseNode* (*alloc)(const BaseNodeTemplate&) = nullptr;
    void (*free)(BaseNode*) = nullptr;

    /// Null when no node is called so.
    static const NodeKind* Find(std::string_view name);

    template <class Node>
    static NodeKind Of(std::string_view name, SkillNodeType type);
};
