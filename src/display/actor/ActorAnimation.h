#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "display/Fwd.h"

/// The clips that every figure may be asked to play.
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

/// Animates a unit's figure. Callers name an action; this class decides which clip of which
/// component plays it. It handles figures with an engine::Animation itself; its subclasses handle
/// the other components.
///
/// A paused figure refuses every clip until it is resumed.
class ActorAnimation {
  public:
    static constexpr float kFade = 0.15f;  // seconds, between two actions of a unit

    ActorAnimation() = default;
    virtual ~ActorAnimation() = default;
    ActorAnimation(const ActorAnimation&) = delete;
    ActorAnimation& operator=(const ActorAnimation&) = delete;

    /// Any of the components may be null.
    virtual void Init(ActorDisplayUnit* unit, engine::Animation* animation,
                      engine::Animator* animator, engine::SkeletonAnimation* skeleton);
    virtual void UnInit();
    /// True when a hero's skeletal figure has reached the end of its clip and cannot change to
    /// idle. Always false for other figures.
    virtual bool IsFinish() const { return false; }
    /// Resets the state for the next unit.
    virtual void OnReInit();
    virtual void SetOrderLayer(int /*layer*/) {}
    /// Sets the speed of the current clip, until the next clip starts. Ignores a speed of 1.
    virtual void SetCurAnimSpeed(float speed);
    virtual void SetRunSpeed(float runSpeed);
    /// Plays `animName` at `speed`. While enabled, idle and run clips cannot interrupt it.
    virtual void SetSpecialCastAnim(bool enable, std::string_view animName, float speed);
    virtual void Pause();
    virtual void Resume();
    /// Without `isReplay`, does nothing when `anim` is the current animation.
    virtual void Play(std::string_view anim, bool isReplay);
    /// Fades over `timeLength` seconds, if the component supports it.
    virtual void CrossFade(std::string_view anim, float timeLength, bool isReplay);
    virtual const std::string& GetCurAnimName() const { return mCurAnimation; }
    virtual void Enable(bool enable);
    /// Plays `target` from now on whenever `src` is requested.
    virtual void AddReplaceAnim(std::string_view src, std::string_view target);
    virtual void RemoveReplaceAnim(std::string_view src);
    virtual float GetAnimationSpeed(std::string_view name) const;
    virtual float GetAniDuration(std::string_view /*name*/) const { return 0; }

    /// Index of the next attack variant. The attacking skill stores it here.
    int attackAnimIdx = 0;

  protected:
    static constexpr float kDefaultFade = 0.3f;  // seconds

    // --- overridden for each kind of component ---
    virtual bool HasClip(std::string_view clip) const;
    virtual void SetAnimSpeed(std::string_view clip, float speed);
    /// `same`: this clip was playing before.
    virtual void StartClip(std::string_view clip, bool same);
    virtual void FadeTo(std::string_view clip, bool same, std::string_view previous, float seconds);
    /// Switches to `clip` when the replacement of the current animation has changed.
    virtual void SwitchTo(std::string_view clip) { FadeTo(clip, false, {}, kDefaultFade); }

    bool IsCanChangeAnimation(std::string_view anim) const;
    /// Returns false when `anim` is refused. Otherwise makes `anim` the current animation, and
    /// tells the unit's effects that the previous one is over.
    bool Accept(std::string_view anim, bool isReplay);
    std::string_view GetReplacement(std::string_view anim) const;
    /// Returns the clip to play for a name. For "attack", alternates between its variants.
    std::string_view Resolve(std::string_view anim);
    void OnPlayAnim(std::string_view clip);
    void ResetSpeed();
    void NotifyEffects(bool bEnter);
    void FindAttacks();
    BattleActorExport* Actor() const;

    engine::Ref<ActorDisplayUnit> m_Unit;
    bool m_Enable = true;  // not paused
    std::string mCurAnimation = "null";
    std::string mCurRealAnimation = "null";  // the clip that plays for mCurAnimation
    float mRunSpeed = 1;
    float mCurAnimSpeed = 1;
    bool mSpecialCastAnim = false;

  private:
    struct Replacement {
        std::string src, target;
    };

    /// Makes `clip` the current clip. Returns false when the figure does not have it.
    bool Begin(std::string_view clip, bool& same);

    engine::Ref<engine::Animation> m_Animation;
    std::vector<Replacement> mReplaceName;
    std::vector<std::string> mAttackAnims;  // "attack01" and "attack02", if they exist
    size_t mLastAttack = 0;
};
