#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationPart.h"
#include "engine/animation/ClipRun.h"

namespace engine {

/// Plays one clip at a time out of named states; "Base Layer.x" equals "x". Whenever its object
/// becomes active it starts the default state anew, at the speed it had. What only the state
/// before has moved goes back to what it was.
///
///     <Animator unscaled="true"><clip>Assets/.../Ani_In.clip</clip></Animator>
class Animator : public AnimationPart {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;  // the first is the default state
    float speed = 1;
    bool unscaled = false;  // runs on while the game holds time at 0

    /// Shows within the call where the state begins; `normalisedTime` 1 is its end. There is one
    /// layer, whatever is asked for. An unknown state changes nothing.
    void Play(std::string_view state, int layer = -1, float normalisedTime = 0);
    void CrossFade(std::string_view state, float seconds);
    std::string_view State() const;
    bool IsIn(std::string_view state) const;
    float NormalisedTime() const;
    bool HasState(std::string_view state) const;
    void Advance(float seconds);

  private:
    void StartAnew() override;
    void Step() override;
    bool IsEndless() const override { return m_Run.IsEndless(); }
    void Begin(std::string_view state, float normalisedTime, float fade);

    ClipRun m_Run;
};

}  // namespace engine
