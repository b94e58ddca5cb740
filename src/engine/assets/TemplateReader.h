#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace pugi {
class xml_node;
}

namespace engine {

class ClassInfo;
class Component;
class Object;

/// Reads templates and scenes:
///
///     <node name="UIDemoTips" rect="fill">
///       <UIDemoTips m_fTime="2"/>                        a component and its fields
///       <node name="m_BtnClose" rect="fill"><Graphic hit="true"/><Button/></node>
///       <node name="row" active="false"><use template="Assets/.../UIRedPoint.prefab"/></node>
///     </node>
///
/// Attributes of a node and of <use>: name, active, layer (default: the parent's; for <use>, that
/// of the template), pos, euler, scale; on canvases also rect="fill", anchors, pivot, size,
/// offsets. A component has on="false" in addition to its fields; lists and records are written as
/// child elements. `@path` in a field refers to a node relative to the template's root, "@" to the
/// root itself. A scene is a <scene> with several nodes, where paths begin with the name of one of
/// them.
///
/// An unknown class, field, enum name or reference fails the load with file and line.
class TemplateReader {
  public:
    /// Returns the root objects of a file; empty when it is damaged, with the reason in `error`.
    static std::vector<Object*> Read(const std::string& path, const std::string& text,
                                     std::string& error);

    /// Reads a file with a single record and no objects, such as <sprite border="8 8 8 8"/>. False
    /// when it is damaged.
    static bool ReadRecordFile(const ClassInfo& type, void* record, const std::string& path,
                               const std::string& text, std::string& error);

    // For value types, while a template is being read.
    /// Adds a reference to be resolved when the whole tree exists. `resolve` returns false when the
    /// object lacks the component that the field needs.
    void AddReference(void* ref, std::string_view target,
                      bool (*resolve)(void* ref, Object* object));
    AssetPtr LoadAsset(std::string_view path);
    void Fail(std::string_view reason);
    /// Sets the position that Fail() reports.
    void SetErrorPosition(const pugi::xml_node& element);

  private:
    struct Impl;
    friend struct Impl;
    explicit TemplateReader(Impl& impl) : m_Impl(impl) {}
    Impl& m_Impl;
};

}  // namespace engine
