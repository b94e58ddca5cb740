#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Small values that outlive the program, by exact key. A change is on the disk when the call
/// returns, or at the end of the frame. A key holds one kind of value at a time; asked for another,
/// it answers the default.
class Settings {
  public:
    /// While one lives, changes wait, and are then written at once.
    class Together {
      public:
        Together();
        ~Together();
        Together(const Together&) = delete;
    };

    static int GetInt(std::string_view key, int byDefault = 0);
    static float GetFloat(std::string_view key, float byDefault = 0);
    static std::string GetText(std::string_view key, std::string_view byDefault = {});
    static bool Has(std::string_view key);

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    /// Forgets what is in memory; the next call reads the file again.
    static void Reload();
};

}  // namespace engine
