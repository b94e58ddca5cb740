#pragma once

#include <string>
#include <string_view>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Where a tip stands relative to its point.
enum class TipsLayout : int32_t {
    NONE = 0,  // in the middle of the screen
    LEFT_BOTTOM = 1,
    LEFT_TOP = 2,
    CENTER_BOTTOM = 3,
    RIGHT_BOTTOM = 4,
    RIGHT_TOP = 5
};

struct UICommonTipsParam {
    std::string tipsStr;
    engine::TextAlignment alignment = engine::TextAlignment::Midline;
    engine::Vec2 worldPos;
    TipsLayout tipsLayout = TipsLayout::NONE;
    /// Seconds of real time; 0 or less: until the player taps.
    float timeLen = 2;
};

/// A short notice in front of everything else. A new one replaces the previous one. An empty text
/// shows nothing.
///
///     UICommonTips::Show(Texts::NameIsEmpty);
///     UICommonTips::ShowServerErrror(reply.reason);
///     UICommonTips::Show(help, TextAlignment::TopLeft, point, TipsLayout::LEFT_BOTTOM, -1);
class UICommonTips : public UIIWindow {
  public:
    static void Show(std::string_view str,
                     engine::TextAlignment alignment = engine::TextAlignment::Midline,
                     engine::Vec2 worldPos = {}, TipsLayout tipsLayout = TipsLayout::NONE,
                     float timeLen = 2);
    template <class... Args>
    static void Show(int key, Args... args) {
        Show(TextOf(key), args...);
    }
    /// Shows the message for the reason that a server gave, if any.
    template <class... Args>
    static void ShowServerErrror(std::string_view key, Args... args) {
        Show(ErrorTextOf(key), args...);
    }

    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void Frame() override;

  private:
    static std::string TextOf(int key);
    static std::string ErrorTextOf(std::string_view key);
    void OnFreshPanelLayout();
    void OnClickBtnClose();

    engine::Ref<engine::Object> m_TransNode, m_TransTipsContent, m_BtnClose;
    engine::Ref<engine::Text> m_TxtMsg;
    UICommonTipsParam m_tipsParam;
    double m_realElapseTime = 0;            // when it was shown
    engine::Vec2 m_LastSize, m_LastScreen;  // of the text and the screen
};
