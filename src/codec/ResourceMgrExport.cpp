#include "codec/ResourceMgrExport.h"

#include "engine/core/TextAssets.h"

namespace {

ResourceMgrExport g_Without;

}  // namespace

constinit ResourceMgrExport* ResourceMgrExport::s_Instance = &g_Without;

void ResourceMgrExport::Install(ResourceMgrExport* manager) {
    s_Instance = manager ? manager : &g_Without;
}

std::optional<std::string> ResourceMgrExport::GetResBytes(std::string_view resPath) const {
    return engine::TextAssets::ReadAnyCase(resPath);
}
