#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine {

/// One node that a screen's code looks up: what it wants there, and where. The kind is a component
/// class, or "Object" when the node itself will do.
struct TemplateBinding {
    std::string kind;
    std::string path;  // from the root: "m_TransNode/m_TxtMsg"
};

/// A template with every node and component that the bindings of a screen name, to be laid out by
/// hand from there. `component` is the screen's own class, which also names the root.
std::string TemplateSkeleton(std::string_view component, std::span<const TemplateBinding> bindings);

}  // namespace engine
