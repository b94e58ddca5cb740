/*
 * Draws a caret and a selection as images on children of the text's object, placed by the text's
 * pen positions. PutBefore() creates the caret once and then moves it, while Highlight() builds
 * its boxes anew on each call. Blink() has to be called repeatedly for the caret to flash.
 */
#include "engine/controls/TextCaret.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

constexpr double kBlinkTime = 1;  // seconds; the caret is hidden for half of this time
constexpr float kWidth = 2;
/// The fraction of its height below the baseline.
constexpr float kBelow = 0.2f;
constexpr float kHighlightOpacity = 0.3f;

/// Places the object's pivot at `pen`, with the height of the font.
void PutAt(Object& object, const Text& text, Vec2 pen, Vec2 pivot, float width) {
    RectTransform& box = *object.Box();
    const Vec2 origin = text.Box()->Pivot();  // pen positions are relative to it
    // With both anchors on one point, the size delta is the full size, and the position counts
    // from the text's pivot.
    box.SetAnchorMin(origin);
    box.SetAnchorMax(origin);
    box.SetPivot(pivot);
    box.SetSizeDelta({width, text.FontSize()});
    box.SetAnchoredPosition(pen);
}

}  // namespace

void TextCaret::PutBefore(Text& text, int character) {
    if (!m_Line) {
        m_Line = Object::Create("Caret", text.Owner());
        m_Line->Add<Image>()->SetColour(text.GetColour());
    }
    PutAt(*m_Line, text, text.PenAt(character), {0.5f, kBelow}, kWidth);
    // Restarting the cycle shows the caret at once after each move.
    m_BlinkStart = Clock::UnscaledTime();
    Blink();
}

void TextCaret::Highlight(Text& text, int first, int end) {
    for (const auto& highlight : m_Highlights) Destroy(highlight);
    m_Highlights.clear();
    for (int from = std::max(first, 0), to; from < end; from = to) {
        const Vec2 start = text.PenAt(from);
        Vec2 last = start;
        // Goes up to `end` itself, whose pen closes the last box. For 2 to 5 with a new line at 4,
        // the boxes span pens 2 to 3 and 4 to 5.
        for (to = from + 1; to <= end && text.PenAt(to).y == start.y; ++to) last = text.PenAt(to);
        Object* const highlight =
            m_Highlights.emplace_back(Object::Create("Highlight", text.Owner()));
        Colour colour = text.GetColour();
        colour.a *= kHighlightOpacity;
        highlight->Add<Image>()->SetColour(colour);
        PutAt(*highlight, text, start, {0, kBelow}, last.x - start.x);
    }
}

void TextCaret::Remove() {
    if (m_Line) Destroy(m_Line);
    m_Line = nullptr;
    for (const auto& highlight : m_Highlights) Destroy(highlight);
    m_Highlights.clear();
}

void TextCaret::Blink() {
    const double since = Clock::UnscaledTime() - m_BlinkStart;
    // After 1.7 seconds the remainder is 0.7, so the caret is hidden; at 2.2 it shows again.
    if (m_Line) m_Line->SetActive(std::fmod(since, kBlinkTime) < kBlinkTime / 2);
}

}  // namespace engine
