#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine_core/Event.h"

/// A text whose links can be tapped. Links are bare addresses, or written as
///
///     #G<openurl url=ADDRESS inner=0>...</openurl>#n     always shows the same words
///     <sprite_url>ID|NAME|...</sprite_url>               shows the name
class HerfText : public engine::Text {
  public:
    static void Describe(engine::Fields& f);

    /// Raised with the address, or with everything between the "sprite_url" tags.
    engine::Event<const std::string&>& OnHerfClick() { return m_OnHerfClick; }

    void SetText(std::string_view text) override;
    void Created() override;
    void PointerClick(engine::PointerEvent& event) override;

  private:
    engine::Event<const std::string&> m_OnHerfClick;
    std::string m_Markup;  // the text given to SetText()
    std::vector<std::string> m_Links;
};
