/*
 * Reads resources and files through one replaceable object, with a default in place until Install
 * sets another.
 */
#include "codec/ResourceMgrExport.h"

#include "engine_core/Files.h"
#include "engine_core/TextAssets.h"
#include "foundation/LogUtils.h"

namespace {

ResourceMgrExport g_Default;

}  // namespace

// Set at compile time, so code that runs during static initialization does not find a null
// pointer.
constinit ResourceMgrExport* ResourceMgrExport::s_Instance = &g_Default;

void ResourceMgrExport::Install(ResourceMgrExport* manager) {
    // Null brings back the default. The manager is not owned and must outlive its use.
    s_Instance = manager ? manager : &g_Default;
}

std::optional<std::string> ResourceMgrExport::GetResBytes(std::string_view resPath) const {
    return engine::TextAssets::ReadIgnoreCase(resPath);
}

std::optional<std::string> ResourceMgrExport::GetFileBytes(std::string_view resPath,
                                                           std::string_view extName) {
    const std::string path = std::string(resPath).append(extName);
    auto bytes = engine::Files::Read(path);
    if (bytes)
        LogUtils::Log(engine::Format("UseFileModeGetFileBytes:{0}", path), true);
    else
        LogUtils::LogError("ResourceMgrExportGetFileByteserror!,path:{0}", path);
    return bytes;
}
