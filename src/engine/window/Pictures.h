#pragma once

#include <memory>
#include <string>

namespace engine {

class Texture;

/// The pixels of a picture file (png, jpg, svg). None, with the reason in `error`, when it is
/// damaged. Needs no window.
std::shared_ptr<Texture> DecodePicture(const std::string& bytes, std::string& error);

}  // namespace engine
