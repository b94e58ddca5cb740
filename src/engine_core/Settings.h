#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Small values that are kept between runs, by exact key. A change is saved before the call returns
/// or, when made within a frame, at the end of that frame. A key holds a value of one type; reading
/// it as another type returns the default. Clients of one player that run at the same time keep
/// each other's changes, and read them at their next start.
class Settings {
  public:
    /// Batches changes: they are saved together when the last Batch is destroyed.
    class Batch {
      public:
        Batch();
        ~Batch();
        Batch(const Batch&) = delete;
    };

    static int GetInt(std::string_view key, int byDefault = 0);
    static float GetFloat(std::string_view key, float byDefault = 0);
    static std::string GetText(std::string_view key, std::string_view byDefault = {});
    static bool Has(std::string_view key);

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    /// Discards the values in memory; the next call reads the file again.
    static void Reload();
};

}  // namespace engine
