#include "engine/controls/TextCaret.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/core/Clock.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr double kBlinkTime = 1;  // seconds, half of them dark
constexpr float kWidth = 2;
/// The share of its height that lies below the baseline.
constexpr float kBelow = 0.2f;

}  // namespace

void TextCaret::PutBefore(Text& text, int character) {
    if (!m_Line) {
        m_Line = Object::Create("Caret", text.Owner());
        m_Line->Add<Image>()->SetColour(text.GetColour());
    }
    RectTransform& box = *m_Line->Box();
    const Vec2 pivot = text.Box()->Pivot();  // characters are placed around it
    box.SetAnchorMin(pivot);
    box.SetAnchorMax(pivot);
    box.SetPivot({0.5f, kBelow});
    box.SetSizeDelta({kWidth, text.FontSize()});
    box.SetAnchoredPosition(text.PenAt(character));
    m_PutAt = Clock::UnscaledTime();
    Blink();
}

void TextCaret::Remove() {
    if (m_Line) Destroy(m_Line);
    m_Line = nullptr;
}

void TextCaret::Blink() {
    const double since = Clock::UnscaledTime() - m_PutAt;
    if (m_Line) m_Line->SetActive(std::fmod(since, kBlinkTime) < kBlinkTime / 2);
}

}  // namespace engine
