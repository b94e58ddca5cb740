/*
 * Breaks a text into lines and places them. BreakLines() reads and measures the characters and
 * fills line after line; Size() and AlignIn() then work on the lines it left. The advances run
 * parallel to the characters, and each character, even a hidden one, belongs to exactly one line,
 * so indices mean the same everywhere.
 */
#include "engine/canvas/TextLayout.h"

#include <algorithm>

#include "engine/drawing/Texture.h"
#include "engine/window/Fonts.h"

namespace engine {
namespace {

using Kind = StyledCharacter::Kind;

/// Tolerance for rounding errors: a text must fit a rectangle of its own measured size.
constexpr float kSlack = 0.01f;

constexpr std::u32string_view kNeverFirst =
    U",.!?;:)]}%»…‥·，。、！？；：）］｝】》〉」』〕”’％×～ー々";
constexpr std::u32string_view kNeverLast = U"([{«$¥￥（［｛【《〈「『〔“‘";

bool IsBlank(const StyledCharacter& c) {
    return c.kind == Kind::Gap || c.character == ' ' || c.character == U'\u3000';
}

/// True for Chinese and related scripts, and for pictures: lines can break without a blank there.
bool IsIdeograph(const StyledCharacter& c) {
    return c.kind == Kind::Picture || c.character >= 0x2E80;
}

// The order of the checks matters. A run of blanks can be broken only after its last one, and a
// blank outranks the lists of marks, so a closing bracket after a blank may start a line.
bool MayBreakBetween(const StyledCharacter& before, const StyledCharacter& after) {
    if (IsBlank(after)) return false;  // blanks may extend beyond the end of the line
    if (IsBlank(before)) return true;
    if (before.kind == Kind::Picture) return false;  // keeps a currency icon with its amount
    if (kNeverFirst.find(after.character) != kNeverFirst.npos && after.kind == Kind::Shown)
        return false;
    if (kNeverLast.find(before.character) != kNeverLast.npos) return false;
    return IsIdeograph(before) || IsIdeograph(after);
}

}  // namespace

void TextLayout::Measure() {
    m_Advances.clear();
    for (const StyledCharacter& c : m_Text.characters) {
        float advance = 0;
        if (c.kind == Kind::Shown) {
            advance = m_Style.font->Advance(c.character, c.bold) * c.size;
        } else if (c.kind == Kind::Gap) {
            advance = c.gap;
        } else if (c.kind == Kind::Picture) {
            const Sprite* picture = TextPicture(c.picture);
            // The picture keeps its proportions: 32 by 16 pixels at a height of 24 give a width of
            // 48, plus the gaps. A missing picture gets no width.
            const float height = (m_Style.font->Ascent() + m_Style.font->Descent()) * c.size;
            if (picture && picture->area.height > 0)
                advance =
                    height * picture->area.width / picture->area.height + 2 * kPictureGap * c.size;
        }
        m_Advances.push_back(advance);
    }
}

void TextLayout::BreakLines(std::string_view text, const Style& style, float width) {
    m_Style = style;
    m_Text.Read(text, style.rich, style.size);
    // Must come before Measure(), which passes bold to the font for the advances.
    if (style.bold)
        for (StyledCharacter& c : m_Text.characters) c.bold = true;
    m_Lines.clear();
    m_SplitsWords = false;
    Measure();

    const auto& characters = m_Text.characters;
    const StyledCharacter* last = nullptr;  // last visible character in this line
    // breakAt is the latest index that may start a new line; when it equals first, none was found.
    size_t first = 0, breakAt = 0;
    float x = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        const StyledCharacter& c = characters[i];
        if (c.kind == Kind::LineEnd) {
            EndLine(first, i + 1);
            first = breakAt = i + 1;
            last = nullptr;
            x = 0;
            continue;
        }
        if (c.kind == Kind::Hidden) continue;
        if (last && MayBreakBetween(*last, c)) breakAt = i;
        // With a width of 50 and advances of 10, "aaa bbb" overflows at the second b: the line
        // ends after the blank, and x restarts at 10 for the first b. Requiring `last` keeps a
        // narrow width from producing lines without visible characters.
        if (last && !IsBlank(c) && x + m_Advances[i] > width + kSlack) {
            m_SplitsWords |= breakAt == first;
            const size_t next = breakAt > first ? breakAt : i;
            EndLine(first, next);
            first = breakAt = next;
            x = 0;
            for (size_t k = next; k < i; ++k) x += m_Advances[k];
        }
        x += m_Advances[i];
        last = &c;
    }
    // An empty text, or one that ends with a line end, gets no further line.
    if (first < characters.size()) EndLine(first, characters.size());
}

void TextLayout::EndLine(size_t first, size_t end) {
    Line line{first, end};
    float x = 0, size = 0;
    for (size_t i = first; i < end; ++i) {
        const StyledCharacter& c = m_Text.characters[i];
        x += m_Advances[i];
        if (c.kind == Kind::Hidden) continue;
        // The size of a line end only counts when the line is empty.
        if (c.kind != Kind::LineEnd || size == 0) size = std::max(size, c.size);
        // Blanks before a wrap stay out of the width, so they do not shift aligned lines.
        if (!IsBlank(c)) line.width = x;
    }
    line.ascent = m_Style.font->Ascent() * size;
    line.descent = m_Style.font->Descent() * size;
    line.depth = line.ascent;
    if (!m_Lines.empty()) {
        const Line& above = m_Lines.back();
        // The depth leads from the top of the text down to the baseline. With ascent 16, descent 4
        // and spacing 1.5, the baselines lie at 16 and 16 + 20 * 1.5 = 46.
        line.depth = above.depth + (above.descent + line.ascent) * m_Style.lineSpacing;
    }
    m_Lines.push_back(line);
}

Vec2 TextLayout::Size() const {
    if (m_Lines.empty()) return {};
    float width = 0;
    for (const Line& line : m_Lines) width = std::max(width, line.width);
    return {width, m_Lines.back().depth + m_Lines.back().descent};
}

// Needs the finished lines, as it uses their total height. A text 50 high, centred in a rectangle
// of 40, starts 5 above its top.
void TextLayout::AlignIn(Rect rect, float horizontalFraction, float verticalFraction) {
    const float top = rect.Top() - (rect.height - Size().y) * verticalFraction;
    for (Line& line : m_Lines)
        line.pen = {rect.x + (rect.width - line.width) * horizontalFraction, top - line.depth};
}

}  // namespace engine
