#pragma once

// Ready for use: nothing in the game needs it yet.

#include <optional>

#include "engine/controls/PointerEvent.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

/// A button that acts while it is held. Once the hold has lasted for `interval`, onPress comes
/// every frame, or a single time with `invokeOnce`. Sliding off the button does not end the hold.
class UIOnPress : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    bool invokeOnce = false;
    float interval = 0.1f;  // seconds of game time
    engine::Event<> onDown, onPress, onRelease;

    /// The last one; none before the first.
    const std::optional<engine::PointerEvent>& GetCachePointEventData() const {
        return m_cacheEventData;
    }

    void PointerDown(engine::PointerEvent& event) override;
    void PointerUp(engine::PointerEvent& event) override;
    void PointerExit(engine::PointerEvent& event) override { m_cacheEventData = event; }
    void Frame() override;
    /// Whoever hides the button ends the hold, without an onRelease.
    void Disabled() override { isPointerDown = hadInvoke = false; }

  private:
    std::optional<engine::PointerEvent> m_cacheEventData;
    double recordTime = 0;  // of the press
    bool isPointerDown = false;
    bool hadInvoke = false;
};
