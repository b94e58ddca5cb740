#pragma once

#include <memory>

namespace engine {
class Sprite;
}

/// Pictures as they flash when a unit is struck: white, with their dark edges left. Each is made
/// once, and kept while a battle is shown.
class WhiteSprites {
  public:
    static std::shared_ptr<engine::Sprite> Of(const std::shared_ptr<engine::Sprite>& sprite);
    static void Clear();
};
