#pragma once

#include <string>
#include <string_view>

#include "engine/canvas/Graphic.h"

namespace engine {

class Atlas;
class Font;
class TextLayout;

/// The low byte is the horizontal alignment, the high byte the vertical one.
enum class TextAlignment : int32_t {
    TopLeft = 0x101,
    Top = 0x102,
    TopRight = 0x104,
    Left = 0x201,
    Centre = 0x202,
    Right = 0x204,
    BottomLeft = 0x401,
    Bottom = 0x402,
    BottomRight = 0x404,
    MidlineLeft = 0x1001,
    Midline = 0x1002,
    MidlineRight = 0x1004,
};
const EnumNames& NamesOf(TextAlignment);
/// HorizontalFraction: 0 at the left, 1 at the right. VerticalFraction: 0 at the top, 1 at the
/// bottom.
float HorizontalFraction(TextAlignment alignment);
float VerticalFraction(TextAlignment alignment);

/// Text on a canvas, plain or rich. Tags: color, size, space, sprite, b, i, link. The mesh has four
/// vertices per character; the characters of tags have them too, but no triangles.
class Text : public Graphic {
  public:
    static void Describe(Fields& f);

    const std::string& GetText() const { return m_Text; }
    virtual void SetText(std::string_view text);
    /// Null: the standard font.
    void SetFont(std::shared_ptr<Font> font);
    std::shared_ptr<Font> GetFont() const;
    void SetFontSize(float size);
    float FontSize() const { return m_Size; }
    void SetAlignment(TextAlignment alignment);
    void SetRich(bool rich);
    bool IsRich() const { return m_Rich; }
    /// Uses the largest font size between the limits at which the text fits. A `largest` of 0
    /// switches this off.
    void SetBestFit(float smallest, float largest);
    void SetWrap(bool wrap);

    /// Returns the size that the text needs. Without a width, it is not wrapped.
    Vec2 PreferredSize() const override;
    Vec2 PreferredSize(std::string_view text, float width) const;
    float PreferredWidth() const { return PreferredSize().x; }
    float PreferredHeight() const;  // wrapped at the current width
    float PreferredLength(Axis axis) const override;
    int LineCount() const;
    /// Returns where a character begins on its baseline, relative to the pivot. The index after the
    /// last character is valid, too.
    Vec2 PenAt(int character) const;
    /// Returns the id of the link under a screen point; empty when there is none.
    std::string LinkAt(Vec2 screen, const Camera* camera) const;

    std::shared_ptr<const Texture> MainTexture() const override { return nullptr; }
    void BuildMesh(MeshBuilder& mesh) override;
    void RectChanged() override;

  protected:
    bool IsPixelExact() const override { return true; }

    std::string m_Text;
    std::shared_ptr<Font> m_Font;
    float m_Size = 24;
    float m_SmallestFit = 0, m_LargestFit = 0;
    float m_LineSpacing = 1;
    TextAlignment m_Alignment = TextAlignment::TopLeft;
    bool m_Rich = false;
    bool m_Bold = false;
    bool m_Wrap = true;

  private:
    struct Measured {
        size_t key = 0;
        Vec2 size;
    };
    void SetChanged();
    /// The result is valid until any text is laid out again.
    TextLayout& BreakLines(std::string_view text, float size, float width) const;
    TextLayout& GetLayout(std::string_view text) const;
    float FittingSize() const;
    float WrapWidth() const;

    mutable Measured m_Unwrapped, m_Wrapped;  // cached, as some screens ask every frame
};
extern template ClassInfo& ClassOf<Text>();

/// True when the standard font can draw every character of the text.
bool HasGlyphs(std::string_view text);

/// Sets the pictures that "sprite" tags show, by index.
void SetTextPictures(std::shared_ptr<Atlas> pictures);

}  // namespace engine
