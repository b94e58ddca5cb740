/*
 * Creates copies of effect templates for a figure and keeps them placed, shown and hidden along
 * with it. Created makes the one-time effects and schedules the looping ones. Make puts a copy
 * below its socket or, with FollowTransOnly, leaves it without a parent, so that LateFrame has to
 * move it and Disabled and Enabled have to hide and restore it. AnimationFxGroup builds on this:
 * it queues AliveFX components for an animation, and its Frame restarts each one when its delay
 * has run out.
 */
#include "display/effects/AliveFX.h"

#include <algorithm>

#include "engine/animation/Clip.h"
#include "engine/animation/EffectAnimation.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"

void SocketedEffectInfo::Describe(engine::Fields& f) {
    f("effectTemplate", &SocketedEffectInfo::effectTemplate);
    f("socket", &SocketedEffectInfo::socket);
    f("localPosition", &SocketedEffectInfo::localPosition);
    f("localRotation", &SocketedEffectInfo::localRotation);
    f("FollowTransOnly", &SocketedEffectInfo::FollowTransOnly);
}

void AliveFX::Describe(engine::Fields& f) {
    f("loopFxDelayTime", &AliveFX::loopFxDelayTime);
    f("loopFxIntervalTime", &AliveFX::loopFxIntervalTime);
    f("aliveFX", &AliveFX::aliveFX);
    f("defaultFX", &AliveFX::defaultFX);
    f("loopFX", &AliveFX::loopFX);
    f.Method("CreateLoopFx", &AliveFX::CreateLoopFx);
}

void AliveFX::Created() {
    // Loop effects first appear after loopFxDelayTime. The string has to match the method name
    // registered in Describe.
    if (!loopFX.empty()) CallLater("CreateLoopFx", loopFxDelayTime, loopFxIntervalTime);
    for (auto* list : {&aliveFX, &defaultFX})
        for (SocketedEffectInfo& fx : *list) Make(fx);
}

void AliveFX::Disabled() {
    // Passing on the present state keeps effects that were already off from being marked, so
    // Enabled brings back just those that were visible.
    for (auto* list : {&aliveFX, &loopFX, &defaultFX})
        for (SocketedEffectInfo& fx : *list) Show(fx, fx.instance && fx.instance->IsOn());
}

void AliveFX::Enabled() {
    for (auto* list : {&aliveFX, &loopFX, &defaultFX})
        for (SocketedEffectInfo& fx : *list)
            if (fx.isHidden) Show(fx, true);
}

/// Effects with FollowTransOnly are not below the figure, so they have to be hidden with it here.
void AliveFX::Show(SocketedEffectInfo& fx, bool isShown) const {
    // If just this component is disabled, the owner is still active and the effect stays visible.
    const bool isAlone = fx.FollowTransOnly && !Owner()->IsActive();
    fx.isHidden = isShown && isAlone;
    EngineUtils::SetActive(fx.instance, isShown && !isAlone);
}

void AliveFX::CreateLoopFx() {
    for (SocketedEffectInfo& fx : loopFX) {
        // Without this, each interval would leave another copy behind.
        engine::Destroy(fx.instance);
        Make(fx);
    }
}

void AliveFX::Make(SocketedEffectInfo& fx) {
    if (!fx.socket) fx.socket = Owner();
    if (!fx.effectTemplate) return;
    fx.instance =
        engine::Copy(fx.effectTemplate->Root(), fx.FollowTransOnly ? nullptr : fx.socket.Get());
    if (!fx.instance) return;
    if (fx.FollowTransOnly) {
        Place(fx);
        return Show(fx, fx.instance->IsOn());
    }
    fx.instance->SetLocalPosition(fx.localPosition);
    fx.instance->SetLocalEuler(fx.localRotation);
    fx.instance->SetLocalScale({1, 1, 1});
}

void AliveFX::Place(const SocketedEffectInfo& fx) const {
    if (!fx.FollowTransOnly || !fx.instance || !fx.socket) return;
    // The offset is added in world space, so turning the socket does not turn it: a socket at (5,
    // 0, 0) and a localPosition of (0, 2, 0) give (5, 2, 0).
    fx.instance->SetPosition(fx.socket->Position() + fx.localPosition);
    fx.instance->SetEuler(fx.localRotation);
}

void AliveFX::LateFrame() {
    for (const auto* list : {&aliveFX, &loopFX, &defaultFX})
        for (const SocketedEffectInfo& fx : *list) Place(fx);
}

void AliveFX::Destroyed() {
    // Copies without a parent are not below the figure, so they have to be destroyed explicitly.
    for (const auto* list : {&aliveFX, &loopFX, &defaultFX})
        for (const SocketedEffectInfo& fx : *list) engine::Destroy(fx.instance);
}

void AliveFX::DisableAllEffect() {
    // Show with false also clears isHidden, so Enabled does not bring these effects back.
    for (auto* list : {&aliveFX, &defaultFX})
        for (SocketedEffectInfo& fx : *list) Show(fx, false);
}

void AliveFX::ResetPlay() {
    for (auto* list : {&aliveFX, &defaultFX})
        for (SocketedEffectInfo& fx : *list) {
            if (!fx.instance) continue;
            engine::EffectAnimation::Replay(*fx.instance);
            Show(fx, true);
        }
}

// --- by animation ---

void AnimationFxGroup::Group::Describe(engine::Fields& f) {
    f("animation", &Group::animation);
    f("fx", &Group::fx);
    f("delayTime", &Group::delayTime);
}

void AnimationFxGroup::Describe(engine::Fields& f) {
    f("anmationFxList", &AnimationFxGroup::anmationFxList);
    f.Method("playFxForAnimation", &AnimationFxGroup::playFxForAnimation);
}

void AnimationFxGroup::playFxForAnimation(std::string_view animName) {
    StopAll();
    // StopAll hides effects but leaves the queue alone; entries still waiting from the previous
    // animation would start later.
    playList.clear();
    const auto group = std::ranges::find(anmationFxList, animName, &Group::animation);
    if (group == anmationFxList.end()) return;
    const std::vector<float>& delays = group->delayTime;
    // The index also counts empty entries of fx, so each delay stays with its own effect.
    for (size_t i = 0; i < group->fx.size(); ++i)
        if (group->fx[i]) playList.push_back({i < delays.size() ? delays[i] : 0, group->fx[i]});
}

void AnimationFxGroup::playFxForAnimation() {
    playFxForAnimation(engine::Clip::EventText());
}

void AnimationFxGroup::StopAll() const {
    for (const Group& group : anmationFxList)
        for (const auto& fx : group.fx)
            if (fx) fx->DisableAllEffect();
}

void AnimationFxGroup::Frame() {
    for (PlayNode& node : playList) node.delay -= engine::Clock::DeltaTime();
    // An entry starts once its delay is below zero: 0.05 with frames of 0.02 seconds goes to 0.03,
    // 0.01 and -0.01, and starts in the third frame. The predicate starts the effect itself, which
    // works because erase_if calls it once per entry.
    std::erase_if(playList, [](const PlayNode& node) {
        if (node.delay >= 0) return false;
        if (node.aliveFx) node.aliveFx->ResetPlay();
        return true;
    });
}
