#pragma once

#include <string>
#include <string_view>

#include "engine_core/EnumNames.h"
#include "engine_core/Event.h"

namespace engine {

enum class Reachability : int32_t { None, MobileData, LocalNetwork };
enum class PlatformKind : int32_t { Desktop, Android, IOS };
const EnumNames& NamesOf(PlatformKind);

/// The running program as the device sees it.
class Application {
  public:
    static Event<bool>& OnFocus();  // has it now
    static Event<bool>& OnPause();  // is paused now
    static Event<>& OnLowMemory();
    static Event<>& OnQuit();

    /// Ends the loop after this frame; with kRestart the program starts again.
    static void Quit(std::string_view reason = {});
    static constexpr std::string_view kRestart = "restart";
    static bool IsQuitting();
    static std::string QuitReason();

    /// Opens http and https addresses only, and never through a shell. False when refused.
    static bool OpenLink(std::string_view address);
    static std::string LastOpenedLink();

    /// Always a local one unless set: the servers may run on this very machine, cables or not.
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
    /// The same at every start; tells nothing else about the device.
    static std::string DeviceId();
    static std::string SystemLanguage();  // "zh", "zh_TW", "en", ...

    /// As before the game changed anything. For tests.
    static void Reset();
};

}  // namespace engine
