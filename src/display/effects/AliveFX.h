#pragma once

// Ready for use: nothing in the game needs it yet.

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "display/Names.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// An effect at a place of a figure.
struct SocketedEffectInfo {
    static void Describe(engine::Fields& f);

    std::shared_ptr<engine::Template> effectTemplate;
    engine::Ref<engine::Object> socket;  // none: the figure itself
    engine::Vec3 localPosition;
    engine::Vec3 localRotation;  // degrees
    /// Goes along with the socket and neither turns nor grows with it.
    bool FollowTransOnly = false;
    engine::Ref<engine::Object> instance;
    bool isHidden = false;  // with the figure; else it would be seen
};

/// The effects that a figure always wears: some from the start on, some made anew again and again.
class AliveFX : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void CreateLoopFx();
    void DisableAllEffect();
    /// Shows those that are there from the start on, from their beginning.
    void ResetPlay();

    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;
    void Destroyed() override;

    float loopFxDelayTime = 0, loopFxIntervalTime = 5;  // seconds
    std::vector<SocketedEffectInfo> aliveFX, defaultFX, loopFX;

  private:
    void Make(SocketedEffectInfo& fx);
    void Place(const SocketedEffectInfo& fx) const;
    void Show(SocketedEffectInfo& fx, bool isShown) const;
};

/// Plays the effects that belong to an animation, each a while after it has begun.
class AnimationFxGroup : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Ends what the last one plays. Nothing plays for an unknown name.
    void playFxForAnimation(std::string_view animName);
    void StopAll() const;

    void FirstFrame() override { StopAll(); }
    void Frame() override;

    struct Group {
        static void Describe(engine::Fields& f);
        std::string animation;
        std::vector<engine::Ref<AliveFX>> fx;
        std::vector<float> delayTime;  // seconds; 0 where there is none
    };
    std::vector<Group> anmationFxList;

  private:
    struct PlayNode {
        float delay;
        engine::Ref<AliveFX> aliveFx;
    };
    std::vector<PlayNode> playList;
};
