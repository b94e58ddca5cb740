/*
 * Scrolls the texture of a canvas graphic by changing the offset of a material. Restart gives the
 * graphic its own material and resets the counters; Step then advances the offset, which needs
 * that material. m_RepeatOffset measures the way covered in the current round, separately from the
 * visible m_Offset. With m_bRepeat and a positive m_durationRepeat, a pause follows each round;
 * without m_bRepeat, the animation ends after one round.
 */
#include "display/effects/NcUiUvAnimation.h"

#include "engine/canvas/Graphic.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

using engine::Vec2;

namespace {

float Fraction(float value) {
    // Rounding down keeps the result from 0 to below 1 for negative values too: -0.25 gives 0.75,
    // where fmod would give -0.25.
    return value - std::floor(value);
}

}  // namespace

void NcUiUvAnimation::Describe(engine::Fields& f) {
    f.Base<engine::EffectAnimation>();
    f("m_fScrollSpeedX", &NcUiUvAnimation::m_fScrollSpeedX);
    f("m_fScrollSpeedY", &NcUiUvAnimation::m_fScrollSpeedY);
    f("m_fTilingX", &NcUiUvAnimation::m_fTilingX);
    f("m_fTilingY", &NcUiUvAnimation::m_fTilingY);
    f("m_fOffsetX", &NcUiUvAnimation::m_fOffsetX);
    f("m_fOffsetY", &NcUiUvAnimation::m_fOffsetY);
    f("m_bUseSmoothDeltaTime", &NcUiUvAnimation::m_bUseSmoothDeltaTime);
    f("m_bFixedTileSize", &NcUiUvAnimation::m_bFixedTileSize);
    f("m_OriginalScale", &NcUiUvAnimation::m_OriginalScale);
    f("m_OriginalTiling", &NcUiUvAnimation::m_OriginalTiling);
    f("m_bRepeat", &NcUiUvAnimation::m_bRepeat);
    f("m_durationRepeat", &NcUiUvAnimation::m_durationRepeat);
    f("m_bAutoDestruct", &NcUiUvAnimation::removesObject);
    f("m_bFixedTotalTimes", &NcUiUvAnimation::m_bFixedTotalTimes);
    f("m_duration", &NcUiUvAnimation::m_duration);
    f("m_UvMax", &NcUiUvAnimation::m_UvMax);
}

void NcUiUvAnimation::ResetAnimation() {
    SetOn(true);
    Restart();
}

void NcUiUvAnimation::OnUpdateEffectSpeed(float rate) {
    // Changes the current speed, so calls add up: a rate of 2 given twice makes it four times as
    // fast. Restart returns to the set speed.
    m_Speed *= rate;
}

void NcUiUvAnimation::Restart() {
    EffectAnimation::Restart();
    auto* graphic = Owner()->Get<engine::Graphic>();
    // The clone keeps the scrolling away from other users of the material. It is made once, and
    // later restarts use it again.
    if (!m_Material && graphic && graphic->GetMaterial()) {
        m_Material = graphic->GetMaterial()->Clone();
        graphic->SetMaterial(m_Material);
    }
    m_Speed = {m_fScrollSpeedX, m_fScrollSpeedY};
    m_Offset = {m_fOffsetX, m_fOffsetY};
    m_time = 0;
    // Starting at the limit means that forward scrolling leaves the round in the first step and so
    // begins with the pause.
    m_RepeatOffset = m_durationRepeat > 0 ? m_UvMax
                                          : Vec2(Fraction(m_fOffsetX + m_fTilingX),
                                                 Fraction(m_fOffsetY + m_fTilingY));
    if (m_Material) m_Material->textureScale = {m_fTilingX, m_fTilingY};
}

void NcUiUvAnimation::Step() {
    if (!m_Material) return;
    if (m_bFixedTotalTimes && m_Timer.Time() > m_duration) return End();
    if (m_bFixedTileSize) KeepTileSize();
    const float seconds = m_bUseSmoothDeltaTime ? m_Timer.SmoothStep() : m_Timer.Step();
    // During the pause the texture stays where it is.
    if (m_bRepeat && m_durationRepeat > 0 && IsResting(seconds)) return;

    // A texture that scrolls for days would jump if its offset grew without limit. Whole textures
    // can be left out, as they repeat.
    constexpr float kMaxOffset = 1024;
    const Vec2 moved = m_Speed * seconds;
    m_Offset = {std::fmod(m_Offset.x + moved.x, kMaxOffset),
                std::fmod(m_Offset.y + moved.y, kMaxOffset)};
    // Has to run before the offset is written, because it may align m_Offset for the last picture.
    const bool isOver = !m_bRepeat && IsRoundOver(moved);
    m_Material->textureOffset = m_Offset;
    if (isOver) End();
}

void NcUiUvAnimation::KeepTileSize() {
    const engine::Vec3 scale = Owner()->WorldScale();
    Vec2& tiling = m_Material->textureScale;
    // An axis that doesn't scroll keeps its tiling. Otherwise, tiling 2 at an original scale of 1
    // becomes 6 at a world scale of 3, so the tiles keep their size. The zero check avoids a
    // division by zero.
    if (m_Speed.x != 0 && m_OriginalScale.x != 0)
        tiling.x = m_OriginalTiling.x * scale.x / m_OriginalScale.x;
    if (m_Speed.y != 0 && m_OriginalScale.y != 0)
        tiling.y = m_OriginalTiling.y * scale.y / m_OriginalScale.y;
}

bool NcUiUvAnimation::IsWithinRound() const {
    return m_RepeatOffset.x >= 0 && m_RepeatOffset.x <= m_UvMax.x && m_RepeatOffset.y >= 0 &&
           m_RepeatOffset.y <= m_UvMax.y;
}

bool NcUiUvAnimation::IsResting(float seconds) {
    m_RepeatOffset += m_Speed * seconds;
    // Leaving the range on one axis is enough to end the round. With m_UvMax at 1 and speed 0.5, a
    // round from 0 takes about 2 seconds.
    if (IsWithinRound()) return false;
    m_time += seconds;
    if (m_time < m_durationRepeat) return true;
    m_time = 0;
    // After the pause, both the measured way and the visible offset go back to their start for the
    // next round.
    m_RepeatOffset = {};
    m_Offset = {m_fOffsetX, m_fOffsetY};
    return false;
}

/// Returns true at the end of a round, and then aligns the texture to a whole tile.
bool NcUiUvAnimation::IsRoundOver(Vec2 moved) {
    m_RepeatOffset += moved;
    if (IsWithinRound()) return false;
    // A tiling of 2.25 gives 1 - 0.25 = 0.75, so the far edge lies at 3, a whole tile. An axis
    // still within its range keeps its offset.
    if (m_RepeatOffset.x < 0 || m_RepeatOffset.x > m_UvMax.x) m_Offset.x = 1 - Fraction(m_fTilingX);
    if (m_RepeatOffset.y < 0 || m_RepeatOffset.y > m_UvMax.y) m_Offset.y = 1 - Fraction(m_fTilingY);
    return true;
}
