#include "engine_core/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

#include "engine_core/Utf8.h"

namespace engine {
namespace {

/// Larger widths and digit counts only occur in broken or hostile texts.
constexpr int kMaxDigits = 99;

/// A number in decimal digits: 0.d1d2d3... times ten to the power of `point`.
struct Decimal {
    char digits[24];
    int count = 0;
    int point = 0;
    bool negative = false;

    static Decimal FromInteger(uint64_t magnitude, bool negative) {
        Decimal number;
        number.negative = negative;
        number.count = static_cast<int>(
            std::to_chars(number.digits, std::end(number.digits), magnitude).ptr - number.digits);
        number.point = number.count;
        return number;
    }

    /// `text` as std::to_chars writes it in the scientific form: "1.25e+03".
    static Decimal FromScientific(std::string_view text, bool negative) {
        Decimal number;
        number.negative = negative;
        const size_t e = text.find('e');
        for (const char c : text.substr(0, e))
            if (c != '.') number.digits[number.count++] = c;
        std::string_view exponent = text.substr(e + 1);
        if (exponent.starts_with('+')) exponent.remove_prefix(1);
        std::from_chars(exponent.data(), exponent.data() + exponent.size(), number.point);
        ++number.point;
        while (number.count > 1 && number.digits[number.count - 1] == '0') --number.count;
        return number;
    }

    char DigitAt(int index) const { return index >= 0 && index < count ? digits[index] : '0'; }

    /// Rounds halves away from zero, so that 1.05 becomes 1.1 as players expect.
    void RoundTo(int decimals) {
        const int kept = point + decimals;
        if (kept >= count) return;
        const bool up = kept >= 0 && digits[kept] >= '5';
        count = std::max(kept, 0);
        if (up) Increment();
        if (count == 0) *this = FromInteger(0, false);
    }

  private:
    /// Adds one to the last digit.
    void Increment() {
        while (count > 0 && digits[count - 1] == '9') --count;
        if (count > 0) {
            ++digits[count - 1];
            return;
        }
        digits[count++] = '1';
        ++point;
    }
};

void AppendPositional(std::string& out, const Decimal& number, int decimals, bool grouped) {
    if (number.negative) out += '-';
    const int integerDigits = std::max(number.point, 1);
    const int lead = integerDigits - number.point;  // zeros before the first digit
    for (int i = 0; i < integerDigits; ++i) {
        if (grouped && i > 0 && (integerDigits - i) % 3 == 0) out += ',';
        out += number.DigitAt(i - lead);
    }
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += number.DigitAt(number.point + i);
}

/// The default form: as short as possible, with an exponent only for very large or small numbers.
void AppendPlain(std::string& out, const Decimal& number) {
    if (number.point > -4 && number.point <= 15) {
        AppendPositional(out, number, std::max(number.count - number.point, 0), false);
        return;
    }
    Decimal mantissa = number;
    mantissa.point = 1;
    AppendPositional(out, mantissa, mantissa.count - 1, false);
    const int exponent = number.point - 1;
    out += exponent < 0 ? "E-" : "E+";
    if (std::abs(exponent) < 10) out += '0';
    out += std::to_string(std::abs(exponent));
}

/// With `significant` digits; 0: as many as needed to tell the value from its neighbours.
template <class T>
Decimal FromReal(T value, int significant) {
    const bool negative = value < 0;
    const T magnitude = std::abs(value);
    if (magnitude < T(1e15) && magnitude == std::trunc(magnitude))
        return Decimal::FromInteger(static_cast<uint64_t>(magnitude), negative);
    char text[40];
    const auto end =
        significant ? std::to_chars(text, std::end(text), magnitude, std::chars_format::scientific,
                                    significant - 1)
                    : std::to_chars(text, std::end(text), magnitude, std::chars_format::scientific);
    return Decimal::FromScientific({text, end.ptr}, negative);
}

struct Specifier {
    char letter = 0;
    int digits = -1;
};

/// Reads a letter and an optional number of digits. An empty text is valid, too.
bool ReadSpecifier(std::string_view text, Specifier& specifier) {
    if (text.empty()) return true;
    specifier.letter = text[0];
    text.remove_prefix(1);
    if (text.empty()) return true;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, specifier.digits);
    return error == std::errc() && stop == end && specifier.digits >= 0 &&
           specifier.digits <= kMaxDigits;
}

void AppendPadded(std::string& out, std::string_view digits, int minDigits) {
    const int missing = minDigits - static_cast<int>(digits.size());
    if (missing > 0) out.append(static_cast<size_t>(missing), '0');
    out += digits;
}

bool AppendInteger(std::string& out, uint64_t value, bool isSigned, int size, Specifier specifier) {
    const bool negative = isSigned && static_cast<int64_t>(value) < 0;
    const uint64_t magnitude = negative ? 0 - value : value;
    char digits[24];
    switch (specifier.letter) {
        case 0:
        case 'D':
        case 'd': {
            const auto end = std::to_chars(digits, std::end(digits), magnitude).ptr;
            if (negative) out += '-';
            AppendPadded(out, {digits, end}, specifier.digits);
            return true;
        }
        case 'X':
        case 'x': {
            if (size < 8) value &= (uint64_t{1} << size * 8) - 1;
            const auto end = std::to_chars(digits, std::end(digits), value, 16).ptr;
            if (specifier.letter == 'X')
                std::transform(digits, end, digits,
                               [](char c) { return c >= 'a' ? static_cast<char>(c - 32) : c; });
            AppendPadded(out, {digits, end}, specifier.digits);
            return true;
        }
        default:
            return false;
    }
}

/// Handles F and N; false for any other letter.
bool AppendFixed(std::string& out, Decimal number, Specifier specifier) {
    const char letter = static_cast<char>(specifier.letter | 0x20);
    if (letter != 'f' && letter != 'n') return false;
    const int decimals = specifier.digits < 0 ? 2 : specifier.digits;
    number.RoundTo(decimals);
    AppendPositional(out, number, decimals, letter == 'n');
    return true;
}

bool AppendReal(std::string& out, double value, bool isFloat, Specifier specifier) {
    if (!std::isfinite(value)) {
        out += std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
        return true;
    }
    const auto digits = [&](int ofFloat, int ofDouble) {
        return isFloat ? FromReal(static_cast<float>(value), ofFloat) : FromReal(value, ofDouble);
    };
    if (specifier.letter) return AppendFixed(out, digits(0, 0), specifier);
    // Fewer digits than the type can hold, so that 0.1 + 0.2 is printed as 0.3.
    AppendPlain(out, digits(7, 15));
    return true;
}

/// A parsed placeholder.
struct Placeholder {
    int index = 0;
    int width = 0;  // negative: padded on the right
    std::string_view specifier;
    size_t length = 0;  // braces included
};

bool ReadNumber(std::string_view& text, int& number) {
    const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc()) return false;
    text.remove_prefix(static_cast<size_t>(stop - text.data()));
    return true;
}

/// `text` starts with the opening brace.
bool ReadPlaceholder(std::string_view text, Placeholder& found) {
    const size_t end = text.find('}');
    if (end == std::string_view::npos) return false;
    found.length = end + 1;
    std::string_view inner = text.substr(1, end - 1);
    if (!ReadNumber(inner, found.index) || found.index < 0) return false;
    if (inner.starts_with(',')) {
        inner.remove_prefix(1);
        inner.remove_prefix(std::min(inner.find_first_not_of(' '), inner.size()));
        if (!ReadNumber(inner, found.width) || std::abs(found.width) > kMaxDigits) return false;
    }
    if (inner.empty()) return true;
    found.specifier = inner.substr(1);
    return inner[0] == ':';
}

bool AppendPlaceholder(std::string& out, const Placeholder& found, const FormatArg& arg) {
    const size_t start = out.size();
    if (!arg.AppendTo(out, found.specifier)) {
        out.resize(start);
        return false;
    }
    if (found.width == 0) return true;
    const int missing =
        std::abs(found.width) - CountCharacters(std::string_view(out).substr(start));
    if (missing > 0)
        out.insert(found.width > 0 ? start : out.size(), static_cast<size_t>(missing), ' ');
    return true;
}

}  // namespace

bool FormatArg::AppendTo(std::string& out, std::string_view text) const {
    if (m_Kind == Kind::Text) {
        out.append(m_Text, m_Length);
        return true;
    }
    if (m_Kind == Kind::Object) {
        out += m_ToString(m_Object);
        return true;
    }
    Specifier specifier;
    if (!ReadSpecifier(text, specifier)) return false;
    if (m_Kind == Kind::Real) return AppendReal(out, m_Real, m_Size == 4, specifier);

    const bool isSigned = m_Kind == Kind::Signed;
    if (m_Names && !specifier.letter) {
        const std::string_view name = m_Names->NameOf(static_cast<int>(m_Integer));
        out += name;
        if (!name.empty()) return true;
    }
    if (AppendInteger(out, m_Integer, isSigned, m_Size, specifier)) return true;
    const bool negative = isSigned && static_cast<int64_t>(m_Integer) < 0;
    return AppendFixed(out, Decimal::FromInteger(negative ? 0 - m_Integer : m_Integer, negative),
                       specifier);
}

int AppendFormat(std::string& out, std::string_view format, const FormatArg* args, int count) {
    out.reserve(out.size() + format.size() + 32 * static_cast<size_t>(count));
    int replaced = 0;
    while (!format.empty()) {
        const auto isBrace = [](char c) { return c == '{' || c == '}'; };
        const size_t brace =
            static_cast<size_t>(std::ranges::find_if(format, isBrace) - format.begin());
        out += format.substr(0, brace);
        format.remove_prefix(brace);
        if (format.empty()) break;

        Placeholder found;
        if (format.size() > 1 && format[1] == format[0]) {
            out += format[0];
            format.remove_prefix(2);
        } else if (format[0] == '{' && ReadPlaceholder(format, found)) {
            if (found.index < count && AppendPlaceholder(out, found, args[found.index]))
                ++replaced;
            else
                out += format.substr(0, found.length);
            format.remove_prefix(found.length);
        } else {
            out += format[0];
            format.remove_prefix(1);
        }
    }
    return replaced;
}

std::string FormatOrJoin(std::string_view text, const FormatArg* args, int count) {
    std::string line;
    if (count > 0 && AppendFormat(line, text, args, count) > 0) return line;
    line = text;
    for (int i = 0; i < count; ++i) args[i].AppendTo(line, {});
    return line;
}

}  // namespace engine
