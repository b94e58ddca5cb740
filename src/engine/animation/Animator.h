#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationComponent.h"
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// Plays one clip at a time, chosen by its state name; "Base Layer.x" equals "x". Whenever the
/// object becomes active, the default state restarts; `speed` is kept. Values that only the
/// previous state animated return to what they were.
///
///     <Animator unscaled="true"><clip>Assets/.../Ani_In.clip</clip></Animator>
class Animator : public AnimationComponent {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default state
    float speed = 1;
    bool unscaled = false;  // continues at time scale 0

    /// Plays a state and shows its first pose within the call. `normalisedTime` is where to start,
    /// 1 being the end. `layer` is ignored, as there is only one. An unknown state changes nothing.
    void Play(std::string_view state, int layer = -1, float normalisedTime = 0);
    void CrossFade(std::string_view state, float seconds);
    std::string_view State() const;
    bool IsIn(std::string_view state) const;
    float NormalisedTime() const;
    bool HasState(std::string_view state) const;
    void Advance(float seconds);

  private:
    void Restart() override;
    void Step() override;
    bool IsEndless() const override { return m_Player.IsEndless(); }
    void Begin(std::string_view state, float normalisedTime, float fade);

    ClipPlayer m_Player;
};

}  // namespace engine
