/*
 * Adapts three kinds of playback to the one interface of ActorAnimation: the states of an
 * Animator, a skeletal animation and sprite sequences. Each figure holds a reference to its own
 * player and serves the base class through private overrides such as HasClip and SetAnimSpeed. The
 * skeletal figure also replaces Play and CrossFade themselves, because it keeps track of whether
 * its clip has finished.
 */
#pragma once

#include "display/actor/ActorAnimation.h"

/// A figure with the states of an engine::Animator.
class ActorAnimator : public ActorAnimation {
  public:
    void Init(ActorDisplayUnit* unit, engine::Animation* animation, engine::Animator* animator,
              engine::SkeletonAnimation* skeleton) override;
    void UnInit() override;
    void Pause() override;
    void Resume() override;
    void Enable(bool /*enable*/) override {}
    float GetAnimationSpeed(std::string_view name) const override;

  private:
    bool HasClip(std::string_view clip) const override;
    void SetAnimSpeed(std::string_view clip, float speed) override;
    void StartClip(std::string_view clip, bool same) override;
    void FadeTo(std::string_view clip, bool same, std::string_view previous,
                float seconds) override;
    // Passes false for `same`, whatever clip was playing before.
    void SwitchTo(std::string_view clip) override { StartClip(clip, false); }

    engine::Ref<engine::Animator> m_Animator;
};

/// A skeletal figure. A hero's figure always finishes the clip "attack01", and then plays idle.
class ActorSkeletonAnimation : public ActorAnimation {
  public:
    ~ActorSkeletonAnimation() override;

    void Init(ActorDisplayUnit* unit, engine::Animation* animation, engine::Animator* animator,
              engine::SkeletonAnimation* skeleton) override;
    void UnInit() override;
    bool IsFinish() const override { return m_bAniFinished; }
    void Pause() override;
    void Resume() override;
    void Play(std::string_view anim, bool isReplay) override;
    void CrossFade(std::string_view anim, float timeLength, bool isReplay) override;
    void Enable(bool /*enable*/) override {}
    float GetAnimationSpeed(std::string_view name) const override;
    // The other two figures leave the duration to the base class.
    float GetAniDuration(std::string_view name) const override;

  private:
    bool HasClip(std::string_view clip) const override;
    void SetAnimSpeed(std::string_view clip, float speed) override;
    /// Does nothing: the clip changes with the next request.
    void SwitchTo(std::string_view /*clip*/) override {}

    bool Refuses(std::string_view anim, bool isReplay) const;
    void Start(std::string_view clip);
    void OnComplete(const std::string& clip);

    engine::Ref<engine::SkeletonAnimation> m_Skeleton;
    // What IsFinish() returns. It starts as false, so a figure that has not played yet does not
    // count as finished.
    bool m_bAniFinished = false;
};

/// A figure made of sprite sequences. All its clips play at the run speed.
class ActorSpriteAnimationSequence : public ActorAnimation {
  public:
    using ActorAnimation::Init;
    // An overload, not an override. The using-declaration above keeps the inherited Init callable
    // on this type; this declaration would otherwise hide it.
    void Init(ActorDisplayUnit* unit, SpriteSequenceAnimation* sprites);
    void UnInit() override;
    void SetOrderLayer(int layer) override;
    void Pause() override;
    void Resume() override;
    void Enable(bool /*enable*/) override {}
    float GetAnimationSpeed(std::string_view name) const override;

  private:
    bool HasClip(std::string_view clip) const override;
    void SetAnimSpeed(std::string_view clip, float speed) override;
    void StartClip(std::string_view clip, bool same) override;
    // Sprites do not blend: a fade of 0.3 seconds becomes a cut, and the clip starts at once.
    // `same` is passed on unchanged.
    void FadeTo(std::string_view clip, bool same, std::string_view /*previous*/,
                float /*seconds*/) override {
        StartClip(clip, same);
    }
    void SwitchTo(std::string_view clip) override { StartClip(clip, false); }

    engine::Ref<SpriteSequenceAnimation> m_Sprites;
};
