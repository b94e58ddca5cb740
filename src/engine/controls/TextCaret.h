#pragma once

#include "engine/objects/Ref.h"

namespace engine {

class Object;
class Text;

/// The blinking line that shows where in a text the next character goes.
class TextCaret {
  public:
    void PutBefore(Text& text, int character);
    void Remove();
    /// Every frame.
    void Blink();

  private:
    Ref<Object> m_Line;
    double m_PutAt = 0;  // seconds
};

}  // namespace engine
