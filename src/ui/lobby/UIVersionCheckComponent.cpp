/*
 * Drives the start-up panel: a status line, a progress bar and a question before downloading.
 * OnShow() only records the latest numbers and shows a plain status. Frame() measures the speed
 * from those numbers and draws the bar while the panel is active, so the progress appears with the
 * next frame and not within OnShow(). The question is separate: ShowQuerenKuang() opens it, and
 * the two buttons either quit or run querenHuidiao.
 */
#include "ui/lobby/UIVersionCheckComponent.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Slider.h"
#include "engine/device/Application.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/Text.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/controls/UITap.h"

namespace {

/// The screens' language files are not loaded yet, so the texts come from the framework.
std::string Translated(std::string_view key) {
    return engine::FrameworkComponent::Find<engine::LocalizationComponent>()->Text(key);
}

}  // namespace

void UIVersionCheckComponent::Describe(engine::Fields& f) {
    f("m_Root", &UIVersionCheckComponent::m_Root);
    f("m_Text", &UIVersionCheckComponent::m_Text);
    f("m_Slider", &UIVersionCheckComponent::m_Slider);
    f("querenKuang", &UIVersionCheckComponent::querenKuang);
    f("m_TextNeirong", &UIVersionCheckComponent::m_TextNeirong);
    f("quxiaoxiazai", &UIVersionCheckComponent::quxiaoxiazai);
    f("querenxiazai", &UIVersionCheckComponent::querenxiazai);
}

void UIVersionCheckComponent::Created() {
    FrameworkComponent::Created();
    m_Root->SetActive(true);
    m_Slider->Owner()->SetActive(false);
    m_Text->Owner()->SetActive(false);
    querenKuang->SetActive(false);
    quxiaoxiazai->onClick.Add([this] {
        if (!m_TapPause.IsOn()) engine::Application::Quit();
    });
    querenxiazai->onClick.Add([this] { OnClickQueren(); });
}

void UIVersionCheckComponent::OnShow(std::string_view str, int64_t curProgress, int64_t maxProgress,
                                     bool bDownload) {
    m_Str = str;
    m_bDownload = bDownload;
    m_MaxDownloadLeght = maxProgress;
    // Without a maximum the progress counts as 0, so only the status text is shown.
    m_NewDownloadLeght = maxProgress == 0 ? 0 : curProgress;
    // Keeps the last measured value from exceeding the new one when a count starts again. If it
    // was 5000 and the new progress is 100, it drops to 100, and the speed cannot become negative.
    m_LastDownloadLeght = std::min(m_LastDownloadLeght, m_NewDownloadLeght);
    if (m_NewDownloadLeght < 1) {  // otherwise Frame() shows the progress
        m_Slider->Owner()->SetActive(false);
        m_Text->SetText(str);
    }
    m_Text->Owner()->SetActive(true);
    m_Root->SetActive(true);
}

void UIVersionCheckComponent::ShowQuerenKuang(bool val, int32_t updateResourceCount,
                                              int64_t updateResourceTotalCompressedLength) {
    querenKuang->SetActive(val);
    // Both buttons check this pause, so a tap meant for something else neither quits nor starts
    // the download.
    m_TapPause.Start(UITap::ignoreDuration);
    const auto label = [](const engine::Button& button, std::string_view key) {
        EngineUtils::SetText(button.Owner()->GetInChildren<engine::Text>(true), Translated(key));
    };
    label(*quxiaoxiazai, "ForceUpdate.QuitButton");
    label(*querenxiazai, "Update.ConfirmButton");
    m_TextNeirong->SetText(Format(Translated("Update.Question"), updateResourceCount,
                                  TransDownloadLeght(updateResourceTotalCompressedLength)));
}

void UIVersionCheckComponent::OnHide() {
    m_Root->SetActive(false);
}

void UIVersionCheckComponent::OnClickQueren() {
    if (m_TapPause.IsOn()) return;
    // The box is hidden before the callback runs, so a callback that asks again leaves the new
    // question visible.
    querenKuang->SetActive(false);
    querenHuidiao();
}

void UIVersionCheckComponent::Frame() {
    if (!m_Root->IsActive()) return;
    passTime += engine::Clock::DeltaTime();
    // Measures again after more than one second, which evens out single frames and keeps the
    // divisor above 1. For example, 3000 more bytes in 1.5 seconds give a speed of 2000.
    if (passTime > 1) {
        speed =
            ToInt<int64_t>(static_cast<float>(m_NewDownloadLeght - m_LastDownloadLeght) / passTime);
        m_LastDownloadLeght = m_NewDownloadLeght;
        passTime = 0;
    }
    if (m_NewDownloadLeght >= 1) ShowProgress();
}

void UIVersionCheckComponent::ShowProgress() {
    // A maximum below 1 would make the division meaningless, so it counts as no progress. The
    // ratio is capped at 1: 512 of 2048 gives 0.25, and 3000 of 2048 gives 1.
    const double done = m_MaxDownloadLeght < 1
                            ? 0
                            : std::min(1.0, static_cast<double>(m_NewDownloadLeght) /
                                                static_cast<double>(m_MaxDownloadLeght));
    m_Slider->SetValue(static_cast<float>(done));
    m_Slider->Owner()->SetActive(true);
    // A download names both sizes, the percentage and the speed. Other work shows the status text
    // and a whole percentage, since its values are not bytes.
    m_Text->SetText(
        m_bDownload
            ? Format(Translated("Update.Progress"), TransDownloadLeght(m_NewDownloadLeght),
                     TransDownloadLeght(m_MaxDownloadLeght), done * 100, TransDownloadLeght(speed))
            : Format("{0} {1}%", m_Str, ToInt(done * 100)));
}

std::string UIVersionCheckComponent::TransDownloadLeght(int64_t length) {
    constexpr int64_t kKilobyte = 1024, kMegabyte = kKilobyte * 1024, kGigabyte = kMegabyte * 1024;
    // The limit is 1000 and not 1024, so that bytes never take four digits: 1000 is shown as 1000
    // / 1024, or "0.98KB".
    if (length < 1000) return Format("{0}B", length);
    if (length < kMegabyte) return Format("{0:F2}KB", static_cast<double>(length) / kKilobyte);
    if (length < kGigabyte) return Format("{0:F2}MB", static_cast<double>(length) / kMegabyte);
    return Format("{0:F2}GB", static_cast<double>(length) / kGigabyte);
}
