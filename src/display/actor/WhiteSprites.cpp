#include "display/actor/WhiteSprites.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace {

using SpritePtr = std::shared_ptr<engine::Sprite>;
using TexturePtr = std::shared_ptr<engine::Texture>;

// The keys are held, or a new picture could stand at the address of one that is gone.
std::unordered_map<SpritePtr, SpritePtr> s_Sprites;
std::unordered_map<TexturePtr, TexturePtr> s_Textures;

/// Pictures have dark edges, which have to stay for a unit to keep its shape.
constexpr float kDark = 55, kBright = 90;

uint32_t White(uint32_t pixel) {
    const auto channel = [&](int shift) { return static_cast<float>((pixel >> shift) & 0xff); };
    const float brightest = std::max({channel(0), channel(8), channel(16)});
    const float share = engine::Clamp01((brightest - kDark) / (kBright - kDark));
    uint32_t white = pixel & 0xff000000;
    for (const int shift : {0, 8, 16})
        white |= static_cast<uint32_t>(engine::Lerp(channel(shift), 255, share)) << shift;
    return white;
}

TexturePtr White(const TexturePtr& texture) {
    TexturePtr& white = s_Textures[texture];
    if (white) return white;
    std::vector<uint32_t> pixels;
    for (const uint32_t pixel : texture->Pixels()) pixels.push_back(White(pixel));
    return white = std::make_shared<engine::Texture>(texture->Width(), texture->Height(),
                                                     std::move(pixels));
}

}  // namespace

SpritePtr WhiteSprites::Of(const SpritePtr& sprite) {
    if (!sprite || !sprite->texture) return sprite;
    SpritePtr& white = s_Sprites[sprite];
    if (white) return white;
    white = std::make_shared<engine::Sprite>(*sprite);
    white->texture = White(sprite->texture);
    return white;
}

void WhiteSprites::Clear() {
    s_Sprites.clear();
    s_Textures.clear();
}
