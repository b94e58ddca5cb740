/*
 * Converts text with tags into a list of styled characters. TextReader walks through the text
 * once, holding the current style, which each tag changes for the characters after it. Characters
 * of a recognised tag stay in the output as hidden entries, except that the first one may carry a
 * gap or picture. Colours and sizes nest by means of stacks of outer values; bold, italic and
 * links do not.
 */
#include "engine/canvas/RichText.h"

#include <algorithm>
#include <utility>

#include "engine_core/Parse.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

using Kind = StyledCharacter::Kind;

constexpr float kTabGap = 2;  // in font sizes

/// A parsed tag, such as "<size=+8>" or "</size>".
struct Tag {
    std::string_view name, value;
    bool closes = false;
};

std::string_view WithoutQuotes(std::string_view text) {
    const bool quoted = text.size() >= 2 && text.front() == '"' && text.back() == '"';
    return quoted ? text.substr(1, text.size() - 2) : text;
}

Tag TagOf(std::string_view inside) {
    Tag tag;
    tag.closes = inside.starts_with('/');
    if (tag.closes) inside.remove_prefix(1);
    const size_t equals = inside.find('=');
    // Without an equals sign, the name is all of the rest and the value stays empty. "/size" gives
    // the name "size" with `closes` set.
    tag.name = inside.substr(0, equals);
    if (equals != inside.npos) tag.value = WithoutQuotes(inside.substr(equals + 1));
    return tag;
}

class TextReader {
  public:
    TextReader(StyledText& out, float size) : m_Out(out), m_BaseSize(size) { m_Style.size = size; }

    void Read(std::string_view text, bool rich) {
        for (size_t at = 0; at < text.size();) {
            // A failed ReadTag() leaves `at` unchanged, so the "<" is then added as an ordinary
            // character.
            if (rich && text[at] == '<' && ReadTag(text, at)) continue;
            Add(NextCharacter(text, at));
        }
    }

  private:
    void Add(char32_t character) {
        StyledCharacter& added = m_Out.characters.emplace_back(m_Style);
        added.character = character;
        if (character == '\n') added.kind = Kind::LineEnd;
        if (character == '\r') added.kind = Kind::Hidden;
        if (character != '\t') return;
        added.kind = Kind::Gap;
        // Depends on the size in force at the tab: 40 at size 20.
        added.gap = kTabGap * added.size;
    }

    /// False when this is no known tag; it is then shown as text.
    bool ReadTag(std::string_view text, size_t& at) {
        // Another "<" or a line end before the ">" means that this is plain text. In "a < b <b>",
        // the first "<" is shown and the second starts a tag.
        const size_t end = text.find_first_of("<>\n", at + 1);
        if (end == text.npos || text[end] != '>') return false;
        // Copied before Apply() changes the current style, so the tag's own characters keep the
        // style from before it.
        StyledCharacter styled = m_Style;
        styled.kind = Kind::Hidden;
        if (!Apply(TagOf(text.substr(at + 1, end - at - 1)), styled)) return false;
        // Adds one entry for each character of the tag, so "<b>" yields three and the output keeps
        // the same character positions as the source.
        while (at <= end) {
            styled.character = NextCharacter(text, at);
            m_Out.characters.push_back(styled);
            styled.kind = Kind::Hidden;  // only the first character can show something
        }
        return true;
    }

    bool Apply(const Tag& tag, StyledCharacter& styled) {
        // A single closing tag ends the style, however often it was opened: in "<b><b>x</b>y", the
        // y is not bold.
        if (tag.name == "b" || tag.name == "i") {
            (tag.name == "b" ? m_Style.bold : m_Style.italic) = !tag.closes;
            return true;
        }
        if (tag.name == "color") return ApplyColour(tag);
        if (tag.name == "size") return ApplySize(tag);
        if (tag.name == "link") return ApplyLink(tag);
        if (tag.name == "space") return ApplySpace(tag.value, styled);
        if (tag.name == "sprite" || tag.name == "sprite index")
            return ApplyPicture(tag.value, styled);
        return false;
    }

    bool ApplyColour(const Tag& tag) {
        if (!tag.closes) {
            const auto colour = Colour::Parse(tag.value);
            // Leaves before the stack is touched, as a rejected tag must not change the style.
            if (!colour) return false;
            m_OuterColours.push_back(std::exchange(m_Style.colour, colour));
            return true;
        }
        m_Style.colour = Pop(m_OuterColours, {});
        return true;
    }

    bool ApplySize(const Tag& tag) {
        if (tag.closes) {
            m_Style.size = Pop(m_OuterSizes, m_BaseSize);
            return true;
        }
        const auto number = ParseFloat(tag.value);
        if (!number) return false;
        const bool isRelative = tag.value.starts_with('+') || tag.value.starts_with('-');
        m_OuterSizes.push_back(m_Style.size);
        // Signed values count from the base size, not from the enclosing tag's. With base 20, "-5"
        // gives 15 even inside "<size=40>", and "-30" is raised from -10 to 0.
        m_Style.size = std::max(isRelative ? m_BaseSize + *number : *number, 0.0f);
        return true;
    }

    bool ApplyLink(const Tag& tag) {
        // The index is taken before the link is added, so the first one gets 0. Closing sets -1,
        // even inside another link.
        m_Style.link = tag.closes ? -1 : static_cast<int>(m_Out.links.size());
        if (!tag.closes) m_Out.links.emplace_back(tag.value);
        return true;
    }

    bool ApplySpace(std::string_view value, StyledCharacter& styled) {
        const bool isInFontSizes = value.ends_with("em");
        if (isInFontSizes) value.remove_suffix(2);
        const auto number = ParseFloat(value);
        if (!number) return false;
        styled.kind = Kind::Gap;
        // "1.5em" at size 20 gives 30, while "12" gives 12 at every size. The gap goes into
        // `styled`, not the current style, so later characters don't inherit it.
        styled.gap = *number * (isInFontSizes ? m_Style.size : 1);
        return true;
    }

    /// For "<sprite=3>" and "<sprite index=[3]>".
    bool ApplyPicture(std::string_view value, StyledCharacter& styled) {
        if (value.starts_with('[') && value.ends_with(']'))
            value = value.substr(1, value.size() - 2);
        const auto number = ParseInt(value);
        if (!number || *number < 0) return false;
        styled.kind = Kind::Picture;
        styled.picture = *number;
        return true;
    }

    /// Returns the last value, or `fallback` for a closing tag that was never opened.
    template <class T>
    static T Pop(std::vector<T>& outer, T fallback) {
        if (outer.empty()) return fallback;
        const T last = outer.back();
        outer.pop_back();
        return last;
    }

    StyledText& m_Out;
    float m_BaseSize;
    StyledCharacter m_Style;
    std::vector<std::optional<Colour>> m_OuterColours;
    std::vector<float> m_OuterSizes;
};

}  // namespace

void StyledText::Read(std::string_view text, bool rich, float size) {
    // Earlier results are dropped, as link indices count from the start of the list.
    characters.clear();
    links.clear();
    TextReader(*this, size).Read(text, rich);
}

}  // namespace engine
