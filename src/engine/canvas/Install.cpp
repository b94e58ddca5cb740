#include "engine/Engine.h"
#include "engine/canvas/RectTransform.h"

#define STAND_IN __attribute__((weak))

namespace engine {

void InstallCanvas() {}

// Stand-ins that give way to the real ones: delete them then.
STAND_IN void RectTransform::ParentRectChanged() {}
STAND_IN void RectTransform::SetAnchorMin(Vec2 anchor) {
    m_AnchorMin = anchor;
}
STAND_IN void RectTransform::SetAnchorMax(Vec2 anchor) {
    m_AnchorMax = anchor;
}
STAND_IN void RectTransform::SetPivot(Vec2 pivot) {
    m_Pivot = pivot;
}
STAND_IN void RectTransform::SetSizeDelta(Vec2 size) {
    m_SizeDelta = size;
}
STAND_IN void RectTransform::SetAnchoredPosition(Vec2 position) {
    m_AnchoredPosition = position;
}
STAND_IN void RectTransform::SetOffsetMin(Vec2) {}
STAND_IN void RectTransform::SetOffsetMax(Vec2) {}
STAND_IN void RectTransform::Fill() {
    m_AnchorMin = m_SizeDelta = m_AnchoredPosition = {};
    m_AnchorMax = {1, 1};
}

}  // namespace engine
