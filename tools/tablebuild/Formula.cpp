/*
 * Evaluates integer formulas by recursive descent, straight from the text and without a syntax
 * tree. Sum calls Product and Product calls Factor, so * and / bind tighter than + and -; Factor
 * returns to Sum for brackets. The methods share one position, which moves forward past what they
 * have consumed. Names are resolved by the caller's function.
 */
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
        // Text can remain after a complete sum, as in "1)" or "2(3)".
        if (m_Position < m_Text.size()) Fail();
        return value;
    }

  private:
    [[noreturn]] void Fail() const {
        throw ValueError("'" + m_Text + "' is neither a number nor a formula");
    }

    char Peek() const { return m_Position < m_Text.size() ? m_Text[m_Position] : '\0'; }

    // For "8000+50*$L" with $L = 3, the first Product gives 8000 and the second 150, so the result
    // is 8150.
    int64_t Sum() {
        int64_t value = Product();
        while (Peek() == '+' || Peek() == '-') {
            const char operation = m_Text[m_Position++];
            value = Apply(operation, value, Product());
        }
        return value;
    }

    int64_t Product() {
        int64_t value = Factor();
        // Works from left to right, so "7/2*2" is 3*2 = 6.
        while (Peek() == '*' || Peek() == '/') {
            const char operation = m_Text[m_Position++];
            value = Apply(operation, value, Factor());
        }
        return value;
    }

    int64_t Apply(char operation, int64_t left, int64_t right) const {
        int64_t value = 0;
        bool tooLarge = false;
        if (operation == '+') tooLarge = __builtin_add_overflow(left, right, &value);
        if (operation == '-') tooLarge = __builtin_sub_overflow(left, right, &value);
        if (operation == '*') tooLarge = __builtin_mul_overflow(left, right, &value);
        if (operation == '/') {
            if (right == 0) throw ValueError("'" + m_Text + "' divides by 0");
            // The lowest int64_t divided by -1 does not fit and would be undefined behaviour, so
            // division by -1 is done as a checked negation.
            tooLarge = right == -1 && __builtin_sub_overflow(0, left, &value);
            if (right != -1) value = left / right;
        }
        if (tooLarge) throw ValueError("'" + m_Text + "' is too large");
        return value;
    }

    int64_t Factor() {
        if (Peek() == '-') {
            ++m_Position;
            // The minus takes one factor, which lets "2*-3" and "--5" work.
            return Apply('-', 0, Factor());
        }
        if (Peek() == '(') {
            ++m_Position;
            const int64_t value = Sum();
            if (Peek() != ')') Fail();
            ++m_Position;
            return value;
        }
        const size_t end = std::min(m_Text.find_first_of("+-*/()", m_Position), m_Text.size());
        const std::string word = m_Text.substr(m_Position, end - m_Position);
        m_Position = end;
        if (word.empty()) Fail();
        if (word[0] < '0' || word[0] > '9') return m_ValueOf(word);
        int64_t value = 0;
        const char* last = word.data() + word.size();
        const auto [stop, error] = std::from_chars(word.data(), last, value);
        // Refuses digits followed by other characters, such as "12a", and numbers too large for
        // int64_t.
        if (error != std::errc() || stop != last) Fail();
        return value;
    }

    const std::string& m_Text;
    const std::function<int64_t(const std::string&)>& m_ValueOf;
    size_t m_Position = 0;
};

}  // namespace

int64_t Evaluate(const std::string& formula,
                 const std::function<int64_t(const std::string&)>& valueOf) {
    return Parser(formula, valueOf).Run();
}

}  // namespace rows
