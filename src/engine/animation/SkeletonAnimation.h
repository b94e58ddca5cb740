#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationPart.h"
#include "engine/animation/ClipRun.h"
#include "engine_core/Event.h"

namespace engine {

/// A jointed figure: the objects below are its parts, sprites mostly, and its animations are clips
/// that move them. One plays at a time. What only the one before has moved goes back to what it
/// was.
///
///     <SkeletonAnimation start="idle"><clip>Assets/.../idle.clip</clip></SkeletonAnimation>
class SkeletonAnimation : public AnimationPart {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;
    /// What it plays whenever its object becomes active; may be empty.
    std::string start;
    bool startLoops = true;
    float timeScale = 1;
    bool unscaled = false;  // runs on while the game holds time at 0

    /// An animation that does not loop has come to its end. Raised within the animation step of a
    /// frame only, so a handler may start the next one.
    Event<const std::string&> onComplete;

    bool Has(std::string_view animation) const;
    float Duration(std::string_view animation) const;  // 0 for an unknown one
    /// From its beginning, which shows within the call. False, and nothing changes, for an unknown
    /// one.
    bool Play(std::string_view animation, bool loop);
    std::string_view Current() const;
    /// Moves on by so many seconds and shows it at once.
    void Advance(float seconds);

  private:
    void StartAnew() override;
    void Step() override;
    bool IsEndless() const override { return m_Run.IsEndless(); }

    ClipRun m_Run;
    bool m_HasCompleted = false;  // and nobody has been told yet
};

}  // namespace engine
