#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine {

/// A node that a screen's code looks up. `kind` is the component class it needs there, or "Object"
/// for the node itself.
struct TemplateBinding {
    std::string kind;
    std::string path;  // from the root: "m_TransNode/m_TxtMsg"
};

/// Returns a template with all nodes and components that a screen's bindings need, as a starting
/// point for its layout. `component` is the screen's own class, and also the name of the root.
std::string TemplateSkeleton(std::string_view component, std::span<const TemplateBinding> bindings);

}  // namespace engine
