/*
 * Registers the collection windows and the widgets inside them with engine::Classes, each under a
 * string equal to its class name.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/collections/UICangpinDetails.h"
#include "ui/lobby/collections/UICangpinMain.h"

// The window code passes "UICangpinDesc" and "UICangpinDetails" to ShowWindow() as well, so a
// renamed window has to change in both places.
void RegisterCollectionScreens(engine::Classes& classes) {
    classes.Add<UICangpinDesc>("UICangpinDesc");
    classes.Add<UICangpinDetails>("UICangpinDetails");
    classes.Add<UICangpinMain>("UICangpinMain");
    classes.Add<UICangpinUnlock>("UICangpinUnlock");
    classes.Add<UICollectionItemWidget>("UICollectionItemWidget");
    classes.Add<UICollectionLineItemWidget>("UICollectionLineItemWidget");
    classes.Add<UICollectionQualityItemWidget>("UICollectionQualityItemWidget");
    classes.Add<UICollectionUpLvWidget>("UICollectionUpLvWidget");
    classes.Add<UICollectionUpStarAttrWidget>("UICollectionUpStarAttrWidget");
    classes.Add<UICollectionUpStarWidget>("UICollectionUpStarWidget");
}
