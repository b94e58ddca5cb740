#include "display/RegisterDisplayComponents.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/HeadBars.h"
#include "display/audio/AudioMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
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

    classes.Add<BattleCamera>("BattleCamera");
    classes.Add<BattleUIHelper>("BattleUIHelper");
}
