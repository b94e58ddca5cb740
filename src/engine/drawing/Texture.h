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

/// Pixels side by side, from `first` to before `end`.
struct Stretch {
    int first = 0, end = 0;
    int Length() const { return end - first; }
};

/// A picture: 32-bit RGBA, rows from the top.
class Texture : public Asset {
  public:
    Texture(int width, int height, std::vector<uint32_t> pixels = {});
    /// Pixels packed with LZO. The first who looks unpacks them: many are loaded long before.
    Texture(int width, int height, std::string packed);

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    /// One more may be read behind the last, so that all can be read in pairs.
    std::span<const uint32_t> Pixels() const {
        if (m_Pixels.empty()) Unpack();
        return {m_Pixels.data(), m_Pixels.size() - 1};
    }
    /// For whoever has a copy of them: gives back their memory, if they can be unpacked again.
    void Rest() const {
        if (!m_Packed.empty()) m_Pixels = std::vector<uint32_t>();
    }
    /// `area` in pixels, y from the bottom; `pixels` by rows from the top. Nothing happens when
    /// one of them does not fit.
    void SetPixels(Rect area, const std::vector<uint32_t>& pixels);
    /// Another one after each change. No two textures ever have the same.
    uint64_t Version() const { return m_Version; }

    struct Row {
        Stretch seen;    // outside of it nothing shows
        Stretch opaque;  // the longest one that lets nothing through
        bool isKnown = false;
    };
    const Row& RowAt(int y) const;
    /// The columns and rows outside of which nothing shows. Those at the edge go on without end, as
    /// the texture does.
    struct Seen {
        Stretch across, down;
        bool isAll = false;
    };
    /// Smaller triangles are drawn as fast with the clear edges of their texture.
    static constexpr int kWorthTrimming = 32;
    const Seen& WhereSeen() const;

  private:
    size_t Count() const { return static_cast<size_t>(m_Width) * static_cast<size_t>(m_Height); }
    void Unpack() const;

    int m_Width, m_Height;
    std::string m_Packed;  // empty when it never was, or when pixels have changed
    mutable std::vector<uint32_t> m_Pixels;
    uint64_t m_Version;
    mutable std::vector<Row> m_Rows;  // none before the first question
    mutable Seen m_Seen;
    mutable uint64_t m_SeenVersion = 0;  // the one that it tells of
};

/// A part of a texture. `border` (left, bottom, right, top; pixels) is what a sliced image keeps
/// unstretched; `pivot` is 0..1 of the size. Picture files are loaded as sprites, and whoever asks
/// one for its texture gets that.
class Sprite : public Asset {
  public:
    static void Describe(Fields& f);
    static std::shared_ptr<Sprite> Whole(std::shared_ptr<Texture> texture);

    std::string name;
    std::shared_ptr<Texture> texture;
    Rect area;  // pixels, y from the bottom
    Vec4 border;
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
    /// The atlas the picture belongs to, by its file's name; empty when there is none.
    std::string atlas;

    Vec2 Size() const { return {area.width, area.height}; }
    /// The area as texture coordinates.
    Rect UV() const;

  private:
    AssetPtr Behind() const override { return texture; }
};

/// Sprites by name.
class Atlas : public Asset {
  public:
    std::vector<std::shared_ptr<Sprite>> sprites;
    std::shared_ptr<Sprite> Find(std::string_view name) const;
};

}  // namespace engine
