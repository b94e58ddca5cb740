/*
 * Runs small schema and row texts through BuildTables in a temporary folder and compares the
 * written bytes or the reported errors with expected ones. The fixture's constructor lays out a
 * full set of input files, and a test then replaces those it is about. Build has to run before
 * Rows can read a table back as structs. These repeat the schema's layout by hand, so schema,
 * structs and expected values must change together.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "TemporaryFolder.h"
#include "tablebuild/Build.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kSchema = R"(namespace Game
enum Kind
    SWORD = 1
    SHIELD = 2
record Cost
    int32 iType enum=Kind
    int32 Params[2]
record Item
    file Items_Res key iID
    int32 iID
    int16 nLevel
    int8  Ranks[2]
    text  szName[12]
    int32 Bonus[3]
    Cost  astCosts[2]
    text  szTip_SCN[4]
    text  szTip_EN[4]
record Step
    file Steps_Res key iItem iStep
    int32 iItem
    int32 iStep
    int64 lValue
)";

// Rows copies raw bytes into these structs, so they must match the schema exactly. Their field
// order leaves no padding: an Item has 4+2+2+12+12+24+8 = 64 bytes.
struct Cost {
    int32_t type;
    int32_t params[2];
    bool operator==(const Cost&) const = default;
};
struct Item {
    int32_t id;
    int16_t level;
    int8_t ranks[2];
    char name[12];
    int32_t bonus[3];
    Cost costs[2];
    char tips[2][4];
};
struct Step {
    int32_t item, step;
    int64_t value;
    bool operator==(const Step&) const = default;
};

/// Rows of items and of their steps, in a separate folder.
class RowsTest : public testing::Test {
  protected:
    RowsTest() {
        Write("src/tables/Items.records", kSchema);
        Write("content/Ids.records", "constants Ids\n    Lamp = 7\n");
        Write("content/Undescribed.txt", "Unknown_Res\n");
        Write("content/Coming.txt", "");
        Write("content/English.txt", "灯 #*\n    Lamp #*\n");
        Write("assets.txt", "Assets/here\n");
        Write("content/References.txt",
              "Items_Res\n    Step.iItem\n    Cost.Params[0] iType SHIELD\n");
        WriteItems("row 7\n");
    }

    void Write(const std::string& file, const std::string& text) {
        engine::Files::Write(m_Folder / file, text);
    }
    void WriteItems(const std::string& text) { Write("content/Items_Res.rows", text); }

    /// Returns the errors, without the folder.
    std::vector<std::string> Build() {
        std::vector<std::string> errors = BuildTables(m_Folder / "src", m_Folder / "content",
                                                      m_Folder / "assets.txt", m_Folder / "out");
        // The 9 characters after the folder's path are "/content/", so a message then starts with
        // the file's name.
        for (std::string& error : errors) error.erase(0, m_Folder.Path().size() + 9);
        return errors;
    }
    template <class Row>
    std::vector<Row> Rows(const std::string& table) {
        const std::string file =
            engine::Files::Read(m_Folder / ("out/" + table + ".bytes")).value();
        // The rows follow a header of 136 bytes, whose int32 at offset 8 is the size of one row. A
        // file of 200 bytes thus holds one Item: (200 - 136) / 64.
        int32_t size = 0;
        std::memcpy(&size, &file[8], 4);
        EXPECT_EQ(size, static_cast<int32_t>(sizeof(Row)));
        std::vector<Row> rows((file.size() - 136) / sizeof(Row));
        file.copy(reinterpret_cast<char*>(rows.data()), std::string::npos, 136);
        return rows;
    }

    TemporaryFolder m_Folder;
};

TEST_F(RowsTest, WritesValuesInTheLayoutOfTheSchema) {
    // The SHIELD's 7 must be a row of Items_Res because of References.txt, and Lamp, which is 7,
    // is that row itself. Values left out, such as the third Bonus, become 0.
    WriteItems(R"(# A lamp, and what it costs.
row Lamp
    nLevel   -3
    Ranks    0 -1
    szName   "灯 #1"         # blanks and signs
    Bonus    1 2
    astCosts SWORD 5 6
    astCosts
        iType  SHIELD
        Params 7
)");
    ASSERT_THAT(Build(), IsEmpty());
    const std::vector<Item> items = Rows<Item>("Items_Res");
    ASSERT_EQ(items.size(), 1u);
    EXPECT_EQ(items[0].id, 7);
    EXPECT_EQ(items[0].level, -3);
    EXPECT_THAT(items[0].ranks, ElementsAre(0, -1));
    EXPECT_STREQ(items[0].name, "灯 #1");
    EXPECT_THAT(items[0].bonus, ElementsAre(1, 2, 0));
    EXPECT_THAT(items[0].costs, ElementsAre(Cost{1, {5, 6}}, Cost{2, {7, 0}}));
    EXPECT_TRUE(Rows<Step>("Steps_Res").empty());
    EXPECT_EQ(engine::Files::Read(m_Folder / "out/Unknown_Res.bytes")->size(), 136u);
}

TEST_F(RowsTest, ExpandsLoopsAndSharedValues) {
    // The first row yields 100*1+5 = 105, with $extra taken from its column. In the loop, 4 gives
    // 3*-7/2 = -21/2, which is cut towards zero to -10.
    Write("content/Steps_Res.rows", R"(each
    lValue 100*iStep+$extra
columns iItem $extra iStep
    Lamp 5 1
    Lamp 6 2
        lValue 0                # a row's own value goes first
each
for $L 3 to 4
    row Lamp $L
        lValue ($L-1)*-7/2
)");
    ASSERT_THAT(Build(), IsEmpty());
    EXPECT_THAT(Rows<Step>("Steps_Res"),
                ElementsAre(Step{7, 1, 105}, Step{7, 2, 0}, Step{7, 3, -7}, Step{7, 4, -10}));

    // Starting at 7 keeps the item that the steps above refer to. For 8 the formula gives 10*(8-6)
    // = 20.
    WriteItems("for $L 7 to 8\n    row $L\n        szName \"Lamp +$(10*($L-6))%\"\n");
    ASSERT_THAT(Build(), IsEmpty());
    EXPECT_STREQ(Rows<Item>("Items_Res")[1].name, "Lamp +20%");
}

TEST_F(RowsTest, ReportsErrorsWithLineAndWritesNothing) {
    // Each text must cause exactly one error. szName[12] takes 11 bytes and a terminator, but the
    // text has 10 letters and a character of 3 bytes. Keys are computed before they are compared,
    // so 2-1 repeats row 1. Errors about references, assets and missing tips name the row's line,
    // not the field's.
    const std::pair<const char*, const char*> cases[] = {
        {"row 1\n    iLevl 2\n", "2: Item has no field 'iLevl'"},
        {"row 1\n    szName Lighthouse灯\n", "2: szName takes 11 bytes, but this text has 13"},
        {"row 1\n    nLevel 40000\n", "2: nLevel takes -32768 to 32767, not 40000"},
        {"row 1\n    nLevel 2147483647*2147483647*9\n",
         "2: nLevel: '2147483647*2147483647*9' is too large"},
        {"row 1\n    nLevel 1/0\n", "2: nLevel: '1/0' divides by 0"},
        {"row 1\n    nLevel 3+\n", "2: nLevel: '3+' is neither a number nor a formula"},
        {"row 1\n    nLevel 2\n    nLevel 3\n", "3: nLevel is given too often"},
        {"row 1\n    Bonus 1 2 3 4\n", "2: Bonus takes no more than 3 value(s)"},
        {"row 1\n    astCosts AXE\n", "2: iType: there is no Kind 'AXE'"},
        {"row 1\n    astCosts 3\n", "2: iType: Kind has no value 3"},
        {"row 1\n    astCosts SWORD\n        iTyp 1\n", "3: Cost has no field 'iTyp'"},
        {"row 1\nrow 2-1\n", "2: row 1 is already in line 1"},
        {"row 1 2\n", "1: a row of this table has 1 key(s)"},
        {"columns nLevel\n    5\n", "2: the row has no iID"},
        {"columns iID nLevel\n    5\n", "2: a value is missing"},
        {"row $L\n", "1: iID: there is no $L here"},
        {"row 1\n    szName \"Lamp\n", "2: the closing quote is missing"},
        {"    row 1\n", "1: an indented line must belong to the one above"},
        {"rwo 1\n", "1: 'rwo' is unknown: expected row, columns, each or for"},
        {"row 1\n    szTip_EN Hi\n", "1: szTip_SCN and szTip_EN must both be given"},
        {"row 1\n    szName Assets/gone\n", "1: szName: there is no Assets/gone"},
        {"row 1\n    szName event:/gone\n", "1: szName: there is no event:/gone"},
        {"row 1\n    astCosts SHIELD 2\n", "1: Params[0]: Items_Res has no row 2"},
    };
    for (const auto& [text, error] : cases) {
        WriteItems(text);
        EXPECT_THAT(Build(), ElementsAre("Items_Res.rows:" + std::string(error))) << text;
    }
    // The cases share this folder, so a single one that builds would break this.
    EXPECT_FALSE(engine::Files::FolderExists(m_Folder / "out")) << "nothing is written";
}

TEST_F(RowsTest, AllowsListedFutureAssetsAndReportsStaleEntries) {
    WriteItems("row 1\n    szName Assets/here\nrow 2\n    szName Assets/late\n");
    Write("content/Coming.txt", "Later work\n    Assets/late\n");
    EXPECT_THAT(Build(), IsEmpty());
    Write("content/Coming.txt", "Later work\n    Assets/late\n    Assets/here\n    Assets/x\n");
    EXPECT_THAT(Build(), ElementsAre("Coming.txt:3: Assets/here exists: remove this line",
                                     "Coming.txt:4: no row names Assets/x"));
}

TEST_F(RowsTest, SingleColumnTextsNeedAnEnglishTranslation) {
    std::string schema = kSchema;
    // The wider field is needed because "14 盏灯 {0}" takes 13 bytes. Item no longer fits such rows,
    // so Rows can't be used here.
    Write("src/tables/Items.records", schema.replace(schema.find("szName[12]"), 10, "szName[40]"));
    WriteItems("for $L 1 to 2\n    row $L\n        szName \"$(7*$L) 盏灯 {0}\"\n");
    EXPECT_THAT(Build(), ElementsAre("Items_Res.rows:2: szName: English.txt lacks '* 盏灯 {0}'",
                                     "Items_Res.rows:2: szName: English.txt lacks '* 盏灯 {0}'"));
    // One entry serves both rows: the number matched by * is put into the translation, while {0}
    // stays as it is.
    Write("content/English.txt", "* 盏灯 {0}\n    {0}: * lamps\n");
    EXPECT_THAT(Build(), IsEmpty());
    // The texts are in string order, so 14 precedes 7. The length, 14+14+13+13 = 54, is given
    // because the zero bytes would otherwise end the string. The literal must stay split before
    // the 7, since \07 is one octal escape.
    EXPECT_EQ(engine::Files::Read(m_Folder / "out/English.bytes"),
              std::string("14 盏灯 {0}\0{0}: 14 lamps\0"
                          "7 盏灯 {0}\0{0}: 7 lamps\0",
                          54));
}

}  // namespace
