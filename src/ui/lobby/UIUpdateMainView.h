#pragma once

// Ready for use: nothing in the game needs it yet.

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/controls/Selectable.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/controls/HerfText.h"

/// Tells the player what is new in an update, or that a new client is needed.
class UIUpdateMainView : public UIIWindow {
  public:
    enum class UpdateType : int32_t { Hotfix = 0, Application = 1 };

    struct NoticeData {
        int id = 0;
        std::string title, content, version;
    };
    /// The parameter of the window.
    struct InputParam {
        std::string version;
        UpdateType updateType = UpdateType::Hotfix;
        engine::Callback<void()> excuteAction;  // gets the new client
        NoticeData noticeData;
    };

    /// Parses the notices of a JSON document, in the player's language. Stops at the first
    /// incomplete notice. Returns none if the document is not valid JSON.
    static std::vector<NoticeData> ParseUpdateNotice(std::string_view json);

    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    bool IsAboutClient() const { return m_InputParam.updateType == UpdateType::Application; }

    engine::Ref<engine::Image> m_MaskImg;
    engine::Ref<engine::Text> m_annouceTitle;
    engine::Ref<HerfText> m_annouceContent;
    engine::Ref<engine::Object> m_tips;
    engine::Ref<engine::Button> m_LeftBtn, m_RightBtn;
    InputParam m_InputParam;
};
