/*
 * Answers three questions about a feature of the lobby: whether it is unlocked, whether its button
 * is shown and whether that button has a red point. The last two start from the first, so a locked
 * feature is neither shown nor marked. No results are stored here; each call asks the data
 * managers afresh. When the player's level or stage rises, the features that this has just opened
 * are queued as announcements.
 */
#include "player/SystemMgr.h"

#include <algorithm>

#include "player/AbyssDataMgr.h"
#include "player/ActivityDataMgr.h"
#include "player/CollectionDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/FirstRechargeDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MailDataMgr.h"
#include "player/PassCardDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/RankDataMgr.h"
#include "player/SevenSignDataMgr.h"
#include "player/ShopDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/TaskDataMgr.h"
#include "player/TujianDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/lobby/Systems.h"
#include "texts/General.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

using MobaResDBMeta::ResSystemType;
using enum ResSystemType;
using enum MobaResDBMeta::ShopSheet;
using enum MobaResDBMeta::SystemTaskType;
using Condition = ResGuideUnLockSystemDescExport;

namespace {

// The upper bound of the loop in Announce. A feature with a higher number can be unlocked but is
// not announced.
constexpr ResSystemType kLastAnnounced = ResSystemType::SYSTEMTYPE_MOPUP;

// Null when the table has no row. IsUnLockSystem then treats the feature as open, while Announce
// passes over it.
const Condition* ConditionOf(ResSystemType system) {
    return RowOf<Condition>(static_cast<int>(system));
}

// Reaching the exact number is enough. The tip names the number needed, not how much is missing.
bool IsReached(int has, int needed, int tip, bool bShowTips) {
    if (has < needed && bShowTips)
        UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(tip, needed));
    return has >= needed;
}

/// Announces the features whose requirement lies above `last` and at most at `cur`, and whose other
/// conditions are all met.
void Announce(int last, int cur, int8_t (Condition::*needed)() const) {
    // Going from level 4 to 6 announces features that need 5 or 6, but not 4, which was announced
    // earlier. A jump over several levels queues its features in the order of their numbers.
    for (int type = 1; type <= static_cast<int>(kLastAnnounced); ++type) {
        const auto system = static_cast<ResSystemType>(type);
        const Condition* condition = ConditionOf(system);
        // A row without a display entry unlocks its feature silently.
        if (!condition || condition->GetUnLockDisplay().empty()) continue;
        const int needs = (condition->*needed)();
        // IsUnLockSystem reads the current level and stage, so both have to be up to date before
        // this runs. A feature that needs level 10 and stage 20 is skipped at level 10 if only
        // stage 15 is passed; the later call for stage 20 announces it.
        if (needs <= last || needs > cur || !SystemMgr::Inst().IsUnLockSystem(system, false))
            continue;
        TipsParam tips{.tipsType = TipsType::TIPS_UNLOCK, .tipsPath = "UIUnlock"};
        tips.unLockSystemParam.unLockSystemType = system;
        tips.unLockSystemParam.unLockSystemParam1 = condition->GetUnLockName();
        UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(std::move(tips));
    }
}

// Const, so that asking for a red point cannot change a manager through this reference.
template <class Manager>
const Manager& Get() {
    return *PlayerDataMgr::GetDataMgr<Manager>();
}

// Used by entries of the table below to ask about other entries. They must not form a circle, or
// the calls would never end.
bool HasRedPoint(ResSystemType system) {
    return SystemMgr::Inst().IsRedPointSystem(system);
}

/// True when an event has a reward to claim. `event`: its section in ActivityCfg.txt.
bool HasReward(const char* event) {
    const auto& events = Get<ActivityDataMgr>();
    return events.IsVisiableRedpoint(events.GetCfgValue(event, "ActivityID"));
}

bool HasGift(MobaResDBMeta::ShopSheet sheet) {
    return Get<ShopDataMgr>().IsVisiableRedpoint(sheet);
}

// A plain function pointer is enough because the lambdas capture nothing, and it lets the table be
// a compile-time constant.
struct RedPoint {
    ResSystemType system;
    bool (*isOn)();
};

/// Whether there is something to do, by the same checks that the buttons use. An entry that leads
/// to other features asks IsRedPointSystem(), so that locked ones do not light it up.
constexpr RedPoint kRedPoints[] = {
    {SYSTEMTYPE_PASSCARD, [] { return Get<PassCardDataMgr>().IsVisiableRedpoint(); }},
    {SYSTEMTYPE_FIRSTCHARGE, [] { return Get<FirstRechargeDataMgr>().IsVisiableRedPoint(); }},
    {SYSTEMTYPE_ACTIVITY,
     [] {
         // The daily, weekly and monthly gifts count here and not under the shop, whose entry
         // checks other sheets.
         return HasReward("DailyReCharge60") || HasReward("DailyReCharge300") ||
                HasReward("TotleReCharge") || HasGift(SHOPSHEET_GIFT_DAY) ||
                HasGift(SHOPSHEET_GIFT_WEEK) || HasGift(SHOPSHEET_GIFT_MONTH) ||
                Get<SevenSignDataMgr>().IsVisiableRedpoint();
     }},
    {SYSTEMTYPE_OPSERVERACTIVITY, [] { return HasReward("OpenServer"); }},
    {SYSTEMTYPE_DAYTASK,
     [] {
         const auto& tasks = Get<TaskDataMgr>();
         return tasks.IsVisiableRedPoint(SYSYTEMTASKTYPE_DAY) ||
                tasks.IsVisiableRedPoint(SYSYTEMTASKTYPE_DAYACTIVE);
     }},
    {SYSTEMTYPE_SHOP,
     [] {
         return HasGift(SHOPSHEET_LEVELGIFT) || HasGift(SHOPSHEET_MATERIAL) ||
                HasGift(SHOPSHEET_COIN) || HasGift(SHOPSHEET_GEM);
     }},
    {SYSTEMTYPE_EQUIP,
     [] {
         // Covers gear, gems and coats. The collection has its own unlock condition and is
         // therefore asked through HasRedPoint.
         const auto& equip = Get<EquipDataMgr>();
         const auto& skins = Get<SkinDataMgr>();
         return equip.IsHaveEquipCanUpgrade() || equip.IsHaveGemCanCompose() ||
                equip.IsHaveLvHighGemCanMasic() || skins.IsHaveCanUpLvHeroSkin() ||
                skins.IsHaveCanUpStarLvHeroSkin() || HasRedPoint(SYSTEMTYPE_COLLECTION);
     }},
    {SYSTEMTYPE_SKILL,
     [] {
         // Only the player's own skills count; an upgradable skill of another type does not light
         // this button.
         return Get<SkillUpgradeDataMgr>().IsCanSkillUpgrade(
             MobaResDBMeta::SystemSkillType::PLAYER_SKILL);
     }},
    {SYSTEMTYPE_CASTER,
     [] { return HasRedPoint(SYSTEMTYPE_CASTER_WALL) || HasRedPoint(SYSTEMTYPE_CASTER_ABYSS); }},
    {SYSTEMTYPE_CASTER_WALL,
     [] {
         // Lit when the next wall level or a star for a wall skin can be paid for, so it goes out
         // once the bag no longer covers either.
         const auto& skins = Get<SkinDataMgr>();
         return skins.IsCanUpLvWall() || skins.IsHaveCanUpStarLvWallSkin();
     }},
    {SYSTEMTYPE_CASTER_ABYSS, [] { return Get<AbyssDataMgr>().IsVisiableRedPoint(); }},
    {SYSTEMTYPE_MAIL, [] { return Get<MailDataMgr>().IsVisiableRedpoint(); }},
    {SYSTEMTYPE_TUJIAN, [] { return Get<TujianDataMgr>().IsVisiableRedPoint(); }},
    {SYSTEMTYPE_RANK, [] { return Get<RankDataMgr>().IsVisiableRedPoint(); }},
    {SYSTEMTYPE_ZHUANPAN, [] { return Get<ZhuanpanDataMgr>().IsVisiableRedPoint(); }},
    {SYSTEMTYPE_LEVELSELECT,
     [] { return Get<TaskDataMgr>().IsVisiableRedPoint(SYSYTEMTASKTYPE_LEVELBOX); }},
    {SYSTEMTYPE_COLLECTION, [] { return Get<CollectionDataMgr>().IsVisiableRedPoint(true); }},
};

}  // namespace

// Looks only for level requirements that were just crossed; a stage that is still missing holds
// the announcement back until UnlockSystemByBattleLevel is called.
void SystemMgr::UnlockSystemByPlayerLevel(int lastLevel, int curLevel) const {
    Announce(lastLevel, curLevel, &Condition::chUnLockPlayerLevel);
}

void SystemMgr::UnlockSystemByBattleLevel(int lastLevel, int curLevel) const {
    Announce(lastLevel, curLevel, &Condition::chUnLockPassLevel);
}

// The level is tested first and a failure ends the check, so at most one tip appears. At level 8
// and stage 3, a feature that needs level 10 and stage 5 shows only the tip about the level.
bool SystemMgr::IsUnLockSystem(ResSystemType systemType, bool bShowTips) const {
    const Condition* system = ConditionOf(systemType);
    if (!system) return true;
    const int stage = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    return IsReached(UIMainContext::playerLevel, system->chUnLockPlayerLevel(),
                     Texts::NeedsPlayerLevel, bShowTips) &&
           IsReached(stage, system->chUnLockPassLevel(), Texts::NeedsStage, bShowTips);
}

bool SystemMgr::IsVisiableSystem(ResSystemType systemType) const {
    // Asks without tips, since drawing the lobby must not open messages.
    if (!IsUnLockSystem(systemType, false)) return false;
    const auto& events = Get<ActivityDataMgr>();
    // Features tied to an event also disappear when it is closed, although their unlock condition
    // is still met.
    switch (systemType) {
        case SYSTEMTYPE_FIRSTCHARGE:
            return !Get<FirstRechargeDataMgr>().IsActivityClose();
        case SYSTEMTYPE_OPSERVERACTIVITY:
            return !events.IsActivityClose(events.GetCfgValue("OpenServer", "ActivityID"));
        case SYSTEMTYPE_MOPUP:
            // Needs at least one passed stage, even if the table asks for none.
            return Get<LevelDataMgr>().GetMaxPassLevelID() > 0;
        case SYSTEMTYPE_ZHUANPAN:
            return Get<ZhuanpanDataMgr>().IsOpenActivity();
        default:
            return true;
    }
}

bool SystemMgr::IsRedPointSystem(ResSystemType systemType) const {
    // Comes before the search, so the check of a locked feature is not run at all.
    if (!IsUnLockSystem(systemType, false)) return false;
    const auto point = std::ranges::find(kRedPoints, systemType, &RedPoint::system);
    // A feature without an entry in the table has no red point. The comparison with the end has to
    // come first, because `point` refers to no entry in that case.
    return point != std::end(kRedPoints) && point->isOn();
}
