/*
 * Adds the battle's interface components to the engine's class registry, each under a string equal
 * to its C++ name. The registry comes from the caller, and nothing is kept here. The includes
 * supply the types for the template calls; there are fewer of them than entries, as a header can
 * define several of the classes. A new component needs its header above and a line in the
 * function.
 */
#include "ui/battle/Components.h"

#include "engine/objects/Classes.h"
#include "ui/battle/UIBattleDrop.h"
#include "ui/battle/UIBattleEventTips.h"
#include "ui/battle/UIBattleItemTips.h"
#include "ui/battle/UIBattleMain.h"
#include "ui/battle/UIBattlePasue.h"
#include "ui/battle/UIBattleRecoverInfo.h"
#include "ui/battle/UIBattleReplaysMain.h"
#include "ui/battle/UIBattleResult.h"
#include "ui/battle/UIBattleShop.h"
#include "ui/battle/UIBattleShopStatistics.h"
#include "ui/battle/UIBattleShopTips.h"
#include "ui/battle/UIBattleSkillChoose.h"
#include "ui/battle/UIBattleTips.h"
#include "ui/battle/UICommonFloating.h"

// No entry uses the result of an earlier one. The strings are plain literals that the compiler
// does not compare with the types, so renaming a class leaves its string as it was.
void RegisterBattleUIComponents(engine::Classes& classes) {
    classes.Add<UIAttackTips>("UIAttackTips");
    classes.Add<UIBattleBossSkillChooseItem>("UIBattleBossSkillChooseItem");
    classes.Add<UIBattleBroadcast>("UIBattleBroadcast");
    classes.Add<UIBattleCommTips>("UIBattleCommTips");
    classes.Add<UIBattleAudienceMain>("UIBattleAudienceMain");
    // A UIIWindow, which passes this same string to HideWindow() to close itself.
    classes.Add<UIBattleDrop>("UIBattleDrop");
    classes.Add<UIBattleEventTips>("UIBattleEventTips");
    classes.Add<UIBattleItemTips>("UIBattleItemTips");
    classes.Add<UIBattleMain>("UIBattleMain");
    classes.Add<UIBattleMainItemWidget>("UIBattleMainItemWidget");
    classes.Add<UIBattleMainSkillItem>("UIBattleMainSkillItem");
    classes.Add<UIBattlePassiveSkillItem>("UIBattlePassiveSkillItem");
    // The class and its header are spelled this way too.
    classes.Add<UIBattlePasue>("UIBattlePasue");
    classes.Add<UIBattleReadyGo>("UIBattleReadyGo");
    classes.Add<UIBattleRecoverInfo>("UIBattleRecoverInfo");
    classes.Add<UIBattleReplaysMain>("UIBattleReplaysMain");
    classes.Add<UIBattleResult>("UIBattleResult");
    classes.Add<UIBattleResultSkillItem>("UIBattleResultSkillItem");
    classes.Add<UIBattleShop>("UIBattleShop");
    classes.Add<UIBattleShopItemWidget>("UIBattleShopItemWidget");
    classes.Add<UIBattleShopStatistics>("UIBattleShopStatistics");
    classes.Add<UIBattleShopStatisticsDamageItemWidget>("UIBattleShopStatisticsDamageItemWidget");
    classes.Add<UIBattleShopStatisticsGoodsItemWidget>("UIBattleShopStatisticsGoodsItemWidget");
    classes.Add<UIBattleShopTips>("UIBattleShopTips");
    classes.Add<UIBattleShopTipsItem>("UIBattleShopTipsItem");
    classes.Add<UIBattleSkillChoose>("UIBattleSkillChoose");
    classes.Add<UIBattleSkillChooseItem>("UIBattleSkillChooseItem");
    classes.Add<UIBattleTipsDownTime>("UIBattleTipsDownTime");
    classes.Add<UIBattleWelcome>("UIBattleWelcome");
    classes.Add<UICommonFloating>("UICommonFloating");
}
