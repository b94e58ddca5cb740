#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {

/// A service of the application, found by its type. They stand in the start-up scene; the game
/// adds its own by deriving. Who overrides Created or Destroyed calls it here too.
class FrameworkComponent : public Component {
  public:
    void Created() override;
    void Destroyed() override;

    /// None before it was created.
    template <class T>
    static T* Find() {
        for (FrameworkComponent* component : All())
            if (T* wanted = dynamic_cast<T*>(component)) return wanted;
        return nullptr;
    }

  private:
    static std::vector<FrameworkComponent*>& All();
};

}  // namespace engine
