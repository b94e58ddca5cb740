/*
 * Checks how a table registry finds rows by key, lists them and reports bad input. The tests write
 * binary tables into a temporary folder through TableFiles and then construct a Registry, whose
 * constructor does the loading, so the files must be in place first. Both tables are requested
 * each time; a test that inspects the log therefore writes an empty item table too, unless its
 * absence is the point.
 */
#include "codec/TableRegistry.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "codec/Rows.h"
#include "codec/TableFiles.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Registry : public codec::TableRegistry {
  public:
    Registry() {
        LoadSingleDB<ItemExport>();
        LoadSingleDB<ItemLevelExport>();
    }
};

ItemExport Item(int id, const std::string& name) {
    ItemExport item;
    item.m_iID = id;
    item.m_szName_SCN = name;
    return item;
}

// The level is one signed byte, so negative levels are valid keys, and a row takes 4 + 1 + 4 = 9
// bytes, the size named in the error texts below.
ItemLevelExport Level(int id, int8_t level, int value) {
    ItemLevelExport row;
    row.m_iID = id;
    row.m_chLevel = level;
    row.m_iValue = value;
    return row;
}

// Keeps the order of the list, so a comparison with the result notices reordered rows as well as
// dropped or repeated ones.
std::vector<int> Values(const Registry& registry) {
    std::vector<int> values;
    for (const ItemLevelExport* row : registry.GetGameDataList<ItemLevelExport>())
        values.push_back(row->iValue());
    return values;
}

TEST(TableRegistry, FindsRowsByTheirKeys) {
    TableFiles files;
    // The keys are unsorted and include 0 and a negative number, so a lookup that relied on
    // position or took 0 for "absent" would fail.
    files.Write<ItemExport>({Item(5, "five"), Item(0, "zero"), Item(-7, "below")});
    files.Write<ItemLevelExport>({Level(1, 2, 12), Level(2, 1, 21), Level(1, -2, 99)});
    const Registry registry;

    EXPECT_EQ(registry.GetGameData<ItemExport>(0)->GetName(), "zero");
    EXPECT_EQ(registry.GetGameData<ItemExport>(-7)->GetName(), "below");
    EXPECT_EQ(registry.GetGameData<ItemExport>(6), nullptr);
    EXPECT_EQ(registry.GetGameData<ItemLevelExport>(1, 2)->GetValue(), 12);
    EXPECT_EQ(registry.GetGameData<ItemLevelExport>(2, 1)->GetValue(), 21);
    EXPECT_EQ(registry.GetGameData<ItemLevelExport>(1, -2)->GetValue(), 99);
    EXPECT_EQ(registry.GetGameData<ItemLevelExport>(1), nullptr) << "it has two keys";
    EXPECT_EQ(registry.GetGameData<CostExport>(1), nullptr) << "no such table";
    EXPECT_THAT(Values(registry), ElementsAre(12, 21, 99));
}

TEST(TableRegistry, DuplicateKeyKeepsFirstRowAndIsLogged) {
    const LogCapture log;
    TableFiles files;
    files.Write<ItemExport>({});
    // The first and third row share the key (3, 1). The value 10 stays, and 30 is missing from the
    // list as well as from the lookup.
    files.Write<ItemLevelExport>({Level(3, 1, 10), Level(3, 2, 20), Level(3, 1, 30)});
    const Registry registry;

    EXPECT_EQ(registry.GetGameData<ItemLevelExport>(3, 1)->GetValue(), 10);
    EXPECT_THAT(Values(registry), ElementsAre(10, 20));
    EXPECT_THAT(log.Text(), HasSubstr("ItemLevels_Res has two rows with iID 3 chLevel 1"));
}

TEST(TableRegistry, LogsWhyTableFileIsInvalid) {
    TableFiles files;
    files.Write<ItemExport>({});
    files.Write<ItemLevelExport>({Level(1, 1, 11), Level(1, 2, 12)});
    const std::string complete = files.Read("ItemLevels_Res");
    const auto withRowSize = [&](uint32_t size) {
        std::string file = complete;
        // TableFiles::Write puts the row size at byte 8 of the header, so replacing these four
        // bytes changes the declared size and leaves the rows as they were.
        file.replace(8, 4, reinterpret_cast<const char*>(&size), 4);
        return file;
    };
    const std::string path = "Assets/Res/data/bin/ItemLevels_Res.bytes";
    // The complete file has 136 + 2 * 9 = 154 bytes. Four extra bytes form no whole row and are
    // ignored; one byte less leaves 17, enough for one row; 136 is a header without rows. These
    // cases log nothing. A size of 0xFFFFFFFF must be reported as unsigned, not as -1.
    const struct {
        std::string file;
        std::vector<int> values;
        std::string error;
    } cases[] = {
        {complete, {11, 12}, ""},
        {complete + "left", {11, 12}, ""},
        {complete.substr(0, complete.size() - 1), {11}, ""},
        {complete.substr(0, 136), {}, ""},
        {complete.substr(0, 100), {}, path + " ends after 100 bytes, within its header"},
        {withRowSize(0), {}, path + " has rows of 0 bytes, but ItemLevel needs 9"},
        {withRowSize(8), {}, path + " has rows of 8 bytes, but ItemLevel needs 9"},
        {withRowSize(0xFFFFFFFF), {}, "rows of 4294967295 bytes"},
    };
    for (const auto& [file, values, error] : cases) {
        const LogCapture log;
        files.WriteBytes("ItemLevels_Res", file);
        EXPECT_EQ(Values(Registry()), values) << error;
        // An empty error is a substring of any text, so the check after this one cannot prove
        // silence; this one does.
        EXPECT_EQ(log.Text().empty(), error.empty()) << log.Text();
        EXPECT_THAT(log.Text(), HasSubstr(error));
    }
}

TEST(TableRegistry, MissingTableIsLoggedAndTreatedAsEmpty) {
    const LogCapture log;
    TableFiles files;
    files.Write<ItemLevelExport>({Level(1, 1, 11)});
    const Registry registry;
    EXPECT_EQ(registry.GetGameData<ItemExport>(1), nullptr);
    EXPECT_THAT(registry.GetGameDataList<ItemExport>(), IsEmpty());
    // One missing table must not keep the other from loading.
    EXPECT_THAT(Values(registry), ElementsAre(11));
    EXPECT_THAT(log.Text(), HasSubstr("LoadAssetBytesisnull:Assets/Res/data/bin/Items_Res.bytes"));
}

}  // namespace
