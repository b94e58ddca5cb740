#pragma once

// Not used by the game yet.

#include "engine/animation/EffectAnimation.h"
#include "engine/drawing/Material.h"

/// Scrolls the texture of the graphic on its object.
class NcUiUvAnimation : public engine::EffectAnimation {
  public:
    static void Describe(engine::Fields& f);

    float m_fScrollSpeedX = 1, m_fScrollSpeedY = 0;  // textures per second
    float m_fTilingX = 1, m_fTilingY = 1;
    float m_fOffsetX = 0, m_fOffsetY = 0;
    bool m_bUseSmoothDeltaTime = false;
    /// Keeps the size of the tiles while the object grows from `m_OriginalScale`.
    bool m_bFixedTileSize = false;
    engine::Vec3 m_OriginalScale{1, 1, 1};
    engine::Vec2 m_OriginalTiling{1, 1};
    bool m_bRepeat = true;
    float m_durationRepeat = 0;  // seconds of pause between two rounds
    bool m_bFixedTotalTimes = false;
    float m_duration = 0;        // with `m_bFixedTotalTimes`: seconds until it ends
    engine::Vec2 m_UvMax{1, 1};  // length of one round

    void ResetAnimation();
    void OnUpdateEffectSpeed(float rate);

  private:
    void Restart() override;
    void Step() override;
    bool IsEndless() const override { return m_bRepeat && !m_bFixedTotalTimes; }
    void KeepTileSize();
    bool IsResting(float seconds);
    bool IsRoundOver(engine::Vec2 moved);
    bool IsWithinRound() const;

    std::shared_ptr<engine::Material> m_Material;  // its own
    engine::Vec2 m_Speed, m_Offset;
    engine::Vec2 m_RepeatOffset;  // progress within the current round
    float m_time = 0;             // seconds of the current pause
};
