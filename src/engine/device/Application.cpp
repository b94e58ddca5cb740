/*
 * Keeps what the program knows about itself and its device, and asks the system for the rest.
 * Values that can be set, the quit request and the last link share one State. The events stand
 * apart from it as objects of their own, created at first use. Quit() does not end anything here:
 * it marks the state and raises OnQuit(), and others read IsQuitting() and QuitReason().
 */
#include "engine/device/Application.h"

#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <random>
#include <thread>

#include "engine/Engine.h"
#include "engine_core/Console.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/Settings.h"

extern char** environ;

namespace engine {
namespace {

// Reset() assigns a fresh State, so the initial values here are also the ones it restores. Event
// listeners and the stored device id are not part of it.
struct State {
    bool isQuitting = false;
    std::string quitReason;
    std::string lastLink;
    Reachability network = Reachability::LocalNetwork;
    PlatformKind platform = PlatformKind::Desktop;
    bool inEditor = false;
    std::string graphicsName = "Software";
};

State& TheState() {
    // Never deleted, so it can still be used while static objects are destroyed at exit. The
    // events below are kept in the same way.
    static auto* const state = new State;
    return *state;
}

/// Returns an entry for the first processor in /proc/cpuinfo.
std::string ProcessorEntry(std::string_view key) {
    std::ifstream lines("/proc/cpuinfo");
    for (std::string line; std::getline(lines, line);) {
        const size_t colon = line.find(": ");
        // The key is only compared with the start of the line, so the tab that pads it does not
        // matter: "model name\t: X" gives "X".
        if (line.starts_with(key) && colon != std::string::npos) return line.substr(colon + 2);
    }
    return {};
}

bool IsWebAddress(std::string_view address) {
    const std::string scheme = Lowered(address.substr(0, address.find("://")));
    // Refuses spaces and control characters. The letter is unsigned, so bytes above 0x7f count as
    // large values and pass.
    const bool isPlain = std::ranges::all_of(
        address, [](unsigned char letter) { return letter > ' ' && letter != 0x7f; });
    return isPlain && scheme.size() < address.size() && (scheme == "http" || scheme == "https");
}

void OpenBrowser(const std::string& address) {
    // The argument array takes pointers to mutable characters, hence these local copies.
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t browser;
    // posix_spawnp() returns the error number itself; it does not return -1 and set errno.
    if (posix_spawnp(&browser, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        Console::Warning("Could not start a browser for {0}", address);
        return;
    }
    // Some browsers stay in the foreground, so waiting here would block the game.
    std::thread([browser] { waitpid(browser, nullptr, 0); }).detach();
}

std::string MakeDeviceId() {
    std::random_device entropy;
    return Format("{0:x8}{1:x8}{2:x8}{3:x8}", entropy(), entropy(), entropy(), entropy());
}

}  // namespace

const EnumNames& NamesOf(PlatformKind) {
    // The numbers must match the values of PlatformKind. The unnamed parameter only selects the
    // overload.
    static const EnumNames names{{{"Desktop", 0}, {"Android", 1}, {"IOS", 2}}};
    return names;
}

Event<bool>& Application::OnFocus() {
    static auto* const onFocus = new Event<bool>;
    return *onFocus;
}

Event<bool>& Application::OnPause() {
    static auto* const onPause = new Event<bool>;
    return *onPause;
}

Event<>& Application::OnLowMemory() {
    static auto* const onLowMemory = new Event<>;
    return *onLowMemory;
}

Event<>& Application::OnQuit() {
    static auto* const onQuit = new Event<>;
    return *onQuit;
}

void Application::Quit(std::string_view reason) {
    State& state = TheState();
    if (state.isQuitting) return;
    // Set before the event is raised: a listener can read the reason, and one that calls Quit()
    // again returns at once. The first reason stays.
    state.isQuitting = true;
    state.quitReason = reason;
    OnQuit().Raise();
}

bool Application::IsQuitting() {
    return TheState().isQuitting;
}

std::string Application::QuitReason() {
    return TheState().quitReason;
}

bool Application::OpenLink(std::string_view address) {
    if (!IsWebAddress(address)) {
        Console::Warning("Refused to open \"{0}\": not a web address", address);
        return false;
    }
    // Remembered in headless mode too, where no browser is started.
    TheState().lastLink = address;
    if (!Options().headless) OpenBrowser(TheState().lastLink);
    return true;
}

std::string Application::LastOpenedLink() {
    return TheState().lastLink;
}

Reachability Application::Network() {
    return TheState().network;
}

void Application::SetNetwork(Reachability network) {
    TheState().network = network;
}

PlatformKind Application::Platform() {
    return TheState().platform;
}

void Application::SetPlatform(PlatformKind platform) {
    TheState().platform = platform;
}

bool Application::InEditor() {
    return TheState().inEditor;
}

void Application::SetInEditor(bool inEditor) {
    TheState().inEditor = inEditor;
}

int Application::SystemMemoryMegabytes() {
    // Divides by the pages in a megabyte, so the size in bytes is never computed: with pages of
    // 4096 bytes that is 256, and 2097152 pages give 8192.
    return static_cast<int>(sysconf(_SC_PHYS_PAGES) / (1024 * 1024 / sysconf(_SC_PAGESIZE)));
}

std::string Application::ProcessorName() {
    const std::string name = ProcessorEntry("model name");
    if (!name.empty()) return name;
    utsname system{};  // on ARM, the entry does not exist
    uname(&system);
    return system.machine;
}

std::string Application::GraphicsName() {
    return TheState().graphicsName;
}

void Application::SetGraphicsName(std::string_view name) {
    TheState().graphicsName = name;
}

std::string Application::DeviceId() {
    constexpr std::string_view kKey = "Device.Id";
    // Made at the first request only; from then on the stored one is returned.
    if (!Settings::Has(kKey)) Settings::SetText(kKey, MakeDeviceId());
    return Settings::GetText(kKey);
}

std::string Application::SystemLanguage() {
    // In the order of precedence that POSIX gives them; an empty variable counts as unset.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string_view language(value);
        // Cuts off encoding and modifier: "zh_TW.UTF-8" becomes "zh_TW". Without either, the whole
        // value remains.
        return std::string(language.substr(0, language.find_first_of(".@")));
    }
    return "en";
}

void Application::Reset() {
    TheState() = {};
}

}  // namespace engine
