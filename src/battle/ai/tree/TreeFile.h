#pragma once

#include <pugixml.hpp>
#include <string>

/// The only element of a name, wherever it stands; none when there are several.
pugi::xml_node OnlyElement(const pugi::xml_node& tree, const char* name);

/// The element that holds a tree's nodes. None, with a line in the log, when the file is missing or
/// has no root.
pugi::xml_node OpenTreeFile(const std::string& path, pugi::xml_document& document);
