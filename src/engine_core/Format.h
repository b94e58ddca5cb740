#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "engine_core/EnumNames.h"

namespace engine {

/// One argument of Format(). Short-lived: it refers to texts and objects without copying them.
class FormatArg {
  public:
    template <class T>
    FormatArg(const T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            SetText(value ? "True" : "False");
        } else if constexpr (std::is_same_v<T, char>) {
            SetText({&value, 1});
        } else if constexpr (std::is_enum_v<T>) {
            SetInteger(static_cast<std::underlying_type_t<T>>(value));
            if constexpr (NamedEnum<T>) m_Names = &NamesOf(value);
        } else if constexpr (std::is_integral_v<T>) {
            SetInteger(value);
        } else if constexpr (std::is_floating_point_v<T>) {
            m_Kind = Kind::Real;
            m_Size = sizeof(T);
            m_Real = static_cast<double>(value);
        } else if constexpr (std::is_array_v<T>) {  // the final zero may be missing
            const std::string_view field(value, std::extent_v<T>);
            SetText(field.substr(0, field.find('\0')));
        } else if constexpr (std::is_convertible_v<const T&, const char*>) {
            const char* text = value;
            SetText(text ? std::string_view(text) : std::string_view());
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            SetText(value);
        } else {
            static_assert(
                requires { value.ToString(); }, "has no text: give it a ToString()");
            m_Kind = Kind::Object;
            m_Object = &value;
            m_ToString = [](const void* object) -> std::string {
                return static_cast<const T*>(object)->ToString();
            };
        }
    }

    /// Appends the value, formatted by the specifier after the colon. False when the specifier does
    /// not fit the value.
    bool AppendTo(std::string& out, std::string_view specifier) const;

  private:
    enum class Kind : unsigned char { Signed, Unsigned, Real, Text, Object };

    void SetText(std::string_view text) {
        m_Kind = Kind::Text;
        m_Text = text.data();
        m_Length = text.size();
    }
    template <class T>
    void SetInteger(T value) {
        m_Kind = std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned;
        m_Size = sizeof(T);
        m_Integer = static_cast<unsigned long long>(value);
    }

    Kind m_Kind;
    unsigned char m_Size = 0;
    union {
        unsigned long long m_Integer;
        double m_Real;
        const char* m_Text;
        const void* m_Object;
    };
    union {
        const EnumNames* m_Names = nullptr;
        size_t m_Length;
        std::string (*m_ToString)(const void*);
    };
};

/// Appends `format` with its placeholders replaced; returns how many were replaced.
int AppendFormat(std::string& out, std::string_view format, const FormatArg* args, int count);

/// Formats all texts: logs, labels and texts from servers. Placeholders: "{0}", "{1,-8}", "{0:D2}".
/// Specifiers: D, X and x for integers (decimal and hexadecimal), followed by the minimum number of
/// digits; F, followed by the number of decimals; N, like F but with digit groups. "{{" and "}}"
/// stand for single braces.
///
/// The result does not depend on the device's locale. A placeholder that is malformed or has no
/// argument stays in the text; nothing throws.
template <class... Args>
std::string Format(std::string_view format, const Args&... args) {
    const FormatArg list[] = {FormatArg(args)..., FormatArg(0)};
    std::string text;
    AppendFormat(text, format, list, sizeof...(Args));
    return text;
}

/// Builds a log line. `text` is a format if it has a placeholder for any argument; otherwise the
/// arguments are appended to it.
std::string FormatOrJoin(std::string_view text, const FormatArg* args, int count);

}  // namespace engine
