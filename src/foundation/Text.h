#pragma once

#include <string>
#include <string_view>

#include "engine_core/Format.h"

using engine::Format;

namespace UtilityTools {

/// For formats that may be null: logs an error and returns an empty text.
class Text {
  public:
    template <class... Args>
    static std::string Format(const char* format, const Args&... args) {
        return format ? engine::Format(format, args...) : WithoutFormat();
    }
    template <class... Args>
    static std::string Format(std::string_view format, const Args&... args) {
        return engine::Format(format, args...);
    }

  private:
    static std::string WithoutFormat();
};

}  // namespace UtilityTools

/// A shared buffer for building a text in several steps. Begin() returns a number with which Get()
/// retrieves the text, unless another Begin() has started a new one. Main thread only.
class StringCombine {
  public:
    static int Begin();
    static void Append(std::string_view str);
    /// Null before the first Begin().
    static std::string* Builder();
    /// "字符串异常" when another text has been started since.
    static std::string Get(int iSeq);

    template <class... Args>
    static std::string StrFormat(std::string_view format, const Args&... items) {
        Begin();
        StrFormatInMem(format, items...);
        return *Builder();
    }
    template <class... Args>
    static void StrFormatInMem(std::string_view format, const Args&... items) {
        Append(engine::Format(format, items...));
    }
    template <class... Texts>
    static std::string StrCat(const Texts&... texts) {
        Begin();
        StrCatInMem(texts...);
        return *Builder();
    }
    template <class... Texts>
    static void StrCatInMem(const Texts&... texts) {
        const engine::FormatArg list[] = {engine::FormatArg(texts)...};
        for (const engine::FormatArg& text : list)
            if (Builder()) text.AppendTo(*Builder(), {});
    }
};

class StringHelper {
  public:
    /// The text of a fixed-width UTF-8 field, up to the first zero byte or the end. Invalid bytes
    /// are replaced with the replacement character.
    static std::string GetString(std::string_view src);
};
