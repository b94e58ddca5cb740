/*
 * Adds the event windows and their widgets to the engine's class table by name. The bases
 * ActivityPage and ActivityQuestRow are not added, only classes derived from them.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/events/UIActivityMain.h"
#include "ui/lobby/events/UIQiriMain.h"

void RegisterEventScreens(engine::Classes& classes) {
    // Each string repeats the name of its type. The compiler does not check that the two agree, so
    // a renamed class needs both changed.
    classes.Add<UIActivityDayRechargeItem>("UIActivityDayRechargeItem");
    classes.Add<UIActivityMain>("UIActivityMain");
    classes.Add<UIActivityTotleRechargeItem>("UIActivityTotleRechargeItem");
    classes.Add<UIDayRechargeWidget>("UIDayRechargeWidget");
    classes.Add<UIPreferentialGiftItem>("UIPreferentialGiftItem");
    classes.Add<UIPreferentialGiftWidget>("UIPreferentialGiftWidget");
    classes.Add<UIQiriDayItem>("UIQiriDayItem");
    classes.Add<UIQiriMain>("UIQiriMain");
    classes.Add<UIQiriMainItemWidget>("UIQiriMainItemWidget");
    classes.Add<UIQiriProgressItem>("UIQiriProgressItem");
    classes.Add<UIQiriTaskItemWidget>("UIQiriTaskItemWidget");
    classes.Add<UISevenDayItemWidget>("UISevenDayItemWidget");
    classes.Add<UISevenDayWidget>("UISevenDayWidget");
    classes.Add<UITotleRechargeWidget>("UITotleRechargeWidget");
}
