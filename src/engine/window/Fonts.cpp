#include "engine/window/Fonts.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/drawing/Texture.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"

namespace engine {
namespace {

/// Font files with Chinese characters, as named in Debian's packages; the first one found is used.
constexpr const char* kStandardFonts[] = {"wqy-microhei.ttc", "NotoSansCJK-Regular.ttc",
                                          "wqy-zenhei.ttc"};
constexpr const char* kFontFolder = "/usr/share/fonts";

/// Large enough that rounding to pixels does not affect the measures.
constexpr int kMeasuringSize = 1000;
/// How much wider the strokes of bold characters are, as a fraction of the font size. The font
/// library's own bold style fills the gaps in Chinese characters.
constexpr float kBoldness = 0.04f;
constexpr float kBlankAdvance = 0.5f;  // without any font

constexpr int kPageSize = 1024;
/// Glyphs remain when texts of their size are gone. Above this many pages, all glyphs are dropped
/// and rendered again when needed. Texts on the screen keep the pages they use.
constexpr int kMaxPages = 8;

std::string FindStandardFont() {
    namespace fs = std::filesystem;
    for (const char* name : kStandardFonts) {
        std::error_code error;
        fs::recursive_directory_iterator file(kFontFolder, error), end;
        for (; !error && file != end; file.increment(error))
            if (file->path().filename() == name) return file->path().string();
    }
    return {};
}

uint64_t KeyOf(char32_t character, int pixels, bool bold, bool italic) {
    return uint64_t{character} << 32 | static_cast<uint64_t>(pixels) << 2 | uint64_t{bold} << 1 |
           uint64_t{italic};
}

uint32_t WhiteWithAlpha(uint32_t argb) {
    return (argb & 0xff000000) | 0x00ffffff;
}

}  // namespace

/// The font file, opened once for rendering in changing sizes and once for measuring.
class Font::Face {
  public:
    explicit Face(std::string bytes) : m_OwnedBytes(std::move(bytes)), m_Bytes(m_OwnedBytes) {}
    /// For bytes that stay valid until the program ends.
    explicit Face(std::string_view bytes) : m_Bytes(bytes) {}
    /// False when the bytes are not a font; TTF_GetError() says why.
    bool Open() {
        if (!TTF_WasInit() && TTF_Init() != 0) return false;
        m_Measuring = Read();
        m_Drawing = Read();
        if (!m_Measuring || !m_Drawing) return false;
        TTF_SetFontHinting(m_Drawing, TTF_HINTING_LIGHT);
        return true;
    }
    Face(const Face&) = delete;
    ~Face() {
        if (m_Measuring) TTF_CloseFont(m_Measuring);
        if (m_Drawing) TTF_CloseFont(m_Drawing);
    }

    TTF_Font* Measuring() const { return m_Measuring; }
    TTF_Font* Drawing(int pixels, bool italic) const {
        TTF_SetFontSize(m_Drawing, pixels);
        TTF_SetFontStyle(m_Drawing, italic ? TTF_STYLE_ITALIC : TTF_STYLE_NORMAL);
        return m_Drawing;
    }

  private:
    TTF_Font* Read() const {
        constexpr int kCloseStream = 1;
        SDL_RWops* stream = SDL_RWFromConstMem(m_Bytes.data(), static_cast<int>(m_Bytes.size()));
        return stream ? TTF_OpenFontRW(stream, kCloseStream, kMeasuringSize) : nullptr;
    }

    const std::string m_OwnedBytes;
    const std::string_view m_Bytes;
    TTF_Font* m_Measuring = nullptr;
    TTF_Font* m_Drawing = nullptr;
};

/// Textures that are filled with glyphs, row by row.
class Font::Pages {
  public:
    /// Returns a free area of this size. A free pixel remains around it, so that its neighbours do
    /// not show when the texture is interpolated.
    Rect AllocateArea(int width, int height) {
        if (m_X + width + 1 > kPageSize) StartRow();
        if (!m_Page || m_Y + height + 1 > kPageSize) StartPage();
        const Rect area{static_cast<float>(m_X), static_cast<float>(m_Y), static_cast<float>(width),
                        static_cast<float>(height)};
        m_X += width + 1;
        m_RowHeight = std::max(m_RowHeight, height + 1);
        return area;
    }
    const std::shared_ptr<Texture>& Page() const { return m_Page; }
    int Count() const { return m_Count; }
    void Clear() { *this = {}; }

  private:
    void StartRow() {
        m_X = 1;
        m_Y += m_RowHeight;
        m_RowHeight = 0;
    }
    void StartPage() {
        // Transparent white, so that interpolated pixels at edges stay white.
        m_Page = std::make_shared<Texture>(
            kPageSize, kPageSize,
            std::vector<uint32_t>(size_t{kPageSize} * kPageSize + 1, WhiteWithAlpha(0)));
        m_X = m_Y = 1;
        m_RowHeight = 0;
        ++m_Count;
    }

    std::shared_ptr<Texture> m_Page;
    int m_X = 1, m_Y = 1, m_RowHeight = 0;
    int m_Count = 0;
};

Font::Font(std::unique_ptr<Face> face)
    : m_Face(std::move(face)), m_Pages(std::make_unique<Pages>()) {
    if (!m_Face) return;
    const float size = kMeasuringSize;
    m_Ascent = static_cast<float>(TTF_FontAscent(m_Face->Measuring())) / size;
    m_Descent = -static_cast<float>(TTF_FontDescent(m_Face->Measuring())) / size;
}

Font::~Font() = default;

const std::shared_ptr<Font>& Font::Standard() {
    static auto* const standard = new std::shared_ptr<Font>([] {
        const std::string file = FindStandardFont();
        auto face = std::make_unique<Face>(Files::Map(file));
        if (face->Open()) return std::shared_ptr<Font>(new Font(std::move(face)));
        Console::Error("no text can be shown: there is no font with Chinese characters ({0})",
                       file.empty() ? "none is installed" : TTF_GetError());
        return std::shared_ptr<Font>(new Font(nullptr));
    }());
    return *standard;
}

std::shared_ptr<Font> Font::FromBytes(std::string bytes, std::string& error) {
    auto face = std::make_unique<Face>(std::move(bytes));
    if (!face->Open()) {
        error = TTF_GetError();
        return nullptr;
    }
    return std::shared_ptr<Font>(new Font(std::move(face)));
}

bool Font::Has(char32_t character) const {
    return m_Face && TTF_GlyphIsProvided32(m_Face->Measuring(), character);
}

float Font::Advance(char32_t character, bool bold) const {
    const auto [entry, isNew] = m_Advances.emplace(character, kBlankAdvance);
    int advance = 0;
    if (isNew && m_Face &&
        TTF_GlyphMetrics32(m_Face->Measuring(), character, nullptr, nullptr, nullptr, nullptr,
                           &advance) == 0)
        entry->second = static_cast<float>(advance) / kMeasuringSize;
    return entry->second + (bold ? kBoldness : 0);
}

const Glyph& Font::GlyphOf(char32_t character, int pixels, bool bold, bool italic) {
    const uint64_t key = KeyOf(character, pixels, bold, italic);
    const auto found = m_Glyphs.find(key);
    if (found != m_Glyphs.end()) return found->second;
    if (m_Pages->Count() > kMaxPages) {
        m_Pages->Clear();
        m_Glyphs.clear();
    }
    return m_Glyphs.emplace(key, Draw(character, pixels, bold, italic)).first->second;
}

Glyph Font::Draw(char32_t character, int pixels, bool bold, bool italic) {
    if (!m_Face) return {};
    TTF_Font* font = m_Face->Drawing(pixels, italic);
    int left = 0;
    TTF_GlyphMetrics32(font, character, &left, nullptr, nullptr, nullptr, nullptr);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), &SDL_FreeSurface);
    if (!surface) return {};

    const int smear =
        bold ? std::max(1, static_cast<int>(std::lround(kBoldness * static_cast<float>(pixels))))
             : 0;
    const auto pixelAt = [&surface, smear](int x, int y) {
        const auto* row = reinterpret_cast<const uint32_t*>(
            static_cast<const char*>(surface->pixels) + y * surface->pitch);
        uint32_t strongest = 0;  // alpha is the highest byte
        for (int from = std::max(x - smear, 0); from <= std::min(x, surface->w - 1); ++from)
            strongest = std::max(strongest, row[from]);
        return strongest;
    };
    // The surface is as high as a line. Only the rows and columns with visible pixels are kept.
    int x0 = surface->w, y0 = surface->h, x1 = 0, y1 = 0;
    for (int y = 0; y < surface->h; ++y)
        for (int x = 0; x < surface->w + smear; ++x) {
            if (pixelAt(x, y) >> 24 == 0) continue;
            x0 = std::min(x0, x), x1 = std::max(x1, x + 1);
            y0 = std::min(y0, y), y1 = std::max(y1, y + 1);
        }
    const int width = x1 - x0, height = y1 - y0;
    if (width <= 0 || width + 2 > kPageSize || height + 2 > kPageSize) return {};

    std::vector<uint32_t> picture;
    picture.reserve(static_cast<size_t>(width) * static_cast<size_t>(height));
    for (int y = y0; y < y1; ++y)
        for (int x = x0; x < x1; ++x) picture.push_back(WhiteWithAlpha(pixelAt(x, y)));
    const Rect area = m_Pages->AllocateArea(width, height);
    m_Pages->Page()->SetPixels(area, picture);

    constexpr float kPage = kPageSize;
    // When a letter begins left of the pen, so does the surface.
    const int fromPen = x0 + std::min(left, 0);
    return {m_Pages->Page(),
            {area.x / kPage, area.y / kPage, area.width / kPage, area.height / kPage},
            {static_cast<float>(fromPen), static_cast<float>(TTF_FontAscent(font) - y1), area.width,
             area.height}};
}

}  // namespace engine
