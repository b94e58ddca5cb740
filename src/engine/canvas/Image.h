#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/drawing/Texture.h"

namespace engine {

enum class ImageType : int32_t { Simple, Sliced, Tiled, Filled };
const EnumNames& NamesOf(ImageType);

/// Where filling begins, for origins 0 to 3. Horizontal: left, right. Vertical: bottom, top.
/// Radial90: the corners lower left, upper left, upper right, lower right. Radial180 and Radial360:
/// bottom, left, top, right.
enum class FillMethod : int32_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };
const EnumNames& NamesOf(FillMethod);

/// Returns the largest rectangle with these proportions within `area`, aligned by the pivot.
Rect FitAspectRatio(Rect area, Vec2 proportions, Vec2 pivot);

/// Shows a sprite or, without one, a plain rectangle in its colour.
class Image : public Graphic {
  public:
    static void Describe(Fields& f);

    std::shared_ptr<Sprite> GetSprite() const { return m_Sprite; }
    virtual void SetSprite(std::shared_ptr<Sprite> sprite);
    ImageType Type() const { return m_Type; }
    void SetType(ImageType type);
    float FillAmount() const { return m_FillAmount; }
    void SetFillAmount(float amount);  // clamped to 0..1
    void SetFill(FillMethod method, int origin, bool clockwise = true);

    std::shared_ptr<const Texture> MainTexture() const override;
    void BuildMesh(MeshBuilder& mesh) override;
    Vec2 PreferredSize() const override;

  protected:
    std::shared_ptr<Sprite> m_Sprite;
    ImageType m_Type = ImageType::Simple;
    FillMethod m_FillMethod = FillMethod::Radial360;
    int m_FillOrigin = 0;
    bool m_FillClockwise = true;
    bool m_PreserveAspect = false;
    float m_FillAmount = 1;
};
extern template ClassInfo& ClassOf<Image>();

/// Shows a texture or a part of it.
class RawImage : public Graphic {
  public:
    static void Describe(Fields& f);
    std::shared_ptr<const Texture> MainTexture() const override { return m_Texture; }
    void BuildMesh(MeshBuilder& mesh) override;
    Vec2 PreferredSize() const override;

  private:
    std::shared_ptr<Texture> m_Texture;
    Rect m_UV{0, 0, 1, 1};
};

}  // namespace engine
