/*
 * Takes the client from an outdated file list to complete resources in four steps: update the
 * list, verify the files, check what is missing, and download it. Each Enter starts an updater
 * routine and returns, and the routine's callbacks change to the next procedure. Numbers needed by
 * a later step travel through the machine's named data. A failed list update or download goes back
 * to the version check through AskToRetry, while success ends in ProcedureChangeScene.
 */
#include "app/UpdateProcedures.h"

#include "app/GameEntry.h"
#include "app/LaunchProcedures.h"
#include "app/ProcedureCheckVersion.h"
#include "engine/device/Application.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine_core/Console.h"
#include "ui/lobby/UIVersionCheckComponent.h"

using engine::Application;
using engine::Console;
using engine::ResourceUpdater;

namespace {

std::string TextOf(std::string_view key) {
    return GameEntry::Localization()->Text(key);
}

// The resource component drives the routine, so Enter does not block while the updater works.
void Run(engine::Routine routine) {
    GameEntry::Resource()->Start(std::move(routine));
}

}  // namespace

// --- ProcedureUpdateVersion ---

void ProcedureUpdateVersion::Enter() {
    // Reads a value that ProcedureCheckVersion stored under the same name and narrows it to the 32
    // bits that FileListInfo holds.
    const auto take = [this](std::string_view name) {
        return static_cast<int32_t>(Machine().TakeData(name));
    };
    // The values are matched to the fields by position, so their order must follow FileListInfo.
    const ResourceUpdater::FileListInfo list = {
        take("VersionListLength"), take("VersionListHashCode"), take("VersionListCompressedLength"),
        take("VersionListCompressedHashCode")};
    GameEntry::UIVersionCheck()->OnShow(TextOf("Update.List"), 0, 0, false);
    Run(GameEntry::Resource()->Updater().UpdateList(
        list, [this](const std::string& address, const std::string& error) {
            // An empty error text means success.
            if (error.empty()) {
                Console::Info("Update version list from '{0}' success.", address);
                return ChangeTo<ProcedureVerifyResources>();
            }
            Console::Error("Update version list from '{0}' failure, error message is '{1}'.",
                           address, error);
            // A retry begins at the version check, which stores the four values afresh if a list
            // is still needed.
            ProcedureCheckVersion::AskToRetry(TextOf("Update.Files"));
        }));
}

// --- ProcedureVerifyResources ---

void ProcedureVerifyResources::Enter() {
    // Reset on each entry, because a retry can lead through this procedure again with the same
    // object.
    m_Verified = 0;
    // A provisional total, so the panel shows 0 of 100 until the updater reports the real count.
    m_Count = 100;
    m_AreAllIntact = true;
    ShowProgress();
    Run(GameEntry::Resource()->Updater().Verify(
        {.started =
             [this](int32_t count, int64_t length) {
                 Console::Info(
                     "Start verify resources, verify resource count '{0}', verify "
                     "resource total length '{1}'.",
                     count, length);
                 m_Count = count;
             },
         .verified =
             [this](const std::string& path, bool isIntact) {
                 Console::Info("Verify resource '{0}' {1}.", path,
                               isIntact ? "success" : "failure");
                 // One damaged file keeps the result false: true, false, true ends as false.
                 m_AreAllIntact &= isIntact;
                 ++m_Verified;
                 ShowProgress();
             },
         .done =
             [this] {
                 Console::Info("Verify resources complete, result is '{0}'.", m_AreAllIntact);
                 // Follows whatever the result was, which is only logged here.
                 ChangeTo<ProcedureCheckResources>();
             }}));
}

void ProcedureVerifyResources::ShowProgress() const {
    GameEntry::UIVersionCheck()->OnShow(TextOf("Update.Verifying"), m_Verified, m_Count, false);
}

// --- ProcedureCheckResources ---

void ProcedureCheckResources::Enter() {
    GameEntry::UIVersionCheck()->OnShow(TextOf("Update.Checking"), 0, 0, false);
    Run(GameEntry::Resource()->Updater().Check(
        [this](const ResourceUpdater::MissingFiles& missing) { OnChecked(missing); }));
}

void ProcedureCheckResources::OnChecked(const ResourceUpdater::MissingFiles& missing) {
    Console::Info(
        "Check resources complete, '{0}' resources need to update, compressed length is "
        "'{1}', uncompressed length is '{2}'.",
        missing.count, missing.compressedLength, missing.length);
    // With nothing missing, the player is not asked and no download step is entered.
    if (missing.count == 0) return ChangeTo<ProcedureChangeScene>();
    // Stored before the panel is shown, because the confirmation leads to
    // ProcedureUpdateResources, which takes both values.
    Machine().SetData("UpdateResourceCount", missing.count);
    Machine().SetData("UpdateResourceTotalCompressedLength", missing.compressedLength);
    const auto panel = GameEntry::UIVersionCheck();
    // Set before the question appears, so that a confirmation finds the callback in place.
    panel->querenHuidiao = [this] { ChangeTo<ProcedureUpdateResources>(); };
    panel->ShowQuerenKuang(true, missing.count, missing.compressedLength);
}

// --- ProcedureUpdateResources ---

void ProcedureUpdateResources::Enter() {
    Machine().TakeData("UpdateResourceCount");
    // The compressed size is both the total of the progress display and the size named in the
    // mobile data question.
    m_TotalCompressedLength = Machine().TakeData("UpdateResourceTotalCompressedLength");
    // Only mobile data needs the player's consent. Any other network state starts the download
    // directly.
    if (Application::Network() == engine::Reachability::MobileData)
        ConfirmMobileData();
    else
        Start();
}

void ProcedureUpdateResources::ConfirmMobileData() {
    // Common start of the four text keys, with its dot included: adding "Title" gives
    // "UpdateResourceViaCarrierDataNetwork.Title".
    const std::string question = "UpdateResourceViaCarrierDataNetwork.";
    const std::string size = UIVersionCheckComponent::TransDownloadLeght(m_TotalCompressedLength);
    GameEntry::Dialog()->Open({TextOf(question + "Title"),
                               engine::Format(TextOf(question + "Message"), size),
                               TextOf(question + "UpdateButton"), TextOf(question + "QuitButton"),
                               [this] { Start(); }, [] { Application::Quit(); }});
}

void ProcedureUpdateResources::Start() {
    // Shows an empty progress at once instead of waiting for the first progress callback.
    ShowProgress(0);
    Run(GameEntry::Resource()->Updater().Download(
        {.progress = [this](int64_t downloaded) { ShowProgress(downloaded); },
         .done =
             [this](bool isComplete) {
                 if (isComplete) {
                     Console::Info("Update resources complete with no errors.");
                     return ChangeTo<ProcedureChangeScene>();
                 }
                 Console::Error("Update resources complete with errors.");
                 // Asked after the failure to choose the message, so that files which could not be
                 // saved are told apart from other failures.
                 const bool canSave = GameEntry::Resource()->Updater().CanSave();
                 ProcedureCheckVersion::AskToRetry(
                     TextOf(canSave ? "Update.Files" : "Update.UnsavedFiles"));
             }}));
}

void ProcedureUpdateResources::ShowProgress(int64_t downloaded) const {
    GameEntry::UIVersionCheck()->OnShow(TextOf("Update.Downloading"), downloaded,
                                        m_TotalCompressedLength, true);
}
