/*
 * Chooses at compile time the table of functions that parses, reads, copies and animates a field's
 * values. ValueTypeOf returns a shared table for plain types and otherwise instantiates a template
 * that builds one; lists and records look up the types inside them in turn, so types can be
 * nested. The functions cast void pointers back, so a table must only be used with values of its
 * own type. References are registered while reading and filled in later through the field's
 * address.
 */
#pragma once

// How field types are read, copied and animated; included by Values.h.

#include <concepts>
#include <utility>

#include "engine/assets/TemplateReader.h"
#include "engine_core/Parse.h"

namespace engine {

class Curve;

// Plain types, defined in ValueTypes.cpp.
extern const ValueType kBoolType, kFloatType, kTextType, kVec2Type, kVec3Type, kVec4Type,
    kColourType, kRectType, kCurveType, kRotationType, kObjectRefType;

void ReadElement(const ValueType& type, void* value, const pugi::xml_node& element,
                 TemplateReader& reader);
/// Returns the number of entries for the first element of a list, and 0 for the others.
int CountEntries(const pugi::xml_node& element);
void ReadRecord(const ClassInfo& record, void* value, const pugi::xml_node& element,
                TemplateReader& reader);
void CopyFields(const ClassInfo& type, void* to, const void* from, const CopyMap& map);
template <class T>
ClassInfo& ClassOf();
/// Returns the target's copy if it is in the copied tree, otherwise the target itself.
Referable* Translated(Referable* target, const CopyMap& map);
bool ResolveComponent(Object* object, bool (*take)(Component* component, void* ref), void* ref);

namespace values {

template <class T>
struct IsRef : std::false_type {};
// Target exists only in this specialisation, so ValueTypeOf names it in a branch that is
// instantiated only when value is true.
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {
    using Element = T;
};

// Ignores the map, so it suits only values that hold no reference into the copied tree.
template <class T>
void CopyValue(void* to, const void* from, const CopyMap&) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
const ValueType& Integer() {
    // The lambdas capture nothing, so they convert to function pointers and the table can be a
    // constant. Animating cuts off the fraction: 2.9 is stored as 2.
    static constexpr ValueType type{
        "number",
        [](void* value, std::string_view text, TemplateReader&) {
            const auto number = ParseLong(text);
            // Rejects a number that T cannot hold instead of wrapping it: for uint8_t, 255 passes,
            // while 256 and -1 fail and leave the field unchanged.
            if (!number || !std::in_range<T>(*number)) return false;
            *static_cast<T*>(value) = static_cast<T>(*number);
            return true;
        },
        nullptr,
        &CopyValue<T>,
        1,
        [](const void* value, int) { return static_cast<float>(*static_cast<const T*>(value)); },
        [](void* value, int, float number) { *static_cast<T*>(value) = static_cast<T>(number); }};
    return type;
}

template <class E>
const ValueType& Enumeration() {
    // With 0 channels, get and set are null, so callers must look at channels before calling them.
    static constexpr ValueType type{"name",
                                    [](void* value, std::string_view text, TemplateReader&) {
                                        const int* number = NamesOf<E>().Find(text);
                                        if (number)
                                            *static_cast<E*>(value) = static_cast<E>(*number);
                                        return number != nullptr;
                                    },
                                    nullptr,
                                    &CopyValue<E>,
                                    0,
                                    nullptr,
                                    nullptr};
    return type;
}

template <class T>
const ValueType& ComponentReference() {
    static constexpr ValueType type{
        "reference",
        [](void* value, std::string_view text, TemplateReader& reader) {
            // Empty text is valid and leaves the reference as it is. This check comes first
            // because front() needs a character.
            if (text.empty()) return true;
            if (text.front() != '@') return false;
            // For @door, the name door is registered with the field's address. The function
            // captures nothing, so that address comes back to it as ref.
            reader.AddReference(value, text.substr(1), [](void* ref, Object* object) {
                return ResolveComponent(
                    object,
                    [](Component* component, void* into) {
                        // The cast gives null for a component of another type; the field is then
                        // left alone.
                        T* typed = dynamic_cast<T*>(component);
                        if (typed) *static_cast<Ref<T>*>(into) = typed;
                        return typed != nullptr;
                    },
                    ref);
            });
            return true;
        },
        nullptr,
        [](void* to, const void* from, const CopyMap& map) {
            // A reference into the copied tree must lead to the copy, or the new object would use
            // the original's parts. Translated returns the base type, hence the cast.
            Referable* target = static_cast<const Ref<T>*>(from)->Target();
            *static_cast<Ref<T>*>(to) =
                target ? dynamic_cast<T*>(Translated(target, map)) : nullptr;
        },
        0,
        nullptr,
        nullptr};
    return type;
}

template <class T>
const ValueType& AssetReference() {
    static constexpr ValueType type{"matching asset",
                                    [](void* value, std::string_view text, TemplateReader& reader) {
                                        if (text.empty()) return true;
                                        // The result is stored even if it is null, so a failed
                                        // load leaves the field empty, not unchanged.
                                        auto asset = AssetAs<T>(reader.LoadAsset(text));
                                        *static_cast<std::shared_ptr<T>*>(value) = asset;
                                        return asset != nullptr;
                                    },
                                    nullptr,
                                    &CopyValue<std::shared_ptr<T>>,
                                    0,
                                    nullptr,
                                    nullptr};
    return type;
}

/// Each child element with the field's name is one entry.
template <class T>
const ValueType& List() {
    static constexpr ValueType type{
        "list",
        nullptr,
        [](void* value, const pugi::xml_node& element, TemplateReader& reader) {
            auto& list = *static_cast<std::vector<T>*>(value);
            // References are resolved later, by the address of the field, so entries must not move.
            if (const int count = CountEntries(element)) {
                // The first entry drops any default entries; later ones, with a count of 0,
                // append. With three entries, the first call reserves three places, so the next
                // two calls do not reallocate.
                list.clear();
                list.reserve(static_cast<size_t>(count));
            }
            ReadElement(ValueTypeOf<T>(), &list.emplace_back(), element, reader);
        },
        [](void* to, const void* from, const CopyMap& map) {
            const auto& source = *static_cast<const std::vector<T>*>(from);
            auto& list = *static_cast<std::vector<T>*>(to);
            // Clearing makes resize create fresh elements instead of keeping old ones. The two
            // lists must be different objects, or this would empty the source too.
            list.clear();
            list.resize(source.size());
            for (size_t i = 0; i < source.size(); ++i)
                ValueTypeOf<T>().copy(&list[i], &source[i], map);
        },
        0,
        nullptr,
        nullptr};
    return type;
}

/// A plain struct with its own Describe().
template <class T>
const ValueType& Record() {
    static constexpr ValueType type{
        "record",
        nullptr,
        [](void* value, const pugi::xml_node& element, TemplateReader& reader) {
            ReadRecord(ClassOf<T>(), value, element, reader);
        },
        [](void* to, const void* from, const CopyMap& map) {
            CopyFields(ClassOf<T>(), to, from, map);
        },
        0,
        nullptr,
        nullptr};
    return type;
}

}  // namespace values

template <class T>
const ValueType& ValueTypeOf() {
    // The order matters: bool is also integral, and Ref<Object> would also match IsRef and be
    // taken for a component. A type that matches no test becomes a record, so it needs a ClassOf.
    // For example, std::vector<int> gives List<int>, whose entries use Integer<int>.
    if constexpr (std::same_as<T, bool>)
        return kBoolType;
    else if constexpr (std::same_as<T, float>)
        return kFloatType;
    else if constexpr (std::integral<T>)
        return values::Integer<T>();
    else if constexpr (std::is_enum_v<T>)
        return values::Enumeration<T>();
    else if constexpr (std::same_as<T, std::string>)
        return kTextType;
    else if constexpr (std::same_as<T, Vec2>)
        return kVec2Type;
    else if constexpr (std::same_as<T, Vec3>)
        return kVec3Type;
    else if constexpr (std::same_as<T, Vec4>)
        return kVec4Type;
    else if constexpr (std::same_as<T, Colour>)
        return kColourType;
    else if constexpr (std::same_as<T, Rect>)
        return kRectType;
    else if constexpr (std::same_as<T, Curve>)
        return kCurveType;
    else if constexpr (std::same_as<T, Rotation>)
        return kRotationType;
    else if constexpr (std::same_as<T, Ref<Object>>)
        return kObjectRefType;
    else if constexpr (values::IsRef<T>::value)
        return values::ComponentReference<typename values::IsRef<T>::Target>();
    else if constexpr (values::IsShared<T>::value)
        return values::AssetReference<typename values::IsShared<T>::Target>();
    else if constexpr (requires { T::FieldType(); })  // the class defines its own
        return T::FieldType();
    else if constexpr (values::IsList<T>::value)
        return values::List<typename values::IsList<T>::Element>();
    else
        return values::Record<T>();
}

}  // namespace engine
