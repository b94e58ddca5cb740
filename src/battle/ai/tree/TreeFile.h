#pragma once

#include <pugixml.hpp>
#include <string>

/// The only element with this name, at any depth; none when there are several.
pugi::xml_node OnlyElement(const pugi::xml_node& tree, const char* name);

/// The element that contains a tree's nodes. Logs an error and returns none when the file is
/// missing or has no root.
pugi::xml_node OpenTreeFile(const std::string& path, pugi::xml_document& document);
