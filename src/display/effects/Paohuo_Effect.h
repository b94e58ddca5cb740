#pragma once

// Not used by the game yet.

#include "engine/animation/Animation.h"
#include "engine/drawing/ParticleSystem.h"

/// Plays particles whenever the clip "idle01" of its object starts.
class Paohuo_Effect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::ParticleSystem> m_particleObj;

    void DoAfterAnimtion();
    void FirstFrame() override;
};

/// Refers to the animation of an object when it is further below.
class SpecifyAnimation : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Animation> Anim;

    /// Returns the specified animation, or else the object's own.
    static engine::Animation* GetAnimation(const engine::Object* object);
};
