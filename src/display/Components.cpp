/*
 * Registers the display and audio classes with the engine's class list, one call for each class,
 * giving the type as template argument and its name as text. C++ cannot find a type from a string
 * at run time, so such pairs have to be written out. The function only fills the list it is given:
 * it keeps no state, and no call uses the result of another. Many of the classes have no header of
 * their own name here, so an include that looks unused may still be needed.
 */
#include "display/Components.h"

#include "audio/AudioManager.h"
#include "audio/AudioMgr.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/ActorModelParts.h"
#include "display/actor/HealthBars.h"
#include "display/batch/DynMeshRenderMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/camera/CameraRecord.h"
#include "display/effects/AliveFX.h"
#include "display/effects/AnimtonEffect.h"
#include "display/effects/DissolveEffect.h"
#include "display/effects/DisturbanceEffect.h"
#include "display/effects/EffectClip.h"
#include "display/effects/EffectCompanions.h"
#include "display/effects/EffectHeight.h"
#include "display/effects/EffectIdentityColorHelper.h"
#include "display/effects/EffectMaterialScript.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/EffectTreeWind.h"
#include "display/effects/EffectUtils.h"
#include "display/effects/GameAutoSacle.h"
#include "display/effects/GhostEffects.h"
#include "display/effects/GuideDirEffect.h"
#include "display/effects/ImageFlicker.h"
#include "display/effects/ImageFlickerUi.h"
#include "display/effects/LightningEffect.h"
#include "display/effects/MaterialTween.h"
#include "display/effects/MovePathEffect.h"
#include "display/effects/NcRenderSort.h"
#include "display/effects/NcUiUvAnimation.h"
#include "display/effects/OutLineCameraEffect.h"
#include "display/effects/Paohuo_Effect.h"
#include "display/effects/ReplayEffect.h"
#include "display/effects/SequenceFrameAni.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "display/effects/UIEffect.h"
#include "display/flow/IndicatorHelper.h"
#include "display/hud_text/HUDTextDisplay.h"
#include "display/hud_text/HUDTextMgr.h"
#include "display/hud_text/KillHUDTextDisplay.h"
#include "display/input/BattleIndicator.h"
#include "display/input/IndicatorMeshes.h"
#include "display/input/LineHelper.h"
#include "display/input/MoveJoystickScrollCircle.h"
#include "display/input/SkillUILogic.h"
#include "display/movie/MovieActor.h"
#include "display/scene/BattleDropItemDisplay.h"
#include "display/scene/BattleSoulItemDisplay.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/BuildHeadDisplayInfo.h"
#include "display/scene/DeadBodyDisplay.h"
#include "display/scene/MapEditorMarkers.h"
#include "display/scene/SceneRenderSetting.h"
#include "display/scene/TimerMgr.h"
#include "engine/objects/Classes.h"

void RegisterDisplayComponents(engine::Classes& classes) {
    // The compiler does not compare the text with the type, so a wrong name still builds. The two
    // are equal in every call of this function; renaming a class means changing both.
    classes.Add<AudioMgr>("AudioMgr");
    // A different class from AudioMgr, with its own header; the two are easily confused.
    classes.Add<AudioManager>("AudioManager");

    classes.Add<ActorDisplay>("ActorDisplay");
    classes.Add<ActorDisplayHelper>("ActorDisplayHelper");
    classes.Add<ActorDisplayUnit>("ActorDisplayUnit");
    classes.Add<ActorBasePedestalTextureSelect>("ActorBasePedestalTextureSelect");
    classes.Add<ActorEvenPace>("ActorEvenPace");
    classes.Add<ActorHeavySteps>("ActorHeavySteps");
    // The part before the underscore does not tie this to the ActorDisplay entry: the class is
    // registered in its own right, under its full name.
    classes.Add<ActorDisplay_FollowOneTeamGroup>("ActorDisplay_FollowOneTeamGroup");
    classes.Add<ActorDisplayDebug>("ActorDisplayDebug");
    classes.Add<ActorEffectDisplay>("ActorEffectDisplay");

    classes.Add<HPMyTeam_Wall>("HPMyTeam_Wall");
    classes.Add<HPWhite_MonsterBoss>("HPWhite_MonsterBoss");

    classes.Add<EffectMgr>("EffectMgr");
    classes.Add<EffectPlayer>("EffectPlayer");
    classes.Add<EffectLogic>("EffectLogic");
    // Registering EffectPlayer does not cover these, as a call adds just the type in its angle
    // brackets. A further EffectPlayer_ class needs its own line.
    classes.Add<EffectPlayer_AnimAlpha>("EffectPlayer_AnimAlpha");
    classes.Add<EffectPlayer_BuffLayer>("EffectPlayer_BuffLayer");
    classes.Add<EffectPlayer_DistanceAlpha>("EffectPlayer_DistanceAlpha");
    classes.Add<EffectPlayer_MatchActorDisplaySize>("EffectPlayer_MatchActorDisplaySize");
    classes.Add<EffectHeight>("EffectHeight");
    classes.Add<EffectIdentityColorHelper>("EffectIdentityColorHelper");
    classes.Add<EffectMaterialScript>("EffectMaterialScript");
    classes.Add<LightningEffect>("LightningEffect");

    classes.Add<AnimtonEffect>("AnimtonEffect");
    classes.Add<AnimtonEffectGroup>("AnimtonEffectGroup");
    classes.Add<DeferParticle>("DeferParticle");
    classes.Add<DissolveEffect>("DissolveEffect");
    classes.Add<DissolveEffectAnim>("DissolveEffectAnim");
    classes.Add<DissolveHeightEffect>("DissolveHeightEffect");
    classes.Add<DisturbanceEffect>("DisturbanceEffect");
    classes.Add<EffectAlpha>("EffectAlpha");
    classes.Add<EffectClip>("EffectClip");
    classes.Add<EffectTreeWind>("EffectTreeWind");
    classes.Add<EffectUvScale>("EffectUvScale");
    // The spelling is that of the class and its header, and the text follows it. Changing only the
    // text would change the name under which the class is registered.
    classes.Add<GameAutoSacle>("GameAutoSacle");
    classes.Add<GuideDirEffect>("GuideDirEffect");
    classes.Add<ImageFlicker>("ImageFlicker");
    classes.Add<ImageFlickerUi>("ImageFlickerUi");
    classes.Add<NcDisableDelayActive>("NcDisableDelayActive");
    classes.Add<NcRenderSort>("NcRenderSort");
    classes.Add<NcUiUvAnimation>("NcUiUvAnimation");
    classes.Add<OutLineCameraEffect>("OutLineCameraEffect");
    classes.Add<Paohuo_Effect>("Paohuo_Effect");
    classes.Add<ReplayEffect>("ReplayEffect");
    classes.Add<ScaleParticles>("ScaleParticles");
    classes.Add<SequenceFrameAni>("SequenceFrameAni");
    classes.Add<SpecifyAnimation>("SpecifyAnimation");
    classes.Add<SpriteSequenceAction>("SpriteSequenceAction");
    classes.Add<SpriteSequenceAnimation>("SpriteSequenceAnimation");
    classes.Add<UIEffect>("UIEffect");
    classes.Add<UIEffectFx>("UIEffectFx");
    classes.Add<UIParticleScale>("UIParticleScale");

    classes.Add<BattleCamera>("BattleCamera");
    classes.Add<IndicatorHelper>("IndicatorHelper");
    classes.Add<BattleUIHelper>("BattleUIHelper");
    classes.Add<BattleDropItemDisplay>("BattleDropItemDisplay");
    classes.Add<BattleDropItemHeadInfoDisplay>("BattleDropItemHeadInfoDisplay");
    classes.Add<BattleSoulItemDisplay>("BattleSoulItemDisplay");
    classes.Add<BuildHeadDisplayInfo>("BuildHeadDisplayInfo");
    classes.Add<DeadBodyDisplay>("DeadBodyDisplay");
    classes.Add<DeadBodyEffectControl>("DeadBodyEffectControl");
    classes.Add<TowerBloodMeshMask>("TowerBloodMeshMask");

    classes.Add<CameraRecord>("CameraRecord");
    classes.Add<SceneRenderSetting>("SceneRenderSetting");
    classes.Add<Scene_GlowEffect>("Scene_GlowEffect");
    classes.Add<Scene_MaskEffect>("Scene_MaskEffect");
    classes.Add<TimeController>("TimeController");
    classes.Add<WaterSurface>("WaterSurface");

    classes.Add<DynAtlas>("DynAtlas");
    classes.Add<DynGroundRenderMgr>("DynGroundRenderMgr");
    classes.Add<DynGroundSpriteRender>("DynGroundSpriteRender");
    classes.Add<DynMeshFbxRender>("DynMeshFbxRender");
    // DynMeshRenderMesh and DynMeshRenderMgr differ only in their last letters, and texts swapped
    // between them would still compile.
    classes.Add<DynMeshRenderMesh>("DynMeshRenderMesh");
    classes.Add<DynMeshRenderMgr>("DynMeshRenderMgr");
    classes.Add<DynMeshSpriteRender>("DynMeshSpriteRender");

    classes.Add<AliveFX>("AliveFX");
    classes.Add<AnimationEventCallback>("AnimationEventCallback");
    classes.Add<AnimationFxGroup>("AnimationFxGroup");
    classes.Add<GhostMeshEffect>("GhostMeshEffect");
    classes.Add<GhostVertEffect>("GhostVertEffect");
    classes.Add<Gyro_Effect>("Gyro_Effect");
    classes.Add<MovePathEffect>("MovePathEffect");

    // There is no entry for a plain MovieActor, although the header has that name.
    classes.Add<MovieActor_Move>("MovieActor_Move");
    classes.Add<MovieActor_PlayAnimation>("MovieActor_PlayAnimation");
    classes.Add<MovieActor_Quaternion>("MovieActor_Quaternion");

    // No condition guards these four entries, so they are registered whenever this function runs.
    classes.Add<MapBuildLayerToolsObj>("MapBuildLayerToolsObj");
    classes.Add<MapGrassToolsObj>("MapGrassToolsObj");
    classes.Add<MapPointEditor>("MapPointEditor");
    classes.Add<MapPointGroupEditor>("MapPointGroupEditor");

    classes.Add<HUDTextDisplay>("HUDTextDisplay");
    classes.Add<HUDTextMgr>("HUDTextMgr");
    classes.Add<KillHUDTextDisplay>("KillHUDTextDisplay");

    classes.Add<BattleIndicatorAreaRect>("BattleIndicatorAreaRect");
    classes.Add<JoyStickIndex>("JoyStickIndex");
    classes.Add<LineHelper>("LineHelper");
    classes.Add<MoveJoystickScrollCircle>("MoveJoystickScrollCircle");
    classes.Add<SectorMeshMask>("SectorMeshMask");
    // Spelled this way in the type too, as with GameAutoSacle.
    classes.Add<SkillIndicateFolow>("SkillIndicateFolow");
    classes.Add<UILockTarget>("UILockTarget");
}
