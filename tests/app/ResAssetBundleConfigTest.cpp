/*
 * Writes a small manifest into a temporary data folder and checks which bundle each file is
 * assigned to. It first initialises the configuration without a manifest, which must be logged and
 * leave bundles switched off, and then again with one.
 */
#include "app/ResAssetBundleConfig.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "TemporaryFolder.h"
#include "app/AppMgr.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ResAssetBundleConfigTest, MapsFilesToAssetBundles) {
    const TemporaryFolder folder;
    // The data folder is global, so it is put back at the end for the tests that follow.
    const std::string dataFolder = engine::Files::DataFolder();
    engine::Files::SetDataFolder(folder / "content");
    AppMgr app;
    app.OnCreate();
    const LogCapture log;
    ResAssetBundleConfig config;
    config.OnInit();
    EXPECT_FALSE(config.UseAssetBundle());
    EXPECT_THAT(log.Text(), HasSubstr("LoadFilelnotfindfile:AssetBundles_manifest\n"));

    // The doubled backslash writes a backslash and an n into the file, which must separate entries
    // like a real line break.
    engine::Files::Write(app.ExtAssetBundlePath() + "AssetBundles_manifest.bytes",
                         "a.txt data_ai ai/data\\nB.txt data_ui ui/data more\nshort line\n"
                         "c.txt  none\na.txt data_ui again");
    config.OnInit();
    EXPECT_EQ(config.GetAssetBundleByKey("a.txt")->ToString(),
              "sourceName : a.txt , bundleName : data_ai , bundlePath : ai/data");
    EXPECT_EQ(config.GetAssetBundleByKey("B.txt")->bundlePath, "ui/data");
    EXPECT_EQ(config.GetAssetBundleByKey("short"), nullptr);
    // This lookup turns the name into small letters, so it finds a.txt but cannot find B.txt.
    EXPECT_EQ(config.GetAssetBundleNameByFile("A.TXT"), "data_ai");
    EXPECT_EQ(config.GetAssetBundleNameByFile("B.txt"), "")
        << "the manifest lists it with a capital letter";
    EXPECT_THAT(config.GetAssetBundleNames(), ElementsAre("data_ai", "data_ui"));
    std::vector<std::string> files;
    config.GetAssetBundleFileList("data_ui", files);
    // The second a.txt is refused as a key, yet still joins the file list of its bundle.
    EXPECT_THAT(files, ElementsAre("B.txt", "a.txt"));
    EXPECT_THAT(log.Text(), HasSubstr("hassamekey:a.txt"));
    engine::Files::SetDataFolder(dataFolder);
}

}  // namespace
