#pragma once

#include <memory>
#include <string_view>

namespace MobaConfigDBMeta {
struct MobaPvpConfig;
}

/// The files of battle maps, each with one MobaPvpConfig in wire form and nothing else. Paths are
/// in the scene table, relative to "Assets/Res/" and without extension.
class PVPMobaConfigSerializer {
  public:
    using MobaPvpConfig = MobaConfigDBMeta::MobaPvpConfig;

    /// False when the file is missing, damaged, or counts more elements than its arrays hold;
    /// `desc` is then unusable.
    static bool LoadBin(std::string_view FilePath, MobaPvpConfig& desc);
    /// Writes the file "data/Spawner/Moba/<iResID>", or leaves the old one as it is.
    static bool SaveBin(const MobaPvpConfig& desc);

    /// Returns the map for a new battle, or null. Only `path` matters, as scenes can share a map.
    static std::unique_ptr<MobaPvpConfig> GetMobaPvpConfigByID(int mapID, std::string_view path);
};
