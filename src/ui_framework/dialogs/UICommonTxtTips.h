#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <string_view>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// A text with a title. A tap closes it.
class UICommonTxtTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    static void Show(std::string_view titlestr, std::string_view contstr);
    static void Show(int titlekey, int contentkey);

    void OnShow() override;
    void PointerClick(engine::PointerEvent&) override { Close(); }

  private:
    struct Texts {
        std::string title, content;
    };
    engine::Ref<engine::Text> m_title, m_content;
};
