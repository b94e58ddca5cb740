/*
 * Loads the game's tables through GameDataMgr and checks rules that tie their rows to each other
 * and to graphs and settings. The fixture loads the tables before a test body runs; tests then
 * walk one table with All and follow its ids into others with GetGameData. Failures are mostly
 * recorded with EXPECT inside the loops, so one run can report several bad rows, while ASSERT
 * guards steps that can't go on. A loop over an empty table passes silently, so such a check
 * relies on the rows being loaded.
 */
#include <gtest/gtest.h>

#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "AllRecords.h"
#include "LogCapture.h"
#include "codec/RecordInfo.h"
#include "engine_core/Files.h"
#include "engine_core/TextAssets.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"

// Rules for the rows of content/tables that the build does not check.

namespace {

using namespace MobaResDBMeta;
using enum ResActrorAITargetType;
using enum SkillAIControlType;
using enum SkillAtkActorType;
using enum SkillBattleCastType;
using enum SkillDmgType;
using enum SkillEffectType;
using enum SkillType;

class ContentTest : public testing::Test {
  protected:
    ContentTest() { m_Tables.OnInit(); }

    template <class Row>
    auto All() const {
        return m_Tables.GetGameDataList<Row>();
    }
    /// Where to look after a failure: "MonsterRefreshDesc_Res, row 10001".
    template <class Row>
    static std::string RowName(int id) {
        return std::string(Row::Info.table) + ", row " + std::to_string(id);
    }

    // Must stay above m_Tables: members are constructed in order of declaration, so the capture
    // exists before the tables are created and loaded, and it outlives them.
    const LogCapture m_Log;
    GameDataMgr m_Tables;
};

TEST_F(ContentTest, TablesLoadWithoutErrors) {
    // Loading has already happened in the constructor, so an empty log is the whole test of it.
    // The minimum of ten stages catches a table that loads without a message but has hardly any
    // rows.
    EXPECT_EQ(m_Log.Text(), "");
    EXPECT_GE(All<ResLevelBaseDescExport>().size(), 10u);
}

/// The search for a graph's field stops at a comment and would miss all fields after it.
TEST_F(ContentTest, GraphsHaveNoCommentsBetweenFields) {
    for (const std::string folder : {"AI", "Skill", "show"}) {
        const std::string path = "content/Assets/Res/data/" + folder + "/";
        const std::vector<std::string> files = engine::Files::List(path);
        // Without this, a wrong or empty folder would pass, as the loop below would have nothing
        // to check.
        EXPECT_FALSE(files.empty()) << path;
        for (const std::string& file : files) {
            pugi::xml_document graph;
            // pugixml drops comments by default, and the search below would then never find one.
            ASSERT_TRUE(
                graph.load_file((path + file).c_str(), pugi::parse_default | pugi::parse_comments))
                << path << file;
            // Selects comments whose parent also has a child element with a name attribute.
            // Comments among other elements are allowed.
            for (const pugi::xpath_node& comment : graph.select_nodes("//comment()[../*[@name]]"))
                ADD_FAILURE() << path << file << ": " << comment.node().value();
        }
    }
}

/// A stage can only be won by killing if each row spawns as many monsters as its limits say.
TEST_F(ContentTest, WaveLimitsMatchNumberOfSpawnedMonsters) {
    // Collects the rows of one group. byStart sorts them by start time for the check of waves, and
    // bornAt adds up the monsters that all rows of the group spawn at the same millisecond.
    struct Group {
        std::map<int, const MonsterRefreshDescExport*> byStart;
        std::map<int, int> bornAt;
    };
    std::map<int, Group> groups;
    for (const MonsterRefreshDescExport* row : All<MonsterRefreshDescExport>()) {
        SCOPED_TRACE(RowName<MonsterRefreshDescExport>(row->iID()));
        Group& group = groups[row->iGroupID()];
        // A second row with the same start isn't stored, so the check of waves below would miss
        // it.
        EXPECT_TRUE(group.byStart.emplace(row->iStartTime(), row).second)
            << "another row of the group starts at the same time";
        // An interval of 0 would keep the loop below from ever ending.
        ASSERT_GT(row->iRefreshInterval(), 0);
        // Both times must be multiples of 100 ms.
        EXPECT_EQ(row->iStartTime() % 100 + row->iRefreshInterval() % 100, 0);
        EXPECT_GE(row->iStartTime(), row->iRefreshInterval());

        int units = 0;
        // The end time is included. A row that spawns 2 monsters every 1000 ms from 2000 to 4000
        // does so at 2000, 3000 and 4000, so both of its limits must be 6.
        for (int at = row->iStartTime(); at <= row->iEndTime(); at += row->iRefreshInterval()) {
            units += row->iRefreshNum();
            // The sum includes earlier rows of the group, so rows that are fine alone can exceed
            // 11 together.
            EXPECT_LE(group.bornAt[at] += row->iRefreshNum(), 11) << "monsters at " << at << " ms";
        }
        EXPECT_EQ(row->iMinNumLimit(), units);
        EXPECT_EQ(row->iMaxNumLimit(), units);
    }
    for (const auto& [id, group] : groups) {
        int wave = 0;
        int gold = 0;
        for (const auto& [start, row] : group.byStart) {
            SCOPED_TRACE(RowName<MonsterRefreshDescExport>(row->iID()));
            // Rows of one wave must repeat its gold reward, and the next wave must have the next
            // number. Waves 1, 1, 2 pass, but 1, 3 fails because 2 is expected.
            if (row->iSpawnWave() == wave) {
                EXPECT_EQ(row->iWaveGoldReward(), gold);
            } else {
                EXPECT_EQ(row->iSpawnWave(), ++wave);
            }
            gold = row->iWaveGoldReward();
        }
    }
}

/// The stage page has room for two elites or bosses and three other monsters, and omits the rest.
TEST_F(ContentTest, StagePagesShowEveryBoss) {
    const auto levelOf = [this](int monster) {
        return m_Tables.GetGameData<ResMobaMonsterDescExport>(monster)->GetMonsterLevel();
    };
    for (const ResLevelBaseDescExport* stage : All<ResLevelBaseDescExport>()) {
        SCOPED_TRACE(stage->iLevelID());
        std::set<int> shown;
        int others = 0;
        for (const LevelMonsterDisplayExport& unit : stage->m_LevelMonsterDisplayss) {
            // An id of 0 marks an unused place on the page.
            if (!unit.iID()) continue;
            shown.insert(unit.iID());
            others += levelOf(unit.iID()) == MonsterLevel::NORMAL;
        }
        EXPECT_LE(others, 3);
        // What remains after the normal monsters are elites and bosses: 5 shown with 3 normal ones
        // leaves 2, the most allowed.
        EXPECT_LE(static_cast<int>(shown.size()) - others, 2);
        for (const MonsterRefreshDescExport* row : All<MonsterRefreshDescExport>())
            if (row->iGroupID() == stage->iFreshMonsterCfgID() &&
                levelOf(row->iMonsterId()) == MonsterLevel::BOSS) {
                EXPECT_TRUE(shown.contains(row->iMonsterId())) << row->iMonsterId();
            }
    }
}

/// The picture of an abyss floor shows the monster that appears first.
TEST_F(ContentTest, AbyssFloorsShowFirstMonster) {
    for (const ResAbyssDescExport* floor : All<ResAbyssDescExport>()) {
        const MonsterRefreshDescExport* first = nullptr;
        for (const MonsterRefreshDescExport* row : All<MonsterRefreshDescExport>())
            if (row->iGroupID() == floor->iRefreshID() &&
                (!first || row->iStartTime() < first->iStartTime()))
                first = row;
        // Fails if the floor's group has no rows at all, and protects the access to first below.
        ASSERT_TRUE(first) << floor->iFloorID();
        EXPECT_EQ(floor->iShowMonsterID(), first->iMonsterId()) << floor->iFloorID();
    }
}

TEST_F(ContentTest, MonstersStopWithinAttackRange) {
    // A set, because a monster can appear in many rows but needs one check.
    std::set<int> invaders;
    for (const MonsterRefreshDescExport* row : All<MonsterRefreshDescExport>())
        invaders.insert(row->iMonsterId());
    for (const int id : invaders) {
        SCOPED_TRACE(RowName<ResMobaMonsterDescExport>(id));
        const auto* unit = m_Tables.GetGameData<ResMobaMonsterDescExport>(id);
        EXPECT_EQ(ResActrorAITargetType{unit->GetAITargetType(0)}, ACTORAITARGETTYPE_ENEMYBUILD);
        EXPECT_EQ(unit->chCrowdSize(), 0) << "would block the others' way";
        const auto* skill = m_Tables.GetGameData<ResSkillDescExport>(unit->GetNormalSkills(0));
        ASSERT_NE(skill, nullptr);
        // The reach of the first normal skill must equal the distance at which the monster enters
        // battle. Changing either value means changing the other.
        EXPECT_EQ(skill->iAttackDistance(), unit->iEnterBattleDis());
    }
}

TEST_F(ContentTest, PlayerSkillsCastAutomaticallyAndHitFlyers) {
    for (const ResSkillUpgradeDescExport* row : All<ResSkillUpgradeDescExport>()) {
        SCOPED_TRACE(row->iSkillID());
        const ResSkillDescExport* skill = m_Tables.GetGameData<ResSkillDescExport>(row->iSkillID());
        // The upgrade row repeats the group and level of the skill it points to, so both tables
        // must be edited together.
        EXPECT_EQ(skill->iGroupID(), row->iSkillGroupID());
        EXPECT_EQ(skill->iLevel(), row->iSkillLevel());
        EXPECT_EQ(SkillAtkActorType{skill->chSkillAtkActorType()}, SKILLATKACTORTYPE_AIRANDGROUND);
        EXPECT_EQ(SkillType{skill->chAutoType()}, SKILLTYPE_AUTO);
        EXPECT_EQ(SkillAIControlType{skill->chAutoAIControlType()}, SKILLAICONTROLTYPE_ALWAYS);
        EXPECT_EQ(SkillBattleCastType{skill->chSkillBattleCastType()}, SKILLBATTLECASTTYPE_ALL);
        EXPECT_EQ(skill->chIsCanCastNotTarget(), 1);
    }
    for (const ResSkillPhaseDescExport* row : All<ResSkillPhaseDescExport>())
        for (int i = 0; i < row->GetSkillEffect_Length(); ++i) {
            const ResSkillEffectExport& effect = *row->GetSkillEffect(i);
            // The damage type is only checked for effects that hurt; others may have any.
            if (SkillEffectType{effect.chEffectType()} != SET_HURT) continue;
            EXPECT_EQ(SkillDmgType{effect.chDamageType()}, SKILLDMGTYPE_PHY)
                << row->iResID() << ": any other kind deals 1";
        }
}

TEST_F(ContentTest, SkillsRecommendedInBestiaryReachMonster) {
    constexpr int kInFrontOfTheWall = 1000;  // distance of the keeper from the wall; 10000 = 1 m
    for (const auto* page : All<ResTuJianDescExport>()) {
        const auto* unit = m_Tables.GetGameData<ResMobaMonsterDescExport>(page->iID());
        // The list ends at the first id of 0. A monster that enters battle at 20000 needs skills
        // that reach at least 19000, as the keeper stands 1000 in front of the wall.
        for (int i = 0; const int id = page->GetRecommendSkill(i); ++i)
            EXPECT_GE(m_Tables.GetGameData<ResSkillDescExport>(id)->iAttackDistance(),
                      unit->iEnterBattleDis() - kInFrontOfTheWall)
                << RowName<ResTuJianDescExport>(page->iID()) << " recommends skill " << id;
    }
}

/// A skill that becomes ready is cast in the next frame.
TEST_F(ContentTest, SkillPagesShowActualCooldown) {
    constexpr int kFrame = 100, kUnits = 10;  // ms per frame; units of 1/10000 s per ms
    for (const auto* display : All<ResSkillDisplayDescExport>()) {
        const auto* skill = m_Tables.GetGameData<ResSkillDescExport>(display->iSkillID());
        // Rounds up to whole frames and adds one more: 1450 gives 1649 / 100 * 100 = 1600, and so
        // does 1500, but 1501 gives 1700. The page must then hold 16000, in its finer unit.
        const int cooldown = (skill->iCooldownCD() + 2 * kFrame - 1) / kFrame * kFrame;
        for (int i = 0; const auto* line = display->GetSkillAttrs(i); ++i) {
            if (line->chType() != SkillAttrShowType::SKILLATTR_CD) continue;
            EXPECT_EQ(line->iParam() / kUnits, cooldown)
                << RowName<ResSkillDisplayDescExport>(display->iSkillID())
                << ": players read this cooldown, in ms";
        }
    }
}

TEST_F(ContentTest, LinkedWordsInSkillTextsHaveExplanations) {
    constexpr std::string_view kLink = "<link=";
    for (const ResSkillUpgradeDescExport* row : All<ResSkillUpgradeDescExport>())
        for (std::string text = row->GetUpgradeDesc();;) {
            const size_t link = text.find(kLink);
            if (link == text.npos) break;
            text.erase(0, link + kLink.size());
            EXPECT_TRUE(m_Tables.GetGameData<ResBuffDisplayDescExport>(std::stoi(text)))
                << "BuffDisplayDesc_Res has no row " << std::stoi(text) << " for "
                << row->iSkillID();
        }
}

/// Upgrades use this number to find a skill and its effects.
TEST_F(ContentTest, PlayerSkillGroupsHaveUniqueNumbers) {
    std::map<int, int> groups;
    for (const ResSkillUpgradeDescExport* row : All<ResSkillUpgradeDescExport>()) {
        const auto* skill = m_Tables.GetGameData<ResSkillDescExport>(row->iSkillID());
        const int number = skill->chSkillDescType();
        // emplace keeps an existing entry, so the result is the first group seen with this number.
        // Levels of one skill share a group and pass; a second group fails.
        EXPECT_EQ(groups.emplace(number, skill->iGroupID()).first->second, skill->iGroupID())
            << "both have the number " << number;
        for (int i = 0; const int id = skill->GetSkillPhaseID(i); ++i) {
            const auto* phase = m_Tables.GetGameData<ResSkillPhaseDescExport>(id);
            for (int k = 0; k < phase->GetSkillEffect_Length(); ++k)
                if (SkillEffectType{phase->GetSkillEffect(k)->chEffectType()} == SET_HURT) {
                    // Phases with a hurting effect must carry the number of their skill. Other
                    // phases are not checked.
                    EXPECT_EQ(phase->chSkillLabelType(), number) << "phase " << id;
                }
        }
    }
}

/// A battle has at most one skill per group, and skills of skins are added first.
TEST_F(ContentTest, SkinSkillsDoNotReplaceOtherSkills) {
    constexpr int kPlayer = 0;
    std::map<int, int> owners;
    // Player groups are entered first, so a skin's skill that uses one of them finds kPlayer as
    // the owner below and fails. Several stars of one skin may share a group.
    for (const ResSkillUpgradeDescExport* row : All<ResSkillUpgradeDescExport>())
        owners[row->iSkillGroupID()] = kPlayer;
    for (const auto* star : All<ResSystemHeroSkinUpStarLvDescExport>())
        if (const auto* skill = m_Tables.GetGameData<ResSkillDescExport>(star->iCarrySkillID())) {
            const int owner = owners.emplace(skill->iGroupID(), star->iSkinID()).first->second;
            EXPECT_EQ(owner, star->iSkinID()) << "both have the group " << skill->iGroupID();
        }
}

/// Perks of the same group are merged, and a star of a find replaces the perks of its group.
TEST_F(ContentTest, PerksDoNotShareGroups) {
    // Two sets, because the numbers are compared only within their own column: an effect group may
    // equal a replace group.
    std::set<int> merged;
    std::set<int> replaced;
    for (const ResGemRandomGroupDescExport* row : All<ResGemRandomGroupDescExport>()) {
        EXPECT_TRUE(merged.insert(row->iEffectGroupID()).second) << row->iRandomID();
        EXPECT_TRUE(replaced.insert(row->iReplaceGroupID()).second) << row->iRandomID();
    }
}

TEST_F(ContentTest, PurchaseAndPrizeWheelTablesAreConsistent) {
    for (const ResMonthCardDescExport* row : All<ResMonthCardDescExport>())
        EXPECT_EQ(row->iID(), row->iType());

    // Filled completely before the gifts are checked, since a gift must use the product id of some
    // recharge row.
    std::set<std::string> products;
    for (const ResRechargeDescExport* row : All<ResRechargeDescExport>())
        EXPECT_TRUE(products.insert(row->GetGoodsID()).second) << row->iID();
    for (const ResZhuanpanGiftDescExport* row : All<ResZhuanpanGiftDescExport>())
        EXPECT_TRUE(products.count(row->GetGoodsID())) << row->iID();

    int chances = 0;
    int field = 0;
    for (const ResZhuanpanAwardDescExport* row : All<ResZhuanpanAwardDescExport>()) {
        // The rows must come in the order 1 to 15 without gaps, and their weights must add up to
        // exactly 10000.
        EXPECT_EQ(row->iID(), ++field);
        chances += row->iWight();
    }
    EXPECT_EQ(field, 15);
    EXPECT_EQ(chances, 10000);
}

/// Compares the value of each pack with the shop's prices for its items.
TEST_F(ContentTest, ShopPacksAreWorthAdvertisedValue) {
    using Ids::Items;
    // Gives the price of one piece of the offer's first item, paid in the chosen way. The cast
    // avoids integer division: 60 for 100 pieces is 0.6, not 0.
    const auto priceAt = [this](int offer, int way = 0) {
        const auto* row = m_Tables.GetGameData<ResShopDescExport>(offer);
        return static_cast<double>(row->GetBuyWay(way)->iPrice()) / row->GetShopItems(0)->iNum();
    };
    const double gold = priceAt(201);
    // Prices in pearls for one piece. Glass and wicks are priced in gold, so they are converted:
    // at 0.1 pearls per gold, a price of 50 gold is 5 pearls.
    const std::map<int, double> pearls{
        {Items::Gold, gold},
        {Items::Glass, gold * priceAt(902)},
        {Items::Wick, gold * priceAt(903)},
        {Items::CopperKey, priceAt(2002, 1)},  // the price of a box without a key
        {Items::SilverKey, priceAt(2005, 1)},
        {Items::ShellKey, priceAt(5702, 1)}};
    const std::map<std::string, int> times{{"三倍超值", 3}, {"四倍超值", 4}, {"五倍超值", 5}};
    for (const ResShopDescExport* row : All<ResShopDescExport>()) {
        // Offers without a label promise nothing and are skipped. For the others, an item missing
        // from pearls or a label missing from times makes at() throw, so new ones must be added to
        // the maps above.
        if (row->GetRebateShow().empty()) continue;
        double worth = 0;
        for (const ResShopItemsExport& item : row->m_ShopItemss)
            if (item.iID()) worth += item.iNum() * pearls.at(item.iID());
        // A pack for 100 pearls labelled as threefold value must hold items worth at least 300.
        EXPECT_GE(worth, times.at(row->GetRebateShow()) * row->GetBuyWay(0)->iPrice())
            << RowName<ResShopDescExport>(row->iID()) << " is worth less than it says";
    }
}

/// Screens find their quests through ActivityCfg.txt: "Task3=2003" below "ActivityID=2".
TEST_F(ContentTest, QuestsUsedByScreensExist) {
    // A file that can't be read counts as empty, which the comparison of totals at the end
    // reports.
    std::istringstream config(
        engine::TextAssets::Read("Assets/Res/data/UI/ActivityCfg.txt").value_or(""));
    int activity = 0;
    int quests = 0;
    for (std::string line; std::getline(config, line);) {
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        const std::string key = line.substr(0, equals);
        const int id = std::stoi(line.substr(equals + 1));
        // An ActivityID line applies to the lines below it until the next one, so it must come
        // before its tasks. Keys ending in Num hold no quest id. Any line with "=" needs a number
        // after it, or stoi throws.
        if (key == "ActivityID") activity = id;
        if (key == "ActivityID" || key.ends_with("Num")) continue;
        const auto* quest = m_Tables.GetGameData<ResActivityQuestDescExport>(id);
        ASSERT_NE(quest, nullptr) << line;
        EXPECT_EQ(quest->iActivityID(), activity) << line;
        ++quests;
    }
    // Catches quests that no screen uses: a row without its line in the settings leaves the count
    // one short.
    EXPECT_EQ(quests, static_cast<int>(All<ResActivityQuestDescExport>().size()));
}

}  // namespace
