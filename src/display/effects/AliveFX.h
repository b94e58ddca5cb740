#pragma once

// Not used by the game yet.

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// An effect attached to a figure.
struct SocketedEffectInfo {
    static void Describe(engine::Fields& f);

    std::shared_ptr<engine::Template> effectTemplate;
    engine::Ref<engine::Object> socket;  // null: the figure itself
    engine::Vec3 localPosition;
    engine::Vec3 localRotation;  // degrees
    /// Follows only the position of the socket, not its rotation and scale.
    bool FollowTransOnly = false;
    engine::Ref<engine::Object> instance;
    bool isHidden = false;  // to be shown again with the figure
};

/// Permanent effects of a figure: some are created once, others are recreated at intervals.
class AliveFX : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void CreateLoopFx();
    void DisableAllEffect();
    /// Restarts and shows the effects that are created once.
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

/// Plays the effects that belong to an animation, each after its own delay.
class AnimationFxGroup : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Stops the effects of the previous animation. Plays nothing for an unknown name.
    void playFxForAnimation(std::string_view animName);
    /// For events of clips: <event time="0" method="playFxForAnimation" text="run"/>.
    void playFxForAnimation();
    void StopAll() const;

    void FirstFrame() override { StopAll(); }
    void Frame() override;

    struct Group {
        static void Describe(engine::Fields& f);
        std::string animation;
        std::vector<engine::Ref<AliveFX>> fx;
        std::vector<float> delayTime;  // seconds; missing ones count as 0
    };
    std::vector<Group> anmationFxList;

  private:
    struct PlayNode {
        float delay;
        engine::Ref<AliveFX> aliveFx;
    };
    std::vector<PlayNode> playList;
};
