/*
 * Names classes without defining them, which is enough for a header that holds pointers,
 * references or an engine::Ref to them. ActorAnimation.h relies on this. A source file that calls
 * members of such a class must include its full header as well.
 */
#pragma once

/// Forward declarations of all display classes, to keep includes out of headers.

#include "battle/Fwd.h"
#include "engine/objects/Ref.h"

namespace engine {
// Engine classes have to be declared inside their namespace; outside it, the same name would
// declare a different, global class.
class Animation;
class Animator;
class Camera;
class Canvas;
class CurveAnimation;
class EffectAnimation;
class LineRenderer;
class Material;
class MeshRenderer;
class Object;
class Outline;
class ParticleSystem;
class Renderer;
class SkeletonAnimation;
class Sprite;
class SpriteRenderer;
class Template;
class TrailRenderer;
class Tween;
}  // namespace engine

// Units
class ActorAnimation;
class ActorDisplay;
class ActorDisplayAuxEffect;
class ActorDisplayBehavior;
class ActorDisplayBehaviorMgr;
class ActorDisplayEffect;
class ActorDisplayHelper;
class ActorDisplayMgr;
class ActorDisplayRotate;
class ActorDisplayScale;
class ActorDisplayStatus;
class ActorDisplayUnit;
class ActorEquipDisplay;
class ActorHeadDisplay;
class ActorPopupTextEmitterCtrl;
class DynGroundSpriteRender;
class DynMeshRender;
// Keep struct or class as in the definition: compilers may warn about a mismatch, and the
// Microsoft ABI encodes the keyword in symbol names.
struct ActorDisplayHitInfo;
struct DisplayCompentData;

// Effects
class AnimtonEffect;
class EffectIdentityColorHelper;
class EffectLogic;
class EffectMaterialScript;
class EffectMgr;
class EffectPlayer;
class EffectPlayer_MatchActorDisplaySize;
class EffectPool;
class LightningEffect;
class NameRes;
class SpriteSequenceAnimation;

// The scene
class BattleCamera;
class BattleDeadBodyDisplayMgr;
class BattleDisplayLOD;
class BattleDropItemDisplayMgr;
class BattleSceneAudio;
class BattleSceneDisplay;
class BattleSceneTowerDisplay;
class BattleSoulItemDisplayMgr;
class BattleSpawnWarning;
class BattleUIHelper;
class DisplayFlowMgr;
class LODMgr;
class RuntimeFlowDisplayMgr;
class SkillUILogic;
struct BattleSettleParam;
