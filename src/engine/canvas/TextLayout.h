#pragma once

#include <string_view>
#include <vector>

#include "engine/canvas/RichText.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

class Font;
class Sprite;

/// The space on both sides of a picture, as a fraction of the font size.
inline constexpr float kPictureGap = 0.08f;

/// Returns the picture that a "sprite" tag shows; null when there is none with this index.
const Sprite* TextPicture(int index);

/// Breaks a text into lines and positions its characters. All lengths are in canvas units, so that
/// a text has the same layout on every screen.
class TextLayout {
  public:
    struct Style {
        const Font* font;
        float size;
        float lineSpacing = 1;
        bool rich = false;
        bool bold = false;  // the whole text, whatever its tags say
    };
    struct Line {
        size_t first, end;              // indices of characters
        float width = 0;                // without trailing blanks
        float ascent = 0, descent = 0;  // of its largest characters
        float depth = 0;                // of its baseline, from the top of the text
        Vec2 pen = {};                  // where it starts, on its baseline
    };

    /// Breaks a text into lines no longer than `width`, unless a single character is wider.
    void BreakLines(std::string_view text, const Style& style, float width);
    Vec2 Size() const;
    /// True when a word was too long for a line and had to be split.
    bool SplitsWords() const { return m_SplitsWords; }
    /// Positions the lines. The fractions are 0 for left and top, 1 for right and bottom.
    void AlignIn(Rect rect, float horizontalFraction, float verticalFraction);

    const std::vector<StyledCharacter>& Characters() const { return m_Text.characters; }
    const std::string& Link(int index) const { return m_Text.links[static_cast<size_t>(index)]; }
    const std::vector<Line>& Lines() const { return m_Lines; }
    float Advance(size_t character) const { return m_Advances[character]; }

  private:
    void Measure();
    void EndLine(size_t first, size_t end);

    Style m_Style{};
    StyledText m_Text;
    std::vector<float> m_Advances;
    std::vector<Line> m_Lines;
    bool m_SplitsWords = false;
};

}  // namespace engine
