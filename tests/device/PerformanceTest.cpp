/*
 * Checks how a graphics card's name becomes a rank, a short name and a core count. Ranks come from
 * fixed rules until the device table is loaded, then from its rows. The card's name is static
 * state of Application, so tests that set it reset it at the end.
 */
#include "device/Performance.h"

#include <gtest/gtest.h>

#include "LogCapture.h"
#include "codec/TableFiles.h"
#include "engine/device/Application.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/Devices.h"

namespace {

TEST(PerformanceTest, UsesDeviceTableForRankOnceLoaded) {
    const LogCapture log;
    TableFiles files;
    std::vector<ResDevicesScoreDescExport> rows;
    const auto add = [&rows](const char* firm, int version, int rank) {
        ResDevicesScoreDescExport& row = rows.emplace_back();
        // The size already includes the new row, so IDs run from 1.
        row.m_iID = static_cast<int>(rows.size());
        row.m_szGpuFirm = firm;
        row.m_iGpuVersion = version;
        row.m_iGpuRank = rank;
    };
    add("Adreno", 600, 8000);
    add("Adreno", 650, 9500);
    add("Mali", 860, 2500);
    // Placed after 650 on purpose. The name "640" gets 8000 from row 600 and not 9900 from the
    // closer row 620, so the order of the rows matters to the search.
    add("Adreno", 620, 9900);
    files.Write(rows);

    Performance performance;
    engine::Application::SetGraphicsName("GeForce GTX 750");
    // This rank must not be cached: the same object has to give a rank from the table further
    // down.
    EXPECT_EQ(performance.getRank(), 1600) << "without tables";
    GameDataMgr tables;
    tables.OnInit();
    // An exact version takes its own row. 500 lies below the Adreno rows and 880 above the single
    // Mali row, and both give 0.
    const std::pair<const char*, int> cases[] = {
        {"Adreno (TM) 650", 9500}, {"Adreno (TM) 640", 8000}, {"Adreno (TM) 500", 0},
        {"Mali-T880", 0},          {"Radeon 580", 8000},
    };
    for (const auto& [renderer, rank] : cases)
        EXPECT_EQ(Performance::estimateRankFromConfigForRenderer(renderer), rank) << renderer;

    engine::Application::SetGraphicsName("Adreno (TM) 620");
    EXPECT_EQ(performance.getRank(), 9900);
    // Row 600 would give 8000, so 9900 can only be the value kept from the previous call.
    engine::Application::SetGraphicsName("Adreno (TM) 600");
    EXPECT_EQ(performance.getRank(), 9900) << "the rank is cached";
    engine::Application::Reset();
}

TEST(PerformanceTest, EstimatesRankFromGpuNameWithoutTables) {
    // Spelling varies as in real driver strings: with and without spaces, with suffixes, or with
    // two known words in one name, as in "NVIDIA GeForce Tegra 4".
    const std::pair<const char*, int> cases[] = {
        {"PowerVR SGX 544MP", 2500}, {"Power VR 7600", 10000},
        {"Adreno (TM) 512", 8000},   {"Mali-T860 MP4", 2500},
        {"Mali-G52", 10000},         {"NVIDIA Tegra", 5000},
        {"GeForce 14", 0},           {"NVIDIA GeForce Tegra 4", 6400},
        {"Vivante GC1000T", 2800},   {"GC800 g+", 1250},
        {"Apple iPhone 8,1", 10000}, {"Radeon", 10000},
    };
    for (const auto& [renderer, rank] : cases)
        EXPECT_EQ(Performance::estimateRankForRenderer(renderer), rank) << renderer;
}

TEST(PerformanceTest, ReportsGpuNameAndCoreCount) {
    // The core count is the number after "MP", and 1 if there is none, as in "544MP". A name that
    // is not recognised is kept whole and its number appended, hence "GPU12".
    const struct {
        const char *renderer, *name;
        int cores;
    } cases[] = {{"Mali-T860 MP4", "mali860", 4},
                 {"Power VR SGX 544MP", "powervr544", 1},
                 {"Apple A12 GPU", "Apple A12 GPU12", 1}};
    for (const auto& [renderer, name, cores] : cases) {
        engine::Application::SetGraphicsName(renderer);
        const Performance::Gpu gpu = Performance::getGpuNameAndCore();
        EXPECT_EQ(gpu.gpuName, name);
        EXPECT_EQ(gpu.coreNum, cores) << renderer;
    }
    engine::Application::Reset();
}

}  // namespace
