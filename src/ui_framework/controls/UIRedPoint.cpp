/*
 * Creates a red dot on the first request to show it; while that dot exists, later calls only
 * switch it and ignore `uiPoint` and `parent`.
 */
#include "ui_framework/controls/UIRedPoint.h"

#include "ui_framework/EngineUtils.h"

void UIRedPointEntry::CreateWidget(UIBase* uiPoint, engine::Object* parent, bool bVisiable) {
    if (bVisiable && !m_RedPoint) m_RedPoint = uiPoint->CreateWidget<UIRedPoint>(parent);
    EngineUtils::SetActive(m_RedPoint, bVisiable);
}
