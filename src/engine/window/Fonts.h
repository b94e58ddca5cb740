#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/assets/Asset.h"
#include "engine/maths/Rect.h"

namespace engine {

class Texture;

/// The picture of a character in one size of pixels.
struct Glyph {
    std::shared_ptr<const Texture> page;  // none: nothing to see, as for blanks
    Rect uv;
    Rect area;  // pixels, around the pen's place on the baseline
};

/// A typeface. Measures are shares of the font size, so that a text is broken into the same lines
/// on every screen; its pictures are drawn pixel by pixel for the size on the screen.
class Font : public Asset {
  public:
    /// The one of the system that has Chinese characters. Never none: without any such font on the
    /// device, texts are invisible and keep their size.
    static const std::shared_ptr<Font>& Standard();
    /// None, with the reason in `error`, when the bytes are no font.
    static std::shared_ptr<Font> FromBytes(std::string bytes, std::string& error);
    ~Font() override;

    bool Has(char32_t character) const;
    /// From one pen position to the next; no kerning.
    float Advance(char32_t character, bool bold) const;
    float Ascent() const { return m_Ascent; }
    float Descent() const { return m_Descent; }  // above 0

    /// Good until the next call.
    const Glyph& GlyphOf(char32_t character, int pixels, bool bold, bool italic);

  private:
    class Face;
    class Pages;
    explicit Font(std::unique_ptr<Face> face);
    Glyph Draw(char32_t character, int pixels, bool bold, bool italic);

    std::unique_ptr<Face> m_Face;
    std::unique_ptr<Pages> m_Pages;
    float m_Ascent = 0.94f, m_Descent = 0.23f;
    mutable std::unordered_map<char32_t, float> m_Advances;
    std::unordered_map<uint64_t, Glyph> m_Glyphs;
};

}  // namespace engine
