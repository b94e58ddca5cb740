/*
 * Checks text from its markup to its geometry. The first tests need no canvas: they break lines
 * and read tags directly, and turn the styled characters back into strings that can be compared.
 * The tests on the fixture put a text component on a canvas and look at its mesh, its preferred
 * and fitted sizes and its links. The last ones ask the standard font for glyphs.
 */
#include "engine/canvas/Text.h"

#include <gmock/gmock.h>

#include "CanvasScene.h"
#include "engine/canvas/TextLayout.h"
#include "engine/window/Fonts.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

/// The visible characters of each line.
std::vector<std::string> LinesOf(std::string_view text, float width, bool rich = false) {
    TextLayout layout;
    layout.BreakLines(text, {Font::Standard().get(), 10, 1, rich}, width);
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.Lines()) {
        std::string& shown = lines.emplace_back();
        // A line is a half-open range of indices into the characters of the whole text, which
        // include tags and line breaks.
        for (size_t i = line.first; i < line.end; ++i) {
            const StyledCharacter& c = layout.Characters()[i];
            if (c.kind == StyledCharacter::Kind::Shown) AppendCharacter(shown, c.character);
        }
    }
    return lines;
}

TEST(TextLines, BreakBetweenWordsAndBetweenChineseCharacters) {
    // A Chinese character is as wide as the font is large.
    const struct {
        const char* text;
        float width;
        std::vector<std::string> lines;
    } cases[] = {
        {"潮墙守灯人", 30, {"潮墙守", "灯人"}},
        {"one two three", 45, {"one two ", "three"}},
        {"守灯人Keeper", 60, {"守灯人", "Keeper"}},
        {"盐形来了，打碎它", 40, {"盐形来", "了，打碎", "它"}},  // no comma begins a line
        {"获得（珍珠）", 30, {"获得", "（珍", "珠）"}},          // no opening bracket ends one
        {"incomprehensible", 40, {"incompr", "ehensibl", "e"}},
        {"a\r\n\nb", 100, {"a", "", "b"}},
        {"", 100, {}},
    };
    // At font size 10 a width of 30 holds three Chinese characters. A space at a break stays on
    // the line before it, an empty line gives an empty string, and an empty text has no lines at
    // all.
    for (const auto& [text, width, lines] : cases) EXPECT_EQ(LinesOf(text, width), lines) << text;
}

TEST(TextTags, KnownTagsAreAppliedAndUnknownOnesShownAsText) {
    const struct {
        const char* text;
        const char* shown;
    } cases[] = {
        {"<color=#2C8BED>a</color><b>b</b><i>c</i>", "abc"},
        {"<size=32>a<size=+8>b</size></size><link=\"x y\">c</link>", "abc"},
        {"1<space=5>2<space=+5>3<space=1em>4<sprite=3>5<sprite index=[23]>6", "123456"},
        {"</color>left open <color=red>", "left open "},
        {"2 < 3 > 1 <bold> <color=nothing>", "2 < 3 > 1 <bold> <color=nothing>"},
    };
    // The width of 1000 rules out wrapping, so each case is one line. A closing tag without a
    // partner and a tag left open vanish, while a tag with an unknown name or value stays
    // readable.
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(LinesOf(text, 1000, true), std::vector<std::string>{shown}) << text;
    EXPECT_EQ(LinesOf("<b>a</b>", 1000), std::vector<std::string>{"<b>a</b>"});
}

TEST(TextTags, ChangeColourSizeAndSpacing) {
    StyledText text;
    text.Read(
        "a<color=red>b<color=#00f>c</color>d</color>e<size=30>f<size=+2>g</size></size>h"
        "<space=-1.5em>",
        true, 20);
    std::string shown;
    for (const StyledCharacter& c : text.characters) {
        // A gap has no character to show, so its width stands in the result instead.
        if (c.kind == StyledCharacter::Kind::Gap) shown += std::to_string(static_cast<int>(c.gap));
        if (c.kind != StyledCharacter::Kind::Shown) continue;
        shown += static_cast<char>(c.character);
        if (c.colour) shown += c.colour->b > 0 ? "(blue)" : "(red)";
        if (c.size != 20) shown += std::to_string(static_cast<int>(c.size));
    }
    // After each closing tag the value before it applies again. A relative size counts from the
    // base size, not from the enclosing tag: 20 + 2 = 22 for "g" within size 30. The gap is -1.5 x
    // 20 = -30.
    EXPECT_EQ(shown, "ab(red)c(blue)d(red)ef30g22h-30");
}

class TextTest : public testing::Test {
  protected:
    Text* Add(std::string_view content, Vec2 size) {
        auto* text = CanvasScene::Box(scene.Root(), {}, size)->Add<Text>();
        text->SetRich(true);
        text->SetFontSize(20);
        text->SetText(content);
        return text;
    }
    CanvasScene scene;
};

TEST_F(TextTest, CreatesFourVerticesPerCharacterIncludingTags) {
    MeshBuilder mesh;
    Add("a <b>灯</b>\n!", {200, 100})->BuildMesh(mesh);
    // Tags, the space and the line break keep their four vertices: 1 + 1 + 3 + 1 + 4 + 1 + 1 = 12
    // characters. Indices exist for the three drawn ones, "a", "灯" and "!".
    EXPECT_EQ(mesh.vertices.size(), 4 * 12u);
    EXPECT_EQ(mesh.indices.size(), 6 * 3u);
}

TEST_F(TextTest, PreferredSizeDoesNotDependOnResolution) {
    const Text* text = Add("Keep the lamps 守住灯", {100, 100});
    const Vec2 size = text->PreferredSize();
    const float height = text->PreferredHeight();
    // The height is that of the text wrapped at the box's width of 100, whereas the preferred size
    // is that of a single line.
    EXPECT_GT(height, size.y * 1.5f);
    Screen::SetResolution(1080, 1920);
    Loop::Step(0);
    EXPECT_EQ(text->PreferredSize(), size);
    EXPECT_EQ(text->PreferredHeight(), height);
}

TEST_F(TextTest, BestFitShrinksTextUntilItFits) {
    Text* text = Add("一二三四五六", {60, 50});
    text->SetBestFit(10, 40);
    // Size 40 would put one character on each of six lines, far more than the height of 50 holds.
    EXPECT_EQ(text->LineCount(), 2);  // size 20: three per line
    text->SetBestFit(10, 20.5f);
    EXPECT_EQ(text->LineCount(), 2);
    // Zeros switch the fitting off, so the font size counts again: at 40, a width of 60 has room
    // for one character per line.
    text->SetBestFit(0, 0);
    text->SetFontSize(40);
    EXPECT_EQ(text->LineCount(), 6);
}

TEST_F(TextTest, FindsLinkOnEveryLineItSpans) {
    const Text* text = Add("见<link=a>一二三四</link>。", {60, 100});
    // With the pivot at the top left, the positions below count from that corner, to the right and
    // downwards.
    text->Owner()->Box()->SetPivot({0, 1});
    text->Owner()->Box()->SetAnchoredPosition({0, 0});
    Loop::Step(0);
    const auto linkAt = [&](Vec2 position) {
        const Vec3 world = text->Owner()->PointToWorld(position);
        return text->LinkAt(scene.camera->WorldToScreen(world), scene.camera);
    };
    // The lines are "见一二" and "三四。" with 20 per character. The link covers x from 20 to 60 on the
    // first and from 0 to 40 on the second.
    EXPECT_EQ(linkAt({30, -12}), "a");
    EXPECT_EQ(linkAt({30, -35}), "a");
    EXPECT_EQ(linkAt({10, -12}), "");
    EXPECT_EQ(linkAt({50, -35}), "");
}

TEST(Font, KnowsWhichCharactersItCanDraw) {
    EXPECT_TRUE(HasGlyphs("守灯人 Keeper"));
    EXPECT_FALSE(HasGlyphs("守灯人😀"));
}

TEST(Font, DrawsGlyphsWithinTheirCell) {
    const Glyph glyph = Font::Standard()->GlyphOf(U'灯', 24, false, false);
    ASSERT_TRUE(glyph.page);
    EXPECT_GE(glyph.area.x, 0);
    EXPECT_LE(glyph.area.Right(), 24);
    EXPECT_LT(glyph.area.y, 0);  // extends a little below the baseline
    EXPECT_GT(glyph.area.height, 16);
    // A space has no picture, so no page either.
    EXPECT_FALSE(Font::Standard()->GlyphOf(U' ', 24, false, false).page);
}

}  // namespace
}  // namespace engine
