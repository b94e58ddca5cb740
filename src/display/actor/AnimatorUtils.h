/*
 * Starts states of an Animator and sets its speed along with them. The speed belongs to the whole
 * Animator, so both ways of starting a state set it again. This also ends a Pause, which is only a
 * speed of 0 and does not remember the earlier value.
 */
#pragma once

#include <string_view>

#include "engine/animation/Animator.h"

/// Helpers that accept a null animator. The state "run" has a speed of its own.
class AnimatorUtils {
  public:
    static bool IsHaveAniInController(const engine::Animator* animator,
                                      std::string_view animationName) {
        return animator && animator->HasState(animationName);
    }
    static bool IsPlaying(const engine::Animator* animator, std::string_view animationName) {
        return animator && animator->IsIn(animationName);
    }
    static void Play(engine::Animator* animator, std::string_view animationName, float runSpeed,
                     float aniSpeed) {
        if (!animator) return;
        animator->Play(animationName);
        // Only the exact name "run" counts; a state such as "run2" gets aniSpeed.
        animator->speed = animationName == "run" ? runSpeed : aniSpeed;
    }
    static void CrossFadeInFixedTime(engine::Animator* animator, std::string_view animationName,
                                     float timeLenth, float runSpeed, float aniSpeed) {
        if (!animator) return;
        animator->CrossFade(animationName, timeLenth);
        // Takes effect at once and is not blended over timeLenth.
        animator->speed = animationName == "run" ? runSpeed : aniSpeed;
    }
    static void Pause(engine::Animator* animator) {
        if (animator) animator->speed = 0;
    }
};
