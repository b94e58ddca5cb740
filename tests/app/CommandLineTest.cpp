/*
 * Hands lists of words straight to CommandLine::Parse and checks the fields of the result, so
 * these cases need no process of their own. Mistakes in the words come back as text in `problem`,
 * which is empty when all is well. The last case runs the real `play` program through a shell and
 * compares what it prints with kHelp.
 */
#include "app/CommandLine.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <vector>

#include "TemporaryFolder.h"
#include "engine_core/Files.h"
#include "session/BattleDebug.h"

namespace {

using Words = std::vector<const char*>;

TEST(CommandLine, ParsesStartOptions) {
    // --profile takes no value, so the word after it must be read as the next option.
    const auto line = CommandLine::Parse(
        Words{"--size", "1536x2048", "--language", "en", "--headless", "--picture", "a.png",
              "--server", "harbour.example:6666", "--account", "mate", "--stage", "7", "--profile",
              "--watch", "late", "--scene", "demo/workshop.scene"});
    EXPECT_EQ(line.scene, "demo/workshop.scene");
    EXPECT_EQ(line.problem, "");
    EXPECT_EQ(line.start.width, 1536);
    EXPECT_EQ(line.start.height, 2048);
    EXPECT_EQ(line.language, LanguageDefine::ENGLISH);
    EXPECT_TRUE(line.start.headless);
    EXPECT_EQ(line.picture, "a.png");
    EXPECT_EQ(line.servers.at(0).ServersIP, "harbour.example");
    EXPECT_EQ(line.servers.at(0).ServerrsPort, 6666);
    EXPECT_EQ(line.account, "mate");
    EXPECT_EQ(line.stage, 7);
    EXPECT_EQ(line.watch, BattleProtocol::LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN);
    EXPECT_TRUE(line.profiles);
}

TEST(CommandLine, SwitchesOffPartsOfBattles) {
    const auto line = CommandLine::Parse(Words{"--without", "models", "--without", "windows"});
    // The result holds the addresses of the flags, in the order of the words.
    EXPECT_EQ(line.switches, (std::vector{&BattleDebug::bNoModel, &BattleDebug::bNoUseUI}));
    // A valid part before the unknown one must not hide the problem.
    EXPECT_NE(CommandLine::Parse(Words{"--without", "models", "--without", "luck"}).problem, "");
}

TEST(CommandLine, IsInEnglishByDefaultExceptOnChineseSystems) {
    for (const char* system : {"en_GB.UTF-8", "fr_FR", "C", ""})
        EXPECT_EQ(CommandLine::Parse({}, system).language, LanguageDefine::ENGLISH) << system;
    EXPECT_EQ(CommandLine::Parse({}, "zh_CN.UTF-8").language, LanguageDefine::SIM_CHINESE);
    // An explicit option wins over the language of the system.
    EXPECT_EQ(CommandLine::Parse(Words{"--language", "zh"}, "en_GB").language,
              LanguageDefine::SIM_CHINESE);
}

TEST(CommandLine, ReportsInvalidArguments) {
    // The first word of each list is the one that the message must name: for "--size 750" it has
    // to contain "--size".
    for (const Words& words : {Words{"--siez", "750x1334"}, Words{"--size"}, Words{"--size", "750"},
                               Words{"--size", "10x10"}, Words{"--size", "750x99999999999999"},
                               Words{"--language", "fr"}, Words{"--picture", ""},
                               Words{"--server", "harbour"}, Words{"--account", "../mate"},
                               Words{"--stage", "0"}, Words{"--watch", "soon"}, Words{"play"}})
        EXPECT_NE(CommandLine::Parse(words).problem.find(words.front()), std::string::npos)
            << words.front();
}

TEST(CommandLine, PlayPrintsTheSameHelpWithoutABuild) {
    const TemporaryFolder folder;
    // The path is relative, so the test must run in the folder that holds `play`.
    ASSERT_EQ(std::system(("./play --help >" + (folder / "help")).c_str()), 0);
    EXPECT_EQ(engine::Files::Read(folder / "help"), CommandLine::kHelp);
}

}  // namespace
