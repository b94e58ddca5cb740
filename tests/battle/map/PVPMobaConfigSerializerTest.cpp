/*
 * Saves a map record into a temporary asset folder and loads it back, once unharmed and then with
 * several kinds of damage. The fixture redirects the data folder, which is shared by the whole
 * process, and puts the former one back at the end. Tests change m_Config, save it, alter the
 * bytes on disk through m_Path and load by asset path.
 */
#include "battle/map/PVPMobaConfigSerializer.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "battle/map/MapConfig.h"
#include "engine_core/TextAssets.h"

namespace {

using MobaConfigDBMeta::MobaPvpConfig;
using testing::HasSubstr;

/// A folder of assets that maps are saved to and loaded from.
class MapFile : public testing::Test {
  protected:
    // The former folder is stored in the initializer list, before the body replaces it.
    MapFile() : m_PreviousFolder(engine::Files::DataFolder()) {
        engine::Files::SetDataFolder(m_Folder.Path());
        m_Config->iResID = 7;
        m_Config->astPlayerConfigs[7].chGourpCnt = 3;
    }
    ~MapFile() override { engine::Files::SetDataFolder(m_PreviousFolder); }

    // A missing file reads as empty, so a failed save shows up as a wrong size.
    std::string Bytes() const { return engine::Files::Read(m_Path).value_or(""); }

    TemporaryFolder m_Folder;
    const std::string m_PreviousFolder;
    // Built from m_Folder, which must therefore be declared before it.
    const std::string m_Path = m_Folder / "Assets/Res/data/Spawner/Moba/7.bytes";
    // Kept on the heap, as the record takes more than two million bytes when saved.
    const std::unique_ptr<MobaPvpConfig> m_Config = std::make_unique<MobaPvpConfig>();
};

TEST_F(MapFile, LoadsUnchangedAfterSaving) {
    ASSERT_TRUE(PVPMobaConfigSerializer::SaveBin(*m_Config));
    // The size is fixed, whatever the counts in the record say.
    EXPECT_EQ(Bytes().size(), 2141282u);
    engine::Files::Write(m_Path, Bytes() + "more");  // what follows the record is ignored

    const auto config = PVPMobaConfigSerializer::GetMobaPvpConfigByID(7, "data/Spawner/Moba/7");
    ASSERT_NE(config, nullptr);
    EXPECT_EQ(config->iResID, 7);
    EXPECT_EQ(config->astPlayerConfigs[7].chGourpCnt, 3);
}

TEST_F(MapFile, IsRefusedWhenDamaged) {
    m_Config->stNeutralConfig.chGourpCnt = -1;
    ASSERT_TRUE(PVPMobaConfigSerializer::SaveBin(*m_Config));
    const std::string complete = Bytes();
    const auto isLoaded = [&](const std::string& file) {
        engine::Files::Write(m_Path, file);
        return PVPMobaConfigSerializer::GetMobaPvpConfigByID(7, "data/Spawner/Moba/7") != nullptr;
    };
    EXPECT_TRUE(isLoaded(complete)) << "a negative count stands for none";
    std::string tooMany = complete;
    // Changes a single byte, so the length stays right and only the range check can refuse the
    // file.
    tooMany[4] = 13;  // paths, of which a map has up to 12
    EXPECT_FALSE(isLoaded(tooMany));
    EXPECT_FALSE(isLoaded(complete.substr(0, complete.size() - 1)));
    EXPECT_FALSE(isLoaded(""));
    // Has to exist before the failing load, whose messages it collects.
    const LogCapture log;
    EXPECT_EQ(PVPMobaConfigSerializer::GetMobaPvpConfigByID(7, "data/none"), nullptr);
    EXPECT_THAT(log.Text(), HasSubstr("assetnotfoundpath:Assets/Res/data/none.bytes"));
    EXPECT_THAT(log.Text(), HasSubstr("PVPMobaConfigSerializerisnull,data/none"));
}

}  // namespace
