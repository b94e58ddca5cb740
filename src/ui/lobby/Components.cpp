/*
 * Makes the lobby's component classes known to the engine under the names that templates use.
 * RegisterLobbyComponents() adds the classes of this folder itself, then calls one function for
 * each subfolder and last the one for the widgets, all on the same engine::Classes. It has to run
 * before a template that names one of these classes is loaded.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/UIAccLevelUpTips.h"
#include "ui/lobby/UICommonAwardTips.h"
#include "ui/lobby/UIGonggao.h"
#include "ui/lobby/UIHallPlayerInfoNode.h"
#include "ui/lobby/UILevelUp.h"
#include "ui/lobby/UILoadingLog.h"
#include "ui/lobby/UILoginCreateRole.h"
#include "ui/lobby/UILoginMain.h"
#include "ui/lobby/UILoginServersList.h"
#include "ui/lobby/UILoginWaitTips.h"
#include "ui/lobby/UIMainEnter.h"
#include "ui/lobby/UISelectServerMain.h"
#include "ui/lobby/UIUnlock.h"
#include "ui/lobby/UIUpdateMainView.h"
#include "ui/lobby/UIVersionCheckComponent.h"
#include "ui/lobby/UIVersionUpdateMain.h"
#include "ui/widgets/Components.h"

void RegisterLobbyComponents(engine::Classes& classes) {
    // The type parameter picks the class, and the string is what a template says. In this list the
    // two are spelled alike, but a renamed class still needs its old string for as long as
    // templates use it.
    classes.Add<UIAccLevelUpTips>("UIAccLevelUpTips");
    classes.Add<UICommonAwardTips>("UICommonAwardTips");
    classes.Add<UIGonggao>("UIGonggao");
    classes.Add<UIHallBottomWidget>("UIHallBottomWidget");
    classes.Add<UIHallPlayerInfoNode>("UIHallPlayerInfoNode");
    classes.Add<UIHallTopWidget>("UIHallTopWidget");
    classes.Add<UILevelUp>("UILevelUp");
    classes.Add<UILoadingLog>("UILoadingLog");
    classes.Add<UILoginCreateRole>("UILoginCreateRole");
    classes.Add<UILoginMain>("UILoginMain");
    classes.Add<UILoginServersList>("UILoginServersList");
    classes.Add<UILoginServersNode>("UILoginServersNode");
    classes.Add<UILoginWaitTips>("UILoginWaitTips");
    classes.Add<UIMainEnter>("UIMainEnter");
    classes.Add<UISelectServerItemWidget>("UISelectServerItemWidget");
    classes.Add<UISelectServerMain>("UISelectServerMain");
    classes.Add<UISelectServerRangeItemWidget>("UISelectServerRangeItemWidget");
    classes.Add<UIUnlock>("UIUnlock");
    classes.Add<UIUpdateMainView>("UIUpdateMainView");
    classes.Add<UIVersionCheckComponent>("UIVersionCheckComponent");
    classes.Add<UIVersionUpdateMain>("UIVersionUpdateMain");
    // The subfolders register their own classes, so their headers need not be included here. A new
    // subfolder needs a call here and a declaration in Components.h.
    RegisterBookScreens(classes);
    RegisterCastleScreens(classes);
    RegisterCollectionScreens(classes);
    RegisterDeveloperScreens(classes);
    RegisterEventScreens(classes);
    RegisterLetterScreens(classes);
    RegisterNoticeScreens(classes);
    RegisterPaymentScreens(classes);
    RegisterProfileScreens(classes);
    RegisterRankScreens(classes);
    RegisterShopScreens(classes);
    RegisterEquipScreens(classes);
    RegisterSkillScreens(classes);
    RegisterStageScreens(classes);
    RegisterTaskScreens(classes);
    RegisterWheelScreens(classes);
    // Comes from ui/widgets/Components.h, unlike the calls above.
    RegisterWidgets(classes);
}
