#include <pwd.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "app/BuiltinDataComponent.h"
#include "app/Client.h"
#include "app/CommandLine.h"
#include "app/GameEntry.h"
#include "display/scene/ProfilerBattleHelper.h"
#include "engine/device/Application.h"
#include "engine/device/LoginSdk.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/objects/Loop.h"
#include "engine_core/Files.h"
#include "session/UIBattleContext.h"
#include "session/UIServersListConfig.h"

namespace {

constexpr float kHeadlessSeconds = 4;

/// Returns the system's locale, from the variables that set it, in order of precedence.
const char* SystemLanguage() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* language = std::getenv(variable); language && *language) return language;
    return "";
}

/// The login channel identifies players by account. A named account also gets its own data folder,
/// so that two players can share a machine.
void ChooseAccount(const std::string& account) {
    const passwd* user = getpwuid(getuid());
    const std::string name = !account.empty() ? account : user ? user->pw_name : "player1";
    engine::LoginSdk::Script& script = engine::LoginSdk::GetScript();
    script.uid = script.userName = name;
    script.token = "token-of-" + name;
    script.payments = engine::Files::PersistentFolder();  // `./play` servers read this folder, too
    if (!account.empty())
        engine::Files::SetPersistentFolder(engine::Files::PersistentFolder() + "/accounts/" + name);
}

/// Accepts the privacy terms, which a headless run cannot show, and uses a folder of its own, to
/// leave the player's settings alone.
void PrepareHeadless() {
    engine::Files::SetPersistentFolder(engine::Files::PersistentFolder() + "/headless");
    engine::LoginSdk::GetScript().agreesToPrivacy = true;
}

void LookForUpdates(const std::string& server) {
    GameEntry::BuiltinData()->SetVersionServer(server);
    GameEntry::Resource()->SetMode(engine::ResourceMode::Updatable);
}

/// Applies the options that need the client to be running already.
void ApplyGameOptions(const CommandLine& line) {
    if (!line.versionServer.empty()) LookForUpdates(line.versionServer);
    ChooseLanguage(line.language);
    if (line.stage) TryStage(line.stage);
}

bool SaveScreenshot(const std::string& file) {
    const bool isSaved = engine::SavePicture(file);
    std::fprintf(isSaved ? stdout : stderr,
                 isSaved ? "A picture of the screen is in %s\n" : "%s cannot be written\n",
                 file.c_str());
    return isSaved;
}

}  // namespace

int main(int count, char** arguments) {
    const auto line =
        CommandLine::Parse({arguments + 1, static_cast<size_t>(count - 1)}, SystemLanguage());
    if (!line.problem.empty()) {
        std::fprintf(stderr, "%s\n\n%s", line.problem.c_str(), CommandLine::kHelp);
        return 2;
    }
    if (line.wantsHelp) {
        std::fputs(CommandLine::kHelp, stdout);
        return 0;
    }
    engine::Start(line.start);
    const bool isHeadless = engine::Options().headless;
    ChooseAccount(line.account);
    if (isHeadless) PrepareHeadless();
    UIServersListConfig::AddressOverrides = line.servers;
    if (!(line.scene.empty() ? StartClient() : OpenScene(line.scene))) return 1;
    if (line.scene.empty()) ApplyGameOptions(line);
    ProfilerBattleHelper::enable = ProfilerBattleHelper::enableCustomData = line.profiles;
    UIBattleContext::requestedWatchType = line.watch;
    for (bool* isLeftOut : line.switches) *isLeftOut = true;

    const std::string reason = engine::Run(isHeadless ? kHeadlessSeconds : 0);
    const bool isRestarting = reason == engine::Application::kRestart;
    std::string picture = line.picture;
    if (picture.empty() && isHeadless) picture = engine::Files::ProgramFolder() + "/picture.png";
    const bool isSuccess = !isRestarting && (picture.empty() || SaveScreenshot(picture));
    engine::Loop::Reset();
    // Restart by name, as an update may have replaced the file. Returns only on failure.
    if (isRestarting) execv((engine::Files::ProgramFolder() + "/tidewall").c_str(), arguments);
    return isSuccess ? 0 : 1;
}
