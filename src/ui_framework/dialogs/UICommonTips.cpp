/*
 * Shows a tip either in the middle of the screen or beside a point in the world. Show packs the
 * request into a parameter, OnOpen copies it into m_tipsParam, and Frame and the layout work from
 * that copy. Frame closes a timed tip and places it again when the size of the text or the screen
 * changes; a tip without a time waits for m_BtnClose.
 */
#include "ui_framework/dialogs/UICommonTips.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

using engine::Vec2;

namespace {

/// From a tip's point to its middle, in halves of the tip's size.
Vec2 DirectionOf(TipsLayout layout) {
    // With LEFT_BOTTOM the middle lies half a width to the left of the point and half a height
    // below it, so the tip's upper right corner touches the point.
    switch (layout) {
        case TipsLayout::LEFT_BOTTOM:
            return {-1, -1};
        case TipsLayout::LEFT_TOP:
            return {-1, 1};
        case TipsLayout::CENTER_BOTTOM:
            return {0, -1};
        case TipsLayout::RIGHT_BOTTOM:
            return {1, -1};
        case TipsLayout::RIGHT_TOP:
            return {1, 1};
        case TipsLayout::NONE:
            break;
    }
    return {};
}

/// Returns `middle`, moved so that an element of size 2 * `half` stays on the screen.
float ClampToScreen(float first, float last, float middle, float half) {
    // From -400 to 400 with a half size of 100, the middle may lie between -288 and 288. With a
    // half size of 450 the limits would cross, which std::clamp does not allow; the comparisons
    // with 0 make both limits 0, so an oversized tip is centred on the origin.
    constexpr float kEdge = 12;
    return std::clamp(middle, std::min(first + half + kEdge, 0.0f),
                      std::max(last - half - kEdge, 0.0f));
}

}  // namespace

std::string UICommonTips::TextOf(int key) {
    return UIManager::Instance()->GetLanguageByKey(key);
}

std::string UICommonTips::ErrorTextOf(std::string_view key) {
    // Show() drops the empty text, so a reply without a reason opens no tip.
    return key.empty() ? std::string() : UIManager::Instance()->GetErrorMsgByKey(key);
}

void UICommonTips::Show(std::string_view str, engine::TextAlignment alignment, Vec2 worldPos,
                        TipsLayout tipsLayout, float timeLen) {
    if (str.empty()) return;
    UIManager::Instance()->ShowWindow(
        "UICommonTips",
        UICommonTipsParam{std::string(str), alignment, worldPos, tipsLayout, timeLen});
}

void UICommonTips::Bind(UIBinder& ui) {
    ui(m_TransNode, "m_TransNode");
    ui(m_TransTipsContent, "m_TransNode/m_TransTipsContent");
    ui(m_TxtMsg, "m_TransNode/m_TransTipsContent/m_TxtMsg");
    ui(m_BtnClose, "m_BtnClose", &UICommonTips::OnClickBtnClose);
}

void UICommonTips::OnOpen() {
    const auto* param = Param<UICommonTipsParam>();
    if (!param) return Close();
    Owner()->SetAsLastSibling();  // a tip that is still shown may lie behind newer windows
    m_tipsParam = *param;
    m_TxtMsg->SetAlignment(m_tipsParam.alignment);
    m_TxtMsg->SetText(m_tipsParam.tipsStr);
    m_realElapseTime = engine::Clock::RealTime();
    // A timed tip has no active close button; Frame closes it instead.
    EngineUtils::SetActive(m_BtnClose, m_tipsParam.timeLen <= 0);
    OnFreshPanelLayout();
}

void UICommonTips::Frame() {
    const double shown = engine::Clock::RealTime() - m_realElapseTime;
    if (m_tipsParam.timeLen > 0 && shown >= m_tipsParam.timeLen) return Close();
    // OnOpen places the tip just after setting its text. If the size changes later, the old
    // position would no longer fit the point or the screen's edge.
    if (m_TransTipsContent->Box()->Size() != m_LastSize || Owner()->Box()->Size() != m_LastScreen)
        OnFreshPanelLayout();
}

void UICommonTips::OnFreshPanelLayout() {
    // Store the sizes before the early returns below. Otherwise a centred tip would still differ
    // from them in Frame and be laid out again every frame.
    m_LastSize = m_TransTipsContent->Box()->Size();
    m_LastScreen = Owner()->Box()->Size();
    if (m_tipsParam.tipsLayout == TipsLayout::NONE) return m_TransNode->SetLocalPosition({});
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    // The point goes from the world to the screen and then into the owner's local space, because
    // the rectangle used for clamping is in that space too.
    const engine::Vec3 at =
        camera->WorldToScreen({m_tipsParam.worldPos.x, m_tipsParam.worldPos.y, 0});
    const auto point = Owner()->Box()->ScreenToLocal({at.x, at.y}, camera);
    // Without a local point the tip keeps its position.
    if (!point) return;
    const Vec2 half = m_LastSize / 2, direction = DirectionOf(m_tipsParam.tipsLayout);
    const engine::Rect screen = Owner()->Box()->GetRect();
    m_TransNode->SetLocalPosition(
        {ClampToScreen(screen.x, screen.Right(), point->x + direction.x * half.x, half.x),
         ClampToScreen(screen.y, screen.Top(), point->y + direction.y * half.y, half.y), 0});
}

void UICommonTips::OnClickBtnClose() {
    if (m_tipsParam.timeLen <= 0) Close();
}
