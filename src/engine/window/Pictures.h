#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

class Texture;

/// The pixels of a picture file (png, svg, or packed). None, with the reason in `error`, when it is
/// damaged or would take too much memory or time: a few bytes can ask for any amount. Needs no
/// window.
///
/// `mostPainted` limits a drawing's elements times its pixels, as each may cover all of them. By
/// default it takes three seconds at most.
std::shared_ptr<Texture> DecodePicture(const std::string& bytes, std::string& error,
                                       int64_t mostPainted = 300'000'000);

/// The file that is read fastest. Its pixels are unpacked when somebody looks at them.
std::string PackPicture(const Texture& picture);

}  // namespace engine
