#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Colour.h"

namespace engine {

/// One character of a text and how its tags want it. Characters of tags stay in the list, without
/// anything to see, so that places in the text and in its mesh count alike.
struct StyledCharacter {
    enum class Kind : uint8_t { Shown, Hidden, Gap, Picture, LineEnd };

    char32_t character = 0;
    Kind kind = Kind::Shown;
    bool bold = false, italic = false;
    std::optional<Colour> colour;  // none: that of the whole text
    float size = 0;
    float gap = 0;    // canvas units
    int picture = 0;  // of the pictures for texts
    int link = -1;    // of StyledText::links
};

struct StyledText {
    std::vector<StyledCharacter> characters;
    std::vector<std::string> links;
    /// Replaces the content. Without `rich` tags are shown as they are written.
    void Read(std::string_view text, bool rich, float size);
};

}  // namespace engine
