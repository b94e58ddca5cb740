#pragma once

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
    static constexpr float kFade = 0.15f;  // seconds: from what a unit does to what it does next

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
    /// For the next unit.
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
    /// Within `timeLength` seconds, where the component can.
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
    static constexpr float kDefaultFade = 0.3f;  // seconds

    // --- what the component of this kind can do ---
    virtual bool HasClip(std::string_view clip) const;
    virtual void SetAnimSpeed(std::string_view clip, float speed);
    /// `same`: it is the one that played before.
    virtual void StartClip(std::string_view clip, bool same);
    virtual void FadeTo(std::string_view clip, bool same, std::string_view previous, float seconds);
    /// Another clip stands for the one that plays.
    virtual void SwitchTo(std::string_view clip) { FadeTo(clip, false, {}, kDefaultFade); }

    bool IsCanChangeAnimation(std::string_view anim) const;
    /// Refused, or over for the effects on the unit: then `anim` is the current one.
    bool Accept(std::string_view anim, bool isReplay);
    std::string_view Replaced(std::string_view anim) const;
    /// The clip that is to play for a name; of "attack" each of its clips in turn.
    std::string_view Resolve(std::string_view anim);
    void OnPlayAnim(std::string_view clip);
    void ResetSpeed();
    void TellEffects(bool bEnter);
    void FindAttacks();
    BattleActorExport* Actor() const;

    engine::Ref<ActorDisplayUnit> m_Unit;
    bool m_Enable = true;  // not paused
    std::string mCurAnimation = "null";
    std::string mCurRealAnimation = "null";  // the clip that was started for it
    float mRunSpeed = 1;
    float mCurAnimSpeed = 1;
    bool mSpecialCastAnim = false;

  private:
    struct Replacement {
        std::string src, target;
    };

    /// Takes the clip over as the one that plays; false when there is none of that name.
    bool Begin(std::string_view clip, bool& same);

    engine::Ref<engine::Animation> m_Animation;
    std::vector<Replacement> mReplaceName;
    std::vector<std::string> mAttackAnims;  // attack01, attack02: those that there are
    size_t mLastAttack = 0;
};
