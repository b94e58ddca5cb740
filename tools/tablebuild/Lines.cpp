/*
 * Reads an indented text file into a tree of lines. Each line is first split into words; lines
 * without words are dropped, and the others are attached to the tree by their indent. A stack of
 * open levels, outermost first, tells which list a line joins. Errors from the splitter carry no
 * place, so ReadLines adds path and line number before passing them on.
 */
#include "tablebuild/Lines.h"

#include <fstream>

#include "recordgen/Lines.h"
#include "tablebuild/Formula.h"

namespace rows {
namespace {

/// Splits one line into words. Throws ValueError.
class Tokeniser {
  public:
    explicit Tokeniser(const std::string& text) : m_Text(text) {}

    std::vector<std::string> Words() {
        std::vector<std::string> words;
        // '#' is tested only where a word begins, so a#b and a quoted "#1" remain words.
        for (SkipBlanks(); m_Position < m_Text.size() && m_Text[m_Position] != '#'; SkipBlanks())
            words.push_back(m_Text[m_Position] == '"' ? ReadQuoted() : ReadPlain());
        return words;
    }

  private:
    // '\r' counts as blank so that CR LF line ends leave nothing in the last word.
    static bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }

    void SkipBlanks() {
        while (m_Position < m_Text.size() && IsBlank(m_Text[m_Position])) ++m_Position;
    }

    std::string ReadPlain() {
        const size_t begin = m_Position;
        while (m_Position < m_Text.size() && !IsBlank(m_Text[m_Position])) ++m_Position;
        return m_Text.substr(begin, m_Position - begin);
    }

    std::string ReadQuoted() {
        std::string word;
        for (++m_Position; m_Position < m_Text.size(); ++m_Position) {
            char c = m_Text[m_Position];
            if (c == '"') {
                ++m_Position;
                if (m_Position < m_Text.size() && !IsBlank(m_Text[m_Position]))
                    throw ValueError("a blank must follow the closing quote");
                return word;
            }
            if (c == '\\' && m_Position + 1 < m_Text.size()) {
                // The next character is taken literally, so \" does not close the text, except
                // that n becomes a line break.
                c = m_Text[++m_Position];
                if (c == 'n') c = '\n';
            }
            word += c;
        }
        throw ValueError("the closing quote is missing");
    }

    const std::string& m_Text;
    size_t m_Position = 0;
};

}  // namespace

std::vector<Line> ReadLines(const std::string& path) {
    std::ifstream stream(path);
    if (!stream) throw schema::Error(path, 0, "cannot be read");
    struct Level {
        size_t indent;
        std::vector<Line>* lines;
    };
    std::vector<Line> lines;
    // Indents of 0, 4, 8, 4 open three levels; the last line closes the 8 and joins the list of
    // the first 4. Level 0 is never closed, as no indent is below 0.
    std::vector<Level> levels{{0, &lines}};
    std::string text;
    for (int number = 1; std::getline(stream, text); ++number) {
        Line line;
        line.number = number;
        try {
            line.words = Tokeniser(text).Words();
        } catch (const ValueError& error) {
            throw schema::Error(path, number, error.what());
        }
        if (line.words.empty()) continue;
        const size_t indent = text.find_first_not_of(' ');
        if (text[indent] == '\t') throw schema::Error(path, number, "indent with blanks, not tabs");
        while (indent < levels.back().indent) levels.pop_back();
        if (indent > levels.back().indent) {
            if (levels.back().lines->empty())
                throw schema::Error(path, number, "an indented line must belong to the one above");
            levels.push_back({indent, &levels.back().lines->back().nested});
        }
        // Deeper levels, which point into the last line of this list, are closed by now, so no
        // pointer in `levels` dangles when the list reallocates.
        levels.back().lines->push_back(std::move(line));
    }
    return lines;
}

}  // namespace rows
