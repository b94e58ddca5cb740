/*
 * Follows a version update through the messages registered in Created() and shows its progress, or
 * asks the player what to do when it fails. The bar, the percentage and the size stay hidden until
 * the patch download starts, while the tips line can be seen earlier. Both kinds of error end in
 * OnFailed(), which reacts to the first one. Success closes the window, and opening it without a
 * network offers only to quit.
 */
#include "ui/lobby/UIVersionUpdateMain.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/device/Application.h"
#include "foundation/Text.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "texts/General.h"
#include "texts/Updates.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/texts/TextOf.h"
#include "ui_framework/texts/UIMathUtils.h"

namespace {

void Quit() {
    engine::Application::Quit();
}

/// The unit for amounts of at least `bytes`.
constexpr struct {
    // This is both the smallest size that uses the unit and the number by which the size is
    // divided.
    int64_t bytes;
    int languageKey;
    const char* digits;
} kUnits[] = {{1 << 30, Texts::GigabytesInTotal, "f2"},
              {1 << 20, Texts::MegabytesInTotal, "f2"},
              {1 << 10, Texts::KilobytesInTotal, "f0"},
              {1, Texts::BytesInTotal, "f0"}};

}  // namespace

void UIVersionUpdateMain::Bind(UIBinder& ui) {
    ui(m_ProgressGo, "progress");
    ui(m_TxtDownTips, "progress/m_TxtDownTips");
    ui(m_TxtProgressPercent, "progress/m_TxtProgressPercent");
    ui(m_TxtDownSize, "progress/m_TxtDownSize");
    ui(m_ProgressBar, "progress/m_ProgressBar");
}

void UIVersionUpdateMain::Created() {
    using namespace UIMsgIDDef;
    RegisterMessage(VersionUpdate_Error, &UIVersionUpdateMain::OnVersionUpdateError);
    RegisterMessage(VersionUpdate_DownSize_Notify, &UIVersionUpdateMain::OnDownSizeNotify);
    // The start and the success of a file share one handler, so both show the same line with the
    // file, its index and the count.
    RegisterMessage(VersionUpdate_StartDownOneFile, &UIVersionUpdateMain::OnFile);
    RegisterMessage(VersionUpdate_DowningOneFile, &UIVersionUpdateMain::OnDowningOneFile);
    RegisterMessage(VersionUpdate_DownOneFile_Succ, &UIVersionUpdateMain::OnFile);
    RegisterMessage(VersionUpdate_DownOneFile_Error, &UIVersionUpdateMain::OnDownOneFileError);
    RegisterMessage(VersionUpdate_Succ, &UIVersionUpdateMain::Close);
    RegisterMessage(VersionUpdate_ToAppShop, &UIVersionUpdateMain::OnToAppShop);
    RegisterMessage(VersionUpdate_DownloadPatch, &UIVersionUpdateMain::OnDownloadPatch);
}

void UIVersionUpdateMain::OnOpen() {
    ShowProgress(false);
    const bool* hasNetwork = Param<bool>();
    // A missing parameter is treated as having a network; only an explicit false leads to the
    // message.
    if (!hasNetwork || *hasNetwork) return;
    m_ProgressGo->SetActive(false);
    SetOn(false);  // prevents FirstFrame(), which closes the window
    UIMessageBox::Show({.content = TextOf(Texts::NoNetwork),
                        .confirmCallback = &Quit,
                        .m_SureStr = TextOf(Texts::QuitGame)});
}

void UIVersionUpdateMain::OnVersionUpdateError(VersionErrorcode error) {
    const std::string& version =
        VersionUpdateMgr::Instance()->GetUIVersionConfig()->GetClientVersion();
    OnFailed(TextOf(Texts::UpdateFailed, static_cast<int>(error), version), error);
}

void UIVersionUpdateMain::OnDownOneFileError(const std::string& file, VersionErrorcode error) {
    OnFailed(TextOf(Texts::FileFailed, file, static_cast<int>(error)), error);
}

void UIVersionUpdateMain::OnFailed(const std::string& tips, VersionErrorcode error) {
    // exchange() sets the flag and returns its old value, so the first failure passes and later
    // ones stop here. One broken update can report several errors, and this prevents a stack of
    // message boxes.
    if (std::exchange(m_bVersionUpdateFailed, true)) return;
    m_TxtDownTips->SetText(tips);
    // Retry disables this window and the other button quits. The callback holds the window's name
    // instead of a pointer to it, so it does not depend on the object when the player answers.
    UIMessageBox::Show({TextOf(Texts::TryUpdateAgain, static_cast<int>(error)),
                        MessageBoxType::MESSAGEBOXTYPE_FULL,
                        [name = Name()] { UIManager::Instance()->DisableWindow(name); }, &Quit,
                        TextOf(Texts::Retry), TextOf(Texts::QuitGame)});
}

void UIVersionUpdateMain::OnDownSizeNotify(int64_t size) {
    // The units run from large to small, so the first match is the largest that fits. The search
    // leaves out the last entry and returns it when nothing matches, so even a size of 0 gets a
    // valid unit, bytes.
    const auto* unit = std::find_if(std::begin(kUnits), std::end(kUnits) - 1,
                                    [&](const auto& candidate) { return size >= candidate.bytes; });
    // For 1572864 bytes the unit is 1048576, and the amount is 1.5.
    const double amount = static_cast<double>(size) / static_cast<double>(unit->bytes);
    m_TxtDownSize->SetText(TextOf(unit->languageKey, UIMathUtils::Decimal(amount, unit->digits)));
}

void UIVersionUpdateMain::OnFile(const std::string& file, int32_t index, int32_t count) {
    m_TxtDownTips->SetText(TextOf(Texts::UpdatingFile, file, index, count));
}

void UIVersionUpdateMain::OnDowningOneFile(int64_t downloaded, int64_t total) {
    // Without a known total there is nothing to divide by, so the bar and the percentage keep
    // their last values.
    if (total < 1) return;
    const double progress =
        std::min(static_cast<double>(downloaded) / static_cast<double>(total), 1.0);
    m_ProgressBar->SetValue(static_cast<float>(progress));
    // Rounds to the nearest whole number, so 996 of 1000 already reads "100%" while the bar stands
    // at 0.996.
    m_TxtProgressPercent->SetText(Format("{0}%", std::lround(progress * 100)));
}

void UIVersionUpdateMain::OnToAppShop() {
    // Hides the whole progress block, including the tips line, which lies under the same object.
    m_ProgressGo->SetActive(false);
}

void UIVersionUpdateMain::OnDownloadPatch() {
    m_TxtDownTips->SetText(TextOf(Texts::Downloading));
    ShowProgress(true);
}

// The tips line is left out on purpose here: OnFailed() writes its message there, also before a
// download has begun.
void UIVersionUpdateMain::ShowProgress(bool isShown) {
    EngineUtils::SetActive(m_ProgressBar, isShown);
    EngineUtils::SetActive(m_TxtProgressPercent, isShown);
    EngineUtils::SetActive(m_TxtDownSize, isShown);
}
