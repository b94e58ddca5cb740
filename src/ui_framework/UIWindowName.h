#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <type_traits>

/// The canvas that a window is drawn on, from back to front.
enum class UICanvasLayer : int32_t { BK, Model, Mainmenu, Info, Dialog, Loading, Guide, Special };

/// What happens to a window when it is closed or the scene changes.
enum class UIMemoryUsage : int32_t {
    Normal,            // destroyed
    UltimatePremium,   // hidden, and kept as long as the game runs
    InscenePremium,    // hidden when closed, destroyed when the scene changes
    ReusePrioritized,  // the same as InscenePremium
};

/// The name of a window, as a parameter of UIManager. Names in the code are checked at compile
/// time, so a source that names a window must include UIWindowRegistry.h. Unknown names that come
/// from data are logged.
class UIWindowName {
  public:
    /// No window.
    constexpr UIWindowName() = default;
    template <size_t Size>
    consteval UIWindowName(const char (&name)[Size]);
    /// Stays valid when `name` is gone, unless there is no such window.
    template <std::convertible_to<std::string_view> Text>
    requires(!std::is_array_v<Text>) UIWindowName(const Text& name) : m_Name(Registered(name)) {}

    constexpr operator std::string_view() const { return m_Name; }
    friend constexpr bool operator==(UIWindowName a, std::string_view b) { return a.m_Name == b; }

  private:
    /// Returns the registry's copy of the name, which outlives `name`; `name` itself if unknown.
    static std::string_view Registered(std::string_view name);

    std::string_view m_Name;
};
