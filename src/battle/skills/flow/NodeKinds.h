/*
 * Lists the kinds of node and describes each by a name, a type and three function pointers, so
 * that loading and running a graph needs no node class. NODE_KINDS applies a macro of the caller's
 * choice to each row; Find() uses it to build its table. A tag goes to Find(), makeTemplate
 * creates the data for one graph node, and alloc later takes running nodes that point to that
 * data. Each of these nodes must go back through free of the same kind. Rows are searched in
 * order, so a second row with the same name would never be found.
 */
#pragma once

#include <memory>
#include <string_view>

#include "battle/Fwd.h"
#include "battle/skills/flow/FlowTypes.h"

// Every kind of node that a graph can name.
//
// To add one: write its template and its node (see flow/NodeTemplate.h and flow/BaseNode.h),
// include their header in nodes/AllNodes.h, and add it to this list.
#define NODE_KINDS(KIND)                            \
    KIND(ArrowMarkPosNode, NODE_GRAPHICS)           \
    KIND(AvatarCompareDisplayNode, NODE_GRAPHICS)   \
    KIND(ChangeAnimationNameNode, NODE_NONE)        \
    KIND(DropEffectHudTextNode, NODE_GRAPHICS)      \
    KIND(EffectChainActorNode, NODE_GRAPHICS)       \
    KIND(EffectChainActorToPosNode, NODE_GRAPHICS)  \
    KIND(EffectFlyTargetNode, NODE_GRAPHICS)        \
    KIND(EffectFromPosFlyTargetNode, NODE_GRAPHICS) \
    KIND(EffectFromTargetFlyPosNode, NODE_GRAPHICS) \
    KIND(EffectOnActorNode, NODE_GRAPHICS)          \
    KIND(EffectOnPosNode, NODE_GRAPHICS)            \
    KIND(EffectOnScreenNode, NODE_GRAPHICS)         \
    KIND(HideActorNode, NODE_GRAPHICS)              \
    KIND(MoveCameraNode, NODE_GRAPHICS)             \
    KIND(RandomNode, NODE_GRAPHICS)                 \
    KIND(RandomPosNode, NODE_GRAPHICS)              \
    KIND(ScoutDisplayNode, NODE_GRAPHICS)           \
    KIND(ShakeCamera, NODE_GRAPHICS)                \
    KIND(ShowBeforeRollTime, NODE_GRAPHICS)         \
    KIND(SkillRangeNode, NODE_GRAPHICS)             \
    KIND(UIEventMsgNode, NODE_GRAPHICS)             \
    KIND(ActorFaceDirSeekPointNode, NODE_LOGIC)     \
    KIND(ActorMoveTypeCompareNode, NODE_LOGIC)      \
    KIND(ActorUniqueNode, NODE_LOGIC)               \
    KIND(AircraftSpawnNode, NODE_LOGIC)             \
    KIND(AllocFanParallelFlyNode, NODE_LOGIC)       \
    KIND(AllocSerialFlyNode, NODE_LOGIC)            \
    KIND(AreaMagmaNode, NODE_LOGIC)                 \
    KIND(AreaTrapNode, NODE_LOGIC)                  \
    KIND(AttackNode, NODE_LOGIC)                    \
    KIND(AttrProbLoopRelease, NODE_LOGIC)           \
    KIND(AttrProbTriggerEventNode, NODE_LOGIC)      \
    KIND(AvatarCompareNode, NODE_LOGIC)             \
    KIND(BeatBackAutoMoveNode, NODE_LOGIC)          \
    KIND(BuffCompareNode, NODE_LOGIC)               \
    KIND(BuffEventFeedBackNode, NODE_LOGIC)         \
    KIND(BuffLayerCompareNode, NODE_LOGIC)          \
    KIND(BuffPeriodCompareNode, NODE_LOGIC)         \
    KIND(BulletLoopRelease, NODE_LOGIC)             \
    KIND(BulletNode, NODE_LOGIC)                    \
    KIND(CarrierLoadActorNode, NODE_LOGIC)          \
    KIND(CarrierUnLoadActorNode, NODE_LOGIC)        \
    KIND(CasterHasTargetNode, NODE_LOGIC)           \
    KIND(ChainLightningNode, NODE_LOGIC)            \
    KIND(ChainLockNode, NODE_LOGIC)                 \
    KIND(ChantNode, NODE_LOGIC)                     \
    KIND(ContinuityAtkNode, NODE_LOGIC)             \
    KIND(CurveFlyNode, NODE_LOGIC)                  \
    KIND(CyclotronNode, NODE_LOGIC)                 \
    KIND(DebugFlowNode, NODE_LOGIC)                 \
    KIND(DelayNode, NODE_NONE)                      \
    KIND(DynamicQianyaoNode, NODE_LOGIC)            \
    KIND(EmissionFlueNode, NODE_LOGIC)              \
    KIND(ExorcismNode, NODE_LOGIC)                  \
    KIND(FlashMoveNode, NODE_LOGIC)                 \
    KIND(FlySearchNode, NODE_LOGIC)                 \
    KIND(HexagonJailNode, NODE_LOGIC)               \
    KIND(HitNode, NODE_LOGIC)                       \
    KIND(HpCompareNode, NODE_LOGIC)                 \
    KIND(KillNode, NODE_LOGIC)                      \
    KIND(LightingBoltNode, NODE_LOGIC)              \
    KIND(LightningNode, NODE_LOGIC)                 \
    KIND(LogicRandomPosNode, NODE_NONE)             \
    KIND(LogicRandomRadianPosNode, NODE_NONE)       \
    KIND(LoopDelayNode, NODE_NONE)                  \
    KIND(LoopIndexCmpNode, NODE_NONE)               \
    KIND(LoopIndexDirNode, NODE_LOGIC)              \
    KIND(ManaFlareNode, NODE_LOGIC)                 \
    KIND(MindCtrlNode, NODE_LOGIC)                  \
    KIND(MpCompareNode, NODE_LOGIC)                 \
    KIND(NormalAtkCritRandomNode, NODE_LOGIC)       \
    KIND(OmnislashNode, NODE_LOGIC)                 \
    KIND(OpDeadBodyNode, NODE_LOGIC)                \
    KIND(OutRingRangeSearchNode, NODE_LOGIC)        \
    KIND(ProbRandomNode, NODE_LOGIC)                \
    KIND(RandomCurveBulletNode, NODE_LOGIC)         \
    KIND(RangeChantNode, NODE_LOGIC)                \
    KIND(RangeRestrainNode, NODE_NONE)              \
    KIND(RangeSearchNode, NODE_LOGIC)               \
    KIND(ReboundFlyNode, NODE_LOGIC)                \
    KIND(RectRayNode, NODE_LOGIC)                   \
    KIND(RepeatNode, NODE_NONE)                     \
    KIND(RockShieldNode, NODE_LOGIC)                \
    KIND(ScatterAttackNode, NODE_LOGIC)             \
    KIND(SetFlowVarNode, NODE_NONE)                 \
    KIND(SetOtherNodeFinishNode, NODE_LOGIC)        \
    KIND(ShacklesNode, NODE_LOGIC)                  \
    KIND(SingleAttrProbTriggerNode, NODE_LOGIC)     \
    KIND(SkillEnergyCompareNode, NODE_LOGIC)        \
    KIND(SkillFlowFinishNode, NODE_LOGIC)           \
    KIND(SkillPtCompareNode, NODE_LOGIC)            \
    KIND(SkillStopDebugNode, NODE_NONE)             \
    KIND(SkillTargetCompareNode, NODE_LOGIC)        \
    KIND(SkillTargetIFFCompareNode, NODE_LOGIC)     \
    KIND(SpeedMoveNode, NODE_LOGIC)                 \
    KIND(StartNode, NODE_NONE)                      \
    KIND(SwitchSkillToggleNode, NODE_LOGIC)         \
    KIND(SyncTpPositionNode, NODE_LOGIC)            \
    KIND(TargetListSortNode, NODE_LOGIC)            \
    KIND(TargetTypeCompareNode, NODE_LOGIC)         \
    KIND(TechShockWaveChatNode, NODE_LOGIC)         \
    KIND(WindFieldNode, NODE_LOGIC)                 \
    KIND(WolfRiderHookNode, NODE_LOGIC)             \
    KIND(MultiSegmentFlyNode, NODE_LOGIC)           \
    KIND(MultiSegmentLaserNode, NODE_LOGIC)         \
    KIND(BlackHoleNode, NODE_LOGIC)                 \
    KIND(ProbabilityExtCastSkillNode, NODE_LOGIC)

/// Describes a kind of node to code that does not know its classes.
struct NodeKind {
    // Comes from the class name itself: KIND(DelayNode, NODE_NONE) gives "DelayNode". The
    // comparison is exact and case-sensitive, so renaming a node class also changes the tag that
    // graphs must use. The view does not own its text; it stays valid because Find() passes string
    // literals.
    std::string_view name;  // the tag in the file
    // Belongs to the kind and not to a single node, so all nodes of a class share it.
    // BaseNodeTemplate::GetSkillNodeType() in NodeTemplate.cpp reads it through m_Kind. Similar
    // names can differ here: RandomNode is NODE_GRAPHICS, but ProbRandomNode is NODE_LOGIC.
    SkillNodeType type{};
    // Returns a new template that the caller owns. Deleting it through the base pointer is well
    // defined because BaseNodeTemplate has a virtual destructor. A plain function pointer is
    // enough here and below, since the lambdas in Of() capture nothing: the class is fixed by the
    // template argument.
    std::unique_ptr<BaseNodeTemplate> (*makeTemplate)() = nullptr;
    // Takes a node from the pool and points it at the given template, which must have the type
    // that makeTemplate of this kind creates, as the downcast is unchecked. It leaves the finished
    // and ended flags alone; BaseNodeTemplate::AllocNode() clears them, so take nodes through that
    // method. BattleObjectPoolMgr::Inst must be set before the call.
    BaseNode* (*alloc)(const BaseNodeTemplate&) = nullptr;
    // Hands the node back to the pool manager as its concrete class. Pass only nodes that alloc of
    // the same kind returned: the cast is unchecked, and a node of another class would be
    // undefined behaviour.
    void (*free)(BaseNode*) = nullptr;

    /// Returns null when there is no kind of that name.
    static const NodeKind* Find(std::string_view name);

    // Defined in NodeKinds.cpp, which includes the node classes, so it can be instantiated only
    // there. Node must have a nested Template derived from BaseNodeTemplate, and a TemplateHolder
    // base whose mTemplateData can point to a const Template.
    template <class Node>
    static NodeKind Of(std::string_view name, SkillNodeType type);
};
