#pragma once

// Ready for use: nothing in the game needs it yet.

#include <cstdint>
#include <string>

#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIIWindow.h"

enum class VersionErrorcode : int32_t;

/// Shows the progress of an update, which the VersionUpdate_ messages report. The parameter is a
/// bool: whether there is a network. If so, the launch has already updated everything, and the
/// window closes in its first frame. If not, the player can only quit the game.
class UIVersionUpdateMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void FirstFrame() override { Close(); }

  private:
    void OnVersionUpdateError(VersionErrorcode error);
    void OnDownOneFileError(const std::string& file, VersionErrorcode error);
    void OnDownSizeNotify(int64_t size);
    void OnFile(const std::string& file, int32_t index, int32_t count);
    void OnDowningOneFile(int64_t downloaded, int64_t total);
    void OnToAppShop();
    void OnDownloadPatch();

    /// Shows the first error and ignores the others.
    void OnFailed(const std::string& tips, VersionErrorcode error);
    void ShowProgress(bool isShown);

    engine::Ref<engine::Text> m_TxtDownTips, m_TxtProgressPercent, m_TxtDownSize;
    engine::Ref<engine::Object> m_ProgressGo;
    engine::Ref<engine::Slider> m_ProgressBar;
    bool m_bVersionUpdateFailed = false;
};
