#include "player/GonggaoInfo.h"

#include <nlohmann/json.hpp>

#include "foundation/LogUtils.h"

std::optional<GonggaoInfo> GonggaoInfo::Parse(std::string_view json) try {
    const auto document = nlohmann::json::parse(json);
    return GonggaoInfo{document.value("biaoti", ""), document.value("neirong", "")};
} catch (const nlohmann::json::exception& error) {
    LogUtils::LogError("Parse VersionInfo failure. {0}", error.what());
    return {};
}
