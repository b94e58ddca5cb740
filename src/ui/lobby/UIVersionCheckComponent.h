#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/controls/TapPause.h"
#include "engine/framework/FrameworkComponent.h"
#include "engine_core/Callback.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

/// The panel at start-up: shows what the client checks or downloads, and asks before downloading.
class UIVersionCheckComponent : public engine::FrameworkComponent {
  public:
    static void Describe(engine::Fields& f);

    /// Shows a status and, with a maximum, the progress. `bDownload`: both values are bytes.
    void OnShow(std::string_view str, int64_t curProgress, int64_t maxProgress, bool bDownload);
    /// Asks before a download, and names the number of files and bytes. For a moment, ignores taps:
    /// the player has not read the question yet.
    void ShowQuerenKuang(bool val, int32_t updateResourceCount,
                         int64_t updateResourceTotalCompressedLength);
    void OnHide();

    /// Called when the player agrees. Refusing quits the client.
    engine::Callback<void()> querenHuidiao;

    /// "999B", "0.98KB", "1.00MB", "1.00GB".
    static std::string TransDownloadLeght(int64_t length);

    void Created() override;
    void Frame() override;

  private:
    void ShowProgress();
    void OnClickQueren();

    engine::Ref<engine::Object> m_Root;
    engine::Ref<engine::Text> m_Text;
    engine::Ref<engine::Slider> m_Slider;
    engine::Ref<engine::Object> querenKuang;
    engine::Ref<engine::Text> m_TextNeirong;
    engine::Ref<engine::Button> quxiaoxiazai, querenxiazai;

    std::string m_Str;
    bool m_bDownload = false;
    int64_t m_MaxDownloadLeght = 0, m_NewDownloadLeght = 0, m_LastDownloadLeght = 0;
    int64_t speed = 0;   // bytes per second
    float passTime = 0;  // seconds since the speed was measured
    engine::TapPause m_TapPause;
};
