#pragma once

#include <concepts>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

/// The names of an enumeration's values. Each enumeration that is printed or read by name has one
/// such table, declared right after the enumeration and found by its type:
///
///     enum class Team : int32_t { Left, Right };
///     const engine::EnumNames& NamesOf(Team);
///
///     const engine::EnumNames& NamesOf(Team) {
///         static const engine::EnumNames names{{{"Left", 0}, {"Right", 1}}};
///         return names;
///     }
struct EnumNames {
    std::vector<std::pair<std::string_view, int>> values;

    /// Null when no value has this name. Case-sensitive.
    const int* Find(std::string_view name) const;
    /// Empty when the value has no name.
    std::string_view NameOf(int value) const;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
    { NamesOf(value) } -> std::same_as<const EnumNames&>;
};

template <class E>
const EnumNames& NamesOf() {
    return NamesOf(E{});
}

}  // namespace engine
