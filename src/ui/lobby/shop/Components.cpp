/*
 * Registers the windows and widgets of the shop as classes, each under its own name as a string. A
 * new shop class that is to be created by name needs its line here, with a string that matches the
 * one its users pass.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/shop/UIShopMain.h"
#include "ui/lobby/shop/UIShopMainTopWidget.h"
#include "ui/lobby/shop/UIVirgorShop.h"

void RegisterShopScreens(engine::Classes& classes) {
    classes.Add<UIShopBoxTips>("UIShopBoxTips");
    classes.Add<UIShopBoxTipsItem>("UIShopBoxTipsItem");
    classes.Add<UIShopBoxWidget>("UIShopBoxWidget");
    classes.Add<UIShopGoodsWidget>("UIShopGoodsWidget");
    classes.Add<UIShopMain>("UIShopMain");
    classes.Add<UIShopMainCommonItemWidget>("UIShopMainCommonItemWidget");
    classes.Add<UIShopMainDiamondItem>("UIShopMainDiamondItem");
    classes.Add<UIShopMainLevelGiftWidget>("UIShopMainLevelGiftWidget");
    classes.Add<UIShopMainTopWidget>("UIShopMainTopWidget");
    classes.Add<UIVirgorShop>("UIVirgorShop");
    classes.Add<UIVirgorShopItemWidget>("UIVirgorShopItemWidget");
}
