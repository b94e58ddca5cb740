#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Explains why the player cannot pay at the moment. No window is registered for it yet.
class UIAddictionRechargeTips : public UIIWindow {
  public:
    struct Param {
        std::string title, subTitle, content;
        std::string btnDesc;  // empty: the default text
    };
    static inline const std::string VIEW_NAME;

    static void Open(std::string content, std::string title, std::string subTitle,
                     std::string btnDesc);
    /// Opens the window with the notice about minors.
    static void OpenChargeTips();

    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Text> m_txtTitle, m_txtSubTitle, m_txtContent, m_txtBtnClose;
    engine::Ref<engine::Object> m_btnClose, m_btnConfirm;
};
