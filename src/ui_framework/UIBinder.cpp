/*
 * Looks up the nodes behind a screen's fields, or lists what those fields need. Node() searches
 * from the screen's owner, Child() takes one by index, and both log a path that leads nowhere.
 * When a vector of requirements was given, Require() appends to it instead, and RequireAllOf()
 * descends into nested widgets.
 */
#include "ui_framework/UIBinder.h"

#include "engine/canvas/Text.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/controls/UITap.h"

engine::Object* UIBinder::Node(std::string_view path) const {
    engine::Object* node = m_Screen.Owner()->Find(path);
    if (!node) ReportMissing("Object", path);
    return node;
}

engine::Object* UIBinder::Child(const engine::Object* parent, size_t index,
                                std::string_view path) const {
    engine::Object* child = parent ? parent->Child(static_cast<int>(index)) : nullptr;
    // A null parent was already reported by Node(), so its children stay silent.
    if (parent && !child) ReportMissing("Object", path);
    return child;
}

std::string UIBinder::PathOfChild(std::string_view parent, size_t index) {
    return std::string(parent) + "/" + std::to_string(index);
}

void UIBinder::ReportMissing(std::string_view kind, std::string_view path) const {
    LogUtils::LogError("{0}: the template has no {1} at \"{2}\"", m_Screen.Class().name, kind,
                       path);
}

void UIBinder::SetLabel(engine::Text& label, int languageKey) {
    label.SetText(UIManager::Instance()->GetLanguageByKey(languageKey));
}

void UIBinder::Require(std::string_view kind, std::string_view path) {
    m_Requirements->push_back({std::string(kind), m_Folder + std::string(path)});
}

void UIBinder::RequireAllOf(const engine::ClassInfo& widget, std::string_view path) {
    // The instance serves to run its Bind() and is freed at the end. With the folder "a/" and the
    // path "b", its paths start with "a/b/".
    const std::unique_ptr<engine::Component> made(widget.make());
    auto& screen = static_cast<UIBase&>(*made);
    UIBinder nested(screen, *m_Requirements, m_Folder + std::string(path) + "/");
    screen.Bind(nested);
}

void UIBinder::Listen(engine::Event<>& event, engine::Callback<void()> action) {
    // Captures the screen, not the binder, which need not outlive Bind().
    event.Add([screen = &m_Screen, action = std::move(action)] {
        if (UITap tap(*screen); tap.IsAccepted()) action();
    });
}
