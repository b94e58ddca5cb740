#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/HerfText.h"

struct NoticeData;

/// A title that scrolls to its chapter.
class UISystemTipsSubTitle : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;

    engine::Ref<engine::Toggle> m_Toggle;
    engine::Ref<engine::Text> m_TxtTitle;
};

class UISystemTipsTextContent : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const NoticeData& notice);

  private:
    engine::Ref<engine::Text> m_title;
    engine::Ref<HerfText> m_HerfContent;
};

/// The system's notices to all players, one chapter each. Its parameter is their JSON document.
class UISystemTip : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    void ScrollToChapter(size_t index);
    void OnScrollChanged(engine::Vec2 position);
    float MaxScroll() const;

    engine::Ref<engine::Object> m_CloseBtn, m_CloseBtn2;
    engine::Ref<engine::ScrollView> m_ScrollRect;
    engine::Ref<engine::Object> m_ScrollContent, m_TransSubTitles;
    engine::Ref<engine::Object> m_SubTitle, m_TextContent;  // copied for each chapter
    std::vector<engine::Ref<UISystemTipsSubTitle>> m_SubTitleList;
    std::vector<engine::Ref<UISystemTipsTextContent>> m_ContentList;
};
