#pragma once

#include <sstream>
#include <string>

/// Builds a text line by line.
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
    std::string ToString() { return m_Text.str(); }

  private:
    std::ostringstream m_Text;
};

/// Formats the comment that follows a field or value on its line.
inline std::string TrailingComment(const std::string& comment) {
    return comment.empty() ? "" : "  ///< " + comment;
}

/// Writes a file only when its text has changed, so that its dependants are not built again.
void WriteChanged(const std::string& path, const std::string& text);
