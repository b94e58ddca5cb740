#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/animation/Animation.h"
#include "engine/drawing/ParticleSystem.h"

/// Fires particles whenever the clip "idle01" of its object begins.
class Paohuo_Effect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::ParticleSystem> m_particleObj;

    void DoAfterAnimtion();
    void FirstFrame() override;
};

/// Names the animation of an object that has it further below.
class SpecifyAnimation : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Animation> Anim;

    /// Else the object's own.
    static engine::Animation* GetAnimation(const engine::Object* object);
};
