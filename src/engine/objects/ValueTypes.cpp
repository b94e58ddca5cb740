/*
 * Describes how values of each field type are read from text, copied and, where possible,
 * animated. A ValueType is a table of functions that work on untyped addresses, so ReadRecord()
 * and CopyFields() can go through the fields of any class without knowing their types. Types made
 * of floats share one template, while references need the reader to find their target and a
 * CopyMap to translate it. Errors in a template are reported through the TemplateReader, and
 * reading goes on with the next field.
 */
#include "engine/objects/Values.h"

#include <algorithm>
#include <iterator>
#include <pugixml.hpp>

#include "engine/animation/Curve.h"
#include "engine/objects/CopyMap.h"
#include "engine/objects/Object.h"
#include "engine_core/Format.h"

namespace engine {
namespace {

/// Parses "1 2.5 -3". The text must have exactly as many numbers as the value.
template <size_t Count>
bool ParseNumbers(std::string_view text, float (&numbers)[Count]) {
    size_t count = 0;
    for (const std::string_view part : Split(text, ' ')) {
        // Repeated spaces produce empty parts, so "1  2" still counts as two numbers.
        if (part.empty()) continue;
        const auto number = ParseFloat(part);
        // Checking the count before storing keeps a surplus number from being written past the
        // array: with room for 2, "1 2 3" fails at the 3.
        if (!number || count == Count) return false;
        numbers[count++] = *number;
    }
    // Too few numbers fail here: "1 2" for three numbers leaves the count at 2.
    return count == Count;
}

/// A value that consists of consecutive floats.
template <class T>
constexpr ValueType Floats(const char* name) {
    // Derived from the size, so T must consist of floats and nothing else: 12 bytes make 3
    // channels.
    constexpr int kCount = sizeof(T) / sizeof(float);
    return {
        name,
        [](void* value, std::string_view text, TemplateReader&) {
            // Parsed into a local array first, so that bad text leaves the value as it was.
            float numbers[kCount];
            if (!ParseNumbers(text, numbers)) return false;
            std::copy_n(numbers, kCount, static_cast<float*>(value));
            return true;
        },
        nullptr,
        &values::CopyValue<T>,
        kCount,
        [](const void* value, int channel) { return static_cast<const float*>(value)[channel]; },
        [](void* value, int channel, float number) {
            static_cast<float*>(value)[channel] = number;
        }};
}

constexpr int kNoChannels = 0;

}  // namespace

// Animated through a single channel that reads as 1 or 0. When written, a number from 0.5 upwards
// means true, so a blend from 0 to 1 switches halfway. Text that cannot be parsed leaves the value
// unchanged.
constinit const ValueType kBoolType{
    "truth value",
    [](void* value, std::string_view text, TemplateReader&) {
        const auto parsed = ParseBool(text);
        if (parsed) *static_cast<bool*>(value) = *parsed;
        return parsed.has_value();
    },
    nullptr,
    &values::CopyValue<bool>,
    1,
    [](const void* value, int) { return *static_cast<const bool*>(value) ? 1.0f : 0.0f; },
    [](void* value, int, float number) { *static_cast<bool*>(value) = number >= 0.5f; }};

// Accepts any text, including none, so parsing cannot fail. Without channels there is nothing to
// animate.
constinit const ValueType kTextType{"text",
                                    [](void* value, std::string_view text, TemplateReader&) {
                                        *static_cast<std::string*>(value) = text;
                                        return true;
                                    },
                                    nullptr,
                                    &values::CopyValue<std::string>,
                                    kNoChannels,
                                    nullptr,
                                    nullptr};

constinit const ValueType kFloatType = Floats<float>("number");
constinit const ValueType kVec2Type = Floats<Vec2>("vector of 2 numbers");
constinit const ValueType kVec3Type = Floats<Vec3>("vector of 3 numbers");
constinit const ValueType kVec4Type = Floats<Vec4>("vector of 4 numbers");
constinit const ValueType kRectType = Floats<Rect>("rectangle");

// Copies and animates like other groups of floats. Only the parser is replaced, as colours have
// their own notation.
constinit const ValueType kColourType = [] {
    ValueType type = Floats<Colour>("colour");
    type.parse = [](void* value, std::string_view text, TemplateReader&) {
        const auto parsed = Colour::Parse(text);
        if (parsed) *static_cast<Colour*>(value) = *parsed;
        return parsed.has_value();
    };
    return type;
}();

/// Written as Euler angles. Not animatable, as x, y, z and w cannot be changed separately.
constinit const ValueType kRotationType{"rotation",
                                        [](void* value, std::string_view text, TemplateReader&) {
                                            // All three angles are required: "0 90" is refused and
                                            // the old rotation stays.
                                            float degrees[3];
                                            if (!ParseNumbers(text, degrees)) return false;
                                            *static_cast<Rotation*>(value) = Rotation::FromEuler(
                                                degrees[0], degrees[1], degrees[2]);
                                            return true;
                                        },
                                        nullptr,
                                        &values::CopyValue<Rotation>,
                                        kNoChannels,
                                        nullptr,
                                        nullptr};

constinit const ValueType kCurveType{"curve",
                                     [](void* value, std::string_view text, TemplateReader&) {
                                         return Curve::Parse(text, *static_cast<Curve*>(value));
                                     },
                                     nullptr,
                                     &values::CopyValue<Curve>,
                                     kNoChannels,
                                     nullptr,
                                     nullptr};

// Reading and copying both go through a second party, since an address from the source tree would
// be wrong in another one. The reader is given the name and a function that stores the object, and
// the copy asks the map for the counterpart of the target.
constinit const ValueType kObjectRefType{
    "reference",
    [](void* value, std::string_view text, TemplateReader& reader) {
        // An empty reference is valid and leaves the field as it is.
        if (text.empty()) return true;
        if (text.front() != '@') return false;
        // For "@Door" the reader receives "Door". It also receives the address of the field, which
        // must therefore stay in place until the function has run.
        reader.AddReference(value, text.substr(1), [](void* ref, Object* object) {
            *static_cast<Ref<Object>*>(ref) = object;
            return true;
        });
        return true;
    },
    nullptr,
    [](void* to, const void* from, const CopyMap& map) {
        // Target() is null for a destroyed object too, so the copy of a dead reference is a null
        // one and the map is not asked.
        Referable* target = static_cast<const Ref<Object>*>(from)->Target();
        *static_cast<Ref<Object>*>(to) =
            static_cast<Object*>(target ? map.Translate(target) : nullptr);
    },
    kNoChannels,
    nullptr,
    nullptr};

Referable* Translated(Referable* target, const CopyMap& map) {
    return map.Translate(target);
}

// Offers the components to `take` in their order and stops at the first one it accepts, so with
// several matches the earliest wins. False means that none was accepted and `ref` was not
// resolved.
bool ResolveComponent(Object* object, bool (*take)(Component* component, void* ref), void* ref) {
    for (const auto& component : object->Components())
        if (take(component.get(), ref)) return true;
    return false;
}

// Counts the siblings that share the name of this element, itself included, but only for the first
// of them. Three entries give 3, 0 and 0, so a caller that visits them all can reserve space once.
int CountEntries(const pugi::xml_node& element) {
    const char* name = element.name();
    if (element.parent().child(name) != element) return 0;
    const auto entries = element.parent().children(name);
    return static_cast<int>(std::distance(entries.begin(), entries.end()));
}

void ReadElement(const ValueType& type, void* value, const pugi::xml_node& element,
                 TemplateReader& reader) {
    // Set before the value is read, so that errors found on the way refer to this element.
    reader.SetErrorPosition(element);
    // A type with its own `read` gets the whole element with its children. The others see only the
    // text, which is an empty string if the element has none.
    if (type.read)
        type.read(value, element, reader);
    else if (!type.parse(value, element.text().get(), reader))
        reader.Fail(Format("{0} takes a {1}, not \"{2}\"", element.name(), type.name,
                           element.text().get()));
}

// Fills a record from the attributes of an element and then from its child elements. A field given
// both ways is thus read from the child last. `value` must point to an instance of the class that
// `record` describes, as the field addresses are computed from it.
void ReadRecord(const ClassInfo& record, void* value, const pugi::xml_node& element,
                TemplateReader& reader) {
    const auto find = [&](const char* name) {
        const FieldInfo* field = record.Field(name);
        if (!field) reader.Fail(Format("{0} has no field {1}", element.name(), name));
        return field;
    };
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        const FieldInfo* field = find(attribute.name());
        if (!field) continue;
        // A type without `parse` cannot be written as an attribute and gets the same error as bad
        // text.
        if (!field->type->parse ||
            !field->type->parse(field->AddressIn(value), attribute.value(), reader))
            reader.Fail(Format("{0} takes a {1}, not \"{2}\"", field->name, field->type->name,
                               attribute.value()));
    }
    for (const pugi::xml_node& child : element.children()) {
        // Comments and plain text between the elements are children as well, and name no field.
        if (child.type() != pugi::node_element) continue;
        if (const FieldInfo* field = find(child.name()))
            ReadElement(*field->type, field->AddressIn(value), child, reader);
    }
}

// Both addresses must belong to instances of `type`. References are translated while copying, so
// the map has to be complete before the first call; TreeCopy creates all objects and components
// beforehand for this reason.
void CopyFields(const ClassInfo& type, void* to, const void* from, const CopyMap& map) {
    // The cast only serves AddressIn(); the copy functions take the source as const again.
    for (const FieldInfo& field : type.fields)
        field.type->copy(field.AddressIn(to), field.AddressIn(const_cast<void*>(from)), map);
}

}  // namespace engine
