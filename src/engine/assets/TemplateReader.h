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
/// Attributes of a node, and of a <use>: name, active, layer (else its parent's), pos, euler,
/// scale; on canvases rect="fill", anchors, pivot, pos, size, offsets. A component has on="false"
/// besides its fields; a list or a record is written as child elements. `@path` in a field refers
/// from the template's root, "@" to the root itself. A scene is a <scene> of several nodes, and
/// there the path begins with one of them.
///
/// An unknown class, field, enum name or reference fails the load with file and line.
class TemplateReader {
  public:
    /// The roots of a file; empty when it is damaged, with the reason in `error`.
    static std::vector<Object*> Read(const std::string& path, const std::string& text,
                                     std::string& error);

    /// The same for a file that holds one record of a described type and no objects:
    /// <sprite border="8 8 8 8"/>. False when it is damaged.
    static bool ReadRecordFile(const ClassInfo& type, void* record, const std::string& path,
                               const std::string& text, std::string& error);

    // What value types use while a template is being read.
    /// Notes a reference that is resolved when the whole tree exists. `resolve` answers false
    /// when the object lacks what the field wants.
    void Refer(void* ref, std::string_view target, bool (*resolve)(void* ref, Object* object));
    AssetPtr LoadAsset(std::string_view path);
    void Fail(std::string_view reason);
    /// Where Fail() says that the mistake is.
    void At(const pugi::xml_node& element);

  private:
    struct Impl;
    friend struct Impl;
    explicit TemplateReader(Impl& impl) : m_Impl(impl) {}
    Impl& m_Impl;
};

}  // namespace engine
