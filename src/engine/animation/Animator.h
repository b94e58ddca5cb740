#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/core/Event.h"
#include "engine/objects/Component.h"

namespace engine {

/// Plays one clip at a time out of named states; "Base Layer.x" equals "x". Re-activation starts
/// the default state anew and keeps the speed.
class Animator : public Component {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default state
    float speed = 1;
    bool unscaled = false;  // runs on while the game holds time at 0

    void Play(std::string_view state, int layer = -1, float normalisedTime = 0);
    void CrossFade(std::string_view state, float seconds);
    std::string_view State() const;
    float NormalisedTime() const;
    bool HasState(std::string_view state) const;
    void Advance(float seconds);

    void Enabled() override;
    void Disabled() override;

  private:
    friend class AnimationStep;
    struct Playing;
    std::shared_ptr<Playing> m_Playing;
};

/// One clip's place in an Animation. Changes show in the same frame, also at time scale 0.
struct AnimationState {
    std::string name;
    std::shared_ptr<Clip> clip;
    float time = 0, speed = 1, weight = 1;
    int layer = 0;
    bool on = false;
    Wrap wrap = Wrap::Once;
    float NormalisedTime() const { return clip && clip->length > 0 ? time / clip->length : 0; }
};

/// Clips played side by side, each with a state that code may change.
class Animation : public Component {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default
    bool playAutomatically = true;

    bool Play(std::string_view name = {});  // no restart while it is playing
    void Stop(std::string_view name = {});  // all of them without a name
    void CrossFade(std::string_view name, float seconds = 0.3f);
    bool IsPlaying(std::string_view name = {}) const;
    AnimationState* State(std::string_view name);
    void Add(std::shared_ptr<Clip> clip, std::string_view name);
    void Sample();  // applies the states now

    void Created() override;
    void Enabled() override;
    void Disabled() override;

  private:
    friend class AnimationStep;
    std::vector<std::unique_ptr<AnimationState>> m_States;
};

}  // namespace engine
