/*
 * Moves a MobaPvpConfig between its packed form and a file. LoadBin unpacks an asset into the
 * caller's object, and GetMobaPvpConfigByID wraps that in an object the caller owns. SaveBin packs
 * into memory first and touches the file only when that worked.
 */
#include "battle/map/PVPMobaConfigSerializer.h"

#include "battle/map/MapConfig.h"
#include "codec/ResourceMgrExport.h"
#include "codec/VornWriteBuf.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace {

constexpr int32_t kMaxFileSize = 5 * 1024 * 1024;
// Given to both pack and unpack, so files are written and read under the same version.
constexpr uint32_t kVersion = 1;

}  // namespace

bool PVPMobaConfigSerializer::LoadBin(std::string_view FilePath, MobaPvpConfig& desc) {
    const std::string path = Format("Assets/Res/{0}.bytes", FilePath);
    const auto file = ResourceMgrExport::Instance().GetResBytes(path);
    if (!file) {
        LogUtils::LogError("PVPMobaConfigSerializer.LoadBin:failed!assetnotfoundpath:{0}", path);
        return false;
    }
    // Only a view: `file` has to outlive the unpacking.
    const std::span bytes(reinterpret_cast<const uint8_t*>(file->data()), file->size());
    int32_t used = 0;
    const auto result = desc.unpack(bytes, static_cast<int32_t>(file->size()), used, kVersion);
    // Unpacking without an error is not enough, as the counts must also fit the arrays they
    // describe.
    if (result == VornError::VORN_NO_ERROR && desc.countsFit()) return true;
    LogUtils::LogError("PVPMobaConfigSerializer::LoadBinunpackerror,file:{0}", path);
    return false;
}

bool PVPMobaConfigSerializer::SaveBin(const MobaPvpConfig& desc) {
    // LoadBin finds this file under "data/Spawner/Moba/<iResID>", as it adds the prefix and
    // extension itself.
    const std::string path = Format("{0}/Assets/Res/data/Spawner/Moba/{1}.bytes",
                                    engine::Files::DataFolder(), desc.iResID);
    VornWriteBuf writer(kMaxFileSize);
    if (desc.pack(writer, kVersion) != VornError::VORN_NO_ERROR) {
        LogUtils::LogError("bin生成有误！filename={0}", path);
        return false;
    }
    return engine::Files::Write(path, {reinterpret_cast<const char*>(writer.getBeginPtr()),
                                       static_cast<size_t>(writer.getUsedSize())});
}

std::unique_ptr<MobaConfigDBMeta::MobaPvpConfig> PVPMobaConfigSerializer::GetMobaPvpConfigByID(
    int /*mapID*/, std::string_view path) {
    auto config = std::make_unique<MobaPvpConfig>();
    // On failure the partly filled object is destroyed with `config`. LoadBin has then logged the
    // cause already, and the line below adds a second entry.
    if (LoadBin(path, *config)) return config;
    LogUtils::LogError("PVPMobaConfigSerializerisnull,{0}", path);
    return nullptr;
}
