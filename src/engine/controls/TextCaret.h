#pragma once

#include <vector>

#include "engine/objects/Ref.h"

namespace engine {

class Object;
class Text;

/// The blinking line that shows where in a text the next character goes.
class TextCaret {
  public:
    void PutBefore(Text& text, int character);
    /// Lays a light behind these characters; none for an empty range.
    void Mark(Text& text, int first, int end);
    void Remove();
    /// Every frame.
    void Blink();

  private:
    Ref<Object> m_Line;
    std::vector<Ref<Object>> m_Marks;  // one for each line of the text
    double m_PutAt = 0;                // seconds
};

}  // namespace engine
