#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {

/// Base class of the application's services, which are found by their type. They are in the
/// start-up scene; the game adds its own. Overrides must call the base version.
class FrameworkComponent : public Component {
  public:
    void Created() override;
    void Destroyed() override;

    /// Null before the service was created.
    template <class T>
    static T* Find() {
        for (FrameworkComponent* component : All())
            if (T* typed = dynamic_cast<T*>(component)) return typed;
        return nullptr;
    }

  private:
    static std::vector<FrameworkComponent*>& All();
};

}  // namespace engine
