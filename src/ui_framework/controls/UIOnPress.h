#pragma once

// Ready for use: nothing in the game needs it yet.

#include <optional>
#include <string>

#include "engine/controls/PointerEvent.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

/// A button that acts while it is held. After `interval`, onPress is raised every frame, or only
/// once with `invokeOnce`. Sliding off the button does not end the hold.
class UIOnPress : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    bool invokeOnce = false;
    float interval = 0.1f;  // seconds of game time
    engine::Event<> onDown, onPress, onRelease;
    /// For templates: registered methods to call after these events, as for a Button.
    engine::Ref<engine::Object> receiver;
    std::string callWhenDown, callWhenPressed, callWhenReleased;

    /// The latest pointer event; empty before the first.
    const std::optional<engine::PointerEvent>& GetCachePointEventData() const {
        return m_cacheEventData;
    }

    void PointerDown(engine::PointerEvent& event) override;
    void PointerUp(engine::PointerEvent& event) override;
    void PointerExit(engine::PointerEvent& event) override { m_cacheEventData = event; }
    void Frame() override;
    /// Hiding the button ends the hold without onRelease.
    void Disabled() override { isPointerDown = hadInvoke = false; }

  private:
    void Notify(const engine::Event<>& event, const std::string& method);

    std::optional<engine::PointerEvent> m_cacheEventData;
    double recordTime = 0;  // when the press began
    bool isPointerDown = false;
    bool hadInvoke = false;
};
