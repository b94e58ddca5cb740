#include "display/actor/ActorAnimation.h"

void ActorAnimation::Init(ActorDisplayUnit* /*unit*/, engine::Animation* /*animation*/,
                          engine::Animator* /*animator*/, engine::SkeletonAnimation* /*skeleton*/) {
}
void ActorAnimation::UnInit() {}
void ActorAnimation::OnReInit() {}
void ActorAnimation::SetCurAnimSpeed(float /*speed*/) {}
void ActorAnimation::SetRunSpeed(float /*runSpeed*/) {}
void ActorAnimation::SetSpecialCastAnim(bool /*enable*/, std::string_view /*animName*/,
                                        float /*speed*/) {}
void ActorAnimation::Pause() {}
void ActorAnimation::Resume() {}
void ActorAnimation::Play(std::string_view /*anim*/, bool /*isReplay*/) {}
void ActorAnimation::CrossFade(std::string_view /*anim*/, float /*timeLength*/, bool /*isReplay*/) {
}
void ActorAnimation::Enable(bool /*enable*/) {}
void ActorAnimation::AddReplaceAnim(std::string_view /*src*/, std::string_view /*target*/) {}
void ActorAnimation::RemoveReplaceAnim(std::string_view /*src*/) {}
float ActorAnimation::GetAnimationSpeed(std::string_view /*name*/) const {
    return {};
}
