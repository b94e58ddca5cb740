#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <type_traits>

/// Where a window is drawn: one canvas each, from back to front.
enum class UICanvasLayer : int32_t { BK, Model, Mainmenu, Info, Dialog, Loading, Guide, Special };

/// What closing a window and changing the scene leave of it.
enum class UIMemoryUsage : int32_t {
    Normal,            // nothing
    UltimatePremium,   // it is hidden, and lives as long as the game
    InscenePremium,    // it is hidden until the scene changes
    ReusePrioritized,  // the same
};

/// The name of a window, as UIManager takes it. One that comes from data is logged when there is no
/// such window. One that stands in the code is looked up by the compiler, so that a source that
/// names a window includes UIWindowRegistry.h.
class UIWindowName {
  public:
    /// None.
    constexpr UIWindowName() = default;
    template <size_t Size>
    consteval UIWindowName(const char (&name)[Size]);
    /// May be kept, unless there is no such window.
    template <std::convertible_to<std::string_view> Text>
    requires(!std::is_array_v<Text>) UIWindowName(const Text& name) : m_Name(Registered(name)) {}

    constexpr operator std::string_view() const { return m_Name; }
    friend constexpr bool operator==(UIWindowName a, std::string_view b) { return a.m_Name == b; }

  private:
    /// The same name where the registry has it, which outlives `name`.
    static std::string_view Registered(std::string_view name);

    std::string_view m_Name;
};
