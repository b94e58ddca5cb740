/*
 * Builds the description of each class and finds classes, fields and methods by name. MakeClass
 * creates a ClassInfo and lets the class fill it through Fields; Classes::Add then enters it in
 * the name table that Find searches. Base entries stand before a class's own and lookups start
 * from the end, so a derived class can replace a field or method of its base.
 */
#include "engine/objects/Classes.h"

#include <algorithm>
#include <map>

#include "engine_core/Console.h"

namespace engine {
namespace {

/// Returns the last entry with this name, as a class may register a field of its base again.
template <class Info>
const Info* FindLast(const std::vector<Info>& entries, std::string_view name) {
    const auto last = std::find_if(entries.rbegin(), entries.rend(),
                                   [name](const Info& entry) { return entry.name == name; });
    return last == entries.rend() ? nullptr : &*last;
}

// The transparent std::less<> lets Find look up a string_view without building a string.
std::map<std::string, const ClassInfo*, std::less<>>& ByName() {
    static auto* const byName = new std::map<std::string, const ClassInfo*, std::less<>>;
    return *byName;
}

}  // namespace

const FieldInfo* ClassInfo::Field(std::string_view field) const {
    return FindLast(fields, field);
}

const MethodInfo* ClassInfo::Method(std::string_view method) const {
    return FindLast(methods, method);
}

void Fields::Add(std::string_view name, const ValueType& type, AnyMember member,
                 void* (*find)(const AnyMember&, void*)) {
    m_Info.fields.push_back({std::string(name), &type, member, find});
}

void Fields::Add(std::string_view name, AnyMember member,
                 void (*call)(const AnyMember&, Component&)) {
    m_Info.methods.push_back({std::string(name), member, call});
}

void Fields::AddBase(const ClassInfo& base) {
    // Inserts at the front, so the result is the same whether Describe calls Base first or last.
    m_Info.fields.insert(m_Info.fields.begin(), base.fields.begin(), base.fields.end());
    m_Info.methods.insert(m_Info.methods.begin(), base.methods.begin(), base.methods.end());
    // An order of 0 counts as not set and takes over that of the base. Order(100) holds whether it
    // comes before or after Base.
    if (m_Info.order == 0) m_Info.order = base.order;
}

ClassInfo& MakeClass(const ClassTraits& traits) {
    auto& made = *new ClassInfo(traits);  // lives as long as the process
    Fields fields(made);
    if (traits.describe) traits.describe(fields);
    return made;
}

Classes& Classes::Get() {
    static Classes classes;
    return classes;
}

const ClassInfo* Classes::Find(std::string_view name) const {
    const auto found = ByName().find(name);
    return found == ByName().end() ? nullptr : found->second;
}

void Classes::Add(const ClassInfo& info) {
    // emplace leaves an existing entry alone. Adding the same ClassInfo again under its name is
    // silent; only a different class with that name is reported.
    const auto [entry, isNew] = ByName().emplace(info.name, &info);
    if (!isNew && entry->second != &info)
        Console::Error("two component classes are called {0}; the first one counts", info.name);
}

}  // namespace engine
