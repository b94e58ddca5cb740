#pragma once

#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>

#include "base/TList.h"
#include "engine_core/Callback.h"
#include "engine_core/EnumNames.h"

namespace MOBA {
struct LogicVector3;
}
namespace pugi {
class xml_document;
class xml_node;
struct xml_parse_result;
}  // namespace pugi

/// Reads the fields of skill and node graphs. A field is a child element such as
/// `<Phase name="mPhase" val="3"/>`:
///
///     XmlUtils::XmlKeyToValue(node, "mPhase", "val", mPhase);
///
/// The search for a field stops at the first child that is not an element, for example a comment.
/// Numbers, bools and enumerations keep their value when the text is missing or empty, or when it
/// is invalid, which is logged. Texts, vectors and lists are cleared first.
class XmlUtils {
  public:
    /// Loads a graph. Use this or Parse(), not pugixml directly: here comments and the declaration
    /// are nodes like any other, and count in lookups by position; whitespace between elements does
    /// not. False, with the reason in the log, when the text is not valid XML.
    static bool Load(std::string_view bytes, pugi::xml_document& document);
    /// Like Load(), for callers that report errors themselves.
    static pugi::xml_parse_result Parse(std::string_view bytes, pugi::xml_document& document);

    /// Reads from the child element whose attribute "name" is `name`.
    template <class T>
    static void XmlKeyToValue(const pugi::xml_node& parent, const char* name, const char* attr,
                              T& value) {
        Read({name, TextOfField(parent, name, attr)}, value);
    }
    /// Reads from the first child element called `elem`.
    template <class T>
    static void XmlToValue(const pugi::xml_node& parent, const char* elem, const char* attr,
                           T& value) {
        Read({elem, TextOfElement(parent, elem, attr)}, value);
    }
    /// Reads from an attribute of the node itself.
    template <class T>
    static void XmlToValue(const pugi::xml_node& node, const char* attr, T& value) {
        Read({attr, TextOf(node, attr)}, value);
    }

    /// Reads the resources of each skin: the n-th child of the field fills the n-th slot.
    template <class NodeTemplate, class Overrides>
    static void XmlKeyToValue(const pugi::xml_node& parent, const char* name, const char*,
                              NodeTemplate& nodeTemplate, Overrides& value) {
        ForEachElement(parent, name, static_cast<int>(std::size(value.m_AvatarSpecRess)),
                       [&](int slot, const pugi::xml_node& child) {
                           value.m_AvatarSpecRess[slot].ParseXmlNode(child, nodeTemplate);
                       });
    }

  private:
    struct Attribute {
        const char* name;
        const char* text;  // empty when missing
    };

    static const char* TextOf(const pugi::xml_node& node, const char* attr);
    static const char* TextOfField(const pugi::xml_node& parent, const char* name,
                                   const char* attr);
    static const char* TextOfElement(const pugi::xml_node& parent, const char* elem,
                                     const char* attr);
    static void ForEachElement(const pugi::xml_node& parent, const char* name, int maxCount,
                               const engine::Callback<void(int, const pugi::xml_node&)>& parse);

    static void Read(Attribute from, int& value);
    static void Read(Attribute from, float& value);
    static void Read(Attribute from, bool& value);
    static void Read(Attribute from, uint8_t& value);
    static void Read(Attribute from, std::string& value);
    static void Read(Attribute from, MOBA::LogicVector3& value);
    static void Read(Attribute from, MOBA::TList<int>& value);
    static void Read(Attribute from, MOBA::TList<uint8_t>& value);
    static void Read(Attribute from, MOBA::TList<bool>& value);
    template <engine::NamedEnum T>
    static void Read(Attribute from, T& value) {
        if (const int* found = NamesOf(value).Find(from.text))
            value = static_cast<T>(*found);
        else
            ReportUnread(from);
    }
    static void ReportUnread(Attribute from);
};
