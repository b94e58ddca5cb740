/*
 * Runs the client without a screen, brings it to the wanted state and saves what it shows. For
 * windows, ShowOnScreen starts a server within this program, logs in as far as the background
 * needs, opens the template with Show and carries out the steps with Do. Client and server advance
 * in turn inside Wait, so whatever needs a reaction has to call it before looking at the result.
 * Units and effects with a place go to ShowOnBattlefield instead, which needs no server. Failures
 * print their reason and return false up to main, which then saves no picture.
 */
#include <stdlib.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <vector>

#include "Arguments.h"
#include "app/Client.h"
#include "app/CommandLine.h"
#include "engine/assets/Assets.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/LoginSdk.h"
#include "engine/objects/Loop.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "engine_core/Parse.h"
#include "engine_core/Random.h"
#include "foundation/LogEngine.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "standin-server/Server.h"
#include "templatepicture/Battlefield.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"

namespace {

constexpr char kHelp[] =
    "templatepicture NAME [--lobby | --battle | --place PLACE] [--then STEP]... --picture FILE\n"
    "                [--size WxH] [--language zh|en]\n"
    "\n"
    "Saves a picture of a template as players see it in the running client.\n"
    "\n"
    "  NAME            template below Assets/Res/UI/Prefab, such as UIMailMain or Common/Sample;\n"
    "                  or a unit or an effect, such as Model/Crumb\n"
    "  --lobby         open it over the lobby of a new player; default: over the login screen\n"
    "  --battle        open it over the first stage of a new player\n"
    "  --place PLACE   show a unit or an effect at eight moments side by side, on the ground of\n"
    "                  a place such as HarbourDusk\n"
    "  --then STEP     then tap a button (UISkillUpgradeItem/m_BtnSkill), open a window\n"
    "                  (UIMailMain), wait (\"wait 20\", in seconds) or run a developer command\n"
    "                  (\"add_item 3 500\")\n";

constexpr const char *kLogin = "UILoginMain", *kLobby = "UIMainEnter", *kBattle = "UIBattleMain";
constexpr float kSettleTime = 0.5f;  // seconds: texts load, windows grow into view

/// Checks for the account, too: the login screen opens before the login SDK has sent it.
bool IsShown(std::string_view window) {
    const UIManager& ui = *UIManager::Instance();
    return ui.GetUIWindow(window) && !ui.IsWindowVisable("UICommonLoading") &&
           !UIMainContext::AccountID.empty();
}

/// Runs the client and the server for a while.
void Wait(standin::Server& server, float seconds) {
    constexpr float kStep = 0.1f;
    // Time is rounded up to whole slices: 0.25 s runs three. Short slices let requests and answers
    // pass back and forth several times within one wait.
    for (float waited = 0; waited < seconds; waited += kStep) {
        server.Step();
        engine::Loop::Run(kStep);
    }
}

// Looks after each slice and returns as soon as the window is shown, so the 20 s are only used up
// when something went wrong.
bool WaitForWindow(const char* window, standin::Server& server) {
    constexpr float kTimeout = 20, kStep = 0.1f;
    for (float seconds = 0; seconds < kTimeout; seconds += kStep) {
        Wait(server, kStep);
        if (IsShown(window)) return true;
    }
    std::cerr << "The client did not open " << window << "\n";
    return false;
}

// Gives the account a player before the login, so that the client goes to the lobby and not to the
// choice of a name, as in EnterBattle. The account ID must be known by now, which waiting for the
// login screen has ensured. The result of the tap is not looked at; without a button, the wait
// below runs out and reports it.
bool EnterLobby(standin::Server& server) {
    proto::PlayerData player;
    player.name = "Mira";
    server.accounts.Add(UIMainContext::AccountID, player);
    engine::Pointer::Tap("UILoginMain/account/m_BtnLogin");
    return WaitForWindow(kLobby, server);
}

/// A new player enters the first stage directly after choosing a name.
bool EnterBattle(standin::Server& server) {
    engine::Pointer::Tap("UILoginMain/account/m_BtnLogin");
    return WaitForWindow("UILoginCreateRole", server) &&
           engine::Pointer::Tap("UILoginCreateRole/m_BtnCreateRole") &&
           WaitForWindow(kBattle, server);
}

bool Open(const std::string& window, standin::Server& server) {
    UIManager& ui = *UIManager::Instance();
    ui.ShowWindow(window);
    // A window may close itself again shortly after opening, so the check comes after a second and
    // not directly after ShowWindow.
    Wait(server, 2 * kSettleTime);
    const bool isOpen = ui.GetUIWindow(window);
    if (!isOpen)
        std::cerr << window
                  << " did not stay open. The lines above say why, or it has no row in "
                     "UIWindowRegistry.h.\n";
    return isOpen;
}

bool Show(const std::string& name, const char* background, standin::Server& server) {
    std::string error;
    const auto loaded = engine::Assets::LoadNow<engine::Template>(UIManager::PathOf(name), &error);
    if (!loaded) {
        std::cerr << error << "\n";
        return false;
    }
    UIManager& ui = *UIManager::Instance();
    // A template without a window class at its root, such as a widget, cannot be opened by the
    // manager. A bare copy goes into a layer of the screen instead, and the background is not
    // opened for it.
    if (!loaded->Root()->Get<UIIWindow>()) {
        engine::Copy(loaded->Root(), ui.GetLayerRoot(UICanvasLayer::Mainmenu));
        Wait(server, kSettleTime);
        return true;
    }
    if (!ui.GetUIWindow(background)) ui.ShowWindow(background);
    Wait(server, kSettleTime);
    // This compares the text. If the background itself was asked for, it is open already and only
    // gets more time to settle.
    if (name != background) return Open(name, server);
    Wait(server, kSettleTime);
    return true;
}

/// Closes windows with awards and news one after the other, as each may open another.
void CloseAnnouncements(standin::Server& server) {
    UIManager& ui = *UIManager::Instance();
    constexpr const char* kAll[] = {"UICommonAwardTips", "UIUnlock", "UILevelUp", "UICommonTips"};
    const auto isOpen = [&](const char* window) { return ui.IsWindowVisable(window); };
    const auto next = [&] { return std::ranges::find_if(kAll, isOpen); };
    // Each search starts from the front again, as a closed window can bring up one that was passed
    // over. The wait comes before the next search; otherwise a window that is about to open would
    // be missed.
    for (const auto* open = next(); open != std::end(kAll); open = next()) {
        ui.DisableWindow(*open);
        Wait(server, kSettleTime);
    }
}

/// Carries out one step: "wait 20" (seconds), a developer command (any other text with spaces), a
/// tap on a button (a path with a slash), or else opening the window of that name.
bool Do(const std::string& step, standin::Server& server) {
    constexpr std::string_view kWait = "wait ";
    // Has to come before the test for commands, as "wait 20" contains a space too.
    if (step.starts_with(kWait)) {
        // Text that is not a number counts as 0 s, and the step still succeeds.
        const float seconds = engine::ParseFloat(step.substr(kWait.size())).value_or(0);
        Wait(server, seconds);
        return true;
    }
    const bool isCommand = step.find(' ') != step.npos;
    if (isCommand)
        PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq(step);
    else if (step.find('/') == step.npos)
        return Open(step, server);
    else if (!engine::Pointer::Tap(step))
        return std::cerr << "There is no button " << step << "\n", false;
    Wait(server, 2 * kSettleTime);
    // A command such as "add_item 3 500" can bring up award windows, which would cover what the
    // picture is for. They have had a second to appear.
    if (isCommand) CloseAnnouncements(server);
    return true;
}

/// Prints which nodes are missing in the templates of the windows that are already open. The other
/// lines of the log only describe how the client started.
void PrintMissingNodes() {
    const std::string folder = engine::Files::PersistentFolder() + "/Log/";
    for (const std::string& file : engine::Files::List(folder)) {
        // A log file that cannot be read counts as empty.
        std::istringstream log(engine::Files::Read(folder + file).value_or(""));
        for (std::string line; std::getline(log, line);)
            if (line.find("the template has no") != line.npos) std::cerr << line << "\n";
    }
}

bool ShowOnScreen(const std::string& name, const std::vector<std::string>& steps,
                  const char* background, LanguageDefine language) {
    engine::LoginSdk::GetScript().agreesToPrivacy = true;
    UITap::ignoreDuration = 0;
    standin::Server server(":memory:");
    // The port is only known once the server exists, and the client must find the address when it
    // starts, so both come before StartClient.
    UIServersListConfig::AddressOverrides = {{"127.0.0.1", server.Port()}};
    if (!StartClient()) return false;
    ChooseLanguage(language);
    if (!WaitForWindow(kLogin, server)) return false;
    // These compare pointers, not texts: `background` must be one of the constants kLogin, kLobby
    // and kBattle itself, as main passes them.
    if (background == kLobby && !EnterLobby(server)) return false;
    if (background == kBattle && !EnterBattle(server)) return false;
    Wait(server, kSettleTime);
    // Reads the log files while the log still goes there; after the next line, messages appear on
    // standard error directly.
    PrintMissingNodes();
    // The log gets its own duplicate of the descriptor, so closing its stream would leave
    // std::cerr working.
    LogEngine::Instance().Init(fdopen(dup(STDERR_FILENO), "w"));  // errors of the window itself
    // The steps run in order, only if the template was shown, and end at the first that fails.
    return Show(name, background, server) &&
           std::ranges::all_of(steps, [&](const std::string& step) { return Do(step, server); });
}

bool Save(const std::string& file) {
    const bool isSaved = engine::SavePicture(file);
    if (!isSaved) std::cerr << file << " cannot be written\n";
    return isSaved;
}

/// Makes a new folder for the client's data, so that earlier runs have no effect.
std::string MakeFolder() {
    std::string path = std::filesystem::temp_directory_path() / "templatepicture-XXXXXX";
    // mkdtemp writes the chosen letters over the X's within `path`, so the string returned below
    // names the real folder.
    if (!mkdtemp(path.data())) std::cerr << path << " cannot be created\n";
    return path;
}

/// Removes each "--then STEP" from the arguments and returns the steps.
std::vector<std::string> ExtractSteps(std::vector<char*>& arguments) {
    std::vector<std::string> steps;
    // A "--then" at the very end has no step; it stays among the arguments and reaches
    // CommandLine::Parse with the other options.
    for (size_t i = 0; i + 1 < arguments.size();) {
        if (std::string_view(arguments[i]) != "--then") {
            ++i;
            continue;
        }
        steps.push_back(arguments[i + 1]);
        // The next argument moves to index `i`, so `i` stays. "NAME --then a --then b --picture f"
        // leaves "NAME --picture f" and gives the steps a and b.
        arguments.erase(arguments.begin() + i, arguments.begin() + i + 2);
    }
    return steps;
}

}  // namespace

int main(int totalCount, char** allArguments) {
    if (PrintHelpIfAsked(totalCount, allArguments, kHelp)) return 0;
    std::vector<char*> arguments(allArguments, allArguments + totalCount);
    // Steps may stand anywhere, so they are taken out before the mode and the place are read by
    // their position.
    const std::vector<std::string> steps = ExtractSteps(arguments);
    const int count = static_cast<int>(arguments.size());
    const std::string_view where = count > 2 ? arguments[2] : "";
    const bool isInLobby = where == "--lobby", isInBattle = where == "--battle",
               isOnBattlefield = where == "--place" && count > 3;
    // The index of the first option that `./play` has too.
    const int options = isOnBattlefield ? 4 : isInLobby || isInBattle ? 3 : 2;
    CommandLine line;
    // With "NAME --place HarbourDusk --picture a.png", index 0 is the program and the options
    // begin at index 4. Without a NAME nothing is parsed, so the picture stays empty and the help
    // below is printed; after that check, arguments[1] exists.
    if (count >= options) line = CommandLine::Parse({arguments.begin() + options, arguments.end()});
    if (line.picture.empty() || !line.problem.empty()) {
        if (!line.problem.empty()) std::cerr << line.problem << "\n\n";
        std::cerr << kHelp;
        return 2;
    }
    const std::string folder = MakeFolder();
    engine::Files::SetPersistentFolder(folder);
    engine::StartOptions start = line.start;
    start.headless = true;
    engine::Start(start);
    // The same steps always give the same picture.
    engine::Random::Seed(1);
    engine::Clock::SetRealTime(0);
    const std::string name = arguments[1];
    // The steps only apply to the screen; a battlefield ignores them. The picture is saved only if
    // everything before it succeeded.
    const bool hasSucceeded = (isOnBattlefield ? ShowOnBattlefield(name, arguments[3])
                                               : ShowOnScreen(name, steps,
                                                              isInLobby    ? kLobby
                                                              : isInBattle ? kBattle
                                                                           : kLogin,
                                                              line.language)) &&
                              Save(line.picture);
    engine::Loop::Reset();
    if (hasSucceeded) engine::Files::Delete(folder);  // after a failure its log may have the reason
    return hasSucceeded ? 0 : 1;
}
