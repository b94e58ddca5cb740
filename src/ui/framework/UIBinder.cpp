/*
 * Looks up a screen's nodes by path below its owner; a path that leads nowhere is logged under the
 * screen's class name and still returns null, so callers must check it.
 */
#include "ui/framework/UIBinder.h"

#include "engine/canvas/Text.h"
#include "foundation/LogUtils.h"
#include "ui/framework/UIManager.h"

engine::Object* UIBinder::Node(std::string_view path) const {
    engine::Object* node = m_Screen.Owner()->Find(path);
    if (!node) ReportMissing("Object", path);
    return node;
}

void UIBinder::ReportMissing(std::string_view kind, std::string_view path) const {
    LogUtils::LogError("{0}: the template has no {1} at \"{2}\"", m_Screen.Class().name, kind,
                       path);
}

void UIBinder::SetLabel(engine::Text& label, int languageKey) {
    label.SetText(UIManager::Instance()->GetLanguageByKey(languageKey));
}
