#include "display/RegisterDisplayComponents.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/HeadBars.h"
#include "display/audio/AudioMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectCompanions.h"
#include "display/effects/EffectIdentityColorHelper.h"
#include "display/effects/EffectMaterialScript.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/LightningEffect.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/objects/Classes.h"

void RegisterDisplayComponents(engine::Classes& classes) {
    classes.Add<AudioMgr>("AudioMgr");

    classes.Add<ActorDisplay>("ActorDisplay");
    classes.Add<ActorDisplayHelper>("ActorDisplayHelper");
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
    classes.Add<EffectIdentityColorHelper>("EffectIdentityColorHelper");
    classes.Add<EffectMaterialScript>("EffectMaterialScript");
    classes.Add<LightningEffect>("LightningEffect");

    classes.Add<BattleCamera>("BattleCamera");
    classes.Add<BattleUIHelper>("BattleUIHelper");
}
