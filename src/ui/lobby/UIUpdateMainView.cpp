/*
 * Shows an update notice in one of two forms and parses such notices from JSON. OnOpen() copies
 * the parameter into m_InputParam, and IsAboutClient() then decides from it whether the tips and
 * the two buttons appear and whether a tap on the mask closes the window.
 */
#include "ui/lobby/UIUpdateMainView.h"

#include "engine/device/Application.h"
#include "engine_core/Json.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/texts/UILanguageUtils.h"

using engine::Application;

namespace {

constexpr float kMaskAlpha = 0.75f;

}  // namespace

std::vector<UIUpdateMainView::NoticeData> UIUpdateMainView::ParseUpdateNotice(
    std::string_view json) {
    // The suffix goes on the title and content keys alone: with "_en" they become "title_en" and
    // "content_en".
    const std::string suffix(UILanguageUtils::Choose("", "_en"));
    std::vector<NoticeData> notices;
    try {
        const auto document = engine::ReadJson(json);
        for (const auto& notice : document.at("notice")) {
            // A missing key makes at() throw, which ends the loop. The ID is text in the JSON, and
            // becomes 0 if it does not parse as a number.
            const std::string id = notice.at("templateid");
            notices.push_back({engine::ParseInt(id).value_or(0), notice.at("title" + suffix),
                               notice.at("content" + suffix), notice.at("version")});
        }
    } catch (const engine::Json::exception& error) {
        // Notices added before the error stay in the list. The failing one adds nothing, because
        // its fields are read before push_back() runs.
        LogUtils::LogError("UIUpdateMainViewParseUpdateNoticeFailed!reason={0}", error.what());
    }
    return notices;
}

void UIUpdateMainView::Bind(UIBinder& ui) {
    // News about an update can be closed; a client that is too old cannot continue.
    ui(m_MaskImg, "m_MaskImg", [this] {
        if (!IsAboutClient()) Close();
    });
    ui(m_annouceTitle, "panel/m_annouceTitle");
    ui(m_annouceContent, "panel/Scroll View/Viewport/m_annouceContent");
    ui(m_tips, "panel/m_tips");
    ui(m_LeftBtn, "panel/m_LeftBtn", [] { Application::Quit(); });
    // The action is looked up at the tap, so it may be bound here before OnOpen() has stored it.
    ui(m_RightBtn, "panel/m_RightBtn", [this] { m_InputParam.excuteAction(); });
    if (m_annouceContent)
        m_annouceContent->OnHerfClick().Add(
            [](const std::string& address) { Application::OpenLink(address); });
}

void UIUpdateMainView::OnOpen() {
    const auto* param = Param<InputParam>();
    if (!param) return;
    // This copy has to come first, as IsAboutClient() below reads the member and not the
    // parameter.
    m_InputParam = *param;
    m_MaskImg->SetAlpha(IsAboutClient() ? kMaskAlpha : 0);
    m_annouceTitle->SetText(param->noticeData.title);
    m_annouceContent->SetText(param->noticeData.content);
    m_tips->SetActive(IsAboutClient());
    m_LeftBtn->Owner()->SetActive(IsAboutClient());
    m_RightBtn->Owner()->SetActive(IsAboutClient());
}
