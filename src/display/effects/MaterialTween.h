#pragma once

#include "engine/animation/Tween.h"
#include "engine/drawing/Material.h"

/// Animates one value of the shared material on its object, which affects all users of that
/// material. Restarts whenever it is enabled.
class MaterialTween : public engine::Tween {
  public:
    static void Describe(engine::Fields& f) { f.Base<engine::Tween>(); }
    void Enabled() override;

  protected:
    MaterialTween(engine::PropertyId property, float atEnd)
        : m_Property(property), m_AtEnd(atEnd) {}

  private:
    void OnUpdate(float factor, bool isFinished) override;

    engine::PropertyId m_Property;
    float m_AtEnd;  // final value; the first is 0
    std::shared_ptr<engine::Material> dissMaterial;
};

/// Dissolves an image. Its effect enables it again each time it is played.
class DissolveEffectAnim : public MaterialTween {
  public:
    DissolveEffectAnim() : MaterialTween("_BurnAmount", 1) {}
};

class EffectAlpha : public MaterialTween {
  public:
    EffectAlpha() : MaterialTween("_MainTexMarskAlpha", 1) {}
};

class EffectUvScale : public MaterialTween {
  public:
    EffectUvScale() : MaterialTween("_MainTexMarskScale", 10) {}
};
