#pragma once

#include "engine/animation/ClipBlender.h"

namespace engine {

class Component;

/// Plays one clip at a time on a component's object and the objects below it.
class ClipPlayer {
  public:
    /// Starts a clip and shows its first pose within the call. With `fade`, blends into the clip
    /// over that many seconds instead.
    void Start(Component& component, std::shared_ptr<const Clip> clip, Wrap wrap, float time = 0,
               float fade = 0);
    /// Advances the clip, shows the new pose and calls the events passed on the way. True when the
    /// clip has just ended.
    bool Advance(Component& component, float seconds);

    const Clip* GetClip() const { return m_Clip.get(); }
    float Time() const { return m_Time; }
    bool IsEndless() const { return m_Clip && engine::IsEndless(m_Wrap); }

  private:
    void Show(float fraction);

    ClipBlender m_Blender;
    std::shared_ptr<const Clip> m_Clip;
    int m_ClipIndex = 0;
    Wrap m_Wrap = Wrap::Once;
    float m_Time = 0;
    Fade m_Fade;
    bool m_HasEnded = false;
    int m_Generation = 0;
};

}  // namespace engine
