/*
 * Holds the state that a window keeps while it is in use: tap pauses, cached values, a shared
 * background and the widget templates loaded with it. Closing it and switching its background go
 * through UIManager by name. AcceptsTaps() combines the two pauses that the Ignore methods start.
 */
#include "ui_framework/UIIWindow.h"

#include <utility>

#include "engine/controls/PointerEvent.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/controls/UITap.h"

UIIWindow::~UIIWindow() = default;

void UIIWindow::OnHide() {
    // Clears the name along with the call, so the next AddCommmonBack() can set a new one.
    if (!m_CommomBack.empty()) UIManager::Instance()->HideWindow(std::exchange(m_CommomBack, {}));
    m_CacheDatas.clear();
}

bool UIIWindow::AcceptsTaps() const {
    // The second pause blocks just the clicks that the pointer counts as repeated.
    return !m_AllTapsPause.IsOn() &&
           !(m_RepeatedTapsPause.IsOn() && engine::Pointer::IsClickRepeated());
}

void UIIWindow::IgnoreRepeatedTaps() {
    m_RepeatedTapsPause.Start(UITap::ignoreDuration);
}

void UIIWindow::IgnoreAllTaps() {
    m_AllTapsPause.Start(UITap::ignoreDuration);
}

void UIIWindow::Close() {
    UIManager::Instance()->DisableWindow(m_Name);
}

void UIIWindow::AddCommmonBack(UIWindowName uiPrefabDefine) {
    if (!m_CommomBack.empty()) return;
    m_CommomBack = std::string_view(uiPrefabDefine);
    UIManager::Instance()->ShowWindow(uiPrefabDefine);
}

engine::AssetPtr UIIWindow::GetDependenceWidget(std::string_view widgetName) const {
    if (!m_CacheDependenceWidgets) return nullptr;
    const auto found = m_CacheDependenceWidgets->find(widgetName);
    return found == m_CacheDependenceWidgets->end() ? nullptr : found->second;
}

void UIIWindow::AddDependenceWidget(const std::string& widgetName, engine::AssetPtr widget) {
    // emplace() keeps an entry that already exists; without a map nothing is stored.
    if (m_CacheDependenceWidgets) m_CacheDependenceWidgets->emplace(widgetName, std::move(widget));
}

void UIIWindow::ReportParam(const std::type_info& expected) const {
    LogUtils::LogError("{0} was opened with another parameter than {1}", m_Name, expected.name());
}
