#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace engine {

using Json = nlohmann::json;

// What the library reads and writes with takes long to compile, so it is compiled once for all.

/// Throws a Json::exception when the text is damaged.
Json ReadJson(std::string_view text);
/// Is discarded then, see Json::is_discarded().
Json TryToReadJson(std::string_view text);

/// Throws a Json::exception when a text within is no UTF-8.
std::string JsonText(const Json& value);

}  // namespace engine
