#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace engine {

using Json = nlohmann::json;

// The library's parser and writer are slow to compile, so they are wrapped here and compiled once.

/// Throws a Json::exception when the text is not valid JSON.
Json ReadJson(std::string_view text);
/// Returns a discarded value instead of throwing, see Json::is_discarded().
Json TryToReadJson(std::string_view text);

/// Throws a Json::exception when a string in the value is not valid UTF-8.
std::string JsonText(const Json& value);

}  // namespace engine
