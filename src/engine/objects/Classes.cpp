#include "engine/objects/Classes.h"

#include "engine/core/Console.h"

namespace engine {
namespace {

/// The last one of a name counts: a class may register a field of its base again.
template <class Entries, class NameOf>
auto FindLast(const Entries& entries, std::string_view name, NameOf nameOf) {
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
        if (nameOf(*entry) == name) return &*entry;
    return static_cast<decltype(&*entries.rbegin())>(nullptr);
}

}  // namespace

const FieldInfo* ClassInfo::Field(std::string_view field) const {
    return FindLast(fields, field,
                    [](const FieldInfo& info) { return std::string_view(info.name); });
}

const std::function<void(Component*)>* ClassInfo::Method(std::string_view method) const {
    const auto* found =
        FindLast(methods, method, [](const auto& entry) { return std::string_view(entry.first); });
    return found ? &found->second : nullptr;
}

Classes& Classes::Get() {
    static auto* const classes = new Classes;
    return *classes;
}

const ClassInfo* Classes::Find(std::string_view name) const {
    const auto found = m_ByName.find(std::string(name));
    return found == m_ByName.end() ? nullptr : found->second;
}

void Classes::Add(const ClassInfo& info) {
    const auto [entry, isNew] = m_ByName.emplace(info.name, &info);
    if (!isNew && entry->second != &info)
        Console::Error("two component classes are called {0}; the first one counts", info.name);
}

}  // namespace engine
