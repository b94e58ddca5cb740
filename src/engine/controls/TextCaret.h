#pragma once

#include <vector>

#include "engine/objects/Ref.h"

namespace engine {

class Object;
class Text;

/// The blinking caret of a text, and the highlight of its selection.
class TextCaret {
  public:
    void PutBefore(Text& text, int character);
    /// Highlights these characters. An empty range removes the highlight.
    void Highlight(Text& text, int first, int end);
    void Remove();
    /// To be called every frame.
    void Blink();

  private:
    Ref<Object> m_Line;
    std::vector<Ref<Object>> m_Highlights;  // one for each line of the text
    double m_BlinkStart = 0;                // seconds
};

}  // namespace engine
