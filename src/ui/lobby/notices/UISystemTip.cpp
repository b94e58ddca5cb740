/*
 * Lists notices as chapters in one scrolling page, with a column of titles that follows it.
 * OnOpen() parses the notices and fills both lists from the same vector, so an index means the
 * same notice in either. Control then runs both ways: checking a title moves the page through
 * ScrollToChapter(), and moving the page checks a title through OnScrollChanged(). The second way
 * sets the toggle silently, which keeps the two from calling each other in a circle.
 */
#include "ui/lobby/notices/UISystemTip.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/canvas/RectTransform.h"
#include "engine/device/Application.h"
#include "player/GonggaoInfo.h"
#include "ui_framework/UIBinder.h"

namespace {

/// The distance from the start of the list to a chapter.
float TopOf(const UISystemTipsTextContent& chapter) {
    // The absolute value makes the chapter's offset comparable with the page's scrolled distance,
    // which is used as a positive number: a chapter at y = -300 starts 300 into the list.
    return std::abs(chapter.Box()->AnchoredPosition().y);
}

}  // namespace

void UISystemTipsSubTitle::Bind(UIBinder& ui) {
    ui(m_Toggle, "m_Toggle");
    ui(m_TxtTitle, "m_TxtTitle");
}

void UISystemTipsTextContent::Bind(UIBinder& ui) {
    ui(m_title, "m_title");
    ui(m_HerfContent, "m_HerfContent");
}

void UISystemTipsTextContent::OnShow(const NoticeData& notice) {
    m_title->SetText(notice.title);
    m_HerfContent->SetText(notice.content);
    // Cleared before adding, or a chapter shown again would open its link once for every showing.
    m_HerfContent->OnHerfClick().Clear();
    m_HerfContent->OnHerfClick().Add(
        [](const std::string& address) { engine::Application::OpenLink(address); });
}

void UISystemTip::Bind(UIBinder& ui) {
    ui(m_CloseBtn, "chuangkou/m_CloseBtn", [this] { Close(); });
    ui(m_CloseBtn2, "chuangkou/m_CloseBtn2", [this] { Close(); });
    ui(m_TransSubTitles, "chuangkou/titles/m_TransSubTitles");
    ui(m_SubTitle, "chuangkou/titles/m_TransSubTitles/m_SubTitle");
    ui(m_ScrollRect, "chuangkou/m_ScrollRect", &UISystemTip::OnScrollChanged);
    ui(m_ScrollContent, "chuangkou/m_ScrollRect/Viewport/m_ScrollContent");
    ui(m_TextContent, "chuangkou/m_ScrollRect/Viewport/m_ScrollContent/m_TextContent");
}

void UISystemTip::OnOpen() {
    const auto* json = Param<std::string>();
    // Without a parameter the list is empty, and both columns are filled from no notices.
    const std::vector<NoticeData> notices =
        json ? NoticeData::Parse(*json) : std::vector<NoticeData>();
    ShowEntries(
        m_ScrollContent, m_TextContent, m_ContentList, notices,
        [](UISystemTipsTextContent& chapter, const NoticeData& notice) { chapter.OnShow(notice); });
    // Counts the titles as they are filled, so it relies on ShowEntries() taking the notices in
    // order. The outer lambda shares it by reference, while the toggle's callback keeps a copy,
    // because the callback runs long after this variable is gone.
    size_t index = 0;
    ShowEntries(m_TransSubTitles, m_SubTitle, m_SubTitleList, notices,
                [this, &index](UISystemTipsSubTitle& title, const NoticeData& notice) {
                    title.m_TxtTitle->SetText(notice.title);
                    // Checks the first title silently, so that filling the column does not scroll
                    // the page.
                    title.m_Toggle->SetCheckedSilently(index == 0);
                    title.m_Toggle->onChanged.Clear();
                    title.m_Toggle->onChanged.Add([this, chapter = index](bool isOn) {
                        if (isOn) ScrollToChapter(chapter);
                    });
                    ++index;
                });
    m_ScrollRect->SetVerticalPosition(1);
}

// The farthest the page can scroll: content 1500 high in a view of 600 gives 900. Content shorter
// than the view gives 0 and not a negative distance.
float UISystemTip::MaxScroll() const {
    const float view = m_ScrollContent->Parent()->Box()->Size().y;
    return std::max(m_ScrollContent->Box()->Size().y - view, 0.0f);
}

void UISystemTip::ScrollToChapter(size_t index) {
    if (index >= m_ContentList.size()) return;
    // A chapter near the end may start beyond the last scroll position. With a limit of 900, a
    // chapter at 1000 scrolls to 900.
    const float top = std::min(TopOf(*m_ContentList[index]), MaxScroll());
    // Stops any movement still under way, which could otherwise carry the page past the chapter.
    m_ScrollRect->StopMoving();
    m_ScrollContent->Box()->SetAnchoredPosition(
        {m_ScrollContent->Box()->AnchoredPosition().x, top});
}

/// Marks the title of the chapter in view.
void UISystemTip::OnScrollChanged(engine::Vec2) {
    // The chapter found below is used as an index into the titles, so the lists must be filled and
    // equally long. They can differ for a moment while OnOpen() has filled one and not yet the
    // other.
    if (m_SubTitleList.empty() || m_SubTitleList.size() != m_ContentList.size()) return;
    constexpr float kNearEnd = 5;
    const float scrolled = m_ScrollContent->Box()->AnchoredPosition().y;
    // Starts at the last chapter and walks back to the one whose top has been passed. With tops at
    // 0, 300 and 700, a distance of 450 gives chapter 1. Within 5 of the end the walk is skipped,
    // since a short last chapter may never reach the top of the view.
    size_t chapter = m_ContentList.size() - 1;
    if (scrolled <= MaxScroll() - kNearEnd)
        while (chapter > 0 && scrolled < TopOf(*m_ContentList[chapter])) --chapter;
    // Silently, or the page would jump to the start of the chapter.
    m_SubTitleList[chapter]->m_Toggle->SetCheckedSilently(true);
}
