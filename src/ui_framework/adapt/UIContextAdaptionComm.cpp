/*
 * Compares the text's preferred size with the last one in each late frame, and resizes the frame
 * only after a change. A frame resized from elsewhere is therefore not checked again until the
 * text's size changes.
 */
#include "ui_framework/adapt/UIContextAdaptionComm.h"

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

using engine::Axis;

const engine::EnumNames& NamesOf(RectType) {
    static const engine::EnumNames names{
        {{"width", 0}, {"height", 1}, {"newline", 2}, {"widthandheight", 3}}};
    return names;
}

void UIContextAdaptionComm::Describe(engine::Fields& f) {
    f("m_RectType", &UIContextAdaptionComm::m_RectType);
    f("m_ContentRect", &UIContextAdaptionComm::m_ContentRect);
    f("m_ContentText", &UIContextAdaptionComm::m_ContentText);
    f("m_SideSize", &UIContextAdaptionComm::m_SideSize);
    f("m_SideYSize", &UIContextAdaptionComm::m_SideYSize);
}

void UIContextAdaptionComm::LateFrame() {
    const engine::Vec2 preferred{m_ContentText->PreferredWidth(), m_ContentText->PreferredHeight()};
    if (preferred == m_TextPreferred) return;
    m_TextPreferred = preferred;

    engine::RectTransform& frame = *m_ContentRect->Box();
    if (m_RectType == RectType::widthandheight) {
        const engine::Vec2 required = preferred + engine::Vec2(m_SideSize, m_SideYSize);
        // Once either direction is too small, both are set: a frame of 200 x 50 whose text needs
        // 120 x 80 becomes 120 x 80.
        if (frame.Size().y >= required.y && frame.Size().x >= required.x) return;
        frame.SetSize(Axis::Horizontal, required.x);
        frame.SetSize(Axis::Vertical, required.y);
        return;
    }
    // Both height and newline fit the vertical direction. Here m_SideSize is the extra space for
    // either axis, and the frame never shrinks.
    const Axis axis = m_RectType == RectType::width ? Axis::Horizontal : Axis::Vertical;
    const float required = engine::Along(preferred, axis) + m_SideSize;
    if (engine::Along(frame.Size(), axis) < required) frame.SetSize(axis, required);
}
