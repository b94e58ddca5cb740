#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

class Texture;

/// Decodes a picture file (png, svg, or packed). Returns null, with the reason in `error`, when it
/// is damaged or would take too much memory or time, as even a tiny file can. Needs no window.
///
/// `maxPainted` limits the number of elements in an svg times its pixels, as each element may
/// cover all of them. The default allows about three seconds.
std::shared_ptr<Texture> DecodePicture(const std::string& bytes, std::string& error,
                                       int64_t maxPainted = 300'000'000);

/// Returns a file that loads faster than the other formats: pixels are only unpacked when used.
std::string PackPicture(const Texture& picture);

}  // namespace engine
