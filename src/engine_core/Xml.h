#pragma once

#include <pugixml.hpp>

namespace engine {

/// The first element that lies deeper than any file of the client needs; none in a sound file.
/// Whoever reads, copies or destroys what a file holds goes as deep as that does, and the stack has
/// an end.
pugi::xml_node FindTooDeep(const pugi::xml_document& document);

}  // namespace engine
