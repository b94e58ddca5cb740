#pragma once

#include <vector>

#include "engine/animation/Tween.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"

/// Tweens of a window that are played together.
struct EffectSet {
    static void Describe(engine::Fields& f);

    int m_EffectGroupID = 0;  // for reference only: sets are chosen by index
    std::vector<engine::Ref<engine::TweenPosition>> m_UIEffectMoves;
    std::vector<engine::Ref<engine::TweenAlpha>> m_UIEffectAlphas;
    std::vector<engine::Ref<engine::TweenRotation>> m_UIEffectRotates;
    std::vector<engine::Ref<engine::TweenScale>> m_UIEffectScales;
};

/// Plays the first of its sets whenever it is enabled.
class UITweenComponent : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Restarts each tween of the set, or resets it to its start and stops it.
    void PlayUIEffect(int groupId, bool bPlay);
    void Enabled() override { PlayUIEffect(0, true); }

  private:
    std::vector<EffectSet> m_UIEffectSets;
};

/// Fades an element in. It never fades out: if `end` is below `start`, the alpha stays at `start`.
class UIAlphaTween : public engine::Component {
  public:
    void StartTween(float start, float end, float duration, float delay);
    void SetAlpha(float alpha);
    void Frame() override;

  private:
    engine::CanvasGroup* Group();

    engine::Ref<engine::CanvasGroup> mCanvasGroup;
    float mStartAlpha = 0, mEndAlpha = 0;
    float mDelay = 0;     // seconds
    float mSpeed = 0;     // alpha per second
    float mPassTime = 0;  // elapsed part of the delay
    bool bTween = false;
};

/// Fills an image once, starting with its first frame.
class UISpriteAmountEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Frame() override;

  private:
    engine::Ref<engine::Image> m_Sprite;
    float m_AnimationTime = 1;  // seconds
    float m_TickTime = 0;
};
