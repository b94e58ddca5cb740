#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/UIAccLevelUpTips.h"
#include "ui/lobby/UILoginMain.h"
#include "ui/lobby/UILoginWaitTips.h"
#include "ui/lobby/UIVersionCheckComponent.h"

void RegisterLobbyComponents(engine::Classes& classes) {
    classes.Add<UIAccLevelUpTips>("UIAccLevelUpTips");
    classes.Add<UILoginMain>("UILoginMain");
    classes.Add<UILoginWaitTips>("UILoginWaitTips");
    classes.Add<UIVersionCheckComponent>("UIVersionCheckComponent");
}
