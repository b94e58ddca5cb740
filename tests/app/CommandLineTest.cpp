#include "app/CommandLine.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

using Words = std::vector<const char*>;

TEST(CommandLine, SaysHowToStart) {
    const auto line =
        CommandLine::Parse(Words{"--size", "1536x2048", "--language", "en", "--headless",
                                 "--picture", "a.png", "--server", "harbour.example:6666"});
    ASSERT_TRUE(line);
    EXPECT_EQ(line->start.width, 1536);
    EXPECT_EQ(line->start.height, 2048);
    EXPECT_EQ(line->language, LanguageDefine::ENGLISH);
    EXPECT_TRUE(line->start.headless);
    EXPECT_EQ(line->picture, "a.png");
    EXPECT_EQ(line->server->ServersIP, "harbour.example");
    EXPECT_EQ(line->server->ServerrsPort, 6666);
}

TEST(CommandLine, RefusesWhatItDoesNotKnow) {
    for (const Words& words : {Words{"--siez", "750x1334"}, Words{"--size"}, Words{"--size", "750"},
                               Words{"--size", "0x1334"}, Words{"--size", "750x99999999999999"},
                               Words{"--language", "fr"}, Words{"--picture", ""},
                               Words{"--server", "harbour"}, Words{"play"}})
        EXPECT_FALSE(CommandLine::Parse(words)) << words.front();
}

}  // namespace
