#pragma once

#include <memory>
#include <string_view>

namespace MobaConfigDBMeta {
struct MobaPvpConfig;
}

/// The files of battle maps: one MobaPvpConfig in wire form, and nothing else. Paths stand in the
/// scene table, below "Assets/Res/" and without their ending.
class PVPMobaConfigSerializer {
  public:
    using MobaPvpConfig = MobaConfigDBMeta::MobaPvpConfig;

    /// False when the file is missing, damaged, or counts more elements than its arrays hold;
    /// `desc` is then of no use.
    static bool LoadBin(std::string_view FilePath, MobaPvpConfig& desc);
    /// Writes the file "data/Spawner/Moba/<iResID>", or leaves the old one as it is.
    static bool SaveBin(const MobaPvpConfig& desc);

    /// The map of a battle that begins, or null. Only the path counts: a map can serve several
    /// scenes.
    static std::unique_ptr<MobaPvpConfig> GetMobaPvpConfigByID(int mapID, std::string_view path);
};
