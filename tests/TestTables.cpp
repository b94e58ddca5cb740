/*
 * Replaces the numbers in the game's tables that tests calculate with, so that a change of the
 * game's balance does not break them. Constant arrays hold the values, and small functions write
 * them with Edit(), whose lambda gets a row and has to find out by its id whether the row is
 * meant. Set() picks one of two lists of these functions, for battles or for the lobby, and runs
 * it on the object under construction. Rows and fields that no function names keep the game's own
 * values.
 */
#include "TestTables.h"

#include <algorithm>

#include "tables/Ids.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Gems.h"
#include "tables/growth/PlayerLevels.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Relics.h"
#include "tables/growth/Shop.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/GlobalParameters.h"
#include "tables/lobby/MonsterBook.h"
#include "tables/lobby/Systems.h"
#include "tables/lobby/Tasks.h"

namespace {

using Ids::Buffs;
using Ids::Skills;
using Ids::Units;
using MobaResDBMeta::BattleCongfigType;
using MobaResDBMeta::SkillEffectType;

// --- battles: lengths are in 1/10000 m, times in ms ---

constexpr struct {
    // With lengths in 1/10000 m, a radius of 2000 is 0.2 m and a speed of 9000 is 0.9 m. The wall
    // and the lamp have speed 0, so they stay where they are.
    int unit, health, attack, speed, radius;
} kUnits[] = {{Units::SeaWall, 3000, 0, 0, 2000},
              {Units::SmallLamp, 200, 70, 0, 2000},
              {Units::Crumb, 200, 20, 9000, 2500},
              {Units::Chip, 100, 10, 9000, 1500}};

// The ranges and cooldowns that replace those of the game, matched by skill group. A range of
// 60000 is 6 m, and a cooldown of 630 is 0.63 s.
constexpr struct {
    int skill, range, cooldown;
} kSkills[] = {{Skills::Spark, 60000, 630},
               {Skills::EmberFan, 60000, 5900},
               {Skills::LampCall, 60000, 1000},
               {Skills::Glint, 90000, 500},
               {Skills::Grind, 5000, 0}};

/// Every hit takes the whole attack, except for the burns that Ember Fan leaves. In 1/10000.
constexpr int kDamage = 10000, kBurnDamage = 600;
// The id of one skill phase: the skill's id, then three digits for the phase. A skill 12 would
// give 12 * 1000 + 11 = 12011. SetSkills() compares it with the ids of phase rows, not of skills.
constexpr int kBurns = Skills::EmberFan * 1000 + 11;

// Gives the listed units their values, and lamps a fixed life. kLampTime is used for the lamp and
// for the buffs of its positions, so change it only in this one place: with different times, a
// position would be taken without a lamp, or free while one still stands.
void SetUnits(TableFiles& tables) {
    static constexpr int kLampTime = 10000;
    tables.Edit<MonsterBaseAttrDescExport>([](MonsterBaseAttrDescExport& row) {
        for (const auto& [unit, health, attack, speed, radius] : kUnits) {
            // Units that are not in kUnits fall through the whole loop and keep the attributes of
            // the game.
            if (row.m_iResID != unit) continue;
            row.m_iMaxHP = health;
            row.m_iAttack = attack;
            row.m_iMoveBaseSpeed = speed;
            row.m_iColliderRadius = radius;
        }
    });
    tables.Edit<ResMobaMonsterDescExport>([](ResMobaMonsterDescExport& row) {
        // This applies to every row, not only to the listed units, so a test can count on 2000 ms
        // for whatever dies.
        row.m_iDeadStayTime = 2000;
        if (row.m_iResID == Units::SmallLamp) row.m_iSummonLifeTime = kLampTime;
        // Half a metre, in the unit of the lengths above.
        if (row.m_iResID == Units::Crumb) row.m_iEnterBattleDis = 5000;
    });
    tables.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {  // the lamps' two positions
        if (row.m_iBuffID == Buffs::LeftLamp || row.m_iBuffID == Buffs::RightLamp)
            row.m_iContinueTime = kLampTime;
    });
}

// Makes damage depend on attack alone: the coefficient of the skill and the addition of its hits
// are set to the same whole, 10000. With an attack of 70, a burn at 600 is then 6 % of it, which
// is 4.2 before any rounding.
void SetSkills(TableFiles& tables) {
    tables.Edit<ResSkillDescExport>([](ResSkillDescExport& row) {
        row.m_iDamageCoefficient = kDamage;
        for (const auto& [skill, range, cooldown] : kSkills) {
            // The group is compared, not the id of the row, so all rows that share a group get the
            // same range and cooldown.
            if (row.m_iGroupID != skill) continue;
            row.m_iAttackDistance = range;
            row.m_iCooldownCD = cooldown;
        }
        // Skills without energy must stay at 0, or they would turn into skills with charges. As
        // this returns from the lambda, whatever should apply to all skills belongs above it.
        if (row.m_iEnergyMax == 0) return;
        // Maximum and initial value are equal, so a battle begins with full energy: two points,
        // with 12 s as the time for energy.
        row.m_iEnergyMax = row.m_chInitEnergyPoint = 2;
        row.m_iEnergyCd = 12000;
    });
    tables.Edit<ResSkillPhaseDescExport>([](ResSkillPhaseDescExport& row) {
        // A phase can have several effects. Only those that hurt are changed, as the same field
        // may serve the others differently.
        for (ResSkillEffectExport& effect : row.m_SkillEffects)
            if (effect.m_chEffectType == SkillEffectType::SET_HURT)
                effect.m_iDamageAdd = row.m_iResID == kBurns ? kBurnDamage : kDamage;
    });
}

// Sets the rules of battles that belong to no unit or skill. 600'000 ms let a battle last ten
// minutes. Of the two settings, only the first two parameters are replaced.
void SetRules(TableFiles& tables) {
    tables.Edit<ResMobaSceneDescExport>(
        [](ResMobaSceneDescExport& row) { row.m_iBattleMaxTime = 600'000; });
    tables.Edit<ResBattleSettingDescExport>([](ResBattleSettingDescExport& row) {
        if (row.m_iTypeID == BattleCongfigType::BATTLECONFIGTYPE_GRASSPARAM) {
            row.m_Param[0] = 500;
            row.m_Param[1] = 1000;
        } else if (row.m_iTypeID == BattleCongfigType::BATTLECONFIGTYPE_AIFLLOWPARAM) {
            row.m_Param[0] = 40000;
            row.m_Param[1] = 250000;
        }
    });
}

// --- the lobby and the server ---

void SetLimits(TableFiles& tables) {
    using enum MobaResDBMeta::GlobalParameterType;
    static constexpr struct {
        MobaResDBMeta::GlobalParameterType limit;
        // A limit with one number leaves `second` at 0, and that 0 is written too. The entry
        // {GLOBALPARAMETERE_ABYSSMOPUPCNT, 3} therefore sets the parameters to 3 and 0, whatever
        // the game has in the second one.
        int value, second = 0;
    } kLimits[] = {{GLOBALPARAMETERE_MAX_VIGOR_VALUE, 100},
                   {GLOBALPARAMETERE_VIGOR_RESTORE_VALUE, 600},
                   {GLOBALPARAMETERE_MOPUPCNT, 5, 3},
                   {GLOBALPARAMETERE_ABYSSMOPUPCNT, 3},
                   {GLOBALPARAMETERE_ABYSS_ONHOOKTIME_LIMIT, 12},
                   {GLOBALPARAMETERE_ABYSS_INIT_GOLD, 40},
                   {GLOBALPARAMETERE_SETTLE_DOUBLEAWARD_CNT, 3},
                   {GLOBALPARAMETERE_PASSCARDUPRESUME_VIRGOR, 300},
                   {GLOBALPARAMETERE_PASSCARDUPRESUME_GEM, 25},
                   {GLOBALPARAMETERE_RESUMEZHUANPANCOIN_CNT, 1},
                   {GLOBALPARAMETERE_PROGRESS_REWARD_EWAI_SHOW_CNT, 3}};
    tables.Edit<ResGlobalSystemParametersDescExport>([](ResGlobalSystemParametersDescExport& row) {
        for (const auto& [limit, value, second] : kLimits) {
            // The table stores the type as a plain number in its id, so the enumerator needs a
            // cast before the two can be compared.
            if (row.m_iResID != static_cast<int>(limit)) continue;
            row.m_ParameterValue[0] = value;
            row.m_ParameterValue[1] = second;
        }
    });
    tables.Edit<ResMonthCardDescExport>([](ResMonthCardDescExport& card) { card.m_iDay = 30; });
}

// Spreads skills, relics, pages and monsters over the first stages, so that tests know what a
// player has at each point. Skills, relics and monsters that are not listed fall into a last
// group, but pages that are not listed keep their level.
void SetUnlocks(TableFiles& tables) {
    using enum MobaResDBMeta::ResSystemType;
    static constexpr int kFirstSkills[] = {Skills::Spark, Skills::EmberFan, Skills::Arc,
                                           Skills::Beam,  Skills::Sweep,    Skills::LampCall};
    static constexpr int kNextSkills[] = {Skills::FrostLob, Skills::WallBreath};
    static constexpr int kFirstRelic = 8710;
    // Being static, this array also keeps the lists in `pages` alive, and the lambda below can
    // read it without a capture.
    static constexpr struct {
        int stage;
        std::initializer_list<MobaResDBMeta::ResSystemType> pages;
    } kPages[] = {
        {1, {SYSTEMTYPE_SKILL, SYSTEMTYPE_MOPUP, SYSTEMTYPE_TUJIAN}},
        {2, {SYSTEMTYPE_EQUIP, SYSTEMTYPE_SHOP}},
        {3, {SYSTEMTYPE_ACTIVITY, SYSTEMTYPE_OPSERVERACTIVITY, SYSTEMTYPE_RANK}},
        {4, {SYSTEMTYPE_DAYTASK, SYSTEMTYPE_ZHUANPAN, SYSTEMTYPE_MONTHCARD}},
        {5,
         {SYSTEMTYPE_CASTER_WALL, SYSTEMTYPE_CASTER, SYSTEMTYPE_PASSCARD, SYSTEMTYPE_FIRSTCHARGE}},
        {6, {SYSTEMTYPE_CASTER_ABYSS, SYSTEMTYPE_COLLECTION}}};
    tables.Edit<ResSkillUpgradeDescExport>([](ResSkillUpgradeDescExport& skill) {
        const int group = skill.m_iSkillGroupID;
        // Spark gets 1, Frost Lob 2, and a skill in neither list 3. A new skill therefore unlocks
        // with 3 until it is added to a list.
        skill.m_iUnLockConditionParam = std::ranges::count(kFirstSkills, group)  ? 1
                                        : std::ranges::count(kNextSkills, group) ? 2
                                                                                 : 3;
    });
    tables.Edit<ResHalidomUpgradeDescExport>([](ResHalidomUpgradeDescExport& relic) {
        relic.m_iUnLockConditionParam = relic.m_iHalidomGroupID == kFirstRelic ? 2 : 4;
    });
    tables.Edit<ResSystemSummonerLevelDescExport>([](ResSystemSummonerLevelDescExport& level) {
        // Level 1 takes 100 experience, level 2 takes 200, and so on up to 900 for level 9. From
        // 10 on, the game's numbers stay.
        if (level.m_iResID < 10) level.m_iEXP = 100 * level.m_iResID;
    });
    tables.Edit<ResGuideUnLockSystemDescExport>([](ResGuideUnLockSystemDescExport& page) {
        const MobaResDBMeta::ResSystemType type{page.m_iUnLockType};
        for (const auto& [stage, pages] : kPages)
            if (std::ranges::count(pages, type))
                page.m_chUnLockPassLevel = static_cast<int8_t>(stage);
    });
    tables.Edit<ResTuJianDescExport>([](ResTuJianDescExport& monster) {
        const int id = monster.m_iID;
        monster.m_iUnLockLevel = id == Units::Crumb || id == Units::Skitter ? 1
                                 : id == Units::Spitter                     ? 2
                                                                            : 4;
    });
}

// Sets how often something has to be done for daily tasks and event quests, and a few of their
// rewards.
void SetGoals(TableFiles& tables) {
    static constexpr int kOpeningEvent = 1, kLogins = 1, kLoginToday = 2001;
    static constexpr struct {
        int id, count;
    } kTasks[] = {{101, 3},                                     // wins
                  {102, 100},                                   // kills
                  {103, 2},                                     // turns of the wheel
                  {104, 1},                                     // a purchase
                  {201, 20},  {202, 40}, {203, 60}, {204, 80},  // chests: a task fills each
                  {301, 3}},                                    // opened boxes
        kQuests[] = {{kLoginToday, 1}, {3001, 10}};             // a login, turns of the wheel
    tables.Edit<ResActivityDescExport>([](ResActivityDescExport& event) {
        if (event.m_iID == kOpeningEvent) event.m_DurationParam[0] = 7;  // days
    });
    tables.Edit<ResSystemTaskDescExport>([](ResSystemTaskDescExport& task) {
        // Together with the chests in kTasks, 25 points for a task mean that each further task
        // reaches the next chest: 25 passes 20, 50 passes 40, 75 passes 60 and 100 passes 80.
        // Change both or neither.
        for (ItemRewardExport& reward : task.m_Rewards)
            if (reward.m_iItemID == Ids::Items::TidePoint) reward.m_iItemNum = 25;
        for (const auto& [id, count] : kTasks)
            if (task.m_iResID == id) task.m_iCounterMax = count;
    });
    // Each day of the opening event has a quest for logging in.
    tables.Edit<ResActivityQuestDescExport>([](ResActivityQuestDescExport& quest) {
        // The hundreds digit of the id is the day: 2301 / 100 = 23, and 23 % 10 = 3, so that quest
        // needs three logins. An id such as 2001 gives 0, which is why kQuests is applied
        // afterwards and sets that quest to 1.
        if (quest.m_iCounterID == kLogins) quest.m_iTargetCount = quest.m_iID / 100 % 10;
        for (const auto& [id, count] : kQuests)
            if (quest.m_iID == id) quest.m_iTargetCount = count;
        if (quest.m_iID == kLoginToday) quest.m_Rewards[0].m_iItemNum = 1;
    });
}

// Sets how often offers can be bought and how much some contain. The conditions are independent of
// each other, so an offer can be in several lists: 2001 has a limit of one and also contains a
// single item.
void SetOffers(TableFiles& tables) {
    static constexpr int kFreeOnce[] = {901, 1001, 2001, 2004};       // glass, a gift and boxes
    static constexpr int kSingle[] = {1402, 1601, 2001, 2002, 5702};  // a find, a token, boxes
    static constexpr int kOil = 1301, kFreeOil = 1302;
    tables.Edit<ResShopDescExport>([](ResShopDescExport& offer) {
        if (std::ranges::count(kFreeOnce, offer.m_iID)) offer.m_nLimitCount = 1;
        if (std::ranges::count(kSingle, offer.m_iID)) offer.m_ShopItemss[0].m_iNum = 1;
        if (offer.m_iID == kOil) {
            offer.m_nLimitCount = 3;
            // Three times the limit of 3, so unused purchases of three periods fit in.
            offer.m_iMaxSaveLimit = 9;
        }
        if (offer.m_iID == kFreeOil) offer.m_nLimitCount = 2;
    });
}

// Makes costs easy to add up: a row for level 4 costs 4 pieces, so levels 1 to 4 cost 1 + 2 + 3 +
// 4 = 10.
void SetUpgrades(TableFiles& tables) {
    tables.Edit<ResSkillUpgradeDescExport>([](ResSkillUpgradeDescExport& skill) {
        skill.m_ResumeGoodss[0].m_iGoodsNum = skill.m_iSkillLevel;  // glass
    });
    tables.Edit<ResCollectionUpStarDescExport>([](ResCollectionUpStarDescExport& star) {
        star.m_ResumeGoodss[0].m_iGoodsNum = star.m_iLevel;  // copies of the find
    });
    tables.Edit<ResGemDescExport>([](ResGemDescExport& gem) {
        // Gems with 0 are left alone, as setting them to 3 would make gems composable that are
        // not.
        if (gem.m_iComposeNeedNum > 0) gem.m_iComposeNeedNum = 3;
    });
}

// Sets the price of all stages and the rewards of the first one. BadConnectionTest expects the
// same 6 oil for a start and 60 experience for a win, so these numbers have to change together.
void SetStages(TableFiles& tables) {
    tables.Edit<ResLevelDataDescExport>([](ResLevelDataDescExport& stage) {
        stage.m_iVigourConsume = 6;
        // The rewards below are written by position, which fits the entries of stage 1. Other
        // stages may have other items there.
        if (stage.m_iLevelID != 1) return;
        stage.m_SurelyLevelRewardss[0].m_iAwardNum = 80;  // gold
        stage.m_WaveRewardItemss[0].m_iAwardNum = 60;     // experience
        stage.m_SuccessPassLevelAwards[0].m_iAwardNum = 100;
        stage.m_Award50HpPercentPassLevels[0].m_iAwardNum = 150;
        stage.m_Award50HpPercentPassLevels[1].m_iAwardNum = 10;  // pearls
        stage.m_Award100HpPercentPassLevels[1].m_iAwardNum = 1;  // a key
    });
}

}  // namespace

// Runs the functions of one list in order. All of them need the same signature, since otherwise
// neither the lists nor the choice between them would have a common type. Any value but OfBattles
// selects the lobby.
void TestTables::Set(Numbers numbers) {
    const auto battles = {SetUnits, SetSkills, SetRules};
    const auto lobby = {SetLimits, SetUnlocks, SetGoals, SetOffers, SetUpgrades, SetStages};
    for (const auto set : numbers == OfBattles ? battles : lobby) set(*this);
}
