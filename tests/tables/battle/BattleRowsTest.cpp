/*
 * Checks that battle rows read their columns from the right byte offsets. Each test builds a row
 * of zeros with RowWith, writes a few known bytes into it and compares what the getters return.
 * Texts also depend on the installed ResourceMgrExport, so a small stand-alone implementation
 * supplies the current language.
 */
#include "codec/ResourceMgrExport.h"
#include "tables/RowWith.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

class Languages : public ResourceMgrExport {
  public:
    // Installed for the lifetime of the object only, so that no pointer to a destroyed local
    // remains after a test.
    Languages() { Install(this); }
    ~Languages() override { Install(nullptr); }
    LanguageDefine GetLanguage() const override { return current; }

    LanguageDefine current = LanguageDefine::LANG_NONE;
};

/// The language columns have two different orders, and some tables contain both.
template <class Row>
void ExpectTexts(int size, int simplified, int traditional, int english,
                 const std::string& (Row::*text)() const) {
    SCOPED_TRACE(simplified);
    Languages languages;
    const auto row =
        RowWith<Row>(size, {{simplified, "海墙"}, {traditional, "海牆"}, {english, "Sea Wall"}});

    const std::pair<LanguageDefine, std::string_view> expected[] = {
        {LanguageDefine::LANG_NONE, "海墙"},
        {LanguageDefine::SIM_CHINESE, "海墙"},
        {LanguageDefine::FON_CHINESE, "海牆"},
        {LanguageDefine::ENGLISH, "Sea Wall"}};
    // The same row is asked again after each change, so the language must be looked up on every
    // call and not when the row is loaded.
    for (const auto& [language, shown] : expected) {
        languages.current = language;
        EXPECT_EQ((row.*text)(), shown);
    }
}

TEST(BattleRows, TextsFollowLanguageRegardlessOfColumnOrder) {
    // The arguments are offsets. Here English (3342) comes before traditional (5454), while in the
    // next line traditional (6542) comes before English (6606).
    ExpectTexts(6700, 1230, 5454, 3342, &ResSkillDisplayDescExport::GetEffectDesc);
    ExpectTexts(6700, 6478, 6542, 6606, &ResSkillDisplayDescExport::GetEffectName);
    ExpectTexts(5005, 4, 2180, 1092, &ResBuffDisplayDescExport::GetName);
    ExpectTexts(5005, 4612, 4676, 4740, &ResBuffDisplayDescExport::GetTipsText);
    ExpectTexts(2206, 218, 282, 346, &ResMobaSceneDescExport::GetName);
    ExpectTexts(2206, 1114, 1242, 1178, &ResMobaSceneDescExport::GetMinMap);
    ExpectTexts(6156, 1036, 3084, 2060, &ResHeroDisplayDescExport::GetHeroTips);
    ExpectTexts(3923, 202, 714, 458, &ResMobaMonsterSkinDescExport::GetDesc);
    ExpectTexts(4979, 4, 132, 68, &ResMonsterDisplayDescExport::GetName);
}

TEST(BattleRows, ReturnNullOrZeroForIndexOutOfRange) {
    // Bytes are little-endian and signed: FF at 60 is -1, and F9 FF FF FF at 326 is -7. The latter
    // is parameter 3 of the event at 313: one byte of type and three parameters of four bytes give
    // 313 + 1 + 12 = 326.
    const auto monster = RowWith<ResMobaMonsterDescExport>(
        342, {{60, "\xFF\x02\x03\x04"}, {221, "\x07"}, {313, "\x03"}, {326, "\xF9\xFF\xFF\xFF"}});

    EXPECT_EQ(monster.GetAITargetType(0), -1);
    EXPECT_EQ(monster.GetAITargetType(3), 4);
    EXPECT_EQ(monster.GetAITargetType(4), 0);
    EXPECT_EQ(monster.GetSkills(29), 7);
    EXPECT_EQ(monster.GetSkills(30), 0);
    EXPECT_EQ(monster.GetSkills(-1), 0);

    EXPECT_EQ(monster.GetDeadEvents(3)->GetType(), 3);
    EXPECT_EQ(monster.GetDeadEvents(3)->GetParams(3), -7);
    EXPECT_EQ(monster.GetDeadEvents(3)->GetParams(4), 0);
    EXPECT_EQ(monster.GetDeadEvents(4), nullptr);
    EXPECT_EQ(monster.GetDeadEvents(-1), nullptr);
}

}  // namespace
