#include <sys/prctl.h>

#include <csignal>
#include <cstdio>
#include <exception>
#include <memory>

#include "Arguments.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Settings.h"
#include "engine_core/TextAssets.h"
#include "standin-server/Options.h"
#include "standin-server/Server.h"

namespace {

/// When the default accounts file cannot be used, players are only kept in memory.
std::unique_ptr<standin::Server> Open(const standin::Options& options) {
    // A file that was asked for has no fallback: an error reaches main and ends the program.
    if (!options.accounts.empty())
        return std::make_unique<standin::Server>(options.accounts, options.port);
    // Each further world gets its own file: world 2 uses standin-server-2.db, while world 1 has no
    // suffix.
    const std::string world = options.world > 1 ? "-" + std::to_string(options.world) : "";
    try {
        return std::make_unique<standin::Server>(
            engine::Files::PersistentFolder() + "/standin-server" + world + ".db", options.port);
    } catch (const standin::WriteError& error) {
        engine::Console::Warning("{0} Until then, players are lost when the server restarts.",
                                 error.what());
        return std::make_unique<standin::Server>(":memory:", options.port);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, standin::Options::kHelp)) return 0;
    const auto options = standin::Options::Parse({arguments + 1, static_cast<size_t>(count - 1)});
    if (!options) {
        std::fputs(standin::Options::kHelp, stderr);
        return 2;
    }
    // Linux then sends SIGTERM when the parent ends, so the server does not outlive it.
    if (options->endsWithParent) prctl(PR_SET_PDEATHSIG, SIGTERM);
    // Must come before Open, which builds the default path from this folder.
    if (!options->folder.empty()) engine::Files::SetPersistentFolder(options->folder);
    engine::TextAssets::SetUpdates(options->updates);
    try {
        const auto opened = Open(*options);
        standin::Server& server = *opened;
        server.faults = options->faults;
        server.matchmaker.players = options->together;
        server.matchmaker.endsAt = options->endsAt;
        server.matchmaker.lossPercent = options->lossPercent;
        server.matchmaker.maxDelay = options->maxDelay;
        server.acceptsCommands = engine::Settings::GetInt("Developer.GmMode") == 1;
        std::printf("127.0.0.1:%d\n", server.Port());
        // Output to a pipe is buffered, and the loop below never returns, so without the flush a
        // waiting reader might not get the address.
        std::fflush(stdout);
        constexpr int kMaxWait = 1000;  // ms
        // Waits first and steps afterwards, round after round; there is no exit condition.
        for (;; server.Step()) server.Wait(kMaxWait);
    } catch (const std::exception& error) {
        engine::Console::Error("{0}", error.what());
        return 1;
    }
}
