/*
 * Checks the reader of .records files, which turns text definitions into records with computed
 * field offsets. Each test writes definitions into a temporary folder, reads them through a
 * schema::Library and inspects either the resulting structure or the error text.
 */
#include "recordgen/Schema.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

/// Files of records in a folder of their own.
class SchemaTest : public testing::Test {
  protected:
    SchemaTest() {
        // Process ids are reused, so a folder left by an earlier run may still exist and has to go
        // first.
        std::filesystem::remove_all(m_Folder);
        std::filesystem::create_directories(m_Folder + "/x");
    }
    ~SchemaTest() override { std::filesystem::remove_all(m_Folder); }

    void Write(const std::string& name, const std::string& text) {
        std::ofstream(m_Folder + "/" + name + ".records") << text;
    }
    /// Returns the error in a file, without its folder.
    std::string ErrorOf(const std::string& text) {
        Write("x/A", text);
        try {
            // Every call uses a new library, because the text under the same name has changed and
            // nothing read before may be reused.
            schema::Library(m_Folder).Read("x/A");
        } catch (const schema::Error& error) {
            return std::string(error.what()).substr(m_Folder.size() + 1);
        }
        return "";
    }

    const std::string m_Folder = testing::TempDir() + "records_" + std::to_string(getpid());
};

TEST_F(SchemaTest, ReadsRecordsAndComputesFieldOffsets) {
    // NAME from this file becomes the capacity of szName in x/A, which is 8.
    Write("x/Costs",
          "constants Sizes\n    NAME = 8\nrecord Cost\n    int8 chType\n    int32 iAmount\n");
    Write("x/A", R"(namespace Game
uses Costs
# Sold in shops.
record Item        # all of them
    size 35
    file Items_Res key iID chKind
    Bag   stBag                  # stands further down
    int32 iID
    int8  chKind enum=Kind
    text  szName[NAME]
    Cost  astCosts[2]
record Bag
    int32 Slots[3]
enum Kind
    SWORD = 1
)");
    schema::Library library(m_Folder);
    const schema::File& file = library.Read("x/A");
    ASSERT_EQ(file.records.size(), 2u);
    // Bag is written after Item but contained in it, so it takes index 0. Cost is not in this
    // list, as it belongs to x/Costs.
    const schema::Record& item = *file.records[1];
    EXPECT_EQ(item.name, "Item") << "children come first";
    EXPECT_EQ(item.comment, "Sold in shops.\nall of them\n");
    EXPECT_EQ(item.keys, (std::vector<std::string>{"iID", "chKind"}));
    const schema::Field& costs = item.fields[4];
    // Fields are packed without padding: stBag takes 12 bytes, iID 4, chKind 1 and szName 8, so
    // astCosts starts at 25. Each Cost has 1 + 4 = 5 bytes, and two of them bring Item to its
    // declared size of 35.
    EXPECT_EQ(costs.offset, 25);
    EXPECT_EQ(costs.elementSize, 5);
    EXPECT_EQ(item.fields[3].count, 8);
    EXPECT_EQ(item.fields[2].names->Find("SWORD")->value, 1);
    EXPECT_EQ(library.Paths().size(), 2u);
}

TEST_F(SchemaTest, ReadsFieldAttributesInAnyOrder) {
    // The text stops in the middle of its last line, so that each set of attributes completes the
    // declaration of Things.
    const std::string records = R"(record Coin
    int8 chX
union Thing
    1 Coin stCoin
record A
    int8 chKind
    int16 nCount
    Thing Things[2] )";
    for (const char* attributes : {"used nCount select chKind", "select chKind used nCount"}) {
        Write("x/A", records + attributes + "\n");
        schema::Library library(m_Folder);
        const schema::Field& things = library.Read("x/A").records.back()->fields[2];
        // counter and selector are indexes into the fields of the record: nCount is 1 and chKind
        // is 0.
        EXPECT_TRUE(things.sendsAllElements && things.counter == 1 && things.selector == 0)
            << attributes;
    }
}

TEST_F(SchemaTest, ReportsErrorsWithFileAndLine) {
    // Closes the circle for the "uses Loop" case. ErrorOf() rewrites just x/A, so this file stays
    // in place for all cases.
    Write("x/Loop", "uses A\n");
    const std::pair<const char*, const char*> cases[] = {
        {"record A\n    int32 iX\n    Thing stThing\n",
         "x/A.records:3: there is no kind or record 'Thing'"},
        {"record A\n    size 5\n    int32 iX\n", "x/A.records:1: A takes 4 bytes, not 5"},
        {"record A\n    int32 iX\n    int8 iX\n", "x/A.records:3: 'iX' is defined twice"},
        {"record A\n    int32 iX[0]\n", "x/A.records:2: invalid capacity: 0"},
        {"record A\n    int32 iX[MANY]\n",
         "x/A.records:2: 'MANY' is neither a number nor a constant"},
        {"record A\n    A stSelf\n", "x/A.records:1: A contains itself"},
        {"record A\n    int32 X[2] count chX\n    int8 chX\n",
         "x/A.records:2: 'count' needs an earlier number of this record, not 'chX'"},
        {"record A\n    int32 iX\n    file F key iY\n",
         "x/A.records:1: 'iY' cannot be a key: it must be a number of A"},
        {"record A\n    text szX\n", "x/A.records:2: a text needs its capacity: szX[64]"},
        {"record A\n    int32 iX enum=Kind\n", "x/A.records:2: there is no enumeration 'Kind'"},
        {"record A\n    int32 iX gettr=GetY\n", "x/A.records:2: 'gettr' is unknown"},
        {"record A\n", "x/A.records:1: A has no fields"},
        {"enum K\n    A = 1\n    B = 99999999999\n",
         "x/A.records:3: '99999999999' is not a 32-bit number"},
        {"union U\n    1 A stA\n    1 A stB\nrecord A\n    int8 chX\n",
         "x/A.records:3: '1' already selects stA"},
        {"uses B\n", "x/A.records:1: there is no x/B.records"},
        {"uses Loop\n", "x/Loop.records:1: x/A.records already uses this file"},
        {"recrod A\n",
         "x/A.records:1: 'recrod' is unknown: expected namespace, uses, enum, constants, "
         "record or union"},
        {"\n    int32 iX\n",
         "x/A.records:2: an indented line must follow an entry that has members"},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error);
}

}  // namespace
