#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "display/Names.h"

/// The clips that every figure is asked for.
struct ActorAnimationNameDef {
    static constexpr std::string_view idleAnim = "idle";
    static constexpr std::string_view runAnim = "run";
    static constexpr std::string_view attackAnim = "attack";
    static constexpr std::string_view stunkAnim = "stun";
    static constexpr std::string_view death = "death01";
};

enum class ActorAnimationType : int32_t {
    FrameAnimation = 0,
    SkeletalAnimation = 1,
    AnimatorAnimation = 2,
    AnimationAnimation = 3
};

/// Moves the figure of a unit. Callers name what they want to see; which clip that is, and of which
/// component, is decided here. Figures with an engine::Animation stand on this class itself.
///
/// A paused figure refuses every clip until it is resumed.
class ActorAnimation {
  public:
    ActorAnimation() = default;
    virtual ~ActorAnimation() = default;
    ActorAnimation(const ActorAnimation&) = delete;
    ActorAnimation& operator=(const ActorAnimation&) = delete;

    /// Any of the components may be missing.
    virtual void Init(ActorDisplayUnit* unit, engine::Animation* animation,
                      engine::Animator* animator, engine::SkeletonAnimation* skeleton);
    virtual void UnInit();
    /// Only a SkeletonAnimation knows; the others answer false.
    virtual bool IsFinish() const { return false; }
    virtual void OnReInit();
    virtual void SetOrderLayer(int /*layer*/) {}
    /// Of the clip that plays now. Back to 1 only when the next one begins.
    virtual void SetCurAnimSpeed(float speed);
    virtual void SetRunSpeed(float runSpeed);
    /// While it lasts, standing and walking cannot interrupt it.
    virtual void SetSpecialCastAnim(bool enable, std::string_view animName, float speed);
    virtual void Pause();
    virtual void Resume();
    /// Without `isReplay` nothing happens when it is the current one.
    virtual void Play(std::string_view anim, bool isReplay);
    virtual void CrossFade(std::string_view anim, float timeLength, bool isReplay);
    virtual const std::string& GetCurAnimName() const { return mCurAnimation; }
    virtual void Enable(bool enable);
    /// From now on `target` plays wherever `src` is asked for.
    virtual void AddReplaceAnim(std::string_view src, std::string_view target);
    virtual void RemoveReplaceAnim(std::string_view src);
    virtual float GetAnimationSpeed(std::string_view name) const;
    virtual float GetAniDuration(std::string_view /*name*/) const { return 0; }

    /// Which variant of an attack comes next; the skill that strikes keeps it here.
    int attackAnimIdx = 0;

  protected:
    std::string mCurAnimation = "null";
};
