#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"

/// A sprite as one plain rectangle: lighter than an image.
class UImage : public engine::Graphic {
  public:
    static void Describe(engine::Fields& f);
    std::shared_ptr<engine::Sprite> sprite() const { return m_Sprite; }
    void SetSprite(std::shared_ptr<engine::Sprite> sprite);

    std::shared_ptr<const engine::Texture> MainTexture() const override;
    void BuildMesh(engine::MeshBuilder& mesh) override;
    /// The left, bottom, right and top edge of the drawn area.
    engine::Vec4 GetDrawingDimensions(bool shouldPreserveAspect) const;

  private:
    std::shared_ptr<engine::Sprite> m_Sprite;
};

/// An image that can be greyed out. Its material clips it to the mask around it.
class UIImage : public engine::Image {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Frame() override;
    void SetGray();
    void SetClip();

    bool m_bGray = false;

  private:
    std::shared_ptr<engine::Material> _grayMaterial;  // each image draws with a copy
    engine::Ref<engine::Mask> mask;
    engine::Ref<engine::RectMask> rectmask2d;  // takes precedence over `mask`
};
