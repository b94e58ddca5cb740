/*
 * Fetches the version description and decides how startup goes on. Enter starts a routine that
 * requests the description, parses it into BuildFlags and passes an accepted result to
 * OnVersionInfo. From there the player is held at a forced update, or the procedure changes to
 * updating the resource list or to verifying the files. Each failed request or rejected answer
 * ends in AskToRetry, which begins the procedure anew or quits.
 */
#include "app/ProcedureCheckVersion.h"

#include "app/BuiltinDataComponent.h"
#include "app/GameEntry.h"
#include "app/UpdateProcedures.h"
#include "engine/device/Application.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/GameVersion.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine_core/Console.h"
#include "session/BuildFlags.h"
#include "ui/lobby/UIVersionCheckComponent.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"

using engine::Console;

void ProcedureCheckVersion::Enter() {
    constexpr std::string_view kPlatformFolder = "Linux";
    GameEntry::UIVersionCheck()->OnShow(GameEntry::Localization()->Text("Update.CheckingVersion"),
                                        0, 0, false);
    GameEntry::Resource()->Start(Request(
        engine::Format(GameEntry::BuiltinData()->GetBuildInfo().CheckVersionUrl, kPlatformFolder)));
}

// Takes the address by value because the routine is suspended during the download, when the
// temporary string built in Enter no longer exists.
engine::Routine ProcedureCheckVersion::Request(std::string address) {
    constexpr int64_t kMaxBytes = 65536;
    const engine::WebRequest request = engine::ResourceUpdater::Request(address, kMaxBytes);
    co_await request.Done();
    if (!request->error.empty()) {
        Console::Error("Check version failure, error message is '{0}'.", request->error);
        // The address doubles as the text of the failure dialog, so the certificate hint is
        // appended as a second line.
        if (request->hasInvalidCertificate)
            address += "\n" + GameEntry::Localization()->Text("Update.InvalidCertificate");
        AskToRetry(address);
        co_return;
    }
    // Refers to the copy kept in BuildFlags, which outlives this routine. A failed parse leaves it
    // empty, hence the test of info before each use.
    const auto& info = BuildFlags::m_VersionInfo = VersionInfo::Parse(request->body);
    // A forced update is accepted whatever its prefix, because OnVersionInfo then returns before
    // it hands the prefix to the updater.
    if (info &&
        (info->ForceUpdateGame || engine::ResourceUpdater::IsTrusted(info->UpdatePrefixUri))) {
        OnVersionInfo(*info);
        co_return;
    }
    if (info)
        Console::Error("UpdatePrefixUri is not a trusted https address: '{0}'.",
                       info->UpdatePrefixUri);
    else
        Console::Error("Parse VersionInfo failure.");
    AskToRetry(address);
}

void ProcedureCheckVersion::AskToRetry(std::string_view missing) {
    AskAfterFailedLoad(
        missing, [] { GameEntry::Procedure()->Begin<ProcedureCheckVersion>(); }, LoadFallback::Quit,
        [] { engine::Application::Quit(); });
}

void ProcedureCheckVersion::OnVersionInfo(const VersionInfo& info) {
    Console::Info("The notice is at '{0}'.", info.GonggaoUri);
    Console::Info("Latest game version is '{0} ({1})', local game version is '{2} ({3})'.",
                  info.LatestGameVersion, info.InternalGameVersion, engine::GameVersion::text,
                  engine::GameVersion::internal);
    if (info.ForceUpdateGame) return ShowForcedUpdate();

    BuildFlags::bGov = info.Gov == 1;
    engine::ResourceUpdater& updater = GameEntry::Resource()->Updater();
    // The prefix must be set before either following procedure runs, as both work with this same
    // updater.
    updater.SetPrefix(info.UpdatePrefixUri);
    if (!updater.NeedsList(info.InternalResourceVersion))
        return ChangeTo<ProcedureVerifyResources>();
    // ProcedureUpdateVersion takes these four values by the same names, so a renamed key must
    // change in both places.
    Machine().SetData("VersionListLength", info.VersionListLength);
    Machine().SetData("VersionListHashCode", info.VersionListHashCode);
    Machine().SetData("VersionListCompressedLength", info.VersionListCompressedLength);
    Machine().SetData("VersionListCompressedHashCode", info.VersionListCompressedHashCode);
    ChangeTo<ProcedureUpdateVersion>();
}

// Opens itself again after each tap on the update button, so quitting is the only way out of the
// dialog and no later procedure is reached.
void ProcedureCheckVersion::ShowForcedUpdate() {
    const auto texts = GameEntry::Localization();
    GameEntry::Dialog()->Open(
        {texts->Text("ForceUpdate.Title"), texts->Text("ForceUpdate.Message"),
         texts->Text("ForceUpdate.UpdateButton"), texts->Text("ForceUpdate.QuitButton"),
         [this] {
             const std::string& page = GameEntry::BuiltinData()->GetBuildInfo().AndroidAppUrl;
             if (!page.empty()) engine::Application::OpenLink(page);
             ShowForcedUpdate();  // the tap has closed the dialog
         },
         [] { engine::Application::Quit(); }});
}
