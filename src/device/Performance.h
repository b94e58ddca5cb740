#pragma once

#include <optional>
#include <string>
#include <string_view>

/// How fast the device draws, judged by the name of its graphics processor.
class Performance {
  public:
    static Performance defaultPerformance;

    /// The higher, the faster; 10000 is the best. Settled by the first call that finds the game's
    /// tables.
    int getRank();

    struct Gpu {
        std::string gpuName;  // family and model: "mali860"
        int coreNum;
    };
    static Gpu getGpuNameAndCore();

    /// By the table of devices.
    static int estimateRankFromConfigForRenderer(std::string_view renderer);
    /// Without any table.
    static int estimateRankForRenderer(std::string_view renderer);

  private:
    std::optional<int> _devicePerformanceRank;
};
