#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationComponent.h"
#include "engine/animation/ClipPlayer.h"
#include "engine_core/Event.h"

namespace engine {

/// Animates a jointed figure: the objects below are its parts, mostly sprites, and its animations
/// are clips that move them. Plays one at a time. Values that only the previous one animated return
/// to what they were.
///
///     <SkeletonAnimation start="idle"><clip>Assets/.../idle.clip</clip></SkeletonAnimation>
class SkeletonAnimation : public AnimationComponent {
  public:
    static void Describe(Fields& f);

    std::vector<std::shared_ptr<Clip>> clips;
    /// The animation to play whenever the object becomes active; may be empty.
    std::string start;
    bool startLoops = true;
    float timeScale = 1;
    bool unscaled = false;  // continues at time scale 0

    /// Raised when an animation that does not loop has ended. Only raised in the animation step of
    /// a frame, so handlers can start the next animation.
    Event<const std::string&> onComplete;

    bool Has(std::string_view animation) const;
    float Duration(std::string_view animation) const;  // 0 if unknown
    /// Plays an animation from its beginning and shows its first pose within the call. For an
    /// unknown animation, changes nothing and returns false.
    bool Play(std::string_view animation, bool loop);
    std::string_view Current() const;
    /// Advances by `seconds` and shows the new pose at once.
    void Advance(float seconds);

  private:
    void Restart() override;
    void Step() override;
    bool IsEndless() const override { return m_Player.IsEndless(); }

    ClipPlayer m_Player;
    bool m_HasCompleted = false;  // onComplete is still to be raised
};

}  // namespace engine
