/*
 * Checks that the build keeps clocks, random numbers and similar sources of chance out of the
 * battle's code. One test compiles short texts with the build's own command and reads the
 * compiler's messages; the other lists the symbols that the finished library needs from outside.
 * Both run shell commands through OutputOf() and need compile_commands.json and libbattle.a in the
 * folder of the test program.
 */
#include <gmock/gmock.h>

#include <cstdio>

#include "TemporaryFolder.h"
#include "engine_core/Files.h"
#include "engine_core/Json.h"

namespace {

using testing::ContainsRegex;
using testing::HasSubstr;

std::string BuildPath(const std::string& file) {
    return engine::Files::ProgramFolder() + "/" + file;
}

/// Returns what a shell command prints, to stdout and stderr.
std::string OutputOf(const std::string& command) {
    std::string output;
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    for (char part[4096]; std::fgets(part, sizeof part, pipe);) output += part;
    pclose(pipe);
    return output;
}

/// Compiles a text as the build compiles the sources of the battle.
std::string Compile(const std::string& text) {
    const TemporaryFolder folder;
    const std::string source = folder / "Source.cpp";
    engine::Files::Write(source, text);
    const auto commands =
        engine::ReadJson(*engine::Files::Read(BuildPath("compile_commands.json")));
    for (const auto& entry : commands) {
        const std::string file = entry["file"];
        // Either a joined source of a unity build or a single file of the battle will do; the
        // first match gives the command.
        const bool isJoined = file.find("/battle.dir/Unity/") != std::string::npos;
        if (!isJoined && file.find("/src/battle/") == std::string::npos) continue;
        std::string command = entry["command"];
        // Cuts off the output option and whatever follows it, so that the text's own file can be
        // appended as the source. The option must be there, as resize() throws on the result of a
        // failed find().
        command.resize(command.find(" -o "));
        // The C locale and the lack of colours keep the messages in the plain form that the test
        // searches for.
        return OutputOf("cd '" + entry["directory"].get<std::string>() + "' && LC_ALL=C " +
                        command + " -fdiagnostics-color=never -fsyntax-only " + source);
    }
    return "no compile command for a source of the battle";
}

TEST(BattleRules, BuildRejectsNondeterministicCode) {
    // Empty output shows that the command itself works, so the errors below come from the text.
    EXPECT_EQ(Compile("#include \"battle/core/PRDMgr.h\"\n"
                      "int Draw(MOBA::PRDMgr& random) { return random.RandomInt(1, 6); }\n"),
              "");
    const std::string errors = Compile(
        "#include \"engine_core/Clock.h\"\n"
        "#include \"engine_core/Random.h\"\n"
        "#include \"engine_core/Settings.h\"\n"
        "int Draw() { return rand(); }\n"
        "void Wait(std::chrono::seconds);\n"
        "void Walk(const std::unordered_map<int, int>& units);\n");
    for (const char* place :
         {"Clock.h", "Random.h", "Settings.h", "Source.cpp:4", "Source.cpp:5", "Source.cpp:6"})
        EXPECT_THAT(errors, ContainsRegex(std::string(place) + ":[0-9:]* error: .*poison"));
}

/// `time` and `clock` are also names of fields and arguments, so the compiler allows them.
TEST(BattleRules, LibraryUsesNoNondeterministicSymbols) {
    const std::string symbols = OutputOf("nm -uC '" + BuildPath("libbattle.a") + "'");
    // Without a symbol that must be found, an empty or failed listing would pass the next check.
    EXPECT_THAT(symbols, HasSubstr("MOBA::RandomMgr::RandomInt"));
    EXPECT_THAT(symbols,
                Not(ContainsRegex(" U (time|clock|random|getenv|engine::Clock.*|"
                                  "engine::Random.*|engine::Settings.*|std::chrono.*)\n")));
}

}  // namespace
