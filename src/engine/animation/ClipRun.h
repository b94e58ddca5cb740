#pragma once

#include "engine/animation/Rig.h"

namespace engine {

class Component;

/// One clip after the other, playing on the tree of a component.
class ClipRun {
  public:
    /// Shows where the clip begins within the call; with `fade` it goes over to it within so many
    /// seconds.
    void Start(Component& player, std::shared_ptr<const Clip> clip, Wrap wrap, float time = 0,
               float fade = 0);
    /// Moves on, shows it and calls the events on the way. True when that brought the clip to its
    /// end.
    bool Advance(Component& player, float seconds);

    const Clip* GetClip() const { return m_Clip.get(); }
    float Time() const { return m_Time; }
    bool IsEndless() const { return m_Clip && engine::IsEndless(m_Wrap); }

  private:
    void Show(float share);

    Rig m_Rig;
    std::shared_ptr<const Clip> m_Clip;
    int m_Bound = 0;
    Wrap m_Wrap = Wrap::Once;
    float m_Time = 0;
    Fade m_Fade;
    bool m_HasEnded = false;
    int m_Turn = 0;
};

}  // namespace engine
