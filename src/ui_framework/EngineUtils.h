#pragma once

#include <string>
#include <string_view>

#include "engine/controls/PointerEvent.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Object.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

/// Small helpers for all screens. Null arguments are ignored.
class EngineUtils {
  public:
    static void SetActive(engine::Object* go, bool value);
    /// Switches the object that owns the component on or off.
    static void SetActive(const engine::Component* component, bool value);
    static void SetActiveTrue(engine::Object* go) { SetActive(go, true); }
    static void SetActiveFalse(engine::Object* go) { SetActive(go, false); }
    /// Shows an object and plays its animations from the start. Showing it again is not enough:
    /// those that have ended stay switched off.
    static void Replay(engine::Object* go);
    /// Greys an image out, to show that it cannot be used now.
    static void SetGray(engine::Image* image, bool bGray);
    static void Enable(engine::Component* behaviour, bool value);

    /// Shows the text of a language key. In a scene without the client the label keeps its own.
    static void SetText(engine::Text* txt, int key);
    static void SetText(engine::Text* txt, std::string_view str);

    /// Returns the T on the object under the pointer, or null.
    template <class T>
    static T* GetPointerCurrentRaycastTarget(const engine::PointerEvent& eventData) {
        return eventData.hit ? eventData.hit->Get<T>() : nullptr;
    }

    /// Turns "ai_Rose_3" into the word for strength 3 followed by "Rose". Names of players, whose
    /// ids are above 0, are unchanged.
    static std::string AiNameFormat(const std::string& name, int playerId);

    /// An upright rotation that looks along `forward`; the identity for a zero vector.
    static engine::Rotation LookRotation(engine::Vec3 forward) {
        return engine::Rotation::Look(forward);
    }

    /// Sets whether an object's particles slow down and stop with the game's time.
    static void SetParticleImpactOnScaleTime(engine::Object* go, bool bImpactOnScaleTime,
                                             bool bWithChildren);
};
