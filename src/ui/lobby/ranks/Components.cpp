/*
 * Registers the windows and list widgets of the rankings as classes, each under its own name as a
 * string. UIRank and its entries open windows by the same strings, so a renamed class needs both
 * places changed.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/ranks/UIRanKWanjiaXinxi.h"
#include "ui/lobby/ranks/UIRank.h"
#include "ui/lobby/ranks/UIRankJiangli.h"

void RegisterRankScreens(engine::Classes& classes) {
    classes.Add<UIRanKWanjiaXinxi>("UIRanKWanjiaXinxi");
    classes.Add<UIRank>("UIRank");
    classes.Add<UIRankEquipedDressItem>("UIRankEquipedDressItem");
    classes.Add<UIRankJiangli>("UIRankJiangli");
    classes.Add<UIRankJianglitemWidget>("UIRankJianglitemWidget");
    classes.Add<UIRankLieBiaoItemWidget>("UIRankLieBiaoItemWidget");
    classes.Add<UIRankQianSanItemWidget>("UIRankQianSanItemWidget");
}
