#include <stdlib.h>

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <vector>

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
    "Shows a template as a player would see it, in the running client.\n"
    "\n"
    "  NAME            such as UIMailMain or Common/Sample, below Assets/Res/UI/Prefab; or a unit\n"
    "                  or an effect, such as Model/Crumb\n"
    "  --lobby         a window over the lobby of somebody who has just begun to play; else it\n"
    "                  opens over the login screen\n"
    "  --battle        over his first stage\n"
    "  --place PLACE   a unit or an effect at eight moments side by side, on the sand of a place\n"
    "                  such as HarbourDusk\n"
    "  --then STEP     then he taps UISkillUpgradeItem/m_BtnSkill, opens UIMailMain, waits\n"
    "                  (\"wait 20\") or does what developers can (\"add_item 3 500\")\n";

constexpr const char *kLogin = "UILoginMain", *kLobby = "UIMainEnter", *kBattle = "UIBattleMain";
constexpr float kToSettle = 0.5f;  // seconds: texts load, windows grow into view

/// The login screen opens before the channel has told the account.
bool IsShown(std::string_view window) {
    const UIManager& ui = *UIManager::Instance();
    return ui.GetUIWindow(window) && !ui.IsWindowVisable("UICommonLoading") &&
           !UIMainContext::AccountID.empty();
}

/// Meanwhile the server answers.
void Wait(standin::Server& server, float seconds) {
    constexpr float kStep = 0.1f;
    for (float waited = 0; waited < seconds; waited += kStep) {
        server.Step();
        engine::Loop::Run(kStep);
    }
}

bool Reach(const char* window, standin::Server& server) {
    constexpr float kMostSeconds = 20, kStep = 0.1f;
    for (float seconds = 0; seconds < kMostSeconds; seconds += kStep) {
        Wait(server, kStep);
        if (IsShown(window)) return true;
    }
    std::cerr << "The client does not reach " << window << "\n";
    return false;
}

bool EnterLobby(standin::Server& server) {
    proto::PlayerData player;
    player.name = "Mira";
    server.accounts.Add(UIMainContext::AccountID, player);
    engine::Pointer::Tap("UILoginMain/account/m_BtnLogin");
    return Reach(kLobby, server);
}

/// The first stage begins as soon as a new player has a name.
bool EnterBattle(standin::Server& server) {
    engine::Pointer::Tap("UILoginMain/account/m_BtnLogin");
    return Reach("UILoginCreateRole", server) &&
           engine::Pointer::Tap("UILoginCreateRole/m_BtnCreateRole") && Reach(kBattle, server);
}

bool Open(const std::string& window, standin::Server& server) {
    UIManager& ui = *UIManager::Instance();
    ui.ShowWindow(window);
    Wait(server, 2 * kToSettle);
    const bool isOpen = ui.GetUIWindow(window);
    if (!isOpen)
        std::cerr << window << " does not stay open. The newest file may say why in "
                  << engine::Files::PersistentFolder() << "/Log\n";
    return isOpen;
}

bool Show(const std::string& name, const char* over, standin::Server& server) {
    std::string error;
    const auto loaded = engine::Assets::LoadNow<engine::Template>(UIManager::PathOf(name), &error);
    if (!loaded) {
        std::cerr << error << "\n";
        return false;
    }
    UIManager& ui = *UIManager::Instance();
    if (!loaded->Root()->Get<UIIWindow>()) {
        engine::Copy(loaded->Root(), ui.GetLayerRoot(UICanvasLayer::Mainmenu));
        Wait(server, kToSettle);
        return true;
    }
    if (!ui.GetUIWindow(over)) ui.ShowWindow(over);
    Wait(server, kToSettle);
    if (name != over) return Open(name, server);
    Wait(server, kToSettle);
    return true;
}

/// What has come in and what has opened, one after the other: each may bring another.
void CloseAnnouncements(standin::Server& server) {
    UIManager& ui = *UIManager::Instance();
    constexpr const char* kAll[] = {"UICommonAwardTips", "UIUnlock", "UILevelUp", "UICommonTips"};
    const auto isOpen = [&](const char* window) { return ui.IsWindowVisable(window); };
    const auto next = [&] { return std::ranges::find_if(kAll, isOpen); };
    for (const auto* open = next(); open != std::end(kAll); open = next()) {
        ui.DisableWindow(*open);
        Wait(server, kToSettle);
    }
}

/// "wait 20", in seconds. A command of developers has words, the path of a button none, and the
/// name of a window is no path.
bool Do(const std::string& step, standin::Server& server) {
    constexpr std::string_view kWait = "wait ";
    if (step.starts_with(kWait)) {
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
        return std::cerr << "Nothing to tap at " << step << "\n", false;
    Wait(server, 2 * kToSettle);
    if (isCommand) CloseAnnouncements(server);
    return true;
}

bool ShowOnScreen(const std::string& name, const std::vector<std::string>& steps, const char* over,
                  LanguageDefine language) {
    engine::LoginSdk::GetScript().agreesToPrivacy = true;
    UITap::secondsToLook = 0;
    standin::Server server(":memory:");
    UIServersListConfig::OnlyAddresses = {{"127.0.0.1", server.Port()}};
    if (!StartClient()) return false;
    ChooseLanguage(language);
    if (!Reach(kLogin, server)) return false;
    if (over == kLobby && !EnterLobby(server)) return false;
    if (over == kBattle && !EnterBattle(server)) return false;
    Wait(server, kToSettle);
    return Show(name, over, server) &&
           std::ranges::all_of(steps, [&](const std::string& step) { return Do(step, server); });
}

bool Save(const std::string& file) {
    const bool isSaved = engine::SavePicture(file);
    if (!isSaved) std::cerr << file << " cannot be written\n";
    return isSaved;
}

/// For what the client keeps. It is new, so that nothing of an earlier run shows.
std::string MakeFolder() {
    std::string path = std::filesystem::temp_directory_path() / "templatepicture-XXXXXX";
    if (!mkdtemp(path.data())) std::cerr << path << " cannot be made\n";
    return path;
}

/// Takes each "--then STEP" out of the arguments.
std::vector<std::string> TakeSteps(std::vector<char*>& arguments) {
    std::vector<std::string> steps;
    for (size_t i = 0; i + 1 < arguments.size();) {
        if (std::string_view(arguments[i]) != "--then") {
            ++i;
            continue;
        }
        steps.push_back(arguments[i + 1]);
        arguments.erase(arguments.begin() + i, arguments.begin() + i + 2);
    }
    return steps;
}

}  // namespace

int main(int allArguments, char** all) {
    std::vector<char*> arguments(all, all + allArguments);
    const std::vector<std::string> steps = TakeSteps(arguments);
    const int count = static_cast<int>(arguments.size());
    const std::string_view where = count > 2 ? arguments[2] : "";
    const bool isInLobby = where == "--lobby", isInBattle = where == "--battle",
               isOnBattlefield = where == "--place" && count > 3;
    // The first one of those that `./play` has too.
    const int options = isOnBattlefield ? 4 : isInLobby || isInBattle ? 3 : 2;
    CommandLine line;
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
    // So the same steps leave the same picture.
    engine::Random::Seed(1);
    engine::Clock::SetRealTime(0);
    const std::string name = arguments[1];
    const bool isFine = (isOnBattlefield ? ShowOnBattlefield(name, arguments[3])
                                         : ShowOnScreen(name, steps,
                                                        isInLobby    ? kLobby
                                                        : isInBattle ? kBattle
                                                                     : kLogin,
                                                        line.language)) &&
                        Save(line.picture);
    engine::Loop::Reset();
    if (isFine) engine::Files::Delete(folder);  // else its log may say why
    return isFine ? 0 : 1;
}
