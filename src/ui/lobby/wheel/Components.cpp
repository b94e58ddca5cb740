/*
 * Adds the windows and widgets of the wheel to the engine's class table, each under a string equal
 * to its C++ class name.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/wheel/UIZhuanpanGailv.h"
#include "ui/lobby/wheel/UIZhuanpanGift.h"
#include "ui/lobby/wheel/UIZhuanpanMain.h"
#include "ui/lobby/wheel/UIZhuanpanStore.h"
#include "ui/lobby/wheel/UIZhuanpanTask.h"

// The compiler checks the type in each line but not the string, so a typo or a half-done rename
// shows up only at run time. The list is alphabetical, which makes a missing class easy to spot.
void RegisterWheelScreens(engine::Classes& classes) {
    classes.Add<UIZhuanpanAwardBtnWidget>("UIZhuanpanAwardBtnWidget");
    classes.Add<UIZhuanpanBtnWidget>("UIZhuanpanBtnWidget");
    classes.Add<UIZhuanpanCoinStore>("UIZhuanpanCoinStore");
    classes.Add<UIZhuanpanGailv>("UIZhuanpanGailv");
    classes.Add<UIZhuanpanGailvItemWidget>("UIZhuanpanGailvItemWidget");
    classes.Add<UIZhuanpanGift>("UIZhuanpanGift");
    classes.Add<UIZhuanpanGiftItemWidget>("UIZhuanpanGiftItemWidget");
    classes.Add<UIZhuanpanItemWidget>("UIZhuanpanItemWidget");
    classes.Add<UIZhuanpanMain>("UIZhuanpanMain");
    classes.Add<UIZhuanpanProgressItemWidget>("UIZhuanpanProgressItemWidget");
    classes.Add<UIZhuanpanStore>("UIZhuanpanStore");
    classes.Add<UIZhuanpanStoreItemWidget>("UIZhuanpanStoreItemWidget");
    classes.Add<UIZhuanpanTask>("UIZhuanpanTask");
    classes.Add<UIZhuanpanTaskItemWidget>("UIZhuanpanTaskItemWidget");
}
