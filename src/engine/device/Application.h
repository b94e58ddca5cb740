#pragma once

#include <string>
#include <string_view>

#include "engine_core/EnumNames.h"
#include "engine_core/Event.h"

namespace engine {

enum class Reachability : int32_t { None, MobileData, LocalNetwork };
enum class PlatformKind : int32_t { Desktop, Android, IOS };
const EnumNames& NamesOf(PlatformKind);

/// The running program and the device it runs on.
class Application {
  public:
    static Event<bool>& OnFocus();  // true: gained focus
    static Event<bool>& OnPause();  // true: paused
    static Event<>& OnLowMemory();
    static Event<>& OnQuit();

    /// Ends the loop after this frame; with kRestart the program starts again.
    static void Quit(std::string_view reason = {});
    static constexpr std::string_view kRestart = "restart";
    static bool IsQuitting();
    static std::string QuitReason();

    /// Opens an address in the browser, never through a shell. Returns false for anything but http
    /// and https.
    static bool OpenLink(std::string_view address);
    static std::string LastOpenedLink();

    /// LocalNetwork unless set: the servers may run on this machine, so no connection is needed.
    static Reachability Network();
    static void SetNetwork(Reachability network);
    static PlatformKind Platform();
    static void SetPlatform(PlatformKind platform);
    static bool InEditor();
    static void SetInEditor(bool inEditor);

    static int SystemMemoryMegabytes();
    static std::string ProcessorName();
    static std::string GraphicsName();
    static void SetGraphicsName(std::string_view name);
    /// A random id, the same at every start.
    static std::string DeviceId();
    static std::string SystemLanguage();  // "zh", "zh_TW", "en", ...

    /// For tests. Restores the initial state.
    static void Reset();
};

}  // namespace engine
