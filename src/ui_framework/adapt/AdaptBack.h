#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Layout.h"
#include "engine/drawing/SpriteRenderer.h"

// Backgrounds that fill the screen without distortion. They do not follow later size changes.

/// A picture with an aspect fitter on the loading canvas.
class AdaptBack : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Enabled() override;

  private:
    float m_ImageHWRadio = 2.17f;  // width / height
    engine::Ref<engine::AspectFitter> m_AspectRatioFitter;
    engine::Ref<engine::Object> m_RectTransform;
};

/// A sprite in the scene.
class AdaptBackSpriteRender : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Enabled() override;

    /// How much larger than in the template the sprite is drawn; 1 when its picture is wider in
    /// proportion than the screen.
    float GetXScale() const;
    float GetYScale() const;

  private:
    bool IsWiderThanScreen() const;
    engine::Ref<engine::SpriteRenderer> m_SpMainBk;
    engine::Vec2 m_InitSize;
};

/// An image on a canvas, moved to the origin of the world.
class AdaptBgKeepRatioFill : public engine::Component {
  public:
    void FirstFrame() override;
};
