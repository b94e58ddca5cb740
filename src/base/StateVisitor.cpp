/*
 * Turns visited state into one 64-bit hash or into readable lines. The base class breaks reals and
 * vectors down into Number, Begin and End calls, which the two subclasses implement. Both results
 * depend on the order of visits, and the hash ignores names.
 */
#include "base/StateVisitor.h"

#include <bit>

namespace MOBA {

void StateVisitor::Real(std::string_view name, double value) {
    // Keeps the exact bits, so 0.0 and -0.0 count as different.
    Number(name, std::bit_cast<int64_t>(value));
}

void StateVisitor::Vector(std::string_view name, const LogicVector3& value) {
    Begin(name);
    Number("x", value.x);
    Number("y", value.y);
    Number("z", value.z);
    End();
}

void StateHash::Number(std::string_view, int64_t value) {
    m_Hash = (m_Hash ^ static_cast<uint64_t>(value)) * 0xff51afd7ed558ccdu;
    m_Hash ^= m_Hash >> 32;
}

void StateHash::Text(std::string_view name, std::string_view value) {
    // The length goes first, so that "ab", "c" and "a", "bc" hash differently.
    Number(name, static_cast<int64_t>(value.size()));
    for (const char c : value) Number(name, c);
}

void StateHash::Begin(std::string_view name, int index) {
    Number(name, index);
}

void StateText::Name(std::string_view name) {
    m_Text += m_Path;
    if (!m_Path.empty() && !name.empty()) m_Text += '.';
    m_Text += name;
    m_Text += " = ";
}

void StateText::Number(std::string_view name, int64_t value) {
    Name(name);
    m_Text += std::to_string(value);
    m_Text += '\n';
}

void StateText::Text(std::string_view name, std::string_view value) {
    Name(name);
    m_Text += value;
    m_Text += '\n';
}

void StateText::Begin(std::string_view name, int index) {
    // End() cuts the path back to this length, so each Begin() needs its End().
    m_Ends.push_back(m_Path.size());
    if (!m_Path.empty() && !name.empty()) m_Path += '.';
    m_Path += name;
    if (index != -1) m_Path += '[' + std::to_string(index) + ']';
}

void StateText::End() {
    m_Path.resize(m_Ends.back());
    m_Ends.pop_back();
}

}  // namespace MOBA
