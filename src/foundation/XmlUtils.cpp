/*
 * Finds an attribute in the XML of a graph and converts its text to the type of the target
 * variable. The templates in the header first fetch the text, which is empty when the element or
 * attribute is missing, and then pass it to the Read() overload for the type. Numbers and bools go
 * through Store(), which keeps the old value on failure, while lists go through ReadList(), which
 * replaces the contents.
 */
#include "foundation/XmlUtils.h"

#include <algorithm>
#include <optional>
#include <pugixml.hpp>

#include "base/LogicVector3.h"
#include "engine_core/Parse.h"
#include "engine_core/Xml.h"
#include "foundation/LogUtils.h"
#include "foundation/TypeHelper.h"

namespace {

// Returns an empty node when nothing matches. Callers need no check, because pugixml gives an
// empty text for any attribute of such a node.
template <class Matches>
pugi::xml_node FindElement(const pugi::xml_node& parent, Matches matches) {
    for (const pugi::xml_node child : parent) {
        if (child.type() != pugi::node_element) return {};
        if (matches(child)) return child;
    }
    return {};
}

pugi::xml_node FindField(const pugi::xml_node& parent, const char* name) {
    // A string_view cannot be compared with a null pointer, so a null name finds nothing.
    if (!name) return {};
    return FindElement(parent, [name](const pugi::xml_node& child) {
        return std::string_view(child.attribute("name").value()) == name;
    });
}

void Report(const char* name, const char* text) {
    // An empty text is how a missing attribute arrives here, and that is no error.
    if (*text) LogUtils::LogError("XmlUtils:{0}cannotbe:{1}", name, text);
}

template <class T, class Parsed>
void Store(const char* name, const char* text, const std::optional<Parsed>& parsed, T& value) {
    if (parsed)
        value = static_cast<T>(*parsed);
    else
        Report(name, text);
}

template <class T, class Convert>
void ReadList(std::string_view text, MOBA::TList<T>& list, Convert convert) {
    list.Clear();
    // An empty text means no elements, whatever Split() would make of it.
    if (text.empty()) return;
    // An invalid part still adds an element, so later ones keep their positions: as integers,
    // "4,x,6" becomes 4, 0, 6.
    for (const std::string_view part : engine::Split(text, ',')) list.Add(convert(part));
}

}  // namespace

pugi::xml_parse_result XmlUtils::Parse(std::string_view bytes, pugi::xml_document& document) {
    // By default pugixml drops these kinds of nodes. Keeping them affects every count by position,
    // such as the slots in ForEachElement().
    const unsigned options = pugi::parse_default | pugi::parse_comments | pugi::parse_declaration |
                             pugi::parse_pi | pugi::parse_doctype;
    return document.load_buffer(bytes.data(), bytes.size(), options);
}

bool XmlUtils::Load(std::string_view bytes, pugi::xml_document& document) {
    const auto fail = [bytes](ptrdiff_t offset, const char* reason) {
        const auto line =
            1 + std::ranges::count(bytes.substr(0, static_cast<size_t>(offset)), '\n');
        LogUtils::LogError("XmlUtils: line {0}: {1}", line, reason);
        return false;
    };
    const auto result = Parse(bytes, document);
    if (!result) return fail(result.offset, result.description());
    // A document that fails this check has been parsed, so it still holds its nodes although
    // Load() returns false.
    const pugi::xml_node deep = engine::FindTooDeep(document);
    return !deep || fail(deep.offset_debug(), "nested too deeply");
}

const char* XmlUtils::TextOf(const pugi::xml_node& node, const char* attr) {
    return attr ? node.attribute(attr).value() : "";
}

const char* XmlUtils::TextOfField(const pugi::xml_node& parent, const char* name,
                                  const char* attr) {
    return TextOf(FindField(parent, name), attr);
}

const char* XmlUtils::TextOfElement(const pugi::xml_node& parent, const char* elem,
                                    const char* attr) {
    if (!elem) return "";
    const auto isCalled = [elem](const pugi::xml_node& child) {
        return std::string_view(child.name()) == elem;
    };
    return TextOf(FindElement(parent, isCalled), attr);
}

void XmlUtils::ForEachElement(const pugi::xml_node& parent, const char* name, int maxCount,
                              const engine::Callback<void(int, const pugi::xml_node&)>& parse) {
    int slot = 0;
    for (const pugi::xml_node child : FindField(parent, name)) {
        // Checked before the callback, so a slot passed to it is always below maxCount.
        if (slot == maxCount) return;
        // A child that is not an element is skipped but uses up its slot: after a leading comment,
        // the first element goes to slot 1.
        if (child.type() == pugi::node_element) parse(slot, child);
        ++slot;
    }
}

void XmlUtils::ReportUnread(Attribute from) {
    Report(from.name, from.text);
}

void XmlUtils::Read(Attribute from, int& value) {
    Store(from.name, from.text, engine::ParseInt(from.text), value);
}

void XmlUtils::Read(Attribute from, float& value) {
    Store(from.name, from.text, engine::ParseFloat(from.text), value);
}

void XmlUtils::Read(Attribute from, bool& value) {
    Store(from.name, from.text, engine::ParseBool(from.text), value);
}

void XmlUtils::Read(Attribute from, uint8_t& value) {
    auto parsed = engine::ParseInt(from.text);
    // A number outside 0 to 255 counts as invalid. "300" is logged and the old value stays,
    // whereas a plain cast would store 44.
    if (parsed && (*parsed < 0 || *parsed > UINT8_MAX)) parsed.reset();
    Store(from.name, from.text, parsed, value);
}

void XmlUtils::Read(Attribute from, std::string& value) {
    value = from.text;
}

void XmlUtils::Read(Attribute from, MOBA::LogicVector3& value) {
    value = {};
    const auto parts = engine::Split(from.text, ',');
    // Any other number of parts leaves the cleared vector, without a log. An invalid part among
    // three becomes 0.
    if (parts.size() != 3) return;
    const auto number = [&parts](int i) { return TypeHelper::StrToIntValue(parts[i]); };
    value = {number(0), number(1), number(2)};
}

void XmlUtils::Read(Attribute from, MOBA::TList<int>& value) {
    ReadList(from.text, value, TypeHelper::StrToIntValue);
}

void XmlUtils::Read(Attribute from, MOBA::TList<uint8_t>& value) {
    ReadList(from.text, value, TypeHelper::StrToByteValue);
}

void XmlUtils::Read(Attribute from, MOBA::TList<bool>& value) {
    ReadList(from.text, value, TypeHelper::StrToBoolValue);
}
