#include "ui/battle/Components.h"

#include "engine/objects/Classes.h"
#include "ui/battle/UIBattleDrop.h"
#include "ui/battle/UIBattleItemTips.h"
#include "ui/battle/UIBattleMain.h"
#include "ui/battle/UIBattlePasue.h"
#include "ui/battle/UIBattleReplaysMain.h"
#include "ui/battle/UIBattleResult.h"
#include "ui/battle/UIBattleShop.h"
#include "ui/battle/UIBattleShopStatistics.h"
#include "ui/battle/UIBattleShopTips.h"
#include "ui/battle/UICommonFloating.h"
#include "ui/battle/hud_text/HUDTextMgr.h"
#include "ui/battle/hud_text/KillHUDTextDisplay.h"

void RegisterBattleUIComponents(engine::Classes& classes) {
    classes.Add<HUDTextDisplay>("HUDTextDisplay");
    classes.Add<HUDTextMgr>("HUDTextMgr");
    classes.Add<KillHUDTextDisplay>("KillHUDTextDisplay");
    classes.Add<UIBattleDrop>("UIBattleDrop");
    classes.Add<UIBattleItemTips>("UIBattleItemTips");
    classes.Add<UIBattleMain>("UIBattleMain");
    classes.Add<UIBattleMainItemWidget>("UIBattleMainItemWidget");
    classes.Add<UIBattleMainSkillItem>("UIBattleMainSkillItem");
    classes.Add<UIBattlePassiveSkillItem>("UIBattlePassiveSkillItem");
    classes.Add<UIBattlePasue>("UIBattlePasue");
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
    classes.Add<UICommonFloating>("UICommonFloating");
}
