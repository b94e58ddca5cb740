/*
 * Registers the windows and widgets of the stage and abyss screens in the engine's class table,
 * one call per class. The calls do not depend on each other, and the alphabetical order is only
 * for reading.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/stages/UIAbyssMain.h"
#include "ui/lobby/stages/UIGuanqiaxuanze.h"
#include "ui/lobby/stages/UIGuanqiaxuanzeJiangli.h"
#include "ui/lobby/stages/UIHallLeftNodeWidget.h"
#include "ui/lobby/stages/UIHallLevelMain.h"
#include "ui/lobby/stages/UIHallLevelTips.h"
#include "ui/lobby/stages/UILevelBoxWidget.h"
#include "ui/lobby/stages/UIMopupMain.h"

void RegisterStageScreens(engine::Classes& classes) {
    // The compiler checks the type but not the string, so a misspelt name still builds.
    // UIAbyssMain opens this window with the same text, so a renamed class needs its strings
    // changed as well.
    classes.Add<UIAbyssGuaji>("UIAbyssGuaji");
    classes.Add<UIAbyssItemGroupWidget>("UIAbyssItemGroupWidget");
    classes.Add<UIAbyssItemWidget>("UIAbyssItemWidget");
    classes.Add<UIAbyssMain>("UIAbyssMain");
    classes.Add<UIGuanqiaxuanze>("UIGuanqiaxuanze");
    classes.Add<UIGuanqiaxuanzeJiangli>("UIGuanqiaxuanzeJiangli");
    classes.Add<UIHallLeftNodeWidget>("UIHallLeftNodeWidget");
    classes.Add<UIHallLevelAward>("UIHallLevelAward");
    classes.Add<UIHallLevelMain>("UIHallLevelMain");
    classes.Add<UIHallMastersTips>("UIHallMastersTips");
    classes.Add<UIHallMastersTipsItem>("UIHallMastersTipsItem");
    classes.Add<UIHallSelectLevelNodeWidget>("UIHallSelectLevelNodeWidget");
    classes.Add<UILevelBoxWidget>("UILevelBoxWidget");
    classes.Add<UILevelTaskAwardItemWidget>("UILevelTaskAwardItemWidget");
    classes.Add<UILevelTasklitemWidget>("UILevelTasklitemWidget");
    classes.Add<UIMonsterTips>("UIMonsterTips");
    classes.Add<UIMopupMain>("UIMopupMain");
}
