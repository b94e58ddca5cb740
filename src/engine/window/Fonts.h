#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/assets/Asset.h"
#include "engine/maths/Rect.h"

namespace engine {

class Texture;

/// The picture of a character at one size in pixels.
struct Glyph {
    std::shared_ptr<const Texture> page;  // null: invisible, such as blanks
    Rect uv;
    Rect area;  // pixels, relative to the pen on the baseline
};

/// A typeface. Measures are fractions of the font size, so that a text has the same lines on every
/// screen. Glyphs are rendered for the size in pixels on the screen.
class Font : public Asset {
  public:
    /// The system's font with Chinese characters. Never null: if the device has no such font, texts
    /// are invisible but keep their size.
    static const std::shared_ptr<Font>& Standard();
    /// Null, with the reason in `error`, when the bytes are not a font.
    static std::shared_ptr<Font> FromBytes(std::string bytes, std::string& error);
    ~Font() override;

    bool Has(char32_t character) const;
    /// The distance to the next pen position, without kerning.
    float Advance(char32_t character, bool bold) const;
    float Ascent() const { return m_Ascent; }
    float Descent() const { return m_Descent; }  // positive

    /// Valid until the next call.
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
