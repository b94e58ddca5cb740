#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Ranks the device's drawing speed by the name of its GPU.
class Performance {
  public:
    static Performance defaultPerformance;

    /// Returns the rank: higher is faster, 10000 is the best. Cached once the tables are loaded.
    int getRank();

    struct Gpu {
        std::string gpuName;  // family and model: "mali860"
        int coreNum;
    };
    static Gpu getGpuNameAndCore();

    /// Uses the table of devices, which must be loaded.
    static int estimateRankFromConfigForRenderer(std::string_view renderer);
    /// Does not need any table.
    static int estimateRankForRenderer(std::string_view renderer);

  private:
    std::optional<int> _devicePerformanceRank;
};
