/*
 * Turns a string and its style into quads and answers questions about size, lines, pens and links.
 * Whatever needs positions goes through GetLayout(), which finds the font size, breaks the lines
 * and aligns them in the rectangle. All texts share one layout object, so a result must be used up
 * before the next call that lays out a text. Preferred sizes take the set font size instead of the
 * fitted one and are cached by a hash of their inputs.
 */
#include "engine/canvas/Text.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>

#include "engine/canvas/SpriteMesh.h"
#include "engine/canvas/TextLayout.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine/window/Fonts.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

using Kind = StyledCharacter::Kind;

// No text exceeds this width, so it switches wrapping off. PreferredSize() also compares with it
// to choose its cache.
constexpr float kEndless = std::numeric_limits<float>::infinity();

/// The maximum size in which glyphs are rendered; larger ones are scaled up.
constexpr int kMaxPixels = 200;

// Never destroyed, so it can still be used while other statics are destroyed at exit.
std::shared_ptr<Atlas>& Pictures() {
    static auto* const pictures = new std::shared_ptr<Atlas>;
    return *pictures;
}

template <class... Values>
size_t HashOf(const Values&... values) {
    // The order of the values counts: two values with the hashes a and b give (31 + a) * 31 + b.
    size_t hash = 1;
    ((hash = hash * 31 + std::hash<Values>()(values)), ...);
    return hash;
}

/// Adds the characters of a text to its mesh, aligned to whole pixels.
class TextMesh {
  public:
    TextMesh(MeshBuilder& mesh, Font& font, Colour colour, float pixelsPerUnit)
        : m_Mesh(mesh), m_Font(font), m_Colour(colour), m_Pixels(pixelsPerUnit) {}

    // Each path has to add four vertices, also for tags, gaps and missing glyphs, or the vertices
    // of later characters would no longer match their indices.
    void Add(const StyledCharacter& c, Vec2 pen, float advance) {
        if (c.kind == Kind::Picture)
            AddPicture(c, pen, advance);
        else if (c.kind != Kind::Shown || !AddGlyph(c, pen))
            AddEmptyQuad(pen, advance);
    }

  private:
    bool AddGlyph(const StyledCharacter& c, Vec2 pen) {
        // Size 150 at 2 pixels per unit requests 300 pixels: the glyph is rendered at 200 and
        // stretched by 1.5.
        const float requested = c.size * m_Pixels;
        const int pixels =
            static_cast<int>(std::lround(std::clamp<float>(requested, 1, kMaxPixels)));
        const Glyph& glyph = m_Font.GlyphOf(c.character, pixels, c.bold, c.italic);
        if (!glyph.page) return false;
        const float stretch = requested > kMaxPixels ? requested / kMaxPixels : 1;
        const Rect& area = glyph.area;
        m_Mesh.UseTexture(glyph.page);
        // Only the pen is rounded, in pixels, then all is divided back into canvas units. At 1.5
        // pixels per unit, a pen at 10.3 becomes pixel 15 and so 10.
        m_Mesh.Quad({(std::round(pen.x * m_Pixels) + area.x * stretch) / m_Pixels,
                     (std::round(pen.y * m_Pixels) + area.y * stretch) / m_Pixels,
                     area.width * stretch / m_Pixels, area.height * stretch / m_Pixels},
                    glyph.uv, ColourOf(c));
        return true;
    }

    // The area reaches from the descent to the ascent. The advance includes a gap on both sides,
    // added in TextLayout::Measure(), so both places must use the same gap. Only the alpha of the
    // text's colour applies to pictures.
    void AddPicture(const StyledCharacter& c, Vec2 pen, float advance) {
        const Sprite* picture = TextPicture(c.picture);
        if (!picture) return AddEmptyQuad(pen, advance);
        const float gap = kPictureGap * c.size;
        const Rect area{pen.x + gap, pen.y - m_Font.Descent() * c.size, advance - 2 * gap,
                        (m_Font.Ascent() + m_Font.Descent()) * c.size};
        m_Mesh.UseTexture(picture->texture);
        SpriteMesh(m_Mesh, picture, area, kWhite.WithAlpha(m_Colour.a)).Simple();
    }

    /// Adds four corners without triangles.
    void AddEmptyQuad(Vec2 pen, float advance) {
        const Vec2 end{pen.x + advance, pen.y};
        for (const Vec2 corner : {pen, pen, end, end}) m_Mesh.Vertex({corner, {}, m_Colour});
    }

    Colour ColourOf(const StyledCharacter& c) const {
        // The alphas multiply, so fading the whole text also fades its coloured parts: 0.5 and 0.5
        // give 0.25.
        return c.colour ? c.colour->WithAlpha(c.colour->a * m_Colour.a) : m_Colour;
    }

    MeshBuilder& m_Mesh;
    Font& m_Font;
    Colour m_Colour;
    // Pixels per canvas unit. Positions are divided by it, so it must not be 0.
    float m_Pixels;
};

}  // namespace

const EnumNames& NamesOf(TextAlignment) {
    // The values repeat those of the enum and must change with them.
    static const EnumNames names{{{"topLeft", 0x101},
                                  {"top", 0x102},
                                  {"topRight", 0x104},
                                  {"left", 0x201},
                                  {"middle", 0x202},
                                  {"right", 0x204},
                                  {"bottomLeft", 0x401},
                                  {"bottom", 0x402},
                                  {"bottomRight", 0x404},
                                  {"midlineLeft", 0x1001},
                                  {"midline", 0x1002},
                                  {"midlineRight", 0x1004}}};
    return names;
}

float HorizontalFraction(TextAlignment alignment) {
    const int place = static_cast<int>(alignment) & 0xff;
    return place == 4 ? 1.0f : place == 2 ? 0.5f : 0.0f;
}

float VerticalFraction(TextAlignment alignment) {
    // The middle of a line is the midline of its characters, so Centre and Midline are the same.
    const int place = static_cast<int>(alignment) >> 8;
    // 0x402 gives 4, the bottom; 0x1002 gives 16 and, like 2, ends up at 0.5.
    return place == 4 ? 1.0f : place == 1 ? 0.0f : 0.5f;
}

void Text::Describe(Fields& f) {
    f.Base<Graphic>();
    f("text", &Text::m_Text);
    f("font", &Text::m_Font);
    f("size", &Text::m_Size);
    f("smallestFit", &Text::m_SmallestFit);
    f("largestFit", &Text::m_LargestFit);
    f("lineSpacing", &Text::m_LineSpacing);
    f("align", &Text::m_Alignment);
    f("rich", &Text::m_Rich);
    f("bold", &Text::m_Bold);
    f("wrap", &Text::m_Wrap);
}

// For changes that affect the preferred size, too, so that the layout around the text is updated
// as well as the mesh.
void Text::SetChanged() {
    SetMeshDirty();
    SetLayoutDirty();
}

void Text::SetText(std::string_view text) {
    if (m_Text == text) return;
    m_Text = text;
    SetChanged();
}

void Text::SetFont(std::shared_ptr<Font> font) {
    m_Font = std::move(font);
    SetChanged();
}

std::shared_ptr<Font> Text::GetFont() const {
    return m_Font ? m_Font : Font::Standard();
}

void Text::SetFontSize(float size) {
    if (m_Size == size) return;
    m_Size = size;
    SetChanged();
}

// Moves the lines within the rectangle but leaves the preferred size as it is, so the mesh alone
// is marked.
void Text::SetAlignment(TextAlignment alignment) {
    m_Alignment = alignment;
    SetMeshDirty();
}

void Text::SetRich(bool rich) {
    m_Rich = rich;
    SetChanged();
}

// Leaves the layout unmarked, because PreferredSize() ignores the fitted size.
void Text::SetBestFit(float smallest, float largest) {
    m_SmallestFit = smallest;
    m_LargestFit = largest;
    SetMeshDirty();
}

void Text::SetWrap(bool wrap) {
    m_Wrap = wrap;
    SetChanged();
}

void Text::RectChanged() {
    Graphic::RectChanged();
    if (m_Wrap) SetLayoutDirty();  // its height may have changed with its width
}

TextLayout& Text::BreakLines(std::string_view text, float size, float width) const {
    // Each call overwrites the previous result, whichever text asked for it.
    static auto& layout = *new TextLayout;
    layout.BreakLines(text, {GetFont().get(), size, m_LineSpacing, m_Rich, m_Bold}, width);
    return layout;
}

float Text::WrapWidth() const {
    return m_Wrap ? Box()->GetRect().width : kEndless;
}

// Halves the range between a size taken as fitting and one taken as too large. For 10 to 20, it
// starts with 10 and 21 and tries 15; if that fits, 18 is next. The smallest size is never tested,
// so it is returned even when the text does not fit. A size that splits words counts as too large.
float Text::FittingSize() const {
    if (m_LargestFit <= 0) return m_Size;
    const Vec2 room = Box()->Size();
    // Only tries whole sizes: with fractions, the loop might never end.
    float fits = m_SmallestFit, tooLarge = std::floor(m_LargestFit) + 1;
    while (tooLarge - fits > 1) {
        const float size = std::floor((fits + tooLarge) / 2);
        const TextLayout& layout = BreakLines(m_Text, size, WrapWidth());
        const Vec2 needed = layout.Size();
        const bool isIn = needed.x <= room.x && needed.y <= room.y && !layout.SplitsWords();
        (isIn ? fits : tooLarge) = size;
    }
    return fits;
}

TextLayout& Text::GetLayout(std::string_view text) const {
    // The lines are broken again here, since the last size tried by FittingSize() need not be the
    // one that fits. The fitting size is that of m_Text, even if `text` differs.
    TextLayout& layout = BreakLines(text, FittingSize(), WrapWidth());
    layout.AlignIn(Box()->GetRect(), HorizontalFraction(m_Alignment),
                   VerticalFraction(m_Alignment));
    return layout;
}

Vec2 Text::PreferredSize(std::string_view text, float width) const {
    // Two caches, so that asking for the width and the wrapped height in turn does not measure
    // anew each time.
    Measured& last = width == kEndless ? m_Unwrapped : m_Wrapped;
    const size_t key = HashOf(text, width, m_Size, m_LineSpacing, m_Rich, m_Bold, m_Font.get());
    if (last.key != key) last = {key, BreakLines(text, m_Size, width).Size()};
    return last.size;
}

Vec2 Text::PreferredSize() const {
    return PreferredSize(m_Text, kEndless);
}

float Text::PreferredHeight() const {
    return PreferredSize(m_Text, WrapWidth()).y;
}

float Text::PreferredLength(Axis axis) const {
    return axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight();
}

// Counts the lines at the fitted size. An empty text has none.
int Text::LineCount() const {
    return static_cast<int>(GetLayout(m_Text).Lines().size());
}

Vec2 Text::PenAt(int character) const {
    const TextLayout& layout = GetLayout(m_Text + " ");  // for the index after the last character
    // The index counts characters, including those of tags. A negative one becomes huge here, lies
    // in no line and gives the zero vector.
    const auto requested = static_cast<size_t>(character);
    for (const TextLayout::Line& line : layout.Lines()) {
        if (requested >= line.end) continue;
        Vec2 pen = line.pen;
        for (size_t i = line.first; i < requested; ++i) pen.x += layout.Advance(i);
        return pen;
    }
    return {};
}

std::string Text::LinkAt(Vec2 screen, const Camera* camera) const {
    const auto local = Box()->ScreenToLocal(screen, camera);
    if (!local) return {};
    const TextLayout& layout = GetLayout(m_Text);
    for (const TextLayout::Line& line : layout.Lines()) {
        // y grows upwards. With wide line spacing, a point between two lines belongs to neither.
        if (local->y < line.pen.y - line.descent || local->y > line.pen.y + line.ascent) continue;
        float x = line.pen.x;
        for (size_t i = line.first; i < line.end; ++i) {
            const float end = x + layout.Advance(i);
            const int link = layout.Characters()[i].link;
            // The end is excluded, so a point on the edge of two characters belongs to the second.
            // Hidden characters have no width and are never hit.
            if (link >= 0 && local->x >= x && local->x < end) return layout.Link(link);
            x = end;
        }
    }
    return {};
}

void Text::BuildMesh(MeshBuilder& mesh) {
    const TextLayout& layout = GetLayout(m_Text);
    // Held here because TextMesh keeps just a reference to the font.
    const std::shared_ptr<Font> font = GetFont();
    TextMesh text(mesh, *font, m_Colour, PixelsPerUnit() > 0 ? PixelsPerUnit() : 1);
    for (const TextLayout::Line& line : layout.Lines()) {
        Vec2 pen = line.pen;
        // Hidden characters are passed on as well, since they need their vertices.
        for (size_t i = line.first; i < line.end; ++i) {
            text.Add(layout.Characters()[i], pen, layout.Advance(i));
            pen.x += layout.Advance(i);
        }
    }
}

bool HasGlyphs(std::string_view text) {
    // NextCharacter() moves `at` on, so the loop has no step of its own. An empty text gives true.
    for (size_t at = 0; at < text.size();)
        if (!Font::Standard()->Has(NextCharacter(text, at))) return false;
    return true;
}

void SetTextPictures(std::shared_ptr<Atlas> pictures) {
    Pictures() = std::move(pictures);
}

const Sprite* TextPicture(int index) {
    const Atlas* atlas = Pictures().get();
    // A negative index becomes huge and fails the range check, so it gives null like any other
    // unknown index.
    const auto place = static_cast<size_t>(index);
    return atlas && place < atlas->sprites.size() ? atlas->sprites[place].get() : nullptr;
}

// Text.h declares this instantiation extern, so it has to exist here for the program to link.
template ClassInfo& ClassOf<Text>();

}  // namespace engine
