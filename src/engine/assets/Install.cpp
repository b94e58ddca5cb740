#include "engine/Engine.h"
#include "engine/assets/TemplateReader.h"

namespace engine {

void InstallAssets() {}

// Stand-ins that give way to the real ones: delete them with the first of those.
__attribute__((weak)) std::vector<Object*> TemplateReader::Read(const std::string&,
                                                                const std::string&,
                                                                std::string& error) {
    error = "templates cannot be read yet";
    return {};
}
__attribute__((weak)) void TemplateReader::Refer(void*, std::string_view,
                                                 bool (*)(void*, Object*)) {}
__attribute__((weak)) AssetPtr TemplateReader::LoadAsset(std::string_view) {
    return nullptr;
}
__attribute__((weak)) void TemplateReader::Fail(std::string_view) {}

}  // namespace engine
