#include "display/RegisterDisplayComponents.h"

#include "display/audio/AudioMgr.h"
#include "engine/objects/Classes.h"

void RegisterDisplayComponents(engine::Classes& classes) {
    classes.Add<AudioMgr>("AudioMgr");
}
