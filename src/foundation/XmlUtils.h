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
/// The search for a field ends at the first child that is no element, a comment for instance. A
/// number, truth value or enumeration keeps its value when the text is missing or empty; one that
/// cannot be read is logged and changes nothing either. Texts, vectors and lists start out empty.
class XmlUtils {
  public:
    /// The only way to load a graph. Comments and the declaration are nodes like any other, and
    /// count where nodes are found by position; blanks between elements are not. False, with the
    /// reason in the log, when the text is no XML.
    static bool Load(std::string_view bytes, pugi::xml_document& document);
    /// The same without a log line, for those who have their own.
    static pugi::xml_parse_result Parse(std::string_view bytes, pugi::xml_document& document);

    /// From the child element whose attribute "name" is `name`.
    template <class T>
    static void XmlKeyToValue(const pugi::xml_node& parent, const char* name, const char* attr,
                              T& value) {
        Read({name, TextOfField(parent, name, attr)}, value);
    }
    /// From the first child element called `elem`.
    template <class T>
    static void XmlToValue(const pugi::xml_node& parent, const char* elem, const char* attr,
                           T& value) {
        Read({elem, TextOfElement(parent, elem, attr)}, value);
    }
    /// From the node's own attribute.
    template <class T>
    static void XmlToValue(const pugi::xml_node& node, const char* attr, T& value) {
        Read({attr, TextOf(node, attr)}, value);
    }

    /// The resources of each skin: the n-th child of the field fills the n-th slot.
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
        const char* text;  // empty when there is none
    };

    static const char* TextOf(const pugi::xml_node& node, const char* attr);
    static const char* TextOfField(const pugi::xml_node& parent, const char* name,
                                   const char* attr);
    static const char* TextOfElement(const pugi::xml_node& parent, const char* elem,
                                     const char* attr);
    static void ForEachElement(const pugi::xml_node& parent, const char* name, int most,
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
        if (const int* known = NamesOf(value).Find(from.text))
            value = static_cast<T>(*known);
        else
            ReportUnread(from);
    }
    static void ReportUnread(Attribute from);
};
