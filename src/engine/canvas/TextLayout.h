#pragma once

#include <string_view>
#include <vector>

#include "engine/canvas/RichText.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

class Font;
class Sprite;

/// What stays free on both sides of a picture, as a share of the font size.
inline constexpr float kPictureGap = 0.08f;

/// The picture that a "sprite" tag shows; none when there is none of that number.
const Sprite* TextPicture(int index);

/// Breaks a text into lines and finds the place of each character. Everything is measured in
/// canvas units, so that a text is the same on every screen.
class TextLayout {
  public:
    struct Style {
        const Font* font;
        float size;
        float lineSpacing = 1;
        bool rich = false;
        bool bold = false;  // all of it, whatever its tags say
    };
    struct Line {
        size_t first, end;              // characters
        float width = 0;                // without blanks at its end
        float ascent = 0, descent = 0;  // of its largest characters
        float depth = 0;                // of its baseline, from the top of the text
        Vec2 pen = {};                  // where it starts, on its baseline
    };

    /// Lines no longer than `width`, except where a single character is.
    void Break(std::string_view text, const Style& style, float width);
    Vec2 Size() const;
    /// Some word was longer than a line.
    bool TearsWords() const { return m_TearsWords; }
    /// 0: at the left and the top, 1: at the right and the bottom.
    void PlaceIn(Rect rect, float horizontalShare, float verticalShare);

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
    bool m_TearsWords = false;
};

}  // namespace engine
