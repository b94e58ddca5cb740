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

/// Small steps that screens do everywhere. What is missing is passed over.
class EngineUtils {
  public:
    static void SetActive(engine::Object* go, bool value);
    /// The object that carries the component.
    static void SetActive(const engine::Component* component, bool value);
    static void SetActiveTrue(engine::Object* go) { SetActive(go, true); }
    static void SetActiveFalse(engine::Object* go) { SetActive(go, false); }
    /// Without colours, for what cannot be used now.
    static void SetGray(engine::Image* image, bool bGray);
    static void Enable(engine::Component* behaviour, bool value);

    /// The text of a language key. In a scene without the client the label keeps its own.
    static void SetText(engine::Text* txt, int key);
    static void SetText(engine::Text* txt, std::string_view str);

    /// The T on the object that is under the pointer now.
    template <class T>
    static T* GetPointerCurrentRaycastTarget(const engine::PointerEvent& eventData) {
        return eventData.hit ? eventData.hit->Get<T>() : nullptr;
    }

    /// "ai_Rose_3" becomes the word for that strength and "Rose". Names of players, who have an id
    /// above 0, stay.
    static std::string AiNameFormat(const std::string& name, int playerId);

    /// Upright; straight ahead for a vector without length.
    static engine::Rotation LookRotation(engine::Vec3 forward) {
        return engine::Rotation::Look(forward);
    }

    /// Whether the particles of an object stand still with the game's time.
    static void SetParticleImpactOnScaleTime(engine::Object* go, bool bImpactOnScaleTime,
                                             bool bWithChildren);
};
