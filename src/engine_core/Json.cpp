#include "engine_core/Json.h"

namespace engine {

Json ReadJson(std::string_view text) {
    return Json::parse(text);
}

Json TryToReadJson(std::string_view text) {
    return Json::parse(text, nullptr, false);
}

std::string JsonText(const Json& value) {
    return value.dump();
}

}  // namespace engine
