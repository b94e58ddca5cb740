#include <gtest/gtest.h>

#include <cstring>
#include <vector>

#include "codec/ResourceMgrExport.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

/// One row as a table file holds it.
class FileRow {
  public:
    explicit FileRow(int size) : m_Bytes(size) {}

    FileRow& Put(int offset, std::string_view text) {
        std::memcpy(&m_Bytes.at(offset), text.data(), text.size());
        return *this;
    }
    FileRow& Put(int offset, int32_t number) {
        for (int i = 0; i < 4; ++i) m_Bytes.at(offset + i) = static_cast<uint8_t>(number >> 8 * i);
        return *this;
    }
    template <class Row>
    Row Load() const {
        Row row;
        int32_t used = 0;
        const auto size = static_cast<int32_t>(m_Bytes.size());
        EXPECT_EQ(row.load(m_Bytes, size, used, 0), VornError::ErrorType::VORN_NO_ERROR);
        EXPECT_EQ(used, size);
        return row;
    }

  private:
    std::vector<uint8_t> m_Bytes;
};

class Languages : public ResourceMgrExport {
  public:
    Languages() { Install(this); }
    ~Languages() override { Install(nullptr); }
    LanguageDefine GetLanguage() const override { return current; }

    LanguageDefine current = LanguageDefine::LANG_NONE;
};

/// The columns come in two orders, some tables hold both.
template <class Row>
void ExpectTexts(int size, int simplified, int traditional, int english,
                 const std::string& (Row::*text)() const) {
    SCOPED_TRACE(simplified);
    Languages languages;
    const Row row = FileRow(size)
                        .Put(simplified, "海墙")
                        .Put(traditional, "海牆")
                        .Put(english, "Sea Wall")
                        .template Load<Row>();

    const std::pair<LanguageDefine, std::string_view> expected[] = {
        {LanguageDefine::LANG_NONE, "海墙"},
        {LanguageDefine::SIM_CHINESE, "海墙"},
        {LanguageDefine::FON_CHINESE, "海牆"},
        {LanguageDefine::ENGLISH, "Sea Wall"}};
    for (const auto& [language, shown] : expected) {
        languages.current = language;
        EXPECT_EQ((row.*text)(), shown);
    }
}

TEST(BattleRows, TextsFollowTheLanguageWhateverTheOrderOfTheirColumns) {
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

TEST(BattleRows, ListsAnswerNothingOutsideTheirRange) {
    const auto monster = FileRow(342)
                             .Put(60, "\xFF\x02\x03\x04")
                             .Put(221, 1101101)
                             .Put(313, "\x03")
                             .Put(326, -7)
                             .Load<ResMobaMonsterDescExport>();

    EXPECT_EQ(monster.GetAITargetType(0), -1);
    EXPECT_EQ(monster.GetAITargetType(3), 4);
    EXPECT_EQ(monster.GetAITargetType(4), 0);
    EXPECT_EQ(monster.GetSkills(29), 1101101);
    EXPECT_EQ(monster.GetSkills(30), 0);
    EXPECT_EQ(monster.GetSkills(-1), 0);

    EXPECT_EQ(monster.GetDeadEvents(3)->GetType(), 3);
    EXPECT_EQ(monster.GetDeadEvents(3)->GetParams(3), -7);
    EXPECT_EQ(monster.GetDeadEvents(3)->GetParams(4), 0);
    EXPECT_EQ(monster.GetDeadEvents(4), nullptr);
    EXPECT_EQ(monster.GetDeadEvents(-1), nullptr);
}

}  // namespace
