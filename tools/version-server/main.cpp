/*
 * Runs the version server from the command line until a signal ends the process. The arguments
 * become the options, the folder is checked, and the address goes to standard output once
 * everything is published, while messages go to standard error. The exit code is 2 for a missing
 * folder and 1 when the server cannot start.
 */
#include <sys/prctl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <exception>
#include <string_view>

#include "Arguments.h"
#include "engine_core/Files.h"
#include "version-server/VersionServer.h"

namespace {

constexpr char kHelp[] =
    "version-server [--force] [--review] [--ends-with-parent] FOLDER\n"
    "\n"
    "Offers the files in FOLDER, Assets/Res/..., as the newest version to clients on this\n"
    "machine.\n"
    "\n"
    "  --force             require a new client first\n"
    "  --review            mark the version as under review\n"
    "  --ends-with-parent  end when the program that started the server ends\n";

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, kHelp)) return 0;
    VersionServer::Options options;
    for (int i = 1; i < count; ++i) {
        // Whatever is not a known option counts as the folder, even a mistyped option, and the
        // last one wins.
        const std::string_view argument = arguments[i];
        if (argument == "--force")
            options.isForced = true;
        else if (argument == "--review")
            options.isReview = true;
        else if (argument == "--ends-with-parent")
            prctl(PR_SET_PDEATHSIG, SIGTERM);
        else
            options.folder = argument;
    }
    if (!engine::Files::FolderExists(options.folder)) {
        if (!options.folder.empty()) ReportInvalidArgument(options.folder);
        std::fputs(kHelp, stderr);
        return 2;
    }
    // Only a warning: the server still starts, with an empty offer.
    if (!engine::Files::FolderExists(options.folder + "/Assets"))
        std::fprintf(stderr, "No files are offered: there is no folder %s/Assets.\n",
                     options.folder.c_str());
    try {
        const VersionServer server(options);
        std::printf("%s\n", server.Address().c_str());
        // Output to a pipe is buffered, so without this a program waiting for the address would
        // not get it.
        std::fflush(stdout);
        for (;;) pause();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
