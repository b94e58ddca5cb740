/*
 * Calls the helpers of CommonFuncUtil with fixed inputs and compares their exact results: texts,
 * dates, geometry, canvas order, battle lookups and file lists. The fixture builds a new
 * ShippedScene for each test. The enum texts and the canvas parts use its UI manager, while the
 * battle lookups count on no battle having been started. Where a helper fills a vector of its
 * caller, one vector goes through several calls, so the order of those calls is part of the check.
 */
#include "ui_framework/CommonFuncUtil.h"

#include <gmock/gmock.h>

#include "TemporaryFolder.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Object.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/growth/GiftBags.h"
#include "ui/ShippedScene.h"
#include "ui_framework/ExtendUtil.h"

namespace {

using engine::Vec3;
using testing::ElementsAre;
using Util = CommonFuncUtil;

class CommonFuncUtilTest : public testing::Test {
  protected:
    ShippedScene scene;
};

TEST_F(CommonFuncUtilTest, FormatsNumbersAndTimes) {
    // The number overload of ToStringK keeps the fraction (1234 gives 1.234K), but the string
    // overload cuts to whole thousands ("1500" gives 1K) and returns text that is no number as it
    // is. ShowTimeIncludeDay shows at most two units: 90061 is 86400 + 3600 + 60 + 1, and the last
    // minute and second are dropped. A zero in the smaller unit is left out after days and hours,
    // yet kept after minutes.
    const std::pair<std::string, const char*> texts[] = {
        {Util::ToStringK(999), "999"},
        {Util::ToStringK(1500), "1.5K"},
        {Util::ToStringK(1234), "1.234K"},
        {Util::ToStringK(std::string("1500")), "1K"},
        {Util::ToStringK(std::string(" +0050")), "50"},
        {Util::ToStringK(std::string("abc")), "abc"},
        {Util::ShowTime(0), ""},
        {Util::ShowTime(59), "00:00:59"},
        {Util::ShowTime(3725), "01:02:05"},
        {Util::ShowTime(360000), "100:00:00"},
        {Util::ShowTimeIncludeDay(86400), "1天"},
        {Util::ShowTimeIncludeDay(90061), "1天1小时"},
        {Util::ShowTimeIncludeDay(3600), "1小时"},
        {Util::ShowTimeIncludeDay(3661), "1小时1分钟"},
        {Util::ShowTimeIncludeDay(60), "1分钟0秒"},
        {Util::ShowTimeIncludeDay(59), "59秒"},
        {Util::ConvertString2(5), "101"},
        {Util::ConvertString2(0), "0"},
        {Util::ConvertString2(-1), "11111111111111111111111111111111"},
        {Util::AddSpaceBeforeString("a", 2), "　　a"},
        {ColorUtil::Color("a", "red"), "<color=red>a</color>"}};
    for (const auto& [text, wanted] : texts) EXPECT_EQ(text, wanted);
    // The value is divided by 1000 and cut, not rounded: to a whole number from 1 up, to one
    // decimal below 1. So 1500 gives 1, and 750 gives 0.7 instead of 0.8.
    EXPECT_EQ(Util::AdujustCDTime(1500), 1);
    EXPECT_FLOAT_EQ(Util::AdujustCDTime(750), 0.7f);
    // Index 34 lies beyond the 32 bits of an int and has to act like 34 - 32 = 2. As 5 is 101 in
    // binary, bit 2 is 1 and bit 1 is 0.
    EXPECT_EQ(Util::GetValInBinaryByIndex(5, 34), 1);
    EXPECT_EQ(Util::GetValInBinaryByIndex(5, 1), 0);
}

TEST_F(CommonFuncUtilTest, ReturnsDisplayTextsOfEnumValues) {
    // Expected texts are looked up by key in the same scene, so a new wording in the language file
    // does not break the test.
    const auto text = [this](int key) { return scene.ui.GetLanguageByKey(key); };
    EXPECT_EQ(Util::GetSeasonRewardBySeasonType(SeasonReward::S9_1V1), text(5098));
    EXPECT_EQ(Util::GetSeasonRewardBySeasonType(SeasonReward::S10_1V1), text(81006));
    EXPECT_EQ(Util::GetSeasonRewardBySeasonType(SeasonReward::RACE_TASK_UNLOCK), text(98341));
    EXPECT_EQ(Util::GetPlayerStateDes(0), text(20313));
    EXPECT_EQ(Util::GetPlayerStateDes(11), text(20320));
    EXPECT_EQ(Util::GetPlayerStateDes(8), text(20312));
    EXPECT_EQ(Util::GetEquipPartDesc(DropItemSubType::DROP_EQUIP_TROUSER), text(100006));
    EXPECT_EQ(Util::GetSkillElementType(SkillElementType::EN_SKILLELE_PHY), text(100456));
    EXPECT_EQ(Util::GetSkillElementType(SkillElementType::EN_SKILLELE_NORMAL), "");
    EXPECT_EQ(Util::GetCardPathByQuality(CardQualityType::CARDQUALITYTYPE_GREEN), "");
}

TEST_F(CommonFuncUtilTest, ConvertsDatesWeeksAndTimestamps) {
    // The text is read as UTC, whatever the local zone: 1546300800 is midnight of 2019-01-01
    // there.
    EXPECT_EQ(Util::ConvertTime("2019-01-01 00:00:10"), 1546300810);
    EXPECT_EQ(Util::ConvertTime("2019/1/1"), 1546300800);
    // One bad part makes the whole text fail with 0. February 30 must not roll over into March,
    // and a valid date does not make up for the word after it.
    for (const char* text : {"2019-02-30", "soon", "2019-01-01 later", ""})
        EXPECT_EQ(Util::ConvertTime(text), 0) << text;
    // Sunday is 0, so the Tuesday 2019-01-01 gives 2. The Sunday in 1969 checks that days before
    // 1970 do not lead to a negative remainder.
    EXPECT_EQ(Util::CaculateWeekDay(2019, 1, 1), 2);
    EXPECT_EQ(Util::CaculateWeekDay(1969, 12, 28), 0);
    // Weeks start on Monday: 2019-01-07 is a Monday and opens week 2, while the Sunday before it
    // still belongs to week 1.
    EXPECT_EQ(Util::GetWeek({2019, 1, 7, 8}), 2);
    EXPECT_EQ(Util::GetWeek({2019, 1, 6, 8}), 1);
    // POSIX zone strings count westwards, so CST-8 is eight hours ahead of UTC.
    setenv("TZ", "CST-8", 1);  // in some zones, the offset is not that of 1970
    const auto local = Util::ChangeUnixTimestampToDateTime(1546300810);
    EXPECT_EQ(Util::ChangeDateTimeToUnixTimestamp(local), 1546300810);
}

TEST_F(CommonFuncUtilTest, ComputesIntersectionsAndDirections) {
    const Vec3 end(10, 0, 0);
    // The circle has radius 2. Its centre is 1 away from the line in the first case and 3 away in
    // the second. In the third it lies on the extended line, but 10 past the end, so only the
    // segment itself counts.
    EXPECT_TRUE(Util::LineInterCircle({}, end, {5, 0, 1}, 2));
    EXPECT_FALSE(Util::LineInterCircle({}, end, {5, 0, 3}, 2));
    EXPECT_FALSE(Util::LineInterCircle({}, end, {20, 0, 0}, 2));

    const Util::Corners box{Vec3(0, 0), Vec3(0, 4), Vec3(4, 4), Vec3(4, 0)};
    const Util::Corners beside{Vec3(2, 1), Vec3(2, 3), Vec3(6, 3), Vec3(6, 1)};
    const Util::Corners far{Vec3(9, 1), Vec3(9, 3), Vec3(10, 3), Vec3(10, 1)};
    EXPECT_TRUE(Util::CheckPointInView(box, {1, 1}));
    // A point exactly on an edge counts as outside.
    EXPECT_FALSE(Util::CheckPointInView(box, {0, 1}));
    std::vector<Vec3> ends;
    // The box's right edge, x = 4, cuts the other rectangle's sides at y = 3 and y = 1.
    EXPECT_TRUE(Util::GetIntersectionPoint(box, beside, ends));
    EXPECT_THAT(ends, ElementsAre(Vec3(4, 3), Vec3(4, 1)));
    // The vector still holds the two points of the call before, so a miss has to clear it.
    EXPECT_FALSE(Util::GetIntersectionPoint(box, far, ends));
    EXPECT_TRUE(ends.empty());

    float angle = 0, scale = 0;
    // The line from the origin to (0, 2) is 2 long. Measured against the length 4, that gives the
    // scale 0.5.
    Util::GetLineEffectIndicatorDir({}, {0, 2}, 4, angle, scale);
    EXPECT_FLOAT_EQ(angle, -90);
    EXPECT_FLOAT_EQ(scale, 0.5f);
    Vec3 hit;
    EXPECT_TRUE(Util::LinePlaneIntersection(hit, {1, 5, 1}, {0, -1, 0}, {0, 1, 0}, {}));
    EXPECT_EQ(hit, Vec3(1, 0, 1));
    // This direction runs parallel to the plane (its dot product with the normal is 0), so there
    // is no point to return.
    EXPECT_FALSE(Util::LinePlaneIntersection(hit, {1, 5, 1}, {1, 0, 0}, {0, 1, 0}, {}));
}

TEST_F(CommonFuncUtilTest, SetsCanvasOrderOfPartsAndMeasuresText) {
    engine::Object* part =
        engine::Object::Create("part", scene.ui.GetLayerRoot(UICanvasLayer::Info));
    part->AddBox();
    Util::AddCanvasForObj(part, UICanvasLayer::Dialog, 7);
    const auto* canvas = part->Get<engine::Canvas>();
    ASSERT_TRUE(canvas && part->Get<engine::InputRaycaster>());
    // The order is the base of the layer plus the given offset: 400 + 7 here, and 600 + 0 for
    // Guide below.
    EXPECT_EQ(canvas->SortingOrder(), 407);
    // Removing only switches the override off. The component stays, so the canvas pointer remains
    // usable, and the next AddCanvasForObj has to set up this same canvas again.
    Util::DirectRemoveCanvasForObj(part);
    EXPECT_FALSE(canvas->overrideSorting);
    Util::AddCanvasForObj(part, UICanvasLayer::Guide, 0);
    EXPECT_EQ(canvas->SortingOrder(), 600);

    auto* label = part->Add<engine::Text>();
    label->SetText("ab潮");
    EXPECT_NEAR(Util::CalculateLengthOfStr("ab潮", label), label->PreferredWidth(), 0.01f);
    EXPECT_LT(Util::CalculateCharPos(label, 0).x, Util::CalculateCharPos(label, 2).x);
    // The label has three characters. An index past them gives the zero vector.
    EXPECT_EQ(Util::CalculateCharPos(label, 9), Vec3());
}

TEST_F(CommonFuncUtilTest, BattleLookupsReturnDefaultsWithoutBattle) {
    EXPECT_EQ(Util::MakeWorldPos({10, 10}), Vec3());
    EXPECT_EQ(Util::GetNeturalGoldMine(0), nullptr);
    EXPECT_EQ(Util::GetOriginalGate(BattleTeamType::RED, 0), nullptr);
    // Both directions are whole-number vectors about 10000 long. They are not exact opposites, as
    // z is -7070 in one and 7072 in the other, so neither can be had by negating the other.
    EXPECT_EQ(Util::GetBuildingDir(BattleTeamType::BLUE), LogicVector3(7071, 0, -7070));
    EXPECT_EQ(Util::GetBuildingDir(BattleTeamType::RED), LogicVector3(-7071, 0, 7072));
    EXPECT_EQ(Util::GetBuildingDir(BattleTeamType::WHITE), LogicVector3::forward);
}

TEST_F(CommonFuncUtilTest, ListsMatchingFilesWithPathsFromAssets) {
    const TemporaryFolder folder;
    for (const char* name : {"Assets/b.xml", "Assets/a/c.xml", "Assets/a/d.txt"})
        engine::Files::Write(folder / name, "");
    std::vector<std::string> files;
    // Results are appended, a folder's own files before those of its subfolders. The blank pattern
    // and the absent folder must neither add to the list nor clear it, which is why all three
    // calls share one vector.
    Util::GetFiles(folder / "Assets", "*.xml", files);
    Util::GetFiles(folder / "Assets", " ", files);
    Util::GetFiles(folder / "none", "*", files);
    EXPECT_THAT(files, ElementsAre("Assets/b.xml", "Assets/a/c.xml"));
}

}  // namespace
