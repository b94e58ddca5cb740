#include "engine/drawing/Texture.h"

#include <algorithm>

#include "engine/objects/Classes.h"

namespace engine {

static uint64_t NextVersion() {
    static uint64_t last = 0;
    return ++last;
}

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : m_Width(std::max(width, 0)),
      m_Height(std::max(height, 0)),
      m_Pixels(std::move(pixels)),
      m_Version(NextVersion()) {
    const size_t count = static_cast<size_t>(m_Width) * static_cast<size_t>(m_Height) + 1;
    m_Pixels.reserve(count);  // no more than that
    m_Pixels.resize(count);
}

void Texture::SetPixels(Rect area, const std::vector<uint32_t>& pixels) {
    const int left = static_cast<int>(area.x), width = static_cast<int>(area.width);
    const int height = static_cast<int>(area.height);
    const int top = m_Height - static_cast<int>(area.y) - height;
    if (left < 0 || top < 0 || width <= 0 || height <= 0 || left + width > m_Width ||
        top + height > m_Height || pixels.size() < static_cast<size_t>(width) * height)
        return;
    for (int y = 0; y < height; ++y)
        std::copy_n(pixels.begin() + y * width, width,
                    m_Pixels.begin() + (top + y) * m_Width + left);
    m_Version = NextVersion();
}

void Sprite::Describe(Fields& f) {
    f("border", &Sprite::border);
    f("pivot", &Sprite::pivot);
    f("pixelsPerUnit", &Sprite::pixelsPerUnit);
    f("atlas", &Sprite::atlas);
}

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    sprite->area = {0, 0, static_cast<float>(texture->Width()),
                    static_cast<float>(texture->Height())};
    sprite->texture = std::move(texture);
    return sprite;
}

Rect Sprite::UV() const {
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
