#pragma once

#include <sstream>
#include <string>

/// A text that grows line by line.
class Text {
  public:
    template <class... Parts>
    Text& Line(const Parts&... parts) {
        (m_Text << ... << parts) << "\n";
        return *this;
    }
    void Comment(const std::string& indent, const std::string& comment) {
        std::istringstream lines(comment);
        for (std::string line; std::getline(lines, line);) Line(indent, "/// ", line);
    }
    std::string Take() { return m_Text.str(); }

  private:
    std::ostringstream m_Text;
};

/// The comment of a field or value, as it stands behind it.
inline std::string Behind(const std::string& comment) {
    return comment.empty() ? "" : "  ///< " + comment;
}

/// A file that stays the same keeps its time, and nobody who uses it is built again.
void WriteChanged(const std::string& path, const std::string& text);
