#include "tablebuild/Formula.h"

#include <charconv>

namespace rows {
namespace {

class Parser {
  public:
    Parser(const std::string& text, const std::function<int64_t(const std::string&)>& valueOf)
        : m_Text(text), m_ValueOf(valueOf) {}

    int64_t Run() {
        const int64_t value = Sum();
        if (m_At < m_Text.size()) Fail();
        return value;
    }

  private:
    [[noreturn]] void Fail() const {
        throw ValueError("'" + m_Text + "' is neither a number nor a formula");
    }

    char Next() const { return m_At < m_Text.size() ? m_Text[m_At] : '\0'; }

    int64_t Sum() {
        int64_t value = Product();
        while (Next() == '+' || Next() == '-') {
            const char sign = m_Text[m_At++];
            value = Apply(sign, value, Product());
        }
        return value;
    }

    int64_t Product() {
        int64_t value = Factor();
        while (Next() == '*' || Next() == '/') {
            const char sign = m_Text[m_At++];
            value = Apply(sign, value, Factor());
        }
        return value;
    }

    int64_t Apply(char sign, int64_t left, int64_t right) const {
        int64_t value = 0;
        bool tooLarge = false;
        if (sign == '+') tooLarge = __builtin_add_overflow(left, right, &value);
        if (sign == '-') tooLarge = __builtin_sub_overflow(left, right, &value);
        if (sign == '*') tooLarge = __builtin_mul_overflow(left, right, &value);
        if (sign == '/') {
            if (right == 0) throw ValueError("'" + m_Text + "' divides by 0");
            tooLarge = right == -1 && __builtin_sub_overflow(0, left, &value);
            if (right != -1) value = left / right;
        }
        if (tooLarge) throw ValueError("'" + m_Text + "' is too large");
        return value;
    }

    int64_t Factor() {
        if (Next() == '-') {
            ++m_At;
            return Apply('-', 0, Factor());
        }
        if (Next() == '(') {
            ++m_At;
            const int64_t value = Sum();
            if (Next() != ')') Fail();
            ++m_At;
            return value;
        }
        const size_t end = std::min(m_Text.find_first_of("+-*/()", m_At), m_Text.size());
        const std::string word = m_Text.substr(m_At, end - m_At);
        m_At = end;
        if (word.empty()) Fail();
        if (word[0] < '0' || word[0] > '9') return m_ValueOf(word);
        int64_t value = 0;
        const char* last = word.data() + word.size();
        const auto [stop, error] = std::from_chars(word.data(), last, value);
        if (error != std::errc() || stop != last) Fail();
        return value;
    }

    const std::string& m_Text;
    const std::function<int64_t(const std::string&)>& m_ValueOf;
    size_t m_At = 0;
};

}  // namespace

int64_t Evaluate(const std::string& formula,
                 const std::function<int64_t(const std::string&)>& valueOf) {
    return Parser(formula, valueOf).Run();
}

}  // namespace rows
