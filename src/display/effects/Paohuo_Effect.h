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

/// Names the animation of an object whose animation is on another object, such as a child.
class SpecifyAnimation : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Animation> Anim;

    /// Returns the specified animation, or else the object's own.
    static engine::Animation* GetAnimation(const engine::Object* object);
};
