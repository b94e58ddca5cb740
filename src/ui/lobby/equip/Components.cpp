/*
 * Enters the windows and widgets of the gear and gem screens in the engine's class table, each
 * under a text name. The one function fills the table it is given and keeps no state of its own,
 * so its caller decides when the names become known. Windows are opened by such names elsewhere,
 * for example "UIXilianTips" in UIEquipGemTips.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/equip/UIEquipCompose.h"
#include "ui/lobby/equip/UIEquipGemTips.h"
#include "ui/lobby/equip/UIEquipMain.h"
#include "ui/lobby/equip/UIEquipScreen.h"
#include "ui/lobby/equip/UIEquipStatistics.h"
#include "ui/lobby/equip/UIEquipableAvatarWidget.h"
#include "ui/lobby/equip/UIFightAttrUpTips.h"
#include "ui/lobby/equip/UIHalidomDesc.h"

// Each text repeats its class name letter for letter, as in UIEquipedItem. The compiler does not
// compare the two, so after renaming a class its text has to be edited as well.
void RegisterEquipScreens(engine::Classes& classes) {
    classes.Add<EquipGemSlotWidget>("EquipGemSlotWidget");
    classes.Add<UIEquipCompose>("UIEquipCompose");
    classes.Add<UIEquipDesc>("UIEquipDesc");
    classes.Add<UIEquipDescItem>("UIEquipDescItem");
    classes.Add<UIEquipGemDescTips>("UIEquipGemDescTips");
    classes.Add<UIEquipGemTips>("UIEquipGemTips");
    classes.Add<UIEquipMain>("UIEquipMain");
    classes.Add<UIEquipMainGemItem>("UIEquipMainGemItem");
    classes.Add<UIEquipMainSkinItemWidget>("UIEquipMainSkinItemWidget");
    classes.Add<UIEquipScreen>("UIEquipScreen");
    classes.Add<UIEquipScreenItem>("UIEquipScreenItem");
    classes.Add<UIEquipShengji>("UIEquipShengji");
    classes.Add<UIEquipShengxing>("UIEquipShengxing");
    classes.Add<UIEquipStatistics>("UIEquipStatistics");
    classes.Add<UIEquipStatisticsItem>("UIEquipStatisticsItem");
    classes.Add<UIEquipableAvatarWidget>("UIEquipableAvatarWidget");
    classes.Add<UIEquipableGemWidget>("UIEquipableGemWidget");
    classes.Add<UIEquipableSkinWidget>("UIEquipableSkinWidget");
    classes.Add<UIEquipmentTips>("UIEquipmentTips");
    classes.Add<UIEquipedDressItem>("UIEquipedDressItem");
    classes.Add<UIEquipedItem>("UIEquipedItem");
    classes.Add<UIEquipedSkinWidget>("UIEquipedSkinWidget");
    classes.Add<UIEquipedWidget>("UIEquipedWidget");
    classes.Add<UIFightAttrUpTips>("UIFightAttrUpTips");
    classes.Add<UIHalidomDesc>("UIHalidomDesc");
    classes.Add<UIHalidomItem>("UIHalidomItem");
    classes.Add<UIXilianTips>("UIXilianTips");
}
