/*
 * Registers the notice windows and the parts of the system tip with the engine's classes by name.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/notices/UIPanelNetworkInstability.h"
#include "ui/lobby/notices/UIRegulatoryStatusTips.h"
#include "ui/lobby/notices/UISystemTip.h"
#include "ui/lobby/notices/UIUserRatingEnterance.h"

void RegisterNoticeScreens(engine::Classes& classes) {
    // The name of the class, not of the window: Show and Hide address the window as
    // "UICommonTips2".
    classes.Add<UIPanelNetworkInstability>("UIPanelNetworkInstability");
    classes.Add<UIRegulatoryStatusTips>("UIRegulatoryStatusTips");
    classes.Add<UISystemTip>("UISystemTip");
    classes.Add<UISystemTipsSubTitle>("UISystemTipsSubTitle");
    classes.Add<UISystemTipsTextContent>("UISystemTipsTextContent");
    classes.Add<UIUserRatingEnterance>("UIUserRatingEnterance");
}
