#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"

enum class RectType : int32_t { width = 0, height = 1, newline = 2, widthandheight = 3 };
const engine::EnumNames& NamesOf(RectType);

/// Enlarges a frame when its text needs more room. With `widthandheight`, one direction may shrink
/// while the other grows.
class UIContextAdaptionComm : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void LateFrame() override;

  private:
    RectType m_RectType = RectType::width;
    engine::Ref<engine::Object> m_ContentRect;
    engine::Ref<engine::Text> m_ContentText;
    float m_SideSize = 0;          // extra space in the one direction, or in width
    float m_SideYSize = 0;         // extra height, when both directions are fitted
    engine::Vec2 m_TextPreferred;  // size of the text at the last update
};
