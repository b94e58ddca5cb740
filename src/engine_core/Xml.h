#pragma once

#include <pugixml.hpp>

namespace engine {

/// Returns the first element nested deeper than any of the client's files needs; an empty node if
/// there is none. Reading, copying and destroying a document are recursive, so deeper nesting could
/// overflow the stack.
pugi::xml_node FindTooDeep(const pugi::xml_document& document);

}  // namespace engine
