/*
 * Builds object trees from XML and fills records from it. Read() creates the objects while it
 * walks the elements: <node> makes an object, <use> copies another template and changes the copy,
 * and other elements are components. References to objects are only collected on the way and
 * resolved at the end, when every node exists. Impl holds the state of one file, and the
 * TemplateReader inside it is what the value parsers receive to load assets, add references and
 * report errors. The first error stops the work, and Read() then destroys what was built.
 */
#include "engine/assets/TemplateReader.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/assets/Assets.h"
#include "engine/assets/AtlasRequests.h"
#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Object.h"
#include "engine_core/Format.h"
#include "engine_core/Xml.h"

namespace engine {
namespace {

/// An attribute of a node and its effect. Applied in the order of the table and not of the file, as
/// a position depends on the anchors.
struct NodeAttribute {
    const char* name;
    bool (*apply)(Object& object, std::string_view text, TemplateReader& reader);
    // Gives the object a rectangle before `apply` runs.
    bool needsBox = false;
};

template <class T>
bool ParseAs(T& value, std::string_view text, TemplateReader& reader) {
    return ValueTypeOf<T>().parse(&value, text, reader);
}

/// For setters of the rectangle that take one vector.
template <auto Set>
bool ApplyToBox(Object& object, std::string_view text, TemplateReader& reader) {
    // Box() is not null here, because the table marks these attributes with kNeedsBox and
    // ApplyAttributes() then adds the box first.
    Vec2 value;
    if (!ParseAs(value, text, reader)) return false;
    (object.Box()->*Set)(value);
    return true;
}

/// For pairs of such setters, written as one attribute: "0 0 1 1".
template <auto SetMin, auto SetMax>
bool ApplyCorners(Object& object, std::string_view text, TemplateReader& reader) {
    // The first two numbers are the minimum and the last two the maximum: "0 0 1 1" sets (0, 0)
    // and (1, 1).
    Vec4 corners;
    if (!ParseAs(corners, text, reader)) return false;
    (object.Box()->*SetMin)({corners.x, corners.y});
    (object.Box()->*SetMax)({corners.z, corners.w});
    return true;
}

bool ApplyRect(Object& object, std::string_view text, TemplateReader&) {
    if (text != "fill") return false;
    object.Box()->FillParent();
    return true;
}

bool ApplyPosition(Object& object, std::string_view text, TemplateReader& reader) {
    Vec2 flat;
    Vec3 position;
    // Two numbers leave z as it is: "10 20" on an object at z 5 gives (10, 20, 5). Otherwise the
    // text must be a full vector.
    if (ParseAs(flat, text, reader))
        position = {flat.x, flat.y, object.LocalPosition().z};
    else if (!ParseAs(position, text, reader))
        return false;
    if (!object.Box()) {
        object.SetLocalPosition(position);
        return true;
    }
    // The box works out the local x and y from the anchors. They are read back and stored again
    // together with z, so that the wanted depth is kept without disturbing them.
    object.Box()->SetAnchoredPosition(position);
    const Vec3 anchored = object.LocalPosition();
    object.SetLocalPosition({anchored.x, anchored.y, position.z});
    return true;
}

bool ApplyRotation(Object& object, std::string_view text, TemplateReader& reader) {
    Rotation rotation;
    if (!ParseAs(rotation, text, reader)) return false;
    object.SetLocalRotation(rotation);
    return true;
}

bool ApplyScale(Object& object, std::string_view text, TemplateReader& reader) {
    Vec3 scale;
    // A single number applies to all axes: "2" becomes (2, 2, 2).
    float all = 1;
    if (ParseAs(all, text, reader))
        scale = {all, all, all};
    else if (!ParseAs(scale, text, reader))
        return false;
    object.SetLocalScale(scale);
    return true;
}

bool ApplyLayer(Object& object, std::string_view text, TemplateReader& reader) {
    int layer = 0;
    // Text that is not a number is looked up as a layer name. Both results pass the same range
    // check, so valid layers run from 0 to kLayerCount - 1.
    if (!ParseAs(layer, text, reader)) layer = LayerByName(text);
    if (layer < 0 || layer >= kLayerCount) return false;
    object.SetLayer(layer);
    return true;
}

bool ApplyActive(Object& object, std::string_view text, TemplateReader& reader) {
    bool active = true;
    if (!ParseAs(active, text, reader)) return false;
    object.SetActive(active);
    return true;
}

bool ApplyName(Object& object, std::string_view text, TemplateReader&) {
    object.SetName(text);
    return true;
}

constexpr bool kNeedsBox = true;
using Box = RectTransform;

// The order matters. "rect" precedes the other box attributes, so that they can refine a filled
// rectangle, and "offsets" and "pos" follow the anchors they are measured from. A new attribute
// must be placed after those it depends on.
constexpr NodeAttribute kNodeAttributes[] = {
    {"name", ApplyName},
    {"active", ApplyActive},
    {"layer", ApplyLayer},
    {"rect", ApplyRect, kNeedsBox},
    {"anchors", ApplyCorners<&Box::SetAnchorMin, &Box::SetAnchorMax>, kNeedsBox},
    {"pivot", ApplyToBox<&Box::SetPivot>, kNeedsBox},
    {"size", ApplyToBox<&Box::SetSizeDelta>, kNeedsBox},
    {"offsets", ApplyCorners<&Box::SetOffsetMin, &Box::SetOffsetMax>, kNeedsBox},
    {"pos", ApplyPosition},
    {"euler", ApplyRotation},
    {"scale", ApplyScale},
};

// Counts the object itself too: a node with two children that have none gives 3.
int CountBelow(const Object& object) {
    int count = 1;
    for (const Object* child : object.Children()) count += CountBelow(*child);
    return count;
}

}  // namespace

// The state of reading one file. It refers to the caller's path, text and error, which must
// outlive it. A template used by this file is read with an Impl of its own.
struct TemplateReader::Impl {
    // A reference that waits for its target. `ref` goes back to `resolve` unchanged, so what it
    // points to must stay in place until the end of Read().
    struct Reference {
        void* ref;
        std::string target;
        bool (*resolve)(void* ref, Object* object);
        // Where the reference stands in the text, as `at` has moved on by the time it is resolved.
        ptrdiff_t at;
    };

    Impl(const std::string& path, const std::string& text, std::string& error)
        : path(path), text(text), error(error), reader(*this) {}

    const std::string& path;
    const std::string& text;
    // Also serves as the failure flag: anything but an empty text means failed. It must therefore
    // be cleared before reading begins.
    std::string& error;
    TemplateReader reader;
    std::vector<Object*> roots;
    bool isScene = false;
    std::vector<Reference> references;
    ptrdiff_t at = 0;  // offset in the text, for error messages
    int copied = 0;    // nodes copied from other templates

    bool HasFailed() const { return !error.empty(); }

    void Fail(std::string_view reason) {
        if (HasFailed()) return;  // further errors may be consequences of the first
        const auto end = text.begin() + std::clamp<ptrdiff_t>(at, 0, std::ssize(text));
        error = Format("{0}:{1}: {2}", path, 1 + std::count(text.begin(), end, '\n'), reason);
    }

    /// Parses the text and returns its top element.
    pugi::xml_node Parse(pugi::xml_document& document) {
        const auto result = document.load_buffer(text.data(), text.size());
        at = result.offset;
        if (!result) Fail(result.description());
        // Checked before any object is made, because ReadNode() and Change() call themselves once
        // per level and a very deep file would exhaust the stack.
        if (const pugi::xml_node deep = FindTooDeep(document)) {
            reader.SetErrorPosition(deep);
            Fail("elements are nested too deeply");
        }
        return document.document_element();
    }

    void Read() {
        pugi::xml_document document;
        const pugi::xml_node top = Parse(document);
        if (HasFailed()) return;
        isScene = top.name() == std::string_view("scene");
        reader.SetErrorPosition(top);
        // A scene may have any number of roots, also none. In any other file, the top element is
        // itself the only root.
        if (isScene) {
            for (const pugi::xml_node& element : top.children()) ReadRoot(element);
        } else {
            ReadRoot(top);
        }
        // Comes after all roots, as a reference may point to a node further down in the file or
        // under another root.
        for (const Reference& reference : references) Resolve(reference);
    }

    void ReadRoot(const pugi::xml_node& element) {
        if (element.type() != pugi::node_element || HasFailed()) return;
        reader.SetErrorPosition(element);
        if (element.name() != std::string_view("node"))
            return Fail(Format("expected a <node>, not <{0}>", element.name()));
        // Stored before its content is read, so that Read() can destroy the unfinished tree after
        // an error or exception.
        roots.push_back(Object::CreateTemplate(""));
        ReadNode(*roots.back(), element);
    }

    void ReadNode(Object& object, const pugi::xml_node& element) {
        // Layer and box are taken over from the parent before the attributes are applied, so that
        // a node's own attributes win. Children of a node with a box thus have one without asking
        // for it.
        if (object.Parent()) object.SetLayer(object.Parent()->Layer());
        if (object.Parent() && object.Parent()->Box()) object.AddBox();
        ApplyAttributes(object, element);
        for (const pugi::xml_node& child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            if (HasFailed()) return;
            reader.SetErrorPosition(child);
            const std::string_view kind = child.name();
            // The new object hangs below its parent from the start, so destroying the root is
            // enough to clean up after an error.
            if (kind == "node")
                ReadNode(*Object::Create("", &object), child);
            else if (kind == "use")
                ReadUse(object, child);
            else
                ReadComponent(object, child);
        }
    }

    void ApplyAttributes(Object& object, const pugi::xml_node& element) {
        // The loop over the table below would silently pass over a misspelled attribute, so
        // unknown names are rejected first.
        for (const pugi::xml_attribute& attribute : element.attributes())
            if (std::ranges::none_of(kNodeAttributes, [&](const auto& known) {
                    return known.name == std::string_view(attribute.name());
                }))
                return Fail(Format("a node has no attribute {0}", attribute.name()));
        for (const auto& [name, apply, needsBox] : kNodeAttributes) {
            const pugi::xml_attribute attribute = element.attribute(name);
            if (!attribute) continue;
            if (needsBox) object.AddBox();
            if (!apply(object, attribute.value(), reader))
                Fail(Format("\"{0}\" is not a valid {1} of a node", attribute.value(), name));
        }
    }

    /// Adds a copy of another template. The attributes of <use> can rename and place the copy, and
    /// its child elements can change the content.
    void ReadUse(Object& parent, pugi::xml_node element) {
        // Points into the attribute's own text, so it must not be used after the attribute is
        // removed below.
        const std::string_view path = element.attribute("template").value();
        const auto used = AssetAs<Template>(reader.LoadAsset(path));
        if (!used) return Fail(Format("\"{0}\" is not a template", path));
        // ApplyAttributes() would reject this attribute, as it is not in the table.
        element.remove_attribute("template");
        // The used template is shared by all its users, so changes may only be made to a copy.
        Object& copy = *Copy(used->Root(), &parent);
        // Copies multiply when templates use others several times each, and could fill the memory.
        constexpr int kMaxCopied = 50000;
        // The sum runs over the whole file and includes nodes that the used template copied
        // itself. Using a template of 20000 nodes three times gives 20000, 40000 and 60000, so the
        // third use fails.
        copied += CountBelow(copy);
        if (copied > kMaxCopied) return Fail("the templates used here are too large");
        ApplyAttributes(copy, element);
        Change(copy, element);
    }

    /// Sets fields of components and nodes that already exist.
    void Change(Object& object, const pugi::xml_node& changes) {
        // Elements look like those of a new node but have to match something that exists: a <node>
        // is found by its path and a component by its type. Nothing is added, and a miss is an
        // error.
        for (pugi::xml_node element : changes.children()) {
            if (element.type() != pugi::node_element) continue;
            if (HasFailed()) return;
            reader.SetErrorPosition(element);
            if (element.name() == std::string_view("node"))
                ChangeNode(object, element);
            else if (Component* component = FindComponent(object, element.name()))
                ReadFields(*component, element);
            else
                Fail(Format("the template has no {0} on \"{1}\"", element.name(), object.Name()));
        }
    }

    void ChangeNode(Object& parent, pugi::xml_node element) {
        // Here the name is a path that selects the node, not a new name.
        const std::string path = element.attribute("name").value();
        Object* node = path.empty() ? nullptr : parent.Find(path);
        if (!node) return Fail(Format("the template has no node \"{0}\"", path));
        // Left in place, the attribute would rename the node to its own path. With name="a/b"
        // as="c", the node b below a is found, "name" is removed, "as" takes over its name, and
        // ApplyAttributes() renames the node to c.
        element.remove_attribute("name");
        if (pugi::xml_attribute newName = element.attribute("as")) newName.set_name("name");
        ApplyAttributes(*node, element);
        Change(*node, element);
    }

    // Returns the first match, so of several components of one type on a node only the first can
    // be changed.
    static Component* FindComponent(const Object& object, std::string_view type) {
        for (const auto& component : object.Components())
            if (component->Class().name == type) return component.get();
        return nullptr;
    }

    void ReadComponent(Object& object, pugi::xml_node element) {
        const ClassInfo* type = Classes::Get().Find(element.name());
        // A class can be registered without a way to make it, and then cannot be used as an
        // element either.
        if (!type || !type->make) return Fail(Format("there is no component {0}", element.name()));
        ReadFields(*object.Add(*type), element);
    }

    void ReadFields(Component& component, pugi::xml_node element) {
        // The switch belongs to every component and is not a field, so it is handled here and
        // removed before ReadRecord() sees the rest. The element is only a handle: removing the
        // attribute changes the parsed document.
        if (const pugi::xml_attribute on = element.attribute("on")) {
            bool isOn = true;
            if (!ParseAs(isOn, on.value(), reader))
                return Fail(Format("on takes a truth value, not \"{0}\"", on.value()));
            component.SetOn(isOn);
            element.remove_attribute(on);
        }
        ReadRecord(component.Class(), &component, element, reader);
    }

    void Resolve(const Reference& reference) {
        // Makes the errors below name the line of the reference instead of the last element read.
        at = reference.at;
        Object* object = FindObject(reference.target);
        if (!object)
            Fail(Format("there is no node \"@{0}\"", reference.target));
        else if (!reference.resolve(reference.ref, object))
            Fail(Format("\"@{0}\" has no component of the required type", reference.target));
    }

    /// In a scene the path begins with the name of one of its roots.
    Object* FindObject(std::string_view target) const {
        // In a template, the path starts below the root and does not contain the root's name.
        if (!isScene) return roots.front()->Find(target);
        // "menu/list/ok" looks for "list/ok" below the root "menu", while "menu" alone has no
        // slash and gives the root itself. The first root of that name decides, even if the rest
        // of the path is not found there.
        const size_t end = target.find('/');
        for (Object* root : roots) {
            if (root->Name() != target.substr(0, end)) continue;
            return end == target.npos ? root : root->Find(target.substr(end + 1));
        }
        return nullptr;
    }
};

std::vector<Object*> TemplateReader::Read(const std::string& path, const std::string& text,
                                          std::string& error) {
    error.clear();
    Impl impl(path, text, error);
    try {
        impl.Read();
    } catch (const std::exception& exception) {  // thrown by a component's constructor
        impl.Fail(exception.what());
    }
    // The error decides and not the number of roots, as a scene without nodes is valid and gives
    // an empty list. The move is explicit because a member is not moved on return by itself.
    if (!impl.HasFailed()) return std::move(impl.roots);
    for (Object* root : impl.roots) DestroyNow(root);
    return {};
}

bool TemplateReader::ReadRecordFile(const ClassInfo& type, void* record, const std::string& path,
                                    const std::string& text, std::string& error) {
    // A text left from an earlier call would count as a failure of this one.
    error.clear();
    Impl impl(path, text, error);
    pugi::xml_document document;
    const pugi::xml_node element = impl.Parse(document);
    if (!impl.HasFailed()) ReadRecord(type, record, element, impl.reader);
    return !impl.HasFailed();
}

void TemplateReader::SetErrorPosition(const pugi::xml_node& element) {
    m_Impl.at = element.offset_debug();
}

// Only notes the reference together with the current position. The target comes without the "@",
// which the error messages put in front again.
void TemplateReader::AddReference(void* ref, std::string_view target,
                                  bool (*resolve)(void* ref, Object* object)) {
    m_Impl.references.push_back({ref, std::string(target), resolve, m_Impl.at});
}

// Loading a template from here starts another Read() within this one; Assets::Find() limits the
// depth and detects circles. The inner error already names its file and line, and Fail() puts the
// place of use in front.
AssetPtr TemplateReader::LoadAsset(std::string_view path) {
    std::string error;
    AssetPtr asset = Assets::LoadNow(path, &error);
    if (!asset) Fail(error);
    // Asks for the atlas without waiting for it. Other asset types and a failed load give null
    // here and are skipped.
    if (const auto sprite = AssetAs<Sprite>(asset)) AtlasRequests::Request(sprite->atlas);
    return asset;
}

void TemplateReader::Fail(std::string_view reason) {
    m_Impl.Fail(reason);
}

}  // namespace engine
