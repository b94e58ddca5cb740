#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationComponent.h"
#include "engine/animation/ClipBlender.h"

namespace engine {

/// The state of one clip in an Animation. Changes take effect in the next animation step, even at
/// time scale 0. At the end of its clip, a state that plays once switches itself off; the time of
/// an endless one continues from 0.
struct AnimationState {
    std::string name;
    std::shared_ptr<Clip> clip;
    float time = 0, speed = 1;
    /// States of one layer are blended by weight. If the weights add up to less than 1, the layers
    /// below and finally the original value supply the rest: at 0.5, a shake has half its strength.
    float weight = 1;
    int layer = 0;
    bool on = false;
    Wrap wrap = Wrap::Once;

  private:
    friend class Animation;
    int m_ClipIndex = -1;  // the clip's index in m_Blender while the state is on
    float m_PreviousTime = 0;
    int m_Generation = 0;
};

/// Plays several clips at once, each with a state that code can change. Whenever the object becomes
/// active, all clips stop and, with `playAutomatically`, the default clip restarts.
///
///     <Animation><clip>Assets/.../idle.clip</clip><clip>Assets/.../run.clip</clip></Animation>
class Animation : public AnimationComponent {
  public:
    Animation();
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default
    bool playAutomatically = true;

    /// Plays a clip instead of the others in its layer; without a name the default clip. A clip
    /// that is already playing continues. False when there is no such clip.
    bool Play(std::string_view name = {});
    void Stop(std::string_view name = {});  // without a name: all
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    bool IsPlaying(std::string_view name = {}) const;
    AnimationState* State(std::string_view name);
    const std::vector<std::unique_ptr<AnimationState>>& States();
    void Add(std::shared_ptr<Clip> clip, std::string_view name);
    void Sample();  // applies the states now

  private:
    void Restart() override;
    void Step() override;
    void AddState(const std::shared_ptr<Clip>& clip, std::string_view name);
    void Show(float fraction);

    std::vector<std::unique_ptr<AnimationState>> m_States;
    size_t m_ClipsSeen = 0;
    ClipBlender m_Blender;
    Fade m_Fade;
    bool m_IsShowing = false;
};

}  // namespace engine
