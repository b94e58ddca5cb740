/*
 * Turns the command line into an Options value, or into none at the first argument that does not
 * fit. Parse() goes through the arguments once: a flag sets its bool through a table of pointers,
 * and another option takes the argument after it and goes to ParseOption(). That one stores a
 * value first and tests it afterwards, because a failure discards the whole local object,
 * half-filled fields included.
 */
#include "standin-server/Options.h"

#include <map>
#include <string_view>

#include "Arguments.h"
#include "engine_core/Files.h"
#include "engine_core/Parse.h"
#include "net_messages/MessageInfo.h"

namespace standin {

const char* const Options::kHelp =
    "standin-server [--port N] [--world N | --accounts FILE] [--folder FOLDER]\n"
    "               [--updates FOLDER] [--ends-with-parent]\n"
    "               [--together N [--ends-at FRAME] [--lose N] [--delay N]]\n"
    "               [FAULT [--only REQUEST]]\n"
    "\n"
    "A logic server for playing on this machine. Prints its address.\n"
    "\n"
    "  --port N            port to listen on; default: any free port\n"
    "  --world N           number of the world; each has its own players; default: 1\n"
    "  --accounts FILE     file that stores the players\n"
    "  --folder FOLDER     folder for settings, players and payments; default: the client's\n"
    "  --updates FOLDER    folder with newer game tables, Assets/Res/...\n"
    "  --ends-with-parent  end when the program that started the server ends\n"
    "  --together N        let the next N players in the lobby, 1 or 2, fight together; later\n"
    "                      players watch\n"
    "  --ends-at FRAME     let them win in this frame\n"
    "  --lose N            lose N per cent of the datagrams of their battle\n"
    "  --delay N           delay the others by up to N ms, which also changes their order\n"
    "\n"
    "Faults to simulate, for all requests or only for one kind, such as C2sPingReq:\n"
    "\n"
    "  --stall             never answer\n"
    "  --cut N             disconnect after N bytes of the answer\n"
    "  --damage            send answers that cannot be decoded\n"
    "  --unknown-message   send an unknown message first\n"
    "  --refuse REASON     refuse requests with this reason, such as ErrClientVersionOld\n";

namespace {

// Returns 0 for an unknown name, which ParseOption() takes as an error. It must not get through:
// the server applies the faults to every request while `onlyRequest` is 0.
int32_t IdOf(std::string_view name) {
    for (const proto::MessageInfo* message : proto::AllMessages())
        if (message->name == name) return message->id;
    return 0;
}

bool ParseOption(Options& options, std::string_view option, std::string_view value) {
    constexpr int32_t kLastPort = 0xffff;
    SimulatedFaults& faults = options.faults;
    // Parse() passes an empty value when the command line ends after the option, so these tests
    // for emptiness also catch a missing value.
    if (option == "--accounts") return !(options.accounts = value).empty();
    if (option == "--folder") return !(options.folder = value).empty();
    if (option == "--updates") return engine::Files::FolderExists(options.updates = value);
    if (option == "--refuse") return !(faults.refusal = value).empty();
    if (option == "--only") return (faults.onlyRequest = IdOf(value)) != 0;

    // Text that is no number becomes -1, which every range below excludes, so `--port abc` fails
    // just as `--port -1` does.
    const int32_t number = engine::ParseInt(value).value_or(-1);
    if (option == "--world") return (options.world = number) > 0;
    if (option == "--port") return (options.port = number) >= 0 && number <= kLastPort;
    if (option == "--together") return (options.together = number) > 0 && number <= 2;
    if (option == "--ends-at") return (options.endsAt = number) > 0;
    if (option == "--lose") return (options.lossPercent = number) >= 0 && number < 100;
    if (option == "--delay") return (options.maxDelay = number) >= 0;
    // The other names have returned by now, so this turns away unknown options as well as a
    // negative count. `--cut 0` passes: `cutAt` is then set, though to 0, and the server
    // disconnects without sending a byte.
    if (option != "--cut" || number < 0) return false;
    faults.cutAt = static_cast<size_t>(number);
    return true;
}

}  // namespace

std::optional<Options> Options::Parse(std::span<const char* const> arguments) {
    Options options;
    const std::map<std::string_view, bool*> flags = {
        {"--ends-with-parent", &options.endsWithParent},
        {"--stall", &options.faults.stalls},
        {"--damage", &options.faults.damages},
        {"--unknown-message", &options.faults.sendsUnknownMessage},
    };
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view option = arguments[i];
        // `++i` steps over the value, so `--port 80 --stall` is read as an option with its value,
        // then a flag. The caller must leave out the program's name, which would count as an
        // unknown option.
        if (const auto flag = flags.find(option); flag != flags.end())
            *flag->second = true;
        else if (const std::string_view value = ++i < arguments.size() ? arguments[i] : "";
                 !ParseOption(options, option, value))
            return ReportInvalidArgument(option, value);
    }
    return options;
}

}  // namespace standin
