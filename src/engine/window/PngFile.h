#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

/// Writes RGBA pixels, rows from the top. False when the file cannot be written. Needs no window.
bool WritePng(const std::string& file, int width, int height, const std::vector<uint32_t>& pixels);

}  // namespace engine
