#pragma once

#include "engine/objects/Component.h"

namespace engine {

class Object;

/// Covers all that is drawn before it on the screen's canvases, as the dark ground of a dialog
/// does. What would move there for ever stands still meanwhile: nobody looks at it, and each
/// picture of it would cost as much as one of the whole screen.
class Veil : public Component {
  public:
    static void Describe(Fields&) {}
    static bool Covers(const Object& object);
    double Since() const { return m_Since; }  ///< when it appeared, as Clock::SeenTime tells it

    void Enabled() override;
    void Disabled() override;

  private:
    double m_Since = 0;
};

}  // namespace engine
