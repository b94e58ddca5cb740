#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine_core/Event.h"

/// A text whose links can be tapped. They are bare addresses, or written as
///
///     #G<openurl url=ADDRESS inner=0>...</openurl>#n      shows a few words that are always the
///     same <sprite_url>ID|NAME|...</sprite_url>                shows the name
class HerfText : public engine::Text {
  public:
    static void Describe(engine::Fields& f);

    /// Told the address, or all that stands between the "sprite_url" tags.
    engine::Event<const std::string&>& OnHerfClick() { return m_OnHerfClick; }

    void SetText(std::string_view text) override;
    void Created() override;
    void PointerClick(engine::PointerEvent& event) override;

  private:
    engine::Event<const std::string&> m_OnHerfClick;
    std::string m_Markup;  // what SetText() was given
    std::vector<std::string> m_Links;
};
