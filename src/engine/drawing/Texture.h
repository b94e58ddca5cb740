#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Rect.h"

namespace engine {

class Fields;

/// A range of adjacent pixels, from `first` to before `end`.
struct PixelRange {
    int first = 0, end = 0;
    int Length() const { return end - first; }
};

/// A picture: 32-bit RGBA, rows from the top.
class Texture : public Asset {
  public:
    Texture(int width, int height, std::vector<uint32_t> pixels = {});
    /// Takes pixels packed with LZ4. They are unpacked on first use, as many textures are loaded
    /// long before.
    Texture(int width, int height, std::string packed);

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    /// One more pixel can be read after the last, so that all can be read in pairs.
    std::span<const uint32_t> Pixels() const {
        if (m_Pixels.empty()) Unpack();
        return {m_Pixels.data(), m_Pixels.size() - 1};
    }
    /// Returns the pixel at these texture coordinates. The picture repeats beyond its edges, and
    /// must not be empty.
    uint32_t At(Vec2 uv) const;
    /// Frees the pixels if they can be unpacked again. For callers that have copied them.
    void FreePixels() const {
        if (!m_Packed.empty()) m_Pixels = std::vector<uint32_t>();
    }
    /// `area` is in pixels, y from the bottom; `pixels` are in rows from the top. Does nothing when
    /// the area is outside the texture or there are too few pixels.
    void SetPixels(Rect area, const std::vector<uint32_t>& pixels);
    /// Different after each change, and unique among all textures.
    uint64_t Version() const { return m_Version; }

    struct Row {
        PixelRange visible;  // everything outside is transparent
        PixelRange opaque;   // the longest fully opaque range
        bool isComputed = false;
    };
    const Row& RowAt(int y) const;
    /// The columns and rows outside of which the texture is transparent. Ranges that reach an edge
    /// continue without end, as the texture does.
    struct VisibleArea {
        PixelRange across, down;
        bool isUnbounded = false;
    };
    /// For triangles of less height, skipping transparent edges saves no time.
    static constexpr int kMinHeightToTrim = 32;
    const VisibleArea& GetVisibleArea() const;

  private:
    size_t Count() const { return static_cast<size_t>(m_Width) * static_cast<size_t>(m_Height); }
    void Unpack() const;

    int m_Width, m_Height;
    std::string m_Packed;  // empty when never packed, or when pixels have changed
    mutable std::vector<uint32_t> m_Pixels;
    uint64_t m_Version;
    mutable std::vector<Row> m_Rows;  // empty until first needed
    mutable VisibleArea m_VisibleArea;
    mutable uint64_t m_VisibleAreaVersion = 0;  // the version that m_VisibleArea describes
};

/// A part of a texture. `border` (left, bottom, right, top; in pixels) is not stretched in sliced
/// images; `pivot` is a fraction of the size. Picture files are loaded as sprites; As<Texture>()
/// gives their texture.
class Sprite : public Asset {
  public:
    static void Describe(Fields& f);
    static std::shared_ptr<Sprite> FromTexture(std::shared_ptr<Texture> texture);

    std::string name;
    std::shared_ptr<Texture> texture;
    Rect area;  // pixels, y from the bottom
    Vec4 border;
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
    /// The name of the atlas that contains the picture; empty when there is none.
    std::string atlas;

    Vec2 Size() const { return {area.width, area.height}; }
    /// The area as texture coordinates.
    Rect UV() const;

  private:
    AssetPtr Underlying() const override { return texture; }
};

/// Sprites by name.
class Atlas : public Asset {
  public:
    std::vector<std::shared_ptr<Sprite>> sprites;
    std::shared_ptr<Sprite> Find(std::string_view name) const;
};

}  // namespace engine
