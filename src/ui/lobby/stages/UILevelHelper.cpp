/*
 * Turns stage and abyss tables into reward lists for display and guards the start of a stage. The
 * reward functions return an empty list for an id without a row, so callers can pass the result on
 * unchecked.
 */
#include "ui/lobby/stages/UILevelHelper.h"

#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Abyss.h"
#include "texts/Stages.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"

// Lists the sure rewards first, then those of the waves. An item that occurs in both gets two
// entries; the counts are not added up.
std::vector<UICommonAwardTipsData> UILevelHelper::GetLevelAwardData(int levelId) {
    std::vector<UICommonAwardTipsData> awards;
    const auto* level = RowOf<ResLevelDataDescExport>(levelId);
    if (!level) return awards;
    const auto add = [&awards](int id, int count) {
        // An id or count of 0 or less marks an entry that is not shown.
        if (id > 0 && count > 0) awards.push_back({.awardID = id, .awardNum = count});
    };
    for (const auto& reward : level->m_SurelyLevelRewardss)
        add(reward.GetAwardID(), reward.GetAwardNum());
    for (const auto& wave : level->m_WaveRewardItemss) add(wave.GetAwardID(), wave.GetAwardNum());
    return awards;
}

std::vector<UICommonAwardTipsData> UILevelHelper::GetFloorAwardData(int floor) {
    std::vector<UICommonAwardTipsData> awards;
    if (const auto* row = RowOf<ResAbyssDescExport>(floor))
        for (const auto& award : row->m_Rewards)
            if (award.iAwardID() > 0)
                awards.push_back({.awardID = award.iAwardID(), .awardNum = award.iAwardNum()});
    return awards;
}

// Keeps the order and every entry, without the filter of the two functions above.
std::vector<UICommonAwardTipsData> UILevelHelper::ToAwards(const std::vector<LevelAward>& awards) {
    std::vector<UICommonAwardTipsData> shown;
    for (const LevelAward& award : awards)
        shown.push_back({.awardID = award.awardID, .awardNum = award.awardNum});
    return shown;
}

// The lock is tested before the price, so a player short of Lamp Oil still learns that a stage is
// locked instead of being sent to the shop. Only when both tests pass does the request go out.
void UILevelHelper::StartLevel(const LevelDataInfo& level) {
    if (!level.bUnLock) return UICommonTips::Show(Texts::StageIsLocked);
    const int cost = LevelDataMgr::GetResumeVigorByLevel(level.levelId);
    if (!UIMainContext::IsEnoughMoney(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR, cost))
        return UIManager::Instance()->ShowWindow("UIVirgorShop");
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
        level.levelId, MatchDataMgr::BattleLevelType::LEVEL_MAIN);
}
