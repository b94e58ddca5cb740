/*
 * Builds a screen's starting template as an XML tree in memory and returns it as indented text.
 * The path of each binding is walked from the root, one name at a time, and missing nodes are
 * created on the way, so bindings with a common beginning share those nodes. The component is then
 * added to the node where the path ends, unless it is already there.
 */
#include "engine/assets/TemplateSkeleton.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine_core/Parse.h"

namespace engine {
namespace {

/// Controls that can be tapped: they need a graphic with hit="true" on the same node.
constexpr std::string_view kTappable[] = {"Button",     "Toggle",   "Slider",
                                          "InputField", "Dropdown", "ScrollView"};

// Looks at direct children and not deeper, so the same name can occur again under another parent.
pugi::xml_node FindOrAddNode(pugi::xml_node parent, std::string_view name) {
    const std::string nodeName(name);
    if (const auto existing = parent.find_child_by_attribute("node", "name", nodeName.c_str()))
        return existing;
    pugi::xml_node made = parent.append_child("node");
    made.append_attribute("name") = nodeName.c_str();
    made.append_attribute("size") = "100 100";
    return made;
}

/// Returns the node's component of this kind. If missing, it is added after the other components,
/// before the first child node.
pugi::xml_node FindOrAddComponent(pugi::xml_node node, const std::string& kind) {
    if (const auto existing = node.child(kind.c_str())) return existing;
    const pugi::xml_node firstChild = node.child("node");
    return firstChild ? node.insert_child_before(kind.c_str(), firstChild)
                      : node.append_child(kind.c_str());
}

}  // namespace

std::string TemplateSkeleton(std::string_view component,
                             std::span<const TemplateBinding> bindings) {
    const std::string name(component);
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("node");
    root.append_attribute("name") = name.c_str();
    root.append_attribute("rect") = "fill";
    root.append_child(name.c_str());
    // For example, a Button at "m_Top/m_BtnClose" gives the node m_Top, in it m_BtnClose, and in
    // that an Image with hit="true" followed by the Button.
    for (const auto& [kind, path] : bindings) {
        pugi::xml_node node = root;
        for (const std::string_view step : Split(path, '/')) node = FindOrAddNode(node, step);
        if (std::ranges::count(kTappable, kind) && !node.child("Image"))
            FindOrAddComponent(node, "Image").append_attribute("hit") = "true";
        // "Object" asks for the bare node, so no element is added for it.
        if (kind != "Object") FindOrAddComponent(node, kind);
    }
    std::ostringstream text;
    document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration);
    return text.str();
}

}  // namespace engine
