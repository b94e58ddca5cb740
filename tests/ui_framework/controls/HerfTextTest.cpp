/*
 * Checks that HerfText turns addresses and link markup into numbered, coloured links, and that
 * tapping one reports its target. The same node receives one text after another, and each is laid
 * out by the loop before it is tapped on the screen.
 */
#include "ui_framework/controls/HerfText.h"

#include <gtest/gtest.h>

#include <string>
#include <utility>

#include "engine/controls/PointerEvent.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"

namespace {

TEST(HerfTextTest, ShowsLinkNamesAndReportsTappedAddress) {
    WindowScene scene;
    // The scene has pointed the text assets at its empty temporary folder. That must be undone
    // before OnInit, which loads from them.
    engine::TextAssets::SetRoots({});
    scene.ui.OnInit();  // loads the text for links to pages
    RegisterFrameworkComponents(engine::Classes::Get());
    engine::Object* node =
        engine::Object::Create("text", scene.ui.GetLayerRoot(UICanvasLayer::Dialog));
    node->AddBox()->SetSizeDelta({400, 300});
    auto* text = node->Add<HerfText>();
    std::string clicked;
    text->OnHerfClick().Add([&](const std::string& link) { clicked += link + " "; });
    const struct {
        const char *markup, *shown, *link;
    } cases[] = {
        {"http://a.example/b?x=<1>",
         "<color=#2C8BED><link=0>http://a.example/b?x=<1></link></color>",
         "http://a.example/b?x=<1> "},
        {"http://a.example\u3000b", "<color=#2C8BED><link=0>http://a.example</link></color>\u3000b",
         "http://a.example "},
        {"<sprite_url>7|Shop|x</sprite_url>", "<color=#2C8BED><link=0>Shop</link></color>",
         "7|Shop|x "},
        {"#G<openurl url=https://b.example inner=0>here</openurl>#n",
         "<color=#2C8BED><link=0>查看详情</link></color>", "https://b.example "},
        {"<sprite_url>no name</sprite_url>://", "://", ""},
        {"<link=7>Nobody's</link>", "<link=7>Nobody's</link>", ""},
    };
    for (const auto& [markup, shown, link] : cases) {
        text->SetText(markup);
        EXPECT_EQ(text->GetText(), shown);
        scene.Settle();
        const engine::Vec3 upperLeft = node->Box()->WorldCorners()[1];
        const engine::Vec3 first = scene.ui.GetCamera()->WorldToScreen(upperLeft);
        // Corner 1 is the upper left one, and 12 to the right and below it lies on the first
        // character, where each linked text begins.
        engine::Pointer::Tap(engine::Vec2(first.x + 12, first.y - 12));
        // Emptying the string here keeps one case's address out of the next.
        EXPECT_EQ(std::exchange(clicked, {}), link);
    }
    // The text is set before the object is first shown.
    engine::Object* later = engine::Object::Create("later");
    later->SetActive(false);
    auto* hidden = later->Add<HerfText>();
    hidden->SetText("<sprite_url>7|Shop</sprite_url>");
    later->SetActive(true);
    EXPECT_EQ(hidden->GetText(), "<color=#2C8BED><link=0>Shop</link></color>");

    text->SetText("see https://c.example or <sprite_url>1|two</sprite_url>");
    // Numbers follow the order in the text, whichever form the links are written in.
    EXPECT_EQ(text->GetText(),
              "see <color=#2C8BED><link=0>https://c.example</link></color> or "
              "<color=#2C8BED><link=1>two</link></color>");
}

}  // namespace
