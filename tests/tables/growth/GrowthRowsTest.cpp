/*
 * Checks the byte layout of growth tables and the lists of names for enum values. Rows are zero
 * except for the bytes a test writes, so a getter that reads a wrong offset usually returns 0 or
 * an empty text. Unlike the battle texts, these getters name their language, so no language has to
 * be installed.
 */
#include "tables/RowWith.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/GenKeywordStr.h"
#include "tables/growth/Items.h"

namespace {

TEST(GrowthRows, ReadLanguageColumnsInTableOrder) {
    // English precedes traditional here. Names take 256 bytes each, at 4, 260 and 516.
    // Descriptions take 1024, so the traditional one at 2820 ends at 3844, which is the row size.
    const auto goods = RowWith<ResGoodsDisplayDescExport>(
        3844, {{4, "剑"}, {260, "Sword"}, {516, "劍"}, {1796, "Sharp"}, {2820, "鋒利"}});
    EXPECT_EQ(goods.GetGoodsName_SCN(), "剑");
    EXPECT_EQ(goods.GetGoodsName_FCN(), "劍");
    EXPECT_EQ(goods.GetGoodsName_EN(), "Sword");
    EXPECT_EQ(goods.GetGoodsDesc_FCN(), "鋒利");
    EXPECT_EQ(goods.GetGoodsDesc_EN(), "Sharp");
}

TEST(GrowthRows, ReadNestedRecords) {
    // Parameter 5 of the second effect lies at 888 + 1 + 5 * 4 = 909, and its four bytes end the
    // row at 913.
    const auto item =
        RowWith<ResSystemItemDescExport>(913, {{861, "\xFE\xFF"}, {888, "\x11"}, {909, "\x05"}});
    EXPECT_EQ(item.GetUISkipType(4), -2);
    EXPECT_EQ(item.GetUISkipType(5), 0);
    EXPECT_EQ(item.GetEffects(1)->GetType(), 17);
    EXPECT_EQ(item.GetEffects(1)->GetParam(5), 5);
    EXPECT_EQ(item.GetEffects(-1), nullptr);

    const auto equipment =
        RowWith<ResEquipDescExport>(279, {{15, "\x0B"}, {19, "\x04"}, {23, "axe"}});
    EXPECT_EQ(equipment.GetResumeGoods()->GetGoodsID(), 11);
    EXPECT_EQ(equipment.GetResumeGoods()->GetGoodsNum(), 4);
    EXPECT_EQ(equipment.GetEquipIcon(), "axe");

    // Attribute parameters are single signed bytes, so FF is -1, whereas the effect value at 114
    // takes four bytes.
    const auto effect = RowWith<ResGemRandomGroupDescExport>(
        1150, {{40, "\x01\x0C\xFF"}, {114, "\xF7\xFF\xFF\xFF"}, {894, "12.5"}});
    EXPECT_EQ(effect.GetAttrs(1)->GetUseTargetType(), 1);
    EXPECT_EQ(effect.GetAttrs(1)->GetAttrTypeParam(0), 12);
    EXPECT_EQ(effect.GetAttrs(1)->GetAttrTypeParam(1), -1);
    EXPECT_EQ(effect.GetEffectParams(7)->GetValue(), -9);
    EXPECT_EQ(effect.GetDescParam(2)->GetValue(), "12.5");
}

TEST(KeywordNames, MatchTheirEnumValues) {
    using namespace MobaResDBMeta;
    // The leading spaces belong to the expected names. A value without a name, whether negative or
    // past the end, must give an empty text.
    const struct {
        const GenKeywordStr::Names& names;
        int32_t value;
        std::string_view name;
    } cases[] = {
        {GenKeywordStr::CommonQualityTypeStr, int(CommonQualityType::QUALITY_COLOUR), " 彩"},
        {GenKeywordStr::EquipTypeStr, int(EquipType::EQUIPTYPE_MAX), " 全部"},
        {GenKeywordStr::ResAttrTypeStr, int(ResAttrType::EN_ATTR_MAX_HP), "最大生命值"},
        {GenKeywordStr::ResAttrTypeStr, int(ResAttrType::EN_ATTR_ALL_ELE_RES), "全元素抗性"},
        {GenKeywordStr::SkillDescTypeStr, int(SkillDescType::SKILL_DESCATTRTYPE_SNOWMAN), "雪人"},
        {GenKeywordStr::EquipTypeStr, -1, ""},
        {GenKeywordStr::EquipTypeStr, 7, ""},
    };
    for (const auto& [names, value, name] : cases) EXPECT_EQ(names[value], name) << value;
}

}  // namespace
