#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationPart.h"
#include "engine/animation/Rig.h"

namespace engine {

/// One clip's place in an Animation. Changes show in the same frame, also at time scale 0. A state
/// that is played once switches itself off at its end; of an endless one the time starts again
/// from 0.
struct AnimationState {
    std::string name;
    std::shared_ptr<Clip> clip;
    float time = 0, speed = 1;
    /// Within a layer, states share a value by weight. Less than 1 in all leaves the rest to the
    /// layers below, and in the end to what the value was before: half a shake.
    float weight = 1;
    int layer = 0;
    bool on = false;
    Wrap wrap = Wrap::Once;

  private:
    friend class Animation;
    int m_Bound = -1;  // the clip's number in the rig, while the state is on
    float m_Before = 0;
    int m_Turn = 0;
};

/// Clips played side by side, each with a state that code may change. Whenever its object becomes
/// active, the default one alone starts anew.
///
///     <Animation><clip>Assets/.../idle.clip</clip><clip>Assets/.../run.clip</clip></Animation>
class Animation : public AnimationPart {
  public:
    Animation();
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default
    bool playAutomatically = true;

    /// In place of the others of its layer. No restart while it is playing; false for an unknown
    /// one.
    bool Play(std::string_view name = {});
    void Stop(std::string_view name = {});  // all of them without a name
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    bool IsPlaying(std::string_view name = {}) const;
    AnimationState* State(std::string_view name);
    const std::vector<std::unique_ptr<AnimationState>>& States();
    void Add(std::shared_ptr<Clip> clip, std::string_view name);
    void Sample();  // applies the states now

  private:
    void StartAnew() override;
    void Step() override;
    void AddState(const std::shared_ptr<Clip>& clip, std::string_view name);
    void Show(float share);

    std::vector<std::unique_ptr<AnimationState>> m_States;
    size_t m_ClipsSeen = 0;
    Rig m_Rig;
    Fade m_Fade;
    bool m_IsShowing = false;
};

}  // namespace engine
