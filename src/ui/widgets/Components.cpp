/*
 * Ties each widget class to the text by which templates name it; here that text is always the
 * class name itself.
 */
#include "ui/widgets/Components.h"

#include "engine/objects/Classes.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui/widgets/UISystemItemResumeWidget.h"

void RegisterWidgets(engine::Classes& classes) {
    classes.Add<UICommonRewardItem>("UICommonRewardItem");
    classes.Add<UICurrencyBarWidget>("UICurrencyBarWidget");
    classes.Add<UISystemItemResumeWidget>("UISystemItemResumeWidget");
}
