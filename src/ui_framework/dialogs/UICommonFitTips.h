#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// A notice of one or more lines that closes after a while.
class UICommonFitTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    static void Show(std::string_view str);
    static void Show(int key);
    /// Shows one text on each line.
    static void Show(const std::vector<std::string>& datas);
    static void ShowServerErrror(std::string_view key);

    void OnOpen() override;
    void Frame() override;

  private:
    engine::Ref<engine::Text> m_contentTxt;
    float m_fTime = 2;  // seconds of real time
    double m_realElapseTime = 0;
};
