#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Colour.h"

namespace engine {

/// One character of a text and its style. The characters of tags stay in the list, hidden, so that
/// indices in the text and its mesh match.
struct StyledCharacter {
    enum class Kind : uint8_t { Shown, Hidden, Gap, Picture, LineEnd };

    char32_t character = 0;
    Kind kind = Kind::Shown;
    bool bold = false, italic = false;
    std::optional<Colour> colour;  // nullopt: that of the whole text
    float size = 0;
    float gap = 0;    // canvas units
    int picture = 0;  // index of the picture, see SetTextPictures()
    int link = -1;    // index in StyledText::links
};

struct StyledText {
    std::vector<StyledCharacter> characters;
    std::vector<std::string> links;
    /// Replaces the content. Without `rich`, tags are shown as plain text.
    void Read(std::string_view text, bool rich, float size);
};

}  // namespace engine
