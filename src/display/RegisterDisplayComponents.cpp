/*
 * Fills a class registry with the display components, pairing each C++ type with a text name that
 * equals its class name. The function keeps no state of its own; everything goes into the registry
 * passed in by the caller. A template argument ties each entry to its type, so the headers that
 * define these classes are included here.
 */
#include "display/RegisterDisplayComponents.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/HeadBars.h"
#include "display/audio/AudioMgr.h"
#include "display/camera/BattleCamera.h"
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
#include "display/effects/GuideDirEffect.h"
#include "display/effects/ImageFlicker.h"
#include "display/effects/LightningEffect.h"
#include "display/effects/MaterialTween.h"
#include "display/effects/NcRenderSort.h"
#include "display/effects/NcUiUvAnimation.h"
#include "display/effects/Paohuo_Effect.h"
#include "display/effects/ReplayEffect.h"
#include "display/effects/SequenceFrameAni.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "display/flow/IndicatorHelper.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/objects/Classes.h"

void RegisterDisplayComponents(engine::Classes& classes) {
    // The string is what data refers to, and the compiler does not check it against the type.
    // After renaming a class, existing scenes and templates still carry the old string.
    classes.Add<AudioMgr>("AudioMgr");

    // The helpers that ActorDisplay builds for itself, such as ActorDisplayEffect and
    // ActorDisplayStatus, are plain objects made with std::make_unique, so they have no entry
    // here.
    classes.Add<ActorDisplay>("ActorDisplay");
    // ActorDisplay looks this component up on its object but does not add it, so an object without
    // it shows white identity colours.
    classes.Add<ActorDisplayHelper>("ActorDisplayHelper");
    // ActorDisplay adds this component itself when its object has none, so a template may leave it
    // out.
    classes.Add<ActorDisplayUnit>("ActorDisplayUnit");

    classes.Add<HPMyTeam_Wall>("HPMyTeam_Wall");
    classes.Add<HPWhite_MonsterBoss>("HPWhite_MonsterBoss");

    classes.Add<EffectMgr>("EffectMgr");
    classes.Add<EffectPlayer>("EffectPlayer");
    classes.Add<EffectLogic>("EffectLogic");
    classes.Add<EffectPlayer_AnimAlpha>("EffectPlayer_AnimAlpha");
    classes.Add<EffectPlayer_BuffLayer>("EffectPlayer_BuffLayer");
    classes.Add<EffectPlayer_DistanceAlpha>("EffectPlayer_DistanceAlpha");
    classes.Add<EffectPlayer_MatchActorDisplaySize>("EffectPlayer_MatchActorDisplaySize");
    classes.Add<EffectHeight>("EffectHeight");
    classes.Add<EffectIdentityColorHelper>("EffectIdentityColorHelper");
    classes.Add<EffectMaterialScript>("EffectMaterialScript");
    classes.Add<LightningEffect>("LightningEffect");

    classes.Add<AnimtonEffect>("AnimtonEffect");
    // Some classes of this group have no header named after them; they come in through a header
    // that defines several.
    classes.Add<DeferParticle>("DeferParticle");
    classes.Add<DissolveEffect>("DissolveEffect");
    classes.Add<DissolveEffectAnim>("DissolveEffectAnim");
    classes.Add<DissolveHeightEffect>("DissolveHeightEffect");
    classes.Add<DisturbanceEffect>("DisturbanceEffect");
    classes.Add<EffectAlpha>("EffectAlpha");
    classes.Add<EffectClip>("EffectClip");
    classes.Add<EffectTreeWind>("EffectTreeWind");
    classes.Add<EffectUvScale>("EffectUvScale");
    classes.Add<GuideDirEffect>("GuideDirEffect");
    classes.Add<ImageFlicker>("ImageFlicker");
    classes.Add<NcRenderSort>("NcRenderSort");
    classes.Add<NcUiUvAnimation>("NcUiUvAnimation");
    classes.Add<Paohuo_Effect>("Paohuo_Effect");
    classes.Add<ReplayEffect>("ReplayEffect");
    classes.Add<ScaleParticles>("ScaleParticles");
    classes.Add<SequenceFrameAni>("SequenceFrameAni");
    classes.Add<SpecifyAnimation>("SpecifyAnimation");
    classes.Add<SpriteSequenceAction>("SpriteSequenceAction");
    classes.Add<SpriteSequenceAnimation>("SpriteSequenceAnimation");

    classes.Add<BattleCamera>("BattleCamera");
    classes.Add<IndicatorHelper>("IndicatorHelper");
    classes.Add<BattleUIHelper>("BattleUIHelper");
}
