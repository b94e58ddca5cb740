#pragma once

// Not used by the game yet.

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/objects/Classes.h"

/// Plays a sequence of sprites on an image, in real time.
class SequenceFrameAni : public engine::Component {
  public:
    enum class LoopEnum : int32_t { Loop = 0, Once = 1 };
    using Sprites = std::vector<std::shared_ptr<engine::Sprite>>;

    static void Describe(engine::Fields& f);

    engine::Ref<engine::Image> m_Image;
    Sprites m_AnimationSprites;
    bool m_EnablePlay = false;  // plays whenever it is enabled
    LoopEnum m_LoopEnum = LoopEnum::Once;
    // Seconds: per sprite, between two rounds, before the first sprite.
    float m_FrameInterval = 0.1f, m_LoopInterval = 0, m_DelayTime = 0;

    int m_AnimationAmount() const { return static_cast<int>(m_AnimationSprites.size()); }
    void PlayAnimation(bool needDelayTime);
    void PlayAnimation() { PlayAnimation(true); }
    void PauseAnimation();
    void LoadSequenceSprite(Sprites sprites) { m_AnimationSprites = std::move(sprites); }
    void OnShowFirstFrame();

    void Enabled() override;
    void Frame() override;

  private:
    enum class SequenceFrameAniState : int32_t { Playing = 0, Pause = 1, Finished = 2, Delay = 3 };

    void ShowNext();

    SequenceFrameAniState m_SequenceFrameAniState = SequenceFrameAniState::Playing;
    double m_LastUpdateFrameAniTime = 0, m_DelayTimer = 0;
    size_t m_Index = 0;  // of the next sprite
};

const engine::EnumNames& NamesOf(SequenceFrameAni::LoopEnum);
