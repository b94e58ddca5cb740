#pragma once

#include <array>

#include "ui/framework/UIWidget.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// The ways to the pages of the lobby, of which one is open at a time.
class UIHallBottomWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    /// Opens that page instead of the present one. While it is locked a tip says so, and nothing
    /// changes.
    void OnShowHallBottomTab(MobaResDBMeta::ResSystemType tabType);
    /// Marks the pages that are locked.
    void OnShowSystemLock();

  private:
    struct Tab {
        engine::Ref<engine::Object> select, lock, button;
    };
    std::array<Tab, 5> m_Tabs;
};
