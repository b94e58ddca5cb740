/*
 * Stores pictures as plain pixels, as LZ4 data or as both, and works out on demand which parts are
 * visible or opaque. Pixels, RowAt and GetVisibleArea fill mutable caches, so even const calls can
 * write to a texture. SetPixels keeps these in step: it drops the packed data, resets the changed
 * rows and takes a new version. A sprite refers to an area of a texture, measured from the bottom,
 * and converts it to texture coordinates.
 */
#include "engine/drawing/Texture.h"

#include <lz4.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/objects/Classes.h"
#include "engine_core/Console.h"

namespace engine {

// All textures share this counter, so a version alone identifies a picture and its state. It
// starts at 1, which leaves 0 to mean that nothing has been computed.
static uint64_t NextVersion() {
    static uint64_t last = 0;
    return ++last;
}

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : m_Width(std::max(width, 0)),
      m_Height(std::max(height, 0)),
      m_Pixels(std::move(pixels)),
      m_Version(NextVersion()) {
    // A list of the wrong length is cut, or filled up with transparent pixels. The extra pixel
    // also keeps m_Pixels from being empty, which is what makes Pixels() unpack.
    m_Pixels.reserve(Count() + 1);  // exactly, to save memory
    m_Pixels.resize(Count() + 1);
}

Texture::Texture(int width, int height, std::string packed)
    : m_Width(width), m_Height(height), m_Packed(std::move(packed)), m_Version(NextVersion()) {}

void Texture::Unpack() const {
    m_Pixels.resize(Count() + 1);
    const auto byteCount = static_cast<int>(Count() * sizeof(uint32_t));
    // The extra pixel is not part of the packed data. Errors give a negative result, so they fail
    // the comparison too. The pixels keep their full size even then, so callers can still read
    // them and the error is not repeated at each use.
    if (LZ4_decompress_safe(m_Packed.data(), reinterpret_cast<char*>(m_Pixels.data()),
                            static_cast<int>(m_Packed.size()), byteCount) != byteCount)
        Console::Error("{0}: the pixels are damaged", Path());
}

uint32_t Texture::At(Vec2 uv) const {
    const auto pixel = [](float coordinate, int size) {
        // Subtracting the floor makes -0.25 the same as 0.75. For tiny negative coordinates the
        // fraction rounds to 1, which the clamp below moves to the last pixel.
        const float fraction = coordinate - std::floor(coordinate);
        return std::clamp(static_cast<int>(fraction * static_cast<float>(size)), 0, size - 1);
    };
    const int x = pixel(uv.x, m_Width), y = pixel(1 - uv.y, m_Height);
    return Pixels()[static_cast<size_t>(y * m_Width + x)];
}

void Texture::SetPixels(Rect area, const std::vector<uint32_t>& pixels) {
    const int left = static_cast<int>(area.x), width = static_cast<int>(area.width);
    const int height = static_cast<int>(area.height);
    // Converts from the bottom to the top: in a texture 100 high, an area at y 10 with height 20
    // starts at row 70.
    const int top = m_Height - static_cast<int>(area.y) - height;
    if (left < 0 || top < 0 || width <= 0 || height <= 0 || left + width > m_Width ||
        top + height > m_Height || pixels.size() < static_cast<size_t>(width) * height)
        return;
    // The area may be just a part of the picture, so the rest must be unpacked before the packed
    // data goes. Without packed data, FreePixels keeps the changed pixels.
    if (m_Pixels.empty()) Unpack();
    m_Packed = std::string();
    for (int y = 0; y < height; ++y)
        std::copy_n(pixels.begin() + y * width, width,
                    m_Pixels.begin() + (top + y) * m_Width + left);
    if (!m_Rows.empty()) std::fill_n(m_Rows.begin() + top, height, Row());
    m_Version = NextVersion();
}

const Texture::Row& Texture::RowAt(int y) const {
    // Only the first call changes the size, so references to rows stay valid.
    m_Rows.resize(static_cast<size_t>(m_Height));
    Row& row = m_Rows[static_cast<size_t>(y)];
    if (std::exchange(row.isComputed, true)) return row;
    const uint32_t* const pixels = &Pixels()[static_cast<size_t>(y) * static_cast<size_t>(m_Width)];
    PixelRange opaque;
    for (int x = 0; x < m_Width; ++x) {
        const uint32_t alpha = pixels[x] >> 24;
        // An `end` of 0 means that no visible pixel was found yet. Alphas of 0, 255, 255, 9, 255
        // give a visible range of 1 to 5 and an opaque one of 1 to 3; of equally long opaque
        // ranges, the first stays.
        if (alpha != 0) row.visible = {row.visible.end ? row.visible.first : x, x + 1};
        if (alpha != 255) opaque.first = x + 1;
        opaque.end = x + 1;
        if (opaque.Length() > row.opaque.Length()) row.opaque = opaque;
    }
    return row;
}

const Texture::VisibleArea& Texture::GetVisibleArea() const {
    if (std::exchange(m_VisibleAreaVersion, m_Version) == m_Version) return m_VisibleArea;
    // The ranges start reversed, so that the first visible row replaces both ends. If there is
    // none, their length stays negative.
    m_VisibleArea = {{m_Width, 0}, {m_Height, 0}};
    for (int y = 0; y < m_Height; ++y) {
        const PixelRange& row = RowAt(y).visible;
        if (row.Length() == 0) continue;
        m_VisibleArea.across = {std::min(m_VisibleArea.across.first, row.first),
                                std::max(m_VisibleArea.across.end, row.end)};
        m_VisibleArea.down = {std::min(m_VisibleArea.down.first, y), y + 1};
    }
    constexpr int kEndless = 1 << 28;
    const auto extend = [](PixelRange& visible, int length) {
        // In a texture 64 wide, a visible range of 0 to 40 becomes endless to the left only, and
        // one of 0 to 64 in both directions.
        if (visible.first == 0) visible.first = -kEndless;
        if (visible.end == length) visible.end = kEndless;
        return visible.first < 0 && visible.end > length;
    };
    // Both calls change their range, so they are made before the && below, which could skip the
    // second.
    const bool isAcross = extend(m_VisibleArea.across, m_Width),
               isDown = extend(m_VisibleArea.down, m_Height);
    m_VisibleArea.isUnbounded = isAcross && isDown;
    return m_VisibleArea;
}

void Sprite::Describe(Fields& f) {
    f("border", &Sprite::border);
    f("pivot", &Sprite::pivot);
    f("pixelsPerUnit", &Sprite::pixelsPerUnit);
    f("atlas", &Sprite::atlas);
}

std::shared_ptr<Sprite> Sprite::FromTexture(std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    sprite->area = {0, 0, static_cast<float>(texture->Width()),
                    static_cast<float>(texture->Height())};
    // Moved last, as the size above is read from it.
    sprite->texture = std::move(texture);
    return sprite;
}

Rect Sprite::UV() const {
    // Avoids dividing by zero; without a usable texture, the area is the whole unit square.
    if (!texture || texture->Width() == 0 || texture->Height() == 0) return {0, 0, 1, 1};
    const float across = 1.0f / static_cast<float>(texture->Width());
    const float up = 1.0f / static_cast<float>(texture->Height());
    return {area.x * across, area.y * up, area.width * across, area.height * up};
}

std::shared_ptr<Sprite> Atlas::Find(std::string_view name) const {
    for (const auto& sprite : sprites)
        if (sprite->name == name) return sprite;
    return nullptr;
}

}  // namespace engine
