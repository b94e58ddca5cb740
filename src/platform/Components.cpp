/*
 * Enters the two component types in the engine's class table under their own names.
 */
#include "platform/Components.h"

#include "engine/objects/Classes.h"
#include "platform/FaceSDKMono.h"
#include "platform/SDKEventHandler.h"

void RegisterPlatformComponents(engine::Classes& classes) {
    classes.Add<FaceSDKMono>("FaceSDKMono");
    classes.Add<SDKEventHandler>("SDKEventHandler");
}
